/*
 * Ties one item on offer to the item editor. A tap only asks the editor to add or remove the item;
 * the editor decides and calls Mark on the entry, so its look follows the editor's selection and
 * not the tap.
 */
#include "runsetup/loadouts/ItemConstructedListItemController.h"

#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "runsetup/loadouts/ItemConstructedMenuController.h"
#include "runsetup/loadouts/ItemConstructedMenuItemController.h"
#include "table/items/InventoryItem.h"
#include "widgets/Jolt.h"

DESCRIBE(ItemConstructedListItemController)

void ItemConstructedListItemController::Setup(Ref<ItemConstructedMenuController> menu,
                                              Held<InventoryItemData> item) {
  itemConstructedMenu = std::move(menu);
  inventoryItemData = std::move(item);
  InventoryItem->Setup(inventoryItemData);
  itemName->SetText(NameOfItem(*inventoryItemData));
  // Saved items are marked later, when the editor adds them after creating the entries.
  Mark(false);
  Get<Button>()->onClick.Join(this, [this] { ToggleItem(); });
}

void ItemConstructedListItemController::Mark(bool isSelected) {
  InventoryItem->object->SetActive(!isSelected);
  removeIcon->SetActive(isSelected);
}

void ItemConstructedListItemController::ToggleItem() {
  Jolt(InventoryItem->object);
  // With all slots taken, AddItem returns before it marks anything, and this entry stays as it
  // was.
  if (itemConstructedMenu->IsSelected(inventoryItemData))
    itemConstructedMenu->RemoveItem(inventoryItemData);
  else
    itemConstructedMenu->AddItem(inventoryItemData, true);
}
