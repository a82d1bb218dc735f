#pragma once
#include <string>

#include "gamedata/HeroData.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class Button;
class GameStateIconsController;
class Image;
class Text;
struct DailyHighscore;
struct HighscoreData;
struct WeeklyLeaderboardData;
struct WeeklyLeaderboardPlayerData;

// A row of a list of scores, whoever shows one: rank, score, and beside them what that list tells of a
// player. It has a layout for each kind of list; each set-up shows one of them. Names of other players are
// shown as they are, and what this version doesn't know of them is left out.
class ResultMenuItemController : public Component {
 public:
  FIELDS(ResultMenuItemController)
  FIELD(Ref<SceneObject>, regularUI, highscoreUI, highscoreDelveStandardUI, weeklyLeaderboardUI,
        dailyLeaderboardUI);
  FIELD(Ref<Text>, rankText, scoreText);  // of all layouts
  FIELD(Ref<Text>, heroNameRegularText);
  FIELD(Ref<Text>, heroNameText, userNameText, difficultyText);
  FIELD(Ref<Image>, HeroIcon);
  FIELD(Ref<Text>, heroNameDelveText, userNameDelveText);
  FIELD(Ref<Image>, heroIconDelve);
  FIELD(Ref<Text>, userNameWeeklyText, heroNameDailyText);
  FIELD(List<Ref<GameStateIconsController>>, weeklyGameStateIcons);  // of the seven days, Monday first
  FIELD(Atlas, gameAtlas);
  Template InventoryMenuPrefab{"InventoryMenu"};
  FIELD(Ref<SceneObject>, dailyHighscoreButton);  // shows what that player played with; not during a run
  Held<DailyHighscore> dailyHighscore;

  void Setup(bool isWin, Held<HighscoreData> highscore);  // the run that has just ended
  void Setup(int rank, Held<HighscoreData> highscore);
  void Setup(int rank, Held<DailyHighscore> dailyHighscore);
  void Setup(int rank, Held<WeeklyLeaderboardData> weeklyLeaderboardData,
             const List<Held<WeeklyLeaderboardPlayerData>>& weeklyPlayerData);
  void Setup(int rank, int score, const std::string& username);
  void Setup(int rank, int score, const std::string& username, int difficulty, int heroNameAsInt);
  void SetupClassicDelve(int scoreRank, int decodedScore, const std::string& playerAlias);
  void SetupStandardDelve(int scoreRank, int decodedScore, int decodedHeroType,
                          const std::string& playerAlias);
  void UpdatePlayerUpgradeData(Held<HighscoreData> highscoreData);
  void DisplayInventory();
  void DisableAllVariants();

 protected:
  void OnCreated() override;

 private:
  void Show(const Ref<SceneObject>& layout, const std::string& rank, const std::string& score);
  void ShowHero(int heroNameAsInt, const Ref<Text>& name, const Ref<Image>& icon) const;
  void ShowIcon(HeroData::HeroName hero, const Ref<Image>& icon) const;
};
