#pragma once
#include "playerdata/ChallengeData.h"
#include "playerdata/ChestManager.h"
#include "run/GameState.h"
#include "run/InteractionMode.h"
#include "tutorial/TutorialData.h"

// Counters, kept runs and the player's choices.
struct GeneralSaveData : Record {
  RECORD(GeneralSaveData)
  FIELD(List<Held<ActiveSaveGame>>, activeSaveGames);
  FIELD(bool, hasShownTutorialIntroduction) = false;
  FIELD(Held<TutorialData>, tutorialData) = New<TutorialData>();
  FIELD(int, totalGamesPlayed) = 0;
  FIELD(List<Held<ChallengeData>>, challenges);
  FIELD(InteractionMode, currentInteractionMode) = InteractionMode::drag;
  FIELD(List<Held<PendingChestUnlockData>>, pendingChestUnlockData);
  FIELD(int, capHitsToday) = 0;
  FIELD(int, runsCompletedToday) = 0;
};
