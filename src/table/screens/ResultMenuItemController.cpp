/*
 * Fills one row of a score list. Each set-up goes through Show, which hides the five layouts,
 * turns one on and writes the rank and score that the layouts share; then the set-up fills the
 * texts of its own layout. The score string brings its sign and colour with it, chosen by the kind
 * of score. Only the daily set-up keeps its data, because the row's button opens that player's
 * inventory from it later.
 */
#include "table/screens/ResultMenuItemController.h"

#include "platform/drawing/Image.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/HighscoreData.h"
#include "table/daily/DailyHighscoreData.h"
#include "table/daily/WeeklyLeaderboardData.h"
#include "table/screens/GameStateIconsController.h"
#include "table/screens/InventoryMenuController.h"
#include "table/screens/TextIcons.h"

DESCRIBE(ResultMenuItemController)

using HeroName = HeroData::HeroName;

namespace {

// The sign is tinted, so it takes the colour of the tag around it and matches the digits.
std::string GoldScore(int64_t score) {
  return "<color=#e8c780>" + TintedIcon(28) + std::to_string(score) + "</color>";
}
std::string DepthScore(int depth) { return TintedIcon(42) + std::to_string(depth); }
// In ascension the score is a level and no gold, so it gets a sign of its own and white. The mode
// is read through gameMode, which must be set in the record.
std::string ScoreOf(const HighscoreData& highscore) {
  return highscore.gameMode->mode == GameMode::Mode::ascension
             ? "<color=#FFFFFF>" + TintedIcon(43) + std::to_string(highscore.score) + "</color>"
             : GoldScore(highscore.score);
}
std::string RankOf(int rank) { return std::to_string(rank) + "."; }
std::string NameOfHero(HeroName hero) { return Localization::Get(NameOf(hero) + ".name"); }

void ShowPlayer(const Ref<Text>& text, const std::string& name) {
  text->SetPlain(true);  // anybody may be called anything
  text->SetText(name);
}

}  // namespace

// Joined once for the row's whole life. The handler looks for dailyHighscore when it is clicked,
// so it doesn't matter that the set-up comes later.
void ResultMenuItemController::OnCreated() {
  dailyHighscoreButton->Get<Button>()->onClick.Join(this, [this] { DisplayInventory(); });
}

// A new layout has to be added to this list, or it would stay visible beside the next one when a
// row is set up again.
void ResultMenuItemController::DisableAllVariants() {
  for (const Ref<SceneObject>& layout :
       {regularUI, highscoreUI, highscoreDelveStandardUI, weeklyLeaderboardUI, dailyLeaderboardUI})
    layout->SetActive(false);
}

// Hides before it shows, so a row can be set up repeatedly and still has one layout. The scale
// becomes 1 whatever it was before.
void ResultMenuItemController::Show(const Ref<SceneObject>& layout, const std::string& rank,
                                    const std::string& score) {
  DisableAllVariants();
  layout->SetActive(true);
  object->SetLocalScale(1);
  rankText->SetText(rank);
  scoreText->SetText(score);
}

// ---------------------------------------------------------------- the player's own games

void ResultMenuItemController::Setup(bool isWin, Held<HighscoreData> highscore) {
  // This run has no rank here, so a sign stands in its place: 29 after a win, 7 after a loss.
  Show(regularUI, TintedIcon(isWin ? 29 : 7), ScoreOf(*highscore));
  heroNameRegularText->SetText(NameOfHero(highscore->heroName));
}

void ResultMenuItemController::Setup(int rank, Held<HighscoreData> highscore) {
  Show(regularUI, RankOf(rank), ScoreOf(*highscore));
  heroNameRegularText->SetText(NameOfHero(highscore->heroName));
}

// ---------------------------------------------------------------- the day and the week

void ResultMenuItemController::Setup(int rank, Held<DailyHighscore> highscore) {
  // The record is moved into the member first; from here on it must be read there and no longer
  // from the parameter.
  dailyHighscore = std::move(highscore);
  Show(dailyLeaderboardUI, RankOf(rank), GoldScore(dailyHighscore->score));
  ShowPlayer(heroNameDailyText, dailyHighscore->username);
  // During a run the button is hidden, so nobody opens another player's inventory over the table.
  if (Scenes::Current() == "GameScene") dailyHighscoreButton->SetActive(false);
}

void ResultMenuItemController::Setup(int rank, Held<WeeklyLeaderboardData> weeklyLeaderboardData,
                                     const List<Held<WeeklyLeaderboardPlayerData>>& weeklyPlayerData) {
  Show(weeklyLeaderboardUI, RankOf(rank), GoldScore(weeklyLeaderboardData->score));
  ShowPlayer(userNameWeeklyText, weeklyLeaderboardData->playerName);
  // Each icon looks through all entries for this player's entry of its day. DayOfWeek counts from
  // Sunday as 0, hence the shift: icon 0 asks for 1, Monday, and icon 6 for 7 % 7 = 0, Sunday.
  for (int i = 0; i < weeklyGameStateIcons.Count(); ++i) {
    // Stays so when the player has no entry for that day.
    auto state = GameStateIconsController::WeeklyGameState::notPlayed;
    for (const Held<WeeklyLeaderboardPlayerData>& day : weeklyPlayerData)  // the latest word counts
      if (day->userId == weeklyLeaderboardData->userId && day->weekDayTime.DayOfWeek() == (i + 1) % 7)
        state = day->WeeklyGameState;
    weeklyGameStateIcons[i]->Setup(state);
  }
}

void ResultMenuItemController::DisplayInventory() {
  // Rows of the other kinds leave dailyHighscore empty, and a click does nothing there.
  if (dailyHighscore) Create<InventoryMenuController>(InventoryMenuPrefab)->Display(dailyHighscore);
}

// ---------------------------------------------------------------- all players

void ResultMenuItemController::Setup(int rank, int score, const std::string& username) {
  Show(regularUI, RankOf(rank), GoldScore(score));
  ShowPlayer(heroNameRegularText, username);
}

void ResultMenuItemController::Setup(int rank, int score, const std::string& username, int difficulty,
                                     int heroNameAsInt) {
  Show(highscoreUI, RankOf(rank), GoldScore(score));
  ShowPlayer(userNameText, username);
  difficultyText->SetText(std::to_string(difficulty));
  ShowHero(heroNameAsInt, heroNameText, HeroIcon);
}

void ResultMenuItemController::SetupClassicDelve(int scoreRank, int decodedScore,
                                                 const std::string& playerAlias) {
  Show(regularUI, RankOf(scoreRank), DepthScore(decodedScore));
  ShowPlayer(heroNameRegularText, playerAlias);
}

void ResultMenuItemController::SetupStandardDelve(int scoreRank, int decodedScore, int decodedHeroType,
                                                  const std::string& playerAlias) {
  Show(highscoreDelveStandardUI, RankOf(scoreRank), DepthScore(decodedScore));
  ShowPlayer(userNameDelveText, playerAlias);
  ShowHero(decodedHeroType, heroNameDelveText, heroIconDelve);
}

// Touches only heroNameText and HeroIcon, which belong to the layout with the difficulty. The name
// gets a width of 400 and keeps its height; for the knight, who has no item to show, the row stays
// as it is.
void ResultMenuItemController::UpdatePlayerUpgradeData(Held<HighscoreData> highscoreData) {
  if (highscoreData->heroName == HeroName::Knight) return;
  heroNameText->object->SetSize({400, heroNameText->object->Size().y});
  ShowIcon(highscoreData->heroName, HeroIcon);
}

// The number comes from a leaderboard and the cast doesn't check it. IsNamed does: an unknown
// number gives an empty name instead of a key that no text has.
void ResultMenuItemController::ShowHero(int heroNameAsInt, const Ref<Text>& name,
                                        const Ref<Image>& icon) const {
  const HeroName hero = HeroName(heroNameAsInt);
  name->SetText(IsNamed(hero) ? NameOfHero(hero) : "");
  ShowIcon(hero, icon);
}

// A hero is known by its own item; the knight has none, and neither has one that this version doesn't know.
void ResultMenuItemController::ShowIcon(HeroName hero, const Ref<Image>& icon) const {
  // There may be no data for this hero, so it is tested before its item is read.
  const Held<HeroData> data = GameDataManager::Instance->GetHeroDataFromHeroName(hero);
  const bool isKnown = data && data->heroItemName != InventoryItemData::InventoryItemName::none;
  icon->object->SetActive(isKnown);
  // A hidden icon keeps its old sprite, which nobody sees.
  if (isKnown) icon->SetSprite(gameAtlas.Find(NameOf(data->heroItemName)));
}
