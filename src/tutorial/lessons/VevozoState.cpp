/*
 * Runs the lesson about the gold of a won game as numbered steps: a prepared game is played, then
 * the texts lead from Vevozo to the hero's gold and to the animation that collects it. SetupState
 * hides what step 6 brings back, so the steps rely on their order.
 */
#include "platform/text/Text.h"
#include "playerdata/Player.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/tavern/DadorCollectAnimationController.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

// A game is won. What about its gold? Vevozo keeps it, and a gnome takes what doesn't fit.

void VevozoState::SetupState() { HideVevozoAndItems(); }

Co VevozoState::CoStep() {
  switch (step) {
    case 1:
      co_await CoSpawnHeroCard(13);
      co_await CoLayOut(
          "sword 3, monster 4 | shield 5, sword 3, monster 4 |"
          "coin 4, coin 4, monster 4, potion 7 | sword 3");
      co_await CoSetDeck(fiveSpells);
      co_return Say(Place::middleTop);
    case 2:
      co_return LetPlay();
    case 3:
      co_return Say(Place::middle);
    case 4:
    case 5:
    case 7:
      co_return SayMore();
    case 6:
      ClearUI();
      // Hidden since SetupState; it has to be active again before the pointer goes to it.
      Hud().vevozo->SetActive(true);
      PointAt(Hud().vevozo, 0.5f);
      co_await Seconds(0.3f);
      co_return Say(Place::middle);
    case 8:
      ClearUI();
      Hud().UpdateUI();
      PointAt(Board().heroCard->cardUI->goldText->object, 0.3f);
      co_await Seconds(0.3f);
      co_return Say(Place::middle);
    case 9:
      ClearUI();
      co_await Game().dadorCollectAnimationController->CoPlayAnimation(Game().gold);
      co_return Say(Place::middle);
    case 10:
      // Set first, so that Complete already finds it in the records.
      Records().tutorialData->merchantTutorialStep = 1;
      Complete(11, "MainScene");
  }
}
