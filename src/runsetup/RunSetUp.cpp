/*
 * Prepares the player's current game for a classic run, moves on to the table or the loadouts, and
 * builds the short texts about earlier results. BeginClassic stores the new game before it goes
 * on, because the next step works on the player's current game. The text functions change nothing.
 */
#include "runsetup/RunSetUp.h"

#include "app/LoadManager.h"
#include "platform/text/Localization.h"
#include "playerdata/Player.h"
#include "runsetup/loadouts/ConstructedLoadoutMenuController.h"
#include "table/cards/TextUtility.h"

void RunSetUp::LoadRun() { LoadManager::Instance->LoadScene("GameScene", 350); }

void RunSetUp::BeginClassic(Held<GameMode> gameMode, const Ref<Menu>& lastOpenedMenu) {
  PersistentDataManager& player = Player();
  const Held<GameState> game = New<GameState>();
  game->tavernIndex = player.GetTavernBGIndex();
  game->heroData = New<HeroData>();
  game->heroData->heroName = HeroData::HeroName::Knight;
  game->gameMode = gameMode;
  // Must be in place before either branch below: the loadout menu expects a current game with this
  // mode and hero.
  player.gameState = game;
  if (gameMode->mode == GameMode::Mode::classicConstructed)
    OpenLoadouts(lastOpenedMenu, gameMode->mode, HeroData::HeroName::Knight);
  else
    LoadRun();
}

void RunSetUp::OpenLoadouts(const Ref<Menu>& lastOpenedMenu, GameMode::Mode mode,
                            HeroData::HeroName heroName) {
  CreateAfter<ConstructedLoadoutMenuController>(lastOpenedMenu, Template("ConstructedLoadoutMenu"))
      ->Display(mode, heroName);
}

// ---------------------------------------------------------------- what was played before

std::string RunSetUp::GamesText(int gamesPlayed) {
  return Localization::Get("modemenu.games") + " " + std::to_string(gamesPlayed);
}

std::string RunSetUp::BestText(const std::string& best) {
  return ", " + Localization::Get("modemenu.highscore") + best;
}

// The list is a copy, so sorting it leaves the caller's order alone.
std::string RunSetUp::BestScoreText(List<Held<HighscoreData>> scores) {
  using enum TextUtility::TextIcon;
  // Negative keys put the largest first, difficulty before score. Of (2, 100), (3, 40) and (3,
  // 70), the last wins with the key (-3, -70). Without scores, a new record with its default
  // values stands in.
  scores.SortBy([](const Held<HighscoreData>& one) { return std::pair(-one->difficulty, -one->score); });
  const Held<HighscoreData> best = scores.IsEmpty() ? New<HighscoreData>() : scores.First();
  // Difficulty 0 is left out of the text, so just the gold icon and the score remain.
  const std::string hardness = best->difficulty == 0 ? ""
                                                     : TextUtility::GetIconForText(difficulty) +
                                                           std::to_string(best->difficulty) + " ";
  return BestText(hardness + TextUtility::GetIconForText(gold) + std::to_string(best->score));
}
