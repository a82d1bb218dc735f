#include "debug/Sample.h"
#include "platform/scenes/Scenes.h"
#include "playerdata/Player.h"
#include "tutorial/map/MapController.h"

// The map of the lessons, as a player sees it who has come so far.

namespace {

void ShowMap(int next) {
  constexpr int lessons = 21;
  GeneralSaveData& save = Records();
  save.hasShownTutorialIntroduction = next == lessons;
  int index = 0;
  for (const Held<TutorialChapterData>& chapter : save.tutorialData->tutorialChapterData) {
    chapter->isCompleted = index < next;
    chapter->isAvailable = index <= next;
    ++index;
  }
  FindComponent<MapController>()->Setup();
}

const Sample newcomer("Map", "MapScene", [] { ShowMap(0); });
const Sample spells("Map.spells", "MapScene", [] { ShowMap(10); });
const Sample hero("Map.hero", "MapScene", [] { ShowMap(19); });
const Sample done("Map.done", "MapScene", [] { ShowMap(21); });

}  // namespace
