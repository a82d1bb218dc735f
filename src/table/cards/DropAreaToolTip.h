#pragma once
#include "table/cards/ToolTipButton.h"

// The drop areas of the table lie over the cards while one is selected. Whoever rests a finger on such an area
// reads about the card beneath it.
class DropAreaToolTip : public ToolTipButton {
 public:
  void OnPointerDown(const PointerEvent& event) override;
  FIELDS(DropAreaToolTip)
};
