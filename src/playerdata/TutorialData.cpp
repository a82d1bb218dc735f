#include "playerdata/TutorialData.h"

#include "playerdata/Player.h"

void TutorialData::SetActiveTutorial(Held<TutorialChapterData> chapter) {
  currentTutorialChapterData = std::move(chapter);
  hasActiveTutorial = true;
  Player().Save();
}

void TutorialData::MeetMerchant() {
  if (std::exchange(merchantTutorialDone, true)) return;
  constexpr int gift = 100;
  Player().unlocks->AddGoldToVevozo(gift);  // one save holds both
}

// Which lessons he has really played the map still shows. Advertisements are news to him, too.
void TutorialData::SkipAll() {
  for (const Held<TutorialChapterData>& chapter : tutorialChapterData) chapter->isAvailable = true;
  hasShownChestTutorial = hasShownCrateTutorial = hasShownCursedGoldTutorial = hasShownMonsterInHandTutorial =
      hasShownCustomCardTutorial = true;
  MeetMerchant();
}
