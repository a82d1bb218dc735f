#pragma once
#include <optional>
#include <string>

#include "platform/base/Ref.h"
#include "platform/objects/Routine.h"
#include "tutorial/TutorialBubbleMenuController.h"

struct CardActionStatus;

// A lesson, a tour or a hint: a script of numbered steps. A tap on the bubble runs the next one, or what the
// step waits for does: whoever sees that happen calls `GoOn`. `CoStep` is the script:
//
//   Co MerchantState::CoStep() {
//     switch (step) {
//       case 1:
//         ...
//         co_return Say(Place::middle);  // the text "tutorial.merchant.1"; a tap leads to step 2
//
// The board and the run tell the current lesson what the player does, and ask it where it bends the rules;
// here stand the answers of an ordinary game, and a lesson overrides those that it needs.
class TutorialState : public Kept {
 public:
  int step = 1;
  bool canContinue = false;        // a tap, or `GoOn`, runs the step
  const std::string tutorialType;  // its texts are the terms "tutorial.<type>.<step>"
  explicit TutorialState(std::string tutorialType = "") : tutorialType(std::move(tutorialType)) {}

  void EnterState();
  void ExitState();  // it hears nothing more, and what it has begun stops
  bool IsOpen() const { return isOpen; }
  void GoOn();                                   // what this step waits for has happened
  void OnTutorialBubbleConfirmed();              // the player has tapped, or `GoOn` was called
  virtual bool IsHint() const { return false; }  // a hint ends with its scene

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

  // ---- what the hero's card tells
  virtual bool ShowsGold() const { return true; }
  virtual bool ShowsPouch() const { return true; }  // below it what Vevozo keeps
  virtual bool ShowsActions() const { return true; }
  virtual int GoldGoal() const { return 0; }

 protected:
  using Place = TutorialBubbleMenuController::BubblePosition;
  virtual void SetupState() {}          // before the first step
  virtual void OnExit() {}              // however it has ended
  virtual Co CoStep();                  // what happens in the step `step`
  virtual Ref<Component> Host() const;  // whose routines the steps are: with it they end
  void Run(Co routine);                 // beside the steps

  // ---- the words of a script. The bubble shows the text of the current step.
  virtual std::string StepText() const;
  void Say(Place where);                 // a bubble; a tap goes on
  void SayMore();                        // in the same bubble; a tap goes on when it can be read
  Co CoSay(Place where, float seconds);  // a bubble; a tap goes on after so long
  void Ask(Place where);                 // a bubble that can't be tapped: only doing it goes on
  void AskMore();                        // in the same bubble, likewise
  void SayMoreAtOnce();                  // likewise, and a tap needn't wait for it
  // An arrow above something that is there, by world units.
  static void PointAt(const Ref<SceneObject>& place, float above, float aside = 0);
  void MayGoOn();  // to the next step, by a tap

 private:
  Co CoTutorialBubbleConfirmed();
  bool isOpen = false;
  List<Routine> routines;
};
