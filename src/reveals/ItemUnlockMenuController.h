#pragma once
#include "app/Reveal.h"
#include "gamedata/InventoryItemData.h"

class ItemBag;

// Shows a new item, in a locked leather wrap that the player shakes open.
class ItemUnlockMenuController : public Reveal {
 public:
  FIELDS(ItemUnlockMenuController, Reveal)
  FIELD(Ref<ItemBag>, itemPackUI);
  int remainingTaps = 3;  // until it opens
  Held<InventoryItemData> inventoryItemData;

  void Display(Held<InventoryItemData> data);  // also unlocks it, if nobody has yet
  void Open() override;

 private:
  Co CoOpen();
};
