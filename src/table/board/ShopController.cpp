/*
 * Opens the sell box for a held card that may be sold and shuts it when the card is let go.
 * `OpenBox` starts a delayed routine, which `CloseBox` stops, so a short hold never opens the lid.
 * The file also holds the tap handling that the drop targets share.
 */
#include "table/board/ShopController.h"

#include "platform/scenes/MovieClip.h"
#include "playerdata/Player.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/ToolTipButton.h"
#include "table/run/DragInteractionController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"

DESCRIBE(ShopController)

void ShopController::OpenBox() {
  if (IsActiveAndEnabled()) openRoutine = Start(this, CoOpenBox());  // the first lessons don't show it
}

Co ShopController::CoOpenBox() {
  co_await Seconds(1.5f);
  // Read after the wait, because the card may have been let go or exchanged in the meantime.
  const Ref<Card> card = Game().currentlyDraggedCard;
  constexpr float farAway = 9999;
  if (!card || (PlaceOf(card) - object->Position()).XY().Length() >= farAway) {
    CloseBox();
    co_return;
  }
  const bool liesInBackpack =
      card->currentPlayerCardSlot && card->currentPlayerCardSlot->playerCardSlotType == SlotType::backpack;
  // Cards from a lane or the backpack qualify, monsters never do. A sword in a hand has neither
  // place, so the box stays shut for it.
  const bool maySell = !card->isMonsterCard() && (card->currentLane || liesInBackpack);
  if (boxIsOpen || !maySell) co_return;
  boxIsOpen = true;
  shopBoxClip->GoToAndStop("open");
  shopBoxClip->ChildClip("box_open")->GoToAndPlay(1);
}

void ShopController::CloseBox() {
  Stop(openRoutine);  // or it would open for a card that has been let go already
  if (!boxIsOpen) return;
  boxIsOpen = false;
  Start(this, CoShutLid());
}

// The card that was let go may be about to fall in.
Co ShopController::CoShutLid() {
  co_await Seconds(0.1f);
  // Asked again after the pause: if the box has reopened or is eating, going to "idle" would cut
  // that picture off.
  if (!boxIsOpen && !Hud().shopIsEating) shopBoxClip->GoToAndStop("idle");
}

void ShopController::OnPointerEnter(const PointerEvent&) { Board().shopDragTarget = this; }
void ShopController::OnPointerExit(const PointerEvent&) { Board().shopDragTarget = nullptr; }
void ShopController::OnPointerClick(const PointerEvent& event) { MoveSelectedCardByTap(event); }

void MoveSelectedCardByTap(const PointerEvent& event) {
  using Mode = DragInteractionController::InteractionMode;
  if (const auto sheet = event.hit->GetInParents<ToolTipButton>(); sheet && sheet->WasRead()) return;
  const Ref<Card> selected = Game().currentlyDraggedCard;
  // Does nothing outside tap mode, without a selected card, or while the run doesn't accept taps.
  if (Records().currentInteractionMode != Mode::tap || !selected || !Game().canUseTap) return;
  const Ref<DragInteractionController> drag = selected->Get<DragInteractionController>();
  drag->ToggleDragPreview(false);
  // Runs on the selected card's drag controller, not on the target that was clicked.
  Start(drag, drag->CoCheckDragTarget(event));
}
