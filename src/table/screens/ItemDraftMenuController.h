#pragma once
#include "gamedata/InventoryItemData.h"
#include "table/screens/DraftMenu.h"

// The player chooses an item for the hero's bar: one between two decks of a run, which its end then adds, or
// as many as the bar has free slots before the deck of `standardDraft`.
class ItemDraftMenuController : public DraftMenu {
 public:
  FIELDS(ItemDraftMenuController, DraftMenu)
  List<Held<InventoryItemData>> alreadyDraftedItems;  // the row that is offered
  List<InventoryItemData::InventoryItemName> draftedItems;

  void Select(Held<InventoryItemData> itemData);

 protected:
  std::string Name() const override { return "ItemDraftMenu"; }
  int DrawRow(bool isReroll) override;
  void ShowOffer(int index) override;
  void SelectOffer(int index) override { Select(alreadyDraftedItems[index]); }

 private:
  bool IsBarFull() const;
  OffersInLine<InventoryItemData> offers;
};
