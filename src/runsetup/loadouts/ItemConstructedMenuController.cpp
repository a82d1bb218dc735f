/*
 * Lets the player fill the open item slots of one loadout. The selection is kept in
 * alreadySelectedItems, and the slots, the marks in the list and the play button are brought into
 * line with it by AddItem and RemoveItem, which the slots and list entries call on a tap. A change
 * by the player is written to the saved loadout at once, while Display adds the stored items
 * without saving. The closer look follows the last item touched or leafed to.
 */
#include "runsetup/loadouts/ItemConstructedMenuController.h"

#include <algorithm>

#include "app/FMODAudioManager.h"
#include "collection/SpellViews.h"
#include "gamedata/SortRecords.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "runsetup/DifficultyMenuController.h"
#include "runsetup/loadouts/ItemConstructedListItemController.h"
#include "runsetup/loadouts/ItemConstructedMenuItemController.h"
#include "runsetup/loadouts/Loadouts.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryItem.h"
#include "widgets/Jolt.h"

DESCRIBE(ItemConstructedMenuController)

static constexpr int mostItems = 5;

// Counts the slot of the hero's own item too: a limit of 3 leaves two to choose.
int ItemConstructedMenuController::Limit() const { return Loadouts::OpenItemSlots(CurrentHero().heroName); }

void ItemConstructedMenuController::Display(int index) {
  Begin(index);
  previousButton->onClick.Join(this, [this] { ToggleCardDir(-1); });
  nextButton->onClick.Join(this, [this] { ToggleCardDir(1); });
  const GameDataManager& data = *GameDataManager::Instance;
  allItems = SortedByName(data.GetAllUnlockedNonClassItems(), &InventoryItemData::inventoryItemName);
  // Slots from index Limit() on are locked: with a limit of 3, slots 0 to 2 are open and the rest
  // are not.
  for (int i = 0; i < items.Count(); ++i) items[i]->Setup(this, i >= Limit());

  // The own item comes before the saved ones, so that it gets the first slot. It must not save:
  // the stored names haven't been read yet, and UpdateConstructedDeck would replace them with an
  // empty list.
  AddItem(data.GetInventoryItemDataFromName(CurrentHero().heroItemName), false);
  for (const Held<InventoryItemData>& item : allItems) {
    const Ref<ItemConstructedListItemController> entry =
        Create<ItemConstructedListItemController>(ItemConstructedListItemPrefab, scrollUI->content);
    // The entries have to be in listItems before the saved items are added below, or MarkInList
    // would find nothing to mark.
    entry->Setup(this, item);
    listItems.Add(entry);
  }
  UpdatePlayButton();
  for (const auto name :
       List<InventoryItemData::InventoryItemName>(Loadouts::OfCurrentGame(deckIndex)->itemNames))
    if (const Held<InventoryItemData> item = data.GetInventoryItemDataFromName(name)) AddItem(item, false);
  Open("ItemConstructedMenu");
}

// Expects an item that isn't selected yet, as it doesn't look for duplicates; ToggleItem asks
// IsSelected first. The description changes even when there is no room for the item.
void ItemConstructedMenuController::AddItem(Held<InventoryItemData> item, bool shouldSave) {
  UpdateItemDesc(item);
  // This also guards the search below: locked slots are empty too, but they lie behind the open
  // ones, so while fewer items than the limit are chosen the first empty slot found is an open
  // one.
  if (alreadySelectedItems.Count() >= std::min(Limit(), mostItems)) return;
  const Ref<ItemConstructedMenuItemController> slot =
      items.Find([](const Ref<ItemConstructedMenuItemController>& one) { return !one->inventoryItemData; });
  slot->Take(item);
  slot->Bounce();
  // The list keeps the order of choosing, while the slot may be a gap further up. From H, A, B,
  // taking out A and adding C shows H, C, B but lists H, B, C; the saved order follows the list,
  // and so do the slots at the next opening.
  alreadySelectedItems.Add(item);
  MarkInList(*item, true);
  PlaySound(FMODAudioManager::FMODSoundEvent::ButtonClick);
  UpdatePlayButton();
  if (shouldSave) UpdateConstructedDeck();
}

// The item is taken by value because a slot hands over its own inventoryItemData, which
// Take(nullptr) empties while the name is still needed for the list and the selection.
void ItemConstructedMenuController::RemoveItem(Held<InventoryItemData> item) {
  const auto isIt = [&](const Held<InventoryItemData>& one) {
    // Empty slots hold no item, hence the check before the names are compared.
    return one && one->inventoryItemName == item->inventoryItemName;
  };
  UpdateItemDesc(item);
  if (const Ref<ItemConstructedMenuItemController> slot = items.Find(
          [&](const Ref<ItemConstructedMenuItemController>& one) { return isIt(one->inventoryItemData); })) {
    slot->Take(nullptr);
    slot->Bounce();
  }
  MarkInList(*item, false);
  alreadySelectedItems.RemoveAll(isIt);
  // DisplayItem dims the picture of a selected item to 0.2; now that it is out of the loadout it
  // gets its full strength back.
  TweenFade(inventoryItem->itemImage, 1, 0.2f);
  PlaySound(FMODAudioManager::FMODSoundEvent::ButtonClick);
  UpdatePlayButton();
  UpdateConstructedDeck();
}

bool ItemConstructedMenuController::IsSelected(const Held<InventoryItemData>& item) const {
  return alreadySelectedItems.Any(
      [&](const Held<InventoryItemData>& one) { return one->inventoryItemName == item->inventoryItemName; });
}

void ItemConstructedMenuController::MarkInList(const InventoryItemData& item, bool isSelected) {
  for (const Ref<ItemConstructedListItemController>& entry : listItems)
    if (entry->inventoryItemData->inventoryItemName == item.inventoryItemName) entry->Mark(isSelected);
}

// Writes the whole list anew from the selection. The hero's own item is left out, since
// Loadouts::Pack puts it in front by itself.
void ItemConstructedMenuController::UpdateConstructedDeck() {
  const Held<ConstructedDeck> deck = Loadouts::OfCurrentGame(deckIndex);
  deck->itemNames.Clear();
  for (const Held<InventoryItemData>& item : alreadySelectedItems)
    if (!GameDataManager::Instance->IsHeroItem(item)) deck->itemNames.Add(item->inventoryItemName);
  SaveAndTell();
}

// The closer look shows what the text speaks of.
void ItemConstructedMenuController::UpdateItemDesc(const Held<InventoryItemData>& item) {
  itemDescText->SetText(WithTitle(TextUtility::GetItemDesc(item->inventoryItemName), true));
  // For the item already shown, the picture and a count such as "3/12" stay; for another one the
  // count is cleared, as it belongs to leafing alone.
  if (currentSelectedItem && currentSelectedItem->inventoryItemName == item->inventoryItemName) return;
  currentSelectedItem = item;
  inventoryItem->Setup(item);
  itemAmountText->SetText("");
}

void ItemConstructedMenuController::UpdatePlayButton() {
  // Only a full loadout may go on: with a limit of 3, the own item and two others. With a limit of
  // 1 the own item is enough.
  LetPlay(alreadySelectedItems.Count() >= std::min(Limit(), mostItems));
}

void ItemConstructedMenuController::ToggleCardDir(int dir) {
  if (allItems.IsEmpty()) return;
  // Adding the count keeps the sum from going negative: with 8 items, a step back from 0 gives (0
  // - 1 + 8) % 8 = 7, and a step on from 7 gives 0.
  selectionIndex = (selectionIndex + dir + allItems.Count()) % allItems.Count();
  DisplayItem(allItems[selectionIndex]);
}

void ItemConstructedMenuController::DisplayItem(Held<InventoryItemData> item) {
  // Has to come before the count is set, because it clears that text for a new item.
  UpdateItemDesc(item);
  itemAmountText->SetText(std::to_string(selectionIndex + 1) + "/" + std::to_string(allItems.Count()));
  Jolt(inventoryItem->object, 0.3f, 0.2f);
  TweenFade(inventoryItem->itemImage, IsSelected(item) ? 0.2f : 1, 0.2f);
}

void ItemConstructedMenuController::Play() {
  // The hero must carry the chosen items before the way to the run goes on.
  Loadouts::Pack(deckIndex);
  CreateAfter<DifficultyMenuController>(this, DifficultyMenuPrefab)->Display(Player().gameState->gameMode);
}
