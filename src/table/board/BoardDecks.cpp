/*
 * Decides what the decks of a run hold, in which order and how strong the monsters are, and works
 * out how often spells and bosses come up in the deal. GenerateDecks cuts the decks by size and
 * value, CreateBalancedDeck mixes items and monsters after a pattern, and SetDeckDifficulty
 * strengthens monsters already in the deck. The last two draw from the run's seeded generator, so
 * one more draw, or another order, changes whatever is drawn from it later. The drafts wait for
 * their menus.
 */
#include <cmath>

#include "platform/base/Log.h"
#include "platform/scenes/Template.h"
#include "playerdata/GameState.h"
#include "playerdata/Unlocks.h"
#include "table/board/BoardController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CardDraftMenuController.h"
#include "table/screens/ItemDraftMenuController.h"
#include "table/screens/UIController.h"

namespace {

using Deck = List<Held<CardData>>;

Deck OfClass(const Deck& cards, CardClass cardClass) {
  return cards.Where([&](const Held<CardData>& card) { return card->cardClass == cardClass; });
}

// How the decks of a run grow: which part of each are items, and how high its cards go.
struct Matchup {
  double itemShare;
  int highestValue;
};
constexpr Matchup matchups[] = {{0.65, 3}, {0.6, 4}, {0.55, 6}, {0.5, 9}, {1, 10}, {1, 10}};
// Counted from 0: from the fifth deck on the full deck is used uncut, and of those rows only their
// number matters.
constexpr int wholeDecksFrom = 4;

// Of 40 fitting cards at a share of 0.65, 26 are items: 7 swords, 7 shields, 6 potions, 6 coins.
// The other 14 places are for monsters. The first cards of each class are taken, and a class that
// has too few is not made up for by another.
Deck CutDeck(const Deck& fullDeck, const Matchup& matchup) {
  const Deck fitting =
      fullDeck.Where([&](const Held<CardData>& card) { return card->value <= matchup.highestValue; });
  const int size = fitting.Count(), items = RoundHalfEven(matchup.itemShare * size);
  Deck cut;
  const auto take = [&](CardClass cardClass, int count) {
    const Deck available = OfClass(fitting, cardClass);
    cut.AddAll(available.Slice(0, std::min(count, available.Count())));
  };
  const int each = items / 4, left = items % 4;
  take(CardClass::sword, each + (left > 0));
  take(CardClass::shield, each + (left > 1));
  take(CardClass::potion, each + (left > 2));
  take(CardClass::coin, each);
  take(CardClass::monster, size - items);
  return cut;
}

// What a turn of the deck feels like: two items, a monster, now and then a harder stretch.
const List<std::string>& BalanceTemplate() {
  static const List<std::string> kinds = [] {
    List<std::string> list;
    for (const char kind : std::string_view("IIMIIMIIMIIMIMIIMIIMIIMIMIIMIIMIIIMIMIIM"))
      list.Add(kind == 'I' ? "item" : "monster");
    return list;
  }();
  return kinds;
}

int Frequency(int deckSize, int count) {
  // The one added leaves a stretch after the last card: 4 spells in a deck of 40 give 8, not 10.
  return std::max(1, int(std::floor(float(deckSize) / float(count + 1))));
}

}  // namespace

List<Deck> BoardController::GenerateDecks(const Deck& fullDeck) {
  Log("Full deck: " + std::to_string(fullDeck.Count()));
  List<Deck> decks;
  for (int i = 0; i < int(std::size(matchups)); ++i) {
    decks.Add(i < wholeDecksFrom ? CutDeck(fullDeck, matchups[i]) : fullDeck);
    Log("[Final Count] Matchup " + std::to_string(i + 1) + ": " + std::to_string(decks.Last().Count()) +
        " cards");
  }
  return decks;
}

List<std::string> BoardController::ScaleTemplate(const List<std::string>& scaledTemplate, int targetSize) {
  // The template must not be empty, or the loop would not end. Three entries scaled to five give
  // 1, 2, 3, 1, 2.
  List<std::string> scaled;
  while (scaled.Count() < targetSize) scaled.AddAll(scaledTemplate);
  scaled.Resize(targetSize);
  return scaled;
}

Deck BoardController::CreateBalancedDeck(const Deck& inputDeck) {
  SeededRandom& random = Game().generalSeededRandom;
  Deck monsters = OfClass(inputDeck, CardClass::monster);
  Deck others =
      inputDeck.Where([](const Held<CardData>& card) { return card->cardClass != CardClass::monster; });
  ExtensionMethods::ShuffleWithSeed(monsters, random);
  ExtensionMethods::ShuffleWithSeed(others, random);

  Deck balanced;
  List<CardClass> bag;  // every class comes up once before any comes up again
  // A place whose kind has run out is passed over, so the result may be shorter than the input.
  for (const std::string& kind : ScaleTemplate(BalanceTemplate(), inputDeck.Count())) {
    if (kind == "monster") {
      if (!monsters.IsEmpty()) balanced.Add(monsters.TakeFirst());
      continue;
    }
    if (others.IsEmpty()) continue;
    int index = -1;
    // Classes that have run out are dropped from the bag until one matches. This ends only if the
    // remaining cards include one of the four classes.
    while (index < 0) {
      if (bag.IsEmpty()) bag = {CardClass::sword, CardClass::shield, CardClass::potion, CardClass::coin};
      const CardClass picked = ListExtensions::GetRandomWithSeed(bag, random);
      bag.Remove(picked);
      index = others.FindIndex([&](const Held<CardData>& card) { return card->cardClass == picked; });
    }
    balanced.Add(others.TakeAt(index));
  }
  return balanced;
}

List<List<int>> BoardController::ScaleMultiple(float percentage, const List<int>& numbers) {
  const float factor = 1 + percentage;
  List<List<int>> steps;
  List<int> last = numbers;
  for (int step = 0; step < 10; ++step) {
    // Each step builds on the rounded one before: at 0.2, a 3 becomes 4, then 5, then 6. The first
    // row is already raised once.
    last = last.Select([&](int value) { return RoundHalfEven(factor * float(value)); });
    steps.Add(last);
  }
  return steps;
}

void BoardController::SetDeckDifficulty(int customDifficulty) {
  static const List<List<int>> table = ScaleMultiple(0.2f, {3, 5, 8, 12, 15, 20, 25, 30, 35, 40, 50});
  // The run's difficulty counts from 1, a custom one from 0; -1 asks for the run's own.
  const int row = customDifficulty == -1 ? CurrentGame().difficulty - 1 : customDifficulty;
  const Deck monsters = OfClass(deck, CardClass::monster);
  Log("Difficulty: " + std::to_string(row));
  const List<int>& byDeck = table[Clamp(row, 0, table.Count() - 1)];
  // Each point raises one random monster by 1, and the same one may be picked again. The lowest
  // row gives the first deck 4 points.
  for (int points = byDeck[Clamp(currentDeckIndex, 0, byDeck.Count() - 1)]; points > 0; --points)
    ++ListExtensions::GetRandomWithSeed(monsters, Game().generalSeededRandom)->value;
}

int BoardController::GetSpellFrequency(int deckSize, int spellCount) const {
  // At 0 a spell would be due at once, but DrawCard also asks whether spellDeck holds one.
  return deckSize == 0 || spellCount == 0 ? 0 : Frequency(deckSize, spellCount);
}

int BoardController::GetBossFrequency(int deckSize, int bossCount) const {
  if (deckSize < 1 || bossCount < 1) return 0;
  return bossCount >= deckSize ? 1 : Frequency(deckSize, bossCount);
}

float BoardController::GetTotalDeckPercentDealt() const {
  if (totalDeckSize <= 0) return 0;
  const int bosses = CountsBosses(CurrentMode()) ? bossDeck.Count() : 0;
  // Of 50 cards, 10 in the deck, 2 spells and 1 boss left make 0.74. Cards put back into the deck
  // lower it again.
  const float remaining = float(deck.Count() + spellDeck.Count() + bosses);
  return Clamp01((totalDeckSize - remaining) / totalDeckSize);
}

// ---------------------------------------------------------------- drafts

Co BoardController::CoSpellDraft(std::function<void(List<Held<CardAbility>>)> draftedSpells) {
  const Held<CardDraftMenuController> menu = Create<CardDraftMenuController>(Hud().CardDraftMenuPrefab);
  menu->Display();
  co_await Until([menu] { return menu->isDone; });
  draftedSpells(menu->draftedSpells);
}

Co BoardController::CoItemDraft() {
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(CurrentGame().heroData->heroName);
  if (progress->unlockedSlotIndexes.Count() == 1 && !IsDaily()) co_return;
  const Held<ItemDraftMenuController> menu = Create<ItemDraftMenuController>(Hud().ItemDraftMenuPrefab);
  menu->Display();
  co_await Until([menu] { return menu->isDone; });
}
