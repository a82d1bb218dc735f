#include "tutorial/TutorialManager.h"

#include "platform/scenes/Scenes.h"
#include "playerdata/Player.h"

DESCRIBE(TutorialManager)

TutorialState& Lesson() {
  static const Held<TutorialState> none = New<TutorialState>();
  const Held<TutorialState> current = IsTutorial() ? CurrentTutorialState() : nullptr;
  return current ? *current : *none;
}

Held<TutorialState> CurrentTutorialState() {
  return TutorialManager::Instance ? TutorialManager::Instance->stateMachine->currentState
                                   : Held<TutorialState>();
}

// ---------------------------------------------------------------- states

// What the old state left on screen goes first: two hints can be due in one moment.
void TutorialStateMachine::ChangeState(Held<TutorialState> newState) {
  if (currentState) currentState->ExitState();
  if (TutorialManager::Instance) TutorialManager::Instance->RemoveOverlays();
  currentState = std::move(newState);
  if (currentState) currentState->EnterState();
}

void TutorialStateMachine::Exit() {
  if (currentState) currentState->ExitState();
}

void TutorialManager::OnStarted() {
  Scenes::onLoaded.Join(this, [this](const std::string&) { SceneLoaded(); });
}

// A hint speaks of what was on screen. Lessons and tours go on where they lead the player.
void TutorialManager::SceneLoaded() {
  cursedGoldIsNew = monsterInHandIsNew = false;
  const Held<TutorialState> state = stateMachine->currentState;
  if (!state || !state->IsHint()) return;
  stateMachine->Exit();
  stateMachine->currentState = nullptr;
}
