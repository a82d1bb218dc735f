#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

class LaneController;

// The drop area of a lane: tells the board that the pointer is over it, and in tap mode starts the move.
class LaneDragAreaController : public Component,
                               public PointerEnterHandler,
                               public PointerExitHandler,
                               public PointerClickHandler {
 public:
  FIELDS(LaneDragAreaController)
  FIELD(Ref<LaneController>, lane);
  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;
};
