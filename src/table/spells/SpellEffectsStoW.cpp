/*
 * Plays out single spells as coroutines: they pick targets from the lanes, the player's slots or
 * the deck, change values or deal blows, and wait for the effects to end. All work on the same
 * live board, above all on the hero card and the count of card actions left, so amounts are read
 * before the step that would alter them. Adding, revealing or hitting a card can change the board
 * further, which is why a card held across a co_await may need another IsInPlay test. Targets and
 * totals come largely from the query methods of the same class.
 */
#include <algorithm>

#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/Json.h"
#include "platform/text/Localization.h"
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

// The spells from Sacrifice to Weaken.

using Cards = List<Ref<Card>>;

// All of the hero's health but one, as single points of damage at random.
Co CardAbilityController::CoSacrifice(Ref<Card>) {
  const Ref<Card> hero = Board().heroCard;
  const Cards cards = GetAllRevealedLaneCards().Where(IsAttackable);
  // Tested before any health is spent: with nothing to attack, the hero pays nothing.
  if (!cards.IsEmpty()) {
    List<SacrificeDamageTarget> targets;
    // Stops at 1, so the price alone can't kill the hero; at 1 health nobody is hit. The same card
    // can be drawn again and again: 6 health and two cards give five points, which may fall 3 and
    // 2, or all on one card, even beyond its value.
    for (; hero->health > 1; --hero->health) {
      const Ref<Card> card = ListExtensions::GetRandom(cards);
      // Points on the same card are added up, so it takes one blow of 3 instead of three blows of
      // 1.
      const int index =
          targets.FindIndex([&](const SacrificeDamageTarget& target) { return target.targetCard == card; });
      if (index < 0)
        targets.Add({card, 1});
      else
        ++targets[index].damage;
    }
    hero->cardUI->UpdateUI();
    Bounce(hero);
    List<Co> hits;
    for (const SacrificeDamageTarget& target : targets) {
      hits.Add(CoHit(target.targetCard, target.damage));
      ShowFx("DEAL_DAMAGE_FX", target.targetCard);
    }
    co_await Game().CoWaitForAllCoroutines(std::move(hits));
  }
  co_await NextFrame();
}

// All card actions of the turn weigh on every monster.
Co CardAbilityController::CoShackle(Ref<Card> spellCard) {
  DoubleActionPoints();
  co_await Seconds(0.5f);
  const Cards targets = GetShackleTargets(spellCard);
  // Works with the doubled count: 3 actions have become 6, so a monster worth 8 drops to 2. The
  // count must still stand here, since SpendActionPoints sets it to 0.
  for (const Ref<Card>& target : targets)
    ChangeValue(target, target->GetCardValue() - Board().currentCardActions, "REDUCE_CARD_VALUE_FX");
  SpendActionPoints();
  co_await CoDestroyAll(targets.Where([](const Ref<Card>& card) { return card->GetCardValue() == 0; }));
  co_await NextFrame();
}

// Another hero takes the place of this one, and brings an item along.
Co CardAbilityController::CoShapeshift() {
  const Ref<Card> hero = Board().heroCard;
  // Heroes whose item is already on the bar are not in this list, so the item added at the end is
  // no duplicate.
  const HeroName newHeroName = ListExtensions::GetRandom(GetPossibleHeroNames());
  const Held<HeroData> newHero = GameDataManager::Instance->GetHeroDataFromHeroName(newHeroName);
  TweenLocalMoveBy(hero->object, {0, 50}, 0.3f)->SetEase(Ease::OutBack);
  hero->cardUI->ToggleDrag(true);
  co_await Seconds(0.5f);
  co_await hero->cardUI->CoToggleCardSide(false, 1, 0.2f, false);
  co_await Seconds(0.3f);

  // The new data goes in between the two turns of the card, so the change happens out of sight.
  // Health and maximum both start at shapeshiftHealth; what the old hero had left is not carried
  // over.
  const Held<CardData> data = New<CardData>();
  data->cardClass = CardClass::hero;
  data->heroData = newHero;
  data->health = data->maxHealth = shapeshiftHealth;
  hero->Setup(data, false);
  Hud().UpdateUI();
  co_await hero->cardUI->CoToggleCardSide(true, 1, 0.2f, false);
  // The cue is looked up by name, Knight giving KnightCue, so a newly added hero needs a MusicName
  // of that form as well.
  PlayCue(EnumExtensions::ToEnum<MusicName>(Format("{0}Cue", {std::string(NameOf(newHeroName))})));
  co_await Seconds(0.3f);
  hero->cardUI->ToggleDrag(false);
  // Takes back the lift of 50 from the start, then sets the position to exactly zero so that no
  // remainder of the tweens is left. The lambda holds its own reference to the hero, because the
  // tween can outlast this coroutine.
  TweenLocalMoveBy(hero->object, {0, -50}, 0.3f)->SetEase(Ease::InQuad)->OnDone([hero] {
    hero->object->SetLocalPosition({0, 0, 0});
  });

  InventoryController& bar = Items();
  const Held<InventoryItemData> item =
      GameDataManager::Instance->GetInventoryItemDataFromName(newHero->heroItemName);
  int index = bar.inventoryItems.Count();
  if (index < 5) {
    // Goes by the hero in CurrentGame(), not by newHero.
    if (CurrentGame().heroData->heroName == HeroName::Knight) bar.inventorySlots[index]->SetActive(true);
  } else {
    index = Chance::Range(1, 5);  // the first one is the hero's own
    // A full bar gives up one item, and the new one goes in at the same index, so the others keep
    // their places.
    bar.RemoveInventoryItemAtIndex(index);
  }
  bar.AddInventoryItemAtIndex(item, index);
}

// Raises the revealed swords in the lanes and those in the hands and the backpack; a sword still
// face down in a lane gains nothing.
Co CardAbilityController::CoSharpen(Ref<Card> spellCard, Ref<PlayerCardSlot>) {
  for (const Ref<Card>& card : GetAllRevealedLaneAndSlotCards())
    if (card->cardClass == CardClass::sword) RaiseValue(card, AmountOf(spellCard));
  co_await NextFrame();
}

// Drains all revealed monsters; the hero gets the full measure of each.
Co CardAbilityController::CoSiphon(Ref<Card> spellCard, Ref<PlayerCardSlot>) {
  const Cards monsters = GetAllCardsOfType(CardClass::monster, true);
  // Has to be worked out before the drain, because it counts the revealed monsters on the board
  // and those that reach 0 leave it below. Three monsters and an amount of 2 heal 6, even if one
  // of them had only 1 to give.
  const int totalAmountReduced = GetSiphoneHealthAmount(spellCard);
  for (const Ref<Card>& monster : monsters)
    ChangeValue(monster, monster->GetCardValue() - AmountOf(spellCard), "REDUCE_CARD_VALUE_FX");
  List<Co> removals;
  for (const Ref<Card>& monster : monsters)
    if (monster->value == 0) removals.Add(monster->CoRemoveCard(false, false, false));
  co_await Game().CoWaitForAllCoroutines(std::move(removals));
  HealHeroForAmount(totalAmountReduced);
  co_await NextFrame();
}

// Lightning: it jumps on to everything that is no stronger than its first victim.
Co CardAbilityController::CoSpark(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  const Ref<Card> first = targetLane->TopCard();
  if (!first || !first->isAttackable) co_return;
  const auto flash = [](Ref<Card> hit) { Game().CreateUIParticle("UILightningParticle", PlaceOf(hit)); };
  // Both numbers are fixed before the first hit, which can lower the victim's value. If that was
  // 5, other cards of 5 or less are struck and a 6 is spared.
  const int startingDamage = AmountOf(spellCard), firstValue = first->GetCardValue();
  flash(first);
  co_await CoHit(first, startingDamage, true);
  List<Co> hits;
  // Reads the lanes again after the first hit, so a card revealed by it can be struck too. The
  // first victim is left out, as it has had the full damage.
  for (const Ref<Card>& card : GetAllRevealedLaneCards())
    if (card != first && IsAttackable(card) && card->GetCardValue() <= firstValue)
      hits.Add(Board().CoCardTakesDamage({}, card, HalfOf(startingDamage), false, flash, true));
  co_await Game().CoWaitForAllCoroutines(std::move(hits));
}

// Shatters the top item over the lanes beside it.
Co CardAbilityController::CoSplinter(Ref<Card>, Ref<LaneController> targetLane) {
  const Ref<Card> targetItemCard = targetLane->TopCard();
  if (!targetItemCard || !targetItemCard->IsItemCard()) co_return;
  // Read before the item is destroyed. An item worth 4 deals 8 to each card struck; the damage is
  // not divided among them.
  const int damage = 2 * targetItemCard->value;
  co_await CoDestroyAll({targetItemCard}, "DESTROY_CARD_FX");
  co_await CoHitAll(GetAttackableCardsInAdjacentLanes(GetAdjacentLanes(targetLane)), damage, true, "");
}

// Two halves of the top card, for the lanes beside it.
Co CardAbilityController::CoSplit(Ref<Card>, Ref<LaneController> targetLane) {
  // A lambda and not a stored list, because the lanes fill up while the cards move; it is asked
  // again before each placement.
  const auto openLanes = [&] {
    return GetAdjacentLanes(targetLane).Where([](const Ref<LaneController>& lane) {
      return lane->HasSpaceForCard();
    });
  };
  const Ref<Card> top = targetLane->TopCard();
  if (top && top->CardHasValue()) {
    // A 1 can't be shared between two cards, and without room beside there is nowhere to put them:
    // either way the card is lost.
    if (top->GetCardValue() == 1 || openLanes().IsEmpty()) {
      co_await CoDestroy(top);
    } else {
      // The copy gets cloned data, so halving one card does not write into the data of the other.
      const Ref<Card> copy = NewCard(Clone(top->GetCardData()), PlaceOf(top), 1);
      copy->cardUI->ToggleDrag(true);
      ShowFx("COPY_CARD_FX", copy);
      Cards cardsToMove{top, copy}, movedCards;
      // The two go in random order. If only one place is free, the card drawn first gets it and
      // the second is destroyed.
      while (!cardsToMove.IsEmpty()) {
        const Ref<Card> card = ListExtensions::TakeRandom(cardsToMove);
        if (!IsInPlay(card)) continue;  // what the first one uncovered has killed it
        const List<Ref<LaneController>> lanes = openLanes();
        if (lanes.IsEmpty()) {
          co_await CoDestroy(card);
          continue;
        }
        movedCards.Add(card);
        // The original must leave its lane before it joins another, or it would be listed in both.
        // A card without a lane skips this.
        if (const Ref<LaneController> lane = card->currentLane) {
          lane->RemoveCardFromLane(card);
          lane->UpdateCardOrder();
        }
        co_await ListExtensions::GetRandom(lanes)->CoAddCardToLane(card, false);
      }
      // Halving comes last, so both cards enter their lanes at full value. The first may have been
      // lost while the second landed, hence another look at IsInPlay.
      for (const Ref<Card>& card : movedCards)
        if (IsInPlay(card) && card->CardHasValue())
          ChangeValue(card, HalfOf(card->GetCardValue()), "REDUCE_CARD_VALUE_FX");
    }
  }
  co_await NextFrame();
}

// Half the top card's value, through the whole lane.
Co CardAbilityController::CoStab(Ref<Card>, Ref<LaneController> targetLane) {
  const Ref<Card> top = targetLane->TopCard();
  if (!top) co_return;
  // Rounds up: 5 gives 3, 4 gives 2, and 1 still gives 1. Fixed before the blows, since the top
  // card can be among those struck.
  const int damage = (top->GetCardValue() + 1) / 2;
  co_await CoHitAll(targetLane->currentLaneCards.Where(CanBeStruck), damage);
}

// Draws a card from the deck into the empty backpack and sells it there for twice its value.
Co CardAbilityController::CoSteal(Ref<Card>) {
  const Ref<PlayerCardSlot> backpack = Board().GetPlayerCardSlot(SlotType::backpack);
  if (!Board().deck.IsEmpty() && !backpack->currentCard) {
    // A random card in spite of the name, and TakeRandom removes it from the deck, so it can't be
    // drawn a second time.
    const Ref<Card> nextCard =
        NewCard(ListExtensions::TakeRandom(Board().deck), Game().deckAnchor->Position());
    // Keeps the player from dragging the card away in the seconds before it is sold.
    nextCard->isDraggable = false;
    TweenScale(nextCard->object, 1, 0.6f)->SetEase(Ease::OutBack);
    nextCard->cardUI->ToggleDrag(true);
    ShowFx("DRAW_CARD_FX", nextCard);
    co_await Seconds(1);
    nextCard->cardUI->ToggleDrag(false);
    co_await backpack->CoAddCardToSlot(nextCard);
    co_await Seconds(1);
    Bounce(nextCard);
    co_await Game().CoCoinCollectAnimation(nextCard, 2 * nextCard->GetCardValue(), false);
    // A coin also sets off the Goblet and the Piggybank. This comes before CoConsumeCard, while
    // the card is still there to be handed on.
    if (nextCard->cardClass == CardClass::coin) {
      if (HasItem(ItemName::Goblet)) co_await Items().CoGoblet();
      if (CanUseItem(ItemName::Piggybank)) co_await Items().CoPiggybank(nextCard);
    }
    co_await Board().CoConsumeCard(nextCard, false);
    Hud().UpdateUI();
  }
  co_await NextFrame();
}

Co CardAbilityController::CoStrength(Ref<Card>) {
  // Read once, so all cards gain the same: 3 actions left give 6 to each card with a value. The
  // actions are not spent here.
  const int amount = GetActionBonus();
  for (const Ref<Card>& card : GetAllPlayerSlotCards()) {
    if (!card->CardHasValue()) continue;
    RaiseValue(card, amount);
    MakeFresh(card);
  }
  co_await CoCheckForActivations({});
  co_await NextFrame();
}

// The top item turns into some spell.
Co CardAbilityController::CoStudy(Ref<LaneController> targetLane) {
  if (const Ref<Card> top = targetLane->TopCard(); top && top->IsItemCard()) {
    // Study is left out, so the item can't turn into the very spell that changed it.
    const List<Held<CardAbility>> spells =
        GameDataManager::Instance->GetAllNonClassCardAbilities(false).Where(
            [](const Held<CardAbility>& spell) { return spell->cardName != SpellName::Study; });
    Bounce(top);
    // The same Card object gets new data, so it need not be taken out of its lane and added again.
    top->Setup(New<CardData>(CardClass::spell, ListExtensions::GetRandom(spells)), false);
    ShowFx("TRANSFORM_CARD_FX", top);
  }
  co_await NextFrame();
}

// Some spell of the game, for the empty backpack.
Co CardAbilityController::CoSupply(Ref<Card> spellCard) {
  if (!Board().GetPlayerCardSlot(SlotType::backpack)->currentCard)
    co_await CoSpellIntoBackpack(
        ListExtensions::GetRandom(GameDataManager::Instance->GetAllNonClassCardAbilities(false)),
        PlaceOf(spellCard));
  co_await NextFrame();
}

// The card in the backpack strikes all revealed top cards.
Co CardAbilityController::CoSupport(Ref<Card>) {
  const Ref<Card> packed = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  // The packed card only lends its value and is not used up here. An empty backpack, or a card
  // without a value, strikes nobody.
  if (packed && packed->CardHasValue())
    co_await CoHitAll(GetAllTopCards().Where(CanBeStruck), packed->GetCardValue());
  co_await NextFrame();
}

// The top card changes values with a card beside it.
Co CardAbilityController::CoSwap(Ref<LaneController> targetLane) {
  if (const Ref<Card> top = targetLane->TopCard()) {
    Cards others;
    // Looks through the whole neighbouring lanes, not just their top cards. If no card there
    // qualifies, the top card keeps its value.
    for (const Ref<LaneController>& lane : GetAdjacentLanes(targetLane))
      others.AddAll(lane->currentLaneCards.Where([&](const Ref<Card>& card) {
        return !card->isHidden && CardIsNotABoss(card) && card->CardHasValue();
      }));
    if (!others.IsEmpty()) {
      const Ref<Card> other = ListExtensions::GetRandom(others);
      // Saved because the next line overwrites it. With 3 on top and 8 beside it, the other card
      // becomes 3 and the top gets the saved 8; reading again would give 3.
      const int otherValue = other->GetCardValue();
      ChangeValue(other, top->GetCardValue(), "SWAP_CARD_VALUE_FX");
      ChangeValue(top, otherValue, "SWAP_CARD_VALUE_FX");
    }
  }
  Hud().UpdateUI();
  co_await NextFrame();
}

// One blow per card, not one per action: 3 actions and an amount of 2 deal a single 6 to each
// attackable top card.
Co CardAbilityController::CoSwipe(Ref<Card> spellCard) {
  co_await CoHitAll(GetAllTopCards().Where(IsAttackable), Board().currentCardActions * AmountOf(spellCard));
  co_await NextFrame();
}

// Health for every card action left, also beyond the hero's measure.
Co CardAbilityController::CoVigor(Ref<Card> spellCard) {
  const Ref<Card> hero = Board().heroCard;
  const int heal = Board().currentCardActions * AmountOf(spellCard);
  // Passes true to let health rise above the maximum; HealHeroForAmount passes false and so can't
  // be used here.
  Board().HealHeroWithOverhealReturn(heal, true);
  hero->cardUI->UpdateUI();
  Bounce(hero);
  ShowHeal(hero, heal);
  ShowFx("GAIN_HEALTH_FX", hero);
  co_await NextFrame();
}

// Turns all hidden cards face up; every monster among them heals.
Co CardAbilityController::CoVision(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot) {
  if (targetSlot->playerCardSlotType == SlotType::hero) {
    const int amount = AmountOf(spellCard);
    const Cards hidden = GetAllLaneCards().Where(IsHidden);
    // Counted before the reveal, so nothing that happens to the cards while they turn alters the
    // heal. Two monsters and an amount of 3 give 6.
    const int monsters = hidden.CountOf([](const Ref<Card>& card) { return card->isMonsterCard(); });
    co_await CoReveal(hidden, "REVEAL_CARD_FX");
    co_await Seconds(0.2f);
    if (monsters > 0) HealHeroForAmount(monsters * amount);
  }
  co_await NextFrame();
}

// The top monster keeps one point; the items share the others.
Co CardAbilityController::CoWeaken(Ref<Card>, Ref<LaneController> SpellTargetLane) {
  const Ref<Card> monster = SpellTargetLane->TopCard();
  if (monster && monster->isMonsterCard() && !monster->isBoss()) {
    // Saved before the value is set to 1, because it decides how many points there are to share.
    const int value = monster->value;
    monster->SetCardValue(1);
    // Card and data get the same type, so they don't disagree; SetupUI follows to draw it.
    monster->cardType = monster->cardData->cardType = CardType::weakenMonster;
    monster->cardUI->SetupUI();
    Bounce(monster);
    ShowFx("REDUCE_CARD_VALUE_FX", monster);

    const Cards items =
        GetAllRevealedLaneCards().Where([](const Ref<Card>& card) { return card->IsItemCard(); });
    Cards pool, raised;
    // A monster of 7 keeps 1 and gives 6 points: four items get one each, then the refilled pool
    // gives two of them a second, making 2, 2, 1, 1. Without items the count starts at 0, so
    // TakeRandom never meets an empty pool, and the points are lost.
    for (int points = items.IsEmpty() ? 0 : value - 1; points > 0; --points) {
      if (pool.IsEmpty()) pool = items;  // everybody gets one before anybody gets two
      const Ref<Card> item = ListExtensions::TakeRandom(pool);
      RaiseValue(item, 1, nullptr);
      if (!raised.Contains(item)) raised.Add(item);
    }
    // One effect per item, however many points it got; the raises above pass nullptr instead of an
    // effect.
    for (const Ref<Card>& item : raised) ShowFx("INCREASE_CARD_VALUE_FX", item);
  }
  co_await NextFrame();
}
