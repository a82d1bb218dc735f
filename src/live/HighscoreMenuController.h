#pragma once
#include <optional>
#include <string>

#include "app/Menu.h"
#include "gamedata/GameMode.h"
#include "platform/device/Services.h"
#include "platform/scenes/Template.h"

class Button;
class QuietTavern;
class ResultMenuItemController;
class ScrollView;
class Slider;
class Text;

// The best players of all the world, and the player's own place: one mode at a time. Whoever isn't signed in
// to the phone's game services is asked to when it opens.
class HighscoreMenuController : public Menu {
 public:
  FIELDS(HighscoreMenuController, Menu)
  FIELD(Ref<Text>, highscoreNameText);         // the mode's
  FIELD(Ref<Text>, loadText, playerLoadText);  // what stands in place of the rows, and of the player's own
  FIELD(Ref<QuietTavern>, quiet);              // there as long as there are no rows
  Template ResultItemPrefab{"ResultRow"};
  FIELD(Ref<ResultMenuItemController>, PlayerResultItem);
  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<Slider>, slider);  // through all modes; the arrows leave out those that few play
  FIELD(Ref<Button>, previousButton, nextButton);

  bool canLoadHighscore = true;       // both answers have come
  bool canCheckForAutoLogin = false;  // it waits for the player to be signed in
  int selectionIndex = 0;             // among the arrows' modes
  List<Ref<ResultMenuItemController>> resultItems;
  GameMode::Mode currentLoadedMode = GameMode::Mode::expert;

  void Display() override;
  void Toggle(int dir);
  void UpdateHighscoreName();
  void DisplayHighscoreWithIndex();
  void DisplayHighscoreMode(GameMode::Mode mode);
  void OnLogin();
  Co CoGetPlayerUpgradeData(Ref<ResultMenuItemController> resultItem, std::string playerID,
                            std::string leaderboardID);  // spare

 private:
  Co CoDisplay();
  void ShowTopScores(const List<GameServices::Score>& scores);
  void ShowPlayerScore(const std::optional<GameServices::Score>& score);
  void Fill(const Ref<ResultMenuItemController>& row, int rank, int64_t packed,
            const std::string& name) const;
  void ShowOneLine();  // where the player's own row goes: that row, or one of the two texts
  void Answered();
  int answers = 0;
};
