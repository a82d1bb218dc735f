#pragma once
#include "app/Menu.h"
#include "platform/scenes/Template.h"

class ScrollView;
class Text;

// What there is to achieve: twelve sets of three, first those that earn a dealer, then those that earn a
// tavern.
class AchievementMenuController : public Menu {
 public:
  FIELDS(AchievementMenuController, Menu)
  Template CateforyItemPrefab{"AchievementCategory"}, AchievementSetPrefab{"AchievementSet"};
  FIELD(Ref<ScrollView>, scrollUI);

  void Display() override;
  void Setup();
};

// The headline above the sets that earn the same kind of thing.
class AchievementMenuCategoryItemController : public Component {
 public:
  FIELDS(AchievementMenuCategoryItemController)
  FIELD(Ref<Text>, categoryText);
};
