#include "tutorial/TutorialManager.h"

#include "playerdata/PersistentDataManager.h"
#include "playerdata/ReturnRewardManager.h"
#include "tutorial/TutorialData.h"

DESCRIBE_RECORD(TutorialChapterData)
DESCRIBE_RECORD(TutorialData)
DESCRIBE(TutorialManager, isTutorial)

bool IsTutorial() { return TutorialManager::Instance && TutorialManager::Instance->isTutorial; }

bool IsTutorialDone() {
  return !TutorialManager::hasLessons ||
         PersistentDataManager::Instance->generalSaveData->hasShownTutorialIntroduction;
}

Held<TutorialState> CurrentTutorialState() {
  return TutorialManager::Instance ? TutorialManager::Instance->stateMachine->currentState
                                   : Held<TutorialState>();
}

void TutorialStateMachine::ChangeState(Held<TutorialState> newState) {
  if (currentState) currentState->ExitState();
  currentState = std::move(newState);
  if (currentState) currentState->EnterState();
}

void TutorialManager::AdvanceTour() {
  const Held<TutorialState> tour = stateMachine->currentState;
  ++tour->step;
  tour->canContinue = true;
  TutorialEvents::OnTutorialBubbleConfirmed.Raise();
}

// No lesson runs yet, so there is nothing to show or to take away.
void TutorialManager::DisplayTutorialBubble(TutorialBubbleMenuController::BubblePosition, std::string, bool) {
}
void TutorialManager::RemoveTutorialBubble() {}
void TutorialManager::ClearUI() {}
void TutorialManager::ShowStaleStateTutorial() {}
void TutorialManager::DisplayReturnRewardTutorial() {
  ReturnRewardManager::Instance->tutorialPopupActive = false;
}
void TutorialManager::DisplayVevozoCapTutorial() {}
Co TutorialManager::CoStartTutorial() { co_return; }
