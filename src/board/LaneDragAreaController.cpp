/*
 * Tells the board which lane lies under the pointer: entering makes this lane the drag target,
 * leaving clears it. A tap goes to the shared tap move.
 */
#include "board/LaneDragAreaController.h"

#include "board/BoardController.h"
#include "board/LaneController.h"
#include "board/ShopController.h"
#include "run/RunAccess.h"

DESCRIBE(LaneDragAreaController, lane)

void LaneDragAreaController::OnPointerEnter(const PointerEvent&) { Board().currentLaneDragTarget = lane; }
void LaneDragAreaController::OnPointerExit(const PointerEvent&) { Board().currentLaneDragTarget = nullptr; }
void LaneDragAreaController::OnPointerClick(const PointerEvent& event) { MoveSelectedCardByTap(event); }
