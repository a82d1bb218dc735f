/*
 * Coroutines that play out single spells: they pick cards from lanes, slots or the deck, change
 * their values, strike or move them, and pause so that the effects can be seen. Board() holds what
 * they share, such as the deck, the cards sold and the card actions of the turn. A lane's list
 * runs from the bottom card at index 0 to the top card at its end, and the index arithmetic here
 * relies on that. Hits and pauses can change the board, so repeated blows choose their target
 * afresh each round.
 */
#include <algorithm>

#include "gamedata/ListExtensions.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/GazeMenuController.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"

// The spells from Equalize to Leech.

using Cards = List<Ref<Card>>;

// The top cards here and beside share their values evenly.
Co CardAbilityController::CoEqualize(Ref<Card>, Ref<LaneController> targetLane) {
  if (const Ref<Card> top = targetLane->TopCard()) {
    Cards cards{top};
    for (const Ref<LaneController>& lane : GetAdjacentLanes(targetLane))
      if (const Ref<Card> neighbour = lane->TopCard(); neighbour && neighbour->CardHasValue())
        cards.Add(neighbour);
    const double sum = cards.Sum([](const Ref<Card>& card) { return double(card->GetCardValue()); });
    // A half goes to the even neighbour: 2 and 3 average 2.5 and both become 2, while 3 and 4
    // average 3.5 and both become 4. The total may therefore shift a little.
    const int newValue = RoundHalfEven(float(sum / cards.Count()));
    for (const Ref<Card>& card : cards)
      ChangeValue(card, newValue,
                  card->GetCardValue() < newValue ? "INCREASE_CARD_VALUE_FX" : "REDUCE_CARD_VALUE_FX");
  }
  co_await NextFrame();
}

// Draws a card from the deck into the empty backpack and doubles it.
Co CardAbilityController::CoFavor() {
  const Ref<PlayerCardSlot> backpack = Board().GetPlayerCardSlot(SlotType::backpack);
  const List<Held<CardData>> drawable = DrawableByFavor();
  // Both conditions are tested before anything is drawn, so a spell without effect leaves the deck
  // as it was.
  if (drawable.IsEmpty() || backpack->currentCard) co_return;
  const Held<CardData> drawn = ListExtensions::GetRandom(drawable);
  // The data leaves the deck before a card is made from it, so it is never in the deck and on the
  // table at once.
  Board().deck.Remove(drawn);
  const Ref<Card> nextCard = NewCard(drawn, Game().deckAnchor->Position());
  nextCard->isDraggable = true;
  nextCard->cardUI->ToggleDrag(true);
  TweenScale(nextCard->object, 1, 0.6f)->SetEase(Ease::OutBack);
  ShowFx("DRAW_CARD_FX", nextCard);
  co_await Seconds(1);
  nextCard->cardUI->ToggleDrag(false);
  co_await backpack->CoAddCardToSlot(nextCard);
  co_await Seconds(0.3f);
  // Raising a card by its own value doubles it: 4 gains 4 and becomes 8. A card at zero or below
  // is left alone.
  if (nextCard->GetCardValue() > 0) RaiseValue(nextCard, nextCard->GetCardValue());
  co_await Seconds(0.2f);
  co_await CoCheckForActivations({});
  Hud().UpdateUI();
}

// A fresh board, a little stronger than the old one.
Co CardAbilityController::CoFlee(Ref<Card>) {
  // Hidden cards go back as well, and the lanes are cleared before the new deal.
  co_await CoShuffleBack(GetAllLaneCards());
  co_await Board().CoDealLaneCards();
  co_await Board().CoCheckForHiddenCard();
  // Runs after the check for hidden cards, so that cards turned up by it get the bonus too. Those
  // still face down get none.
  for (const Ref<Card>& card : GetAllRevealedLaneCards())
    if (card->CardHasValue()) RaiseValue(card, fleeBonus, nullptr);
  Hud().UpdateUI();
  co_await NextFrame();
}

// All card actions of the turn go into the weakest item or spell.
Co CardAbilityController::CoFocus(Ref<Card> spellCard) {
  // The bonus further down is read after this doubling and before the points are spent; moving
  // either call would change it.
  DoubleActionPoints();
  co_await Seconds(0.5f);
  Cards cards = GetAllRevealedLaneAndSlotCards().Where([&](const Ref<Card>& card) {
    return card != spellCard && (card->IsItemCard() || card->cardClass == CardClass::spell) &&
           card->CardHasValue();
  });
  if (!cards.IsEmpty()) {
    cards.SortBy([](const Ref<Card>& card) { return card->GetCardValue(); });
    RaiseValue(cards.First(), GetActionBonus());
    co_await CoCheckForActivations({});
  }
  // Outside the condition on purpose of the order: the points are gone even if no card could take
  // the bonus.
  SpendActionPoints();
  co_await NextFrame();
}

// All card actions of the turn become blows, each a little weaker than the one before.
Co CardAbilityController::CoFrenzy(Ref<Card>) {
  DoubleActionPoints();
  co_await Seconds(0.5f);
  float waitTime = 0.5f;
  // The count is read once, after the doubling. If it then stands at 4, the blows are 4, 3, 2 and
  // 1, or 10 in all before modifications.
  for (int damage = Board().currentCardActions; damage > 0; --damage) {
    const Cards targets = GetAllRevealedLaneCards().Where(IsAttackable);
    if (targets.IsEmpty()) break;
    co_await CoHit(ListExtensions::GetRandom(targets), damage, true);
    co_await Seconds(waitTime);
    // The pause starts at half a second and loses 0.05 per blow until it is no longer above 0.1.
    if (waitTime > 0.1f) waitTime -= 0.05f;
  }
  SpendActionPoints();
  co_await NextFrame();
}

// Two items from beside become one here.
Co CardAbilityController::CoFuse(Ref<Card>, Ref<LaneController> targetLane) {
  Cards items;
  for (const Ref<LaneController>& lane : GetAdjacentLanes(targetLane))
    items.AddAll(lane->currentLaneCards.Where(
        [](const Ref<Card>& card) { return card->IsItemCard() && !card->isHidden; }));
  // Checked before anything is destroyed, or the items would be lost with no room for the new one.
  if (!targetLane->HasSpaceForCard() || items.IsEmpty()) co_return;
  // Taking a card out of the list keeps it from being chosen twice. A single item is enough; it is
  // then remade alone with its old value.
  Cards fused;
  while (!items.IsEmpty() && fused.Count() < 2) fused.Add(ListExtensions::TakeRandom(items));
  // Summed while the cards still exist: 3 and 5 make an item of 8.
  const int totalNewValue = fused.Sum([](const Ref<Card>& card) { return card->value; });
  co_await CoDestroyAll(fused, "DESTROY_CARD_FX");

  // The new class does not depend on the old ones, so two swords may become a potion.
  static const List<CardClass> classes{CardClass::sword, CardClass::shield, CardClass::potion,
                                       CardClass::coin};
  const Ref<Card> fusedItemCard = NewCard(New<CardData>(ListExtensions::GetRandom(classes), totalNewValue),
                                          targetLane->object->Position());
  co_await CoAppear(fusedItemCard);
  fusedItemCard->cardUI->ToggleDrag(false);
  co_await targetLane->CoAddCardToLane(fusedItemCard, false);
  // The card may have left play while it was being added to the lane, hence the test.
  if (IsInPlay(fusedItemCard)) fusedItemCard->isDraggable = true;
}

// The player looks at some monsters of the deck and sends one away.
Co CardAbilityController::CoGaze(Ref<Card>) {
  const List<Held<CardData>> monsters =
      Board().deck.Where([](const Held<CardData>& card) { return card->cardClass == CardClass::monster; });
  if (!monsters.IsEmpty()) {
    const Held<GazeMenuController> menu = Create<GazeMenuController>(Hud().GazeMenuPrefab).Get();
    menu->Display(monsters);
    // Nothing is removed from the deck here; the spell just waits until the menu reports that it
    // is done.
    co_await Until([menu] { return menu->isDone; });
  }
  co_await NextFrame();
}

// This lane's coins strike the lanes beside it.
Co CardAbilityController::CoGreed(Ref<Card>, Ref<LaneController> targetLane) {
  const Cards coins = targetLane->currentLaneCards.Where(
      [](const Ref<Card>& card) { return card->cardClass == CardClass::coin; });
  // Hidden coins add nothing: 2 and 3 face up beside a hidden 4 deal 5.
  const int damage = coins.Sum([](const Ref<Card>& coin) { return coin->isHidden ? 0 : coin->value; });
  if (!coins.IsEmpty())
    co_await CoHitAll(GetAttackableCardsInAdjacentLanes(GetAdjacentLanes(targetLane)), damage);
  co_await NextFrame();
}

// What was sold last comes back into the deck, faster and faster.
Co CardAbilityController::CoHeist(Ref<Card> spellCard) {
  const int amount = AmountOf(spellCard);
  // Ends early when the pile of sold cards runs out: with an amount of 3 and two cards sold, two
  // come back.
  for (int i = 0; i < amount && !Board().cardsSold.IsEmpty(); ++i) {
    const float speed = GetSpeed(i);
    const Held<CardData> sold = Board().cardsSold.TakeLast();
    // The deck gets the data before the animation starts. The card made next only shows the way
    // there.
    Board().InsertIntoDeck(sold);
    const Ref<Card> card = NewCard(sold, Game().shopAnchor->Position());
    card->cardUI->ToggleDrag(true);
    TweenScale(card->object, 1, 0.2f / speed)->SetEase(Ease::OutBack);
    // Lasts as long as the tween above, so the bounce begins at full size; change both together.
    co_await Seconds(0.2f / speed);
    Game().DisplayCardBounceAnimation(card, speed);
    co_await Seconds(0.5f / speed);
    ShowFx("SHUFFLE_BACK_CARD_FX", card);
    co_await card->CoReturnToDeckAnimation(speed, true);
    Hud().UpdateUI();
  }
  Hud().UpdateUI();
}

// Monsters flee to the bottom of their lanes; who stands there already has nowhere to go.
Co CardAbilityController::CoHorn(Ref<Card> spellCard) {
  const int damage = AmountOf(spellCard);
  for (const Ref<LaneController>& lane : Board().lanes) {
    // Walks a copy, because hits and moves change the lane's own list during the loop.
    for (const Ref<Card>& monster : Cards(lane->currentLaneCards)) {
      // Looked up anew, as earlier steps may have moved or removed the monster. With revealed
      // monsters A, B, C from the bottom up, A is struck; if it survives, B goes below it and then
      // C below B. If A dies, B has become the bottom card and is struck instead.
      const int index = lane->currentLaneCards.IndexOf(monster);
      if (index < 0 || !monster->isMonsterCard() || monster->isHidden) continue;
      if (index == 0) {
        ShowFx("INTIMIDATE_FX", monster);
        co_await Seconds(0.28333333f);
        co_await CoHit(monster, damage);
      } else {
        Bounce(monster);
        PushToBack(monster);
        co_await CoMeetBola(monster);
      }
      co_await Seconds(0.2f);
    }
  }
}

// Through the top card into all below it, which take twice as much.
Co CardAbilityController::CoImpale(Ref<Card> spellCard, Ref<LaneController> targetLane) {
  const Ref<Card> top = targetLane->TopCard();
  const int amount = AmountOf(spellCard);
  List<Co> hits;
  // Starts just below the top card. An empty lane gives -2 and a single card -1, so the loop is
  // skipped. With an amount of 3, covered cards take 6 and the top card 3.
  for (int i = targetLane->currentLaneCards.Count() - 2; i >= 0; --i) {
    const Ref<Card> covered = targetLane->currentLaneCards[i];
    if (!covered->isAttackable || covered->isHidden) continue;
    hits.Add(CoHit(covered, 2 * amount));
    ShowFx("DEAL_DAMAGE_FX", covered);
  }
  if (top && top->isAttackable) {
    hits.Add(CoHit(top, amount));
    ShowFx("DEAL_DAMAGE_FX", top);
  }
  co_await Game().CoWaitForAllCoroutines(std::move(hits));
  co_await NextFrame();
}

// Strikes a top card at random, and again as long as it kills.
Co CardAbilityController::CoLash(Ref<Card> spellCard) {
  const int damage = AmountOf(spellCard);
  for (bool canContinue = true; canContinue;) {
    const Cards targets = GetAllTopCards().Where(IsAttackable);
    if (targets.IsEmpty()) break;
    const Ref<Card> target = ListExtensions::GetRandom(targets);
    const int value = target->value;
    // Worked out before the hit, since the target's value may be different afterwards. Damage 3
    // against a value of 3 allows another round, against 5 it does not.
    const bool isDeadly = Board().GetDamageAfterModificationsAgainstTargetCard(damage, target, true) >= value;
    ShowFx("CLAW_FX", target);
    co_await CoHit(target, damage, true);
    // Lets covered cards be turned up before the next round looks for targets.
    co_await Board().CoCheckForHiddenCard();
    const bool isUnharmed = IsAttackable(target) && target->value == value;  // it would go on for ever
    canContinue = isDeadly && !isUnharmed;
  }
}

// All of the hero's health but one flows into the other cards.
Co CardAbilityController::CoLeak(Ref<Card> spellCard) {
  const Ref<Card> hero = Board().heroCard;
  Cards cards = GetAllRevealedLaneAndSlotCards().Where(
      [&](const Ref<Card>& card) { return card != spellCard && card->CardHasValue(); });
  const int pool = hero->health - 1;
  // Guards the division below against zero cards, and keeps a hero with one health or less
  // unchanged.
  if (cards.IsEmpty() || pool < 1) co_return;
  // Shuffled so that chance decides who gets the remainder.
  ExtensionMethods::Shuffle(cards);
  // With 9 health and three cards, the pool of 8 gives a share of 2 and a rest of 2, so the cards
  // gain 3, 3 and 2.
  const int share = pool / cards.Count(), rest = pool % cards.Count();
  // With fewer points than cards, such as 2 for five, two cards gain 1 each and the others are
  // dropped, so no effect plays on them.
  if (share == 0) cards = cards.Slice(0, rest);
  // All values and the hero's health are set before the first pause, so no half-finished transfer
  // can be seen by other code.
  for (int i = 0; i < cards.Count(); ++i)
    cards[i]->SetCardValue(cards[i]->GetCardValue() + share + (i < rest ? 1 : 0));
  hero->health = 1;
  for (const Ref<Card>& card : cards) {
    card->cardUI->UpdateUI();
    Bounce(card);
    ShowFx("INCREASE_CARD_VALUE_FX", card);
    co_await Seconds(0.01f);
  }
  hero->cardUI->UpdateUI();
  Bounce(hero);
  co_await CoCheckForActivations({});
}

// Heals the hero by the top card's value and leaves the card itself as it is. An empty lane or a
// card without a value heals nothing.
Co CardAbilityController::CoLeech(Ref<LaneController> targetLane) {
  if (const Ref<Card> top = targetLane->TopCard(); top && top->CardHasValue())
    HealHeroForAmount(top->GetCardValue());
  co_await NextFrame();
}
