#pragma once
#include <string>

#include "gamedata/Names.h"
#include "platform/base/Geometry.h"
#include "platform/base/List.h"
#include "platform/motion/Tween.h"
#include "platform/objects/Routine.h"

class Card;
class LaneController;

// The phrases that spells, items and stickers are made of, so that each of them reads like its description.

int AmountOf(const Ref<Card>& spellCard);  // the number on it

// ---- values
void ChangeValue(const Ref<Card>& card, int value, const char* fx = nullptr);  // shown, with a bounce
void RaiseValue(const Ref<Card>& card, int amount, const char* fx = "INCREASE_CARD_VALUE_FX");
int HalfOf(int value);                  // halves to the even neighbour: 5 gives 2, 7 gives 4
void MakeFresh(const Ref<Card>& card);  // no longer consumed
Co CoUseAgain(Ref<Card> card);          // fresh, and takes effect in its slot once more

// ---- damage that no card deals
Co CoHit(Ref<Card> target, int damage, bool hasAttackSound = false);
Co CoHitAll(List<Ref<Card>> targets, int damage, bool hasAttackSound = false,
            std::string fx = "DEAL_DAMAGE_FX");  // all at once

// ---- damage from an item's icon
Co CoStrike(ItemName item, Ref<Card> target, int damage, bool hasAttackSound = true);
Co CoStrikeAside(ItemName item, Ref<Card> target, int damage);  // nobody waits: the deck may end meanwhile
Co CoStrikeAll(ItemName item, List<Ref<Card>> targets, int damage);  // all at once

// ---- leaving play
Co CoDestroy(Ref<Card> card);  // it dissolves, and counts as defeated
Co CoDestroyAll(List<Ref<Card>> cards, std::string fx = "");
Co CoShuffleBack(List<Ref<Card>> cards);  // into the deck, all at once

// ---- whom a spell takes
List<Held<CardData>> DrawableByFavor();  // of the deck
bool CanBeCursedByDeath(const Ref<Card>& card);

// ---- new cards. They lie nowhere yet: whoever makes one puts it into a lane, a slot or the deck.
int AnyNewValue();  // of an item that a spell makes
Ref<Card> NewCard(Held<CardData> data, Vector3 place, float scale = 0);
Co CoAppear(Ref<Card> card, float seconds = 1.6666666f);  // out of its torn pack, then lifted for so long
Co CoSpellIntoBackpack(Held<CardAbility> spell, Vector3 place);    // which must be empty
Co CoShowAndShuffleIn(List<Held<CardData>> cards, Vector3 place);  // one below the other, then into the deck

// ---- lanes
List<Ref<LaneController>> OpenLanes();  // with room for another card
Ref<LaneController> AnyOpenLane();      // at random; none when every lane is full
void SlipUnder(const Ref<LaneController>& lane, const Ref<Card>& card);  // at the entry end
bool SlipIntoAnyLane(const Ref<Card>& card);                             // false when every lane is full
void PushToBack(const Ref<Card>& card);  // of its own lane: what it covered comes forward
Co CoMeetBola(Ref<Card> pushed);         // it waits at the back of the lanes for monsters

// ---- hidden cards
Co CoReveal(List<Ref<Card>> cards, std::string fx = "");  // all at once
Co CoRevealBy(ItemName item, List<Ref<Card>> cards);

// A card that stays the hero's after all, as a spell for another cast, glides back into its slot.
Co CoLayBack(Ref<Card> spellCard, Ease ease = Ease::InSine);
