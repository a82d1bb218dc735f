/*
 * Plays short scenes on boards written as text and compares what is left with a text in the same
 * notation. Lay builds the board and sets the counters, GiveItem hands out the items, PlayMoves
 * makes the moves and Look writes the result down; they have to come in this order. A large table
 * covers the items one by one, and the tests after it use the same helpers for what a table row
 * can't show: a count that must stay, a target known beforehand, and a card that must be taken
 * away only once.
 */
#include <gtest/gtest.h>

#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/Unlocks.h"
#include "support/SmallBoard.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"

// What every item does, on small boards (support/SmallBoard.h) with a hero who is whole at 10. At the end
// stands "rests" when the first item does.
namespace {

using enum InventoryItemData::InventoryItemName;

struct ItemTest : testing::Test, RunFixture {
  ItemTest() { Begin(); }

  // The run goes on from one board to the next unless the last one ended it. Counts that belong to
  // the run and not to the board are therefore set here, or one row would change the outcome of
  // the following one.
  void Lay(const std::string& board, int monstersTurnedUp = 0) {
    if (IsOver()) Begin();
    LayOut(*this, board);
    // The limit is set on the hero and on his card data alike, so that both agree on 10 whichever
    // of them is asked.
    Hero()->maxHealth = Hero()->cardData->maxHealth = 10;
    // Set after the board is laid, so that it replaces whatever was counted before.
    Board().revealedMonsterCards = monstersTurnedUp;
    Items().glovesUsedCount = 0;
  }
  // Tells of the cooldown of the given item alone. Where a row has several items, the others may
  // rest without a word of it in the text.
  static std::string Look(ItemName item) {
    return SmallBoard() + (Items().itemsOnCooldown.Contains(item) ? " rests" : "");
  }
};

// Each row gets its own board, items and moves. Besides the resulting text, the item icons and the
// cards in the player's slots are checked, and at the end whether any item has been left out.
TEST_F(ItemTest, WhatEachDoes) {
  struct Row {
    // Given in this order, which can decide the outcome: with Knuckles before Daggers the m9
    // arrives as m9, with Daggers before Knuckles as m7.
    List<ItemName> items;
    // In a board, bars part the lanes and the last card of a lane lies on top; a question mark
    // stands for a card that is face down. After the first slash come left hand, right hand and
    // backpack, after the second the health. The result adds the gold behind the dollar sign. In a
    // move, a digit is a lane counted from 0, L, R and B are the slots, H is the hero.
    const char *before, *moves, *after;  // "or" between two outcomes that chance decides
    // The Crossbow needs it: started at 2, the m9 that turns up is the third monster and drops to
    // m6; started at 1, it is the second and stays m9.
    int monstersTurnedUp = 0;
  };
  // The first row: a sword of 5 strikes the m6 in lane 1 and leaves m1, and both neighbours lose
  // 3, while the m5 in lane 3 is out of reach. For Chest with Pauldrons, an m7 is first lessened
  // by 3 to 4, which the Chest lets through, so 6 health remain; an m8 becomes 5, which the Chest
  // lowers to 3, so 7 remain. For the Elixir, a potion of 4 heals the 2 that are wanting at 8
  // health, and the other 2 hit the m9, which becomes m7.
  const List<Row> rows{
      {{Whetstone}, "m5 | m6 | o5 | m5 / s5 - -", "L>1", "m2 | m1 | o2 | m5 / - - - / 10 $0 !2"},
      {{Whetstone}, "m5 | m6 / s1 - -", "L>0", "m4 | m5 | | / - - - / 10 $0 !2"},
      {{Ring}, "c5 | m3 | m6 | m6", "0>1", "| | m4 | m6 / - - - / 10 $5 !2 rests"},
      {{Ring}, "c2 | m3 | m6", "0>1", "| m1 | m6 | / - - - / 10 $2 !2 rests"},
      {{Ring}, "c5 | c1 c1 c1 m9", "0>1", "| c1 c1 c1 m4 | | / - - - / 10 $5 !2 rests"},
      {{Pauldrons}, "m5 | c1", "0>H", "| c1 | | / - - - / 8 $0 !2"},
      {{Arrowhead}, "m9 / s1 - -", "L>0", "m5 | | | / - - - / 10 $0 !2"},
      {{Arrowhead}, "c1 c1 m9 / s1 - -", "L>0", "c1 c1 m7 | | | / - - - / 10 $0 !2"},
      {{Pike}, "m9 | c1", "deal", "m6 | c1 | | / - - - / 10 $0 !3"},
      {{Deathmark}, "m9 | c1 / s1 s1 -", "L>0", "m8 | c1 | | / - s1 - / 10 $0 !2 rests"},
      {{Deathmark}, "m9 | c1 / s1 s1 -", "L>0 R>0", "| c1 | | / - - - / 10 $0 !1"},
      {{Cloak},
       "m10 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1",
       "0>H",
       "m10 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - - / 10 $0 !2 rests"},
      {{Cloak},
       "m14 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 m9",
       "0>H",
       "m14 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 m5 / - - - / 10 $0 !2 rests"},
      {{Cloak}, "m9 | c1", "0>H", "| c1 | | / - - - / 1 $0 !2"},
      {{Crossbow}, "m9? c1", "0>1", "m6 | c1 | | / - - - / 10 $0 !3", 2},
      {{Crossbow}, "m9? c1", "0>1", "m9 | c1 | | / - - - / 10 $0 !3", 1},
      {{Flask}, "m9 | p2 / - - - / 5", "1>L", "m6 | | | / p0~ - - / 7 $0 !2"},
      {{Eye}, "c1? c1? c1 | c1", "draw", "c1 c1 c1 | c1 | | / - - - / 10 $0 !3"},
      {{Goblet}, "c3 | c1 / - - - / 5", "0>L", "| c1 | | / c0~ - - / 8 $3 !2"},
      {{Anvil}, "s4 | c1", "0>L", "| c1 | | / s7 - - / 10 $0 !3"},
      {{Anvil}, "s4 | c1", "0>B", "| c1 | | / - - s4 / 10 $0 !3"},
      {{Elixir}, "p4 | m9 / - - - / 8", "0>L", "| m7 | | / p0~ - - / 10 $0 !2"},
      {{Lens}, "c1? c1 | c1? c1? c1", "draw", "c1? c1 | c1 c1? c1 | | / - - - / 10 $0 !3"},
      {{Outeramulet}, "m9 | m9 / s1 s1 -", "L>0 R>1", "m6 | m8 | | / - - - / 10 $0 !1"},
      {{Inneramulet}, "m9 | m9 / s1 s1 -", "L>0 R>1", "m8 | m6 | | / - - - / 10 $0 !1"},
      {{Voidstone}, "m9 | m9 | m9 / s1 s1 -", "L>0 R>2", "m8 | m9 | m6 | / - - - / 10 $0 !1"},
      {{Needle}, "m5 | m4 / s1 s1 -", "L>0 R>1", "m2 | m3 | | / - - - / 10 $0 !1"},
      {{Blindingpowder}, "m9 | c1", "0!", "| c1 | | / - - - / 8 $0 !3"},
      {{Fairy}, "m12 | c1", "0>H draw", "| c1 | | / - - - / 10 $0 !2 rests"},
      {{Tome}, "c1 / x - -", "L>H draw", "c1 | | | / x - - / 16 $0 !2 rests"},
      {{Collar}, "m3 | m9 | m9 c1", "0>H", "| m6 | m9 c1 | / - - - / 7 $0 !2 rests"},
      {{Chest}, "m5 | c1", "0>H", "| c1 | | / - - - / 7 $0 !2 rests"},
      {{Chest}, "m4 | c1", "0>H", "| c1 | | / - - - / 6 $0 !2"},
      // in this order: what the Pauldrons leave may be too little for the Chest
      {{Chest, Pauldrons}, "m7 | c1", "0>H", "| c1 | | / - - - / 6 $0 !2"},
      {{Chest, Pauldrons}, "m8 | c1", "0>H", "| c1 | | / - - - / 7 $0 !2 rests"},
      {{Knuckles}, "s2 | c1", "0>1", "| s2 c1 | | / - - - / 10 $0 !3 rests"},
      {{Knuckles}, "s2 | | c1", "0>1", "| s2 | c1 | / - - - / 10 $0 !3"},
      {{Knuckles, Bola}, "m9 | c1", "0>1", "| m6 c1 | | / - - - / 10 $0 !3 rests"},
      {{Knuckles, Daggers}, "m9 | c1", "0>1", "| m9 c1 | | / - - - / 10 $0 !3 rests"},
      {{Daggers, Knuckles}, "m9 | c1", "0>1", "| m7 c1 | | / - - - / 10 $0 !3 rests"},
      {{Daggers}, "m9 | | c1", "0>2", "| | c1 m9 | / - - - / 10 $0 !3"},
      {{Bottomlessbag}, "c1 / s2 - -", "L>B", "c1 | | | / - - s2 / 10 $0 !3"},
      {{Bait}, "m5 | c1", "0>B draw", "| c1 | | / - - m2 / 10 $0 !3"},
      {{Bait}, "c1 / - - p5", "draw", "c1 | | | / - - p5 / 10 $0 !3"},
      {{Spikes}, "m9 / h4 - -", "L>0", "m5 | | | / - - - / 10 $0 !2"},
      {{Mask},
       "m3 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1",
       "0>$",
       "m3 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - - / 10 $0 !2 rests"},
      {{Gloves}, "c1 | m9 | c2", "0>1", "| m9 c1 | c2 | / - - - / 10 $0 !3"},
      {{Gloves}, "c1 | m9 | m9 | c2", "0>1 3>2", "| m9 c1 | m9 c2 | / - - - / 10 $0 !3 rests"},
      {{Gloves}, "c1 | m9 | m9 | c2", "0>1 draw 3>2", "| m9 c1 | m9 c2 | / - - - / 10 $0 !3"},
      {{Stringofears, Whetstone}, "m2 | m9 / s2 - -", "L>0", "| m3 | | / - - - / 10 $0 !2"},
      {{Stringofears}, "m2 | m9 / s2 - -", "L>0", "| m9 | | / - - - / 10 $0 !2"},
      {{Broom}, "c7 | s1", "0>L", "| s4 | | / - - - / 10 $7 !2 rests"},
      {{Broom}, "c1 | s1", "0>L", "| s1 | | / - - - / 10 $1 !2 rests"},
      {{Prayerbeads}, "c1", "draw", "c1 | | | / - - - / 10 $3 !3"},
      {{Prayerbeads},
       "m9 / - - - / 5",
       "draw",
       "m9 | | | / - - - / 5 $3 !3 or m9 | | | / - - - / 8 $0 !3 or m6 | | | / - - - / 5 $0 !3"},
      {{Prayerbeads}, "c1 / - - c0~", "draw", "c1 | | | / - - c0~ / 10 $3 !3"},
      {{Pocketmirror}, "m5 | m9 / h5 - -", "0>L", "| m7 | | / - - - / 10 $0 !2 rests"},
      {{Pocketmirror}, "m5 | m9 / h4 - -", "0>L", "| m9 | | / - - - / 9 $0 !2"},
      {{Fang}, "m2 | c1 / s10 - - / 4", "L>0", "| c1 | | / - - - / 9 $0 !2 rests"},
      {{Fang}, "m9 | c1 / s3 - - / 4", "L>0", "m6 | c1 | | / - - - / 4 $0 !2"},
      {{Piggybank}, "c2 | c1 / - c0~ -", "0>L", "| c4 | | / c0~ c0~ - / 10 $5 !2 rests"},
      {{Lookinglass}, "m1? c2? s3 | m9", "0>$", "m1 c2 | m9 | | / - - - / 10 $3 !2 rests"},
      {{Trap}, "m4 | c1 / h9 - -", "0>H", "| c1 | | / h9 m4 - / 6 $0 !2 rests"},
      {{Trap}, "m4 | c1 / h9 s1 -", "0>H", "| c1 | | / h9 s1 - / 6 $0 !2"},
      {{Bandages}, "m9 / s1 - - / 3", "L>0", "m6 | | | / - - - / 3 $0 !2"},
      {{Bandages}, "m9 / s1 - - / 4", "L>0", "m8 | | | / - - - / 4 $0 !2"},
      {{Voucher}, "s2 | c1 / - - - / 5", "0>$", "| c1 | | / - - - / 8 $2 !2 rests"},
      {{Soulflame}, "c1? c2? m1 | c1 / s1 - -", "L>0", "c1 c2 | c1 | | / - - - / 10 $0 !2 rests"},
      {{Shoulderpads}, "c1 m9 / s2 - -", "L>0", "m7 c1 | | | / - - - / 10 $0 !2 rests"},
      {{Shoulderpads, Bola}, "c1 m9 / s2 - -", "L>0", "m4 c1 | | | / - - - / 10 $0 !2 rests"},
      {{Shoulderpads}, "m9 / s2 - -", "L>0", "m7 | | | / - - - / 10 $0 !2"},
      {{Hook}, "c3? m9 | c2? s1 | c1 / s2 - -", "L>0", "c3? m7 | s1 c2 | c1 | / - - - / 10 $0 !2 rests"},
      {{Hook}, "c3? m9 | c1 / s2 - -", "L>0", "c3? m7 | c1 | | / - - - / 10 $0 !2"},
      {{Cursedcoin}, "s2 | m9", "0>$", "| m6 | | / - - - / 10 $2 !2 rests"},
      {{Cursedcoin}, "s2 | m9", "0>$ draw", "| m6 | | / - - - / 10 $2 !2"},
      {{Cursedcoin}, "s2 | o9", "0>$", "| o9 | | / - - - / 10 $2 !2"},
      {{Torch}, "c1 | | m9? c1", "0>1", "| c1 | m6 c1 | / - - - / 10 $0 !3 rests"},
      {{Oil}, "c1 / s2 m3 -", "draw", "c1 | | | / - m3 s5 / 10 $0 !3"},
      {{Oil}, "c1 / c0~ - -", "draw", "c1 | | | / - - c0~ / 10 $3 !3"},
      {{Oil}, "c1 / s2 - p1", "draw", "c1 | | | / s2 - p1 / 10 $0 !3"},
      {{Belt}, "s2 | m9 | m9 c1 / s3 - -", "0>R", "| m6 | m6 c1 | / s3 s2 - / 10 $0 !3 rests"},
      {{Belt}, "h2 | m9 / s3 - -", "0>R", "| m9 | | / s3 h2 - / 10 $0 !3"},
      {{Scabbard}, "m4 | c1 / s7 - -", "L>0", "| c1 | | / s3 - - / 10 $0 !2 rests"},
      {{Scabbard}, "m7 | c1 / s7 - -", "L>0", "| c1 | | / - - - / 10 $0 !2"},
      {{Apple}, "m9? c1 / - - - / 5", "0>1", "m9 | c1 | | / - - - / 6 $0 !3"},
      {{Blacksmithhammer},
       "s2 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - p1",
       "0>B",
       "p4 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - s2 / 10 $0 !3 rests"},
      {{Curveddagger, Elixir}, "p2 | m9 c1", "0>L", "| m5 c1 | | / p0~ - - / 10 $0 !2"},
      {{Smokebomb}, "c1 c2 s2", "0>L", "c2 c1 | | | / s2 - - / 10 $0 !3 rests"},
      {{Smokebomb, Bola}, "s2 | | | c1 m9", "0>B", "| | | m6 c1 / - - s2 / 10 $0 !3 rests"},
      {{Smokebomb}, "s2 | c1", "0>L", "| c1 | | / s2 - - / 10 $0 !3"},
      {{Contract}, "m4 | c1 / s4 - -", "L>0", "| c1 | | / - - - / 10 $3 !2 rests"},
      {{Contract}, "m4 | c1 / s5 - -", "L>0", "| c1 | | / - - - / 10 $0 !2"},
      {{Mushroom}, "p5 | s1 / - - - / 8", "0>L", "| s4 | | / p0~ - - / 10 $0 !2 rests"},
      {{Ramen}, "m9 / s1 - -", "L>0", "m6 | | | / - - - / 10 $0 !2"},
      {{Ramen}, "m9 / s1 - - / 9", "L>0", "m8 | | | / - - - / 9 $0 !2"},
      {{Warhorn}, "m9 | m9 | m9 / s1 - -", "L>0", "m6 | m9 | m9 | / - - - / 10 $0 !2"},
      {{Warhorn}, "m9 | m9 | m9? c1 / s1 - -", "L>0", "m8 | m9 | m9? c1 | / - - - / 10 $0 !2"},
      {{Blueprint},
       "| c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - s9",
       "draw",
       "s3 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - s9 / 10 $0 !3"},
  };
  // These two count as shown from the start, because no row gives them; the same two are taken off
  // the number of discovered items at the end.
  List<ItemName> shown{none, Boots};  // boots only look good
  for (const Row& row : rows) {
    // Many items have several rows, so the trace names the board and the moves along with the
    // item.
    SCOPED_TRACE(NameOf(row.items.First()) + ": " + row.before + "  " + row.moves);
    shown.AddAll(row.items);
    Lay(row.before, row.monstersTurnedUp);
    for (const ItemName item : row.items) GiveItem(item);
    PlayMoves(*this, row.moves);
    // Everything below is read after this pause, so that the icons have time to follow the last
    // move.
    Wait(0.3f);
    for (const Ref<InventoryItem>& icon : Items().inventoryItems) {
      // Compares two truths, so it fails both for a usable item that looks faint and for a spent
      // one that looks bright.
      EXPECT_EQ(icon->itemImage->Alpha() < 0.5f, !CanUseItem(icon->inventoryItemData->inventoryItemName));
      if (icon->inventoryItemData->inventoryItemName == Crossbow)
        EXPECT_EQ(icon->counterText->GetText(), std::to_string(Board().revealedMonsterCards));
    }
    // Items can put cards into slots by themselves: the Oil takes the s2 from the left hand and
    // leaves it as s5 in the backpack. Such a card must still be one the player can take up.
    // Monsters and shields are left out of this rule.
    for (const Ref<Card>& card : Spells().GetAllPlayerSlotCards())
      if (!card->isMonsterCard() && card->cardClass != CardClass::shield) EXPECT_TRUE(card->isDraggable);
    const std::string after = Look(row.items.First());
    // One match among the outcomes is enough; the Prayerbeads, for instance, may give 3 gold, heal
    // 3 or take 3 from the monster. The comparison inside can only fail, and is there to print
    // both texts.
    if (!Split(Replace(row.after, " or ", "\n"), '\n').Contains(after)) EXPECT_EQ(after, row.after);
  }
  // Whoever adds an item has to add a row for it, or this fails with its name.
  for (const ItemName item : ValuesOf<ItemName>()) EXPECT_TRUE(shown.Contains(item)) << NameOf(item);
  // Rows share items, so the number is right only if an item that is given again isn't listed
  // twice.
  EXPECT_EQ(PlayerUnlocks().discoveredItems.Count(), ValuesOf<ItemName>().Count() - 2);  // in the library
}

// A monster that goes back into the deck turns over, too, but not up.
TEST_F(ItemTest, OnlyMonstersThatTurnUpCount) {
  // The hero starts at 5 of 10, so that healing would show, and one monster has already been
  // counted.
  Lay("m5 | c1 / - - - / 5", 1);
  // The Apple heals by 1 for a monster that turns up, as its row in the table shows with 5
  // becoming 6. Health that stays at 5 thus proves that it wasn't set off.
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
    // Some items choose their target by the moved card and take it as an argument; the others
    // ignore it.
    std::function<Ref<Card>(Ref<Card>)> foretell;  // from the card that will be moved
  };
  // The possible targets all start at 9, and the card that is moved has another number, so the
  // check can tell them apart. Each board also has a 9 lying under another card and one lying face
  // down, which would show a wrong choice.
  const List<Row> rows{
      {Cloak, "m12 | m9 m9 | m9 | m9? m9", "0>H", [](auto card) { return Items().GetCloakTargetCard(card); }},
      {Collar, "m3 | m9 m9 | m9 | m9? m9", "0>H",
       [](auto card) { return Items().GetCollarTargetCard(card); }},
      {Cursedcoin, "s3 | m9 m9 | m9 | m9? m9", "0>$", [](auto) { return Items().GetCursedCoinTarget(); }},
      {Elixir, "p3 | m9 m9 | m9 | m9? m9", "0>L", [](auto) { return Items().GetRevealedAttackableCard(); }},
      {Flask, "p3 | m9 m9 | m9 | m9? m9", "0>L", [](auto) { return Items().GetFlaskTargetCard(); }},
      {Pocketmirror, "m3 | m9 m9 | m9 | m9? m9 / h3 - -", "0>L",
       [](auto) { return Items().GetPocketMirrorTarget(); }},
  };
  // Six turns for each item, so that a forecast that fits in one turn by luck is found out in
  // another.
  for (const Row& row : rows)
    for (int turn = 1; turn <= 6; ++turn) {
      SCOPED_TRACE(NameOf(row.item) + ", turn " + std::to_string(turn));
      Lay(row.board);
      GiveItem(row.item);
      // Set before both the forecast and the move, so that a choice depending on the turn starts
      // from the same number.
      Game().turn = turn;
      // The forecast is asked for while the card is held, as in play, though it still lies in lane
      // 0.
      const Ref<Card> held = Game().currentlyDraggedCard = Top(0);
      const Ref<Card> foretold = row.foretell(held);
      PlayMoves(*this, row.move);
      // Holds in both directions: the foretold card must have lost something, and every other 9
      // must be untouched. If no card was foretold, none may be hit.
      for (const Ref<Card>& card : Items().GetAllDungeonCards())
        if (card->maxHealth == 9) EXPECT_EQ(card->value < 9, card == foretold);
    }
}

// A spent monster would leave the board anyway. Taken away twice, it would take the next card that gets its
// object along.
TEST_F(ItemTest, TheBroomSweepsOnce) {
  // The monster in the left hand has 0 left, so it is already spent when it is consumed below.
  Lay("c1 / m0 - -");
  GiveItem(Broom);
  const int before = Game().defeatedMonsters;
  Start(Game().boardController, Board().CoConsumeCard(In(SlotType::leftHand), false));
  // Long enough for a second removal that starts late to be counted as well.
  Wait(10);
  EXPECT_EQ(Game().defeatedMonsters, before + 1);
  // The Broom rests, so it did take part; the count above shows that the monster was still counted
  // just once.
  EXPECT_EQ(Look(Broom), "c1 | | | / - - - / 10 $0 !3 rests");
}

}  // namespace
