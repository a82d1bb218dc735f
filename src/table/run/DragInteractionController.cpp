/*
 * Lets the player move a card by dragging it or by tapping it and then its goal. Picking up closes
 * the game to other moves and hangs the card on the drag anchor; while dragged, it trails the
 * finger frame by frame. On release a target is sought, the player is asked if the move looks
 * deadly, and the board is given the move to carry out. The board's answer decides whether the
 * card stays or flies home, and a move that ends unanswered counts as refused. The hold state must
 * be cleared before any flight home.
 */
#include "table/run/DragInteractionController.h"

#include <algorithm>

#include "app/FMODAudioManager.h"
#include "platform/base/Clock.h"
#include "platform/device/Device.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "playerdata/PersistentDataManager.h"
#include "playerdata/Teaching.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/LaneDragAreaController.h"
#include "table/board/LessonRules.h"
#include "table/board/ShopController.h"
#include "table/cards/CardUI.h"
#include "table/cards/ToolTipButton.h"
#include "table/run/DebugWrapper.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/warning/DeathWarningController.h"
#include "table/warning/PlayerDeathWarningMenuController.h"

DESCRIBE(DragInteractionController)

namespace {

using Mode = DragInteractionController::InteractionMode;

constexpr float enoughOverlap = 0.38f;  // of a target's area
constexpr float hair = 0.0001f;         // a difference that comes from rounding
constexpr float steepest = 45;          // degrees a held card tilts
constexpr int nobody = -1;

// Without saved player data the way of playing is dragging.
Mode PlayersMode() {
  const Ref<PersistentDataManager> player = PersistentDataManager::Instance;
  return player && player->generalSaveData ? player->generalSaveData->currentInteractionMode : Mode::drag;
}

bool IsInRun() { return Scenes::Current() == "GameScene" && GameController::Instance; }

// Of the finger's way only the first bit is left out: a card that is snatched away catches up with the
// finger.
Vector2 GrabbedAt(const PointerEvent& event) {
  // With a threshold of 10 and a finger that has moved 30, this gives the point 10 along the way.
  // The offset is measured from there, so the card makes up the remaining 20 and doesn't stay
  // behind by the full 30.
  const Vector2 way = event.position - event.pressPosition;
  const float length = way.Length();
  return length <= DragHandler::threshold ? event.position
                                          : event.pressPosition + way * (DragHandler::threshold / length);
}

}  // namespace

void DragInteractionController::OnCreated() {
  rectTransform = object;
  canvasGroup = object->GetOrAdd<CanvasGroup>();
  canvas = object->GetInParents<Canvas>();
  card = Get<Card>();
}

// ---------------------------------------------------------------- picking up

bool DragInteractionController::MayBePickedUp() const {
  // A sturdy door in a lane locks the lanes next to it. Cards in the hero's slots have no lane and
  // aren't held back by it.
  if (card->currentLane) {
    const Ref<Card> door = Board().GetAllCardsWithActiveStickers().Find([](const Ref<Card>& other) {
      return other->HasSticker(StickerName::sturdydoor) && other->currentLane;
    });
    if (door && Spells().GetAdjacentLanes(card->currentLane).Contains(door->currentLane)) {
      Bounce(door);
      PlaySound(SoundName::DoorLocked);
      return false;
    }
  }
  if (card->isDraggable && !card->isConsumed) return true;
  const Ref<PlayerCardSlot> slot = card->currentPlayerCardSlot;
  if (!slot || !HasItem(ItemName::Bottomlessbag)) return false;
  // The Bottomlessbag frees cards that otherwise couldn't be moved: in a hand even used-up ones,
  // in the backpack only those not yet used up.
  return slot->IsHand() || (slot->playerCardSlotType == SlotType::backpack && !card->isConsumed);
}

void DragInteractionController::PickUp(const PointerEvent& event, Hold how) {
  GameController& game = Game();
  BoardController& board = Board();
  // Forgets the target of an earlier move, which could otherwise be taken for this one's.
  board.SetDragTarget({});
  if (!Lesson().ChoosesTargets()) {
    board.ToggleLaneDragAreas(true);
    board.TogglePlayerSlotAreas(true);
  }
  // Blocks further pick-ups until this move is over.
  game.canPlay = false;

  hold = how;
  isDragging = true;
  finger = how == Hold::ByFinger ? event.finger : nobody;
  canvasGroup->isHitByPointer = how == Hold::BySelection;  // a dragged card lets the targets beneath be hit
  StopTweens(object);                                      // from now on it moves with the hand alone
  targetPosition = originalPosition = object->Position();
  // The distance between card and finger is kept for the whole drag, so the card doesn't jump to
  // put its centre under the finger.
  offset = originalPosition - ScreenToWorld(GrabbedAt(event));
  object->SetParent(game.dragAnchor);
  object->SetLocalScale(1);
  card->cardUI->ToggleDrag(true, how == Hold::BySelection);  // a dragged one leans with the hand
  ToggleDragPreview(true);

  PlaySound(SoundName::CardSelect);
  Device::Vibrate(Device::Haptic::Light);
  game.currentlyDraggedCard = card;
  // What follows belongs to dragging: the sell box is opened here and closed again in OnEndDrag,
  // which a selected card doesn't pass through.
  if (how == Hold::BySelection) return;
  game.CreateUIParticle("UIParticleCardPickUp", object->Position());
  game.shopController->OpenBox();
}

void DragInteractionController::OnBeginDrag(const PointerEvent& event) {
  if (!IsInRun() || PlayersMode() != Mode::drag || !Game().canPlay) return;
  if ((event.position - event.pressPosition).Length() < dragThreshold) return;
  // A dead card leaves draggedCard empty, so nothing is picked up.
  draggedCard = card->isDead ? Ref<Card>() : card;
  if (draggedCard && MayBePickedUp()) PickUp(event, Hold::ByFinger);
}

void DragInteractionController::OnPointerClick(const PointerEvent& event) {
  if (!IsInRun() || PlayersMode() != Mode::tap || !Game().canUseTap) return;
  if (const Ref<ToolTipButton> sheet = Get<ToolTipButton>(); sheet && sheet->WasRead()) return;
  // The hero can't be selected. A tap on him is a goal for the card that already is.
  if (card->cardClass == CardClass::hero) return MoveSelectedCardByTap(event);
  // While a card is selected, a tap on any card but the hero lays it back, whether it is the same
  // card or another. The second one isn't picked up by that tap.
  if (const Ref<Card> selected = Game().currentlyDraggedCard) {
    selected->Get<DragInteractionController>()->ToggleSelection(false);
    Game().currentlyDraggedCard = nullptr;
    return;
  }
  // Asked only now, because a selected card has itself turned canPlay off, and the tap that lays
  // it back must still get through.
  if (!Game().canPlay) return;
  draggedCard = card;
  if (MayBePickedUp()) PickUp(event, Hold::BySelection);
}

void DragInteractionController::ToggleSelection(bool isActive) {
  if (isActive)
    Log("Card selected");
  else
    Start(this, CoResetDrag(true));
}

// ---------------------------------------------------------------- in the hand

// On the plane in which the card moves, whichever way it is tilted.
Vector3 DragInteractionController::ScreenToWorld(Vector2 screenPoint) const {
  return Screen::ToWorld(screenPoint, object->Position().z);
}

void DragInteractionController::OnDrag(const PointerEvent& event) {
  // Other fingers on the screen don't pull at the card.
  if (isDragging && event.finger == finger) targetPosition = ScreenToWorld(event.position) + offset;
}

void DragInteractionController::OnUpdate() {
  if (hold == Hold::BySelection && PlayersMode() == Mode::drag && Game().canUseTap)
    ToggleSelection(false);  // the player has changed the way of playing: no tap would ever free it
  if (hold != Hold::ByFinger) return;
  const Vector3 position = object->Position();
  // Covers a share of the remaining way in each frame. If lerpSpeed were 10, a frame of 0.02 s
  // would cover a fifth. A frame of 0.2 s would ask for twice the way, and the clamp makes that an
  // arrival instead of an overshoot.
  object->SetPosition(Lerp(position, targetPosition, Clamp01(Clock::FrameTime() * lerpSpeed)));
  FollowRotation();
}

void DragInteractionController::FollowRotation() {
  // The lean comes from how far the card trails the finger. Once it has caught up the lag is zero,
  // and it straightens.
  const Vector3 lag = object->Position() - targetPosition;
  const auto tilt = [](float angle) { return Clamp(angle, -steepest, steepest); };
  const Vector3 leaning(tilt(rotationAmountX * -lag.y), tilt(rotationAmountY * lag.x),
                        tilt(rotationAmountZ * lag.x));
  object->SetLocalAngles(Lerp(object->LocalAngles(), leaning, Clamp01(Clock::FrameTime() * rotationSpeed)));
}

void DragInteractionController::OnEndDrag(const PointerEvent& event) {
  if (!isDragging || hold != Hold::ByFinger || event.finger != finger) return;
  // The hold lasts until the target is settled, so clearing the finger is what keeps a second end
  // event from starting another check.
  finger = nobody;
  Game().canPlay = false;
  ToggleDragPreview(false);
  Game().shopController->CloseBox();
  if (event.isCutOff)
    GiveBack();  // the player didn't mean to drop it here
  else
    Start(this, CoCheckDragTarget(event));
}

// Ends the hold without moving the card. From here on OnUpdate leaves its position alone, and the
// card can be hit by the pointer again if it is still in play.
void DragInteractionController::LetGo() {
  isDragging = false;
  hold = Hold::None;
  finger = nobody;
  if (canvasGroup) canvasGroup->isHitByPointer = IsInPlay(card);
}

// A menu may hide the whole table under the player's hand. The card itself is only switched off when it
// leaves play.
void DragInteractionController::OnDisabled() {
  // An object that is still switched on has only been hidden along with something above it. The
  // hold is then kept, and OnEnabled sends the card home when the table shows again.
  if (!isDragging || object->IsSwitchedOn()) return;
  LetGo();
  if (GameController::Instance) Game().currentlyDraggedCard = nullptr;
}
void DragInteractionController::OnEnabled() {
  if (isDragging) GiveBack();
}

// ---------------------------------------------------------------- where it is dropped

Rect DragInteractionController::GetRectFromCorners(const List<Vector3>& corners) {
  // Starts from the first corner, so the list must not be empty.
  Vector2 low = corners.First().XY(), high = low;
  for (const Vector3& corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// How much of the target the card covers on the screen.
float DragInteractionController::GetOverlapRatio(Ref<SceneObject> card, Ref<SceneObject> target) {
  // All corners are projected and then boxed in, because a tilted card is no upright rectangle on
  // the screen.
  const auto onScreen = [](const Ref<SceneObject>& object) {
    return GetRectFromCorners(
        object->Corners().Select([](const Vector3& corner) { return Vector3(Screen::FromWorld(corner)); }));
  };
  const Rect covering = onScreen(card), covered = onScreen(target);
  // A target without area would lead to a division by zero.
  if (!covering.Overlaps(covered) || covered.Area() <= 0) return 0;
  // Measured against the target, not the card: if 8000 of a target's 20000 square units are
  // covered, the ratio is 0.4, which is enough.
  return covering.Common(covered).Area() / covered.Area();
}

Ref<SceneObject> DragInteractionController::CheckOverlap(const List<Ref<SceneObject>>& targets) const {
  float best = 0;
  Ref<SceneObject> found;
  for (const Ref<SceneObject>& target : targets) {
    const float ratio = GetOverlapRatio(object, target);
    // A later target must be better by more than rounding, so on a tie the earlier in the list
    // wins. With best at 0, targets that aren't touched drop out as well.
    if (ratio <= best + hair) continue;
    best = ratio;
    found = target;
  }
  // The tolerance works in the card's favour here: 0.37995 still counts as 0.38.
  return best >= enoughOverlap - hair ? found : Ref<SceneObject>();
}

// The first finger's target has been noted as it moved, but for what lay under it when it picked the card up;
// of the other fingers nobody keeps account.
DropTarget DragInteractionController::TargetUnder(const PointerEvent& event) const {
  const DropTarget noted = Board().DragTargetOf(draggedCard);
  if (event.finger == 0 && noted) return noted;
  if (!event.hit) return {};
  // The order decides when areas are nested: lane, then slot, then shop. A slot counts only while
  // its drag area is active, and if there is no shop either, the target is empty.
  if (const auto area = event.hit->GetInParents<LaneDragAreaController>()) return {.lane = area->lane};
  if (const auto slot = event.hit->GetInParents<PlayerCardSlot>(); slot && slot->dragArea->IsActive())
    return {.slot = slot};
  return {.shop = event.hit->GetInParents<ShopController>()};
}

// Lanes come first, then the hero's slots, then the sell box; in a group the one that is covered best.
DropTarget DragInteractionController::TargetByOverlap() const {
  const BoardController& board = Board();
  if (const auto area = CheckOverlap(board.lanes.Select([](const auto& lane) { return lane->laneDragArea; })))
    return {.lane = board.lanes.Find([&](const auto& lane) { return lane->laneDragArea == area; })};
  if (const auto area =
          CheckOverlap(board.playerCardSlots.Select([](const auto& slot) { return slot->dragArea; })))
    return {.slot = board.playerCardSlots.Find([&](const auto& slot) { return slot->dragArea == area; })};
  if (CheckOverlap({Game().shopAnchor})) return {.shop = Game().shopController};
  return {};
}

// ---------------------------------------------------------------- the move

Co DragInteractionController::CoCheckDragTarget(PointerEvent event) {
  Game().currentlyDraggedCard = draggedCard;
  // Taps are shut off while the drop is being settled, or one could select another card in the
  // meantime.
  Game().canUseTap = false;
  DropTarget target = TargetUnder(event);
  // The overlap is a second chance for a finger that let go just beside a target. In the tutorial
  // the finger itself must hit.
  if (!target && !IsTutorial()) target = TargetByOverlap();
  Board().SetDragTarget(target);

  // These still hold the outcome of the card's last move. Left as they are, the watcher below
  // could take an old answer for the new one.
  mayGoOn = isAnswered = false;
  move = {};
  co_await CoAskWhenDeadly();
  if (mayGoOn) {
    // These counts belong to one action, so they start anew only when the move really goes ahead.
    Board().monstersDamagedThisActionAmount.Clear();
    Board().monstersDefeatedThisActionAmount = 0;
    PlaySound(SoundName::CardDeselect);
    co_await CoMoveTo(target, event);
    LetGo();
  }
  // Started on the board and not on this card, so that the watch goes on even if the move takes
  // the card off the table.
  Start(Game().boardController, CoWatchMove());
  DebugWrapper::Log("Drag ended");
  co_await NextFrame();
}

// An error ends its routine without an answer: the game must go on all the same.
Co DragInteractionController::CoWatchMove() {
  co_await move;
  if (!isAnswered) GiveBack();
}

// Sets `mayGoOn`. A player who thinks better of a deadly move gets the card back.
Co DragInteractionController::CoAskWhenDeadly() {
  const Ref<DeathWarningController> warning = Game().deathWarningController;
  heroWillDie = false;
  // The check may outlast the card, so the callback makes sure that it still exists before writing
  // to it.
  const auto hear = [self = Ref(this)](bool willDie) {
    if (self) self->heroWillDie = willDie;
  };
  co_await Start(GameController::Instance, warning->CoCheckForDeathWarning(hear, draggedCard));
  // If death can't be avoided by another move, asking would be pointless and the move goes ahead.
  if (heroWillDie && !warning->IsUnavoidable()) {
    const Held<PlayerDeathWarningMenuController> menu =
        Create<PlayerDeathWarningMenuController>(Hud().DeathWarningMenuPrefab);
    menu->Display(warning->spellCheckHasNoCertainOutcome);
    // The wait also ends if the menu disappears without having been answered.
    co_await Until([menu] { return !menu || menu->isDone; });
    if (!menu->hasConfirmed) {
      // Marks the matter as settled, or CoWatchMove would send the card home a second time.
      isAnswered = true;
      PlaySound(SoundName::CardDeselect);
      co_await CoResetDrag(true);
      co_await Seconds(0.2f);
      co_return;
    }
  }
  mayGoOn = true;
}

Co DragInteractionController::CoMoveTo(DropTarget target, PointerEvent event) {
  if (!target) {
    GiveBack();
    co_return;
  }
  const bool isFromLane = draggedCard->cardSlotType == Card::CardSlotType::laneCard;
  // A selected card that vanishes there, or meets another one, flies first; the others are moved by the
  // board.
  const bool isFlying = target.slot ? bool(target.slot->currentCard) : !(target.lane && isFromLane);
  // A tap leaves the card where it was selected, so it may have to fly to its goal first. It flies
  // to the shop, to an occupied slot, and from a slot to a lane. Into an empty slot or from lane
  // to lane it doesn't.
  if (hold == Hold::BySelection && isFlying) co_await CoAnimateCardOnTapMove(event);

  const bool isLaneToShop = isFromLane && target.shop;
  const auto answer = [self = Ref(this), isLaneToShop](const CardActionStatus& status) {
    if (isLaneToShop)
      DebugWrapper::Log(std::string("Lane to Shop result: ") + (status.wasSuccessful ? "True" : "False"));
    Lesson().OnMoveEnded(status);
    // The move may have used up the card, so this object can be gone when the answer comes.
    if (self) self->HearAnswer(status);
  };
  // Only started here, not awaited. The handle is kept for CoWatchMove, which waits for the end
  // and notices a missing answer.
  move = Start(Game().boardController, Board().CoMoveCard(answer, draggedCard, target, false));
}

void DragInteractionController::HearAnswer(const CardActionStatus& status) {
  isAnswered = true;
  // After a success the card stays where the board has put it.
  if (!status.wasSuccessful) GiveBack();
}

Co DragInteractionController::CoAnimateCardOnTapMove(PointerEvent event) {
  TweenPosition(object, Screen::ToWorld(event.position), 0.2f)->SetEase(Ease::InOutSine);
  // Waits 0.15 s longer than the flight takes, so the card rests a moment before the board acts.
  co_await Seconds(0.35f);
}

// ---------------------------------------------------------------- back to where it lay

Ref<SceneObject> DragInteractionController::Home() const {
  // The place is looked up in the board's own lists and not remembered from the pick-up, so a card
  // whose place has changed meanwhile goes to the right one. Null means that it lies in no lane
  // and no slot.
  for (const Ref<LaneController>& lane : Board().lanes)
    if (lane->currentLaneCards.Contains(card))
      return lane->cardSlots[lane->GetCardPositionIndexInLaneWithOffset(card)];
  for (const Ref<PlayerCardSlot>& slot : Board().playerCardSlots)
    if (slot->currentCard == card) return slot->cardSlot;
  return {};
}

void DragInteractionController::GiveBack() {
  isAnswered = true;
  // The flight home runs on this object and needs it active.
  if (object && object->IsActive()) {
    Start(this, CoResetDrag(true));
  } else {  // it has left play in the meantime
    LetGo();
    Start(Game().boardController, Board().CoUpdateBoardStatus());
  }
}

Co DragInteractionController::CoResetDrag(bool shouldUpdateBoardstate) {
  // Must come first: as long as the finger holds the card, OnUpdate would pull it towards the old
  // target and work against the flight home.
  LetGo();
  Game().currentlyDraggedCard = nullptr;
  ToggleDragPreview(false);
  // A card without a home skips the flight, but play is opened again all the same.
  if (const Ref<SceneObject> home = Home()) {
    TweenOnto(object, home, 0.2f)->SetEase(Ease::InOutSine);
    TweenLocalAngles(object, {}, 0.2f)->SetEase(Ease::InOutSine);
    co_await Seconds(0.2f);
    // Waits for the flight to end, so that the card keeps its dragged look on the way. It is laid
    // into its place another 0.2 s later.
    card->cardUI->ToggleDrag(false);
    co_await Seconds(0.2f);
    card->cardUI->LieIn(home);
  }
  AllowPlay();
  // Left out while a lesson chooses the targets, as PickUp leaves the drag areas to the lesson
  // too.
  if (shouldUpdateBoardstate && !Lesson().ChoosesTargets())
    Start(Game().boardController, Board().CoUpdateBoardStatus());
}
