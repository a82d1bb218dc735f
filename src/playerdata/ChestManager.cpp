/*
 * Decides whether a run ends with a chest, and keeps the counters that chests depend on in step
 * with the save. The loot code reaches the player only through hooks: harmless ones are set when
 * the instance is created, the real ones at the start. Once the player is loaded, RestoreState
 * takes the counters from the records, and CaptureState writes them back. A run's chest takes two
 * steps: TrySpawnRunChest rolls and changes the count in memory, BookRunChest makes that final.
 */
#include "playerdata/ChestManager.h"

#include <cmath>

#include "app/Reveal.h"
#include "platform/base/DateTime.h"
#include "platform/base/Geometry.h"
#include "platform/base/Log.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"

DESCRIBE(ChestManager)

namespace {

// The two overloads let PacksWith serve card packs and item packs alike.
const List<CardAbility::CardName>& ContentOf(const CardCollectionPackData& pack) {
  return pack.collectionPackCardNames;
}
const List<InventoryItemData::InventoryItemName>& ContentOf(const ItemCollectionPackData& pack) {
  return pack.collectionPackItemNames;
}

// Packs whose bonus is still to come, and of which so many entries are owned.
template <class Pack, class Name>
int PacksWith(int entries, const List<Held<Pack>>& packs, const List<Name>& owned) {
  // Exactly so many, not at least: a pack with four entries owned is pending and no longer near,
  // so no pack is counted in both groups. Beta packs and those whose bonus is unlocked don't
  // count.
  return packs.CountOf([&](const Held<Pack>& pack) {
    return !pack->isBeta && !pack->bonusUnlocked &&
           ContentOf(*pack).CountOf([&](Name name) { return owned.Contains(name); }) == entries;
  });
}

int CardPacksWith(int entries) {
  return PacksWith(entries, Player().unlocks->cardCollectionPacks, Player().unlocks->unlockedSpellCards);
}
int ItemPacksWith(int entries) {
  return PacksWith(entries, Player().unlocks->itemCollectionPacks, Player().unlocks->unlockedItems);
}

// All that can be collected.
float SizeOfCollection() {
  const GameDataManager& data = *GameDataManager::Instance;
  // At least 1, because it is divided by.
  return float(
      std::max(1, data.GetAllNonClassCardAbilities(true).Count() + data.GetAllNonClassItems().Count()));
}

std::string Compared(const char* how, float roll, float chance) {
  char text[64];
  std::snprintf(text, sizeof text, "Rolled %.3f %s chance %.3f", double(roll), how, double(chance));
  return text;
}

}  // namespace

// ---------------------------------------------------------------- the start

void ChestManager::OnInstanceCreated() {
  ResetDailyBudgetIfNeeded();
  // Stand in until WireHooks has run, so that no hook is empty when called. With them there is no
  // art to be had, no pack near its bonus, and gold and treasure go nowhere.
  GetGamesPlayed = GetCardSetsNearFreeCount = GetItemSetsNearFreeCount = GetCardSetsPendingFreeCount =
      GetItemSetsPendingFreeCount = [] { return 0; };
  GetTotalSetCount = [] { return 20; };
  GetClaimedUnlockedPercent = [] { return 0.0f; };
  // Asks the other hook when it is called, so it follows whatever that is set to later.
  GetEarnedUnlockedPercent = [this] { return Clamp01(GetClaimedUnlockedPercent()); };
  HasAnyUnownedVariant = HasAnyUnownedSkin = [] { return false; };
  GetRandomUnownedVariantId = GetRandomUnownedSkinId = [] { return std::string(); };
  GrantVariantById = GrantSkinById = [](const std::string&) { return false; };
  AddGold = AddTreasure = [](int) {};
}

void ChestManager::OnStarted() {
  // Before CoInit, since the restored state is used together with the real hooks.
  WireHooks();
  Start(this, CoInit());
  // When the records are replaced, the counters in memory still belong to the old ones and have to
  // be read again.
  RecordEvents::OnReplaced.Join(this, [this] { RestoreState(Records().chestManagerState); });
}

// The hooks ask for the player at each call and keep nothing of him, so they can be set before he
// is loaded and outlast a change of his records.
void ChestManager::WireHooks() {
  // Entries owned of a pack: with three its bonus is near, with four it waits to be taken.
  constexpr int near = 3, pending = 4;
  GetGamesPlayed = [] { return Records().totalGamesPlayed; };
  GetClaimedUnlockedPercent = [] { return Player().GetCollectionUnlockedPercentage(); };
  GetEarnedUnlockedPercent = [this] {
    const int free = GetCardSetsPendingFreeCount() + GetItemSetsPendingFreeCount();
    // A waiting bonus counts as if it had been taken. With 38% claimed of 100 entries and 2 packs
    // pending, 0.40 is earned.
    return Clamp01(Clamp01(GetClaimedUnlockedPercent()) + float(free) / SizeOfCollection());
  };
  HasAnyUnownedVariant = [] { return Player().unlocks->CanUnlockVariant(); };
  HasAnyUnownedSkin = [] { return Player().unlocks->CanUnlockSkin(); };
  GrantVariantById = GrantSkinById = [](const std::string&) { return true; };
  GetTotalSetCount = [] { return Player().GetCardSetAmount() + Player().GetItemSetAmount(); };
  GetCardSetsNearFreeCount = [] { return CardPacksWith(near); };
  GetItemSetsNearFreeCount = [] { return ItemPacksWith(near); };
  GetCardSetsPendingFreeCount = [] { return CardPacksWith(pending); };
  GetItemSetsPendingFreeCount = [] { return ItemPacksWith(pending); };
}

Co ChestManager::CoInit() {
  // The records can be read only when the player is there and loaded.
  co_await Until([] { return PersistentDataManager::Instance && Player().isInit; });
  RestoreState(Records().chestManagerState);
}

void ChestManager::RestoreState(Held<ChestManagerState> state) {
  // A save without chest data starts from fresh counters.
  if (!state) state = New<ChestManagerState>();
  // Negative numbers from a save are lifted to 0, here and below.
  runGamesSinceLastChest = std::max(0, state->runGamesSinceLastChest);
  // A roll that wasn't booked belongs to the state that is being replaced.
  gamesBeforeRunChest.reset();
  lastBudgetDateUtc = state->lastBudgetDateUtc;
  dailyValueSpent = std::max(0.0f, state->dailyValueSpent);
  treasureMeterValue = std::max(0.0f, state->treasureMeterValue);
  // Needs the date restored above: spending saved on an earlier day is dropped at once.
  ResetDailyBudgetIfNeeded();
  hasRestoredState = true;
}

Held<ChestManager::ChestManagerState> ChestManager::CaptureState() {
  const Held<ChestManagerState> state = New<ChestManagerState>();
  // While a roll isn't booked, the count from before it is saved. A run that is broken off so
  // leaves no trace in the save, even if a chest is opened in between.
  state->runGamesSinceLastChest = gamesBeforeRunChest.value_or(runGamesSinceLastChest);
  state->lastBudgetDateUtc = lastBudgetDateUtc;
  state->dailyValueSpent = dailyValueSpent;
  state->treasureMeterValue = treasureMeterValue;
  Records().chestManagerState = state;
  Player().Save();
  return state;
}

// ---------------------------------------------------------------- the run's chest

void ChestManager::ResetDailyBudgetIfNeeded() {
  // The day changes at midnight UTC, not by local time.
  const std::string today = DateTime::UtcNow().DateText();
  if (today == lastBudgetDateUtc) return;
  lastBudgetDateUtc = today;
  dailyValueSpent = 0;
}

ChestManager::LootPhase ChestManager::DetermineLootPhase() const {
  const int games = std::max(0, GetGamesPlayed());
  const float earned = Clamp01(GetEarnedUnlockedPercent());
  // Games played or the share earned, either is enough. The later phase is asked first, because
  // who has reached it usually meets the terms of the earlier one, too.
  if (games >= phase3Games || earned >= phase3UnlockedPercent) return LootPhase::Phase3_LongTail;
  if (games >= phase2Games || earned >= phase2UnlockedPercent) return LootPhase::Phase2_CoreLoop;
  return LootPhase::Phase1_Onboarding;
}

// 1 until the knee, then it falls steeply to the floor.
float ChestManager::BudgetFactor(float spent, float budget, float floor, float knee, float steepness) const {
  // Needs a budget other than 0 and a knee below 1. With floor 0.15, knee 0.9 and steepness 7,
  // spending 95% gives `beyond` 0.5 and a factor of about 0.157; up to 90% it is 1, from 100% on
  // 0.15.
  const float beyond = (spent / budget - knee) / (1 - knee);
  const float left = beyond < 0 ? 1 : 1 - std::min(beyond, 1.0f);
  return floor + (1 - floor) * Clamp01(std::pow(left, steepness));
}

// Each run without a chest makes the next one likelier. The day's budget counts after the cap.
bool ChestManager::TrySpawnRunChest(std::string& reason, float roll) {
  if (Player().gameState->gameMode->variant != GameMode::ModeVariant::normal) {
    reason = "Game mode is NOT normal, chest spawns disabled...";
    return false;
  }
  ResetDailyBudgetIfNeeded();
  // If the base were 0.1 and the bonus 0.05, three runs without a chest would make it 0.25.
  float chance = std::min(runChestBaseChance + runChestPityBonusPerMiss * float(runGamesSinceLastChest),
                          runChestMaxChance);
  // The boost for beginners is held to the same cap.
  if (DetermineLootPhase() == LootPhase::Phase1_Onboarding && GetGamesPlayed() < onboardingBoostWindowGames)
    chance = std::min(chance * onboardingBoostMultiplier, runChestMaxChance);
  chance *= BudgetFactor(dailyValueSpent, dailyChestValueBudget, 0.15f, 0.9f, 7);

  // A roll equal to the chance gives no chest.
  const bool hasChest = chance > roll;
  // Only the first roll since the last booking notes the count, so a second try before
  // BookRunChest can't overwrite the true one.
  if (!gamesBeforeRunChest) gamesBeforeRunChest = runGamesSinceLastChest;
  runGamesSinceLastChest = hasChest ? 0 : runGamesSinceLastChest + 1;
  reason = Compared(hasChest ? "under" : "over", roll, chance);
  return hasChest;
}

void ChestManager::BookRunChest() {
  // Without a roll there is nothing to book, so a second call does nothing.
  if (!gamesBeforeRunChest) return;
  // Must come before CaptureState, which would otherwise save the old count again.
  gamesBeforeRunChest.reset();
  CaptureState();
}

// ---------------------------------------------------------------- chests that wait to be opened

List<CardData::CardType> ChestManager::ChestTypes() { return ValuesOf<CardData::CardType>().Where(IsChest); }

bool ChestManager::CanBeShown(const Held<PendingChestUnlockData>& chest) {
  // An empty entry counts as ready to be shown.
  return !chest || !chest->awaitingNotification;
}

bool ChestManager::IsShowingChests() {
  // The open menu counts as well, even when no chest is left in the list.
  return Records().pendingChestUnlockData.Any(CanBeShown) || (Instance && Instance->chestUnlockMenu);
}
