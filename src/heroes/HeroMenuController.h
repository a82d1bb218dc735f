#pragma once
#include "app/Menu.h"
#include "platform/scenes/Template.h"

class ScrollView;

// Every hero there is: first those that the player owns, with how far each has come, then the others.
class HeroMenuController : public Menu {
 public:
  FIELDS(HeroMenuController, Menu)
  FIELD(Ref<ScrollView>, scrollUI);
  Template HeroOverviewItemPrefab{"HeroOverviewItem"}, HeroOverviewItemLockedPrefab{"HeroOverviewItemLocked"};

  void Display() override;
  void Setup();
};
