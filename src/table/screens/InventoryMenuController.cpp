/*
 * Fills a window with spells and items from one of three sources: the hero's data during a draft,
 * the items on the table during a run, or the equipment in a daily highscore. Both Display methods
 * add spell rows, put items into slots through ShowItem, set the slot icons and open the window.
 * The flags they set tell Close whether to give play back.
 */
#include "table/screens/InventoryMenuController.h"

#include <algorithm>

#include "app/ButtonBlocker.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PersistentDataManager.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/daily/DailyHighscoreData.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/InventoryMenuItemController.h"
#include "table/screens/UIController.h"

DESCRIBE(InventoryMenuController)

void InventoryMenuController::Display(bool isFromDraft) {
  wasOpenedFromDraft = isFromDraft;
  const HeroData& hero = *CurrentGame().heroData;
  for (const SpellName spell : hero.currentSpellCards) {
    Log("Display spell: " + NameOf(spell));
    Create<InventoryMenuItemController>(ItemPrefab, scrollUI->content)->Setup(spell, wasOpenedFromDraft);
  }
  if (wasOpenedFromDraft) {
    // In a draft the items come from the hero's data, where the index is also the slot. With slots
    // 0 and 1 open, an item at index 2 is not shown.
    const List<int> open = InventoryController::OpenSlots();
    for (int i = 0; i < hero.currentInventoryItems.Count(); ++i)
      if (open.Contains(i)) ShowItem(i, hero.currentInventoryItems[i]);
  } else {  // spells may have changed what he has
    for (int i = 0; i < Items().inventoryItems.Count(); ++i)
      ShowItem(i, Items().inventoryItems[i]->inventoryItemData->inventoryItemName);
    Start(this, CoCloseWithDeck());
  }
  CheckLockedSlots();
  OpenWindow();
}

// It can be opened while the last card of a deck still flies, or the coins after it.
Co InventoryMenuController::CoCloseWithDeck() {
  // Waits for a change in either direction, not for the end itself: a window opened when the game
  // has already ended would otherwise close at once.
  co_await Until([hadEnded = Game().gameHasEnded] { return Game().gameHasEnded != hadEnded; });
  Close();
}

// What others send may name spells and items that this version doesn't know, or more than there is room for.
void InventoryMenuController::Display(Held<DailyHighscore> dailyHighscore) {
  wasOpenedFromDailyHighscore = true;
  const Held<HeroEquipmentData> equipment = dailyHighscore->heroEquipmentData;
  if (equipment) {
    constexpr int mostSpells = 6;  // of a run with as many decks
    // The slice is cut to what exists: eight names give six rows, four names give four.
    for (const SpellName spell :
         equipment->cardNames.Slice(0, std::min(equipment->cardNames.Count(), mostSpells))) {
      // An unknown spell is skipped before its row is created, so it leaves no empty row behind.
      if (!GameDataManager::Instance->GetCardAbilityWithName(spell)) continue;
      const auto row = Create<InventoryMenuItemController>(ItemPrefab, scrollUI->content);
      row->Setup(spell, false);
      row->spellCard->cardUI->SetVariant(CardUI::CardVariant::normal);
    }
    // Stops at the shorter of the two lists, so surplus items are dropped.
    for (int i = 0; i < equipment->itemNames.Count() && i < inventorySlots.Count(); ++i)
      ShowItem(i, equipment->itemNames[i]);
  }
  // All five slots are drawn as open here. The icons are hidden only for the Knight; without
  // equipment the hero is unknown and they are shown.
  ShowSlots(!equipment || equipment->HeroName != HeroName::Knight, {0, 1, 2, 3, 4});
  OpenWindow();
}

void InventoryMenuController::OpenWindow() {
  headlineText->SetText(Localization::Get("inventorymenu.headline"));
  Open("InventoryMenu");
}

void InventoryMenuController::ShowItem(int slot, ItemName item) {
  const Held<InventoryItemData> data = GameDataManager::Instance->GetInventoryItemDataFromName(item);
  // Callers can pass any item name or a slot past the last one: both are ignored here. The slot
  // itself isn't checked for being negative.
  if (!data || slot >= inventorySlots.Count()) return;
  Create<InventoryItem>(InventoryItemPrefab, inventorySlots[slot])->Setup(data);
}

void InventoryMenuController::CheckLockedSlots() {
  ShowSlots(CurrentGame().heroData->heroName != HeroName::Knight, InventoryController::OpenSlots());
}

void InventoryMenuController::ShowSlots(bool areShown, const List<int>& openSlots) {
  // The sprite is set even on hidden icons, so only the active state depends on the hero.
  for (int i = 0; i < inventorySlotIcons.Count(); ++i) {
    inventorySlotIcons[i]->object->SetActive(areShown);
    inventorySlotIcons[i]->SetSprite(
        gameAtlas.Find(openSlots.Contains(i) ? "playerInventoryItemSlot" : "playerInventoryItemSlotLocked"));
  }
}

// ---------------------------------------------------------------- back to the table

void InventoryMenuController::Close() {
  if (!BeginToClose()) return;
  // Play is given back only if the window was opened from the running game. Closing it over a
  // draft or a highscore leaves canPlay as it was.
  const bool isOwnRun = GameController::Instance && !wasOpenedFromDailyHighscore && !wasOpenedFromDraft;
  if (isOwnRun && givesPlayBack) Game().canPlay = true;
  SlideOut();
}

// The button is enabled again here and not in Close, so it also comes back when the window is
// destroyed without having been closed.
void InventoryMenuController::OnDestroyed() {
  if (!GameController::Instance || !Hud().inventoryButton) return;
  Hud().inventoryButton->Get<ButtonBlocker>()->EnableButton();
}
