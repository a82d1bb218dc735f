#pragma once
#include "playerdata/ChallengeData.h"
#include "playerdata/ChestManager.h"
#include "run/GameState.h"
#include "run/InteractionMode.h"
#include "tutorial/TutorialData.h"

// Counters, kept runs and the player's choices.
struct GeneralSaveData : Record {
  List<Held<ActiveSaveGame>> activeSaveGames;
  bool hasShownTutorialIntroduction = false;
  Held<TutorialData> tutorialData = New<TutorialData>();
  int totalGamesPlayed = 0;
  List<Held<ChallengeData>> challenges;
  InteractionMode currentInteractionMode = InteractionMode::drag;
  List<Held<PendingChestUnlockData>> pendingChestUnlockData;
  int capHitsToday = 0;
  int runsCompletedToday = 0;
  FIELDS(GeneralSaveData)
};
