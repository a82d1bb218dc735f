#pragma once
#include <string>

#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "tutorial/TutorialBubbleMenuController.h"
#include "tutorial/TutorialEvents.h"
#include "tutorial/TutorialStateMachine.h"

class Card;
class HeroDetailMenuController;
class HeroMenuController;
class HeroOverviewItemController;
class ModeSelectionMenuController;

// Teaches new players. For now no lesson runs: the board and the run ask it all the same.
class TutorialManager : public Manager<TutorialManager> {
 public:
  Held<TutorialStateMachine> stateMachine = New<TutorialStateMachine>();
  bool isTutorial = false;
  static inline bool hasLessons = false;  // none are built yet; a test may say otherwise
  static inline Event<Ref<Card>> OnChestSpawned, OnCrateSpawned, OnCursedGoldSpawned, OnMonsterInHand;

  // ---- what the tours point at and close: the menus note themselves here while one runs
  Ref<ModeSelectionMenuController> modeSelectionMenuController;
  Ref<SceneObject> modeUnlockTransform;  // the progress of the first closed mode
  Ref<HeroMenuController> heroMenuController;
  Ref<HeroOverviewItemController> heroOverviewItemController;
  Ref<HeroDetailMenuController> heroDetailMenuController;

  void DisplayTutorialBubble(TutorialBubbleMenuController::BubblePosition bubblePosition, std::string text,
                             bool buttonDisabled);
  void RemoveTutorialBubble();
  void ClearUI();
  void ShowStaleStateTutorial();
  void DisplayReturnRewardTutorial();
  void DisplayVevozoCapTutorial();
  void DisplayChestOdds();
  Co CoStartTutorial();
  FIELDS(TutorialManager)
};

bool IsTutorial();      // a lesson or a tour runs
bool IsTutorialDone();  // the player knows everything; so he does as long as there are no lessons

// The lesson that runs, for the rules of the board and the run; without one a state that changes nothing:
//   if (Lesson().TakesCardAction()) co_return;
TutorialState& Lesson();

// The current lesson, tour or hint, and the lesson that runs if it is of that kind (Lessons.h).
Held<TutorialState> CurrentTutorialState();
template <class State>
State* CurrentLesson() {
  return IsTutorial() ? dynamic_cast<State*>(CurrentTutorialState().Get()) : nullptr;
}
