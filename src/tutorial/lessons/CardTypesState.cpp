/*
 * Walks through the kinds of card in 18 steps. Some steps say a text and wait for a tap; the
 * others ask for a move and keep their number until the rules at the end of the code see it made.
 * Putting a card into a slot goes on through OnMoveEnded, a fight through TakesCardAction. The
 * step numbers in those rules have to match the switch, so adding or moving a step means changing
 * both.
 */
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/CardActionStatus.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/tavern/ClothRollUIController.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

// Each kind of card is named and then used once. Cards come into the lanes in any order, so they are looked
// up by their class.

void CardTypesState::SetupState() {
  HideSellBox();
  HideVevozoAndItems();
  Game().clothRollUIController->SetRollAnimToOffset(3);
  CloseLanes();
}

Co CardTypesState::CoStep() {
  switch (step) {
    case 1:
      co_await CoSpawnHeroCard(5);
      Board().deck = Cards("sword 3, shield 4, potion 7, coin 5");
      co_await Game().CoCreateDeckCards(true, 15);
      co_await CoDeal();
      co_return Say(Place::middleTop);
    case 2:
      co_return SayOf(GetCardOfClass(CardClass::sword));
    case 3:
      co_return SayOf(GetCardOfClass(CardClass::shield));
    case 4:
      co_return SayOf(GetCardOfClass(CardClass::potion));
    case 5:
      co_return SayOf(GetCardOfClass(CardClass::coin));
    case 6:
      AskMore();
      co_return LetMove(GetCardOfClass(CardClass::potion), InSlot(SlotType::leftHand));
    case 7:
      ClearUI();
      co_await Seconds(0.5f);
      Ask(Place::middleTop);
      co_return LetMove(GetCardOfClass(CardClass::coin), InSlot(SlotType::backpack));

    case 8:
      ClearUI();
      co_await Seconds(0.5f);
      Board().deck = Cards("monster 3, monster 4");
      co_await CoDeal();
      for (const Ref<Card>& monster : Monsters()) PointAt(monster->object);
      co_return Say(Place::middleTop);
    case 9: {
      const Ref<Card> sword = GetCardOfClass(CardClass::sword);
      AskMore();
      // The move is shown for a second before it is allowed, so the player sees it before he can
      // try it.
      Show(sword, InSlot(SlotType::rightHand));
      co_await Seconds(1);
      co_return Allow(sword, InSlot(SlotType::rightHand));
    }
    case 10:
      AskMore();
      // The sword has 3 and the monsters dealt in step 8 have 3 and 4, so the move is aimed at the
      // 3.
      co_return LetMove(In(SlotType::rightHand), OnLaneOf(WeakMonster()));
    case 11:
      co_await Seconds(0.5f);
      co_return Say(Place::middleTop);
    case 12:
      AskMore();
      co_return LetMove(GetCardOfClass(CardClass::shield), InSlot(SlotType::rightHand));
    case 13:
      AskMore();
      // The monster with 4 is the one left from step 8, and it goes against the shield, which is
      // also 4.
      co_return LetMove(GetCardOfClass(CardClass::monster), InSlot(SlotType::rightHand));
    case 14:
      co_await Seconds(0.5f);
      co_return Say(Place::middleTop);

    case 15:
      ClearUI();
      co_await Seconds(0.5f);
      Board().deck = Cards("monster 3");
      co_await CoDeal();
      PointAt(GetCardOfClass(CardClass::monster)->object);
      co_return Say(Place::middleTop);
    case 16:
      AskMore();
      co_return LetMove(GetCardOfClass(CardClass::monster), InSlot(SlotType::hero));
    case 17:
      co_return Say(Place::middle);
    case 18:
      Complete(2);
  }
}

void CardTypesState::SayOf(const Ref<Card>& card) {
  // Drops the arrow of the card named before, so steps 2 to 5 point at one card at a time.
  TutorialManager::Instance->RemoveAllTutorialArrows();
  PointAt(card->object);
  SayMore();
}

List<Ref<Card>> CardTypesState::Monsters() {
  return Spells().GetAllRevealedLaneCards().Where(
      [](const Ref<Card>& card) { return card->isMonsterCard(); });
}
// The one that the sword defeats.
Ref<Card> CardTypesState::WeakMonster() {
  // Needs a revealed monster of 3 in the lanes. Step 10 is where it is called, while the one from
  // step 8 still lies there.
  return Monsters().Where([](const Ref<Card>& monster) { return monster->value == 3; }).Last();
}

// ---------------------------------------------------------------- the rules

using Move = CardActionStatus::CardActionType;

// Limits just the sword's blow in step 10: on the monster of 3 it passes, on the one of 4 it is
// refused. The target is read last, so other kinds of move never touch targetCard.
bool CardTypesState::Allows(const CardActionStatus& move) const {
  return step != 10 || move.cardActionType != Move::CardAttacksCard || move.targetCard->value == 3;
}

// Takes the bubble away for the three fights, without going on; that is left to TakesCardAction.
void CardTypesState::OnMove(const CardActionStatus& move) {
  if ((step == 10 && move.cardActionType == Move::CardAttacksCard) ||
      (step == 13 && move.cardActionType == Move::monsterAttacksShield) ||
      (step == 16 && move.cardActionType == Move::monsterAttacksPlayer))
    ClearUI();
}

void CardTypesState::OnMoveEnded(const CardActionStatus& move) {
  // Steps 10, 13 and 16 are left out because TakesCardAction goes on for them; listed here too,
  // they would raise the step twice. A failed move leaves the step waiting.
  if (!move.wasSuccessful || (step != 6 && step != 7 && step != 9 && step != 12)) return;
  // Stops play before the next step begins, so no further move slips in during its pauses.
  Game().canPlay = false;
  GoOn();
}

bool CardTypesState::ChoosesTargets() const {
  // Leaves 6, 7, 9, 10, 12, 13 and 16, the same steps that OnMoveEnded and TakesCardAction go on
  // from.
  return (step >= 6 && step <= 16) && step != 8 && step != 11 && step != 14 && step != 15;
}

bool CardTypesState::TakesCardAction() {
  if (step != 10 && step != 13 && step != 16) return false;
  GoOn();
  return true;
}
