#pragma once
#include "playerdata/ConstructedDeck.h"

// The player's saved loadouts: five for each constructed mode and hero. The menus around them know one by its
// place among those of the current game's mode and hero.
namespace Loadouts {

constexpr int count = 5;

List<Held<ConstructedDeck>> Of(GameMode::Mode mode, HeroData::HeroName heroName);  // in the order of the list
Held<ConstructedDeck> OfCurrentGame(int deckIndex);
void Clear(int deckIndex);  // of the current game; an empty one takes its place
void CreateMissing(GameMode::Mode mode, HeroData::HeroName heroName);
void Pack(int deckIndex);  // for the current game: what its hero brings then, his own first
int OpenItemSlots(HeroData::HeroName heroName);  // on the hero's bar, with the one of the own item

}  // namespace Loadouts
