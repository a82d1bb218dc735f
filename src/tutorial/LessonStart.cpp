/*
 * Sets the table up for a tutorial chapter. ChooseChapter makes a chapter the active one, and
 * CoStartTutorial reads it back from the player's records, resets the game through SetupValues,
 * plays the roll animation and enters the chapter's lesson. CoDealInitialCards deals from a board
 * deck that must be filled beforehand, as LessonState::CoLayOut does.
 */
#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "platform/scenes/Pool.h"
#include "playerdata/Player.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/tavern/RollUIAnimationController.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

// How a chapter's lesson begins on the table, in place of a run, and how the cards that it wants are laid
// out.

void TutorialManager::ChooseChapter(int index) {
  TutorialData& taught = *Records().tutorialData;
  isTutorial = true;
  taught.SetActiveTutorial(taught.tutorialChapterData[index]);
}

Co TutorialManager::CoStartTutorial() {
  if (FMODAudioManager::Instance) {
    FMODAudioManager::Instance->StopAllMusicEvents();
    FMODAudioManager::Instance->PlayTutorialMusicPlaylist(
        {MusicName::TutorialMusic1, MusicName::TutorialMusic2}, -1);
  }
  currentTutorialChapterData = Records().tutorialData->currentTutorialChapterData;
  isTutorial = true;
  Game().canPlay = false;
  Hud().SetupDealerAnimation();
  co_await CoSetupGameBoard();
  co_await Game().rollUIAnimationController->CoDisplayRollAnimation();
  // Without a lesson for this index the state stays as it was, and the load overlay is still
  // lifted.
  if (Held<TutorialState> lesson = MakeLesson(currentTutorialChapterData->index))
    stateMachine->ChangeState(std::move(lesson));
  Start(LoadManager::Instance, LoadManager::Instance->CoHideLoadOverlay(350, true));
}

Co TutorialManager::CoSetupGameBoard() {
  SetupValues();
  co_await NextFrame();
}

void TutorialManager::SetupValues() {
  GameController& game = Game();
  game.canPlay = game.gameHasEnded = game.heroIsDead = false;
  game.turn = game.gold = game.totalGoldEarnedFromScoreAndChest = game.healthHealed = game.damageDealt = 0;
  game.generalSeededRandom = SeededRandom();
  Board().currentDeckIndex = 0;
  Board().canUpdateBoardStatus = true;
  const Held<GameState> run = New<GameState>();
  run->gameMode = New<GameMode>(GameMode::Mode::classic, GameMode::ModeVariant::normal);
  run->heroData = New<HeroData>();
  run->heroData->heroName = HeroName::Knight;
  Player().gameState = run;
  run->heroData->Reset();
}

// dealAmount needs an entry for each lane, and the deck at least their sum: {2, 1} puts the first
// two cards into lane 0 and the third into lane 1.
Co TutorialManager::CoDealInitialCards(List<int> dealAmount) {
  const Ref<GameController> game = GameController::Instance;
  const Ref<BoardController> board = game->boardController;
  co_await game->CoCreateDeckCards(true, -1);
  for (int i = 0; i < board->lanes.Count(); ++i)
    for (int k = 0; k < dealAmount[i]; ++k) {
      const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
      card->Setup(board->deck.TakeFirst(), false);
      board->lanes[i]->InsertCardToLane(card, 0, false);
      card->isDraggable = false;
      card->cardUI->ToggleCardSide(true);
      // At size zero the cards already lie in their lanes unseen, before CoDealAnimation gets to
      // them.
      card->object->SetLocalScale(0);
    }

  float wait = 0.15f;
  // The loop sleeps between cards, so it walks over a copy of each lane's list. The pauses grow
  // across all lanes: 0.15, 0.16 and 0.17 s make 0.48 s for three cards.
  for (const Ref<LaneController>& lane : board->lanes)
    for (const Ref<Card>& card : List(lane->currentLaneCards)) {
      Start(board, board->CoDealAnimation(card, lane));
      co_await Seconds(wait);
      wait += 0.01f;
    }
  co_await Seconds(0.5f);
  // Capturing board by reference holds, since this coroutine's frame lives on while it awaits the
  // turns.
  co_await game->CoWaitForAllCoroutines(board->lanes.Select(
      [&](const Ref<LaneController>& lane) { return board->CoTurnRoutine(lane->TopCard()); }));
}
