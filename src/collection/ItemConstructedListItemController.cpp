/*
 * A row for choosing an item. Setup ties it to its menu and item, and a tap adds the item or takes
 * it out again. The row does not store whether it is selected: it asks the menu at each tap, and
 * Mark changes only the look.
 */
#include "collection/ItemConstructedListItemController.h"

#include "collection/ItemConstructedMenuController.h"
#include "collection/ItemConstructedMenuItemController.h"
#include "items/InventoryItem.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "widgets/Jolt.h"

DESCRIBE(ItemConstructedListItemController, InventoryItem, removeIcon, itemName)

void ItemConstructedListItemController::Setup(Ref<ItemConstructedMenuController> menu,
                                              Held<InventoryItemData> item) {
  itemConstructedMenu = std::move(menu);
  inventoryItemData = std::move(item);
  InventoryItem->Setup(inventoryItemData);
  itemName->SetText(NameOfItem(*inventoryItemData));
  // The row starts out unselected, so whoever shows an item that is already chosen has to call
  // Mark(true) after Setup.
  Mark(false);
  Get<Button>()->onClick.Join(this, [this] { ToggleItem(); });
}

void ItemConstructedListItemController::Mark(bool isSelected) {
  InventoryItem->object->SetActive(!isSelected);
  removeIcon->SetActive(isSelected);
}

void ItemConstructedListItemController::ToggleItem() {
  Jolt(InventoryItem->object);
  if (itemConstructedMenu->IsSelected(inventoryItemData))
    itemConstructedMenu->RemoveItem(inventoryItemData);
  else
    itemConstructedMenu->AddItem(inventoryItemData, true);
}
