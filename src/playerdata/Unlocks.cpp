#include "playerdata/Unlocks.h"

#include <algorithm>

DESCRIBE_RECORD(Unlocks)

// ---------------------------------------------------------------- gaining something new

// For now it is only owned: nothing follows from it yet.
namespace {
template <class T>
void Gain(List<T>& owned, T name) {
  if (!owned.Contains(name)) owned.Add(name);
}
}  // namespace

void Unlocks::UnlockSpellCard(CardName cardName, bool) { Gain(unlockedSpellCards, cardName); }
void Unlocks::UnlockItem(InventoryItemName inventoryItemName, bool) {
  Gain(unlockedItems, inventoryItemName);
}
void Unlocks::UnlockHero(HeroData::HeroName heroName) { Gain(unlockedHeroes, heroName); }

List<CardAbility::CardName> Unlocks::GetAllPurchasedSpellCardNames() const { return unlockedSpellCards; }
List<InventoryItemData::InventoryItemName> Unlocks::GetAllPurchasedItems() const { return unlockedItems; }
List<Held<HeroData>> Unlocks::GetAllPurchasedHeroes() const { return {}; }

void Unlocks::CheckForDailyQuestUnlock() {}
void Unlocks::CheckForBonusCardUnlock(CardName) {}
void Unlocks::CheckForBonusItemUnlock(InventoryItemName) {}
void Unlocks::CheckNewModeNotification() {}
void Unlocks::CheckMilestoneForCardsAndItems() {}
float Unlocks::CheckSpellUnlockProgression() { return 0; }
float Unlocks::CheckItemUnlockProgression() { return 0; }

// ---------------------------------------------------------------- what was seen

namespace {
template <class T, class Name>
void Discover(List<Held<T>>& seen, const Held<T>& one, Name T::*name) {
  if (one->isBeta) return;
  if (!seen.Any([&](const Held<T>& other) { return (*other).*name == (*one).*name; })) seen.Add(one);
}
}  // namespace

void Unlocks::DiscoverCardAbility(const Held<CardAbility>& cardAbility) {
  Discover(discoveredCardAbilities, cardAbility, &CardAbility::cardName);
}
void Unlocks::DiscoverItem(const Held<InventoryItemData>& item) {
  Discover(discoveredItems, item, &InventoryItemData::inventoryItemName);
}
void Unlocks::DiscoverSticker(const Held<StickerData>& sticker) {
  if (sticker->stickerType != StickerData::StickerType::boss)
    Discover(discoveredStickers, sticker, &StickerData::stickerName);
}
void Unlocks::DiscoverBossType(CardData::CardBossType bossType) {
  if (!discoveredCardBossTypes.Contains(bossType)) discoveredCardBossTypes.Add(bossType);
}

// ---------------------------------------------------------------- Vevozo's gold

int Unlocks::ConvertScoreToGoldInVevozoWithMaxLimit(int gold) {
  const int room = EconomyData::GetPouchMax(pouchState) - pouchState->currentFill;
  if (room <= 0) return 0;
  const int moved = std::min(std::max(gold, 0), room);
  pouchState->currentFill += moved;
  return moved;
}

void Unlocks::AddGoldToVevozo(int goldToAdd) { pouchState->currentFill += goldToAdd; }
void Unlocks::RemoveGoldFromVevozo(int goldToRemove) { pouchState->currentFill -= goldToRemove; }
int Unlocks::GetVevozoValue() const { return 0; }
