#pragma once
#include "app/Menu.h"
#include "board/InventoryItemData.h"

// Shows an item that the player has just got, in a bag that he opens. For now it ends at once.
class ItemUnlockMenuController : public Menu {
 public:
  bool isOpened = false;  // the player has opened it
  void Display(Held<InventoryItemData> data);
  FIELDS(ItemUnlockMenuController)
};
