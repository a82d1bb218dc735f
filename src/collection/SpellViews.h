#pragma once
#include <string>

#include "gamedata/CardAbility.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class Card;

// How the collection shows a spell: in the look that the player has chosen, and swaying when that is a rare
// one.
void ShowSpell(const Ref<Card>& card, CardAbility::CardName spell);
void ShowVariant(const Ref<Card>& card, UnlockedSpellCardVariantData::CardVariant variant);
void ShowChosenVariant(const Ref<Card>& card);  // anew, after another one was chosen

// The looks of a spell that the player owns; absent for a spell that he doesn't.
Held<UnlockedSpellCardVariantData> VariantsOf(CardAbility::CardName spell);

// A burst of light on something new, which lies in `row` and moves with it.
void LetShine(const Ref<SceneObject>& what, const Ref<SceneObject>& row);

// A description that begins with a name, which then stands out: light on wood, dark on parchment.
std::string WithTitle(const std::string& nameAndText, bool isOnParchment = false);
