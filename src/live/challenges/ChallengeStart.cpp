/*
 * Turns a press on a challenge's row into a run. Play goes by the state of the button, checks or
 * takes the gold and passes on. From the tavern, CoStartGame first has the player let go of
 * something where the challenge asks for it, then LaunchRun puts a new GameState into Player(),
 * saves and loads. Below a result, CoNextGame prepares the state in the same way and leaves the
 * start to the RunEndMenu. isBusy bars further presses while a choice is open or a run loads.
 */
#include "app/Menu.h"
#include "live/challenges/ChallengesBareBoneDraftMenuController.h"
#include "live/challenges/ChallengesProgressItemController.h"
#include "platform/base/Json.h"
#include "playerdata/BallancingData.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "runsetup/RunSetUp.h"
#include "runsetup/SaveGameMenuController.h"
#include "table/run/GameController.h"
#include "table/screens/RunEndMenu.h"

// How the games of a challenge begin.

using Type = ChallengeTypeData::ChallengeType;

// A menu that has begun to close holds this row a little longer: then nothing begins, and nothing is paid.
void ChallengesProgressItemController::Play() {
  const Ref<Menu> menu = object->GetInParents<Menu>();
  if (isBusy || (menu && !menu->Answers())) return;
  if (IsTooLate()) return Lock("daily.ended");  // it was left open overnight
  switch (currentButtonState) {
    case ButtonState::play:
      // A saved run is offered before the fee is looked at, so going on with it costs nothing
      // here.
      if (HasSavedRun(GetGameMode())) return DisplaySaveGameMenu(GetGameMode());
      if (!challengeData->startFeePayed) {
        if (!CanPay(BallancingData::challengeStartFee)) return;
        // Set before the gold goes, because taking the gold is what saves: the other way round,
        // the save would hold the loss without the flag.
        challengeData->startFeePayed = true;
        Player().unlocks->RemoveGoldFromVevozo(BallancingData::challengeStartFee);  // saves both
        UpdateButtonState(ButtonState::play);  // who turns back before the first game doesn't pay again
      }
      return StartGame();
    case ButtonState::nextGame:
      return NextGame();
    case ButtonState::restartGame:
      if (!CanPay(NewTryFee())) return;
      RestartGame();
      // Hung on the state that stands in Player() after the restart, since preparing a run
      // replaces it. The gold goes when payEntry is called; the fee is fixed now, and the
      // challenge is captured by itself, so that this row need not exist any more.
      Player().gameState->payEntry = [fee = NewTryFee(), challenge = challengeData] {
        challenge->isNewTryPaid = true;
        Player().unlocks->RemoveGoldFromVevozo(fee);
      };
      return;
    case ButtonState::completeChallenge:
      return CompleteChallenge();
  }
}

bool ChallengesProgressItemController::CanPay(int fee) {
  Log(std::to_string(Player().unlocks->pouchState->currentFill) + " -> restart: " + std::to_string(fee));
  return Player().unlocks->HasGoldFor(fee);
}

void ChallengesProgressItemController::DisplaySaveGameMenu(Held<GameMode> gameMode) {
  Create<SaveGameMenuController>(SaveGameMenuPrefab)->Display(std::move(gameMode), false);
}

void ChallengesProgressItemController::StartGame() { Start(this, CoStartGame()); }
void ChallengesProgressItemController::NextGame() { Start(this, CoNextGame()); }

// ---------------------------------------------------------------- from the tavern

Co ChallengesProgressItemController::CoStartGame() {
  if (HasSavedRun(GetGameMode())) {
    DisplaySaveGameMenu(GetGameMode());
    co_return;
  }
  const int removed = challengeData->removedCardNames.Count() + challengeData->removedItemNames.Count();
  // One thing must have gone for each game reached. With Games() at 2 and one removed, the player
  // chooses again; with two removed he had chosen before turning back, and isn't asked twice.
  if (challengeData->challengeType == Type::BareBones && removed < challengeData->Games()) {
    co_await CoLetGo();
    // He has cancelled the choice, so no run begins; CoLetGo has already freed the row for another
    // press.
    if (hasKeptAll) co_return;
  }
  GrowShapes();
  LaunchRun();
}

void ChallengesProgressItemController::LaunchRun() {
  // Stays set, as the scene is about to change. The state must be prepared before Save, or the old
  // one would be written.
  isBusy = true;
  challengeData->startFeePayed = true;
  PrepareRun();
  Player().Save();
  RunSetUp::LoadRun();
}

// Sets up the state without saving or loading, which is left to the callers. The hero data is
// cloned, so that the run doesn't change the shared original.
void ChallengesProgressItemController::PrepareRun() {
  const Held<GameState> game = New<GameState>();
  game->tavernIndex = Player().GetTavernBGIndex();
  game->CreateHeroData(Clone(GameDataManager::Instance->GetHeroDataFromHeroName(challengeData->HeroName)));
  game->difficulty = challengeData->challengeType == Type::Shapeshifter ? GetShapeShifterDifficulty()
                                                                        : challengeData->Games();
  game->gameMode = GetGameMode();
  Player().gameState = game;
  ChallengesManager::Instance->currentChallengeData = challengeData;
}

int ChallengesProgressItemController::GetShapeShifterDifficulty() const {
  constexpr int difficulties[] = {1, 3, 5, 7, 8};
  const int games = challengeData->Games();
  // The third game gives difficulties[2], which is 5, and the fifth gives 8. Outside 1 to 5 it
  // falls back to 1 and the table isn't read.
  return games >= 1 && games <= 5 ? difficulties[games - 1] : 1;
}

Co ChallengesProgressItemController::CoLetGo() {
  isBusy = true;
  const Held<ChallengesBareBoneDraftMenuController> draft =
      Create<ChallengesBareBoneDraftMenuController>(ChallengesBareBonesDraftMenuPrefab).Get();
  draft->Display();
  // Holding the menu lets isDone and selectionCanceled be read even after it has closed.
  co_await Until([draft] { return draft->isDone; });
  hasKeptAll = draft->selectionCanceled;
  isBusy = false;
}

// The Knight has one spell to change his shape for each game that he has reached.
void ChallengesProgressItemController::GrowShapes() {
  // Adds at most one card a call, and none when the count has caught up: at game 3 with two cards
  // a third comes, and starting that game again adds nothing.
  if (challengeData->challengeType != Type::Shapeshifter ||
      challengeData->heroCardNames.Count() >= challengeData->Games())
    return;
  challengeData->heroCardNames.Add(CardAbility::CardName::Shapeshift);
  Player().Save();
}

// ---------------------------------------------------------------- from the table

Co ChallengesProgressItemController::CoNextGame() {
  // Unlike CoStartGame this doesn't count what has gone: each step to a next game asks for a
  // choice.
  if (challengeData->challengeType == Type::BareBones) {
    co_await CoLetGo();
    if (hasKeptAll) co_return;
  }
  GrowShapes();
  // Must come before RestartGame, because a restart at the table takes the set-up that it finds.
  PrepareRun();
  RestartGame();
}

// At the table the run begins anew, with the set-up that it has; the menu below whose result this row stands
// sees to that and closes.
void ChallengesProgressItemController::RestartGame() {
  if (const Ref<RunEndMenu> result = object->GetInParents<RunEndMenu>()) return result->Restart();
  LaunchRun();
  // The qualified call runs Menu's own Close, passing over an override in the menu at hand.
  if (const Ref<Menu> menu = object->GetInParents<Menu>()) menu->Menu::Close();
}
