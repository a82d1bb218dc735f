#pragma once
#include <string>

#include "table/board/LessonRules.h"
#include "tutorial/TutorialBubbleMenuController.h"

// A lesson, a tour or a hint: a script of numbered steps. A tap on the bubble runs the next one, or what the
// step waits for does: whoever sees that happen calls `GoOn`. `CoStep` is the script:
//
//   Co MerchantState::CoStep() {
//     switch (step) {
//       case 2:
//         ...
//         co_return Say(Place::middle);  // the text "tutorial.merchant.2"; a tap leads to step 3
//
// How a lesson bends the rules of the board and the run stands in LessonRules.h.
class TutorialState : public LessonRules {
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
  void MayGoOn();          // to the next step, by a tap
  Co CoGoOn(float after);  // so many seconds

 private:
  Co CoTutorialBubbleConfirmed();
  bool isOpen = false;
  List<Routine> routines;
};
