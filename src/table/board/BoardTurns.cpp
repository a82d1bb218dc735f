#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "platform/scenes/Pool.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/LessonRules.h"
#include "table/board/StaleStateDetector.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/run/RunEvents.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"

// One status update runs at a time: `canUpdateBoardStatus` is cleared while one does, and one requested
// meanwhile does nothing. It stays cleared on the few paths that hand over to a lesson or to a turn change
// nobody waits for.

Co BoardController::CoPerfomCardAction() {
  if (Lesson().TakesCardAction()) co_return;

  currentCardActions = std::max(0, currentCardActions - 1);
  Hud().UpdateUI();
  OnCardActionPerformed.Raise();
  if (HasItem(ItemName::Stringofears) && monstersDamagedThisActionAmount.Count() >= 2)
    co_await Items().CoStringofears();
  if (monstersDefeatedThisActionAmount > 2) Achieve(Achievement::achievement28);
  monstersDefeatedThisActionAmount = 0;
  monstersDamagedThisActionAmount.Clear();
  co_await CoUpdateBoardStatus();
}

// ---------------------------------------------------------------- what follows a move

bool BoardController::IsTurnOver() const {
  return currentCardActions < 1 || (currentCardActions == 1 && AnyActiveSticker(StickerName::QuickDraw));
}

Co BoardController::CoUpdateBoardStatus() {
  if (!canUpdateBoardStatus) co_return;
  if (Game().gameHasEnded) co_return;  // the latch is free: nothing more follows in this deck
  canUpdateBoardStatus = false;
  ToggleLaneDragAreas(false);
  TogglePlayerSlotAreas(false);
  Game().currentlyDraggedCard = nullptr;

  if (std::optional<Co> update = Lesson().OwnBoardUpdate()) co_return co_await std::move(*update);
  if (Game().EndIfDecided()) {
    canUpdateBoardStatus = true;
    co_return;
  }
  for (const Ref<Card>& card : GetAllCardsWithStickers())
    if (card->HasSticker(StickerName::mimic, true)) card->cardUI->UpdateUI();

  bool isTurnOver = IsTurnOver();
  if (!isTurnOver) {
    if (currentCardActions > 3) Achieve(Achievement::achievement15);
    co_await CoFillAndReveal();
    isTurnOver = IsTurnOver();
  }
  if (isTurnOver) {
    co_await Game().CoNextTurn();
    canUpdateBoardStatus = true;
    co_return;
  }
  if (Lesson().GivesPlayBack()) co_return;

  if (Game().EndIfDecided()) {
    canUpdateBoardStatus = true;
    co_return;
  }
  Game().canPlay = true;
  Game().canUseTap = true;
  ++Game().turn;
  Game().gameSaveController->SaveGameState();
  CheckForHints();
  canUpdateBoardStatus = true;
}

// ---------------------------------------------------------------- lane tops turn face up

namespace {
// A reveal can start the next check while others are still on their way up.
bool IsFaceDown(const Ref<Card>& card) {
  return card->isHidden && !card->isFlyingOff && !card->cardUI->isTurningUp;
}
}  // namespace

Co BoardController::CoTurnRoutine(Ref<Card> card) {
  co_await card->cardUI->CoToggleCardSide(true, 1, 0.2f, false);
}

Co BoardController::CoCheckForHiddenCard() {
  CheckForMonsterInNextCardReveal();
  List<Co> turns;
  for (const Ref<LaneController>& lane : lanes) {
    const Ref<Card> top = lane->TopCard();
    if (!top) continue;
    lane->UpdateCardOrder();
    if (IsFaceDown(top))
      turns.Add(CoTurnRoutine(top));
    else
      top->cardUI->UpdateUI();
  }
  co_await Game().CoWaitForAllCoroutines(std::move(turns));
  UpdateDraggableCards();
}

bool BoardController::HasEnoughMonstersOnTop() const {
  return Spells().GetAllTopCards().CountOf(
             [](const Ref<Card>& card) { return card->isMonsterCard() && !card->isHidden; }) >= 3;
}

// Beside enough monsters, one that is about to turn up changes places with a gentler card.
void BoardController::CheckForMonsterInNextCardReveal() {
  const Ref<Card> next = Spells().GetAllTopCards().Find(IsFaceDown);
  if (!HasEnoughMonstersOnTop() || !next || !next->isMonsterCard()) return;
  const List<Ref<Card>> gentler = Spells().GetAllLaneCards().Where(
      [](const Ref<Card>& card) { return IsFaceDown(card) && !card->isMonsterCard(); });
  if (gentler.IsEmpty()) return;
  const Ref<Card> picked = ListExtensions::GetRandom(gentler);
  Log("!!! Swap: " + picked->object->name + " with " + next->object->name);
  const Held<CardData> monster = next->cardData, other = picked->cardData;
  picked->Setup(monster, false);
  next->Setup(other, false);
}

bool BoardController::IsBoardEmpty() const {
  return Spells().GetAllLaneCards().All(
      [](const Ref<Card>& card) { return card->isDead || card->isConsumed; });
}

// Refills an emptied board and turns the tops up. A reveal or an item's side strike may then take the last
// card off it again, or the hero: the player is never left without a card to take while the deck has some.
Co BoardController::CoFillAndReveal() {
  do {
    co_await CoCheckForEmptyBoard();
    co_await CoCheckForHiddenCard();
    co_await Items().CoWaitForStrikes();
  } while (IsBoardEmpty() && !deck.IsEmpty() && !Game().heroIsDead && !Game().gameHasEnded);
}

Co BoardController::CoCheckForEmptyBoard() {
  if (!IsBoardEmpty() || Game().gameHasEnded) co_return;
  Log("BOARD IS EMPTY AND CARD ACTIONS LEFT");
  Achieve(Achievement::achievement14);
  co_await CoRemoveConsumedCards();
  co_await CoDealLaneCards();
  Hud().UpdateUI();
}

Co BoardController::CoRemoveConsumedCards() {
  for (const Ref<PlayerCardSlot>& slot : playerCardSlots)
    if (const Ref<Card> card = slot->currentCard; card && card->isConsumed)
      co_await card->CoRemoveCard(false, false, false);
}

// ---------------------------------------------------------------- chests, clearing, hints

Ref<Card> BoardController::CarriedChest() const {
  return Spells().GetAllPlayerSlotCards().Find(
      [](const Ref<Card>& card) { return card->cardClass == CardClass::chest; });
}

// It waits among the player's chests, and leaves the kept run: the same save holds both.
void BoardController::KeepChest() {
  const Ref<Card> chest = CarriedChest();
  if (keptChest || !chest) return;
  keptChest = New<PendingChestUnlockData>(chest->GetCardData(), ChestManager::ChestSource::RunRandom, false,
                                          false, false, false, true);
  Records().pendingChestUnlockData.Add(keptChest);
  Game().gameSaveController->TakeChestOutOfSave();
  Achieve(Achievement::achievement36);  // saves
}

Co BoardController::CoCheckForChest(std::function<void(bool)> callBack) {
  KeepChest();
  if (keptChest) {
    std::exchange(keptChest, nullptr)->awaitingNotification = false;
    Player().Save();
    if (const Ref<Card> chest = CarriedChest()) chest->currentPlayerCardSlot->ClearCard();
    co_await Seconds(1.5f);
  }
  // Also for one that was kept just before the app ended.
  co_await Until([] { return !ChestManager::IsShowingChests(); });
  callBack(true);
}

namespace {
Co CoFadeCards() {
  constexpr float seconds = 0.25f;
  List<Ref<Card>> cards = Spells().GetAllLaneCards();
  cards.AddAll(Spells().GetAllPlayerSlotCards());
  cards.Add(Board().heroCard);
  for (const Ref<Card>& card : cards) {
    if (!card) continue;
    const Ref<CanvasGroup> whole = card->object->GetOrAdd<CanvasGroup>();
    whole->isHitByPointer = false;
    TweenFade(whole, 0, seconds);
  }
  co_await Seconds(seconds);
}
}  // namespace

Co BoardController::CoClearBoard() {
  if (App::IsDrawing()) co_await CoFadeCards();
  Game().ClearDeckCards();
  for (const Ref<LaneController>& lane : lanes) lane->ClearCards();
  for (const Ref<PlayerCardSlot>& slot : playerCardSlots) slot->ClearCard();
  if (heroCard) Pool::GiveBack(heroCard->object);  // a dead hero lies in no slot
  co_await NextFrame();
}

// One hint at a time: it holds play, and the others are asked for after the next move.
void BoardController::CheckForHints() {
  CheckForChestOrCrateTutorial();
  if (Game().canPlay) CheckForStaleGameStateTutorial();
  RunEvents::OnPlayGivenBack.Raise();
}

void BoardController::CheckForChestOrCrateTutorial() {
  const Held<TutorialData> shown = Records().tutorialData;
  if (shown->hasShownChestTutorial && shown->hasShownCrateTutorial) return;
  const Ref<Card> first = Spells().GetAllTopCards().Find([](const Ref<Card>& card) {
    return card->cardClass == CardClass::obstacle || card->cardClass == CardClass::chest;
  });
  if (!first) return;
  (first->cardClass == CardClass::chest ? RunEvents::OnChestSpawned : RunEvents::OnCrateSpawned).Raise(first);
}

void BoardController::CheckForStaleGameStateTutorial() {
  if (CanOnlySell()) RunEvents::OnOnlySellingLeft.Raise();
}

bool BoardController::CanOnlySell() const {
  if (Spells().GetAllPlayerSlotCards().Count() < 3) return false;
  List<ColumnData> columns;
  int id = 0;
  for (const Ref<LaneController>& lane : lanes) {
    ColumnData column;
    column.blockedSlots = lane->blockedSlotsOffset;
    for (const Ref<Card>& card : lane->currentLaneCards)
      column.cards.Add({std::to_string(id++), card->isMonsterCard(), card->isHidden});
    columns.Add(column);
  }
  const bool canReveal = StaleStateDetector::CanRevealHiddenCard(columns);
  const bool isStale = !canReveal && !StaleStateDetector::CanSurfaceMonsterToTop(columns);
  Log(canReveal  ? "[Stale State Checker] Player can still reveal hidden cards."
      : !isStale ? "[Stale State Checker] No reveals left but a monster can be surfaced."
                 : "[Stale State Checker] No reveals or monsters possible — player can only sell.");
  return isStale;
}
