#pragma once
#include "app/Menu.h"
#include "gamedata/HeroData.h"
#include "playerdata/HeroProgressionData.h"

class HeroProgressDetailItemController;
class ScrollView;
class Text;

// What one hero has earned and can still earn.
class HeroDetailMenuController : public Menu {
 public:
  FIELDS(HeroDetailMenuController, Menu)
  Ref<SceneObject> slotProgressTransform, swordCardSlot;  // what the tour points at
  Ref<SceneObject> shieldCardSlot;                        // spare
  FIELD(Ref<Text>, headlineText);
  FIELD(Ref<HeroProgressDetailItemController>, heroProgressDetailItemController);
  FIELD(Ref<ScrollView>, scrollUI);

  void Display(Held<HeroData> heroData, Held<HeroProgressionData> heroProgressionData);
};
