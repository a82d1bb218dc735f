/*
 * Ignores the item, marks itself as opened and destroys its object.
 */
#include "app/ItemUnlockMenuController.h"

DESCRIBE(ItemUnlockMenuController)

void ItemUnlockMenuController::Display(Held<InventoryItemData>) {
  isOpened = true;
  Destroy(object);
}
