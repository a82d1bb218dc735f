#pragma once
#include <string>

#include "platform/Geometry.h"
#include "platform/List.h"
#include "platform/Routine.h"
#include "platform/Tween.h"

class Card;
struct CardAbility;
struct CardData;

// The phrases that spells, items and stickers are made of, so that each of them reads like its description.

int AmountOf(const Ref<Card>& spellCard);  // the number on it
bool IsAttackable(const Ref<Card>& card);

// ---- values
void ChangeValue(const Ref<Card>& card, int value, const char* fx = nullptr);  // shown, with a bounce
void RaiseValue(const Ref<Card>& card, int amount, const char* fx = "INCREASE_CARD_VALUE_FX");
int HalfOf(int value);                  // halves to the even neighbour: 5 gives 2, 7 gives 4
void MakeFresh(const Ref<Card>& card);  // no longer consumed

// ---- damage that no card deals
Co CoHit(Ref<Card> target, int damage, bool hasAttackSound = false);
Co CoHitAll(List<Ref<Card>> targets, int damage, bool hasAttackSound = false,
            std::string fx = "DEAL_DAMAGE_FX");  // all at once

// ---- leaving play
Co CoDestroy(Ref<Card> card);  // it dissolves, and counts as defeated
Co CoDestroyAll(List<Ref<Card>> cards, std::string fx = "");
Co CoShuffleBack(List<Ref<Card>> cards);  // into the deck, all at once

// ---- new cards. They lie nowhere yet: whoever makes one puts it into a lane, a slot or the deck.
Ref<Card> NewCard(Held<CardData> data, Vector3 place, float scale = 0);
Co CoAppear(Ref<Card> card);                                       // out of its torn pack, then lifted
Co CoSpellIntoBackpack(Held<CardAbility> spell, Vector3 place);    // which must be empty
Co CoShowAndShuffleIn(List<Held<CardData>> cards, Vector3 place);  // one below the other, then into the deck

// ---- hidden cards
Co CoReveal(List<Ref<Card>> cards, std::string fx = "");  // all at once

// A spell that stays in the hand for another cast glides back into its slot.
Co CoLayBack(Ref<Card> spellCard, Ease ease = Ease::InSine);
