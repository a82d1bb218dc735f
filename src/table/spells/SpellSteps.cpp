/*
 * Carries out small actions on cards: changing values, dealing damage, removing, making, moving
 * and turning them over. Steps that take several cards mostly collect one coroutine for each card
 * and then wait for all of them together through the game controller. A new card starts in
 * NewCard, with scale 0 unless told otherwise, is brought into view by CoAppear, and then has to
 * be given a lane, a slot or a place in the deck. Cards bound for the deck have their data
 * inserted before the flight is played, so the flight is for the eye alone.
 */
#include "table/spells/SpellSteps.h"

#include <algorithm>

#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/scenes/Pool.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/PlayerCardSlot.h"
#include "table/cards/CardUI.h"
#include "table/items/ItemAmounts.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"

int AmountOf(const Ref<Card>& spellCard) { return spellCard->cardData->cardAbility->cardAbilityAmount; }

// ---------------------------------------------------------------- values

void ChangeValue(const Ref<Card>& card, int value, const char* fx) {
  // Values stop at 0: a card of 2 that is raised by -5 arrives here with -3 and ends at 0.
  card->SetCardValue(std::max(0, value));
  card->cardUI->UpdateUI();
  Bounce(card);
  if (fx) ShowFx(fx, card);
}

// A negative amount lowers the value, and a null fx leaves out the effect but not the bounce.
void RaiseValue(const Ref<Card>& card, int amount, const char* fx) {
  ChangeValue(card, card->GetCardValue() + amount, fx);
}

int HalfOf(int value) { return RoundHalfEven(float(value) * 0.5f); }

void MakeFresh(const Ref<Card>& card) {
  if (!card->isConsumed) return;
  card->isConsumed = false;
  card->cardUI->ToggleConsumed(false);
}

// The card must lie in a player slot, because that slot does the equipping.
Co CoUseAgain(Ref<Card> card) {
  MakeFresh(card);
  co_await card->currentPlayerCardSlot->CoEquipCard(card, false);
}

// ---------------------------------------------------------------- damage

Co CoHit(Ref<Card> target, int damage, bool hasAttackSound) {
  return Board().CoCardTakesDamage({}, target, damage, false, {}, hasAttackSound);
}

Co CoHitAll(List<Ref<Card>> targets, int damage, bool hasAttackSound, std::string fx) {
  List<Co> hits;
  for (const Ref<Card>& target : targets) {
    if (!fx.empty()) ShowFx(fx, target);
    hits.Add(CoHit(target, damage, hasAttackSound));
  }
  co_await Game().CoWaitForAllCoroutines(std::move(hits));
}

Co CoStrike(ItemName item, Ref<Card> target, int damage, bool hasAttackSound) {
  // This is no coroutine itself: the trail is drawn at the call, before anyone awaits the returned
  // damage. CoStrikeAll therefore sends off all its trails in one go while it fills its list.
  TrailFromItem(item, target);
  return CoHit(target, damage, hasAttackSound);
}

Co CoStrikeAside(ItemName item, Ref<Card> target, int damage) {
  co_await CoStrike(item, target, damage);
  // The strike may have ended the game, and then the lanes are left alone.
  if (!Game().gameHasEnded) co_await Board().CoCheckForHiddenCard();
}

Co CoStrikeAll(ItemName item, List<Ref<Card>> targets, int damage) {
  List<Co> strikes;
  for (const Ref<Card>& target : targets) strikes.Add(CoStrike(item, target, damage));
  co_await Game().CoWaitForAllCoroutines(std::move(strikes));
}

// ---------------------------------------------------------------- leaving play

Co CoDestroy(Ref<Card> card) { return card->CoRemoveCard(true, false, false); }

Co CoDestroyAll(List<Ref<Card>> cards, std::string fx) {
  List<Co> removals;
  // Cards that have already left play are passed over, so none of those is removed a second time.
  for (const Ref<Card>& card : cards.Where(IsInPlay)) {
    if (!fx.empty()) ShowFx(fx, card);
    removals.Add(CoDestroy(card));
  }
  co_await Game().CoWaitForAllCoroutines(std::move(removals));
}

Co CoShuffleBack(List<Ref<Card>> cards) {
  List<Co> flights;
  // A loop of its own, so that all cards hang under the anchor before the first flight is made.
  for (const Ref<Card>& card : cards) card->object->SetParent(Game().dragAnchor);  // below the arrows
  for (const Ref<Card>& card : cards) {
    Board().InsertIntoDeck(card->GetCardData());
    ShowFx("SHUFFLE_BACK_CARD_FX", card);
    flights.Add(card->CoReturnToDeckAnimation(1, true));
  }
  co_await Game().CoWaitForAllCoroutines(std::move(flights));
}

// ---------------------------------------------------------------- whom a spell takes

List<Held<CardData>> DrawableByFavor() {
  return Board().deck.Where([](const Held<CardData>& card) {
    return card->cardClass == CardClass::spell || IsItemClass(card->cardClass);
  });
}

bool CanBeCursedByDeath(const Ref<Card>& card) {
  // A second sticker rules a card out, the same limit that the sticker abilities keep when they
  // hand out stickers.
  return card->stickers.Count() <= 1 && card->GetCardValue() >= 1 &&
         !card->HasSticker(StickerName::DamageOnEquip);
}

// ---------------------------------------------------------------- new cards

int AnyNewValue() {
  // The + 1 is meant for a range that leaves out its upper end, so that mostNewValue itself can
  // come up.
  return Chance::Range(CardAbilityController::leastNewValue, CardAbilityController::mostNewValue + 1);
}

Ref<Card> NewCard(Held<CardData> data, Vector3 place, float scale) {
  const Ref<Card> card = Pool::Named("Game").Take<Card>("Card", Game().dragAnchor);
  card->object->SetPosition(place);
  card->Setup(std::move(data), false);
  // Scale comes after Setup, so the card leaves here with the size asked for. At 0 it stays unseen
  // until CoAppear or a tween enlarges it.
  card->object->SetLocalScale(scale);
  return card;
}

Co CoAppear(Ref<Card> card, float seconds) {
  ShowFx("CREATE_NEW_CARD_FX", card, 2);
  co_await Seconds(0.6f);
  card->object->SetLocalScale(1);
  // The lifted look is still on when this returns, and whoever places the card turns it off. With
  // the default the whole step takes 0.6 + 1.67, about 2.27 seconds.
  card->cardUI->ToggleDrag(true);
  co_await Seconds(seconds);
}

Co CoSpellIntoBackpack(Held<CardAbility> spell, Vector3 place) {
  const Ref<Card> card = NewCard(New<CardData>(CardClass::spell, spell), place);
  card->isDraggable = true;
  co_await CoAppear(card);
  card->cardUI->ToggleDrag(false);
  co_await Board().GetPlayerCardSlot(SlotType::backpack)->CoAddCardToSlot(card);
}

Co CoShowAndShuffleIn(List<Held<CardData>> cards, Vector3 place) {
  List<Ref<Card>> shown;
  for (const Held<CardData>& data : cards) {
    // The count of cards already shown sets the height: the first lies at +0.5, the second at
    // +0.1, the third at -0.3.
    const Ref<Card> card = NewCard(data, place + Vector3(0, 0.5f - 0.4f * float(shown.Count())));
    card->isDraggable = false;
    card->cardUI->ToggleDrag(false);
    TweenScale(card->object, 1, 0.3f)->SetEase(Ease::OutBack);
    ShowFx("CREATE_NEW_CARD_FX", card, 2);
    co_await Seconds(0.6f);
    // By now the tween of 0.3 seconds is over, and this pins the exact size.
    card->object->SetLocalScale(1);
    card->cardUI->ToggleDrag(true);
    shown.Add(card);
    co_await Seconds(0.1f);
  }
  co_await Seconds(0.4f);
  for (const Ref<Card>& card : shown) {
    Board().InsertIntoDeck(card->GetCardData());
    // Started without waiting, so the flights overlap, each setting off 0.1 seconds after the one
    // before.
    Start(GameController::Instance->cardAbilityController, card->CoReturnToDeckAnimation(1, true));
    co_await Seconds(0.1f);
    Hud().UpdateUI();
  }
  co_await Seconds(1);
  Hud().UpdateUI();
}

// ---------------------------------------------------------------- lanes

List<Ref<LaneController>> OpenLanes() {
  return Board().lanes.Where([](const Ref<LaneController>& lane) { return lane->HasSpaceForCard(); });
}

Ref<LaneController> AnyOpenLane() {
  const List<Ref<LaneController>> open = OpenLanes();
  // With no lane open the reference is empty, so callers must test it before use.
  return open.IsEmpty() ? Ref<LaneController>() : ListExtensions::GetRandom(open);
}

void SlipUnder(const Ref<LaneController>& lane, const Ref<Card>& card) {
  lane->InsertCardToLane(card, 0, true);
}

bool SlipIntoAnyLane(const Ref<Card>& card) {
  const Ref<LaneController> lane = AnyOpenLane();
  // On false the card is untouched and still lies nowhere, so the caller has to deal with it.
  if (!lane) return false;
  SlipUnder(lane, card);
  card->cardUI->ToggleDrag(false);
  return true;
}

void PushToBack(const Ref<Card>& card) {
  // The lane is noted before the removal because it is needed again afterwards. The card must be
  // in a lane.
  const Ref<LaneController> lane = card->currentLane;
  lane->RemoveCardFromLane(card);
  SlipUnder(lane, card);
}

Co CoMeetBola(Ref<Card> pushed) {
  if (!HasItem(ItemName::Bola) || !pushed->isMonsterCard()) co_return;
  co_await Seconds(0.2f);  // until it is there
  co_await CoStrike(ItemName::Bola, pushed, AmountOf(ItemName::Bola));
}

// ---------------------------------------------------------------- hidden cards

Co CoReveal(List<Ref<Card>> cards, std::string fx) {
  List<Co> flips;
  for (const Ref<Card>& card : cards) {
    flips.Add(card->cardUI->CoToggleCardSide(true, 1, 0.2f, false));
    if (!fx.empty()) ShowFx(fx, card);
  }
  co_await Game().CoWaitForAllCoroutines(std::move(flips));
}

Co CoRevealBy(ItemName item, List<Ref<Card>> cards) {
  // The trails are drawn at the call, as in CoStrike, and must come before the list is moved away.
  for (const Ref<Card>& card : cards) TrailFromItem(item, card);
  return CoReveal(std::move(cards), "REVEAL_CARD_FX");
}

Co CoLayBack(Ref<Card> spellCard, Ease ease) {
  const Ref<SceneObject> place = spellCard->currentPlayerCardSlot->cardSlot;
  spellCard->cardUI->ToggleDrag(false);
  TweenOnto(spellCard->object, place, 0.2f)->SetEase(ease);
  // Longer than the glide of 0.2 seconds, so the card has arrived before it is laid into the slot.
  co_await Seconds(0.3f);
  spellCard->cardUI->LieIn(place);
}
