#pragma once
#include "platform/base/Fields.h"
#include "platform/scenes/Template.h"
#include "runscreens/RunEndMenu.h"

class ScrollView;
class Text;
struct DailyHighscore;
struct HighscoreData;

// The end of a run: what it earned, the player's best games of that mode, and another one. It also writes the
// run into the player's records, once, when it opens. Runs into the depths have a menu of their own.
class ResultMenuController : public RunEndMenu {
 public:
  Ref<Text> resultText, goldText, currencyText, restartButtonText, difficultyText;
  Ref<ScrollView> scrollUI;
  Template ResultItemPrefab{"ResultRow"}, ResultFloaterPrefab{"ResultFloater"};
  Ref<SceneObject> PlayerResultItemPrefab;   // the row of this run
  Ref<SceneObject> scoreNail, currencyNail;  // the signs with the score and with what it earned
  Ref<SceneObject> difficultyUI, listTitle;
  Ref<SceneObject> ResultErrorUI;  // in place of the run's row when the server didn't take the day's game
  Ref<Text> resultErrorText;
  bool newDifficultyUnlocked = false;  // by this run: the next one is played at it

  void Display(bool isWin);
  void Restart() override;
  FIELDS(ResultMenuController)

 private:
  Co CoSetup(bool isWin);
  void ShowOwnRow(bool isWin);
  void BookWin();
  Co CoCompleteDaily(bool isWin);
  void ListRanking(const List<Held<DailyHighscore>>& all);
  void AskForReview();
  void OfferNextDifficulty();
  void ShowTexts(bool isWin);
  void ShowDifficulty();
  void ListHighscores();
  void ShowList();  // if there is one
  void OfferOnlyToQuit();
  Vector2 window;  // the list's greatest size
};
