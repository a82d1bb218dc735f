/*
 * Answers what the player may start and records what he starts. SetupModeUnlockData has to fill
 * the list of needs before IsGameModeUnlocked can compare it with what is owned; a difficulty is
 * open when an entry in the unlocks says so. UpdateModeDifficulty and ReportGameStarted find or
 * create their record, change it and save at once, while the questions change nothing.
 */
#include "gamedata/ListExtensions.h"
#include "gamedata/Names.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/Highscores.h"
#include "playerdata/PersistentDataManager.h"

// Which modes and difficulties are open, how often they were played, and the tavern of a new run.

void PersistentDataManager::SetupModeUnlockData() {
  using enum GameMode::Mode;
  struct Needs {
    Mode mode;
    int cards, items, heroes;
  };
  // A mode needs a row here before IsGameModeUnlocked can be asked about it, since that reads the
  // row it finds. The numbers are cards, items and heroes, in this order.
  static constexpr Needs table[] = {
      {classic, 0, 0, 0},
      {classicDraft, 15, 0, 0},
      {classicConstructed, 10, 0, 0},
      {classicDelve, 20, 0, 0},
      {standard, 0, 0, 1},
      {standardDraft, 15, 15, 0},
      {standardConstructed, 0, 10, 0},
      {standardDelve, 0, 20, 0},
      {advanced, 25, 25, 0},
      {expert, 30, 30, 0},
      {ascension, 40, 40, 0},
  };
  unlocks->modeUnlockRequirementData.Clear();  // the save's own list never counts
  for (const Needs& needs : table) {
    const Held<ModeUnlockRequirementData> requirement = New<ModeUnlockRequirementData>();
    requirement->mode = needs.mode;
    requirement->cardsNeeded = needs.cards;
    requirement->itemsNeeded = needs.items;
    requirement->heroNeeded = needs.heroes;
    unlocks->modeUnlockRequirementData.Add(requirement);
  }
}

// All three counts must be reached, and a need of 0 is met by owning nothing. For standardDraft,
// 15 cards with 14 items are not enough.
bool PersistentDataManager::IsGameModeUnlocked(Mode mode) const {
  const Held<ModeUnlockRequirementData> needs = unlocks->modeUnlockRequirementData.Find(
      [&](const Held<ModeUnlockRequirementData>& one) { return one->mode == mode; });
  return unlocks->GetAllPurchasedItems().Count() >= needs->itemsNeeded &&
         unlocks->GetAllPurchasedSpellCardNames().Count() >= needs->cardsNeeded &&
         unlocks->unlockedHeroes.Count() >= needs->heroNeeded;
}

// ---------------------------------------------------------------- difficulties

bool PersistentDataManager::CheckIfDifficultyIsUnlockedForMode(Held<GameMode> gameModeToCheck,
                                                               HeroName heroName,
                                                               int difficultyToCheck) const {
  // Mode, hero and difficulty must match in one entry, so what one hero has opened stays closed
  // for another. Without an entry even the lowest difficulty counts as closed.
  return unlocks->unlockedModeDifficulties.Any([&](const Held<DifficultyModeUnlocks>& open) {
    return open->difficulty == difficultyToCheck && open->mode == gameModeToCheck->mode &&
           open->heroName == heroName;
  });
}

namespace {
// Gives the record in the list itself, or null when this hero hasn't been noted for the mode yet.
Held<ModeDifficultyData> LastPlayed(const GeneralSaveData& save, GameMode::Mode mode, HeroName hero) {
  return save.modeDifficultyData.Find([&](const Held<ModeDifficultyData>& played) {
    return played->mode == mode && played->heroName == hero;
  });
}
}  // namespace

void PersistentDataManager::UpdateModeDifficulty(Mode mode, HeroName heroName, int difficulty) {
  Held<ModeDifficultyData> played = LastPlayed(*generalSaveData, mode, heroName);
  if (!played) {
    played = New<ModeDifficultyData>();
    played->mode = mode;
    played->heroName = heroName;
    generalSaveData->modeDifficultyData.Add(played);
  }
  // A new record is already in the list here, and both share the same object, so old and new ones
  // are written alike.
  played->lastplayedDifficulty = difficulty;
  Save();
}

int PersistentDataManager::GetModeDifficulty(Mode mode, HeroName heroName) const {
  const Held<ModeDifficultyData> played = LastPlayed(*generalSaveData, mode, heroName);
  return played ? played->lastplayedDifficulty : 1;
}

// ---------------------------------------------------------------- a new run

int PersistentDataManager::GetTavernBGIndex() const {
  // AchievementSet7 gives 1 and a set two values after it 3. Their order in the enum therefore
  // decides the tavern, and 0 stays free for a player without one.
  List<int> taverns;  // 1 to 6, in the order of the sets that give them
  for (const Held<AchievementSetData>& set : unlocks->achievementSets)
    if (set->setRewardType == AchievementSetData::SetRewardType::Tavern && set->isUnlocked && set->isActive)
      taverns.Add(int(set->achievementSetName) -
                  int(AchievementSetData::AchievementSetName::AchievementSet7) + 1);
  return taverns.IsEmpty() ? 0 : ListExtensions::GetRandom(taverns);
}

namespace {
// Counts are kept apart by mode, variant and whatever isOfHero tests. When it finds none, setHero
// must fill in what isOfHero looks for, or each run would add another record.
template <class Tracking>
void CountRun(List<Held<Tracking>>& counts, const Held<GameMode>& mode, const auto& isOfHero,
              const auto& setHero) {
  Held<Tracking> count = counts.Find([&](const Held<Tracking>& one) {
    return one->gameMode && one->gameMode->mode == mode->mode && one->gameMode->variant == mode->variant &&
           isOfHero(*one);
  });
  if (!count) {
    count = New<Tracking>();
    // The record gets a GameMode of its own and so doesn't hang on the run's object.
    count->gameMode = New<GameMode>(mode->mode, mode->variant);
    setHero(*count);
    counts.Add(count);
  }
  ++count->gamesPlayedAmount;
}
}  // namespace

void PersistentDataManager::ReportGameStarted(Held<GameMode> gameMode, Held<HeroData> heroData) {
  // This tally ignores the hero: two heroes in the same mode and variant share one record here,
  // but have one each in the next tally.
  CountRun(
      generalSaveData->gameModeTrackingData, gameMode, [](const GameModeTrackingData&) { return true; },
      [](GameModeTrackingData&) {});
  CountRun(
      generalSaveData->heroGameTrackingData, gameMode,
      [&](const HeroGameTrackingData& count) { return count.heroName == heroData->heroName; },
      [&](HeroGameTrackingData& count) { count.heroName = heroData->heroName; });
  if (gameMode->mode == GameMode::Mode::ascension)
    ++highscores->GetAscensionHighscoreForHero(heroData->heroName)->gamesPlayed;
  Save();
}

// One beta card, item or the hero itself is enough. A name without a record counts as not beta.
bool PersistentDataManager::GameStateContainsBetaContent(Held<GameState> gameStateToCheck) const {
  const GameDataManager& data = *GameDataManager::Instance;
  const HeroData& hero = *gameStateToCheck->heroData;
  const auto isBeta = [](const auto& record) { return record && record->isBeta; };
  return hero.currentSpellCards.Any([&](SpellName name) {
    return isBeta(data.GetCardAbilityWithName(name));
  }) || hero.currentInventoryItems.Any([&](ItemName name) {
    return isBeta(data.GetInventoryItemDataFromName(name));
  }) || isBeta(data.GetHeroDataFromHeroName(hero.heroName));
}
