/*
 * Lists the drags that the board offers at this moment, each rated by a worth, and returns them
 * sorted. Moves looks into the hands once, then rates the front card of each lane, the spells in
 * hand and the card in the backpack; BestCast judges how much a spell would help. The worths mean
 * something only beside each other, so changing one shifts its rank among the others. Nothing here
 * moves a card.
 */
#include "debug/CardSense.h"

#include <algorithm>

#include "platform/drawing/Screen.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "tutorial/TutorialManager.h"

namespace {

Vector2 At(const Ref<SceneObject>& object) { return Screen::FromWorld(object->Position()); }
std::string Name(const Ref<Card>& card) { return NameOf(card->cardClass) + std::to_string(card->value); }

struct Hands {
  // Only the backpack is looked up here; `free` stays empty unless the constructor finds an empty
  // hand.
  Ref<PlayerCardSlot> free, backpack = Board().GetPlayerCardSlot(SlotType::backpack);
  List<Ref<Card>> shields, swords, spells;
  int freeCount = 0;

  Hands() {
    for (const SlotType type : {SlotType::leftHand, SlotType::rightHand}) {
      const Ref<PlayerCardSlot> hand = Board().GetPlayerCardSlot(type);
      const Ref<Card> held = hand->currentCard;
      if (!held) {
        // With both hands empty the right one is kept, as the loop comes to it last.
        free = hand;
        ++freeCount;
      } else if (!held->isConsumed && held->cardClass == CardClass::shield) {
        shields.Add(held);
      } else if (!held->isConsumed && held->cardClass == CardClass::sword) {
        swords.Add(held);
      } else if (held->cardClass == CardClass::spell) {
        // Used shields and swords are in no list, yet they still fill their hand, so they don't
        // count as free.
        spells.Add(held);
      }
    }
  }
};

// What lies in the way of an end by force: monsters at the front.
List<Ref<Card>> FrontMonsters() {
  return Board()
      .lanes.Select([](const Ref<LaneController>& lane) { return lane->TopCard(); })
      .Where([](const Ref<Card>& top) { return top && !top->isHidden && top->isMonsterCard(); });
}

// Whoever holds a spell: where it helps, and how much.
struct Cast {
  // Left empty when the spell has no target, and then Moves offers no cast.
  Ref<SceneObject> onto;
  int use = 0;  // about as much as a blow of that strength
};
Cast BestCast(const Ref<Card>& spell) {
  const List<Ref<Card>> monsters = FrontMonsters();
  const Ref<Card> hero = Board().heroCard,
                  packed = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  // Health is measured against 13: a hero with 9 misses 4.
  const int missing = 13 - hero->health;
  const auto onLane = [](const Ref<Card>& card) { return card->currentLane->laneDragArea; };
  // The monster of the highest value among those that fit, or null; on a tie the earlier lane
  // wins.
  const auto strongest = [&](const auto& fits) {
    Ref<Card> best;
    for (const Ref<Card>& monster : monsters)
      if (fits(monster) && (!best || monster->value > best->value)) best = monster;
    return best;
  };
  switch (spell->cardData->cardAbility->cardName) {
    case SpellName::Support:
      // Each monster counts for no more than its own value: a 5 in the backpack against monsters
      // of 3 and 8 gives 3 + 5 = 8.
      return {hero->object, !packed || packed->isConsumed ? 0 : monsters.Sum([&](const Ref<Card>& monster) {
                return std::min(monster->value, packed->value);
              })};
    case SpellName::Revenge:
      if (const Ref<Card> monster = strongest([](const auto&) { return true; }))
        return {onLane(monster), std::min(missing, monster->value + 2)};
      return {};
    case SpellName::Deny:
      if (const Ref<Card> monster = strongest(
              [](const Ref<Card>& card) { return card->currentLane->currentLaneCards.Count() > 1; }))
        return {onLane(monster), 2 * (monster->currentLane->currentLaneCards.Count() - 1)};
      return {};
    case SpellName::Morph:
      for (const Ref<LaneController>& lane : Board().lanes)
        if (const Ref<Card> top = lane->TopCard(); top && !top->isHidden && top->cardClass == CardClass::coin)
          return {lane->laneDragArea, 6};
      return {};
    case SpellName::Vision:
      // Stays at 4 or below, and so under the mark of more than 4 from which Moves prefers a
      // spell.
      return {hero->object, std::min(missing, 4)};
    case SpellName::Blades:
      return {hero->object, 6};
    default:
      return {};
  }
}

}  // namespace

List<CardSense::Move> CardSense::Moves() {
  List<Move> moves;
  const Hands hands;
  const Ref<Card> hero = Board().heroCard;
  const int health = hero->health, missing = 13 - health;
  const bool isLastAction =
      Board().currentCardActions <= 1;  // what lies used in a slot goes with the next deal
  const bool hasBox = Hud().shopBoxButton->IsActive(), needsGold = Game().gold < Lesson().GoldGoal();
  const auto add = [&](const Ref<Card>& card, const Ref<SceneObject>& to, const std::string& where,
                       int worth) {
    moves.Add({At(card->object), At(to), Name(card) + " to " + where, worth});
  };
  // Selling is offered only while the box is shown.
  const auto sell = [&](const Ref<Card>& card, int worth) {
    if (hasBox) add(card, Hud().shopBoxButton, "the box", worth);
  };

  // What lies at the front of a lane, or waits in the backpack.
  const auto use = [&](const Ref<Card>& card, bool isInLane) {
    const int value = card->value;
    const auto keep = [&](int worth) {
      // A card that is already in the backpack isn't offered to it again.
      if (isInLane && !hands.backpack->currentCard)
        add(card, hands.backpack->dragArea, "the backpack", worth);
    };
    const auto take = [&](int worth) {
      if (hands.free) add(card, hands.free->dragArea, "a hand", worth);
    };
    const bool isNeeded =
        card->cardClass == CardClass::shield ? hands.shields.IsEmpty() : hands.swords.IsEmpty();
    switch (card->cardClass) {
      case CardClass::monster:
        break;
      case CardClass::shield:
      case CardClass::sword:
        // Arming himself comes early: the first sword, of value 6, gets 115 + 6 = 121, but one
        // beside another sword only 24.
        take(isNeeded ? 115 + value : hands.freeCount > 1 ? 40 : 24);
        keep(45);
        // The weaker the weapon, the sooner it is sold: when gold is needed, a 3 gets 21 and an 8
        // gets 16.
        sell(card, needsGold ? 24 - value : 9 - value);
        break;
      case CardClass::potion:
        // A potion that heals in full gets 90. On the last action 60% is enough: a 10 with 6
        // missing gets 30, with 5 missing just 1.
        take(missing >= value ? 90 : missing * 10 >= value * 6 && isLastAction ? 30 : 1);
        keep(50);
        sell(card, needsGold ? 18 : 2);
        break;
      case CardClass::coin:
        // The backpack rates above the hand, which stays free for weapons.
        keep(isLastAction ? 85 : 56);
        take(isLastAction ? 84 : 30);
        sell(card, 1);
        break;
      default: {
        const int help = BestCast(card).use;
        take(help > 4 ? 112 : 5);
        keep(4);
        sell(card, 26);  // which pays with an action
      }
    }
  };

  for (const Ref<LaneController>& lane : Board().lanes) {
    const Ref<Card> top = lane->TopCard();
    if (!top || top->isHidden) continue;
    use(top, true);
    if (!top->isMonsterCard()) {
      // The front card is the last of the list, so this is the one behind it; a lane with a single
      // card gives -1.
      const int behind = lane->currentLaneCards.Count() - 2;
      if (behind < 0 || !lane->currentLaneCards[behind]->isHidden) continue;
      for (const Ref<LaneController>& other : Board().lanes)  // to see what that is
        if (other != lane && other->HasSpaceForCard())
          add(top, other->laneDragArea, "lane " + std::to_string(Board().lanes.IndexOf(other)), 3);
      continue;
    }
    const int bite = top->value;
    const int urgency = lane->HasSpaceForCard() ? 0 : 8;  // it would attack at the next deal
    for (const Ref<Card>& shield : hands.shields)
      if (const int damage = std::max(0, bite - shield->value); damage < health)
        add(top, shield->object, "the shield", 100 + bite + urgency - 8 * damage);
    for (const Ref<Card>& sword : hands.swords)
      add(sword, lane->laneDragArea, Name(top),
          sword->value >= bite ? 96 + bite + urgency - (sword->value - bite) : 70 + sword->value);
    // Taking a bite of 4 gets 42 - 24 = 18; one that would kill him drops to lastResort.
    add(top, hero->object, "the hero", bite < health ? 42 + urgency - 6 * bite : lastResort);
  }
  for (const Ref<Card>& spell : hands.spells) {
    const Cast cast = BestCast(spell);
    if (cast.onto) add(spell, cast.onto, "its target", cast.use > 4 ? 90 + cast.use : isLastAction ? 20 : 0);
  }
  if (const Ref<Card> packed = hands.backpack->currentCard; packed && !packed->isConsumed) use(packed, false);

  // Stable, so moves of equal worth stay in the order in which they were found, and the same board
  // gives the same list.
  std::stable_sort(moves.begin(), moves.end(),
                   [](const Move& a, const Move& b) { return a.worth > b.worth; });
  return moves;
}
