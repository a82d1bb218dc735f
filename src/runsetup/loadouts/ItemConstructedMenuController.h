#pragma once
#include "gamedata/InventoryItemData.h"
#include "runsetup/loadouts/LoadoutEditor.h"

class InventoryItem;
class ItemConstructedListItemController;
class ItemConstructedMenuItemController;

// The items of one loadout, after its spells: as many as the hero's bar has room for, the own one first.
// Below the slots lies all that the player may choose; two arrows leaf through it with a closer look. The way
// goes on to the difficulty.
class ItemConstructedMenuController : public LoadoutEditor {
 public:
  FIELDS(ItemConstructedMenuController, LoadoutEditor)
  FIELD(List<Ref<ItemConstructedMenuItemController>>, items);
  List<Held<InventoryItemData>> allItems;              // on offer, by name
  List<Held<InventoryItemData>> alreadySelectedItems;  // in the order of choosing, the hero's own first
  List<Ref<ItemConstructedListItemController>> listItems;
  FIELD(Ref<Text>, itemDescText, itemAmountText);
  FIELD(Ref<InventoryItem>, inventoryItem);  // the closer look
  FIELD(Ref<Button>, previousButton, nextButton);
  int selectionIndex = 0;
  Held<InventoryItemData> currentSelectedItem;
  Template ItemConstructedListItemPrefab{"ItemConstructedListItem"}, DifficultyMenuPrefab{"DifficultyMenu"};

  void Display(int deckIndex);
  void AddItem(Held<InventoryItemData> inventoryItemData, bool shouldSave);
  void RemoveItem(Held<InventoryItemData> inventoryItemData);
  bool IsSelected(const Held<InventoryItemData>& inventoryItemData) const;
  void UpdateConstructedDeck();
  void UpdateItemDesc(const Held<InventoryItemData>& inventoryItemData);
  void UpdatePlayButton();
  void ToggleCardDir(int dir);
  void DisplayItem(Held<InventoryItemData> inventoryItemData);
  void Play() override;

 private:
  int Limit() const;
  void MarkInList(const InventoryItemData& item, bool isSelected);
};
