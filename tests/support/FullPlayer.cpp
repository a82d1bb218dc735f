/*
 * Fills the player's save directly with records, without playing for them, except for the runs,
 * which a RandomPlayer really begins. All of it works on the one Player() and takes spells, items
 * and stickers from GameDataManager, so both must be set up before. OwnEverything and
 * KeepARunInEveryMode save at their end, while OwnCollection changes only what is in memory.
 */
#include "support/FullPlayer.h"

#include "playerdata/ChallengeData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/Player.h"
#include "support/RandomPlayer.h"

namespace {

// The highest difficulty that is unlocked, and the last one that gets highscores.
constexpr int levels = 10;

// Levels 2 to 10 get a record each, nine in all, and level 1 gets none. Records are added without
// a look at what is there, so a second call for the same mode and hero would enter them twice.
void WinEverything(PersistentDataManager& player, GameMode::Mode mode, HeroName hero) {
  Unlocks& owned = *player.unlocks;
  const Held<GameMode> gameMode = New<GameMode>(mode, GameMode::ModeVariant::normal);
  const Held<HeroGameTrackingData> games = New<HeroGameTrackingData>();
  games->heroName = hero;
  games->gameMode = gameMode;
  games->gamesPlayedAmount = 100;
  player.generalSaveData->heroGameTrackingData.Add(games);
  const Held<ModeDifficultyData> last = New<ModeDifficultyData>();
  last->mode = mode;
  last->heroName = hero;
  last->lastplayedDifficulty = levels;
  player.generalSaveData->modeDifficultyData.Add(last);
  for (int level = 2; level <= levels; ++level) {
    const Held<DifficultyModeUnlocks> open = New<DifficultyModeUnlocks>();
    open->mode = mode;
    open->heroName = hero;
    open->difficulty = level;
    owned.unlockedModeDifficulties.Add(open);
  }
  const Held<DifficultyModeMasteredData> mastered = New<DifficultyModeMasteredData>();
  mastered->mode = mode;
  mastered->heroName = hero;
  owned.difficultyModeMastered.Add(mastered);
}

}  // namespace

// Writes the names straight into the two lists and doesn't go through UnlockSpellCard or
// UnlockItem, as OwnEverything does.
void OwnCollection() {
  Unlocks& owned = *Player().unlocks;
  for (const Held<CardAbility>& spell : GameDataManager::Instance->GetAllNonClassCardAbilities(true))
    owned.unlockedSpellCards.Add(spell->cardName);
  for (const Held<InventoryItemData>& item : GameDataManager::Instance->GetAllNonClassItems())
    owned.unlockedItems.Add(item->inventoryItemName);
}

void OwnEverything() {
  PersistentDataManager& player = Player();
  GameDataManager& data = *GameDataManager::Instance;
  Unlocks& owned = *player.unlocks;
  player.generalSaveData->hasShownTutorialIntroduction = true;

  for (const HeroName hero : ValuesOf<HeroName>()) {
    // Knight gets none of what this loop gives: no unlock, no won modes and no ascension score.
    if (hero == HeroName::Knight) continue;
    owned.UnlockHero(hero);
    for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>()) WinEverything(player, mode, hero);
    player.highscores->GetAscensionHighscoreForHero(hero)->current = levels;
  }
  for (const Held<CardAbility>& spell : data.cardAbilityDataBase) {
    owned.UnlockSpellCard(spell->cardName, false);
    owned.DiscoverCardAbility(spell);
  }
  for (const Held<InventoryItemData>& item : data.itemDataBase) {
    owned.UnlockItem(item->inventoryItemName, false);
    owned.DiscoverItem(item);
  }
  for (const Held<StickerData>& sticker : data.stickerDataBase) owned.DiscoverSticker(sticker);
  for (const BossType boss : ValuesOf<BossType>()) owned.DiscoverBossType(boss);
  // Made from the unlocked spells, so it has to come after the loop that unlocks them. It replaces
  // whatever variants were recorded before.
  owned.unlockedSpellCardVariantData = owned.unlockedSpellCards.Select([](SpellName spell) {
    const Held<UnlockedSpellCardVariantData> variants = New<UnlockedSpellCardVariantData>();
    variants->CardName = spell;
    variants->unlockedVariants = ValuesOf<UnlockedSpellCardVariantData::CardVariant>();
    return variants;
  });
  // From here to the hero slots, records that exist already are marked as complete and none are
  // made: with empty lists, these loops do nothing.
  for (const Held<CustomCardSetData>& set : owned.customCardSets) {
    set->isCompleted = set->isActive = true;
    for (const Held<CustomCardData>& art : set->customCardData) art->isUnlocked = true;
  }
  for (const Held<AchievementSetData>& set : owned.achievementSets) {
    set->isCompleted = set->isUnlocked = set->isActive = true;
    for (const Held<AchievementData>& achievement : set->achievements) achievement->isCompleted = true;
  }
  for (const Held<HeroProgressionData>& hero : owned.heroProgressionData)
    hero->unlockedSlotIndexes = {0, 1, 2, 3, 4};

  Highscores& scores = *player.highscores;
  for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>())
    for (int level = 1; level <= levels; ++level)
      for (int i = 0; i < 10; ++i) {
        // Ten scores for each mode and level, from 1000 down to 991. The heroes take turns by i %
        // 6, so numbers 0 to 3 come twice, and 4 and 5 once.
        const Held<HighscoreData> score = New<HighscoreData>();
        score->gameMode = New<GameMode>(mode, GameMode::ModeVariant::normal);
        score->score = 1000 - i;
        score->difficulty = level;
        score->heroName = HeroName(i % 6);
        scores.highscoreList.Add(score);
      }
  // Once, when the whole list is filled, and before the save, so that what is written is the list
  // as this leaves it.
  scores.KeepTheBest();
  player.Save();
}

void KeepARunInEveryMode(RunFixture& run) {
  PersistentDataManager& player = Player();
  List<Held<ActiveSaveGame>> kept;
  const auto play = [&](GameMode::Mode mode, GameMode::ModeVariant variant) {
    run.Begin({.mode = mode, .variant = variant, .difficulty = 5}, 7);
    RandomPlayer anybody(run, 7);
    anybody.isImmortal = true;
    for (int i = 0; i < 10; ++i) anybody.PlayMove();
    // Taken after each run's ten moves, so that the saves of one run are held here whatever the
    // next Begin does to the player's list.
    kept.AddAll(player.generalSaveData->activeSaveGames);
  };
  for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>()) play(mode, GameMode::ModeVariant::normal);
  // Variants are played in `standard` only. The normal one is skipped because the loop above has
  // played it already.
  for (const GameMode::ModeVariant variant : ValuesOf<GameMode::ModeVariant>())
    if (variant != GameMode::ModeVariant::normal) play(GameMode::Mode::standard, variant);
  // Puts the gathered saves in place of what the last run left, which is why the player is saved
  // only after this.
  player.generalSaveData->activeSaveGames = kept;
  player.Save();
}
