/*
 * Fills one banner with its text and picture, then runs its whole life in one coroutine: parked
 * above the screen, down into view, a wait, up again and gone. The display methods go through
 * Begin before CoDisplay starts, because CoDisplay takes the height it finds as the place to come
 * from and return to. IsDisplaying is set in Begin and cleared just before the object is
 * destroyed.
 */
#include "reveals/NotificationMenuController.h"

#include "app/FMODAudioManager.h"
#include "app/UIUtility.h"
#include "platform/device/Device.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"

DESCRIBE(NotificationMenuController)

namespace {

using enum NotificationManager::NotificationType;

// How far the banner drops, in local units. The way up doesn't use it: it goes back to the height
// that was noted before the drop.
constexpr float way = 520;

// Those without a picture here keep the template's.
constexpr std::pair<NotificationManager::NotificationType, const char*> icons[] = {
    {cardAddedToCollection, "collectionIcon"},
    {itemAddedToCollection, "collectionIcon"},
    {heroUnlocked, "heroIcon"},
    {dailyQuestUnlocked, "questIcon"},
    {cardReadyToUnlock, "unlockIcon"},
    {itemReadyToUnlock, "unlockIcon"},
    {chestEventUnlocked, "chestIcon"},
    {newDifficutlyUnlocked, "difficultyIcon"},
    {heroSlotUnlocked, "unlockIcon"},
    {heroCustomSwordUnlocked, "swordUnlock"},
    {heroCustomShieldUnlocked, "shieldUnlock"},
    {dailyQuestCompleted, "questIcon"},
    {ascensionLevelCompleted, "ascensionIcon"},
    {ascensionCompleted, "ascensionIcon"},
    {newGameModeUnlocked, "unlockIcon"},
    {newCardArtUnlocked, "cardArtIcon"},
    {cardArtSetCompleted, "cardArtIcon"},
    {newCardVariantUnlocked, "unlockIcon"},
    {standardMastered, "standardMastered"},
    {advancedMastered, "advancedMastered"},
    {expertMastered, "expertMastered"},
    {gameNotSaved, "notSavedIcon"},
};

// An empty sprite leaves the image as it was. Otherwise the image takes the sprite's own size as
// well, so that pictures of different shapes aren't stretched.
void Show(const Ref<Image>& image, Sprite sprite) {
  if (!sprite) return;
  image->SetSprite(sprite);
  image->object->SetSize(sprite.Size());
}

}  // namespace

void NotificationMenuController::Display(const std::string& level,
                                         NotificationManager::NotificationType type) {
  Begin();
  // The text's key is made from the enumerator's name: heroUnlocked reads
  // "notification.heroUnlocked". Renaming an enumerator therefore needs the key renamed with it.
  text->SetText(Replace(Localization::Get("notification." + NameOf(type)), "#", level));
  for (const auto& [its, name] : icons)
    if (its == type) Show(icon, NotificationAtlas.Find(name));
  // gameNotSaved is the one type that counts as no gain: it gets the other sound and no burst of
  // light.
  Start(this, CoDisplay(type != gameNotSaved));
}

void NotificationMenuController::DisplayAchievement(AchievementData::AchievementName achievementName) {
  ShowAchievement("notification.achievementCompleted", NameOf(achievementName));
}

void NotificationMenuController::DisplayAchievementSetComplete(
    AchievementSetData::AchievementSetName achievementSetName) {
  ShowAchievement("notification.achievementSetCompleted", NameOf(achievementSetName));
}

void NotificationMenuController::ShowAchievement(const std::string& title, const std::string& name) {
  Begin();
  text->SetText("<size=130%>" + Localization::Get(title) + "</size><br><color=#FFFFFF>" +
                Localization::Get(name) + "</color>");
  Sprite picture = Sprite::Load("Achievements/" + name);
  // An achievement without a picture of its own borrows this one. Should that be absent too, Show
  // keeps what the template has.
  if (!picture) picture = Sprite::Load("Achievements/achievement1");
  // Both images get the same picture, so hiding iconLocked later changes the look but not the
  // shape.
  for (const Ref<Image>& image : {icon, iconLocked}) Show(image, picture);
  Start(this, CoDisplay());
}

void NotificationMenuController::Begin() {
  IsDisplaying = true;
  UIUtility::HangUp(object, "NotificationMenu");
  UIUtility::PositionOutsideAboveScreen(object);
}

Co NotificationMenuController::CoDisplay(bool isGain) {
  object->GetOrAdd<Canvas>()->SetSortingOrder(251);
  using enum FMODAudioManager::FMODSoundEvent;
  PlaySound(isGain ? QuestCompleted : DoorLocked);
  Device::Vibrate(Device::Haptic::Medium);
  // Read before the tween moves the object; the way back up ends here.
  const float parked = object->LocalPosition().y;
  TweenLocalY(object, parked - way, 0.8f)->SetEase(Ease::OutBack)->OnDone([this] {
    // A banner without iconUI skips the unlocking, and with it the only use of iconLocked in this
    // coroutine.
    if (!iconUI) return;
    TweenScale(iconUI, 0, 0.2f)->SetEase(Ease::InSine)->OnDone([this] {
      // Swapped while the icon is scaled to nothing, so the change itself isn't seen.
      iconLocked->object->SetActive(false);
      TweenScale(iconUI, 1, 0.3f)->SetEase(Ease::OutBounce);
    });
  });
  // Shorter than the drop's 0.8 seconds: OutBack overshoots its goal and swings back, so the light
  // appears while the banner is still settling.
  constexpr float landsAfter = 0.45f;
  co_await Seconds(landsAfter);
  if (isGain) {
    const bool isInRun = Scenes::Current() == "GameScene";
    const Ref<SceneObject> light = Pool::Named(isInRun ? "Game" : "Main").Take("UIChestOpenParticle", object);
    light->SetLocalScale(1.5f);
    light->SetPosition(icon->object->Position());
    light->SetAsLastSibling();
  }
  // Makes the wait 3 seconds from the start of the drop: 0.45 + 2.55. About 2.2 of them are left
  // once the drop has ended.
  co_await Seconds(3 - landsAfter);
  TweenLocalY(object, parked, 0.8f)->SetEase(Ease::InOutSine);
  // Longer than the 0.8 seconds of the way up, so the object isn't destroyed while it still moves.
  co_await Seconds(1);
  IsDisplaying = false;
  Destroy(object);
}
