/*
 * Uncovers the lanes, lays cards on them and asks for three moves. Those steps use AskMore or Ask,
 * so their number stays until OnMoveEnded sees the awaited result: a success in steps 4 and 5, a
 * refusal in step 6. The remaining steps are texts that a tap leads on from.
 */
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/CardActionStatus.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/tavern/ClothRollUIController.h"
#include "tutorial/Lessons.h"

// The cloth uncovers the long lanes. Two cards are moved onto others; a third may not lie on a monster, and
// that refusal goes on.

void LanesState::SetupState() {
  HideSellBox();
  HideVevozoAndItems();
  Game().clothRollUIController->SetRollAnimToOffset(3);
}

Co LanesState::CoStep() {
  switch (step) {
    case 1:
      co_await CoSpawnHeroCard(5);
      co_return co_await CoSay(Place::middleTop, 1);
    case 2:
      ClearUI();
      // SetupState left the cloth at 3; it goes down to 0 in three half-second stages.
      for (const int closed : {2, 1, 0}) {
        co_await Seconds(0.5f);
        Game().clothRollUIController->SetRollAnimToOffset(closed);
      }
      co_await Seconds(1);
      co_return co_await CoSay(Place::middleTop, 1);
    case 3:
      ClearUI();
      co_await CoLayOut(
          "sword 3, coin 4 | shield 5, sword 3, monster 4 |"
          "monster 4, potion 7, monster 4, coin 4 | sword 3");
      co_await Board().CoCheckForHiddenCard();
      co_return co_await CoSay(Place::middleTop, 1);

    case 4:
      AskMore();
      co_return LetMove(Top(0), OnLane(3));
    case 5:
    case 6:
      // Holds play during the pause, before the next move is asked for. Both steps ask for lane 2
      // onto lane 0: in step 5 the monster goes onto the coin left there, in step 6 the potion
      // behind it meets that monster and is refused.
      Game().canPlay = false;
      co_await Seconds(1);
      Ask(Place::middleTop);
      co_return LetMove(Top(2), OnLane(0));

    case 7:
      ClearUI();
      co_await Seconds(0.2f);
      co_return co_await CoSay(Place::middleTop, 1);
    case 8:
    case 9:
    case 10:
      co_return SayMore();
    case 11:
      Complete(4);
  }
}

// ---------------------------------------------------------------- the rules

void LanesState::OnMove(const CardActionStatus&) { ClearUI(); }

void LanesState::OnMoveEnded(const CardActionStatus& move) {
  // A refusal in step 4 or 5 leaves the step waiting for another try, and so would a success in
  // step 6.
  const bool isAwaited =
      move.wasSuccessful ? step == 4 || step == 5 : step == 6;  // a monster lets nothing pass
  if (isAwaited) GoOn();
}

// Checks the lanes after a move but starts no next turn, as the script decides what comes next.
// The flag is set last, when both checks have ended.
Co LanesState::CoUpdateBoard() {
  co_await Board().CoCheckForEmptyBoard();
  co_await Board().CoCheckForHiddenCard();
  Board().canUpdateBoardStatus = true;
}
