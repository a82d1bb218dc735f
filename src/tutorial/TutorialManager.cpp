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

TutorialState& Lesson() {
  static const Held<TutorialState> none = New<TutorialState>();
  const Held<TutorialState> current = IsTutorial() ? CurrentTutorialState() : nullptr;
  return current ? *current : *none;
}

void TutorialState::GoOn() {
  ++step;
  canContinue = true;
  TutorialEvents::OnTutorialBubbleConfirmed.Raise();
}
Co TutorialState::CoAfterPush(bool) { co_return; }

Held<TutorialState> CurrentTutorialState() {
  return TutorialManager::Instance ? TutorialManager::Instance->stateMachine->currentState
                                   : Held<TutorialState>();
}

void TutorialStateMachine::ChangeState(Held<TutorialState> newState) {
  if (currentState) currentState->ExitState();
  currentState = std::move(newState);
  if (currentState) currentState->EnterState();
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
void TutorialManager::DisplayChestOdds() {}
Co TutorialManager::CoStartTutorial() { co_return; }
