/*
 * Puts a card into one of the hero's slots and plays out what follows. `CoEquipCard` is the main
 * path: it frees the old place, lets the card fly in, runs stickers and items, then drinks a
 * potion, collects a coin or leaves the card lying, and at last hands over to the board.
 * `RestoreCardToSlot` makes the same links at once and without consequences. The pointer handlers
 * only tell the board which slot is the drop target.
 */
#include "table/board/PlayerCardSlot.h"

#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/device/Device.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "playerdata/GameState.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/ShopController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/StickerAbilityController.h"

DESCRIBE(PlayerCardSlot)

namespace {

// Heroes have sounds of their own for their own weapons; one without such a sound is silent.
SoundName EquipSound(const Card& card, bool isBackpack) {
  if (isBackpack) return SoundName::Backpack;
  // The hero's own sound is found by name: a sword whose type name contains "Sword" gets the
  // hero's name plus "SwordEquip", and other swords share a common sound. Shields work the same
  // way.
  const std::string hero = NameOf(CurrentGame().heroData->heroName), type = NameOf(card.cardType);
  const auto isNamed = [&](const char* part) { return type.find(part) != std::string::npos; };
  switch (card.cardClass) {
    case CardClass::spell:
      return SoundName::EquipSpellCardInHandSlot;
    case CardClass::shield:
      return isNamed("Shield") ? EnumExtensions::ToEnum<SoundName>(hero + "ShieldEquip")
                               : SoundName::EquipShieldCardInHandSlot;
    case CardClass::sword:
      return isNamed("Sword") ? EnumExtensions::ToEnum<SoundName>(hero + "SwordEquip")
                              : SoundName::EquipSwordCardInHandSlot;
    default:
      return SoundName::EquipCardInHandSlot;
  }
}

}  // namespace

// The slot, the card's `currentPlayerCardSlot` and its `cardSlotType` must agree, and
// `currentLane` must be empty, or the card would count as lying in two places.
void PlayerCardSlot::RestoreCardToSlot(Ref<Card> card) {
  currentCard = card;
  card->object->SetParent(cardSlot);
  card->object->SetPosition(cardSlot->Position());
  card->object->SetLocalScale(1);
  card->cardSlotType = Card::CardSlotType::playerSlotCard;
  card->currentPlayerCardSlot = this;
  card->currentLane = nullptr;
}

Co PlayerCardSlot::CoAddCardToSlot(Ref<Card> card) {
  // The slot is taken from the start of the flight, while the card's own links change only when it
  // has landed.
  currentCard = card;
  TweenOnto(card->object, cardSlot, 0.2f)->SetEase(Ease::InSine);
  co_await Seconds(0.2f);
  card->cardUI->LieIn(cardSlot);
  card->object->SetLocalScale(1);
  card->currentPlayerCardSlot = this;
  card->cardSlotType = Card::CardSlotType::playerSlotCard;
  card->currentLane = nullptr;
  if (card->isMonsterCard() && IsHand()) Achieve(Achievement::achievement24);
  co_await NextFrame();
}

Co PlayerCardSlot::CoEquipCard(Ref<Card> card, bool shouldPerformCardAction) {
  const bool isBackpack = playerCardSlotType == SlotType::backpack;
  // Must be read before the old slot is emptied below: for a card used again where it lies, that
  // is this very slot, and it would then look newly taken.
  const bool isTaken = currentCard != card;  // or it lies here, and is only used again
  card->cardUI->ToggleDrag(false);
  if (card->currentLane) card->currentLane->RemoveCardFromLane(card);
  // Has to come before `CoAddCardToSlot`, or a card that already lies here would be wiped from its
  // slot again.
  if (card->currentPlayerCardSlot) card->currentPlayerCardSlot->currentCard = nullptr;
  co_await CoAddCardToSlot(card);
  PlaySound(EquipSound(*card, isBackpack));

  using enum StickerData::StickerName;
  // Stickers that raise the value or cost something act before the items, the one that lowers it
  // after them. A card that is only used again triggers none of these.
  if (isTaken)
    co_await Stickers().CoWhenMoved(
        card, {WhenMovedDealDamageToHero, WhenMovedIncreaseValue, WhenMovedLoseCardAction});
  if (IsHand() && CanUseItem(ItemName::Belt)) co_await Items().CoBelt();
  if (isTaken) {
    if (CanUseItem(ItemName::Smokebomb)) co_await Items().CoSmokebomb(this);
    co_await Stickers().CoWhenMoved(card, {WhenMovedDecreaseValue});
  }
  // Stickers and items may have finished the card. Then neither its class effect nor its curse
  // follows, but the board still gets its update if this was a card action.
  if (!IsInPlay(card)) {
    co_await Seconds(1);
    if (shouldPerformCardAction) co_await Board().CoUpdateBoardStatus();
    co_return;
  }

  const bool isPotion = card->cardClass == CardClass::potion, isCoin = card->cardClass == CardClass::coin;
  // A coin is spent in any slot, a potion only in a hand: in the backpack it is kept for later.
  // `isConsumed` stops a card from paying out twice.
  const bool isUsedUp = !card->isConsumed && (isCoin || (isPotion && IsHand()));
  if (isUsedUp && isPotion) {
    co_await CoDrinkPotion(card);
  } else if (isUsedUp) {
    co_await CoCollectCoin(card);
  } else {
    if (card->cardClass == CardClass::sword && !isBackpack && HasItem(ItemName::Anvil))
      co_await Items().CoAnvil(card);
    // A shield stays where it was raised.
    card->isDraggable = card->cardClass != CardClass::shield || isBackpack ||
                        HasItem(ItemName::Bottomlessbag) || HasItem(ItemName::Spikes);
  }
  // Comes before the card is consumed, while its sticker and value can still be read; so a cursed
  // potion heals first and hurts afterwards.
  if (isTaken) co_await CoCurse(card);
  // A card that is used up takes the flag along to the board; for one that stays, the update is
  // asked for here.
  if (isUsedUp)
    co_await Board().CoConsumeCard(card, shouldPerformCardAction);
  else if (shouldPerformCardAction)
    co_await Board().CoUpdateBoardStatus();
}

Co PlayerCardSlot::CoDrinkPotion(Ref<Card> potion) {
  co_await Seconds(0.2f);
  const Ref<Card> hero = Board().heroCard;
  Board().HealHeroWithOverhealReturn(potion->value, false);
  Bounce(potion);
  Bounce(hero);
  ShowHeal(hero, potion->value);
  Device::Vibrate(Device::Haptic::Heavy);
  PlaySound(SoundName::PotionDrink);
  // Started but not awaited, so the potion can be consumed while the Flask is still at work.
  if (HasItem(ItemName::Flask)) Items().StartStrike(Items().CoFlask());
}

Co PlayerCardSlot::CoCollectCoin(Ref<Card> coin) {
  co_await Seconds(0.2f);
  // The coin's value is paid before the items answer, Goblet first and then Piggybank, each
  // awaited in turn.
  co_await Game().CoCoinCollectAnimation(coin, coin->value, false);
  co_await Seconds(0.4f);
  if (HasItem(ItemName::Goblet)) co_await Items().CoGoblet();
  if (CanUseItem(ItemName::Piggybank)) co_await Items().CoPiggybank(coin);
}

// A cursed card hurts the hero who takes it.
Co PlayerCardSlot::CoCurse(Ref<Card> card) {
  if (card->HasSticker(StickerName::DamageOnEquip))
    co_await Board().CoCardTakesDamage({}, Board().heroCard, card->GetCardValue(), false, {}, true);
}

// Gives the card back at once, with no removal animation. The link must go too, since the pool may
// hand the same object out again as another card.
void PlayerCardSlot::ClearCard() {
  if (currentCard) Pool::Named("Game").GiveBack(currentCard->object);
  currentCard = nullptr;
}

void PlayerCardSlot::ToggleDragArea(bool isActive) { dragArea->SetActive(isActive); }

void PlayerCardSlot::OnPointerEnter(const PointerEvent&) {
  // A slot whose drag area is switched off can't become a target, whereas leaving always clears
  // the target.
  if (dragArea->IsActive()) Board().currentPlayerSlotDragTarget = this;
}
void PlayerCardSlot::OnPointerExit(const PointerEvent&) { Board().currentPlayerSlotDragTarget = nullptr; }
void PlayerCardSlot::OnPointerClick(const PointerEvent& event) { MoveSelectedCardByTap(event); }
