/*
 * Teaches selling with two sales. Step 1 lays the table and puts a potion in the backpack, and
 * step 2 brings out the box that SetupState hid. Steps 3 and 4 ask for a sale and keep their
 * number until OnMoveEnded sees a card sold; the others go on by a tap.
 */
#include "platform/scenes/Pool.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/CardActionStatus.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "tutorial/Lessons.h"

// The box at the table's edge buys: a sword out of a lane, then the potion in the backpack.

void SellingState::SetupState() {
  HideSellBox();
  HideVevozoAndItems();
}

Co SellingState::CoStep() {
  switch (step) {
    case 1:
      co_await CoSpawnHeroCard(13);
      co_await CoLayOut(
          "sword 3, coin 4 | shield 5, sword 3, monster 4 |"
          "monster 4, monster 4, potion 7, monster 4 | sword 3");
      co_await CoSetDeck(shortDeck);
      co_await CoFillBackpack();
      co_return Say(Place::middle);
    case 2:
      ClearUI();
      co_await Seconds(0.5f);
      Hud().shopBox->SetActive(true);
      Hud().shopBoxButton->SetActive(true);
      PointAt(Hud().shopBox, 0.5f);
      co_await Seconds(0.5f);
      co_return Say(Place::middleBottom);
    case 3:
      ClearUI();
      co_await Seconds(0.5f);
      // The gesture is shown half a second before the bubble asks for it, and the sword can be
      // moved only after that.
      Show(Top(0), SellBox());
      co_await Seconds(0.5f);
      Ask(Place::middleBottom);
      co_return Allow(Top(0), SellBox());
    case 4:
      co_await Board().CoCheckForHiddenCard();  // what lay behind the sword
      co_await Seconds(0.5f);
      Ask(Place::middle);
      co_await Seconds(0.5f);
      co_return LetMove(In(SlotType::backpack), SellBox());
    case 5:
      co_await Seconds(0.3f);
      co_return Say(Place::middle);
    case 6:
    case 7:
      co_return SayMore();
    case 8:
      Complete(7);
  }
}

Co SellingState::CoFillBackpack() {
  const Ref<Card> potion = Pool::Named("Game").Take<Card>("Card");
  potion->Setup(Cards("potion 5").First(), false);
  co_await Board().GetPlayerCardSlot(SlotType::backpack)->CoEquipCard(potion, false);
  // Keeps the potion from being dragged while step 3 is about the sword; its turn comes in step 4.
  potion->isDraggable = false;
  Hud().UpdateUI();
}

void SellingState::OnMoveEnded(const CardActionStatus& move) {
  // Other moves neither clear the bubble nor go on. Two sales lead from 3 to 4 and from 4 to 5;
  // one in another step would just clear the bubble.
  if (move.cardActionType != CardActionStatus::CardActionType::cardSold) return;
  ClearUI();
  if (step == 3 || step == 4) GoOn();
}
