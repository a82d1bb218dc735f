/*
 * Keeps the hero's item bar: icons in inventoryItems, resting items by name in itemsOnCooldown.
 * Setup and restore both clear the bar, spawn icons from the pool into the slots and then wake
 * everything. Cooldown changes go through ToggleItemState, which keeps the list and the icons'
 * fading in step. Strikes that run on their own are gathered in strikesUnderway until
 * CoWaitForStrikes has seen them end.
 */
#include "table/items/InventoryController.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameState.h"
#include "playerdata/Unlocks.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "widgets/Jolt.h"

DESCRIBE(InventoryController)

List<int> InventoryController::OpenSlots() {
  // Outside the normal variant the hero's progress doesn't count. In it, a hero without
  // progression data gets an empty list, so no slot is open.
  if (CurrentVariant() != GameMode::ModeVariant::normal) return {0, 1, 2, 3, 4};
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(CurrentGame().heroData->heroName);
  return progress ? progress->unlockedSlotIndexes : List<int>();
}

bool InventoryController::HeroHasItem(ItemName item) const {
  return inventoryItems.Any(
      [&](const Ref<InventoryItem>& icon) { return icon->inventoryItemData->inventoryItemName == item; });
}
// Cooldown goes by name, not by icon: if an item is on the bar twice, both rest together.
bool InventoryController::HeroCanUseItem(ItemName item) const {
  return !itemsOnCooldown.Contains(item) && HeroHasItem(item);
}

// ---------------------------------------------------------------- cooldowns

void InventoryController::ToggleItemState(bool isOnCooldown, ItemName item) {
  if (isOnCooldown) {
    ShakeItem(item);
    // One entry per name, even if a resting item is put to rest again, as RestoreItemStates does.
    if (!itemsOnCooldown.Contains(item)) itemsOnCooldown.Add(item);
  } else {
    if (item == ItemName::Gloves) glovesUsedCount = 0;
    itemsOnCooldown.RemoveAll([&](ItemName each) { return each == item; });
  }
  // Read from the list after its change, so the icon shows what HeroCanUseItem will answer.
  const float alpha = itemsOnCooldown.Contains(item) ? 0.2f : 1.0f;
  for (const Ref<InventoryItem>& icon : inventoryItems)
    if (icon->inventoryItemData->inventoryItemName == item)
      TweenFade(icon->itemImage, alpha, 0.2f)->SetEase(Ease::OutSine);
}

// The list is cleared first, which also drops names without an icon on the bar. The loop then
// brings each icon back to full alpha.
void InventoryController::ActivateAllItems() {
  itemsOnCooldown.Clear();
  for (const Ref<InventoryItem>& icon : List(inventoryItems))
    ToggleItemState(false, icon->inventoryItemData->inventoryItemName);
}

// Those that help once in a deck, or wait for a card.
bool InventoryController::SleepsOnAtDraw(ItemName item) {
  return item == ItemName::Fairy || item == ItemName::Tome || item == ItemName::Deathmark;
}

void InventoryController::WakeItemsAtDraw() {
  // Runs over a copy, because ToggleItemState removes names from the list itself.
  for (const ItemName item : List(itemsOnCooldown))
    if (!SleepsOnAtDraw(item)) ToggleItemState(false, item);
  glovesUsedCount = 0;
}

// Changes no cooldown, but redraws each icon from the list, for instance after the list was filled
// from outside. Resting items shake as they fade.
void InventoryController::RestoreItemStates() {
  for (const Ref<InventoryItem>& icon : List(inventoryItems)) {
    const ItemName item = icon->inventoryItemData->inventoryItemName;
    ToggleItemState(itemsOnCooldown.Contains(item), item);
  }
}

Ref<SceneObject> InventoryController::IconOf(ItemName item) const {
  const Ref<InventoryItem> icon = inventoryItems.Find(
      [&](const Ref<InventoryItem>& each) { return each->inventoryItemData->inventoryItemName == item; });
  // An empty reference if the item isn't on the bar; ShakeItem then does nothing.
  return icon ? icon->object : Ref<SceneObject>();
}

void InventoryController::ShakeItem(ItemName item) {
  const Ref<SceneObject> icon = IconOf(item);
  if (!icon) return;
  Jolt(icon, 0.2f, 0.7f);
  Game().CreateUIParticle("UIItemParticle", icon->Position());
}

// ---------------------------------------------------------------- the bar

void InventoryController::CheckLockedSlots() {
  const bool isKnight = CurrentGame().heroData->heroName == HeroName::Knight;
  const List<int> open = OpenSlots();
  for (int i = 0; i < inventorySlotIcons.Count(); ++i) {
    // The Knight's slot icons are switched off altogether, whatever OpenSlots says.
    if (isKnight)
      inventorySlotIcons[i]->object->SetActive(false);
    else
      inventorySlotIcons[i]->SetSprite(
          gameAtlas.Find(open.Contains(i) ? "playerInventoryItemSlot" : "playerInventoryItemSlotLocked"));
  }
}

Co InventoryController::CoSetupItemInventory() {
  ClearInventoryItems();
  if (!IsClassicMode()) {
    const List<int> open = OpenSlots();
    int slot = 0;
    for (const ItemName item : List(CurrentGame().heroData->currentInventoryItems)) {
      // The counter also moves on for an item that is left out, so it stays the place in the
      // hero's list. With slots 0 and 1 open, the third item has place 2 and isn't spawned.
      if (open.Contains(slot++))
        SpawnInventoryItem(GameDataManager::Instance->GetInventoryItemDataFromName(item));
      co_await Seconds(0.1f);
    }
  }
  ActivateAllItems();
  CheckLockedSlots();
  co_await NextFrame();
}

// Takes the names as they are, without asking OpenSlots. It ends by waking everything, so
// cooldowns that are to last must be put into itemsOnCooldown after it, followed by
// RestoreItemStates.
Co InventoryController::CoRestoreItemInventory(List<ItemName> names) {
  CheckLockedSlots();
  ClearInventoryItems();
  for (const ItemName item : names)
    SpawnInventoryItem(GameDataManager::Instance->GetInventoryItemDataFromName(item));
  // Just longer than the 0.3 seconds in which the icons grow.
  co_await Seconds(0.31f);
  ActivateAllItems();
  co_await NextFrame();
}

void InventoryController::SpawnInventoryItem(Held<InventoryItemData> data) {
  if (!data) return;
  // Worked out before the icon is added, while the count is still the new icon's index. With five
  // slots a sixth item gives min(5, 4) = 4 and shares the last slot.
  const int position =
      std::min(inventoryItems.Count(), inventorySlots.Count() - 1);  // more items than slots: the last
  AddInventoryItemAtIndex(data, inventoryItems.Count());
  const Ref<SceneObject> icon = inventoryItems.Last()->object;
  PlayerUnlocks().DiscoverItem(data);
  PlaySound(SoundName::CardMoves);
  // Overrides the scale of 1 that AddInventoryItemAtIndex has set, so that the icon can grow from
  // nothing.
  icon->SetLocalScale(0);
  TweenScale(icon, 1, 0.3f)->SetEase(Ease::OutBack);
  inventorySlots[position]->SetActive(true);
}

void InventoryController::AddInventoryItemAtIndex(Held<InventoryItemData> data, int index) {
  const Ref<SceneObject> slot = inventorySlots[std::min(index, inventorySlots.Count() - 1)];
  const Ref<InventoryItem> icon = Pool::Named("Game").Take<InventoryItem>("InventoryItem", slot);
  inventoryItems.Insert(index, icon);
  // An icon from the pool may still have the scale and place of its last use.
  icon->object->SetLocalScale(1);
  icon->object->SetLocalPosition({});
  icon->Setup(std::move(data));
}

void InventoryController::RemoveInventoryItemAtIndex(int index) {
  // TakeAt moves the later icons down by one, which is why ClearInventoryItems can keep taking
  // index 0. The pool must be the one the icon was taken from.
  Pool::Named("Game").GiveBack(inventoryItems.TakeAt(index)->object);
}

void InventoryController::ClearInventoryItems() {
  while (!inventoryItems.IsEmpty()) RemoveInventoryItemAtIndex(0);
}

// ---------------------------------------------------------------- cards that items look at

List<Ref<Card>> InventoryController::GetAllDungeonCards() const { return Spells().GetAllLaneCards(); }

List<Ref<Card>> InventoryController::GetAttackableTopCardsInAdjacentLanes(
    Ref<LaneController> targetLane) const {
  List<Ref<LaneController>> adjacent = Spells().GetAdjacentLanes(targetLane);
  adjacent.Reverse();  // the lower neighbour first
  return adjacent.Select([](const Ref<LaneController>& lane) { return lane->TopCard(); })
      .Where([](const Ref<Card>& top) {
        // The top is null for an empty lane, so that is asked first. Obstacles count as targets
        // beside monsters.
        return top && (top->isMonsterCard() || top->cardClass == CardClass::obstacle);
      });
}

// ---------------------------------------------------------------- strikes nobody waits for

void InventoryController::StartStrike(Co strike) {
  // Finished strikes are dropped here, so the list doesn't grow through a long deck. The new one
  // is already running when it is added.
  strikesUnderway.RemoveAll([](const Routine& each) { return !IsRunning(each); });
  strikesUnderway.Add(Start(this, std::move(strike)));
}

// Each routine leaves the list before it is awaited, and the list is looked at anew after each, so
// a strike started meanwhile is waited for too.
Co InventoryController::CoWaitForStrikes() {
  while (!strikesUnderway.IsEmpty()) co_await strikesUnderway.TakeFirst();
}
