#include "platform/base/Log.h"
#include "platform/text/Localization.h"
#include "playerdata/PersistentDataManager.h"

// Which modes and difficulties are open, and how often they were played. For now all are open.

void PersistentDataManager::SetupModeUnlockData() {}
bool PersistentDataManager::IsGameModeUnlocked(Mode) const { return true; }
bool PersistentDataManager::CheckIfDifficultyIsUnlockedForMode(Held<GameMode>, HeroName, int) const {
  return true;
}
void PersistentDataManager::UpdateModeDifficulty(Mode, HeroName, int) {}
int PersistentDataManager::GetModeDifficulty(Mode, HeroName) const { return 1; }
int PersistentDataManager::GetTavernBGIndex() const { return 0; }

void PersistentDataManager::ReportGameStarted(Held<GameMode> gameMode, Held<HeroData> heroData) {
  Log(Format("a run begins: {0}, {1}",
             {std::string(NameOf(gameMode->mode)), std::string(NameOf(heroData->heroName))}));
}

bool PersistentDataManager::GameStateContainsBetaContent(Held<GameState>) const { return false; }
