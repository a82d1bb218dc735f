#pragma once
#include "app/Menu.h"

// The player tells what went wrong. For now it ends at once.
class DebugMenuController : public Menu {
 public:
  void Display();
  FIELDS(DebugMenuController)
};
