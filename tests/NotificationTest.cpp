/*
 * Queues banners in the notification manager, lets the loop run and reads the text of the banner
 * then in the scene. The waiting banners belong to the manager and not to a scene, which is why
 * they can outlast a change of scene. The times played matter: a banner is up two seconds after it
 * is asked for, and the next has replaced it 4.1 seconds later.
 */
#include <gtest/gtest.h>

#include "platform/device/Loop.h"
#include "platform/drawing/Image.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/DailyQuestData.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "reveals/NotificationManager.h"
#include "reveals/NotificationMenuController.h"
#include "support/RunFixture.h"

namespace {

using enum NotificationManager::NotificationType;

// The RunFixture base is built before the two references are bound, and they are bound before the
// constructor loads the scene.
struct NotificationTest : testing::Test, RunFixture {
  NotificationManager& banners = *NotificationManager::Instance;
  PersistentDataManager& player = Player();
  NotificationTest() {
    Scenes::Load("MainScene");
    Loop::Play(1.5f);
  }
  // Each test also fails if errors were gathered while it ran, whatever else it checked.
  ~NotificationTest() override { EXPECT_EQ(Errors(), ""); }
  static std::string Shown() {
    // The banner is looked up anew on each call, since it comes and goes with its scene. No banner
    // and a banner without text both read as empty.
    const Ref<SceneObject> banner = FindByName("NotificationMenu");
    return banner ? banner->Get<NotificationMenuController>()->text->GetText() : "";
  }
};

TEST_F(NotificationTest, OneBannerComesAfterTheOther) {
  for (const auto type : {heroSlotUnlocked, chestEventUnlocked, cardArtSetCompleted})
    banners.DisplayNotification(type);
  Loop::Play(2);
  const std::string first = Shown();
  EXPECT_NE(first, "");
  Loop::Play(4.1f);
  const std::string second = Shown();
  Loop::Play(4.1f);
  const std::string third = Shown();
  // Only differences between the texts are checked, so a change of wording does no harm. The three
  // readings fall at 2, 6.1 and 10.2 seconds, and at 14.3 the queue has run dry.
  EXPECT_TRUE(second != first && second != third && third != "" && second != "");
  Loop::Play(4.1f);
  EXPECT_EQ(Shown(), "");
}

TEST_F(NotificationTest, ABannerShowsWhatItIsAbout) {
  banners.DisplayNotification(heroSlotUnlocked);
  banners.DisplayAchievementNotification(AchievementData::AchievementName::achievement5,
                                         achievementCompleted);
  Loop::Play(2);
  EXPECT_EQ(FindComponent<NotificationMenuController>()->icon->GetSprite().Name(), "unlockIcon");
  Loop::Play(4.1f);
  EXPECT_NE(Shown().find(Localization::Get("achievement5")), std::string::npos) << Shown();
}

TEST_F(NotificationTest, ASceneThatEndsTakesItsBannerAndTheNextOneFollows) {
  banners.DisplayNotification(heroSlotUnlocked);
  banners.DisplayNotification(chestEventUnlocked);
  Loop::Play(2);
  const std::string first = Shown();
  // The second banner must not wait for the first one's full time: half a second in the new scene
  // is enough.
  Scenes::Load("MapScene");
  Loop::Play(0.5f);
  EXPECT_NE(Shown(), first);
  EXPECT_NE(Shown(), "");
}

TEST_F(NotificationTest, TheAscensionLevelIsThatOfTheRunThatWonIt) {
  Begin({.hero = HeroData::HeroName::Imp});
  // The banner speaks of the level just won, one below the current one: 4 is stored and 3 is
  // shown.
  player.highscores->GetAscensionHighscoreForHero(HeroData::HeroName::Imp)->current = 4;
  banners.DisplayNotification(ascensionLevelCompleted);
  // The hero is taken away before the banner appears, so the level has to be worked out when the
  // banner is asked for, not when it is shown.
  player.gameState->heroData = nullptr;  // another run is being set up
  Scenes::Load("MainScene");
  Loop::Play(2);
  EXPECT_NE(Shown().find('3'), std::string::npos) << Shown();
}

// The chest waits for the quest's banner, and the next quest for the chest.
TEST_F(NotificationTest, AFinishedQuestBringsItsChest) {
  auto& chests = player.generalSaveData->pendingChestUnlockData;
  for (int quest = 0; quest < 2; ++quest) {
    chests.Add(New<PendingChestUnlockData>(New<CardData>(), ChestManager::ChestSource::DailyQuest, true,
                                           false, false, false, true));
    const Held<DailyQuestData> done = New<DailyQuestData>();
    done->questCompleted = true;
    banners.DisplayDailyQuestNotification(New<DailyQuestData>(), done, dailyQuestProgress);
  }
  bool isTold = false;
  // At most 600 ticks of 0.05 seconds, or 30 seconds, so a chest that never leaves the list fails
  // the test instead of hanging it.
  for (int i = 0; i < 600 && !chests.IsEmpty(); ++i) {
    Loop::Tick(0.05f);
    const Ref<NotificationMenuController> banner = FindComponent<NotificationMenuController>();
    // The banner is up for only part of the time, so one sighting in any tick is remembered.
    isTold = isTold ||
             (banner && banner->text->GetText() == Localization::Get("notification.dailyQuestCompleted"));
    const auto isShown = [](const Held<PendingChestUnlockData>& chest) {
      return !chest->awaitingNotification;
    };
    // Both chests are in the list from the start. Were the second released before the first had
    // left, two would count as shown here.
    EXPECT_LE(chests.CountOf(isShown), 1);
  }
  EXPECT_TRUE(chests.IsEmpty());
  EXPECT_TRUE(isTold);
  Loop::Play(1);
  EXPECT_FALSE(banners.isDisplayingQuestNotification);
}

}  // namespace
