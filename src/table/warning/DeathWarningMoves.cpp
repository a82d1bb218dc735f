/*
 * Plays the checked move through on the real cards, with all that follows up to the next draw.
 * `KillsHero` chooses by the kind of move; those that change the table end in `SpendCardAction` or
 * `UpdateBoard`, and `UpdateBoard` deals when the turn is over or the board is empty. What chance
 * decides is asked of `dice`, so the next play can fall out differently. Lane and slot are read
 * from the board's drag targets, which must still be those of the checked move.
 */
#include <algorithm>

#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/LessonRules.h"
#include "table/items/InventoryController.h"
#include "table/items/ItemAmounts.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"
#include "table/spells/StickerAbilityController.h"
#include "table/spells/StickerController.h"
#include "table/warning/DeathWarningReplay.h"

// The moves, what follows each, and the next turn. The order is that of BoardMoves.cpp, BoardTurns.cpp and
// BoardDeal.cpp.

using Cards = List<Ref<Card>>;
using Move = CardActionStatus::CardActionType;
using enum StickerData::StickerName;

bool DeathWarningReplay::KillsHero() {
  const Ref<Card>& card = move.draggedCard;
  const Ref<LaneController> lane = Board().currentLaneDragTarget;
  const Ref<PlayerCardSlot> slot = Board().currentPlayerSlotDragTarget;
  Game().currentlyDraggedCard = card;
  Board().monstersDamagedThisActionAmount.Clear();
  // In half of the plays a mimic counts as 1, in the others with its own value.
  for (const Ref<Card>& secret : Spells().GetAllRevealedLaneAndSlotCards())
    if (secret->HasSticker(mimic) && dice.Throw(2) == 0) secret->value = 1;  // nobody knows how strong it is
  switch (move.cardActionType) {
    case Move::none:
    case Move::playerHeals:
      return false;
    case Move::spellUsed:
      CastSpell();
      SpendCardAction();
      break;
    case Move::monsterAttacksPlayer:
      AttackHero(card, false);
      SpendCardAction();
      break;
    case Move::monsterAttacksShield:
      AttackShield(move.targetCard, card, false);
      SpendCardAction();
      break;
    case Move::CardAttacksCard:
      AttackWith(card, move.targetCard);
      break;
    case Move::cardSold:
      Sell(card);
      break;
    case Move::cardMoveFromLaneToLane:
      MoveToLane(card, lane);
      break;
    case Move::potionEquipped:
    case Move::coinEquipped:
    case Move::cardMovedFromLaneToSlot:
    case Move::cardMovedFromSlotToSlot:
      MoveToSlot(card, slot);
      break;
  }
  return IsHeroDead();
}

void DeathWarningReplay::MoveToLane(const Ref<Card>& card, const Ref<LaneController>& lane) {
  // A thrown coin costs an action; any other move between lanes costs none and only updates the
  // board.
  if (Board().IsCoinThrown(card, lane)) return ThrowCoin(card, lane->TopCard());
  AddToLane(card, lane);
  WhenMoved(card, {WhenMovedIncreaseValue, WhenMovedDecreaseValue, WhenMovedDealDamageToHero,
                   WhenMovedLoseCardAction});
  UpdateBoard();
}

void DeathWarningReplay::ThrowCoin(const Ref<Card>& coin, const Ref<Card>& monster) {
  Rest(ItemName::Ring);
  TakeAway(coin);
  // Lane and excess are read before the blow: a monster that dies loses its lane, and its value
  // sinks.
  const Ref<LaneController> lane = monster->currentLane;
  const int excess =
      Board().GetDamageAfterModificationsAgainstTargetCard(coin->value, monster, true) - monster->value;
  GainGold(coin->value);
  Strike(monster, coin->value);
  // Damage of 7 against a value of 4 leaves 3 for each of the neighbours.
  if (excess >= 1) StrikeAll(Items().GetAttackableTopCardsInAdjacentLanes(lane).Where(IsRevealed), excess);
  Leave(coin);
  SpendCardAction();
}

void DeathWarningReplay::MoveToSlot(const Ref<Card>& card, const Ref<PlayerCardSlot>& slot) {
  if (const Ref<Card> held = slot->currentCard) {  // only the hammer makes room
    Rest(ItemName::Blacksmithhammer);
    RaiseValue(held, AmountOf(ItemName::Blacksmithhammer));
    // With no open lane the old card is lost.
    if (!SlipIntoAnyLane(held)) Leave(held);
  }
  Equip(card, slot, true);
}

void DeathWarningReplay::AttackWith(const Ref<Card>& weapon, const Ref<Card>& target) {
  // The Scabbard saves only a weapon that is stronger than its target; with equal values it is
  // used up. `Strike` can still read the value of a weapon that has left.
  if (!CanUseItem(ItemName::Scabbard) || weapon->value <= target->value) Leave(weapon);
  Strike(target, weapon->value, weapon);
  SpendCardAction();
}

void DeathWarningReplay::Sell(const Ref<Card>& card) {
  const CardClass sold = card->cardClass;
  // Read first, since the card is out of this lane by the time the Lookinglass lights it up.
  const Ref<LaneController> lane = card->currentLane;
  if (sold == CardClass::monster) {  // behind the Mask; its own lane is as full as it was
    if (const Ref<LaneController> open = dice.Pick(OpenLanes()))
      SlipUnder(card, open);
    else
      Leave(card);
    Rest(ItemName::Mask);
  } else if (sold == CardClass::spell) {
    // `SpendCardAction` below takes one back: with 1 action left, the sale ends at 2.
    Board().currentCardActions += 2;
  } else if (sold != CardClass::chest && sold != CardClass::treasure) {
    // Coins, currency and cards with `CardCanNotBeSold` bring no gold, yet the Voucher and the
    // Cursedcoin act for them too.
    const bool isPaid =
        sold != CardClass::coin && sold != CardClass::currency && !card->HasSticker(CardCanNotBeSold);
    if (isPaid) GainGold(card->value);
    if (CanUseItem(ItemName::Voucher)) {
      Rest(ItemName::Voucher);
      HealHero(AmountOf(ItemName::Voucher));
    }
    if (CanUseItem(ItemName::Cursedcoin))
      if (const Ref<Card> target = Items().GetCursedCoinTarget()) {
        Rest(ItemName::Cursedcoin);
        Strike(target, AmountOf(ItemName::Cursedcoin));
      }
  }
  LightUp(lane, ItemName::Lookinglass);
  if (sold != CardClass::monster) Leave(card);
  SpendCardAction();
}

// ---------------------------------------------------------------- what follows

void DeathWarningReplay::SpendCardAction() {
  int& actions = Board().currentCardActions;
  actions = std::max(0, actions - 1);
  Cards cards = Spells().GetAllLaneCards();
  cards.AddAll(Spells().GetAllPlayerSlotCards());
  for (const Ref<Card>& boss : cards) {
    for (const Held<StickerData>& sticker : boss->CountCardAction()) {  // Hoerni makes all stronger
      // A hidden card has counted the action all the same; it only makes nobody stronger.
      if (boss->isHidden) continue;
      boss->value += sticker->valueChangeAmount;
      for (const Ref<Card>& monster : Spells().GetAllRevealedLaneCards())
        if (monster != boss && monster->isMonsterCard() && !monster->isBoss())
          monster->value += sticker->valueChangeAmount;
    }
  }
  Cards& damaged = Board().monstersDamagedThisActionAmount;
  // `Wound` lists a monster only once, so 2 means two different monsters hurt since the last
  // clearing.
  if (HasItem(ItemName::Stringofears) && damaged.Count() >= 2)
    Strike(Items().GetStringOfEarsTarget(), AmountOf(ItemName::Stringofears));
  // After the strike, which puts its own target on the list: the next action must not start with
  // it.
  damaged.Clear();
  UpdateBoard();
}

void DeathWarningReplay::UpdateBoard() {
  Game().currentlyDraggedCard = nullptr;
  if (IsHeroDead()) return;
  if (Game().GameIsWon()) return StrikeAtEndOfDeck();
  // An empty board gets new cards though the turn has actions left. The deal that ends a turn
  // comes below.
  if (!Board().IsTurnOver() && Board().IsBoardEmpty()) Deal();
  // Asked again, because the deal above may have killed the hero.
  if (!Board().IsTurnOver() || IsHeroDead()) return;
  Deal();
  Board().currentCardActions = Board().maxCardActions;
  // Cards that come are only counted here and not laid down, so the lanes may look emptier than
  // they would be. A win is therefore believed only if none have come.
  if (!hasNewCards && !IsHeroDead() && Game().GameIsWon()) StrikeAtEndOfDeck();
}

void DeathWarningReplay::StrikeAtEndOfDeck() {
  // The carried monster attacks once more, so even a won game can be deadly.
  const Ref<Card> carried = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (carried && carried->isMonsterCard()) AutoAttack(carried);
}

// ---------------------------------------------------------------- the next cards

void DeathWarningReplay::Deal() {
  BoardController& board = Board();
  // Before the Pike and the pushes, which treat a hidden card differently from one that can be
  // struck.
  TurnUp();
  // Asked before anything strikes: a slime that dies on the way puts its pieces into the deck,
  // which would then seem to have had a card for this deal.
  const bool isCardComing = !board.deck.IsEmpty();
  hasNewCards = hasNewCards || isCardComing;
  if (HasItem(ItemName::Pike))
    Strike(dice.Pick(Spells().GetAllLaneCards().Where(CanBeStruck)), AmountOf(ItemName::Pike));
  for (const Ref<LaneController>& lane : board.lanes) {
    if (!isCardComing && !board.deck.IsEmpty()) break;  // a slime has died
    if (isCardComing && Lesson().DealsIntoEmptyLanesOnly() && !lane->currentLaneCards.IsEmpty()) continue;
    // The push goes first, while the lane still has its old number of places. With no card coming,
    // the offset stops at `capacity - 1`.
    Push(lane, isCardComing);
    // One place less: the card that has come takes it, or the lane closes.
    if (isCardComing || lane->blockedSlotsOffset < LaneController::capacity - 1) ++lane->blockedSlotsOffset;
  }
  // Goes through a copy of each lane, since a moved card may die and leave it.
  // `WhenMovedLoseCardAction` isn't played here, unlike in a move from lane to lane.
  for (const Ref<LaneController>& lane : board.lanes)
    for (const Ref<Card>& card : Cards(lane->currentLaneCards))
      WhenMoved(card, {WhenMovedIncreaseValue, WhenMovedDecreaseValue, WhenMovedDealDamageToHero});
  OnDraw();
}

void DeathWarningReplay::DealAgain(const Cards& cards) {
  Deal();
  hasNewCards = false;
  // The cards given are all that is left to come, so neither the deck nor the deal just played may
  // count as new cards.
  Board().deck.Clear();
  List<Ref<LaneController>> lanes = Board().lanes;
  for (const Ref<Card>& card : cards) {
    // Takes the lane out of the copied list, so no two cards get the same one. There must not be
    // more cards than lanes.
    const Ref<LaneController> lane = dice.Take(lanes);
    --lane->blockedSlotsOffset;  // it fills the place itself
    card->isDead = false;
    SlipUnder(card, lane);
  }
}

void DeathWarningReplay::Push(const Ref<LaneController>& lane, bool isCardComing) {
  const Ref<Card> top = lane->TopCard();
  if (IsHeroDead() || Lesson().IsHeroSafe() || !lane->CheckIfCardWillBePushed(top)) return;
  if (!top->isMonsterCard() || top->isHidden) return Leave(top);
  AutoAttack(top);
  // The top card is read anew, since the attack may have moved the monster or killed it.
  if (lane->MustReturnSurvivor(isCardComing)) ReturnToDeck(lane->TopCard());
}

void DeathWarningReplay::OnDraw() {
  // Before the blows below, so that items which wake at the draw can already answer them.
  Items().itemsOnCooldown = Items().itemsOnCooldown.Where(InventoryController::SleepsOnAtDraw);
  const Ref<Card> kept = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (HasItem(ItemName::Bait) && kept && kept->isMonsterCard()) Strike(kept, AmountOf(ItemName::Bait));

  using Stickers = StickerAbilityController;
  for (const Ref<Card>& card : Spells().GetAllRevealedLaneCards()) {
    const int draws = card->stickers.CountOf([](const Ref<StickerController>& sticker) {
      return Stickers::ActsAt(Stickers::Moment::Draw, sticker->stickerData->stickerName);
    });
    for (int i = 0; i < draws; ++i) {  // each wakes all that the card can do
      if (IsInPlay(card) && card->HasSticker(rage)) Rage(card);
      if (!IsInPlay(card) || !card->HasSticker(bat)) continue;
      const Held<StickerData> bite = card->FirstSticker(bat);
      const Cards bitten = Spells().GetAllRevealedLaneCards().Where(
          [&](const Ref<Card>& other) { return other->isMonsterCard() && other != card; });
      StrikeAll(bitten, bite->requiredAmount);
      // The bitten are counted before the blows, so those that died count too: three of them at a
      // `valueChangeAmount` of 2 add 6.
      if (IsInPlay(card)) RaiseValue(card, bitten.Count() * bite->valueChangeAmount);
    }
  }
}
