#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

class Image;

// A locked slot of the item bar rattles when it is touched.
class InventorySlotSoundController : public Component, public PointerClickHandler {
 public:
  Ref<Image> slotImage;
  void OnPointerClick(const PointerEvent& event) override;
  FIELDS(InventorySlotSoundController)

 protected:
  void OnStarted() override;
};
