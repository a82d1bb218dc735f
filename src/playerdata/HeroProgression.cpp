/*
 * Turns a won run into lasting progress for its hero. `ReportGameWon` is the way in: it opens the
 * next difficulty or records the mode as mastered, adds the gold, opens item slots and counts the
 * win towards the sword and the shield, then looks for the achievement and saves. The queries
 * further down answer from the same records. A hero's gold and wins count only once
 * `SetupHeroProgressionData` has made his record.
 */
#include "playerdata/BallancingData.h"
#include "playerdata/Gains.h"
#include "playerdata/Player.h"

// What a hero earns with won runs: the slots of his item bar with the gold he brings home, and a sword, a
// shield and a look of his own with certain wins.

using Requirement = HeroProgressionCardUnlockRequirementData;
using Requirements = HeroProgressionData::Requirements;

HeroProgressionData::HeroProgressionData() {
  using enum GameMode::Mode;
  // The numbers are difficulty and delve depth, and a card needs all of its entries. The shield
  // takes three wins: `standard` at difficulty 1, `standardDraft` at 2, and `standardDelve` at
  // difficulty 0 and depth 5.
  shieldCardUnlockRequirementData = {New<Requirement>(standard, 1, 0), New<Requirement>(standardDraft, 2, 0),
                                     New<Requirement>(standardDelve, 0, 5)};
  swordCardUnlockRequirementData = {New<Requirement>(standard, 3, 0), New<Requirement>(advanced, 2, 0),
                                    New<Requirement>(expert, 3, 0)};
}

namespace {

// Only exactly this win counts: a higher difficulty or a deeper delve doesn't.
bool Holds(const Requirements& wins, const Requirement& wanted) {
  return wins.Any([&](const Held<Requirement>& win) {
    return win->mode == wanted.mode && win->difficutly == wanted.difficutly &&
           win->delveDepth == wanted.delveDepth;
  });
}

bool AreMet(const Requirements& requirements, const Requirements& wins) {
  return requirements.All([&](const Held<Requirement>& requirement) { return Holds(wins, *requirement); });
}

// Only the win that adds a requirement may complete the list.
void CountTowards(const Requirements& requirements, const Held<Requirement>& win, HeroProgressionData& hero,
                  bool& isUnlocked, Banner banner) {
  // Sword and shield share this list of wins. Their requirements must therefore have no entry in
  // common: the first call would add the win, and the second would find it there and return before
  // it looks at its own card. The table keeps to this, with `standard` at 1 for the shield and at
  // 3 for the sword.
  Requirements& wins = hero.customCardUnlockProgressData;
  if (!Holds(requirements, *win) || Holds(wins, *win)) return;
  wins.Add(win);
  if (isUnlocked || !AreMet(requirements, wins)) return;
  isUnlocked = true;
  ShowBanner(banner);
  Player().AddMenuNotification(Badge::hero);
}

void OpenSlots(HeroProgressionData& hero) {
  // One win can open several slots. A hero at 40 gold who brings home 70 has 110, which opens slot
  // 1 (50) and slot 2 (100), each with its banner, while slot 3 waits for 250. Slots already in
  // the list are passed over, or their banners would come again with later wins.
  for (int slot = 0; slot < hero.goldProgressValues.Count(); ++slot) {
    if (hero.currentGoldProgress < hero.goldProgressValues[slot] || hero.unlockedSlotIndexes.Contains(slot))
      continue;
    ShowBanner(Banner::heroSlotUnlocked);
    hero.unlockedSlotIndexes.Add(slot);
  }
}

// Adds without looking for an entry that is already there, so the caller has to check first.
void OpenDifficulty(Unlocks& unlocks, GameMode::Mode mode, HeroData::HeroName hero, int difficulty) {
  const Held<DifficultyModeUnlocks> open = New<DifficultyModeUnlocks>();
  open->mode = mode;
  open->heroName = hero;
  open->difficulty = difficulty;
  unlocks.unlockedModeDifficulties.Add(open);
  ShowBanner(Banner::newDifficutlyUnlocked);
}

bool HasMastered(const Unlocks& unlocks, GameMode::Mode mode, HeroData::HeroName hero) {
  return unlocks.difficultyModeMastered.Any([&](const Held<DifficultyModeMasteredData>& mastered) {
    return mastered->mode == mode && mastered->heroName == hero;
  });
}

void Master(Unlocks& unlocks, GameMode::Mode mode, HeroData::HeroName hero) {
  // Leaving here keeps one entry for each mode and hero, and the banner to the first time.
  if (HasMastered(unlocks, mode, hero)) return;
  const Held<DifficultyModeMasteredData> mastered = New<DifficultyModeMasteredData>();
  mastered->mode = mode;
  mastered->heroName = hero;
  unlocks.difficultyModeMastered.Add(mastered);
  if (mode == GameMode::Mode::standard) ShowBanner(Banner::standardMastered);
  if (mode == GameMode::Mode::advanced) ShowBanner(Banner::advancedMastered);
  if (mode == GameMode::Mode::expert) ShowBanner(Banner::expertMastered);
}

}  // namespace

// A new record gives 1, for slot 0. With the table's values the most is 11: five slots, three wins
// for the shield and three for the sword.
int HeroProgressionData::GetUnlockProgress() const {
  const auto isMet = [&](const Held<Requirement>& requirement) {
    return Holds(customCardUnlockProgressData, *requirement);
  };
  return unlockedSlotIndexes.Count() + shieldCardUnlockRequirementData.CountOf(isMet) +
         swordCardUnlockRequirementData.CountOf(isMet);
}

void PersistentDataManager::SetupHeroProgressionData() {
  for (const HeroName hero : ValuesOf<HeroName>()) {
    // Heroes who have a record keep it, so this can run again and adds only the missing ones. The
    // Knight gets none, which is why lookups of a progression have to expect null.
    if (hero == HeroName::Knight || unlocks->ProgressionOf(hero)) continue;
    const Held<HeroProgressionData> progression = New<HeroProgressionData>();
    progression->heroName = hero;
    unlocks->heroProgressionData.Add(progression);
  }
}

bool PersistentDataManager::ReportGameWon(int gold, HeroName heroName, Held<GameMode> gameMode,
                                          GameMode::ModeVariant modeVariant, int difficulty, int delveDepth) {
  const Mode mode = gameMode->mode;
  ++generalSaveData->totalGamesWon;
  bool hasOpenedDifficulty = false;
  // A daily run neither opens a difficulty nor masters a mode, but its gold and its win still
  // count below.
  if (modeVariant != GameMode::ModeVariant::daily && HasDifficulties(mode)) {
    const int next = difficulty + 1;
    // The highest difficulty has no next one, so winning it masters the mode. A win at a lower
    // one, say 1, opens 2 unless that is open already.
    if (difficulty == BallancingData::maxDifficulty) {
      Master(*unlocks, mode, heroName);
    } else if (!CheckIfDifficultyIsUnlockedForMode(gameMode, heroName, next)) {
      OpenDifficulty(*unlocks, mode, heroName, next);
      hasOpenedDifficulty = true;
    }
  }
  if (const Held<HeroProgressionData> hero = unlocks->ProgressionOf(heroName)) {
    hero->currentGoldProgress += gold;
    OpenSlots(*hero);
    const Held<Requirement> win = New<Requirement>(mode, difficulty, delveDepth);
    CountTowards(hero->shieldCardUnlockRequirementData, win, *hero, hero->customShieldCardUnlocked,
                 Banner::heroCustomShieldUnlocked);
    CountTowards(hero->swordCardUnlockRequirementData, win, *hero, hero->customSwordCardUnlocked,
                 Banner::heroCustomSwordUnlocked);
  }
  // Has to follow the slots and cards above, since it reads what they have just set.
  CheckHeroProgression();
  Save();
  return hasOpenedDifficulty;
}

// Works on whichever list it is given, not just the shield's, and compares mode, difficulty and
// depth exactly.
bool PersistentDataManager::CheckIfRequirementHasData(const Requirements& shieldCardUnlockRequirementData,
                                                      const Held<Requirement>& unlockRequirementData) const {
  return Holds(shieldCardUnlockRequirementData, *unlockRequirementData);
}

void PersistentDataManager::CheckHeroProgression() {
  // More than 4 means all five slots of the default table. One hero must have the slots and both
  // cards; they don't add up across heroes.
  for (const Held<HeroProgressionData>& hero : unlocks->heroProgressionData)
    if (hero->unlockedSlotIndexes.Count() > 4 && hero->customSwordCardUnlocked &&
        hero->customShieldCardUnlocked)
      unlocks->CompleteAchievement(AchievementData::AchievementName::achievement27, false);
}

bool PersistentDataManager::CheckIfCustomCardCanBeUnlocked(HeroName heroName,
                                                           CardData::CardClass cardClass) const {
  const Held<HeroProgressionData> hero = unlocks->ProgressionOf(heroName);
  // A hero without a record is held back by nothing, and below the same goes for cards that are
  // neither sword nor shield. The answer comes from the wins on record, not from the unlocked
  // flags.
  if (!hero) return true;
  if (cardClass == CardData::CardClass::shield)
    return AreMet(hero->shieldCardUnlockRequirementData, hero->customCardUnlockProgressData);
  return cardClass != CardData::CardClass::sword ||
         AreMet(hero->swordCardUnlockRequirementData, hero->customCardUnlockProgressData);
}

bool PersistentDataManager::HasMasterCoin(Mode mode, HeroName heroName) const {
  // Asking for a hero who has no ascension record yet creates one and saves it, although this
  // method is const.
  if (mode == Mode::ascension) return highscores->GetAscensionHighscoreForHero(heroName)->completed;
  // Mastery alone isn't enough: the hero must also have opened at least one difficulty of this
  // mode.
  return HasMastered(*unlocks, mode, heroName) &&
         unlocks->unlockedModeDifficulties.Any([&](const Held<DifficultyModeUnlocks>& open) {
           return open->mode == mode && open->heroName == heroName;
         });
}

bool PersistentDataManager::CheckIfCustomHeroCardCanBeUnlocked(HeroName heroName) const {
  return masteredModes.All([&](Mode mode) { return HasMasterCoin(mode, heroName); });
}

bool PersistentDataManager::CheckIfLegendaryHeroIsActive(HeroName heroName) const {
  if (heroName == HeroName::Knight) return false;
  const Held<HeroProgressionData> progression = unlocks->ProgressionOf(heroName);
  return progression && progression->customHeroSkinActive;
}
