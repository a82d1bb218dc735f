/*
 * Presents one offered item as a draft tile; Setup has to store the item before it calls
 * ShowOffer, because the picture and the choice are both taken from itemData.
 */
#include "table/screens/ItemDraftMenuItemController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryItem.h"
#include "table/screens/ItemDraftMenuController.h"

DESCRIBE(ItemDraftMenuItemController)

void ItemDraftMenuItemController::Setup(Held<InventoryItemData> offer) {
  itemData = std::move(offer);
  ShowOffer();
}

// Needs the pointer to the menu, which ItemDraftMenuController::ShowOffer sets before it calls
// Setup.
void ItemDraftMenuItemController::Select() { itemDraftMenuController->Select(itemData); }

DraftTile::Looks ItemDraftMenuItemController::SetUpPicture() {
  InventoryItem->Setup(itemData);
  const InventoryItemData::InventoryItemName item = itemData->inventoryItemName;
  return {InventoryItem->object, 1.3f, FMODAudioManager::FMODSoundEvent::SliderMove,
          Localization::Get(NameOf(item) + ".name"), TextUtility::GetItemDescWithoutName(item)};
}
