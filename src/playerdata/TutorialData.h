#pragma once
#include "platform/base/Fields.h"

struct TutorialChapterData : Record {
  FIELDS(TutorialChapterData)
  FIELD(int, index) = 0;
  FIELD(bool, isCompleted) = false;
  FIELD(bool, isAvailable) = false;
};

// The tutorial's saved progress.
struct TutorialData : Record {
  FIELDS(TutorialData)
  FIELD(List<Held<TutorialChapterData>>, tutorialChapterData);
  FIELD(bool, hasActiveTutorial) = false;
  FIELD(Held<TutorialChapterData>, currentTutorialChapterData);
  FIELD(float, currentMapPositionY) = 0;
  FIELD(int, merchantTutorialStep) = 0;
  FIELD(bool, merchantTutorialDone) = false;
  FIELD(bool, collectionTutorialDone) = false;
  FIELD(bool, heroCombatTutorialDone) = false;
  FIELD(bool, modeMenuTutorialDone) = false;
  FIELD(bool, hasShownChestTutorial) = false;
  FIELD(bool, hasShownCrateTutorial) = false;
  FIELD(bool, hasShownCursedGoldTutorial) = false;
  FIELD(bool, hasShownCustomCardTutorial) = false;
  FIELD(bool, hasShownMonsterInHandTutorial) = false;
  FIELD(bool, hasShownInterstitialsTutorial) = false;
  FIELD(int, staleGameStateTutorialShownAmount) = 0;

  void SetActiveTutorial(Held<TutorialChapterData> chapter);  // one of the list; saves
  // The merchant's gift comes with the first visit; saves.
  void MeetMerchant();
  // He knows the game: no hint explains it, and each lesson is open to him.
  void SkipAll();
};
