/*
 * Runs the lesson of the first spell as numbered steps: a fixed board is laid out, the spell is
 * pointed at and explained, then two moves are asked for. Steps 5 and 6 depend on the player, and
 * OnMoveEnded carries the lesson on once the move is over.
 */
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/CardActionStatus.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "tutorial/Lessons.h"

// The first spell: out of its lane into the left hand, and from there onto the hero.

void SpellsState::SetupState() { HideVevozoAndItems(); }

Co SpellsState::CoStep() {
  switch (step) {
    case 1:
      co_await CoSpawnHeroCard(13);
      co_await CoLayOut(
          "sword 3, coin 4 | shield 5, sword 3, monster 4 |"
          "Vision, coin 4, monster 4, potion 7 | shield 5");
      co_await CoSetDeck(shortDeck);
      Say(Place::middleTop);
      // The layout above has to hold a spell, here Vision, or there would be no card to point at.
      co_return PointAt(GetCardOfClass(CardClass::spell)->object);
    case 2:
    case 3:
    case 4:
      co_return SayMore();
    case 5:
      AskMore();
      co_return LetMove(GetCardOfClass(CardClass::spell), InSlot(SlotType::leftHand));
    case 6:
      AskMore();
      co_return LetMove(In(SlotType::leftHand), InSlot(SlotType::hero));
    case 7:
      co_return Say(Place::middleTop);
    case 8:
      co_return SayMore();
    case 9:
      Complete(9);
  }
}

// ---------------------------------------------------------------- the rules

using Move = CardActionStatus::CardActionType;

bool SpellsState::Allows(const CardActionStatus& move) const { return move.cardActionType != Move::cardSold; }

void SpellsState::OnMove(const CardActionStatus& move) {
  if (move.cardActionType == Move::spellUsed) ClearUI();
}

// A used spell leads on whatever the step is. Another successful move counts in step 5 alone, so a
// stray one elsewhere doesn't skip a text.
void SpellsState::OnMoveEnded(const CardActionStatus& move) {
  if (move.cardActionType == Move::spellUsed)
    Run(CoGoOn(1));
  else if (move.wasSuccessful && step == 5)
    GoOn();
}
