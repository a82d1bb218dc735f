/*
 * Offers a row of items and acts on the one chosen. DrawRow fills alreadyDraftedItems, ShowOffer
 * puts the entry of the same index on a tile, and the choice comes back through Select. In
 * standardDraft the item goes straight to the hero and another row may follow; between decks it is
 * only noted in the run.
 */
#include "table/screens/ItemDraftMenuController.h"

#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PersistentDataManager.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/ItemDraftMenuItemController.h"

DESCRIBE(ItemDraftMenuController)

int ItemDraftMenuController::DrawRow(bool isReroll) {
  const GameDataManager& data = *GameDataManager::Instance;
  // The pool is filled while no row is out yet; later rows and rerolls draw on from it.
  if (alreadyDraftedItems.IsEmpty())
    offers.Fill(IsDaily() ? data.GetAllNonClassItems() : data.GetAllUnlockedNonClassItems(),
                Game().generalSeededRandom);
  alreadyDraftedItems = offers.NextRow(
      alreadyDraftedItems, draftItems.Count(), isReroll, [](const Held<InventoryItemData>& item) {
        return CurrentGame().heroData->currentInventoryItems.Contains(item->inventoryItemName);
      });
  return alreadyDraftedItems.Count();
}

void ItemDraftMenuController::ShowOffer(int index) {
  const Ref<ItemDraftMenuItemController> tile = draftItems[index]->Get<ItemDraftMenuItemController>();
  tile->itemDraftMenuController = this;
  tile->Setup(alreadyDraftedItems[index]);
}

bool ItemDraftMenuController::IsBarFull() const {
  const HeroData& hero = *CurrentGame().heroData;
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(hero.heroName);
  return !progress || hero.currentInventoryItems.Count() >= progress->unlockedSlotIndexes.Count();
}

void ItemDraftMenuController::Select(Held<InventoryItemData> itemData) {
  const ItemName item = itemData->inventoryItemName;
  if (CurrentMode() == GameMode::Mode::standardDraft) {
    CurrentGame().heroData->currentInventoryItems.Add(item);
    draftedItems.Add(item);
    // The item is already added here: with three unlocked slots and two items held before, this
    // choice closes the menu. A daily game ignores the slots and goes on to the fourth item.
    if (draftedItems.Count() == 4 || (IsBarFull() && !IsDaily()))
      Close();
    else
      CreateDraft();
  } else if (HasSeveralDecks(CurrentMode())) {
    Game().lastDraftedItem = item;
    Close();
  }
}
