/*
 * Fills an empty table in nine steps, each begun by a tap after the first. The places hidden in
 * SetupState come back in steps 4 and 5, with arrows that the following step removes. The bubble
 * opened in step 1 is kept and given new words until step 6 opens one higher up.
 */
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/tavern/ClothRollUIController.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

// An empty table. The hero comes in, then his places one by one; the player only taps.

void IntroductionState::SetupState() {
  UIController& hud = Hud();
  HideSellBox();
  HideVevozoAndItems();
  Hide({hud.playerLeftHandSlot, hud.playerRightHandSlot, hud.playerBackpackSlot});
  Game().clothRollUIController->SetRollAnimToOffset(3);
}

Co IntroductionState::CoStep() {
  TutorialManager& tutorial = *TutorialManager::Instance;
  UIController& hud = Hud();
  switch (step) {
    case 1:
      co_await Seconds(1);
      co_return Say(Place::middle);
    case 2:
      // The arrow is set by a callback handed to the spawn, since the hero's card has to exist
      // before it can be pointed at. Taps count again only after SayMore, so the spawn can't be
      // overtaken.
      co_await CoSpawnHeroCard(13, [] { PointAt(Board().heroCard->object); });
      co_return SayMore();
    case 3:
      tutorial.RemoveAllTutorialArrows();
      co_return SayMore();
    case 4:
      for (const Ref<SceneObject>& hand : {hud.playerLeftHandSlot, hud.playerRightHandSlot}) {
        // SetupState hid both hands; each is shown again just before its arrow appears.
        hand->SetActive(true);
        tutorial.DisplayTutorialArrowWithOffset(hand->Position(), {0, 210});
      }
      co_return SayMore();
    case 5:
      tutorial.RemoveAllTutorialArrows();
      hud.playerBackpackSlot->SetActive(true);
      PointAt(hud.playerBackpackSlot);
      co_return SayMore();
    case 6:
      tutorial.RemoveOverlays();
      // Say and not SayMore, because the bubble has to change its place: it moves up from the
      // middle while the lanes are explained.
      co_return Say(Place::middleTop);
    case 7:
      tutorial.RemoveAllTutorialArrows();
      for (const Ref<LaneController>& lane : Board().lanes) PointAt(lane->cardSlots.Last());
      co_return SayMore();
    case 8:
      tutorial.RemoveAllTutorialArrows();
      co_return SayMore();
    case 9:
      Complete(1);
  }
}
