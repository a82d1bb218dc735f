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
  FIELDS(ItemConstructedListItemController)
  FIELD(Ref<::InventoryItem>, InventoryItem);
  Held<InventoryItemData> inventoryItemData;
  FIELD(Ref<SceneObject>, removeIcon);  // while it is in the loadout
  FIELD(Ref<Text>, itemName);
  Ref<ItemConstructedMenuController> itemConstructedMenu;

  void Setup(Ref<ItemConstructedMenuController> menu, Held<InventoryItemData> inventoryItemData);
  void Mark(bool isSelected);
  void ToggleItem();
};
