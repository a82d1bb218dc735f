#include <gtest/gtest.h>

#include <cctype>
#include <sstream>

#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/Unlocks.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"

// What every item does, on boards written as text:
//
//   "?c2 m5 | s3 / b4 - * / 7 health"
//
// are the lanes, each from its entry end to its top card; the left hand, the right hand and the backpack; and
// what else is not as usual: 10 of 10 health, no gold, the first item awake, no monster turned up yet. A card
// is a letter and its value: monster, sword, block (a shield), potion, coin, obstacle, x (a spell). "?" lies
// face down, "c*" is spent.
//
// Moves: "0>1" from lane 0 to lane 1; "L", "R", "B" and "H" are the hero's slots and the hero, "$" is the
// box. "draw" is the hero's draw at the beginning of a turn, "deal" the deal around it, "0!" an attack of
// lane 0's top card without being asked.
namespace {

using enum InventoryItemData::InventoryItemName;

struct ItemTest : testing::Test, RunFixture {
  ItemTest() { Begin(); }

  void Lay(const std::string& text) {
    if (IsOver()) Begin();
    EmptyBoard();
    Hero()->health = Hero()->maxHealth = Hero()->cardData->maxHealth = 10;
    Board().currentCardActions = 3;
    Board().revealedMonsterCards = Game().gold = Items().glovesUsedCount = 0;
    const List<std::string> parts = Split(text, '/');
    const List<std::string> lanes = Split(parts[0], '|');
    for (int lane = 0; lane < lanes.Count(); ++lane)
      for (const std::string& card : Words(lanes[lane])) LayCard(card, lane, {});
    if (parts.Count() > 1) {
      const List<std::string> held = Words(parts[1]);
      for (int i = 0; i < held.Count(); ++i) LayCard(held[i], -1, slots[i]);
    }
    if (parts.Count() < 3) return;
    const List<std::string> words = Words(parts[2]);
    for (int i = 0; i + 1 < words.Count(); i += 2) {
      if (words[i + 1] == "health") Hero()->health = std::stoi(words[i]);
      if (words[i + 1] == "seen") Board().revealedMonsterCards = std::stoi(words[i]);
    }
  }

  void LayCard(std::string text, int lane, SlotType slot) {
    if (text == "-") return;
    const bool isHidden = text[0] == '?';
    if (isHidden) text.erase(0, 1);
    const CardClass cardClass = classes[int(letters.find(text[0]))];
    const bool isSpent = text[1] == '*';
    const int value = isSpent ? 0 : std::atoi(text.c_str() + 1);
    Ref<Card> card;
    if (cardClass == CardClass::spell)
      card = PutSpell(SpellName::Vigor, slot);
    else if (lane < 0)
      card = Put(slot, cardClass, value);
    else
      card = isHidden ? PutHidden(lane, cardClass, value) : Put(lane, cardClass, value);
    card->isConsumed = isSpent;
    if (isSpent) card->cardUI->ToggleConsumed(true);
  }

  std::string Look(ItemName item) const {
    std::string lanes, held, rest;
    for (const Ref<LaneController>& lane : Board().lanes) {
      lanes += lane == Board().lanes.First() ? "" : " |";
      for (const Ref<Card>& card : lane->currentLaneCards) lanes += " " + NameCard(card);
    }
    while (lanes.ends_with(" |")) lanes.resize(lanes.size() - 2);
    for (const SlotType slot : slots) held += " " + (In(slot) ? NameCard(In(slot)) : "-");
    if (Hero()->health != 10) rest += " " + std::to_string(Hero()->health) + " health";
    if (Game().gold != 0) rest += " " + std::to_string(Game().gold) + " gold";
    if (Items().itemsOnCooldown.Contains(item)) rest += " rests";
    if (!rest.empty() || held != " - - -") lanes += " /" + held;
    if (!rest.empty()) lanes += " /" + rest;
    return lanes[0] == ' ' ? lanes.substr(1) : lanes;
  }

  static std::string NameCard(const Ref<Card>& card) {
    const std::string letter(1, letters[size_t(classes.IndexOf(card->cardClass))]);
    if (card->cardClass == CardClass::spell) return letter;
    return (card->isHidden ? "?" : "") + letter + (card->isConsumed ? "*" : std::to_string(card->value));
  }

  void Play(const std::string& move) {
    if (move == "draw") return Run(Board().CoOnDraw());
    if (move == "deal") {
      Board().deck.Clear();
      return Run(Board().CoDealLaneCards());
    }
    if (move[1] == '!') return Run(Board().CoMonsterAutoAttack(Top(move[0] - '0')));
    const Ref<Card> card = std::isdigit(move[0]) ? Top(move[0] - '0') : In(SlotOf(move[0]));
    if (move[2] == '$')
      Sell(card);
    else if (std::isdigit(move[2]))
      Move(card, move[2] - '0');
    else
      Move(card, SlotOf(move[2]));
    EXPECT_EQ(Errors(), "") << move;
  }
  void Run(Co routine) {
    Start(Game().boardController, std::move(routine));
    Wait(10);
  }

  static SlotType SlotOf(char name) {
    return name == 'L'   ? SlotType::leftHand
           : name == 'R' ? SlotType::rightHand
           : name == 'H' ? SlotType::hero
                         : SlotType::backpack;
  }
  static List<std::string> Words(const std::string& text) {
    std::istringstream stream(text);
    List<std::string> words;
    for (std::string word; stream >> word;) words.Add(word);
    return words;
  }

  static inline const List<SlotType> slots{SlotType::leftHand, SlotType::rightHand, SlotType::backpack};
  static inline const std::string letters = "msbpcox";
  static inline const List<CardClass> classes{CardClass::monster, CardClass::sword, CardClass::shield,
                                              CardClass::potion,  CardClass::coin,  CardClass::obstacle,
                                              CardClass::spell};
};

TEST_F(ItemTest, WhatEachDoes) {
  struct Row {
    List<ItemName> items;
    const char *before, *moves, *after;  // "or" between two outcomes that chance decides
  };
  const List<Row> rows{
      {{Whetstone}, "m5 | m6 | o5 | m5 / s5 - -", "L>1", "m2 | m1 | o2 | m5"},
      {{Whetstone}, "m5 | m6 / s1 - -", "L>0", "m4 | m5"},
      {{Ring}, "c5 | m3 | m6 | m6", "0>1", " | | m4 | m6 / - - - / 5 gold rests"},
      {{Ring}, "c2 | m3 | m6", "0>1", " | m1 | m6 / - - - / 2 gold rests"},
      {{Ring}, "c5 | c1 c1 c1 m9", "0>1", " | c1 c1 c1 m4 / - - - / 5 gold rests"},
      {{Pauldrons}, "m5 | c1", "0>H", " | c1 / - - - / 8 health"},
      {{Arrowhead}, "m9 / s1 - -", "L>0", "m5"},
      {{Arrowhead}, "c1 c1 m9 / s1 - -", "L>0", "c1 c1 m7"},
      {{Pike}, "m9 | c1", "deal", "m6 | c1"},
      {{Deathmark}, "m9 | c1 / s1 s1 -", "L>0", "m8 | c1 / - s1 - / rests"},
      {{Deathmark}, "m9 | c1 / s1 s1 -", "L>0 R>0", " | c1"},
      {{Cloak},
       "m10 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1",
       "0>H",
       "m10 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - - / rests"},
      {{Cloak},
       "m14 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 m9",
       "0>H",
       "m14 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 m5 / - - - / rests"},
      {{Cloak}, "m9 | c1", "0>H", " | c1 / - - - / 1 health"},
      {{Crossbow}, "?m9 c1 / - - - / 2 seen", "0>1", "m6 | c1"},
      {{Crossbow}, "?m9 c1 / - - - / 1 seen", "0>1", "m9 | c1"},
      {{Flask}, "m9 | p2 / - - - / 5 health", "1>L", "m6 / p* - - / 7 health"},
      {{Eye}, "?c1 ?c1 c1 | c1", "draw", "c1 c1 c1 | c1"},
      {{Goblet}, "c3 | c1 / - - - / 5 health", "0>L", " | c1 / c* - - / 8 health 3 gold"},
      {{Anvil}, "s4 | c1", "0>L", " | c1 / s7 - -"},
      {{Anvil}, "s4 | c1", "0>B", " | c1 / - - s4"},
      {{Elixir}, "p4 | m9 / - - - / 8 health", "0>L", " | m7 / p* - -"},
      {{Lens}, "?c1 c1 | ?c1 ?c1 c1", "draw", "?c1 c1 | c1 ?c1 c1"},
      {{Outeramulet}, "m9 | m9 / s1 s1 -", "L>0 R>1", "m6 | m8"},
      {{Inneramulet}, "m9 | m9 / s1 s1 -", "L>0 R>1", "m8 | m6"},
      {{Voidstone}, "m9 | m9 | m9 / s1 s1 -", "L>0 R>2", "m8 | m9 | m6"},
      {{Needle}, "m5 | m4 / s1 s1 -", "L>0 R>1", "m2 | m3"},
      {{Blindingpowder}, "m9 | c1", "0!", " | c1 / - - - / 8 health"},
      {{Fairy}, "m12 | c1", "0>H draw", " | c1 / - - - / rests"},
      {{Tome}, "c1 / x - -", "L>H draw", "c1 / x - - / 16 health rests"},
      {{Collar}, "m3 | m9 | m9 c1", "0>H", " | m6 | m9 c1 / - - - / 7 health rests"},
      {{Chest}, "m5 | c1", "0>H", " | c1 / - - - / 7 health rests"},
      {{Chest}, "m4 | c1", "0>H", " | c1 / - - - / 6 health"},
      // in this order: what the Pauldrons leave may be too little for the Chest
      {{Chest, Pauldrons}, "m7 | c1", "0>H", " | c1 / - - - / 6 health"},
      {{Chest, Pauldrons}, "m8 | c1", "0>H", " | c1 / - - - / 7 health rests"},
      {{Knuckles}, "s2 | c1", "0>1", " | s2 c1 / - - - / rests"},
      {{Knuckles}, "s2 | | c1", "0>1", " | s2 | c1"},
      {{Knuckles, Bola}, "m9 | c1", "0>1", " | m6 c1 / - - - / rests"},
      {{Knuckles, Daggers}, "m9 | c1", "0>1", " | m9 c1 / - - - / rests"},
      {{Daggers, Knuckles}, "m9 | c1", "0>1", " | m7 c1 / - - - / rests"},
      {{Daggers}, "m9 | | c1", "0>2", " | | c1 m9"},
      {{Bottomlessbag}, "c1 / s2 - -", "L>B", "c1 / - - s2"},
      {{Bait}, "m5 | c1", "0>B draw", " | c1 / - - m2"},
      {{Bait}, "c1 / - - p5", "draw", "c1 / - - p5"},
      {{Spikes}, "m9 / b4 - -", "L>0", "m5"},
      {{Mask},
       "m3 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1",
       "0>$",
       "m3 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - - / rests"},
      {{Gloves}, "c1 | m9 | c2", "0>1", " | m9 c1 | c2"},
      {{Gloves}, "c1 | m9 | m9 | c2", "0>1 3>2", " | m9 c1 | m9 c2 / - - - / rests"},
      {{Gloves}, "c1 | m9 | m9 | c2", "0>1 draw 3>2", " | m9 c1 | m9 c2"},
      {{Stringofears, Whetstone}, "m2 | m9 / s2 - -", "L>0", " | m3"},
      {{Stringofears}, "m2 | m9 / s2 - -", "L>0", " | m9"},
      {{Broom}, "c7 | s1", "0>L", " | s4 / - - - / 7 gold rests"},
      {{Broom}, "c1 | s1", "0>L", " | s1 / - - - / 1 gold rests"},
      {{Prayerbeads}, "c1", "draw", "c1 / - - - / 3 gold"},
      {{Prayerbeads},
       "m9 / - - - / 5 health",
       "draw",
       "m9 / - - - / 5 health 3 gold or m9 / - - - / 8 health or m6 / - - - / 5 health"},
      {{Prayerbeads}, "c1 / - - c*", "draw", "c1 / - - c* / 3 gold"},
      {{Pocketmirror}, "m5 | m9 / b5 - -", "0>L", " | m7 / - - - / rests"},
      {{Pocketmirror}, "m5 | m9 / b4 - -", "0>L", " | m9 / - - - / 9 health"},
      {{Fang}, "m2 | c1 / s10 - - / 4 health", "L>0", " | c1 / - - - / 9 health rests"},
      {{Fang}, "m9 | c1 / s3 - - / 4 health", "L>0", "m6 | c1 / - - - / 4 health"},
      {{Piggybank}, "c2 | c1 / - c* -", "0>L", " | c4 / c* c* - / 5 gold rests"},
      {{Lookinglass}, "?m1 ?c2 s3 | m9", "0>$", "m1 c2 | m9 / - - - / 3 gold rests"},
      {{Trap}, "m4 | c1 / b9 - -", "0>H", " | c1 / b9 m4 - / 6 health rests"},
      {{Trap}, "m4 | c1 / b9 s1 -", "0>H", " | c1 / b9 s1 - / 6 health"},
      {{Bandages}, "m9 / s1 - - / 3 health", "L>0", "m6 / - - - / 3 health"},
      {{Bandages}, "m9 / s1 - - / 4 health", "L>0", "m8 / - - - / 4 health"},
      {{Voucher}, "s2 | c1 / - - - / 5 health", "0>$", " | c1 / - - - / 8 health 2 gold rests"},
      {{Soulflame}, "?c1 ?c2 m1 | c1 / s1 - -", "L>0", "c1 c2 | c1 / - - - / rests"},
      {{Shoulderpads}, "c1 m9 / s2 - -", "L>0", "m7 c1 / - - - / rests"},
      {{Shoulderpads, Bola}, "c1 m9 / s2 - -", "L>0", "m4 c1 / - - - / rests"},
      {{Shoulderpads}, "m9 / s2 - -", "L>0", "m7"},
      {{Hook}, "?c3 m9 | ?c2 s1 | c1 / s2 - -", "L>0", "?c3 m7 | s1 c2 | c1 / - - - / rests"},
      {{Hook}, "?c3 m9 | c1 / s2 - -", "L>0", "?c3 m7 | c1"},
      {{Cursedcoin}, "s2 | m9", "0>$", " | m6 / - - - / 2 gold rests"},
      {{Cursedcoin}, "s2 | m9", "0>$ draw", " | m6 / - - - / 2 gold"},
      {{Cursedcoin}, "s2 | o9", "0>$", " | o9 / - - - / 2 gold"},
      {{Torch}, "c1 | | ?m9 c1", "0>1", " | c1 | m6 c1 / - - - / rests"},
      {{Oil}, "c1 / s2 m3 -", "draw", "c1 / - m3 s5"},
      {{Oil}, "c1 / c* - -", "draw", "c1 / - - c* / 3 gold"},
      {{Oil}, "c1 / s2 - p1", "draw", "c1 / s2 - p1"},
      {{Belt}, "s2 | m9 | m9 c1 / s3 - -", "0>R", " | m6 | m6 c1 / s3 s2 - / rests"},
      {{Belt}, "b2 | m9 / s3 - -", "0>R", " | m9 / s3 b2 -"},
      {{Scabbard}, "m4 | c1 / s7 - -", "L>0", " | c1 / s3 - - / rests"},
      {{Scabbard}, "m7 | c1 / s7 - -", "L>0", " | c1"},
      {{Apple}, "?m9 c1 / - - - / 5 health", "0>1", "m9 | c1 / - - - / 6 health"},
      {{Blacksmithhammer},
       "s2 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - p1",
       "0>B",
       "p4 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - s2 / rests"},
      {{Curveddagger, Elixir}, "p2 | m9 c1", "0>L", " | m5 c1 / p* - -"},
      {{Smokebomb}, "c1 c2 s2", "0>L", "c2 c1 / s2 - - / rests"},
      {{Smokebomb, Bola}, "s2 | | | c1 m9", "0>B", " | | | m6 c1 / - - s2 / rests"},
      {{Smokebomb}, "s2 | c1", "0>L", " | c1 / s2 - -"},
      {{Contract}, "m4 | c1 / s4 - -", "L>0", " | c1 / - - - / 3 gold rests"},
      {{Contract}, "m4 | c1 / s5 - -", "L>0", " | c1"},
      {{Mushroom}, "p5 | s1 / - - - / 8 health", "0>L", " | s4 / p* - - / rests"},
      {{Ramen}, "m9 / s1 - -", "L>0", "m6"},
      {{Ramen}, "m9 / s1 - - / 9 health", "L>0", "m8 / - - - / 9 health"},
      {{Warhorn}, "m9 | m9 | m9 / s1 - -", "L>0", "m6 | m9 | m9"},
      {{Warhorn}, "m9 | m9 | ?m9 c1 / s1 - -", "L>0", "m8 | m9 | ?m9 c1"},
      {{Blueprint},
       "| c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - s9",
       "draw",
       "s3 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - s9"},
  };
  List<ItemName> shown{none, Boots};  // boots only look good
  for (const Row& row : rows) {
    SCOPED_TRACE(NameOf(row.items.First()) + ": " + row.before + "  " + row.moves);
    shown.AddAll(row.items);
    Lay(row.before);
    for (const ItemName item : row.items) GiveItem(item);
    for (const std::string& move : Words(row.moves)) Play(move);
    Wait(0.3f);
    for (const Ref<InventoryItem>& icon : Items().inventoryItems) {
      EXPECT_EQ(icon->itemImage->Alpha() < 0.5f, !CanUseItem(icon->inventoryItemData->inventoryItemName));
      if (icon->inventoryItemData->inventoryItemName == Crossbow)
        EXPECT_EQ(icon->counterText->GetText(), std::to_string(Board().revealedMonsterCards));
    }
    for (const Ref<Card>& card : Spells().GetAllPlayerSlotCards())
      if (!card->isMonsterCard() && card->cardClass != CardClass::shield) EXPECT_TRUE(card->isDraggable);
    const std::string after = Look(row.items.First()),
                      trimmed = row.after[0] == ' ' ? row.after + 1 : row.after;
    if ((" or " + trimmed + " or ").find(" or " + after + " or ") == std::string::npos)
      EXPECT_EQ(after, trimmed);
  }
  for (const ItemName item : ValuesOf<ItemName>()) EXPECT_TRUE(shown.Contains(item)) << NameOf(item);
  EXPECT_EQ(PlayerUnlocks().discoveredItems.Count(), ValuesOf<ItemName>().Count() - 2);  // in the library
}

// A monster that goes back into the deck turns over, too, but not up.
TEST_F(ItemTest, OnlyMonstersThatTurnUpCount) {
  Lay("m5 | c1 / - - - / 5 health 1 seen");
  GiveItem(Apple);
  Move(PutSpell(SpellName::Push), 0);
  EXPECT_EQ(Hero()->health, 5);
  EXPECT_EQ(Board().revealedMonsterCards, 1);
}

// The death warning asks for a target before the move, the effect during it.
TEST_F(ItemTest, TheForetoldCardIsHit) {
  struct Row {
    ItemName item;
    const char *board, *move;
    std::function<Ref<Card>(Ref<Card>)> foretell;  // from the card that will be moved
  };
  const List<Row> rows{
      {Cloak, "m12 | m9 m9 | m9 | ?m9 m9", "0>H", [](auto card) { return Items().GetCloakTargetCard(card); }},
      {Collar, "m3 | m9 m9 | m9 | ?m9 m9", "0>H",
       [](auto card) { return Items().GetCollarTargetCard(card); }},
      {Cursedcoin, "s3 | m9 m9 | m9 | ?m9 m9", "0>$", [](auto) { return Items().GetCursedCoinTarget(); }},
      {Elixir, "p3 | m9 m9 | m9 | ?m9 m9", "0>L", [](auto) { return Items().GetRevealedAttackableCard(); }},
      {Flask, "p3 | m9 m9 | m9 | ?m9 m9", "0>L", [](auto) { return Items().GetFlaskTargetCard(); }},
      {Pocketmirror, "m3 | m9 m9 | m9 | ?m9 m9 / b3 - -", "0>L",
       [](auto) { return Items().GetPocketMirrorTarget(); }},
  };
  for (const Row& row : rows)
    for (int turn = 1; turn <= 6; ++turn) {
      SCOPED_TRACE(NameOf(row.item) + ", turn " + std::to_string(turn));
      Lay(row.board);
      GiveItem(row.item);
      Game().turn = turn;
      const Ref<Card> held = Game().currentlyDraggedCard = Top(0);
      const Ref<Card> foretold = row.foretell(held);
      Play(row.move);
      for (const Ref<Card>& card : Items().GetAllDungeonCards())
        if (card->maxHealth == 9) EXPECT_EQ(card->value < 9, card == foretold);
    }
}

// A spent monster would leave the board anyway. Taken away twice, it would take the next card that gets its
// object along.
TEST_F(ItemTest, TheBroomSweepsOnce) {
  Lay("c1 / m0 - -");
  GiveItem(Broom);
  const int before = Game().defeatedMonsters;
  Run(Board().CoConsumeCard(In(SlotType::leftHand), false));
  EXPECT_EQ(Game().defeatedMonsters, before + 1);
  EXPECT_EQ(Look(Broom), "c1 / - - - / rests");
}

}  // namespace
