#pragma once
#include "app/Menu.h"

// The panel that reminds of the rules in the middle of a run. Play rests while it is open.
class TutorialMenuController : public Menu {
 public:
  FIELDS(TutorialMenuController, Menu)
  void Display() override;
  void Close() override;
};
