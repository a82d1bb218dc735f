#pragma once
#include "app/Menu.h"
#include "platform/scenes/Template.h"

class ScrollView;

// Other pictures for monsters: each set with what the player has of it, and the switch that puts it into
// play.
class CustomCardMenuController : public Menu {
 public:
  FIELDS(CustomCardMenuController, Menu)
  FIELD(Ref<ScrollView>, scrollUI);
  Template setRow{"CustomCardMenuItem"};

  void Display() override;
};
