/*
 * Four lessons share one script and differ in the name, deck and milestone they are built with.
 * Step 1 deals a shuffled opening table, sets the lesson's own deck and says a text; each later
 * step hands over to PlayGame. OwnEnding decides what follows a game: a win raises the step and
 * runs the script again, a loss plays again.
 */
#include "gamedata/ListExtensions.h"
#include "table/board/BoardController.h"
#include "table/run/RunAccess.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

// Four games to be won, each with all the spells so far.

const char* const WonState::fiveSpells =
    "Support, sword 3, coin 4, monster 2, monster 7, shield 5, Deny, sword 3, monster 4, monster 10,"
    "monster 4, Vision, potion 7, sword 3, sword 3, monster 8, monster 4, Morph, coin 4, monster 4,"
    "monster 10, shield 5, sword 3, potion 7, Revenge, coin 2, monster 4, monster 6, shield 5, sword 3,"
    "potion 7";

// CoGoOn(0) goes on without waiting, so CoStep calls PlayGame once more with a higher step. A loss
// doesn't raise the step here.
std::optional<Co> WonState::OwnEnding(bool isWon) { return isWon ? CoGoOn(0) : CoPlayAgain(); }

// Deny and Vision are in all four decks. The later ones open with the spell they add: Morph, then
// Revenge, then Support.
AdvancedCombatWithSpell1::AdvancedCombatWithSpell1()
    : AdvancedCombatWithSpell("advancedcombatwithspell1",
                              "Vision, sword 3, coin 4, monster 7, shield 5, Deny, sword 3, monster 4,"
                              "monster 6, monster 4, potion 7, sword 3") {}

AdvancedCombatWithSpell2::AdvancedCombatWithSpell2()
    : AdvancedCombatWithSpell("advancedcombatwithspell2",
                              "Morph, sword 3, coin 4, monster 4, monster 7, shield 5, Deny, sword 3,"
                              "monster 4, monster 6, monster 4, Vision, potion 7, sword 3, sword 3,"
                              "monster 6, monster 4, potion 7") {}

AdvancedCombatWithSpell3::AdvancedCombatWithSpell3()
    : AdvancedCombatWithSpell("advancedcombatwithspell3",
                              "Revenge, sword 3, coin 4, monster 4, monster 7, shield 5, Deny, sword 3,"
                              "monster 4, monster 6, monster 4, Vision, potion 7, sword 3, sword 3,"
                              "monster 8, monster 4, Morph, coin 4, monster 4, monster 10, shield 5,"
                              "sword 3, potion 7") {}

AdvancedCombatWithSpell4::AdvancedCombatWithSpell4()
    : AdvancedCombatWithSpell("advancedcombatwithspell4", fiveSpells, 10) {}

void AdvancedCombatWithSpell::SetupState() { HideVevozoAndItems(); }

Co AdvancedCombatWithSpell::CoStep() {
  if (step > 1) co_return PlayGame(milestone);
  co_await CoSpawnHeroCard(13);
  // These ten cards are just what the deal below takes, 2 + 3 + 4 + 1, so the shuffle changes
  // where they lie but not which ones are on the table.
  Board().deck = Cards(
      "sword 3, coin 4, shield 5, sword 3, monster 4, monster 4, coin 4, monster 4,"
      "potion 7, sword 3");
  ExtensionMethods::Shuffle(Board().deck);
  co_await TutorialManager::Instance->CoDealInitialCards({2, 3, 4, 1});
  // Set after the deal, which would otherwise draw on the lesson's own cards, spells included.
  co_await CoSetDeck(deck);
  Say(Place::middleTop);
}
