/*
 * Shows how actions run out and come back, with the player only tapping. Steps 1 to 6 lay the
 * table, count the actions down to 0 and deal a turn that brings them back to 3. Step 7 starts a
 * second deal that is still running while taps run steps 8 and 10: CoAfterPush holds it until
 * those steps have raised the number. After the monster's text it calls GoOn itself, which leads
 * to step 12.
 */
#include "platform/motion/Tween.h"
#include "platform/text/Text.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

// A demonstration: the player only taps. Two turns are dealt, and the second one pushes a card out of each
// full lane. There the deal waits while the bubble explains it.

void ActionPointsState::SetupState() {
  HideSellBox();
  HideVevozoAndItems();
}

Co ActionPointsState::CoStep() {
  switch (step) {
    case 1:
      co_await CoSpawnHeroCard(13);
      co_await CoLayOut(
          "sword 3, coin 4 | shield 5, sword 3, monster 4 | monster 4, potion 7, monster 4 |"
          "sword 3");
      co_await CoSetDeck(
          "sword 3, coin 4, shield 5, sword 3, monster 4, monster 4, potion 7, monster 4,"
          "coin 4, sword 3");
      PointAt(Board().heroCard->cardUI->iconText->object, 0.4f);
      co_return co_await CoSay(Place::middleTop, 0.3f);
    case 2:
    case 3:
    case 4:
      co_return SayMore();
    case 5:
      ClearUI();
      co_await CoCountDown();
      co_return Say(Place::middleTop);
    case 6:
      ClearUI();
      co_await CoNewTurn();
      co_return Say(Place::middleTop);
    case 7:  // the deal says the texts 7 and 9, and its end leads to 12
      ClearUI();
      co_return co_await Board().CoDealLaneCards();
    case 8:
    case 10:
      // Raises the number without setting canContinue: CoExplain is watching for it, and taps do
      // nothing until the next text is said.
      ++step;  // the deal may go on
      co_return;
    case 12:
      Hud().UpdateUI();
      co_await Board().CoCheckForHiddenCard();
      co_await Seconds(0.5f);
      co_return Say(Place::middleTop);
    case 13:
      co_return SayMore();
    case 14:
      Complete(5);
  }
}

Co ActionPointsState::CoCountDown() {
  co_await Seconds(0.2f);
  // Shows 2, 1 and 0 for a second each, so the step's next bubble comes about 3.2 seconds after
  // the call.
  for (const int left : {2, 1, 0}) {
    Bounce(Board().heroCard);
    Board().currentCardActions = left;
    Hud().UpdateUI();
    co_await Seconds(1);
  }
}

Co ActionPointsState::CoNewTurn() {
  co_await Board().CoDealLaneCards();
  co_await Seconds(0.2f);
  Board().currentCardActions = 3;
  Hud().UpdateUI();
  ShowNewActions(3);
  TweenShakeScale(Board().heroCard->object, 0.5f, {.strength = 0.5f})->SetEase(Ease::OutBounce);
  co_await Seconds(1);
}

// ---------------------------------------------------------------- the rules

Co ActionPointsState::CoAfterPush(bool wasMonster) {
  // Other cards have to be pushed before the monster. At step 7 the first one says text 7, which
  // makes 8, and the tap makes 9. The monster then says text 9, the tap makes 11, and GoOn makes
  // 12.
  if (!wasMonster) co_return co_await CoExplain(7, 9);
  co_await CoExplain(9, 11);
  GoOn();
}

Co ActionPointsState::CoExplain(int atStep, int awaitedStep) {
  if (step == atStep) {
    co_await Seconds(0.5f);
    Say(Place::middleTop);
  }
  // Waits for exactly this number. A second card of the first kind finds step at 9 already, so it
  // says nothing and passes straight through.
  co_await Until([this, awaitedStep] { return step == awaitedStep; });
  TutorialManager::Instance->RemoveTutorialBubble();
}
