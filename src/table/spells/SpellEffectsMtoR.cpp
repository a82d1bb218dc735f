#include <algorithm>

#include "gamedata/ListExtensions.h"
#include "platform/base/Json.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameState.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"

// The spells from Map to Revenge.

using Cards = List<Ref<Card>>;

namespace {

// Wakes the whole bar. A spell card that the Tome keeps does it only once.
Co CoWakeAllItems() {
  const List<ItemName> resting = Items().itemsOnCooldown;
  Items().ActivateAllItems();
  for (const Ref<InventoryItem>& item : List(Items().inventoryItems)) {
    if (item && resting.Contains(item->inventoryItemData->inventoryItemName))
      Start(GameController::Instance, Game().CoDisplayFX("RESET_ITEM_COOLDOWN_FX", item->object->Position(),
                                                         Vector3::One(), false, {}));
    co_await Seconds(0.15f);
  }
}

}  // namespace

// Another spell of the hero's own set, for the empty backpack.
Co CardAbilityController::CoMap(Ref<Card> spellCard) {
  const SpellName own = spellCard->cardData->cardAbility->cardName;
  const List<SpellName> others =
      CurrentGame().heroData->currentSpellCards.Where([&](SpellName spell) { return spell != own; });
  if (!Board().GetPlayerCardSlot(SlotType::backpack)->currentCard && !others.IsEmpty())
    co_await CoSpellIntoBackpack(
        GameDataManager::Instance->GetCardAbilityWithName(ListExtensions::GetRandom(others)),
        PlaceOf(spellCard));
  co_await NextFrame();
}

// Rest: health, gold, a blow, a stronger backpack, and all items awake.
Co CardAbilityController::CoMeditate(Ref<Card> spellCard) {
  const bool wasUsed = spellCard->hasBeenUsed, isKept = CanUseItem(ItemName::Tome);
  co_await CoRemoveSpellCard(spellCard);
  if (!wasUsed) {
    if (isKept && spellCard) spellCard->hasBeenUsed = true;
    co_await CoWakeAllItems();
  }
  const Ref<Card> hero = Board().heroCard;
  Bounce(hero);
  ShowFx("MEDITATE_FX", hero);
  Board().HealHeroWithOverhealReturn(meditateAmount, false);
  hero->cardUI->UpdateUI();
  ShowHeal(hero, meditateAmount);
  co_await Game().CoCoinCollectAnimation(hero, meditateAmount, false);

  if (const Ref<Card> target = GetMeditateTargetCard()) co_await CoHit(target, meditateAmount, true);
  const Ref<Card> packed = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (packed && packed->CardHasValue()) {
    RaiseValue(packed, meditateAmount, nullptr);
    MakeFresh(packed);
  }
  co_await CoCheckForActivations({});
}

// A copy of the top card, at the bottom of some lane.
Co CardAbilityController::CoMirror(Ref<LaneController> spellTargetLane) {
  if (const Ref<Card> targetCard = spellTargetLane->TopCard()) {
    Bounce(targetCard);
    co_await Seconds(0.2f);
    const Ref<Card> duplicateCard =
        NewCard(Clone(targetCard->GetCardData()), PlaceOf(targetCard) + Vector3(0, 1));
    co_await CoAppear(duplicateCard);
    if (SlipIntoAnyLane(duplicateCard)) {
      duplicateCard->cardUI->ToggleConsumed(false);
      duplicateCard->isDraggable = true;
      co_await Seconds(0.1f);
    } else {
      co_await CoDestroy(duplicateCard);
    }
  }
  Hud().UpdateUI();
  co_await NextFrame();
}

Co CardAbilityController::CoMorph(Ref<Card> targetCard) {
  static const List<CardClass> classes{CardClass::sword, CardClass::shield, CardClass::potion};
  if (targetCard) {
    targetCard->Setup(New<CardData>(ListExtensions::GetRandom(classes), AnyNewValue()), false);
    Bounce(targetCard);
    ShowFx("TRANSFORM_CARD_FX", targetCard);
    co_await Seconds(1);
    co_await CoCheckForActivations({});
  }
  co_await NextFrame();
}

// Cards from beside crowd into this lane; who finds no room is lost.
Co CardAbilityController::CoOverflow(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  Cards cards, finalTargetCards;
  for (const Ref<LaneController>& lane : GetAdjacentLanes(targetLane))
    cards.AddAll(lane->currentLaneCards.Where(IsRevealed));
  for (int amount = AmountOf(spellCard); amount > 0 && !cards.IsEmpty(); --amount)
    finalTargetCards.Add(ListExtensions::TakeRandom(cards));
  ExtensionMethods::Shuffle(finalTargetCards);
  while (targetLane->HasSpaceForCard() && !finalTargetCards.IsEmpty()) {
    const Ref<Card> card = ListExtensions::TakeRandom(finalTargetCards);
    if (!IsInPlay(card)) continue;  // what an earlier one uncovered has killed it
    const Ref<LaneController> lane = card->currentLane;
    lane->RemoveCardFromLane(card);
    lane->UpdateCardOrder();
    co_await targetLane->CoAddCardToLane(card, false);
  }
  if (!finalTargetCards.IsEmpty()) co_await CoDestroyAll(finalTargetCards, "DESTROY_CARD_FX");
}

// One more deal; what can be hit among the new cards is.
Co CardAbilityController::CoPeek(Ref<Card> spellCard) {
  const int amount = AmountOf(spellCard);
  ShowFx("DRAW_CARD_FX", spellCard);
  const int lastID = Board().cardID;
  co_await Board().CoDealLaneCards();
  Cards dealt;
  for (const Ref<LaneController>& lane : Board().lanes)
    if (const Ref<Card> last =
            lane->currentLaneCards.IsEmpty() ? Ref<Card>() : lane->currentLaneCards.First();
        last && (last->isHidden || last->ID > lastID))  // the Lens has turned one up already
      dealt.Add(last);
  co_await CoReveal(dealt.Where(IsHidden), "REVEAL_CARD_FX");
  co_await CoHitAll(dealt.Where(IsAttackable), amount, true, "");
  co_await NextFrame();
}

// Robs the top monster; after a poor catch the spell comes back, worth half.
Co CardAbilityController::CoPickpocket(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  const Ref<Card> monsterCard = targetLane->TopCard();
  if (!monsterCard || !monsterCard->isMonsterCard()) {
    co_await CoRemoveSpellCard(spellCard);
    co_return;
  }
  Bounce(monsterCard);
  ShowFx("PICKPOCKET_FX", monsterCard);
  const int amount = AmountOf(spellCard), stolen = std::min(amount, monsterCard->value);
  const bool canReturnPickpocket = monsterCard->value < amount;
  if (stolen >= 10) Achieve(Achievement::achievement19);
  monsterCard->value = std::max(0, monsterCard->value - stolen);
  monsterCard->cardUI->UpdateUI();
  co_await Game().CoCoinCollectAnimation(Board().heroCard, stolen, false);

  List<Co> removals;                                     // a robbed monster goes, but nobody has defeated it
  if (IsInPlay(monsterCard) && monsterCard->value <= 0)  // the barkeeper dies of the coins
    removals.Add(monsterCard->CoRemoveCard(false, false, false));
  if (canReturnPickpocket) {
    co_await spellCard->cardUI->CoResolveSpell();
    spellCard->SetCardValue(HalfOf(spellCard->GetCardValue()));
    spellCard->cardUI->UpdateUI();
    co_await CoLayBack(spellCard, Ease::InOutSine);
  } else {
    removals.Add(CoRemoveSpellCard(spellCard));
  }
  co_await Game().CoWaitForAllCoroutines(std::move(removals));
  co_await NextFrame();
}

// All card actions of the turn become lasting health.
Co CardAbilityController::CoPoise(Ref<Card>) {
  DoubleActionPoints();
  co_await Seconds(0.5f);
  const Ref<Card> hero = Board().heroCard;
  Bounce(hero);
  hero->maxHealth = hero->cardData->maxHealth += GetActionBonus();
  hero->cardUI->UpdateUI();
  ShowFx("GAIN_HEALTH_FX", hero);
  SpendActionPoints();
  co_await Seconds(1);
  co_await NextFrame();
}

// The strongest potion, thrown at everybody.
Co CardAbilityController::CoPoison(Ref<Card>) {
  const Ref<Card> potion = GetPotion();
  if (potion && potion->GetCardValue() > 0) {
    const int damage = potion->GetCardValue();
    co_await CoDestroyAll({potion}, "DESTROY_CARD_FX");
    co_await CoHitAll(GetAllRevealedLaneCards().Where(IsAttackable), damage, true, "");
  }
  co_await NextFrame();
}

// All card actions of the turn become copies of one item of the deck.
Co CardAbilityController::CoPray(Ref<Card>) {
  DoubleActionPoints();
  co_await Seconds(0.5f);
  const List<Held<CardData>> items =
      Board().deck.Where([](const Held<CardData>& card) { return IsItemClass(card->cardClass); });
  if (!items.IsEmpty()) {
    const Held<CardData> answer = ListExtensions::GetRandom(items);
    List<Held<CardData>> copies;
    for (int i = 0; i < Board().currentCardActions; ++i) copies.Add(answer);
    co_await CoShowAndShuffleIn(copies, Game().deckAnchor->Position());
  }
  SpendActionPoints();
  co_await NextFrame();
}

// Pays in gold what the blow takes.
Co CardAbilityController::CoProfit(Ref<Card> spellCard, Ref<LaneController> spellTargetLane) {
  const Ref<Card> top = spellTargetLane->TopCard();
  if (top && top->isAttackable) {
    const int amount = AmountOf(spellCard);
    const int profit = Board().GetDamageAfterModificationsAgainstTargetCard(amount, top, true);
    if (profit >= 10) Achieve(Achievement::achievement31);
    ShowFx("DEAL_DAMAGE_FX", top);
    co_await CoHit(top, amount);
    Bounce(Board().heroCard);
    co_await Game().CoCoinCollectAnimation(Board().heroCard, profit, false);
  }
  co_await NextFrame();
}

// Strips the top cards of their stickers, and beats the top monsters with them.
Co CardAbilityController::CoPurge() {
  const auto tops = [] { return Spells().GetAllTopCards().Where(IsRevealed); };
  int damage = 0;
  List<Co> removals;
  for (const Ref<Card>& card : tops()) {
    if (card->stickers.IsEmpty()) continue;
    damage += card->stickers.Count();
    removals.Add(card->CoRemoveAllStickers());
  }
  co_await Game().CoWaitForAllCoroutines(std::move(removals));
  if (damage > 0)
    co_await CoHitAll(tops().Where([](const Ref<Card>& card) { return card->isMonsterCard(); }), damage);
  co_await NextFrame();
}

// The whole lane goes back into the deck and bowls over the monsters elsewhere.
Co CardAbilityController::CoPush(Ref<Card>, Ref<LaneController> targetLane) {
  const Cards pushed = targetLane->currentLaneCards;
  const Cards targets = GetAllRevealedLaneCards().Where([&](const Ref<Card>& card) {
    return card->isAttackable && card->isMonsterCard() && !pushed.Contains(card);
  });
  co_await CoShuffleBack(pushed);
  Hud().UpdateUI();
  co_await CoHitAll(targets, pushed.Count());
  co_await NextFrame();
}

// All items awake, and one more card action.
Co CardAbilityController::CoRefresh(Ref<Card> spellCard) {
  const bool wasUsed = spellCard->hasBeenUsed, isKept = CanUseItem(ItemName::Tome);
  co_await CoRemoveSpellCard(spellCard);
  if (!wasUsed) {
    if (isKept && spellCard) spellCard->hasBeenUsed = true;
    ++Board().currentCardActions;
    ShowNewActions(1);
    TweenShakeScale(Board().heroCard->object, 0.5f, {.strength = 0.5f})->SetEase(Ease::OutBounce);
    co_await CoWakeAllItems();
  }
  co_await NextFrame();
}

// Everything but monsters is as good as new.
Co CardAbilityController::CoReplenish(Ref<Card>, Ref<PlayerCardSlot>) {
  for (const Ref<Card>& card : GetAllRevealedLaneAndSlotCards()) {
    if (card->isMonsterCard() || !card->CardHasValue() || card->GetCardValue() >= card->maxHealth) continue;
    ChangeValue(card, card->maxHealth, "INCREASE_CARD_VALUE_FX");
    MakeFresh(card);
  }
  co_await CoCheckForActivations({});
  co_await NextFrame();
}

// The hero's missing health strikes the top card, and what is left of it the neighbours.
Co CardAbilityController::CoRevenge(Ref<LaneController> targetLane) {
  const Ref<Card> top = targetLane->TopCard();
  const int damage = Board().heroCard->maxHealth - Board().heroCard->health;
  if (top && top->isAttackable && damage > 0) {
    const int excessDmg =
        Board().GetDamageAfterModificationsAgainstTargetCard(damage, top, true) - top->value;
    ShowFx("DEAL_DAMAGE_FX", top);
    co_await CoHit(top, damage);
    if (excessDmg >= 1) {
      for (const Ref<Card>& card : GetAttackableCardsInAdjacentLanes(GetAdjacentLanes(targetLane))) {
        if (!IsInPlay(card) || card->IsCovered()) continue;
        ShowFx("DEAL_DAMAGE_FX", card);
        co_await CoHit(card, excessDmg);
      }
    }
  }
  co_await NextFrame();
}
