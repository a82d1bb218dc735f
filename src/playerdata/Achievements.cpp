#include "platform/base/Log.h"
#include "playerdata/PersistentDataManager.h"

// Achievements in sets of three. For now there are no sets, and a completed one is only logged.

void PersistentDataManager::SetupAchievementSetData() {}
void PersistentDataManager::CheckForAllGameModesCompleted() {}

void PersistentDataManager::GameCompletedWithMode(Held<GameMode>) {
  ++generalSaveData->totalGamesPlayed;
  Save();
}

void Unlocks::CompleteAchievement(AchievementData::AchievementName achievementName, bool) {
  Log("completed: " + std::string(NameOf(achievementName)));
}
void Unlocks::UnlockAchievementSet(Held<AchievementSetData>) {}
void Unlocks::ToggleActivationForAchievementSet(Held<AchievementSetData>, bool) {}
std::string Unlocks::GetAchievementIconForAchievementWithName(AchievementData::AchievementName) const {
  return "achievement1";
}
std::string Unlocks::GetAchievementSetIconForAchievementWithName(
    AchievementSetData::AchievementSetName) const {
  return "AchievementSet1";
}
