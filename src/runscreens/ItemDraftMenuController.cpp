/*
 * Runs the draft of items: DrawRow picks a row, ShowOffer puts an offer on its tile, and Select
 * takes the choice, which leads to a further row or closes the menu. alreadyDraftedItems holds the
 * row on show, while draftedItems holds what was chosen. The hero's items are changed here in the
 * standard draft only.
 */
#include "runscreens/ItemDraftMenuController.h"

#include "board/GameDataManager.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "runscreens/ItemDraftMenuItemController.h"

DESCRIBE(ItemDraftMenuController, draftItems, rerollButtonText, inventoryButton)

int ItemDraftMenuController::DrawRow(bool isReroll) {
  const GameDataManager& data = *GameDataManager::Instance;
  // Without a last row the draft has just begun, so the pool is filled now and kept for the rows
  // that follow.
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
  // The tile's Select calls this menu, so the tile has to know it.
  tile->itemDraftMenuController = this;
  tile->Setup(alreadyDraftedItems[index]);
}

bool ItemDraftMenuController::IsBarFull() const {
  const HeroData& hero = *CurrentGame().heroData;
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(hero.heroName);
  // A hero without progress data counts as having a full bar.
  return !progress || hero.currentInventoryItems.Count() >= progress->unlockedSlotIndexes.Count();
}

void ItemDraftMenuController::Select(Held<InventoryItemData> itemData) {
  using enum GameMode::Mode;
  const ItemName item = itemData->inventoryItemName;
  const GameMode::Mode mode = CurrentMode();
  if (mode == standardDraft) {
    // Added before CreateDraft, as the test in DrawRow for items the hero has reads this list.
    CurrentGame().heroData->currentInventoryItems.Add(item);
    draftedItems.Add(item);
    // With three slots and an empty bar the third pick closes the menu; a daily run goes on to
    // four whatever the slots.
    if (draftedItems.Count() == 4 || (IsBarFull() && !IsDaily()))
      Close();
    else
      CreateDraft();
  } else if (mode == advanced || mode == expert || mode == ascension) {
    // These modes only note the item; the hero's items stay as they are here.
    Game().lastDraftedItem = item;
    Close();
  }
}
