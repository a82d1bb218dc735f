#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "tutorial/Lessons.h"

// A whole game with long lanes and three actions a turn, passed as soon as the last monster is gone.

void AdvancedCombatState::SetupState() {
  HideSellBox();
  HideVevozoAndItems();
}

Co AdvancedCombatState::CoStep() {
  if (step > 1) co_return PlayGame(6);
  co_await CoSpawnHeroCard(13);
  co_await CoLayOut(
      "sword 3, coin 4 | shield 5, sword 3, monster 4 |"
      "monster 4, monster 4, potion 7, monster 4 | sword 3");
  co_await CoSetDeck(shortDeck, true);
  Say(Place::middleTop);
}

Co AdvancedCombatState::CoUpdateBoard() {
  BoardController& board = Board();
  const bool hasMonster =
      Spells().GetAllLaneCards().Any([](const Ref<Card>& card) { return card->isMonsterCard(); });
  if (Game().heroIsDead) {  // also when the last monster went with him
    co_await Seconds(1);
    Start(GameController::Instance, Game().CoGameOver(false));
  } else if (!hasMonster && board.deck.IsEmpty()) {
    GoOn();
  } else if (board.currentCardActions < 1) {
    StartNextTurn();
  } else {
    co_await board.CoCheckForEmptyBoard();
    co_await board.CoCheckForHiddenCard();
    if (board.CanOnlySell())  // and there is no box for that here
      StartNextTurn();
    else
      AllowNextMove();
  }
}

std::optional<Co> AdvancedCombatState::OwnEnding(bool) { return CoPlayAgain(); }
