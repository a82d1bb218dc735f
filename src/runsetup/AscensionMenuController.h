#pragma once
#include "app/Menu.h"
#include "platform/scenes/Template.h"

class ScrollRectVerticalCenterer;
class ScrollView;

// The ten levels of a hero's ascension, what each of them adds, and below the one he has reached the way into
// the run.
class AscensionMenuController : public Menu {
 public:
  FIELDS(AscensionMenuController, Menu)
  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<ScrollRectVerticalCenterer>, scrollRectVerticalCenterer);
  Template AscensionMenuItemPrefab{"AscensionMenuItem"},
      AscensionMenuItemLockedPrefab{"AscensionMenuItemLocked"},
      AscensionMenuPlayItemPrefab{"AscensionMenuPlayItem"};

  void Display() override;
  void Setup();
};
