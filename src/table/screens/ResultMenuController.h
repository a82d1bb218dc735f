#pragma once
#include "platform/base/Fields.h"
#include "platform/scenes/Template.h"
#include "table/screens/RunEndMenu.h"

class ScrollView;
class Text;
struct DailyHighscore;
struct HighscoreData;

// The end of a run: what it earned, the player's best games of that mode, and another one. Whoever opens it
// has written the run into the player's records. Runs into the depths have a menu of their own.
class ResultMenuController : public RunEndMenu {
 public:
  FIELDS(ResultMenuController, RunEndMenu)
  FIELD(Ref<Text>, resultText, goldText, currencyText, restartButtonText, difficultyText);
  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Template, ResultItemPrefab){"ResultRow"};
  FIELD(Template, ResultFloaterPrefab){"ResultFloater"};
  FIELD(Ref<SceneObject>, PlayerResultItemPrefab);   // the row of this run
  FIELD(Ref<SceneObject>, scoreNail, currencyNail);  // the signs with the score and with what it earned
  FIELD(Ref<SceneObject>, difficultyUI, listTitle);
  // in place of the run's row when the server didn't take the day's game
  FIELD(Ref<SceneObject>, ResultErrorUI);
  FIELD(Ref<Text>, resultErrorText);
  bool newDifficultyUnlocked = false;  // by this run: the next one is played at it

  struct Outcome {
    bool isWin = false;
    int64_t score = 0;  // its gold; in `ascension` the level that was played
    bool isRecord = false, hasOpenedDifficulty = false;
  };
  static Outcome Book(bool isWin);

  void Display(Outcome outcome);
  void Restart() override;

 private:
  void Setup(const Outcome& outcome);
  void ShowOwnRow(const Outcome& outcome);
  Co CoCompleteDaily();
  void ListRanking(const DateTime& day, const List<Held<DailyHighscore>>& all);
  void AskForReview();
  void OfferNextDifficulty();
  void ShowTexts(bool isWin);
  void ShowDifficulty();
  void ListHighscores();
  void ShowList();  // if there is one
  void OfferOnlyToQuit();
  Vector2 window;  // the list's greatest size
};
