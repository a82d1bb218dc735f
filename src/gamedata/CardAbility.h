#pragma once
#include "platform/base/Fields.h"

// A spell: which one, and how strong it is. A spell card in play keeps its number here.
//
// A new one needs its name here, its row in content/data/spells.json, its texts (<Name>.name, .desc) and
// its picture; its effect, a routine of table/spells/CardAbilityController.h in SpellEffects*.cpp by its
// name, in the phrases of SpellSteps.h; its page in the book of spells, SpellBook.cpp: where it is cast,
// what it does there, when its card leaves; and what the death warning foresees of it, in
// table/warning/DeathWarningSpells.cpp: `./test HeededWarning` names a spell that is missing there. Its
// test is a row in tests/SpellTest.cpp, and one in DeathWarningTest.cpp for what is foreseen;
// CollectionTest.cpp counts all spells by hand.
//
// The player gets it from a pack of five: playerdata/CollectionPacks.cpp. All from Gaze on are beta, and
// offered to nobody, so others stand before it: GameDataManager.cpp draws that line for spells,
// CollectionPacks.cpp for packs.
struct CardAbility : Record {
  FIELDS(CardAbility)
  ENUM(CardName, none, Sharpen, Bash, Bloodgold, Aim, Ambush, Horn, Pickpocket, Meditate, Impale, Vision,
       Replenish, Deny, Cleave, Siphon, Push, Morph, Flee, Swap, Leech, Alchemy, Betrayal, Lash, Deadlyshot,
       Revenge, Study, Mirror, Heist, Split, Support, Peek, Chaos, Leak, Stab, Buff, Crush, Vigor, Strength,
       Swipe, Blades, Supply, Clear, Weaken, Steal, Equalize, Profit, Refresh, Map, Sacrifice, Greed,
       Discover, Splinter, Spark, Fuse, Overflow, Bloodpact, Charm, Doom, Favor, Shapeshift, Gaze, Devour,
       Poison, Barrage, Death, Pray, Focus, Frenzy, Shackle, Poise)

  FIELD(CardName, cardName) = CardName::none;
  FIELD(int, cardAbilityAmount) = 0;
  FIELD(bool, isBeta) = false;

  CardAbility() = default;
  CardAbility(CardName cardName, int cardAbilityAmount)
      : cardName(cardName), cardAbilityAmount(cardAbilityAmount) {}
};
