#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Material.h"
#include "platform/objects/Component.h"
#include "playerdata/AchievementSetData.h"

class Button;
class Image;
class Text;

// One achievement, as a line of its set.
class AchievementMenuSetItemAchievementItemController : public Component {
 public:
  FIELDS(AchievementMenuSetItemAchievementItemController)
  FIELD(Ref<SceneObject>, lockUI);
  FIELD(Ref<Image>, lockOverlayImage, achievementImage);
  FIELD(Ref<Text>, descText);
  FIELD(Held<Material>, achDesaturated);

  void Setup(Held<AchievementData> achievementData);
};

// A set of three, and what it earns. Whoever has them all claims the reward here, and may then switch it on
// and off. It changes the player's own record in place.
class AchievementMenuSetItemController : public Component {
 public:
  FIELDS(AchievementMenuSetItemController)
  ENUM(ButtonState, unlock, toggle)

  FIELD(Ref<Text>, unlockDescText, unlockButtonText, progressText);
  FIELD(Ref<Button>, unlockButton);
  FIELD(Ref<SceneObject>, lockUI, progressBar);
  FIELD(Ref<Image>, lockOverlayImage, unlockImage, unlockButtonImage);
  FIELD(List<Ref<AchievementMenuSetItemAchievementItemController>>, achievementItems);
  Held<AchievementSetData> achievementSetData;
  FIELD(Held<Material>, achDesaturated);
  ButtonState buttonState = ButtonState::unlock;

  void Setup(Held<AchievementSetData> achievementSetData);
  void UseButton();
  void UpdateProgressBar(int progress, int total);
  void UnlockSet();
  void ToggleActive();

 protected:
  void OnCreated() override;

 private:
  void ShowActive();  // whether the reward is in use
};
