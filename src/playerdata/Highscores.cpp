#include "playerdata/Highscores.h"

#include "playerdata/PersistentDataManager.h"

DESCRIBE(DeleveHighscore, mode, HeroName, current, best)
DESCRIBE(AscensionHighscore, HeroName, current, completed, gamesPlayed)
DESCRIBE(Highscores, delveHighscores, ascensionHighscores)

namespace {
void Save() { PersistentDataManager::Instance->Save(); }
}  // namespace

Held<DeleveHighscore> Highscores::GetDelveHighscoreForMode(GameMode::Mode mode,
                                                           HeroData::HeroName heroName) const {
  return delveHighscores.Find([&](const Held<DeleveHighscore>& record) {
    return record->mode == mode && record->HeroName == heroName;
  });
}

void Highscores::CreateDelveHighscoreForMode(GameMode::Mode mode) {
  const Held<DeleveHighscore> record = New<DeleveHighscore>();
  record->mode = mode;
  record->HeroName = PersistentDataManager::Instance->gameState->heroData->heroName;
  delveHighscores.Add(record);
  Save();
}

void Highscores::DecreaseDelveLevelForModeAndHero(GameMode::Mode mode, HeroData::HeroName heroName) {
  const Held<DeleveHighscore> record = GetDelveHighscoreForMode(mode, heroName);
  if (record && record->current > 0) --record->current;
  Save();
}

Held<AscensionHighscore> Highscores::GetAscensionHighscoreForHero(HeroData::HeroName heroName) {
  const auto find = [&] {
    return ascensionHighscores.Find(
        [&](const Held<AscensionHighscore>& record) { return record->HeroName == heroName; });
  };
  if (const Held<AscensionHighscore> record = find()) return record;
  ascensionHighscores.Add(New<AscensionHighscore>());
  ascensionHighscores.Last()->HeroName = heroName;
  Save();
  return find();
}
