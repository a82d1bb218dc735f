/*
 * Deals the start of a deck: up to ten cards into the lanes and the hero into its slot.
 * CoSetupLaneCards moves cards from deck and spellDeck through the lists picks, opening and tops
 * into the lanes, then flies them in and turns the top ones over. CoDealHeroCard works out the
 * hero's health, then throws the card in along a curve. The counters cardsDealt, spellFrequency
 * and bossSpawnCounter must be set before the lanes are dealt. Which cards come is drawn from
 * generalSeededRandom, while the hero's flight varies through Chance.
 */
#include <cmath>

#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/scenes/Pool.h"
#include "playerdata/GameState.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/tavern/ClothRollUIController.h"
#include "table/tavern/DadorBeerAnimationController.h"

namespace {

using Deck = List<Held<CardData>>;

// Takes one of those that pass out of the deck; nothing, and no draw, when there is none.
template <class Test>
void MovePicked(Deck& from, Deck& to, Test test) {
  // A filtered copy, so removing the picked card from the deck below does not disturb the list it
  // was drawn from.
  const Deck fitting = from.Where(test);
  if (fitting.IsEmpty()) return;
  const Held<CardData> picked = ListExtensions::GetRandomWithSeed(fitting, Game().generalSeededRandom);
  from.Remove(picked);
  to.Add(picked);
}

bool IsMonster(const Held<CardData>& card) { return card->cardClass == CardClass::monster; }
bool IsItem(const Held<CardData>& card) { return IsItemClass(card->cardClass); }
bool IsNoSpell(const Held<CardData>& card) { return card->cardClass != CardClass::spell; }

// The cards a player sees first: two to fight and two to use, where there are enough.
Deck TakeTops(Deck& opening) {
  SeededRandom& random = Game().generalSeededRandom;
  Deck chosen;
  MovePicked(opening, chosen, IsMonster);
  MovePicked(opening, chosen, IsItem);
  ExtensionMethods::ShuffleWithSeed(opening, random);
  // Each insert goes to the front, so with both found the item ends at index 0 and the monster at
  // 1, ahead of the shuffled rest. Both branches below read from the front and so meet these two
  // first.
  for (const Held<CardData>& card : chosen) opening.Insert(0, card);

  const Deck monsters = opening.Where(IsMonster);
  const Deck others =
      opening.Where([](const Held<CardData>& card) { return !IsMonster(card) && IsNoSpell(card); });
  Deck tops;
  // With too few of either kind, the other branch takes the front two, whatever they are, and then
  // up to two that are not spells. It can therefore return fewer than four cards.
  if (monsters.Count() >= 2 && others.Count() >= 2) {
    tops = {monsters[0], monsters[1], others[0], others[1]};
    opening.RemoveAll([&](const Held<CardData>& card) { return tops.Contains(card); });
  } else {
    while (tops.Count() < 2 && !opening.IsEmpty()) tops.Add(opening.TakeFirst());
    for (int i = 0; i < 2; ++i)
      if (const int index = opening.FindIndex(IsNoSpell); index >= 0) tops.Add(opening.TakeAt(index));
  }
  // The index in this list becomes the lane index, so without the shuffle the monsters would sit
  // in the first two lanes.
  ExtensionMethods::ShuffleWithSeed(tops, random);
  return tops;
}

}  // namespace

Co BoardController::CoSetupLaneCards() {
  SeededRandom& random = Game().generalSeededRandom;
  List<int> heaps{1, 2, 3, 4};
  ExtensionMethods::ShuffleWithSeed(heaps, random);
  if (CurrentMode() == GameMode::Mode::ascension && AscensionLevel() >= 6) {
    // Nine cards instead of ten, in a fixed order from lane 0 to lane 3. The shuffle above has
    // drawn by then, so the seeded sequence is the same with or without this rule.
    heaps = {1, 2, 3, 3};
    for (const Ref<LaneController>& lane : lanes)
      lane->blockedSlotsOffset = lane->lowestCommonBlockedSlotsOffset = 1;
    Game().clothRollUIController->SetRollAnimToOffset(1);
  }

  Deck picks;
  // At most nine picks come together here: five monsters of value 8 or less, then one card of each
  // of four classes. They leave the deck before it is balanced, so none of them can be dealt a
  // second time.
  for (int i = 0; i < 5; ++i)
    MovePicked(deck, picks, [](const Held<CardData>& card) { return IsMonster(card) && card->value < 9; });
  for (const CardClass each : {CardClass::sword, CardClass::shield, CardClass::potion, CardClass::coin})
    MovePicked(deck, picks, [&](const Held<CardData>& card) { return card->cardClass == each; });
  ExtensionMethods::ShuffleWithSeed(picks, random);
  deck = CreateBalancedDeck(deck);

  Deck opening;
  for (const int heap : heaps) {
    for (int i = 0; i < heap; ++i) {
      // The counter restarts at 0 and is raised again for the spell itself. With a frequency of 4
      // and enough spells, the fifth and the ninth card are spells.
      if (cardsDealt == spellFrequency && !spellDeck.IsEmpty()) {
        MovePicked(spellDeck, opening, [](const Held<CardData>&) { return true; });
        cardsDealt = 0;
      } else if (!picks.IsEmpty()) {
        opening.Add(picks.TakeFirst());
      }
      ++cardsDealt;
      ++bossSpawnCounter;
    }
  }

  const Deck tops = TakeTops(opening);
  // heaps has four entries, so there must be no more than four lanes. The first card into a lane
  // comes from tops, the others from what TakeTops left in opening. A place without data stays
  // empty.
  for (int i = 0; i < lanes.Count(); ++i) {
    for (int k = 0; k < heaps[i]; ++k) {
      Held<CardData> data;
      if (k == 0)
        data = i < tops.Count() ? tops[i] : Held<CardData>();
      else if (!opening.IsEmpty())
        data = opening.TakeFirst();
      if (!data) continue;
      const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
      card->Setup(data, false);
      lanes[i]->InsertCardToLane(card, 0, false);
      card->isDraggable = false;
      card->cardUI->ToggleCardSide(true);
      card->object->SetLocalScale(0);
    }
  }

  float wait = 0.15f;
  for (const Ref<LaneController>& lane : lanes) {
    // Walks a copy, since the lane's list may change while this coroutine is suspended. The
    // flights are started without waiting for them, so they overlap; the gaps grow from 0.15 s by
    // 0.01 s per card, about 1.95 s in all for ten cards.
    for (const Ref<Card>& card : List(lane->currentLaneCards)) {
      Start(this, CoDealAnimation(card, lane));
      co_await Seconds(wait);
      wait += 0.01f;
    }
  }
  // A deal animation lasts about 0.4 s, so the last card has landed before the first one turns.
  co_await Seconds(0.5f);
  List<Routine> turns;
  for (const Ref<LaneController>& lane : lanes) {
    if (const Ref<Card> top = lane->TopCard()) turns.Add(Start(this, CoTurnRoutine(top)));
    co_await Seconds(0.05f);
  }
  co_await Seconds(1.05f);
  co_await CoWaitForAll(turns);  // a boss's sticker may bring more cards into the lanes
  if (HasItem(ItemName::Lens) && !lanes[1]->currentLaneCards.IsEmpty()) co_await CoRevealThroughLens();
}

Co BoardController::CoRevealThroughLens() {
  Items().ShakeItem(ItemName::Lens);
  List<Co> turns;
  for (const Ref<Card>& card : List(lanes[1]->currentLaneCards)) {
    // A card that is already face up gets neither a turn nor an effect.
    if (!card->isHidden) continue;
    turns.Add(CoTurnRoutine(card));
    ShowFx("REVEAL_CARD_FX", card);
    TrailFromItem(ItemName::Lens, card);
  }
  co_await Game().CoWaitForAllCoroutines(std::move(turns));
}

// Both handles are taken by value because the coroutine outlives the loop pass that starts it.
Co BoardController::CoDealAnimation(Ref<Card> card, Ref<LaneController> lane) {
  PlaceOnPile(card);
  FlyAboveLane(card, lane, 0.2f);
  co_await Seconds(0.2f);
  // The slot is looked up after the flight, and the card is parented to it before the last tween,
  // whose target of zero is relative to the parent. With an index out of range the card keeps its
  // old parent.
  const int position = lane->GetCardPositionIndexInLaneWithOffset(card);
  if (position >= 0 && position < lane->cardSlots.Count()) card->object->SetParent(lane->cardSlots[position]);
  card->cardUI->ToggleDrag(false);
  TweenLocalPosition(card->object, {}, 0.2f)->SetEase(Ease::OutBack);
}

// ---------------------------------------------------------------- the hero

Co BoardController::CoDealHeroCard() {
  const Ref<Card> hero = Pool::Named("Game").Take<Card>("Card");
  hero->object->SetLocalScale(0);
  hero->isDraggable = false;
  const Held<CardData> data = New<CardData>();
  data->health = CurrentMode() == GameMode::Mode::ascension && AscensionLevel() >= 1 ? 10 : 13;
  // Three health less for each stage after the first: at 3 stages, 13 - 3 * 2 = 7. With 0 or 1
  // stages nothing is taken off. maxHealth is copied afterwards so that it includes the loss.
  if (CurrentVariant() == GameMode::ModeVariant::challengeDeathsDeal)
    data->health -= 3 * std::max(0, SavedChallengeStages() - 1);
  data->maxHealth = data->health;
  data->heroData = CurrentGame().heroData;
  hero->Setup(data, false);
  hero->cardUI->ToggleCardSide(true);
  heroCard = hero;
  Hud().UpdateUI();
  Game().dadorBeerAnimationController->PlayAnimation(DadorBeerAnimationController::AnimationType::serve);

  const Ref<PlayerCardSlot> slot = GetPlayerCardSlot(SlotType::hero);
  hero->object->SetParent(slot->object, false);
  const float side = Chance::Fraction() < 0.5f ? -1.0f : 1.0f;
  hero->object->SetAnchoredPosition({side * Chance::Range(250.0f, 300.0f), -700});
  hero->object->SetLocalScale(1);
  co_await Seconds(0.1f);

  PlaySound(SoundName::CardSelect);
  hero->cardUI->ToggleDrag(true);
  const Vector2 from = hero->object->AnchoredPosition();
  // The second control point leans to the side the card comes from. A start at x = -250 gives 75
  // and so a swing of -75; the first control point is then (-175, 105).
  const float swing = Clamp(std::abs(from.x) * 0.3f, 30.0f, 90.0f) * (from.x < 0 ? -1.0f : 1.0f);
  DOBezierAnchorPos(hero->object, {0, 50}, {from.x * 0.7f, from.y * 0.25f + 280}, {swing, 210}, 0.8f,
                    Ease::OutCubic);
  // Growing and shrinking take 0.4 s each and so end together with the 0.8 s flight.
  TweenScale(hero->object, 1.1f, 0.4f)->SetEase(Ease::OutSine)->OnDone([object = hero->object] {
    TweenScale(object, 1, 0.4f)->SetEase(Ease::InSine);
  });
  TweenAngles(hero->object, {0, 0, Chance::Range(-5.0f, 5.0f)}, 0.8f)->SetEase(Ease::OutBack);
  co_await Seconds(1);

  Start(this, CoTurnRoutine(hero));
  // The cue is found by name, so each hero's name followed by "Cue" has to be a MusicName.
  PlayCue(EnumExtensions::ToEnum<MusicName>(NameOf(data->heroData->heroName) + "Cue"));
  co_await Seconds(1);

  hero->cardUI->ToggleDrag(false);
  Game().CreateUIParticle("UIParticleCardDetail", PlaceOf(hero));
  PlaySound(SoundName::CardMoves);
  // The hero enters the slot when this tween ends, which is after the coroutine itself has
  // finished. Hence the captures by value, and a caller that awaits the coroutine cannot count on
  // a filled slot.
  TweenLocalPosition(hero->object, {}, 0.3f)->SetEase(Ease::OutBounce)->OnDone([slot, hero] {
    Start(slot, slot->CoAddCardToSlot(hero));
    Hud().UpdateUI();
  });
  co_await NextFrame();
}

Held<Tween> BoardController::DOBezierAnchorPos(Ref<SceneObject> rt, Vector2 end, Vector2 cp1, Vector2 cp2,
                                               float duration, Ease ease) {
  // The start is read at the call, so the object must be in place before the tween is made.
  const Vector2 start = rt->AnchoredPosition();
  return Tween::Custom(
             rt, duration,
             [=] { return [=](float t) { rt->SetAnchoredPosition(CubicBezier(start, cp1, cp2, end, t)); }; })
      ->SetEase(ease);
}

Vector2 BoardController::CubicBezier(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) {
  const float u = 1 - t;
  return a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t);
}
