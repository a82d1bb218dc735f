/*
 * Fills one row of a score list. The setup methods differ in what they put in the place of the
 * rank and in how they dress the score, and each ends in Show, which writes the three texts. Names
 * of heroes are looked up in the localization, while names of players are shown as they are.
 */
#include "runscreens/ResultMenuItemController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/HighscoreData.h"
#include "runscreens/TextIcons.h"

DESCRIBE(ResultMenuItemController, rankText, scoreText, heroNameRegularText)

namespace {

std::string GoldScore(int64_t score) {
  return "<color=#e8c780>" + TintedIcon(28) + std::to_string(score) + "</color>";
}
std::string ScoreOf(const HighscoreData& highscore) {
  // An ascension score is a level, so it gets an icon of its own and white instead of the gold
  // colour.
  return highscore.gameMode->mode == GameMode::Mode::ascension
             ? "<color=#FFFFFF>" + TintedIcon(43) + std::to_string(highscore.score) + "</color>"
             : GoldScore(highscore.score);
}
// Rank 3 becomes "3." with the dot.
std::string RankOf(int rank) { return std::to_string(rank) + "."; }
std::string NameOfHero(HeroData::HeroName hero) { return Localization::Get(NameOf(hero) + ".name"); }

}  // namespace

// An icon for won or lost stands where the other rows have their rank. A bool picks this form and
// an int the next one, so the type of the first argument matters.
void ResultMenuItemController::Setup(bool isWin, Held<HighscoreData> highscore) {
  Show(TintedIcon(isWin ? 29 : 7), ScoreOf(*highscore), NameOfHero(highscore->heroName));
}

void ResultMenuItemController::Setup(int rank, Held<HighscoreData> highscore) {
  Show(RankOf(rank), ScoreOf(*highscore), NameOfHero(highscore->heroName));
}

void ResultMenuItemController::Setup(int rank, int score, const std::string& username) {
  heroNameRegularText->SetPlain(true);  // anybody may be called anything
  Show(RankOf(rank), GoldScore(score), username);
}

void ResultMenuItemController::SetupClassicDelve(int rank, int depth, const std::string& playerAlias) {
  // Set before Show writes the alias, for the same reason as above.
  heroNameRegularText->SetPlain(true);
  Show(RankOf(rank), TintedIcon(42) + std::to_string(depth), playerAlias);
}

void ResultMenuItemController::Show(const std::string& rank, const std::string& score,
                                    const std::string& name) {
  object->SetLocalScale(1);
  rankText->SetText(rank);
  scoreText->SetText(score);
  heroNameRegularText->SetText(name);
}
