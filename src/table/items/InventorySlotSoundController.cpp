/*
 * Plays a sound on a tap if the slot's sprite name contains the locked one, so the sprite set by
 * CheckLockedSlots decides, not the hero's progress.
 */
#include "table/items/InventorySlotSoundController.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Image.h"

DESCRIBE(InventorySlotSoundController)

void InventorySlotSoundController::OnStarted() { slotImage = Get<Image>(); }

void InventorySlotSoundController::OnPointerClick(const PointerEvent&) {
  if (slotImage && slotImage->GetSprite() &&
      slotImage->GetSprite().Name().find("playerInventoryItemSlotLocked") != std::string_view::npos)
    PlaySound(FMODAudioManager::FMODSoundEvent::LockedAbilitySlotTap);
}
