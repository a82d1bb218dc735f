#include "platform/text/Localization.h"
#include "table/board/BoardController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "tutorial/Lessons.h"

// A whole game, to be won with enough gold. What the backpack still holds is sold at the end and counts.

void AdvancedCombatWithSellingState::SetupState() { HideVevozoAndItems(); }

Co AdvancedCombatWithSellingState::CoStep() {
  if (step > 1) co_return PlayGame(8);
  co_await CoSpawnHeroCard(13);
  co_await CoLayOut(
      "sword 3, coin 4 | shield 5, sword 3, monster 4 |"
      "monster 4, coin 4, monster 4, potion 7 | shield 5");
  co_await CoSetDeck(shortDeck);
  Say(Place::middleTop);
}

// The texts speak of a larger goal.
std::string AdvancedCombatWithSellingState::StepText() const {
  return Replace(LessonState::StepText(), "30", std::to_string(GoldGoal()));
}

Co AdvancedCombatWithSellingState::CoEarn(bool isWon) {
  co_await Board().CoSellBackpackCard([](bool) {});
  if (isWon && Game().gold >= GoldGoal())
    GoOn();
  else
    co_await CoPlayAgain();
}
