/*
 * Plays through the achievement menu as a player would: it marks achievements as completed in the
 * player's data, opens the menu from the main scene, and checks what the rows show and what
 * presses on them do. Open() hands back the rows, and the test holds them against the sets that
 * Sets() reads from the player's data. The achievements are marked before Open(), so that the menu
 * is built from them, and TearDown fails a test that has left an error behind.
 */
#include <gtest/gtest.h>

#include "mainmenu/MainController.h"
#include "mainmenu/achievements/AchievementMenuController.h"
#include "mainmenu/achievements/AchievementMenuSetItemController.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "support/RunFixture.h"

namespace {

struct AchievementMenuTest : testing::Test, RunFixture {
  void TearDown() override { EXPECT_EQ(Errors(), ""); }
  static const List<Held<AchievementSetData>>& Sets() { return Player().unlocks->achievementSets; }
  List<Ref<AchievementMenuSetItemController>> Open() {
    Records().hasGivenPrivacyConsent = true;
    Scenes::Load("MainScene");
    Wait(2);
    Press(MainController::Instance->achievementsButton->GetBelow<Button>()->object);
    Wait(1.5f);
    return FindComponent<AchievementMenuController>()
        ->scrollUI->content->GetAllBelow<AchievementMenuSetItemController>();
  }
};

TEST_F(AchievementMenuTest, ASetIsClaimedOnceAndSwitchedAtWill) {
  // i / 3 is the set and i % 3 the achievement in it: 0 to 2 complete set 0, 3 and 4 complete two
  // of set 1, and set 2 gets none.
  for (int i = 0; i < 5; ++i) Sets()[i / 3]->achievements[i % 3]->isCompleted = true;
  Sets()[0]->isCompleted = true;
  const auto rows = Open();
  ASSERT_EQ(rows.Count(), 12);
  const struct {
    int row;
    const char* progress;
    // In proportion to the share completed: 291 is the full width, and 2/3 of it is 194.
    float bar;
    bool answers;
  } cases[] = {{0, "3/3 (100%)", 291, true}, {1, "2/3 (67%)", 194, false}, {2, "0/3 (0%)", 0, false}};
  for (const auto& [row, progress, bar, answers] : cases) {
    EXPECT_EQ(rows[row]->progressText->GetText(), progress);
    EXPECT_FLOAT_EQ(rows[row]->progressBar->Size().x, bar);
    EXPECT_EQ(rows[row]->unlockButton->IsInteractable(), answers);
  }
  for (int i = 0; i < 3; ++i) {
    const auto& one = *rows[1]->achievementItems[i];
    EXPECT_EQ(one.lockUI->IsActive(), i == 2);
    EXPECT_EQ(one.descText->GetText(),
              Localization::Get(NameOf(Sets()[1]->achievements[i]->achievementName)));
  }

  const Held<AchievementSetData> set = Sets()[0];
  const auto tap = [&](int times) {
    // The waiting comes only after the last press, so two taps follow each other closely.
    for (int i = 0; i < times; ++i) Press(rows[0]->unlockButton->object);
    Wait(1.5f);
  };
  tap(2);  // a hasty thumb doesn't switch off what it has just claimed
  EXPECT_TRUE(set->isUnlocked && set->isActive);
  EXPECT_EQ(rows[0]->unlockButtonText->GetText(), Localization::Get("button.deactivate"));
  tap(1);
  EXPECT_TRUE(set->isUnlocked && !set->isActive);
  tap(1);
  EXPECT_TRUE(set->isActive);
  Player().Init();  // as the next start finds it
  // Read through Sets() again and not from set, so that it is what the player's data holds after
  // Init().
  EXPECT_TRUE(Sets()[0]->isUnlocked && Sets()[0]->isActive && !Sets()[1]->isUnlocked);

  Input::PressBack();
  Wait(2);
  EXPECT_FALSE(FindComponent<AchievementMenuController>());
}

}  // namespace
