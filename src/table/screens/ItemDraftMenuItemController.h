/*
 * Declares the draft tile that holds one offered item and hands the choice to its menu.
 */
#pragma once
#include "gamedata/InventoryItemData.h"
#include "platform/base/Fields.h"
#include "table/screens/DraftTile.h"

class InventoryItem;
class ItemDraftMenuController;

// An item that is offered.
class ItemDraftMenuItemController : public DraftTile {
 public:
  FIELDS(ItemDraftMenuItemController, DraftTile)
  FIELD(Ref<::InventoryItem>, InventoryItem);
  Held<InventoryItemData> itemData;
  // The menu sets this itself, before Setup; Select goes through it.
  Ref<ItemDraftMenuController> itemDraftMenuController;

  void Setup(Held<InventoryItemData> itemData);
  void Select() override;

 protected:
  Looks SetUpPicture() override;
};
