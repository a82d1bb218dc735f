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
  Ref<SceneObject> lockUI;
  Ref<Image> lockOverlayImage, achievementImage;
  Ref<Text> descText;
  Held<Material> achDesaturated;

  void Setup(Held<AchievementData> achievementData);
  FIELDS(AchievementMenuSetItemAchievementItemController)
};

// A set of three, and what it earns. Whoever has them all claims the reward here, and may then switch it on
// and off. It changes the player's own record in place.
class AchievementMenuSetItemController : public Component {
 public:
  ENUM(ButtonState, unlock, toggle)

  Ref<Text> unlockDescText, unlockButtonText, progressText;
  Ref<Button> unlockButton;
  Ref<SceneObject> lockUI, progressBar;
  Ref<Image> lockOverlayImage, unlockImage, unlockButtonImage;
  List<Ref<AchievementMenuSetItemAchievementItemController>> achievementItems;
  Held<AchievementSetData> achievementSetData;
  Held<Material> achDesaturated;
  ButtonState buttonState = ButtonState::unlock;

  void Setup(Held<AchievementSetData> achievementSetData);
  void UseButton();
  void UpdateProgressBar(int progress, int total);
  void UnlockSet();
  void ToggleActive();
  FIELDS(AchievementMenuSetItemController)

 protected:
  void OnCreated() override;

 private:
  void ShowActive();  // whether the reward is in use
};
