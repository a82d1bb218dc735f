/*
 * Plain records of how far the player has come: the state of each chapter, and what has been done
 * or shown among tours and hints. They hold no logic; other code reads and sets them.
 */
#pragma once
#include "platform/base/Fields.h"

struct TutorialChapterData : Record {
  int index = 0;
  bool isCompleted = false;
  bool isAvailable = false;
  FIELDS(TutorialChapterData)
};

// The tutorial's saved progress.
struct TutorialData : Record {
  List<Held<TutorialChapterData>> tutorialChapterData;
  bool hasActiveTutorial = false;
  Held<TutorialChapterData> currentTutorialChapterData;
  float currentMapPositionY = 0;
  int merchantTutorialStep = 0;
  bool merchantTutorialDone = false;
  bool collectionTutorialDone = false;
  bool heroCombatTutorialDone = false;
  bool modeMenuTutorialDone = false;
  bool hasShownChestTutorial = false;
  bool hasShownCrateTutorial = false;
  bool hasShownCursedGoldTutorial = false;
  // While this is false, opening the custom card menu brings up its hint.
  bool hasShownCustomCardTutorial = false;
  bool hasShownMonsterInHandTutorial = false;
  bool hasShownInterstitialsTutorial = false;
  // A count, unlike the flags above.
  int staleGameStateTutorialShownAmount = 0;
  FIELDS(TutorialData)
};
