#pragma once
#include "gamedata/HeroData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/HeroProgressionData.h"

class Text;

// One place of a hero's item bar: open, or with the gold that opens it.
class HeroProgressSlotController : public Component {
 public:
  FIELDS(HeroProgressSlotController)
  FIELD(Ref<SceneObject>, lockIcon, completedIcon);
  FIELD(Ref<Text>, goldText);
  void ToggleCompleted(bool isCompleted);
};

// The gold that a hero has brought home, and the places of the item bar that it opens.
class HeroProgressSlotUIController : public Component {
 public:
  FIELDS(HeroProgressSlotUIController)
  FIELD(Ref<Text>, slotProgressTotalText, progressText);
  FIELD(Ref<SceneObject>, progressBar, progressBarBg);
  FIELD(List<Ref<HeroProgressSlotController>>, heroProgressSlots);

  void Setup(Held<HeroData> heroData, Held<HeroProgressionData> heroProgressionData);
  void UpdateProgressBar(int progress, int total);
};
