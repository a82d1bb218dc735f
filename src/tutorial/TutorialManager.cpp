#include "tutorial/TutorialManager.h"

#include "app/AndroidBackButtonController.h"
#include "app/Menu.h"
#include "collection/CustomCardMenuController.h"
#include "mainmenu/MainController.h"
#include "platform/scenes/Scenes.h"
#include "playerdata/Player.h"
#include "reveals/ChestUnlockMenuController.h"
#include "reveals/ReturnRewardManager.h"
#include "services/AdPolicyManager.h"
#include "table/run/GameController.h"
#include "tutorial/Tours.h"

DESCRIBE(TutorialManager)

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
  LessonRules::current = currentState.Get();
  if (currentState) currentState->EnterState();
}

void TutorialStateMachine::Exit() {
  if (currentState) currentState->ExitState();
}

// ---------------------------------------------------------------- what the run tells

void TutorialManager::OnEnabled() {
  RunEvents::OnLessonDue.Join(this, [this] { Start(GameController::Instance, CoStartTutorial()); });
  OnChestSpawned.Join(this, [this](const Ref<Card>&) { HandleChestSpawned(); });
  OnCrateSpawned.Join(this, [this](const Ref<Card>&) { HandleCrateSpawned(); });
  // These two are told in the middle of a move or a deal.
  OnCursedGoldSpawned.Join(this, [this](const Ref<Card>&) { cursedGoldIsNew = true; });
  OnMonsterInHand.Join(this, [this](const Ref<Card>&) { monsterInHandIsNew = true; });
  RunEvents::OnOnlySellingLeft.Join(this, [this] { ShowStaleStateTutorial(); });
  RunEvents::OnPlayGivenBack.Join(this, [this] { ShowWaitingHint(); });
}

void TutorialManager::OnDisabled() {
  for (EventBase* event : std::initializer_list<EventBase*>{
           &RunEvents::OnLessonDue, &OnChestSpawned, &OnCrateSpawned, &OnCursedGoldSpawned, &OnMonsterInHand,
           &RunEvents::OnOnlySellingLeft, &RunEvents::OnPlayGivenBack})
    event->Leave(this);
}

// A bubble that a tap closes needs no other key.
void TutorialManager::OnInstanceCreated() {
  AndroidBackButtonController::isTeaching = [] {
    const Ref<TutorialBubbleMenuController> bubble =
        Instance ? Instance->currentTutorialBubble : Ref<TutorialBubbleMenuController>();
    return isTutorial || (bubble && bubble->closeAreaButton->IsActive());
  };
  // All this may be told in the first frame, before `OnStarted`.
  Tour::ListenToMenus(this);
  MainController::OnVevozoAsked.Join(this, [this] { DisplayVevozoCapTutorial(); });
  Menu::OnOpened.Join(this, [this](const Ref<Menu>& menu) {
    if (menu->Get<CustomCardMenuController>() && !Records().tutorialData->hasShownCustomCardTutorial)
      DisplayCustomCardTutorial();
  });
  RecordEvents::OnGoldMissing.Join(this, [this](int missing) { DisplayGoldMissingTutorial(missing); });
  AdPolicyManager::OnGraceOver.Join(this, [this] { DisplayInterstitialsTutorial(); });
  ReturnRewardManager::OnGiftReady.Join(this, [this] { DisplayReturnRewardTutorial(); });
  ChestUnlockMenuController::OnOddsWanted.Join(
      this, [this](const Ref<ChestUnlockMenuController>& chest) { DisplayChestOdds(chest); });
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
