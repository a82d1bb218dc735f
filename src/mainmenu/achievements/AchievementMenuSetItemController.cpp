/*
 * Shows a set of achievements with its reward and lets the player claim that reward or switch it.
 * Setup reads the set's state from the record, fills the lines and the progress, and leaves in
 * buttonState what the next press means. UseButton follows that state to UnlockSet or
 * ToggleActive, and both paths end up saving the player. After a claim Setup runs again, so it
 * must be able to redraw an item that is already filled.
 */
#include "mainmenu/achievements/AchievementMenuSetItemController.h"

#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "widgets/Completion.h"

DESCRIBE(AchievementMenuSetItemAchievementItemController)
DESCRIBE(AchievementMenuSetItemController)

namespace {

Sprite LoadSpriteWithName(const std::string& name) { return Sprite::Load("Achievements/" + name); }

// What isn't the player's yet, or isn't in use, has no colour.
void SetColourless(const Ref<Image>& image, const Held<Material>& colourless, bool isColourless) {
  image->SetMaterial(isColourless ? colourless : nullptr);
}

}  // namespace

void AchievementMenuSetItemAchievementItemController::Setup(Held<AchievementData> achievement) {
  const std::string name = NameOf(achievement->achievementName);
  Sprite picture = LoadSpriteWithName(name);
  // An achievement without a picture of its own borrows that of "achievement1", so neither image
  // is left with an empty sprite.
  if (!picture) picture = LoadSpriteWithName("achievement1");
  for (const Ref<Image>& image : {achievementImage, lockOverlayImage}) image->SetSprite(picture);
  descText->SetText(Localization::Get(name));
  // The completed ones are the faded ones here, while the open ones keep full text but get the
  // lock and lose their colour.
  descText->SetAlpha(achievement->isCompleted ? 0.3f : 1);
  lockUI->SetActive(!achievement->isCompleted);
  SetColourless(achievementImage, achDesaturated, !achievement->isCompleted);
}

// ---------------------------------------------------------------- the set

void AchievementMenuSetItemController::OnCreated() {
  // Joined once here, because Setup can run more than once for the same item.
  unlockButton->onClick.Join(this, [this] { UseButton(); });
}

void AchievementMenuSetItemController::Setup(Held<AchievementSetData> set) {
  achievementSetData = set;
  const std::string name = NameOf(set->achievementSetName);
  const bool isTavern = set->setRewardType == AchievementSetData::SetRewardType::Tavern;
  unlockDescText->SetText(
      Localization::Get(name) + "<br>" +
      Localization::Get(isTavern ? "achievement.rewardtavern" : "achievement.rewarddealer") + " " +
      Localization::Get(NameOf(set->setReward)));
  for (const Ref<Image>& image : {unlockImage, lockOverlayImage}) image->SetSprite(LoadSpriteWithName(name));
  // The item needs at least as many lines in achievementItems as the set has achievements, as the
  // index isn't checked.
  for (int i = 0; i < set->achievements.Count(); ++i) achievementItems[i]->Setup(set->achievements[i]);
  // The total is fixed at 3, so a set with two completed achievements shows 2 of 3.
  UpdateProgressBar(
      set->achievements.CountOf([](const Held<AchievementData>& one) { return one->isCompleted; }), 3);

  lockUI->SetActive(!set->isUnlocked);
  // Completed but not yet unlocked gives the green button; a set still in progress and one already
  // claimed both get the wooden one.
  const bool isToBeClaimed = set->isCompleted && !set->isUnlocked;
  unlockButtonImage->SetSprite(Sprite::Load(isToBeClaimed ? "UI/buttonGreen" : "UI/buttonWood"));
  if (set->isUnlocked) {
    buttonState = ButtonState::toggle;
    ShowActive();
    return;
  }
  buttonState = ButtonState::unlock;
  SetColourless(unlockImage, achDesaturated, true);
  unlockButtonText->SetText(Localization::Get("button.unlock"));
  unlockButtonText->SetAlpha(set->isCompleted ? 1 : 0.3f);
  // Only a completed set can be pressed here, and UnlockSet relies on that: it doesn't check
  // completion itself.
  unlockButton->SetInteractable(set->isCompleted);
}

void AchievementMenuSetItemController::ShowActive() {
  const bool isActive = achievementSetData->isActive;
  unlockButtonText->SetText(Localization::Get(isActive ? "button.deactivate" : "button.activate"));
  SetColourless(unlockImage, achDesaturated, !isActive);
}

void AchievementMenuSetItemController::UpdateProgressBar(int progress, int total) {
  ShowCompletion(progressText, progressBar, progress, total);
}

void AchievementMenuSetItemController::UseButton() {
  if (buttonState == ButtonState::toggle)
    ToggleActive();
  else
    UnlockSet();
}

// Its reward is in use from then on.
void AchievementMenuSetItemController::UnlockSet() {
  Player().unlocks->UnlockAchievementSet(achievementSetData);
  // ToggleActive asks for the opposite of isActive, so clearing it first makes the call below
  // switch the reward on. Its Save then also stores the unlocking.
  achievementSetData->isActive = false;
  achievementSetData->isCompleted = true;
  ToggleActive();
  Setup(achievementSetData);
}

void AchievementMenuSetItemController::ToggleActive() {
  PersistentDataManager& player = Player();
  player.unlocks->ToggleActivationForAchievementSet(achievementSetData, !achievementSetData->isActive);
  ShowActive();
  player.Save();
}
