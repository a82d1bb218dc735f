/*
 * Deals a turn's cards and sets off what a deal triggers. Draw fills a shared list from the decks,
 * led by counters that grow with each draw; CoDealLaneCards shuffles that list, pairs the cards
 * with lanes, flies them there and lets the lanes take them in. An empty list means that the deck
 * is used up, and the lanes close by a slot instead. Then the lanes' offsets are evened out, the
 * cards slide to their slots, and, if the hero still lives, items and stickers act. This order
 * matters, as each step works on the board the one before has left.
 */
#include <random>

#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "playerdata/ChestManager.h"
#include "playerdata/Teaching.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneCardDealData.h"
#include "table/board/LaneController.h"
#include "table/board/LessonRules.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/StickerAbilityController.h"
#include "table/spells/StickerController.h"
#include "table/tavern/ClothRollUIController.h"

namespace {

constexpr int drawsPerTurn = 4;

// The run's seed decides, not the moment: whoever ends the app because no chest has come, and deals again,
// finds none again.
float LuckWithChest() {
  // The deck's index gives each deck of a run a number of its own, from 0 to 1. The generator is
  // made anew on each call, so asking again for the same deck yields the same number.
  std::mt19937 luck(uint32_t(Game().generalSeededRandom.Seed()) + uint32_t(Board().currentDeckIndex));
  return float(luck()) / float(std::mt19937::max());
}

}  // namespace

// ---------------------------------------------------------------- the draw

// One chance of a chest a deck, late in the fifth deck or later.
bool BoardController::IsChestDue() const {
  // With 40 cards at the start and a threshold of 0.75, the chest is due once 10 or fewer remain.
  return currentDeckIndex >= 4 && GetTotalDeckPercentDealt() >= spawnChestAfterDeckPercentDealt &&
         !chestSpawned;
}

Held<CardData> BoardController::DrawChest() {
  // Set before the attempt, so a refusal uses up the chance as well. An ordinary card then takes
  // the chest's place; DrawCard has made sure that there is one.
  chestSpawned = true;
  std::string reason;
  if (!ChestManager::Instance || !ChestManager::Instance->TrySpawnRunChest(reason, LuckWithChest()))
    return deck.TakeFirst();
  AddChest();
  return chestDeck.TakeFirst();
}

// Takes one card by rank. Classic mode asks for a spell, then a chest, then the deck; the other
// modes for a boss, a chest, a spell, a crate, then the deck. What is due but outranked keeps its
// counter and is asked for again at the next draw. An empty deck ends it all, even if spells or
// bosses are left.
Held<CardData> BoardController::DrawCard() {
  if (deck.IsEmpty()) return {};
  if (IsTutorial()) return deck.TakeFirst();
  const bool hasBosses = !IsClassicMode();
  // With a spellFrequency of 4 every fourth draw is a spell, if nothing outranks it: DrawSpell
  // sets the counter to 0, Draw raises it to 1 for that same draw, and three other cards bring it
  // to 4.
  const bool isSpellDue = cardsDealt >= spellFrequency && !spellDeck.IsEmpty();
  if (hasBosses && bossSpawnCounter >= spawnBossFrequency && !bossDeck.IsEmpty()) {
    bossSpawnCounter = 0;
    return bossDeck.TakeFirst();
  }
  if (!hasBosses && isSpellDue) return DrawSpell();
  if (IsChestDue()) return DrawChest();
  if (hasBosses && isSpellDue) return DrawSpell();
  if (hasBosses && crateSpawnCounter >= crateSpawnTrigger && !obstacleDeck.IsEmpty())
    return obstacleDeck.TakeFirst();
  return deck.TakeFirst();
}

Held<CardData> BoardController::DrawSpell() {
  cardsDealt = 0;
  return spellDeck.TakeFirst();  // shuffled: everybody has the same one next, whatever was drawn in play
}

void BoardController::Draw() {
  List<Held<CardData>>& drawn = cardDataForCardsThatAreGoingToBeDealed;
  drawn.Clear();
  for (int draws = Lesson().CardsPerDraw(); draws > 0; --draws) {
    if (const Held<CardData> card = DrawCard()) drawn.Add(card);
    ++crateSpawnCounter;  // these grow on an empty draw too
    ++bossSpawnCounter;
    ++chestSpawnCounter;
    ++cardsDealt;
  }
  // Two cards drawn get two obstacles beside them. An empty draw stays empty, since
  // CoDealLaneCards takes that as the sign to close the lanes.
  while (!IsTutorial() && !drawn.IsEmpty() && drawn.Count() < drawsPerTurn)
    drawn.Add(New<CardData>(CardClass::obstacle, 1));
}

// ---------------------------------------------------------------- the deal

Co BoardController::CoDealLaneCards() {
  co_await CoCheckForHiddenCard();
  co_await Items().CoWaitForStrikes();  // what they kill may leave cards for the deck
  Draw();

  List<LaneCardDealData> deals;
  List<Held<CardData>>& drawn = cardDataForCardsThatAreGoingToBeDealed;
  // Otherwise the obstacles that Draw has filled up with would go to the last lanes.
  ExtensionMethods::Shuffle(drawn);
  for (const Ref<LaneController>& lane : lanes)
    if (!drawn.IsEmpty() && (lane->currentLaneCards.IsEmpty() || !Lesson().DealsIntoEmptyLanesOnly()))
      deals.Add({drawn.TakeFirst(), lane});

  for (int i = 0; i < deals.Count(); ++i) {
    deals[i].cardToDeal = FlyFromPile(deals[i].cardData, deals[i].targetlane);
    // A flight takes 0.3 s and the next card starts after 0.1 s, so the flights overlap.
    co_await Seconds(0.1f);
  }
  co_await Seconds(0.1f);
  // The new cards still hover above the lanes and belong to none, so the Pike chooses among those
  // that were there before.
  if (HasItem(ItemName::Pike)) co_await CoStrikeWithPike();

  if (!deals.IsEmpty()) {
    while (!deals.IsEmpty()) {
      co_await deals.First().targetlane->CoDealCardToLane(deals.First().cardToDeal, false);
      deals.RemoveAt(0);
    }
  } else {
    // The deck is used up: the lanes push their cards out towards the hero and close, slot by slot.
    for (const Ref<LaneController>& lane : lanes) {
      if (!deck.IsEmpty()) break;  // a slime has died since the draw
      co_await lane->CoDealCardToLane({}, false);
      // Asked again, because the push itself may have brought cards back into the deck. The offset
      // stops at 3.
      if (deck.IsEmpty() && lane->blockedSlotsOffset <= 2) ++lane->blockedSlotsOffset;
    }
  }
  UpdateLaneBlockOffsets();
  for (const Ref<LaneController>& lane : lanes) {
    // Goes through a copy, as a card's stickers may take cards out of the lane meanwhile. CoSettle
    // passes over those no longer in play.
    for (const Ref<Card>& card : List(lane->currentLaneCards)) co_await CoSettle(card, lane);
    co_await Seconds(0.1f);
  }
  co_await Stickers().CoCheckForPushAfterMove();
  Game().clothRollUIController->SetRollAnimToOffset(lowestCommonBlockOffsetForLanesWithCards);
  co_await Seconds(0.2f);
  if (!Game().heroIsDead) co_await CoOnDraw();
  co_await NextFrame();
}

Ref<Card> BoardController::FlyFromPile(Held<CardData> data, Ref<LaneController> lane) {
  const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
  card->Setup(std::move(data), false);
  lane->UpdateUI();
  card->isDraggable = false;
  card->cardUI->ToggleCardSide(true);
  PlaceOnPile(card);
  FlyAboveLane(card, lane, 0.3f);
  return card;
}

void BoardController::PlaceOnPile(Ref<Card> card) {
  card->object->SetParent(Game().CanvasUI->object);
  card->object->SetSiblingIndex(1);  // below the menus
  // Starts from the last card of the pile, so this has to come before FlyAboveLane, which calls
  // RemoveDeckCard.
  card->object->SetPosition(
      (Game().deckCards.IsEmpty() ? Game().deckAnchor : Game().deckCards.Last())->Position());
  card->object->SetLocalScale(0.3f);
  card->object->SetLocalAngles({-80, -50, float(Chance::Range(-3, 3))});
}

void BoardController::FlyAboveLane(Ref<Card> card, Ref<LaneController> lane, float seconds) {
  // The first slot that is not blocked. As the offset can reach 3, a lane needs at least four
  // slots.
  const Vector3 slot = lane->cardSlots[lane->blockedSlotsOffset]->Position();
  TweenScale(card->object, 1, seconds)->SetEase(Ease::InOutSine);
  TweenAngles(card->object, {0, 0, float(Chance::Range(-3, 3))}, seconds)->SetEase(Ease::InOutSine);
  TweenPosition(card->object, slot + Vector3(0, 2), seconds)->SetEase(Ease::InOutSine);
  PlaySound(SoundName::CardFlip);
  Game().RemoveDeckCard();
}

Co BoardController::CoStrikeWithPike() {
  const List<Ref<Card>> targets = Spells().GetAllLaneCards().Where(CanBeStruck);
  if (targets.IsEmpty()) co_return;
  const Ref<Card> target = ListExtensions::GetRandom(targets);
  ShowFx("PIKE_FX", target);
  co_await Seconds(0.25f);
  co_await Items().CoPike(target);
}

// A card slides to its place, and what it does when it is moved happens.
Co BoardController::CoSettle(Ref<Card> card, Ref<LaneController> lane) {
  if (!IsInPlay(card)) co_return;
  card->cardUI->ToggleDrag(false);
  const int position = lane->GetCardPositionIndexInLaneWithOffset(card);
  // A card without a slot in the lane does not slide, but its stickers still act.
  if (lane->currentLaneCards.Contains(card) && position >= 0 && position < lane->cardSlots.Count()) {
    card->object->SetParent(lane->cardSlots[position]);
    TweenOnto(card->object, lane->cardSlots[position], 0.1f)->SetEase(Ease::OutBack);
    PlaySound(SoundName::CardMoves);
  }
  using enum StickerData::StickerName;
  co_await Stickers().CoWhenMoved(
      card, {WhenMovedIncreaseValue, WhenMovedDecreaseValue, WhenMovedDealDamageToHero});
  const int laneIndex = lanes.IndexOf(lane);
  // Asked a second time, since the stickers above may have removed the card. Lanes and player
  // slots share their numbers, which is why the index can be cast; lane 1 is left out.
  if (!IsInPlay(card) || !card->HasSticker(EquipDestroyInSlotBelow) || laneIndex == 1) co_return;
  if (const Ref<Card> below = GetPlayerCardSlot(SlotType(laneIndex))->currentCard)
    co_await below->CoRemoveCard(true, false, false);
}

// Brings all lanes to the lowest offset among those that count. With an empty deck, offsets of 2,
// 1, 3 and 2, and no cards in the second lane, all become 2. While the deck has cards, empty lanes
// count too, and all would become 1. With no cards anywhere it is 3.
void BoardController::UpdateLaneBlockOffsets() {
  lowestCommonBlockOffsetForLanesWithCards = 3;
  for (const Ref<LaneController>& lane : lanes)
    if (!lane->currentLaneCards.IsEmpty() || !deck.IsEmpty())  // cards are still to come
      lowestCommonBlockOffsetForLanesWithCards =
          std::min(lowestCommonBlockOffsetForLanesWithCards, lane->blockedSlotsOffset);
  for (const Ref<LaneController>& lane : lanes)
    lane->blockedSlotsOffset = lane->lowestCommonBlockedSlotsOffset =
        lowestCommonBlockOffsetForLanesWithCards;
}

// ---------------------------------------------------------------- what a draw triggers

Co BoardController::CoOnDraw() {
  weakenIsActive = false;
  if (HasItem(ItemName::Eye)) co_await Items().CoEye();

  Items().WakeItemsAtDraw();

  using enum InventoryItemData::InventoryItemName;
  if (HasItem(Lens) && !lanes[1]->currentLaneCards.IsEmpty() &&
      lanes[1]->currentLaneCards.First()->isHidden) {
    const Ref<Card> newest = lanes[1]->currentLaneCards.First();
    TrailFromItem(Lens, newest);
    Items().ShakeItem(Lens);
    ShowFx("REVEAL_CARD_FX", newest);
    co_await CoTurnRoutine(newest);
  }
  if (HasItem(Bait)) co_await Items().CoBait();
  if (HasItem(Prayerbeads)) co_await Items().CoPrayerbeads();
  if (HasItem(Oil)) co_await Items().CoOil();
  if (const Ref<Card> kept = GetPlayerCardSlot(SlotType::backpack)->currentCard;
      CanUseItem(Blueprint) && kept && kept->IsItemCard())
    co_await Items().CoBluePrint(kept);

  // Zeroed after the items have acted, so nothing they added to it reaches the stickers below.
  monstersDefeatedThisActionAmount = 0;
  for (const Ref<Card>& card : Spells().GetAllRevealedLaneCards())
    co_await Stickers().CoActAt(StickerAbilityController::Moment::Draw, card);

  if (CurrentMode() == GameMode::Mode::ascension && AscensionLevel() >= 4) co_await CoWearBackpack();
}

Co BoardController::CoWearBackpack() {
  const Ref<Card> kept = GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (!kept || !(kept->IsItemCard() || kept->CardIsSpellWithValue())) co_return;
  // A 5 becomes a 2; a 3 becomes 0 and the card is removed.
  kept->SetCardValue(kept->GetCardValue() - 3);
  kept->cardUI->UpdateUI();
  Bounce(kept);
  if (kept->GetCardValue() == 0) co_await kept->CoRemoveCard(true, false, false);
}

Co BoardController::CoMoveCardToTargetPosition(Ref<Card> card, Vector3 targetPosition) {
  card->object->SetParent(Game().dragAnchor);
  TweenPosition(card->object, targetPosition, 0.5f)->SetEase(Ease::OutBack);
  // A little longer than the tween, so the card has arrived when the caller goes on.
  co_await Seconds(0.6f);
}
