/*
 * Adds what the player gains to the saved lists, runs the checks that follow from it, and moves
 * gold in and out of the pouch. A name that is already owned ends an unlock at once; a new spell
 * or item is listed before its checks run, because they count from those lists. The counts go
 * through the `GetAllPurchased` methods, which leave out the heroes' own spells and items. The
 * gold moves share `pouchState`, and the capped one leaves the saving to its caller.
 */
#include "playerdata/Unlocks.h"

#include <algorithm>

#include "playerdata/BallancingData.h"
#include "playerdata/DailyQuestManager.h"
#include "playerdata/Gains.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"

DESCRIBE(Unlocks)

namespace {
GameDataManager& Data() { return *GameDataManager::Instance; }
}  // namespace

// ---------------------------------------------------------------- something new
// The order differs between spells and items; the banners come in it.

void Unlocks::UnlockSpellCard(CardName cardName, bool canShowNotification) {
  if (unlockedSpellCards.Contains(cardName)) return;
  unlockedSpellCards.Add(cardName);
  CheckForDailyQuestUnlock();
  CheckForBonusCardUnlock(cardName);
  if (canShowNotification) ShowBanner(Banner::cardAddedToCollection);
  // A name without data stays in the owned list but isn't discovered, since `Discover` reads the
  // object.
  if (const Held<CardAbility> spell = Data().GetCardAbilityWithName(cardName)) DiscoverCardAbility(spell);
  AddNormalVariant(cardName);
  CheckSpellUnlockProgression();
  CheckNewModeNotification();
  CheckMilestoneForCardsAndItems();
  TakeProgressStep();
}

void Unlocks::UnlockItem(InventoryItemName inventoryItemName, bool canShowNotification) {
  if (unlockedItems.Contains(inventoryItemName)) return;
  unlockedItems.Add(inventoryItemName);
  CheckForDailyQuestUnlock();
  CheckForBonusItemUnlock(inventoryItemName);
  if (const Held<InventoryItemData> item = Data().GetInventoryItemDataFromName(inventoryItemName))
    DiscoverItem(item);
  if (canShowNotification) ShowBanner(Banner::itemAddedToCollection);
  CheckNewModeNotification();
  CheckItemUnlockProgression();
  CheckMilestoneForCardsAndItems();
  TakeProgressStep();
}

void Unlocks::UnlockHero(HeroData::HeroName heroName) {
  if (unlockedHeroes.Contains(heroName)) return;
  unlockedHeroes.Add(heroName);
  TakeProgressStep();
}

// ---------------------------------------------------------------- what is owned

List<CardAbility::CardName> Unlocks::GetAllPurchasedSpellCardNames() const {
  // Starts from the catalogue and keeps what is owned, so the result has the catalogue's order,
  // not the order of winning, and the heroes' own spells drop out.
  return Data()
      .GetAllNonClassCardAbilities(true)
      .Select([](const Held<CardAbility>& spell) { return spell->cardName; })
      .Where([&](CardName name) { return unlockedSpellCards.Contains(name); });
}

List<InventoryItemData::InventoryItemName> Unlocks::GetAllPurchasedItems() const {
  return Data()
      .GetAllNonClassItems()
      .Select([](const Held<InventoryItemData>& item) { return item->inventoryItemName; })
      .Where([&](InventoryItemName name) { return unlockedItems.Contains(name); });
}

List<Held<HeroData>> Unlocks::GetAllPurchasedHeroes() const {
  return Data().GetAllHeroes().Where(
      [&](const Held<HeroData>& hero) { return unlockedHeroes.Contains(hero->heroName); });
}

Held<HeroProgressionData> Unlocks::ProgressionOf(HeroData::HeroName heroName) const {
  return heroProgressionData.Find(
      [&](const Held<HeroProgressionData>& progression) { return progression->heroName == heroName; });
}

// ---------------------------------------------------------------- what follows from a gain

void Unlocks::CheckForDailyQuestUnlock() {
  // Ten of each are needed: 10 items and 9 spells still return here. The flag is asked first,
  // which spares the counting once the quests are open, and it is set below before the banner, so
  // this happens once.
  if (dailyQuestsUnlocked || GetAllPurchasedItems().Count() < 10 ||
      GetAllPurchasedSpellCardNames().Count() < 10)
    return;
  dailyQuestsUnlocked = true;
  Player().Save();
  if (const Ref<DailyQuestManager> quests = DailyQuestManager::Instance)
    Start(quests, quests->CoUpdateDailyQuests(false));
  ShowBanner(Banner::dailyQuestUnlocked);
}

namespace {
// The last one is the pack's bonus: it waits once all others are owned, until the player has taken it.
template <class Name>
bool IsBonusWaiting(const List<Name>& pack, const List<Name>& owned) {
  // Of a pack of 5, four owned give 4 + 1 == 5. The count alone would also fit if the last one
  // were owned and another missing, hence the second condition. An empty pack fails the count (0 +
  // 1 against 0), so `Last` isn't asked of it.
  return pack.CountOf([&](Name name) { return owned.Contains(name); }) + 1 == pack.Count() &&
         !owned.Contains(pack.Last());
}
}  // namespace

void Unlocks::CheckForBonusCardUnlock(CardName cardName) {
  const Held<CardAbility> spell = Data().GetCardAbilityWithName(cardName);
  const Held<CardCollectionPackData> pack = Player().GetCardCollectionPackDataFromCardName(cardName);
  // The heroes' own cards don't announce a bonus. If the spell has no data, the pack alone
  // decides.
  if (!pack || (spell && Data().IsHeroCard(spell)) ||
      !IsBonusWaiting(pack->collectionPackCardNames, unlockedSpellCards))
    return;
  ShowBanner(Banner::cardReadyToUnlock);
  Player().AddMenuNotification(Badge::bonusSpell, CardName::none, pack->collectionPackName);
}

void Unlocks::CheckForBonusItemUnlock(InventoryItemName itemName) {
  const Held<InventoryItemData> item = Data().GetInventoryItemDataFromName(itemName);
  const Held<ItemCollectionPackData> pack = Player().GetItemCollectionPackDataFromCardName(itemName);
  if (!pack || (item && Data().IsHeroItem(item)) ||
      !IsBonusWaiting(pack->collectionPackItemNames, unlockedItems))
    return;
  ShowBanner(Banner::itemReadyToUnlock);
  // The item pack comes last in this call; the card name and the card pack before it are only
  // filled in and say nothing about the item.
  Player().AddMenuNotification(Badge::bonusItem, CardName::none,
                               CardCollectionPackData::CardCollectionPackName::cardPack1,
                               pack->collectionPackName);
}

void Unlocks::CheckNewModeNotification() {
  using enum GameMode::Mode;
  // One gain may open several modes, and each gets its own banner. The list of those done keeps a
  // mode from being announced again after the next gain; `classic` and `standard` are left out
  // altogether.
  for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>()) {
    if (mode == classic || mode == standard || modeUnlockNotificationsDone.Contains(mode) ||
        !Player().IsGameModeUnlocked(mode))
      continue;
    modeUnlockNotificationsDone.Add(mode);
    ShowBanner(Banner::newGameModeUnlocked);
  }
}

void Unlocks::CheckMilestoneForCardsAndItems() {
  if (GetAllPurchasedItems().Count() == 20 && GetAllPurchasedSpellCardNames().Count() == 20)
    RecordEvents::OnMilestone.Raise();
}

namespace {
// An empty catalogue gives 0 instead of a division by zero. The division is done in floats: 7 of
// 20 is 0.35, where whole numbers would give 0.
float Share(int owned, int all) { return all > 0 ? float(owned) / float(all) : 0; }
}  // namespace

float Unlocks::CheckSpellUnlockProgression() {
  const float share =
      Share(GetAllPurchasedSpellCardNames().Count(), Data().GetAllNonClassCardAbilities(true).Count());
  // 30 of 60 is a share of 0.5 and just enough. The call is repeated with each later gain above
  // half, so completing an achievement must bear being asked again.
  if (share * 100 >= 50) CompleteAchievement(AchievementData::AchievementName::achievement30, true);
  return share;
}

float Unlocks::CheckItemUnlockProgression() {
  const float share = Share(GetAllPurchasedItems().Count(), Data().GetAllNonClassItems().Count());
  if (share * 100 >= 50) CompleteAchievement(AchievementData::AchievementName::achievement33, true);
  return share;
}

// ---------------------------------------------------------------- what was seen

namespace {
template <class T, class Name>
void Discover(List<Held<T>>& seen, const Held<T>& one, Name T::*name) {
  // Beta content stays out of the library. The rest is compared by name, not by object, so a
  // second object of the same card adds nothing. `one` must be there, as it is read at once.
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
  // Boss stickers aren't entered.
  if (sticker->stickerType != StickerData::StickerType::boss)
    Discover(discoveredStickers, sticker, &StickerData::stickerName);
}
void Unlocks::DiscoverBossType(CardData::CardBossType bossType) {
  if (!discoveredCardBossTypes.Contains(bossType)) discoveredCardBossTypes.Add(bossType);
}

// ---------------------------------------------------------------- Vevozo's gold

int Unlocks::ConvertScoreToGoldInVevozoWithMaxLimit(int gold) {
  const int room = EconomyData::GetPouchMax(pouchState) - pouchState->currentFill;
  // `AddGoldToVevozo` may have filled the pouch beyond its limit, so the room can be negative.
  // Leaving here also keeps the upper bound of the clamp below from falling under its lower one,
  // which `std::clamp` doesn't allow.
  if (room <= 0) return 0;
  // With a limit of 500 and 450 in the pouch, 80 gold moves 50, and the caller learns that from
  // the result. A negative amount moves nothing.
  const int moved = std::clamp(gold, 0, room);
  Records().goldEarnedToday += moved;
  pouchState->currentFill += moved;
  RecordEvents::OnGoldChanged.Raise();
  return moved;
}

void Unlocks::AddGoldToVevozo(int goldToAdd) {
  Records().goldEarnedToday += goldToAdd;
  pouchState->currentFill += goldToAdd;
  Player().Save();
  RecordEvents::OnGoldChanged.Raise();
  RecordEvents::OnMoneyChanged.Raise();
}

bool Unlocks::HasGoldFor(int fee) const {
  // A fee of 120 with 100 in the pouch raises the event with 20. Asking therefore has an effect on
  // the listeners: ask when the player wants to pay, not to draw a button.
  const int missing = fee - pouchState->currentFill;
  if (missing > 0) RecordEvents::OnGoldMissing.Raise(missing);
  return missing <= 0;
}

// A slow server may let a price be taken late: nobody owes what he has spent meanwhile.
void Unlocks::RemoveGoldFromVevozo(int goldToRemove) {
  // A price of 100 with 70 left takes 70, and the day's spending grows by 70 as well, since it
  // uses the reduced amount. The pouch can't fall below zero through a price.
  goldToRemove = std::min(goldToRemove, pouchState->currentFill);
  Records().goldSpentToday += goldToRemove;
  pouchState->currentFill -= goldToRemove;
  Player().Save();
  RecordEvents::OnGoldChanged.Raise();
  RecordEvents::OnMoneyChanged.Raise();
}

int Unlocks::GetVevozoValue() const {
  return BallancingData::vevozoStorageValues[vevozoUpgradeData->currentUpgradeLevel];
}
