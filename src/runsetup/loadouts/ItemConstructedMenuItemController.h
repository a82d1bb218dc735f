#pragma once
#include "gamedata/InventoryItemData.h"
#include "platform/base/Fields.h"
#include "runsetup/loadouts/LoadoutSlot.h"

class InventoryItem;
class ItemConstructedMenuController;

std::string NameOfItem(const InventoryItemData& inventoryItemData);

// A slot of the item editor: a tap takes its item out, but never the hero's own. Those beyond the hero's bar
// are locked.
class ItemConstructedMenuItemController : public LoadoutSlot {
 public:
  FIELDS(ItemConstructedMenuItemController, LoadoutSlot)
  FIELD(Ref<Text>, itemName);
  Held<InventoryItemData> inventoryItemData;  // none: it is empty
  Ref<ItemConstructedMenuController> constructedMenu;
  bool isLocked = false;

  void Setup(Ref<ItemConstructedMenuController> constructedMenu, bool isLocked);
  void Take(Held<InventoryItemData> inventoryItemData);
  void UpdateItem();
  void Bounce();
  void Select();
};
