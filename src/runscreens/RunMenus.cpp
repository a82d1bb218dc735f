/*
 * Plays the run's menus without showing them. Each Display decides at once, sets isDone and
 * destroys its object, so nobody has to wait for a tap. The two drafts draw their picks from the
 * run's generalSeededRandom and write them into the current game, while the other three menus
 * choose nothing.
 */
#include "runscreens/RunMenus.h"

#include "board/GameDataManager.h"
#include "board/ListExtensions.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "run/RunAccess.h"

DESCRIBE(CardDraftMenuController)
DESCRIBE(ItemDraftMenuController)
DESCRIBE(RoundResultMenuController)
DESCRIBE(GazeMenuController)
DESCRIBE(SaveCurrencyMenuController)

namespace {

using enum GameMode::Mode;

// The pool is taken by value, so removing from it leaves the caller's list alone. An empty pool
// gives a null offer and draws nothing from the seeded luck.
template <class T, class Test>
T TakeOffer(List<T> pool, const Test& isTaken) {
  pool.RemoveAll(isTaken);
  return pool.IsEmpty() ? T() : ListExtensions::GetRandomWithSeed(pool, Game().generalSeededRandom);
}

Held<CardAbility> PickSpell() {
  const GameDataManager& data = *GameDataManager::Instance;
  // A daily game draws from all of them, whatever the player has unlocked.
  return TakeOffer(
      IsDaily() ? data.GetAllNonClassCardAbilities(false) : data.GetAllUnlockedNonClassCardAbilities(false),
      [](const Held<CardAbility>& spell) {
        return CurrentGame().heroData->currentSpellCards.Contains(spell->cardName);
      });
}

Held<InventoryItemData> PickItem() {
  const GameDataManager& data = *GameDataManager::Instance;
  return TakeOffer(IsDaily() ? data.GetAllNonClassItems() : data.GetAllUnlockedNonClassItems(),
                   [](const Held<InventoryItemData>& item) {
                     return CurrentGame().heroData->currentInventoryItems.Contains(item->inventoryItemName);
                   });
}

}  // namespace

void CardDraftMenuController::Display() {
  const bool isSetUp = CurrentMode() == classicDraft || CurrentMode() == standardDraft;
  // Five spells in the classic draft, four in the standard one, and one in any other mode.
  const int picks = CurrentMode() == classicDraft ? 5 : isSetUp ? 4 : 1;
  while (draftedSpells.Count() < picks) {
    const Held<CardAbility> spell = PickSpell();
    // With nothing left to offer the count would never reach picks, and the loop wouldn't end.
    if (!spell) break;
    draftedSpells.Add(spell);
    // PickSpell leaves out what the hero has, so adding each pick keeps the next from repeating
    // it.
    if (isSetUp) CurrentGame().heroData->currentSpellCards.Add(spell->cardName);
    Game().lastDraftedCard = spell->cardName;
  }
  isDone = true;
  Destroy(object);
}

void ItemDraftMenuController::Display() {
  HeroData& hero = *CurrentGame().heroData;
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(hero.heroName);
  const bool isSetUp = CurrentMode() == standardDraft;
  const int free = IsDaily() ? 4 : progress->unlockedSlotIndexes.Count() - hero.currentInventoryItems.Count();
  // Five slots with two items leave three picks, eight free slots still give four, and a full bar
  // gives none. Outside the standard draft it is one pick, whatever is free.
  for (int picks = isSetUp ? std::min(free, 4) : 1; picks > 0; --picks) {
    const Held<InventoryItemData> item = PickItem();
    if (!item) break;
    // In other modes the item is only noted as the last drafted one and isn't added to the hero's
    // items here.
    if (isSetUp) hero.currentInventoryItems.Add(item->inventoryItemName);
    Game().lastDraftedItem = item->inventoryItemName;
  }
  isDone = true;
  Destroy(object);
}

void RoundResultMenuController::Display() {
  isDone = true;
  Destroy(object);
}

void GazeMenuController::Display(List<Held<CardData>>) {
  isDone = true;
  Destroy(object);
}

void SaveCurrencyMenuController::Display() {
  isDone = true;
  Destroy(object);
}
