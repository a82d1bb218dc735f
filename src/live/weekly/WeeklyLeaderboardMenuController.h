#pragma once
#include <map>

#include "app/Menu.h"
#include "platform/scenes/Template.h"
#include "table/daily/WeeklyLeaderboardData.h"

class Button;
class QuietTavern;
class ResultMenuItemController;
class ScrollView;
class Text;
struct DailyHighscoreData;

// Who has won the most gold in this week's games, or in the last one's: the sum of the days that were won,
// with a sign for each day.
class WeeklyLeaderboardMenuController : public Menu {
 public:
  FIELDS(WeeklyLeaderboardMenuController, Menu)
  Template LeaderboardItem{"ResultRow"};
  FIELD(Ref<ResultMenuItemController>, PlayerLeaderboardItem);  // the player's own row
  FIELD(Ref<SceneObject>, PlayerUI);
  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<Text>, headlineText, playerText, weeklyButtonText);
  FIELD(Ref<Button>, weeklyButton);
  FIELD(Ref<QuietTavern>, quiet);  // there as long as there are no rows
  List<Ref<ResultMenuItemController>> leaderboardItems;
  bool isLastWeek = false, canToggleWeek = false;

  void Display() override;
  void ToggleWeek();
  List<DateTime> GetWeekDays() const;
  Co CoSetup();

 private:
  using Totals = List<Held<WeeklyLeaderboardData>>;
  using Days = std::map<std::string, List<Held<WeeklyLeaderboardPlayerData>>>;  // by player
  static void Count(const DailyHighscoreData& ranking, const DateTime& day, Totals& wins, Days& players);
  static Totals SumUp(const Totals& wins);  // the best first
  void Show(const Totals& totals, Days& players, const char* termWithoutPlace);
};
