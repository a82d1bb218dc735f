#pragma once
#include <string>

#include "platform/base/DateTime.h"
#include "platform/scenes/Template.h"
#include "table/daily/DailyHighscoreData.h"
#include "table/screens/AdOrCoins.h"
#include "table/screens/ModeBoard.h"

class Button;
class Card;
class Text;
struct DailyGameData;

// A day of the weekly trial: its game, how the player has fared, and one button for whatever suits the day.
// What a game costs is taken when the server knows of it.
class WeeklyItemController : public ModeBoard {
 public:
  FIELDS(WeeklyItemController, ModeBoard)
  ENUM(ButtonType, play, catchup, leaderboard, replay, continuePlay, trial)
  ENUM(DateComparisonResult, Past, Future, Today)

  DateTime dayOfWeek;
  ButtonType buttonType = ButtonType::play;
  FIELD(Ref<Text>, infoText, timeText, resultText, heroNameText, playButtonText);
  FIELD(Ref<Button>, playButton);
  FIELD(Ref<Card>, heroCharCard);
  FIELD(Ref<SceneObject>, cardUI, savedGameIcon);
  Template DailyLeaderBoardPrefab{"DailyResultMenu"};

  void Setup(DateTime date);
  void Select();
  static DateComparisonResult CompareDate(const DateTime& target, const DateTime& reference);
  static int DaysInPast(int targetDay, const DateTime& today);            // 1 to 7
  static int DaysUntil(const DateTime& current, const DateTime& target);  // within a week

 private:
  Held<DailyGameData> Game() const;
  bool HasHero() const;
  void ShowGame();
  Co CoSetup();
  Co CoAskForRanking(bool wasInVain);
  Co CoUpdateTimeLeft();
  void Apply(const DailyHighscoreData& ranking);
  void ApplyUnplayed(const std::string& playersLine);
  void Offer(ButtonType type, const std::string& caption);
  void OfferToGoOn();
  void OfferNewTry();
  void OfferForGold(ButtonType type, const std::string& term, int fee, const std::string& lineBreak);
  void OfferToPlay();
  void UpdatePrice();
  std::string ResultOfWonDay(const DailyHighscoreData& ranking) const;
  bool IsOfToday() const;
  int FeeOfDay() const;
  Co CoSelect();
  Co CoPlayForGold();
  Co CoBegin(Co game);  // or say why it didn't
  Co CoShowPayment();
  Co CoPlayForAdOrCoins(bool isTrial);
  bool isSelecting = false;
  Routine payment;
};
