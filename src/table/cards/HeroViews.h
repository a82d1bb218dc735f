#pragma once
#include <string>

#include "gamedata/HeroData.h"
#include "platform/base/List.h"

class Card;
class InventoryItem;

// How menus show a hero: the name, the card, and the spell and item that only this hero has.
std::string NameOfHero(HeroData::HeroName heroName);
void ShowHero(const Ref<Card>& card, const Held<HeroData>& heroData);
void ShowHerosOwn(const Ref<Card>& spellCard, const Ref<InventoryItem>& item, const Held<HeroData>& heroData);
