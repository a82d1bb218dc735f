#pragma once
#include <functional>
#include <optional>
#include <string>
#include <utility>

#include "gamedata/CardData.h"
#include "gamedata/SeededRandom.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Reveal;
struct PendingChestUnlockData;

// Chests: whether a run drops one, what an opened one gives and how likely that is, and whether some wait to
// be opened. Whoever gives a chest adds it to `pendingChestUnlockData`. The menu that opens it
// (reveals/ChestUnlockMenuController.h) grants what `OpenChest` has drawn.
class ChestManager : public Manager<ChestManager> {
 public:
  FIELDS(ChestManager)
  ENUM(ChestSource, RunRandom, DailyQuest, Challenge, Weekly, Purchase)
  ENUM(LootPhase, Phase1_Onboarding, Phase2_CoreLoop, Phase3_LongTail)
  ENUM(RewardType, Gold, Treasure, Variant, Skin, GoldAndVariant, GoldAndSkin, VariantAndSkin)
  ENUM(TooltipOddsMode, PhaseOnly, EffectiveRightNow)

  // What is saved of it.
  struct ChestManagerState : Record {
    FIELDS(ChestManagerState)
    FIELD(int, runGamesSinceLastChest) = 0;
    FIELD(std::string, lastBudgetDateUtc);  // "2026-12-22"
    FIELD(float, dailyValueSpent) = 0;
    FIELD(float, treasureMeterValue) = 0;
  };

  struct SourceMultipliers {
    float RunRandom = 1, DailyQuest = 1, Challenge = 1, Weekly = 1, Purchase = 1;
    float Get(ChestSource source) const;
  };
  struct PhaseLootWeights {
    int gold = 0, treasure = 0, variant = 0, skin = 0, goldAndVariant = 0, goldAndSkin = 0,
        variantAndSkin = 0;
  };
  struct LootFlavor {
    float gold = 1, treasure = 1, variant = 1, skin = 1, combos = 1;
  };
  struct SourceLootFlavorMultipliers {
    LootFlavor RunRandom, DailyQuest, Challenge{0.9f, 1, 1.15f, 1.15f, 1.1f},
        Weekly{0.95f, 1.05f, 1.1f, 1.1f, 1.05f}, Purchase;
    LootFlavor Get(ChestSource source) const;
  };
  struct IntRange {
    int min, max;
    int Roll(SeededRandom& rng) const { return rng.Next(min, max + 1); }
  };
  struct Int3 {
    int a, b, c;
  };
  struct TreasureMeterConfig {
    float meterIncrementPerTreasureChest = 1, baseChancePerMeter = 0.05f, maxChance = 0.4f;
    int dropAmountMin = 1, dropAmountMax = 1;
  };
  struct ChestOpenResult {
    ChestSource source = ChestSource::RunRandom;
    LootPhase phase = LootPhase::Phase1_Onboarding;
    RewardType rewardType = RewardType::Gold;
    int gold = 0, treasure = 0;
    std::string variantId, skinId;  // spare
  };
  struct ChestTooltipOdds {  // in percent
    float gold = 0, treasure = 0, variant = 0, skin = 0, goldAndVariant = 0, goldAndSkin = 0,
          variantAndSkin = 0;
    float Total() const;
  };
  using Candidates = List<std::pair<RewardType, float>>;

  // ---- when a run drops a chest
  FIELD(float, runChestBaseChance = 0.15f, runChestPityBonusPerMiss = 0.08f, runChestMaxChance = 0.65f);
  int onboardingBoostWindowGames = 15;
  float onboardingBoostMultiplier = 1.25f;

  // ---- how far the player has come: by games, or by his share of the collection
  int phase2Games = 15, phase3Games = 40;
  float phase2UnlockedPercent = 0.25f, phase3UnlockedPercent = 0.5f;

  // ---- what the chests of one day may be worth before they become rare and dull
  FIELD(float, dailyChestValueBudget) = 5;
  SourceMultipliers sourceValueCost{1, 0.8f, 0.7f, 0.9f, 0};
  float interestingDampenFactor = 0.35f, goldBoostFactor = 1.5f;

  // ---- who is about to get the bonus of a pack for free finds less gold
  float maxGoldWeightReductionFromFreebiePressure = 0.2f,
        maxLargeGoldBandReductionFromFreebiePressure = 0.35f;
  float nearFreeWeight = 0.35f, pendingFreeWeight = 1;

  // ---- what a chest gives
  PhaseLootWeights phase1{85, 5}, phase2{55, 10, 20, 15}, phase3{30, 15, 35, 20};
  SourceLootFlavorMultipliers sourceFlavor;
  IntRange goldSmall{50, 80}, goldMedium{120, 180}, goldLarge{250, 350};
  Int3 goldBandWeights{40, 35, 15};
  TreasureMeterConfig treasureMeter;

  // ---- what the rules ask of the player's records: they are wired when the manager starts
  std::function<int()> GetGamesPlayed, GetTotalSetCount, GetCardSetsNearFreeCount, GetItemSetsNearFreeCount,
      GetCardSetsPendingFreeCount, GetItemSetsPendingFreeCount;
  std::function<float()> GetClaimedUnlockedPercent, GetEarnedUnlockedPercent;  // 0 to 1
  std::function<bool()> HasAnyUnownedVariant, HasAnyUnownedSkin;
  std::function<std::string()> GetRandomUnownedVariantId, GetRandomUnownedSkinId;
  std::function<bool(std::string)> GrantVariantById, GrantSkinById;
  std::function<void(int)> AddGold, AddTreasure;

  int runGamesSinceLastChest = 0;
  std::string lastBudgetDateUtc;
  float dailyValueSpent = 0, treasureMeterValue = 0;
  SeededRandom rng;

  // ---- the run's chest, and the state (ChestManager.cpp)
  bool TrySpawnRunChest(std::string& reason, float roll);  // the deck's luck, 0 to 1: low is good
  // The run and the chance of the next one belong into one save: else who is called away in between loses a
  // chest, or draws again with a better chance. Whoever saves the run calls it just before.
  void BookRunChest();
  LootPhase DetermineLootPhase() const;
  float BudgetFactor(float spent, float budget, float floor, float knee, float steepness) const;
  void ResetDailyBudgetIfNeeded();
  Held<ChestManagerState> CaptureState();  // into the player's record; saves
  void RestoreState(Held<ChestManagerState> state);
  bool hasRestoredState = false;  // until then there is nothing to capture

  // ---- what is in a chest, and the odds that the player is told (ChestLoot.cpp)
  ChestOpenResult OpenChest(ChestSource source);  // draws and books it; the caller grants it
  PhaseLootWeights GetWeightsForPhase(LootPhase phase) const;
  float ComputeFreebiePressure01() const;
  Candidates BuildCandidates(const PhaseLootWeights& w, const LootFlavor& flavor, bool overBudget,
                             float freebiePressure01) const;
  RewardType WeightedPick(const Candidates& candidates);
  int RollGoldAmount(float freebiePressure01);
  int RollTreasureAmountWithMeter();
  static int RoundToNearest5(int price);
  std::string GrantUniqueVariantOrFallbackToGold(ChestOpenResult& result, float freebiePressure01,
                                                 bool downgradeToGoldOnly);  // spare
  std::string GrantUniqueSkinOrFallbackToGold(ChestOpenResult& result, float freebiePressure01,
                                              bool downgradeToGoldOnly);  // spare
  std::string FallbackToGold(ChestOpenResult& result, float freebiePressure01, bool downgradeToGoldOnly);
  ChestTooltipOdds GetChestTooltipOdds(ChestSource source, TooltipOddsMode mode);
  static void RoundOddsToSum100(ChestTooltipOdds& odds, int decimals);
  // In whole percent, where the text says "#gold", "#treasure", "#variant" and "#skin".
  static std::string TellOdds(std::string text, ChestTooltipOdds odds);
  std::string BuildChestTooltipText(ChestSource source, TooltipOddsMode mode);  // spare

  // ---- chests that wait to be opened
  Ref<Reveal> chestUnlockMenu;    // in which one is opened just now
  static bool IsShowingChests();  // or about to
  static bool CanBeShown(const Held<PendingChestUnlockData>& chest);
  static List<CardData::CardType> ChestTypes();

 protected:
  void OnInstanceCreated() override;
  void OnStarted() override;

 private:
  Co CoInit();
  void WireHooks();
  bool IsOverBudget() const;
  ChestTooltipOdds Weigh(const PhaseLootWeights& w, const LootFlavor& flavor, bool overBudget,
                         float freebiePressure01) const;
  std::optional<int> gamesBeforeRunChest;  // what the save still holds
};
