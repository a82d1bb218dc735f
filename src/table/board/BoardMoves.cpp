/*
 * Carries out the move of a dragged card, or only reports what it would be. CoMoveCard picks one
 * of six coroutines by where the card comes from and where it was dropped; each looks for reasons
 * to refuse first and then answers through the callback, with an empty status for a refusal. In
 * earnest the answer normally comes after the work, so the caller hears of it once the board has
 * settled. Blows go on to the fighting coroutines, and spells take the callback with them into the
 * cast. Both shop moves end in CoSell.
 */
#include "platform/base/Chance.h"
#include "platform/scenes/MovieClip.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/LessonRules.h"
#include "table/board/ShopController.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"
#include "table/spells/StickerAbilityController.h"

// In check mode (`isDeathWarningCheck`) a move reports what it would do and changes nothing: not a card, an
// item or a counter. Its callback comes before its first wait. Of a lesson it asks only `Allows`.

namespace {

using Status = CardActionStatus;
using Type = CardActionStatus::CardActionType;

Status Done(Ref<Card> dragged, Type type, bool hasTriggeredCardAction, Ref<Card> target = {}) {
  // Success is fixed here, so whatever passes through Done is a move that was accepted; a refusal
  // is a bare `{}`.
  Status status(true, hasTriggeredCardAction);
  status.draggedCard = std::move(dragged);
  status.cardActionType = type;
  status.targetCard = std::move(target);
  return status;
}

// Some lane cards keep the slot below them shut.
bool IsSlotBlocked(const Ref<Card>& dragged, const Ref<PlayerCardSlot>& slot) {
  if (slot->playerCardSlotType == SlotType::hero) return false;
  // The slot type doubles as the index of the lane above it, so the slots must be numbered like
  // the lanes. The hero's slot is let off before that.
  const Ref<LaneController> above = Board().lanes[int(slot->playerCardSlotType)];
  return Board().GetAllCardsWithActiveStickers().Any([&](const Ref<Card>& card) {
    // A dragged card that has the sticker itself doesn't shut the slot against its own arrival.
    return card != dragged && card->currentLane == above &&
           card->HasSticker(StickerName::EquipBlockInSlotBelow);
  });
}

// What equipping a card counts as.
Status Equipped(const Ref<Card>& card, Type plain, bool isDrinkable) {
  // A potion counts as drunk only where the caller says it can be; otherwise it is a plain move
  // that triggers no card action. Coins and currency trigger one in either case.
  if (card->cardClass == CardClass::potion && isDrinkable) return Done(card, Type::potionEquipped, true);
  if (card->cardClass == CardClass::coin || card->cardClass == CardClass::currency)
    return Done(card, Type::coinEquipped, true);
  return Done(card, plain, false);
}

// A cast belongs to the spells: it goes on without the move that began it.
Co CoCast(Co cast) {
  Spells().cast = Start(GameController::Instance->cardAbilityController, std::move(cast));
  co_await Spells().cast;
}

bool IsBlockingClass(const Ref<Card>& card) {
  return card->isMonsterCard() || card->cardClass == CardClass::shield;
}

}  // namespace

// ---------------------------------------------------------------- which move it is

void BoardController::SetDragTarget(const DropTarget& target) {
  // All three are written together, so setting one target clears the others.
  currentLaneDragTarget = target.lane;
  currentPlayerSlotDragTarget = target.slot;
  shopDragTarget = target.shop;
}

// Several fingers can point at several places: then a lane's card goes to a lane, the hero's to a slot.
DropTarget BoardController::DragTargetOf(const Ref<Card>& card) const {
  const bool isFromLane = card->cardSlotType == Card::CardSlotType::laneCard;
  // With both a lane and a slot pointed at, a card from a lane takes the lane and a held card
  // takes the slot. The shop is left for when neither is set.
  if (currentLaneDragTarget && (isFromLane || !currentPlayerSlotDragTarget))
    return {.lane = currentLaneDragTarget};
  if (currentPlayerSlotDragTarget) return {.slot = currentPlayerSlotDragTarget};
  return {.shop = shopDragTarget};
}

// This is no coroutine itself: it hands back the one it picked, for the caller to wait on.
Co BoardController::CoMoveCard(ReturnCardActionStatus callback, Ref<Card> card, const DropTarget& to,
                               bool isCheck) {
  const bool isFromLane = card->cardSlotType == Card::CardSlotType::laneCard;
  if (to.lane)
    return isFromLane ? CoMoveCardFromLaneToLane(callback, card, to.lane, isCheck)
                      : CoMoveCardFromPlayerSlotToLane(callback, card, to.lane, isCheck);
  if (to.slot)
    return isFromLane ? CoMoveCardFromLaneToPlayerSlot(callback, card, to.slot, isCheck)
                      : CoMoveCardFromPlayerSlotToPlayerSlot(callback, card, to.slot, isCheck);
  // The shop field is never looked at. A target without a lane and a slot is taken as a sale, so
  // don't pass an empty one for "nowhere".
  return isFromLane ? CoMoveCardFromLaneToShop(callback, card, isCheck)
                    : CoMoveCardFromPlayerSlotToShop(callback, card, isCheck);
}

// ---------------------------------------------------------------- lane to lane

bool BoardController::IsCoinThrown(Ref<Card> card, Ref<LaneController> target) const {
  const Ref<Card> top = target->TopCard();
  return top && top->isMonsterCard() && card->cardClass == CardClass::coin && CanUseItem(ItemName::Ring);
}

Co BoardController::CoMoveCardFromLaneToLane(ReturnCardActionStatus callback, Ref<Card> card,
                                             Ref<LaneController> target, bool isDeathWarningCheck) {
  const Ref<Card> top = target->TopCard();
  // A card dropped on its own lane is refused here, so putting it back costs nothing.
  if (card->currentLane == target || card->HasSticker(StickerName::CardCanNotBeMoved) ||
      (top && top->HasSticker(StickerName::CardCanNotBeMovedOntoThisCard))) {
    callback({});
    co_return;
  }
  const bool isOntoMonster = top && top->isMonsterCard();
  const bool isRingMove = IsCoinThrown(card, target);
  const bool isGlovesMove = isOntoMonster && !isRingMove && CanUseItem(ItemName::Gloves);
  // A monster on top needs the Ring or the Gloves. The lane needs room as well, unless it is empty
  // or the coin is thrown, since a thrown coin isn't laid into it.
  if ((isOntoMonster && !isRingMove && !isGlovesMove) || !(!top || isRingMove || target->HasSpaceForCard())) {
    callback({});
    co_return;
  }

  const Status status = Done(card, Type::cardMoveFromLaneToLane, true);
  if (isDeathWarningCheck) {
    callback(status);
    co_return;
  }
  Lesson().OnMove(status);
  // The count goes up only for a move by Gloves and only in earnest, because a check has already
  // left above. The second use rests them.
  if (isGlovesMove && ++Items().glovesUsedCount >= 2) RestItem(ItemName::Gloves);
  // The card leaves its old lane before it joins the new one, so that it is never listed in both.
  card->currentLane->RemoveCardFromLane(card);
  if (isRingMove)
    co_await Items().CoCursedRing(top, card);
  else
    co_await target->CoAddCardToLane(card, isGlovesMove);

  using enum StickerData::StickerName;
  // These stickers answer once the card has arrived, and the board is brought up to date after
  // them, since they can change values or the hero's health.
  co_await Stickers().CoWhenMoved(card, {WhenMovedIncreaseValue, WhenMovedDecreaseValue,
                                         WhenMovedDealDamageToHero, WhenMovedLoseCardAction});
  co_await CoUpdateBoardStatus();
  callback(status);
}

// ---------------------------------------------------------------- a monster meets the hero or what he holds

// Nothing when the slot's card is no match for a monster.
CardActionStatus BoardController::AttackOn(Ref<Card> monster, Ref<PlayerCardSlot> slot) const {
  // Only an attack on a block names its target. For the hero it stays empty, and CoAttack strikes
  // heroCard instead.
  const Ref<Card> defender = slot->currentCard;
  if (defender && defender->cardClass == CardClass::hero)
    return Done(monster, Type::monsterAttacksPlayer, true);
  if (defender && IsBlockingClass(defender)) return Done(monster, Type::monsterAttacksShield, true, defender);
  return {};
}

Co BoardController::CoAttack(CardActionStatus attack) {
  // The lesson hears of the attack before the blow. Both attacks are made as the player's own
  // move, not as an auto attack, so Blindingpowder doesn't weaken them.
  Lesson().OnMove(attack);
  if (attack.cardActionType == Type::monsterAttacksPlayer)
    co_await CoMonsterAttacksHero(heroCard, attack.draggedCard, false);
  else
    co_await CoMonsterAttacksShield(attack.targetCard, attack.draggedCard, false);
  // A guarded boss may neither fall nor flee: it goes back to where it lay.
  const Ref<Card> monster = attack.draggedCard;
  // The fight may have removed the monster, so it must be known to be in play before its slot is
  // read.
  const Ref<PlayerCardSlot> slot = IsInPlay(monster) ? monster->currentPlayerCardSlot : nullptr;
  if (slot && monster->object->Parent() != slot->cardSlot)
    co_await CoLayBack(monster);
  else if (IsInPlay(monster) && monster->object->Parent() == Game().dragAnchor)
    monster->cardUI->ToggleDrag(false);  // it still leans from the drag
  co_await CoPerfomCardAction();
}

// ---------------------------------------------------------------- lane to slot

Co BoardController::CoMoveCardFromLaneToPlayerSlot(ReturnCardActionStatus callback, Ref<Card> card,
                                                   Ref<PlayerCardSlot> slot, bool isDeathWarningCheck) {
  const Ref<Card> held = slot->currentCard;
  const bool isBackpack = slot->playerCardSlotType == SlotType::backpack;
  // A shut slot refuses a card only while it is empty. What is already in it can still be attacked
  // by a monster.
  bool isRefused =
      card->HasSticker(StickerName::CardCanNotBeEquipped) || (!held && IsSlotBlocked(card, slot));
  // Two item cards can meet in the backpack only with the Blacksmithhammer. Without it a full
  // backpack refuses everything, a monster too, so what lies in there can't be attacked by
  // dropping one on it.
  const bool isHammered = isBackpack && held && CanUseItem(ItemName::Blacksmithhammer) &&
                          held->IsItemCard() && card->IsItemCard();
  if (isBackpack && held && !isHammered) isRefused = true;
  const bool isFree = !held || isHammered;

  if (card->cardClass == CardClass::obstacle && !isRefused) {
    if (!held || held->cardClass != CardClass::hero) {
      callback({});
      co_return;
    }
    // A check skips the flight to the box, because it must answer before any wait. The sale below
    // gets the same flag and answers at once.
    if (!isDeathWarningCheck) {  // a crate dropped on the hero is sold
      const Vector3 box = Game().shopController->shopBoxClip->object->Position() - Vector3(0, 0.5f);
      TweenPosition(card->object, box, 0.4f)->SetEase(Ease::InOutSine);
      co_await Seconds(0.5f);
    }
    co_await CoMoveCardFromLaneToShop(callback, card, isDeathWarningCheck);
    co_return;
  }

  if (card->isMonsterCard() && !isRefused && held) {
    // The status is passed on even when it is empty: a monster dropped on a held sword, for
    // example, is refused this way.
    const Status attack = AttackOn(card, slot);
    if (attack.wasSuccessful && !isDeathWarningCheck) co_await CoAttack(attack);
    callback(attack);
    co_return;
  }

  using enum CardData::CardClass;
  // Monsters are not on this list. They get into a slot only by Bait, and then only into an empty
  // backpack.
  static const List<CardClass> equippable{sword, shield, potion, coin, spell, chest, currency};
  const bool isBaited = card->isMonsterCard() && isBackpack && !held && HasItem(ItemName::Bait);
  if (isRefused || !isFree || !(isBaited || equippable.Contains(card->cardClass))) {
    callback({});
    co_return;
  }
  // A baited monster counts as a card action. A potion put into the backpack doesn't, since it
  // isn't drunk there.
  const Status status = isBaited ? Done(card, Type::cardMovedFromLaneToSlot, true)
                                 : Equipped(card, Type::cardMovedFromLaneToSlot, !isBackpack);
  if (!isDeathWarningCheck) {
    // The hammer has to work first, while the slot still holds the old item; only then does the
    // new card move in.
    if (isHammered) co_await Items().CoBlacksmithhammer(slot);
    card->cardUI->ToggleDrag(false);
    co_await slot->CoEquipCard(card, true);
  }
  callback(status);
}

// ---------------------------------------------------------------- slot to slot

Co BoardController::CoMoveCardFromPlayerSlotToPlayerSlot(ReturnCardActionStatus callback, Ref<Card> card,
                                                         Ref<PlayerCardSlot> slot, bool isDeathWarningCheck) {
  const Ref<Card> held = slot->currentCard;
  const bool isIntoBackpack = slot->playerCardSlotType == SlotType::backpack;
  // Unlike a card from a lane, a held card is refused by a shut slot even if there is something in
  // it.
  if (held == card || card->HasSticker(StickerName::CardCanNotBeEquipped) || IsSlotBlocked(card, slot)) {
    callback({});
    co_return;
  }
  bool isHammered = false;
  if (held) {
    if (card->isMonsterCard()) {
      const Status attack = AttackOn(card, slot);
      if (attack.wasSuccessful && !isDeathWarningCheck) co_await CoAttack(attack);
      callback(attack);
      co_return;
    }
    // A spell dropped on another held card is cast, and the cast answers the callback itself. On
    // an empty slot it is moved like other cards, by the rules below.
    if (card->cardClass == CardClass::spell) {
      co_await CoCast(Spells().CoMoveSpellFromCardSlotToCardSlot(callback, card, slot, isDeathWarningCheck));
      co_return;
    }
    // Both items are needed here: the Bottomlessbag to get a held card into the backpack, the
    // hammer because the place is taken.
    isHammered = isIntoBackpack && card->IsItemCard() && held->IsItemCard() &&
                 CanUseItem(ItemName::Bottomlessbag) && CanUseItem(ItemName::Blacksmithhammer);
    if (!isHammered) {
      callback({});
      co_return;
    }
    if (!isDeathWarningCheck) co_await Items().CoBlacksmithhammer(slot);
  }

  const Ref<PlayerCardSlot> from = card->currentPlayerCardSlot;
  const bool isOutOfBackpack = from && from->playerCardSlotType == SlotType::backpack;
  // Taking a card out of the backpack is free and putting one in needs the Bottomlessbag. From
  // hand to hand is neither, so it is refused.
  const bool mayMove = isOutOfBackpack || (isIntoBackpack && HasItem(ItemName::Bottomlessbag));
  if (card->cardClass == CardClass::chest || card->isMonsterCard() || !mayMove) {
    callback({});
    co_return;
  }
  const Status status = Equipped(card, Type::cardMovedFromSlotToSlot, true);
  if (!isDeathWarningCheck) co_await slot->CoEquipCard(card, true);
  callback(status);
}

// ---------------------------------------------------------------- slot to lane

Co BoardController::CoMoveCardFromPlayerSlotToLane(ReturnCardActionStatus callback, Ref<Card> card,
                                                   Ref<LaneController> target, bool isDeathWarningCheck) {
  const Ref<Card> top = target->TopCard();
  const bool isWeapon =
      card->cardClass == CardClass::sword || (IsBlockingClass(card) && HasItem(ItemName::Spikes));
  // A card in the backpack can't be used on a lane. It has to be taken into a hand first.
  const bool isFromBackpack =
      card->currentPlayerCardSlot && card->currentPlayerCardSlot->playerCardSlotType == SlotType::backpack;
  // While some card has an active barde sticker, weapons can strike only cards with that sticker.
  // Spells are no weapons and get past this.
  const bool isHeldOffByBard =
      isWeapon && top && !top->HasSticker(StickerName::barde) && AnyActiveSticker(StickerName::barde);
  if (isFromBackpack || isHeldOffByBard) {
    callback({});
    co_return;
  }
  // Spells leave before the tests on the top card, so one may also be aimed at an empty lane;
  // whether it works is up to the cast.
  if (card->cardClass == CardClass::spell) {
    co_await CoCast(Spells().CoMoveSpellFromCardSlotToLane(callback, card, target, isDeathWarningCheck));
    co_return;
  }
  const Status status = Done(card, Type::CardAttacksCard, true, top);
  if (!isWeapon || !top || !top->isAttackable || !Lesson().Allows(status)) {
    callback({});
    co_return;
  }
  if (!isDeathWarningCheck) {
    Lesson().OnMove(status);
    // The attack counts its own card action at its end, so none is added here.
    co_await CoCardAttacksOtherCard(card, top);
  }
  callback(status);
}

// ---------------------------------------------------------------- selling

Co BoardController::CoMoveCardFromLaneToShop(ReturnCardActionStatus callback, Ref<Card> card,
                                             bool isDeathWarningCheck) {
  const Status status = Done(card, Type::cardSold, true);
  if ((card->isMonsterCard() && !CanUseItem(ItemName::Mask)) || !Lesson().Allows(status)) {
    callback({});
    co_return;
  }
  // The lane is handed over separately, because the card itself may have left it by the time the
  // Lookinglass asks.
  if (!isDeathWarningCheck) co_await CoSell(card, card->currentLane);
  callback(status);
}

Co BoardController::CoMoveCardFromPlayerSlotToShop(ReturnCardActionStatus callback, Ref<Card> card,
                                                   bool isDeathWarningCheck) {
  const Ref<PlayerCardSlot> slot = card->currentPlayerCardSlot;
  // Of the held cards only one in the backpack can be sold; one in a hand has to be used.
  if (!slot || slot->playerCardSlotType != SlotType::backpack ||
      (card->isMonsterCard() && !CanUseItem(ItemName::Mask))) {
    callback({});
    co_return;
  }
  const Status status = Done(card, Type::cardSold, true);
  if (!isDeathWarningCheck) co_await CoSell(card, {});
  callback(status);
}

Co BoardController::CoSell(Ref<Card> card, Ref<LaneController> lane) {
  // Kept aside because the card is removed before the shop box is told what it eats.
  const CardClass soldClass = card->cardClass;
  bool isKept = false;
  if (soldClass == CardClass::monster) {
    co_await CoSendMonsterBehindMask(card);
    // The monster was moved or removed already, so the removal below must pass it by. It brings no
    // gold and isn't recorded as a sale.
    isKept = true;
  } else if (soldClass == CardClass::spell) {
    currentCardActions += 2;  // the sale itself takes one
    ShowNewActions(1);
    Bounce(heroCard);
    RecordSale(card);
  } else if (soldClass != CardClass::hero && soldClass != CardClass::chest &&
             soldClass != CardClass::treasure) {
    // Coins and currency are recorded but bring no gold, and the Voucher and the Cursedcoin still
    // answer to them. A hero, chest or treasure skips all this and is simply removed.
    const bool isPaid = soldClass != CardClass::coin && soldClass != CardClass::currency;
    // The sticker doesn't prevent the sale; it only makes the card worth nothing.
    const int gold = card->HasSticker(StickerName::CardCanNotBeSold) ? 0 : card->value;
    RecordSale(card);
    if (isPaid) co_await Game().CoCoinCollectAnimation(heroCard, gold, false);
    if (CanUseItem(ItemName::Voucher)) co_await Items().CoVoucher();
    if (CanUseItem(ItemName::Cursedcoin)) co_await Items().CoCursedCoin();
  }
  if (lane && CanUseItem(ItemName::Lookinglass)) co_await Items().CoLookinglass(lane);
  // The waits above may have cost the card its place on the table, so it is tested again.
  if (!isKept && card) co_await card->CoRemoveCard(false, false, false);
  Hud().UpdateUI();
  // The box eats on its own time, while the card action goes ahead without waiting for it.
  Start(GameController::Instance->uiController, Hud().CoPlayShopBoxEat(soldClass));
  co_await CoPerfomCardAction();
}

void BoardController::RecordSale(Ref<Card> card) {
  // The card's data is stored, not the card, which is about to be removed.
  cardsSold.Add(card->GetCardData());
  ++Game().cardsSold;
}

// With the Mask a monster is "sold" to the far end of some lane.
Co BoardController::CoSendMonsterBehindMask(Ref<Card> monster) {
  // The lanes are judged while the monster is still in its own, so a lane that is full only
  // because of it isn't open to it.
  const List<Ref<LaneController>> open = lanes.Where([](const Ref<LaneController>& lane) {
    return lane->currentLaneCards.IsEmpty() || lane->HasSpaceForCard();
  });
  if (monster->currentLane) monster->currentLane->RemoveCardFromLane(monster);
  if (monster->currentPlayerCardSlot) monster->currentPlayerCardSlot->currentCard = nullptr;
  // With no open lane the monster falls instead. The Mask rests in either case.
  if (open.IsEmpty()) {
    co_await monster->CoRemoveCard(true, false, false);
  } else {
    SlipUnder(ListExtensions::GetRandom(open), monster);
    monster->cardUI->ToggleDrag(false);
  }
  RestItem(ItemName::Mask);
}

Co BoardController::CoSellBackpackCard(std::function<void(bool)> needToCheckForPlayerDead) {
  const Ref<Card> card = GetPlayerCardSlot(SlotType::backpack)->currentCard;
  // Remembered before the fight, since the monster may be gone when the callback is told about it.
  const bool isMonster = card && card->isMonsterCard();
  if (isMonster) {
    // A monster in the backpack isn't sold: it strikes as in an auto attack, at the stronger block
    // if there is one.
    co_await CoMonsterAutoAttack(card);
  } else if (card && card->IsItemCard() && card->cardClass != CardClass::coin) {
    const int gold = card->HasSticker(StickerName::CardCanNotBeSold) ? 0 : card->value;
    card->cardUI->ToggleConsumed(true);  // nothing is left of its value
    co_await Game().CoCoinCollectAnimation(card, gold, true);
  }
  // Called in every case, even for an empty backpack. It gets true only after a monster's attack,
  // the one case here in which the hero may have been hurt.
  needToCheckForPlayerDead(isMonster);
  co_await NextFrame();
}
