#pragma once
#include <string>

#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "tutorial/TutorialBubbleMenuController.h"
#include "tutorial/TutorialEvents.h"
#include "tutorial/TutorialStateMachine.h"

class Card;

// Teaches new players. For now no lesson runs: the board and the run ask it all the same.
class TutorialManager : public Manager<TutorialManager> {
 public:
  Held<TutorialStateMachine> stateMachine = New<TutorialStateMachine>();
  bool isTutorial = false;
  static inline Event<Ref<Card>> OnChestSpawned, OnCrateSpawned, OnCursedGoldSpawned, OnMonsterInHand;

  void DisplayTutorialBubble(TutorialBubbleMenuController::BubblePosition bubblePosition, std::string text,
                             bool buttonDisabled);
  void RemoveTutorialBubble();
  void ClearUI();
  void ShowStaleStateTutorial();
  void DisplayReturnRewardTutorial();
  Co CoStartTutorial();
  FIELDS(TutorialManager)
};

// Whether a lesson runs at all, and the current one when it is of that kind: hooks read like
//   if (auto lesson = CurrentLesson<SpellsState>(); lesson && lesson->step == 5) ...
bool IsTutorial();
Held<TutorialState> CurrentTutorialState();
template <class State>
State* CurrentLesson() {
  return IsTutorial() ? dynamic_cast<State*>(CurrentTutorialState().Get()) : nullptr;
}
