/*
 * Makes its lane the board's drop target while the pointer is over the area, and passes taps to
 * the function it shares with slots and sell box.
 */
#include "table/board/LaneDragAreaController.h"

#include "table/board/BoardController.h"
#include "table/board/LaneController.h"
#include "table/board/ShopController.h"
#include "table/run/RunAccess.h"

DESCRIBE(LaneDragAreaController)

void LaneDragAreaController::OnPointerEnter(const PointerEvent&) { Board().currentLaneDragTarget = lane; }
void LaneDragAreaController::OnPointerExit(const PointerEvent&) { Board().currentLaneDragTarget = nullptr; }
void LaneDragAreaController::OnPointerClick(const PointerEvent& event) { MoveSelectedCardByTap(event); }
