#pragma once
#include <optional>

#include "platform/base/Ref.h"
#include "platform/objects/Routine.h"

struct CardActionStatus;

// What a lesson may change in a run, and what it learns of the player's moves. The board and the run ask the
// one that runs by `Lesson()`; here stand the answers of an ordinary game, and a lesson overrides those that
// it needs (tutorial/Lessons.h).
class LessonRules : public Kept {
 public:
  static inline Ref<LessonRules> current;  // kept up to date by TutorialStateMachine.h

  // ---- the player's moves
  // Asked only of a weapon's blow and of a sale from a lane.
  virtual bool Allows(const CardActionStatus&) const { return true; }
  virtual void OnMove(const CardActionStatus&) {}        // a move between lanes, a blow or a cast begins
  virtual void OnMoveEnded(const CardActionStatus&) {}   // it is done, or it was refused
  virtual bool ChoosesTargets() const { return false; }  // otherwise every held card may go anywhere
  virtual bool TakesCardAction() { return false; }       // then none is spent, and nothing follows the move
  // No deadly move can be confirmed, and the death warning foresees no monster that is pushed out.
  virtual bool IsHeroSafe() const { return false; }

  // ---- the turn
  virtual int CardsPerDraw() const { return 4; }
  virtual bool DealsIntoEmptyLanesOnly() const { return false; }
  virtual Co CoAfterPush(bool wasMonster);                   // a deal has pushed a card out of its lane
  virtual bool GivesPlayBack() const { return false; }       // after a move, in place of the board
  virtual std::optional<Co> OwnBoardUpdate() { return {}; }  // in place of what follows a move
  virtual std::optional<Co> OwnEnding(bool) { return {}; }   // of a won deck or a lost one: no results follow

  // ---- what the hero's card tells
  virtual bool ShowsGold() const { return true; }
  virtual bool ShowsPouch() const { return true; }  // below it what Vevozo keeps
  virtual bool ShowsActions() const { return true; }
  virtual int GoldGoal() const { return 0; }
};

// The lesson that runs; without one all is as in an ordinary game:
//   if (Lesson().TakesCardAction()) co_return;
LessonRules& Lesson();
