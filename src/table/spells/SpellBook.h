#pragma once
#include "gamedata/Names.h"
#include "platform/base/Ref.h"
#include "platform/objects/Routine.h"

class Card;
class LaneController;
class PlayerCardSlot;

struct Cast {
  Ref<Card> spell;
  Ref<LaneController> lane;  // a cast is onto a lane or onto a slot
  Ref<PlayerCardSlot> slot;
  Ref<Card> target;  // the lane's top card, or the slot's card; none in a lane that the variant has emptied
};

// A page of the book of spells: where the spell can be cast, what it does there, and when its card leaves.
// SpellTargets and SpellCasting read it, each in its own part of `CardAbilityController`; the book itself
// stands in SpellBook.cpp.
struct SpellPage {
  enum class Place { Hero, Lane, LaneOrSlot };  // a slot is a hand or the backpack, and has a card
  enum class SpellCard { LeavesAfter, LeavesBefore, IsSentOffByTheEffect, IsTheEffectsBusiness };

  struct Target {
    Place place = Place::Hero;
    bool (*takesTopCard)(const Ref<Card>&) = nullptr;         // onto a lane with such a card on top
    bool (*takesLane)(const Ref<LaneController>&) = nullptr;  // or onto such a lane, empty or not
  };

  Target target;
  Co (*effect)(const Cast& cast);
  SpellCard card = SpellCard::LeavesAfter;
};

const SpellPage* FindSpell(SpellName spell);  // absent when the book doesn't know it
