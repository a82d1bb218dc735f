#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

class MovieClip;

// The sell box: a drop target that opens its mouth for a card that may be sold.
class ShopController : public Component,
                       public PointerEnterHandler,
                       public PointerExitHandler,
                       public PointerClickHandler {
 public:
  FIELDS(ShopController)
  FIELD(Ref<MovieClip>, shopBoxClip);
  bool boxIsOpen = false;
  Routine openRoutine;

  void OpenBox();
  Co CoOpenBox();
  void CloseBox();

  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;

 private:
  Co CoShutLid();
};

// A click on a drop target in tap mode: the selected card's drag controller checks where it may go.
void MoveSelectedCardByTap(const PointerEvent& event);
