/*
 * A tile of the item draft: it keeps one offered item, takes its picture and texts from it, and
 * passes it back to the draft menu when chosen.
 */
#include "runscreens/ItemDraftMenuItemController.h"

#include "app/TextUtility.h"
#include "items/InventoryItem.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "runscreens/ItemDraftMenuController.h"

DESCRIBE(ItemDraftMenuItemController, InventoryItem, nameText, descText, Button)

void ItemDraftMenuItemController::Setup(Held<InventoryItemData> offer) {
  itemData = std::move(offer);
  ShowOffer();
}

// The menu must have put itself into itemDraftMenuController by now, which its ShowOffer does
// before calling Setup.
void ItemDraftMenuItemController::Select() { itemDraftMenuController->Select(itemData); }

DraftTile::Looks ItemDraftMenuItemController::SetUpPicture() {
  InventoryItem->Setup(itemData);
  const InventoryItemData::InventoryItemName item = itemData->inventoryItemName;
  return {InventoryItem->object, 1.3f, FMODAudioManager::FMODSoundEvent::SliderMove,
          Localization::Get(NameOf(item) + ".name"), TextUtility::GetItemDescWithoutName(item)};
}
