#include <algorithm>

#include "gamedata/ListExtensions.h"
#include "platform/scenes/Pool.h"
#include "playerdata/GameDataManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/items/ItemAmounts.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/run/RunEvents.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"

// The spells from Aim to Doom. None of them is begun unless its cast was allowed, but the bonus of the spell
// card's variant may have changed the board since.

using Cards = List<Ref<Card>>;

namespace {

Held<StickerData> CurseSticker() {
  return GameDataManager::Instance->GetStickerOfType(StickerName::DamageOnEquip);
}

// It stays in the hand for one more cast, unless this was that one.
Co CoKeepOnce(Ref<Card> spellCard) {
  if (!IsInPlay(spellCard) || spellCard->hasBeenUsed) {
    co_await Spells().CoRemoveSpellCard(spellCard);
    co_return;
  }
  co_await spellCard->cardUI->CoResolveSpell();
  spellCard->hasBeenUsed = true;
  co_await CoLayBack(spellCard);
}

}  // namespace

// Turns all hidden cards face up and shoots at those of them that can be hit.
Co CardAbilityController::CoAim(Ref<Card> spellCard) {
  const Cards hidden = GetAllLaneCards().Where(IsHidden);
  co_await CoReveal(hidden);
  co_await Seconds(0.2f);
  const Cards targets = hidden.Where(IsAttackable);
  if (targets.IsEmpty()) {
    co_await Seconds(1.4f);
    co_await CoKeepOnce(spellCard);
    co_return;
  }
  for (const Ref<Card>& target : targets) ShowFx("AIM_FX", target);
  co_await Seconds(1.4f);
  co_await CoHitAll(targets, AmountOf(spellCard), false, "");
  co_await CoRemoveSpellCard(spellCard);
}

// Turns a card into a potion and lets the hero taste it at once.
Co CardAbilityController::CoAlchemy(Ref<Card> targetCard) {
  if (!targetCard) co_return;
  ShowFx("TRANSFORM_CARD_FX", targetCard);
  targetCard->Setup(New<CardData>(CardClass::potion, AnyNewValue()), false);
  Bounce(targetCard);
  HealHeroForAmount(targetCard->value);
  co_await Seconds(1);
  co_await CoCheckForActivations({});
  co_await NextFrame();
}

// Strikes the top card; can be cast twice.
Co CardAbilityController::CoAmbush(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  const Ref<Card> targetCard = targetLane->TopCard();
  if (!targetCard) {
    co_await CoRemoveSpellCard(spellCard);
    co_return;
  }
  ShowFx("AMBUSH_FX", targetCard);
  co_await Seconds(0.46666667f);
  co_await CoHit(targetCard, AmountOf(spellCard));
  co_await CoKeepOnce(spellCard);
}

// Single points of damage at random, until one of them kills.
Co CardAbilityController::CoBarrage(Ref<Card>) {
  const auto damageTo = [](const Ref<Card>& card) {
    return Board().GetDamageAfterModificationsAgainstTargetCard(1, card, true);
  };
  float waitTime = 0.5f;
  for (bool monsterDied = false; !monsterDied;) {
    const Cards targets = GetAllRevealedLaneAndSlotCards().Where(IsAttackable);
    if (!targets.Any([&](const Ref<Card>& card) { return damageTo(card) > 0; })) break;  // all shrug it off
    const Ref<Card> target = ListExtensions::GetRandom(targets);
    monsterDied = damageTo(target) >= target->GetCardValue();
    co_await CoHit(target, 1, true);
    co_await Seconds(waitTime);
    if (waitTime > 0.1f) waitTime -= 0.05f;
  }
  co_await NextFrame();
}

// The shield or monster in a hand strikes all revealed top cards.
Co CardAbilityController::CoBash(Ref<Card>, Ref<PlayerCardSlot>) {
  int damage = 0;
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand}) {
    const Ref<Card> card = Board().GetPlayerCardSlot(hand)->currentCard;
    if (!card || (card->cardClass != CardClass::monster && card->cardClass != CardClass::shield)) continue;
    damage = card->value;
    break;
  }
  if (damage == 0) {
    co_await NextFrame();
    co_return;
  }
  List<Co> hits;
  for (const Ref<Card>& target : GetAllTopCards())
    if (!target->isHidden && target->isAttackable)
      hits.Add(Board().CoCardTakesDamage(
          {}, target, damage, false, [](Ref<Card> hit) { ShowFx("BASH_FX", hit); }, true));
  co_await Game().CoWaitForAllCoroutines(std::move(hits));
}

// The lane's top monster turns on a lane beside it.
Co CardAbilityController::CoBetrayal(Ref<LaneController> spellCardTargetLane) {
  const Ref<Card> traitor = spellCardTargetLane->TopCard();
  const auto victimsIn = [](const Ref<LaneController>& lane) {
    return lane->currentLaneCards.Where(CanBeStruck);
  };
  const List<Ref<LaneController>> lanes =
      GetAdjacentLanes(spellCardTargetLane).Where([&](const Ref<LaneController>& lane) {
        return !victimsIn(lane).IsEmpty();
      });
  if (!traitor || !traitor->isMonsterCard() || lanes.IsEmpty()) {
    co_await NextFrame();
    co_return;
  }
  co_await CoHitAll(victimsIn(ListExtensions::GetRandom(lanes)), traitor->value);
}

// New swords for all empty hands; the one that held this spell is free as well.
Co CardAbilityController::CoBlades(Ref<Card> spellCard) {
  List<Ref<PlayerCardSlot>> emptyHands;
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand}) {
    const Ref<PlayerCardSlot> slot = Board().GetPlayerCardSlot(hand);
    if (slot->currentCard == spellCard) slot->currentCard = nullptr;
    if (!slot->currentCard) emptyHands.Add(slot);
  }
  ShowFx("BLADES_FX", spellCard);
  for (const Ref<PlayerCardSlot>& hand : emptyHands) {
    const Ref<Card> sword = NewCard(New<CardData>(CardClass::sword, AnyNewValue()), PlaceOf(spellCard));
    sword->isDraggable = true;
    TweenScale(sword->object, 1, 0.2f)->SetEase(Ease::OutSine);  // on its way to the hand
    co_await hand->CoAddCardToSlot(sword);
  }
  co_await CoCheckForActivations({});
  co_await NextFrame();
}

// The top monster becomes cursed gold of the same value.
Co CardAbilityController::CoBloodgold(Ref<LaneController> targetLane) {
  const Ref<Card> monster = targetLane->TopCard();
  if (!monster || !monster->isMonsterCard() || monster->isBoss()) {
    co_await NextFrame();
    co_return;
  }
  const Held<CardData> gold = monster->GetCardData();
  gold->cardClass = CardClass::coin;
  gold->cardType = CardType::CursedGold;
  gold->stickerData = {CurseSticker()};
  monster->Setup(gold, false);
  Bounce(monster);
  ShowFx("BLOODGOLD_FX", monster, 1.5f);
  co_await Seconds(1);
  co_await NextFrame();
}

// The hero's health flows into the top monster, and all of the monster's value back. Nobody asks meanwhile
// whether the hero is dead.
Co CardAbilityController::CoBloodpact(Ref<Card>, Ref<LaneController> targetLane) {
  const Ref<Card> targetCard = targetLane->TopCard(), heroCard = Board().heroCard;
  if (!targetCard || !targetCard->isMonsterCard()) co_return;
  const int heroHealth = heroCard->health;
  heroCard->health = 0;
  heroCard->cardUI->UpdateUI();
  Bounce(heroCard);
  ShowFx("REDUCE_CARD_VALUE_FX", heroCard);
  co_await Seconds(0.7f);

  RaiseValue(targetCard, heroHealth);
  ShowHeal(targetCard, heroHealth);
  co_await Seconds(0.7f);

  Board().HealHeroWithOverhealReturn(targetCard->GetCardValue(), true);
  heroCard->cardUI->UpdateUI();
  ShowFx("GAIN_HEALTH_FX", heroCard);
  if (heroCard->health == 0) Game().LetHeroDie();
  Bounce(targetCard);
  ShowHeal(heroCard, targetCard->GetCardValue());
}

Co CardAbilityController::CoBuff(Ref<Card>, Ref<Card> targetCard) {
  if (!targetCard) co_return;
  if (targetCard->CardHasValue()) RaiseValue(targetCard, GetActionBonus());
  co_await NextFrame();
}

// Deals the numbers of all cards in play, the hero's health among them, out again.
Co CardAbilityController::CoChaos(Ref<Card> spellCard) {
  const Ref<Card> hero = Board().heroCard;
  Cards cards = GetAllRevealedLaneAndSlotCards().Where(
      [&](const Ref<Card>& card) { return card != spellCard && card->CardHasValue(); });
  cards.Add(hero);
  const List<int> values = ShuffleWithConstraints(cards.Select(
      [&](const Ref<Card>& card) { return card == hero ? card->health : card->GetCardValue(); }));
  for (int i = 0; i < cards.Count(); ++i) {
    const Ref<Card> card = cards[i];
    if (card == hero) {
      card->health = values[i];
      card->cardUI->UpdateUI();
      Bounce(card);
      ShowFx("SWAP_CARD_VALUE_FX", card);
    } else {
      ChangeValue(card, values[i], "SWAP_CARD_VALUE_FX");
    }
    co_await Seconds(0.1f);
  }
  co_await CoCheckForActivations({});
  if (hero->health == 0) {
    Game().LetHeroDie();
    co_await CoDestroy(hero);
  } else if (hero->health >= 20) {
    Achieve(Achievement::achievement16);
  }
  co_await NextFrame();
}

// The top monster joins the hero, in the hand that held the spell.
Co CardAbilityController::CoCharm(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  const Ref<Card> targetCard = targetLane->TopCard();
  const Ref<PlayerCardSlot> targetCardSlot = spellCard->currentPlayerCardSlot;
  if (!targetCard || !targetCard->isMonsterCard() || !CardIsNotABoss(targetCard) ||
      Board().heroCard->health < targetCard->value)
    co_return;
  if (targetCardSlot->currentCard && targetCardSlot->currentCard != spellCard)
    co_await CoDestroy(targetCardSlot->currentCard);
  targetLane->RemoveCardFromLane(targetCard);
  targetLane->UpdateCardOrder();
  targetCard->object->SetParent(Game().dragAnchor);
  targetCard->cardUI->ToggleDrag(true);
  co_await Seconds(0.3f);
  co_await targetCardSlot->CoAddCardToSlot(targetCard);
  targetCard->cardUI->ToggleDrag(false);
  targetCard->isDraggable = HasItem(ItemName::Spikes);
  if (CanUseItem(ItemName::Belt)) co_await Items().CoBelt();
  RunEvents::OnMonsterInHand.Raise(targetCard);
}

// Strikes both lanes beside this one with the spell card itself.
Co CardAbilityController::CoCleave(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  List<Co> hits;
  for (const Ref<Card>& target : GetAttackableCardsInAdjacentLanes(GetAdjacentLanes(targetLane))) {
    hits.Add(Board().CoCardTakesDamage(spellCard, target, -1, false, {}, false));  // -1: its own amount
    ShowFx("DEAL_DAMAGE_FX", target);
  }
  co_await Game().CoWaitForAllCoroutines(std::move(hits));
  co_await NextFrame();
}

Co CardAbilityController::CoCrush(Ref<LaneController> targetLane) {
  return CoHitAll(GetAllRevealedLaneCards().Where(IsAttackable), 2 * targetLane->currentLaneCards.Count());
}

Co CardAbilityController::CoDeadlyshot(Ref<Card>) {
  Cards cards = GetAllLaneCards(), shot;
  while (!cards.IsEmpty() && shot.Count() < 2) shot.Add(ListExtensions::TakeRandom(cards));
  return CoDestroyAll(shot);
}

// Destroys the top card and curses what is left.
Co CardAbilityController::CoDeath(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  if (const Ref<Card> top = targetLane->TopCard()) {
    co_await CoDestroyAll({top}, "DESTROY_CARD_FX");
    for (const Ref<Card>& card : GetAllRevealedLaneAndSlotCards()) {
      if (card == spellCard || !CanBeCursedByDeath(card)) continue;
      List<Held<StickerData>> stickers = card->cardData->stickerData;
      stickers.Add(CurseSticker());
      card->RefreshStickers(stickers);
      Bounce(card);
      ShowFx("ADD_STICKER_FX", card);
    }
  }
  co_await NextFrame();
}

// Sends the top card under all others, which then fall on it.
Co CardAbilityController::CoDeny(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  const Ref<Card> targetCard = targetLane->TopCard();
  if (!targetCard) co_return;
  Bounce(targetCard);
  PushToBack(targetCard);
  if (targetCard->isAttackable) {
    const int damage = (targetLane->currentLaneCards.Count() - 1) * AmountOf(spellCard);
    co_await CoLetSee(0.2f);  // until it is there
    ShowFx("DEAL_DAMAGE_FX", targetCard);
    co_await Seconds(0.26666668f);
    co_await CoHit(targetCard, damage);
    if (IsInPlay(targetCard) && HasItem(ItemName::Bola) && targetCard->isMonsterCard())
      co_await CoHit(targetCard, AmountOf(ItemName::Bola));
  }
  co_await NextFrame();
}

// The neighbours feed on the top monster.
Co CardAbilityController::CoDevour(Ref<Card>, Ref<LaneController> targetLane) {
  if (const Ref<Card> top = targetLane->TopCard()) {
    const int cardValue = top->GetCardValue();
    co_await CoDestroyAll({top}, "DESTROY_CARD_FX");
    for (const Ref<LaneController>& lane : GetAdjacentLanes(targetLane))
      if (const Ref<Card> eater = lane->TopCard(); eater && eater->CardHasValue())
        RaiseValue(eater, (cardValue + 1) / 2);
  }
  co_await NextFrame();
}

Co CardAbilityController::CoDiscover(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  const int valueIncreaseAmount = AmountOf(spellCard);
  const Cards revealedCards = targetLane->currentLaneCards.Where(IsHidden);
  co_await CoReveal(revealedCards, "REVEAL_CARD_FX");
  co_await Seconds(0.2f);
  for (const Ref<Card>& card : revealedCards.Where(IsInPlay))
    if ((card->IsItemCard() || card->cardClass == CardClass::spell) && card->CardHasValue())
      RaiseValue(card, valueIncreaseAmount, nullptr);
}

// Everything goes, and the hero keeps one health.
Co CardAbilityController::CoDoom() {
  Cards cards = GetAllLaneCards();
  cards.AddAll(GetAllPlayerSlotCards());
  co_await CoDestroyAll(cards);
  for (const Ref<InventoryItem>& item : List(Items().inventoryItems)) {
    Pool::GiveBack(item->object);
    co_await Seconds(0.1f);
  }
  Items().inventoryItems.Clear();
  const Ref<Card> hero = Board().heroCard;
  hero->health = hero->maxHealth = hero->cardData->maxHealth = 1;
  hero->cardUI->UpdateUI();
  Bounce(hero);
}
