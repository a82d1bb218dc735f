#pragma once
#include <optional>

#include "platform/base/Ref.h"
#include "platform/objects/Routine.h"

struct CardActionStatus;

// A lesson, a tour or a hint: one step after the other. The board and the run tell the current lesson what
// the player does, and ask it where it bends the rules; here stand the answers of an ordinary game, and a
// lesson overrides those that it needs.
class TutorialState : public Kept {
 public:
  int step = 0;
  bool canContinue = false;  // the lesson may go on
  virtual void EnterState() {}
  virtual void ExitState() {}
  void GoOn();  // to the next step: what this one waited for has happened

  // ---- the player's moves
  virtual bool Allows(const CardActionStatus&) const { return true; }
  virtual void OnMove(const CardActionStatus&) {}        // an allowed one begins
  virtual void OnMoveEnded(const CardActionStatus&) {}   // it is done, or it was refused
  virtual bool ChoosesTargets() const { return false; }  // otherwise every held card may go anywhere
  virtual bool TakesCardAction() { return false; }       // then none is spent, and nothing follows the move
  virtual bool IsHeroSafe() const { return false; }      // no monster attacks him on its own

  // ---- the turn
  virtual int CardsPerDraw() const { return 4; }
  virtual bool DealsIntoEmptyLanesOnly() const { return false; }
  virtual Co CoAfterPush(bool wasMonster);                   // a deal has pushed a card out of its lane
  virtual bool GivesPlayBack() const { return false; }       // after a move, in place of the board
  virtual std::optional<Co> OwnBoardUpdate() { return {}; }  // in place of what follows a move
  virtual std::optional<Co> OwnEnding(bool) { return {}; }   // of a won deck or a lost one: no results follow
};
