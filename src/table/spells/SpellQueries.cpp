/*
 * Finds the cards and lanes that spells act on, and holds the small steps several spells share.
 * The queries build new lists from the board's lanes and slots at each call, so a caller may move
 * or destroy cards while walking a result, but must ask again to see what has changed. The broader
 * lists are made by filtering or joining the simpler ones. A few methods do change the run: they
 * double or clear the card actions, or heal the hero.
 */
#include "platform/base/Log.h"
#include "playerdata/GameDataManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"

DESCRIBE(CardAbilityController)

List<Ref<LaneController>> CardAbilityController::GetAdjacentLanes(Ref<LaneController> targetLane) const {
  const List<Ref<LaneController>>& lanes = Board().lanes;
  const int index = lanes.IndexOf(targetLane);
  List<Ref<LaneController>> adjacent;
  // The right neighbour comes first, then the left; a lane at the edge has just one. The test for
  // index >= 0 matters for an unknown lane: IndexOf gives -1, and -1 + 1 would wrongly pick lane
  // 0.
  if (index >= 0 && index + 1 < lanes.Count()) adjacent.Add(lanes[index + 1]);
  if (index - 1 >= 0) adjacent.Add(lanes[index - 1]);
  return adjacent;
}

List<Ref<Card>> CardAbilityController::GetAllPlayerSlotCards() const {
  List<Ref<Card>> cards;
  // The hero's slot is not among these, so spells that raise or reduce slot cards leave the hero
  // alone.
  for (const SlotType type : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
    if (const Ref<Card> card = Board().GetPlayerCardSlot(type)->currentCard) cards.Add(card);
  return cards;
}

// Takes cards at any depth, so a caller that wants only uncovered ones must test IsCovered itself,
// as CoRevenge does.
List<Ref<Card>> CardAbilityController::GetAttackableCardsInAdjacentLanes(
    const List<Ref<LaneController>>& adjacentLanes) const {
  List<Ref<Card>> cards;
  for (const Ref<LaneController>& lane : adjacentLanes)
    cards.AddAll(lane->currentLaneCards.Where(CanBeStruck));
  return cards;
}

List<Ref<Card>> CardAbilityController::GetRevealedMonsterCardsInAdjacentLanes(
    const List<Ref<LaneController>>& adjacentLanes) const {
  List<Ref<Card>> cards;
  for (const Ref<LaneController>& lane : adjacentLanes)
    cards.AddAll(lane->currentLaneCards.Where(
        [](const Ref<Card>& card) { return IsRevealed(card) && card->isMonsterCard(); }));
  return cards;
}

// Holds at most one card per lane; empty lanes add nothing, so positions in the result don't match
// lane numbers.
List<Ref<Card>> CardAbilityController::GetAllTopCards() const {
  List<Ref<Card>> cards;
  for (const Ref<LaneController>& lane : Board().lanes)
    if (const Ref<Card> top = lane->TopCard()) cards.Add(top);
  return cards;
}

List<Ref<Card>> CardAbilityController::GetAllLaneCards() const {
  List<Ref<Card>> cards;
  for (const Ref<LaneController>& lane : Board().lanes) cards.AddAll(lane->currentLaneCards);
  return cards;
}

List<Ref<Card>> CardAbilityController::GetAllRevealedLaneCards() const {
  return GetAllLaneCards().Where(IsRevealed);
}

// With shouldBeRevealed false, hidden and revealed cards both count; it does not mean hidden ones
// only.
List<Ref<Card>> CardAbilityController::GetAllCardsOfType(CardClass type, bool shouldBeRevealed) const {
  return GetAllLaneCards().Where([&](const Ref<Card>& card) {
    return card->cardClass == type && (!shouldBeRevealed || IsRevealed(card));
  });
}

List<Ref<Card>> CardAbilityController::GetAllRevealedLaneAndSlotCards() const {
  List<Ref<Card>> cards = GetAllRevealedLaneCards();
  // Slot cards are added without a test for being revealed, and they come after the lane cards.
  cards.AddAll(GetAllPlayerSlotCards());
  return cards;
}

// ---------------------------------------------------------------- tests

bool CardAbilityController::CardIsNotABoss(Ref<Card> card) const {
  // Anything that is not a monster passes, whatever its cardBossType says.
  return card->cardData->cardClass != CardClass::monster || card->cardData->cardBossType == BossType::none;
}
bool CardAbilityController::CardIsSpellWithValue(Ref<Card> card) const {
  return card->CardIsSpellWithValue();
}
int CardAbilityController::GetCardValue(Ref<Card> card) const { return card->GetCardValue(); }
bool CardAbilityController::IsItemCard(Ref<Card> card) const { return card->IsItemCard(); }
bool CardAbilityController::IsItemCard(CardClass cardClass) const { return IsItemClass(cardClass); }
bool CardAbilityController::CardHasValue(Ref<Card> card) const { return card->CardHasValue(); }

// ---------------------------------------------------------------- helpers of single spells

int CardAbilityController::GetSiphoneHealthAmount(Ref<Card> spellCard) const {
  return GetAllCardsOfType(CardClass::monster, true).Count() *
         spellCard->cardData->cardAbility->cardAbilityAmount;
}

// Uses the count as it stands: 3 actions give 6, but 12 once DoubleActionPoints has run, as in
// CoPoise.
int CardAbilityController::GetActionBonus() const { return 2 * Board().currentCardActions; }

// Turns 3 actions into 6 and announces the 3 gained; 0 stays 0. Callers read the count after this
// and before SpendActionPoints clears it.
void CardAbilityController::DoubleActionPoints() {
  const int gained = Board().currentCardActions;
  Board().currentCardActions += gained;
  Hud().UpdateUI();
  ShowNewActions(gained);
  Bounce(Board().heroCard);
}

void CardAbilityController::SpendActionPoints() {
  Board().currentCardActions = 0;
  Hud().UpdateUI();
}

// Searches the hands and the backpack besides the lanes, and does not leave out bosses.
List<Ref<Card>> CardAbilityController::GetShackleTargets(Ref<Card> spellCard) const {
  return GetAllRevealedLaneAndSlotCards().Where(
      [&](const Ref<Card>& card) { return card != spellCard && card->isMonsterCard(); });
}

// On a tie the first one found wins, so a lane card goes before an equal slot card. Null if there
// is no potion, which the caller has to test.
Ref<Card> CardAbilityController::GetPotion() const {
  Ref<Card> strongest;
  for (const Ref<Card>& card : GetAllRevealedLaneAndSlotCards())
    if (card->cardClass == CardClass::potion &&
        (!strongest || card->GetCardValue() > strongest->GetCardValue()))
      strongest = card;
  return strongest;
}

// All but those whose own item is on the bar.
List<HeroName> CardAbilityController::GetPossibleHeroNames() const {
  // The item decides, not the name: a hero whose item has left the bar can be drawn again.
  return GameDataManager::Instance->GetAllHeroes()
      .Where([](const Held<HeroData>& hero) { return !HasItem(hero->heroItemName); })
      .Select([](const Held<HeroData>& hero) { return hero->heroName; });
}

Ref<Card> CardAbilityController::GetMeditateTargetCard() const {
  const List<Ref<Card>> targets = GetAllLaneCards().Where(CanBeStruck);
  if (targets.IsEmpty()) return {};
  // Seeded with the turn, so repeated calls in one turn give the same target as long as the list
  // of strikeable cards is unchanged.
  SeededRandom random(Game().turn);
  return ListExtensions::GetRandomWithSeed(targets, random);
}

List<int> CardAbilityController::ShuffleWithConstraints(const List<int>& values) const {
  List<int> shuffled = values;  // one cycle: nobody keeps its own
  // The partner is drawn from below i, so it is never i itself; two values simply trade places.
  // This goes by position: with duplicates a place can still end up with an equal value. Lists of
  // one or none come back unchanged.
  for (int i = values.Count() - 1; i > 0; --i)
    std::swap(shuffled[i], shuffled[ExtensionMethods::rng().Next(i)]);
  return shuffled;
}

// Heals without going above the maximum, while the number shown is the amount asked for.
void CardAbilityController::HealHeroForAmount(int healAmount) {
  const Ref<Card> hero = Board().heroCard;
  Board().HealHeroWithOverhealReturn(healAmount, false);
  hero->cardUI->UpdateUI();
  Bounce(hero);
  ShowHeal(hero, healAmount);
  ShowFx("GAIN_HEALTH_FX", hero);
}

// Stays at 1 up to i = 2, then grows by one each step: 3 gives 2, 4 gives 3, and from 11 on it
// stays at 10.
float CardAbilityController::GetSpeed(int i) { return i < 3 ? 1 : Clamp(float(i - 1), 1.0f, 10.0f); }
