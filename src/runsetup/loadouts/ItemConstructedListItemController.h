#pragma once
#include "gamedata/InventoryItemData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class InventoryItem;
class ItemConstructedMenuController;
class Text;

// An item on offer in the editor: a tap puts it into the loadout, and another one takes it out.
class ItemConstructedListItemController : public Component {
 public:
  Ref<::InventoryItem> InventoryItem;
  Held<InventoryItemData> inventoryItemData;
  Ref<SceneObject> removeIcon;  // while it is in the loadout
  Ref<Text> itemName;
  Ref<ItemConstructedMenuController> itemConstructedMenu;

  void Setup(Ref<ItemConstructedMenuController> menu, Held<InventoryItemData> inventoryItemData);
  void Mark(bool isSelected);
  void ToggleItem();
  FIELDS(ItemConstructedListItemController)
};
