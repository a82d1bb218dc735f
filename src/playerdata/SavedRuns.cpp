/*
 * Keeps the list of interrupted runs in the player's save: adds one, finds it again, and drops it
 * when it can't be continued. A run is known by mode, variant and challenge, and a daily one by
 * its day as well. CreateSaveWithActiveGame takes that day from the state it is given, while
 * GetSaveGameForMode and the deletion take it from the current gameState, which must therefore be
 * at the wanted day beforehand.
 */
#include "gamedata/DailyDate.h"
#include "online/VersionChecker.h"
#include "platform/base/Json.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/PersistentDataManager.h"
#include "playerdata/RecordEvents.h"

// The runs that the player can go on with.

namespace {

// Each challenge has a run of its own.
bool IsSameGame(const ActiveSaveGame& run, const GameMode& mode) {
  const GameMode& own = *run.activeSaveGameMode;
  return own.mode == mode.mode && own.variant == mode.variant &&
         ChallengesManager::ChallengeOf(own) == ChallengesManager::ChallengeOf(mode);
}

// Daily runs are told apart by their day; the date of others isn't looked at.
bool IsRunOf(const ActiveSaveGame& run, const GameMode& mode, const std::string& date) {
  return IsSameGame(run, mode) && (mode.variant != GameMode::ModeVariant::daily ||
                                   IsSameDailyDate(run.gameState->dateTimeString, date));
}

}  // namespace

void PersistentDataManager::CreateSaveWithActiveGame(Held<GameState> gameStateToSave) {
  List<Held<ActiveSaveGame>>& runs = generalSaveData->activeSaveGames;
  const int old = runs.FindIndex([&](const Held<ActiveSaveGame>& run) {
    return IsRunOf(*run, *gameStateToSave->gameMode, gameStateToSave->dateTimeString);
  });
  // The older run of the same game makes way, and the new one goes to the end of the list.
  if (old >= 0) runs.RemoveAt(old);
  const Held<ActiveSaveGame> kept = New<ActiveSaveGame>();
  kept->activeSaveGameMode = Clone(gameStateToSave->gameMode);
  kept->gameState = Clone(gameStateToSave);
  runs.Add(kept);
  Save();
}

void PersistentDataManager::DeleteGameSaveForMode(Held<GameMode> gameMode) {
  const int removed = generalSaveData->activeSaveGames.RemoveAll(
      [&](const Held<ActiveSaveGame>& run) { return IsRunOf(*run, *gameMode, gameState->dateTimeString); });
  Save();
  // Raised last, so that listeners find the run already gone, and not at all when none was there.
  if (removed > 0) RecordEvents::OnKeptRunGone.Raise();
}

Held<ActiveSaveGame> PersistentDataManager::GetSaveGameForMode(Held<GameMode> gameModeToCheck) const {
  for (const Held<ActiveSaveGame>& run : generalSaveData->activeSaveGames)
    if (IsRunOf(*run, *gameModeToCheck, gameState->dateTimeString)) return run;
  return {};
}

bool PersistentDataManager::HasSaveGameForMode(Held<GameMode> gameModeToCheck) const {
  // The day isn't looked at: with yesterday's daily run kept and gameState at today, this is true
  // while GetSaveGameForMode finds nothing.
  return generalSaveData->activeSaveGames.Any(
      [&](const Held<ActiveSaveGame>& run) { return IsSameGame(*run, *gameModeToCheck); });
}

bool PersistentDataManager::HasSaveGameForDailyWithDate(Held<GameMode> gameModeToCheck) const {
  return generalSaveData->activeSaveGames.Any([&](const Held<ActiveSaveGame>& run) {
    return IsSameGame(*run, *gameModeToCheck) &&
           IsSameDailyDate(run->gameState->dateTimeString, gameState->dateTimeString);
  });
}

// More than a question: unless the run is there, has a board of this very version and its
// challenge isn't missing, what is kept for the mode is deleted.
bool PersistentDataManager::IsSaveGameCompatible(Held<GameMode> gameMode) {
  const Held<ActiveSaveGame> run = GetSaveGameForMode(gameMode);
  if (run && run->gameState->gameSaveData &&
      run->gameState->gameSaveData->version == VersionChecker::GetGameVersion() &&
      !ChallengesManager::IsMissing(*gameMode))
    return true;
  // A lost game is only played again when that is paid for; older saves don't say so.
  if (const Held<ChallengeData> challenge = ChallengesManager::ChallengeOf(*gameMode); run && challenge)
    challenge->isNewTryPaid = challenge->challengeProgressData.Last()->isFailed;
  // Comes after the flag above is set, because it also saves.
  DeleteGameSaveForMode(gameMode);
  return false;
}
