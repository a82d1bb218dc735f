/*
 * Finds, creates, clears and packs loadouts within the one list in the player's records that holds
 * those of all modes and heroes. A loadout has no id: its index is its place among the entries
 * with the same mode and hero, so their order must not change.
 */
#include "runsetup/loadouts/Loadouts.h"

#include "playerdata/Player.h"

namespace {

List<Held<ConstructedDeck>>& AllDecks() { return Records().constructedDecks; }

}  // namespace

List<Held<ConstructedDeck>> Loadouts::Of(GameMode::Mode mode, HeroData::HeroName heroName) {
  return AllDecks().Where(
      [&](const Held<ConstructedDeck>& deck) { return deck->mode == mode && deck->heroName == heroName; });
}

Held<ConstructedDeck> Loadouts::OfCurrentGame(int deckIndex) {
  const GameState& game = *Player().gameState;
  // There is no range check here: the index must lie below the number of matching loadouts, which
  // CreateMissing brings up to five.
  return Of(game.gameMode->mode, game.heroData->heroName)[deckIndex];
}

void Loadouts::Clear(int deckIndex) {
  const Held<ConstructedDeck> old = OfCurrentGame(deckIndex);
  // The new one goes into the same place. Removing the old one and adding at the end would move
  // the later ones up, and index 2 would become 1.
  AllDecks()[AllDecks().IndexOf(old)] = New<ConstructedDeck>(old->mode, old->heroName);
  Player().Save();
}

void Loadouts::CreateMissing(GameMode::Mode mode, HeroData::HeroName heroName) {
  // With three there already, two are added; with five or more, nothing happens and nothing is
  // saved.
  for (int there = Of(mode, heroName).Count(); there < count; ++there) {
    AllDecks().Add(New<ConstructedDeck>(mode, heroName));
    Player().Save();
  }
}

void Loadouts::Pack(int deckIndex) {
  // Replaces what the hero carried: the own one first, unless there is none, then the chosen ones
  // without repeats. Own A with chosen B, A, B gives A, B.
  const auto pack = [](auto& bag, auto own, const auto& chosen) {
    bag.Clear();
    if (own != decltype(own)::none) bag.Add(own);
    for (const auto name : chosen)
      if (!bag.Contains(name)) bag.Add(name);
  };
  const Held<ConstructedDeck> deck = OfCurrentGame(deckIndex);
  HeroData& hero = *Player().gameState->heroData;
  pack(hero.currentSpellCards, hero.heroCardName, deck->cardNames);
  pack(hero.currentInventoryItems, hero.heroItemName, deck->itemNames);
}

int Loadouts::OpenItemSlots(HeroData::HeroName heroName) {
  const Held<HeroProgressionData> progress = Player().unlocks->ProgressionOf(heroName);
  // Without any progress for this hero, only the slot of the own item is open.
  return progress ? progress->unlockedSlotIndexes.Count() : 1;
}
