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
  Ref<SceneObject> slotProgressTransform, swordCardSlot;  // what the tour points at
  Ref<SceneObject> shieldCardSlot;                        // spare
  Ref<Text> headlineText;
  Ref<HeroProgressDetailItemController> heroProgressDetailItemController;
  Ref<ScrollView> scrollUI;

  void Display(Held<HeroData> heroData, Held<HeroProgressionData> heroProgressionData);
  FIELDS(HeroDetailMenuController)
};
