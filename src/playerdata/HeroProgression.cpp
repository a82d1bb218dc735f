#include "playerdata/PersistentDataManager.h"

// What a hero earns by won runs: slots of the item bar, a sword, a shield and a look of its own. For now the
// records are there, and nothing is earned.

HeroProgressionData::HeroProgressionData() {
  using enum GameMode::Mode;
  const auto run = [](GameMode::Mode mode, int difficulty, int depth) {
    return New<HeroProgressionCardUnlockRequirementData>(mode, difficulty, depth);
  };
  swordCardUnlockRequirementData = {run(standard, 3, 0), run(advanced, 2, 0), run(expert, 3, 0)};
  shieldCardUnlockRequirementData = {run(standard, 1, 0), run(standardDraft, 2, 0), run(standardDelve, 0, 5)};
}

int HeroProgressionData::GetUnlockProgress() const { return unlockedSlotIndexes.Count(); }

void PersistentDataManager::SetupHeroProgressionData() {
  for (const HeroName hero : ValuesOf<HeroName>()) {
    if (hero == HeroName::Knight || unlocks->ProgressionOf(hero)) continue;
    const Held<HeroProgressionData> progression = New<HeroProgressionData>();
    progression->heroName = hero;
    unlocks->heroProgressionData.Add(progression);
  }
}

bool PersistentDataManager::ReportGameWon(int, HeroName, Held<GameMode>, GameMode::ModeVariant, int, int) {
  ++generalSaveData->totalGamesWon;
  Save();
  return false;
}

bool PersistentDataManager::CheckIfRequirementHasData(
    const List<Held<HeroProgressionCardUnlockRequirementData>>& shieldCardUnlockRequirementData,
    const Held<HeroProgressionCardUnlockRequirementData>& unlockRequirementData) const {
  return shieldCardUnlockRequirementData.Any(
      [&](const Held<HeroProgressionCardUnlockRequirementData>& requirement) {
        return requirement->mode == unlockRequirementData->mode &&
               requirement->difficutly == unlockRequirementData->difficutly &&
               requirement->delveDepth == unlockRequirementData->delveDepth;
      });
}

void PersistentDataManager::CheckHeroProgression() {}
bool PersistentDataManager::CheckIfCustomCardCanBeUnlocked(HeroName, CardData::CardClass) const {
  return false;
}
bool PersistentDataManager::CheckIfCustomHeroCardCanBeUnlocked(HeroName) const { return false; }

bool PersistentDataManager::CheckIfLegendaryHeroIsActive(HeroName heroName) const {
  if (heroName == HeroName::Knight) return false;
  const Held<HeroProgressionData> progression = unlocks->ProgressionOf(heroName);
  return progression && progression->customHeroSkinActive;
}

Held<HeroProgressionData> Unlocks::ProgressionOf(HeroData::HeroName heroName) const {
  return heroProgressionData.Find(
      [&](const Held<HeroProgressionData>& progression) { return progression->heroName == heroName; });
}
