#include "playerdata/EconomyData.h"
#include "playerdata/Player.h"
#include "reveals/ReturnRewardManager.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "tutorial/MenuHints.h"
#include "tutorial/RunHints.h"
#include "tutorial/TutorialManager.h"

// When a hint is due. Who tells that stands in TutorialManager.cpp: events of the run and of the menus.

namespace {

TutorialData& Taught() { return *Records().tutorialData; }

template <class H>
bool IsCurrent() {
  return dynamic_cast<H*>(CurrentTutorialState().Get()) != nullptr;
}

template <class H>
void HoldPlayFor() {
  Game().canPlay = false;
  TutorialManager::Instance->stateMachine->ChangeState(New<H>());
}

}  // namespace

void TutorialManager::HandleChestSpawned() {
  if (!Taught().hasShownChestTutorial && !IsCurrent<ChestState>()) HoldPlayFor<ChestState>();
}
void TutorialManager::HandleCrateSpawned() {
  if (!Taught().hasShownCrateTutorial && !IsCurrent<CrateState>()) HoldPlayFor<CrateState>();
}

void TutorialManager::ShowWaitingHint() {
  if (!Game().canPlay || Game().gameHasEnded) return;  // another hint is open
  if (std::exchange(cursedGoldIsNew, false) && !Taught().hasShownCursedGoldTutorial)
    HoldPlayFor<CursedGoldState>();
  else if (std::exchange(monsterInHandIsNew, false) && !Taught().hasShownMonsterInHandTutorial)
    HoldPlayFor<MonsterInHandState>();
}

void TutorialManager::ShowStaleStateTutorial() {
  if (isTutorial || Taught().staleGameStateTutorialShownAmount >= 3) return;
  ++Taught().staleGameStateTutorialShownAmount;
  Player().Save();
  HoldPlayFor<StaleGameState>();
}

// ---------------------------------------------------------------- in menus

namespace {

// A lesson or a tour isn't interrupted, nor a hint that has to give play back in a run.
template <class H, class... A>
bool Tell(A... of) {
  const Held<TutorialState> current = CurrentTutorialState();
  const auto* inRun = dynamic_cast<RunHint*>(current.Get());
  if (IsTutorial() || (inRun && inRun->IsOpen())) return false;
  TutorialManager::Instance->stateMachine->ChangeState(New<H>(of...));
  return true;
}

}  // namespace

void TutorialManager::DisplayCustomCardTutorial() { Tell<CustomCardsState>(); }
void TutorialManager::DisplayVevozoCapTutorial() { Tell<VevozoCapState>(); }
void TutorialManager::DisplayChestOdds(Ref<ChestUnlockMenuController> chest) { Tell<ChestOddsState>(chest); }

void TutorialManager::DisplayGoldMissingTutorial(int missing) {
  const Held<EconomyData::PouchState> vevozo = Player().unlocks->pouchState;
  if (vevozo->currentFill + missing > EconomyData::GetPouchMax(vevozo))  // no won game would help
    return DisplayVevozoCapTutorial();
  goldMissing = missing;
  Tell<GoldMissingState>();
}

void TutorialManager::DisplayReturnRewardTutorial() {
  if (!Tell<ReturnRewardState>()) ReturnRewardManager::Instance->tutorialPopupActive = false;
}

// It can wait until the next start.
void TutorialManager::DisplayInterstitialsTutorial() {
  const Held<TutorialState> current = CurrentTutorialState();
  const bool isHintOpen = current && current->IsHint() && current->IsOpen();
  if (!Taught().hasShownInterstitialsTutorial && !isHintOpen) Tell<InterstitialsState>();
}
