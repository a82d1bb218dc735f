#pragma once
#include "app/Menu.h"
#include "platform/base/DateTime.h"
#include "platform/scenes/Template.h"

class Button;
class QuietTavern;
class ScrollView;
class Text;

// The weekly trial: the daily games of a week in rows, and chests for whoever wins all seven. The challenges
// menu opens it and comes back when it closes. Whoever opens it in a new week gets what he has won in the old
// one.
class WeeklyMenuController : public Menu {
 public:
  FIELDS(WeeklyMenuController, Menu)
  Template WeeklyItemPrefab{"WeeklyItem"}, WeeklyRewardItemPrefab{"WeeklyRewardItem"},
      WeeklyLeaderboardPrefab{"WeeklyLeaderboardMenu"}, VersionMenuPrefab{"VersionMenu"},
      UsernameMenuPrefab{"UsernameMenu"}, ChallengesMenuPrefab{"ChallengesMenu"};
  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<Text>, headlineText);
  FIELD(Ref<Button>, usernameButton, leaderboardButton);
  FIELD(Ref<QuietTavern>, quiet);  // there until the week is known

  void Display() override;
  void ClaimReward(int seed);
  void Close() override;
  void UsernameMenu();
  void DisplayWeeklyLeaderboard();

 protected:
  void OnDayEnded() override;

 private:
  Co CoCheckVersion();
  Co CoSetup();
  Co CoAskForDate();
  Co CoEndOldWeeks();
  void BuildRows();
};
