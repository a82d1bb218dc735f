#pragma once
#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/HeroProgressionData.h"

class HeroProgressSlotUIController;

// Builds a hero's detail, panel below panel: the item slots, the own sword, shield and portrait, and a bar
// for each mode that the hero has opened difficulties of.
class HeroProgressDetailItemController : public Component {
 public:
  Held<HeroData> heroData;
  Ref<HeroProgressSlotUIController> heroProgressSlotUIController;
  Ref<SceneObject> swordProgressUI, shieldProgressUI;
  Template HeroProgressSlotUIPrefab{"HeroProgressSlotUI"}, CustomCardProgressUIPrefab{"CustomCardProgressUI"},
      CustomHeroCardProgressUIPrefab{"CustomHeroCardProgressUI"},
      HeroDifficultyProgressUIPrefab{"HeroDifficultyProgressUI"};

  void Setup(Held<HeroData> heroData, Held<HeroProgressionData> heroProgressionData);
  FIELDS(HeroProgressDetailItemController)

 private:
  Ref<SceneObject> AddCustomCard(CardData::CardClass cardClass, const Held<HeroProgressionData>& progression);
};
