/*
 * Plays spell cards on small boards written as strings and checks what a cast leaves behind. A
 * case goes from LayOut, which sets up the state, through Cast, which puts a spell into a hand and
 * moves it to its target, to SmallBoard, which writes the state back as a string to compare. Fixed
 * results stand in one table; the tests after it take up chance, items, card variants, refusals
 * and deaths in the middle of a cast. The cases of a test share one run, so each lays out its own
 * board, and a run that has ended needs Begin before the next layout.
 */
#include <gtest/gtest.h>

#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameState.h"
#include "support/SmallBoard.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"

namespace {

using enum CardAbility::CardName;
// Both are negative so that they can't be mistaken for a lane, which counts from 0 to 3. Cast has
// to test for them before it takes the number as a lane.
constexpr int onHero = -1, onRightHand = -2;

// One cast whose outcome is certain. A row in which nothing on the board changes still has a
// point: the cast counts and costs its action, as with Bash when no shield is held.
struct Row {
  SpellName spell;
  int target;  // a lane, or one of the above
  // Lanes end at a bar, and the last card of a lane is its top. After them come left hand, right
  // hand and backpack, then health, gold behind $ and actions behind !. Letters stand for the
  // kind, such as m for a monster, c for a coin, s for a sword and h for a shield, and the number
  // is the value; a spell that is still held prints as x. The text before may stop early: the
  // hands are then empty and health is 10. The text after must be complete.
  const char *before, *after;
  bool hasDeck = true;  // one coin worth 2; without it the next turn deals nothing
};

// GoogleTest builds a new fixture for each test, so no run is carried from one test to another,
// only from case to case inside one.
class SpellTest : public testing::Test, public RunFixture {
 protected:
  SpellTest() { Begin(); }

  // New ones too; only what blocks stays where it was raised.
  static void ExpectThatHeldCardsCanMove() {
    for (const Ref<Card>& card : Spells().GetAllPlayerSlotCards())
      if (!card->isMonsterCard() && card->cardClass != CardClass::shield) EXPECT_TRUE(card->isDraggable);
  }

  CardActionStatus Cast(SpellName spell, int target) {
    // One hand must be free in the layout, since an occupied left hand sends the spell to the
    // right one without a look at what lies there. A spell meant for onRightHand needs the left
    // hand empty, because the right one holds its target.
    const Ref<Card> card = PutSpell(spell, In(SlotType::leftHand) ? SlotType::rightHand : SlotType::leftHand);
    return target == onHero        ? Move(card, SlotType::hero)
           : target == onRightHand ? Move(card, SlotType::rightHand)
                                   : Move(card, target);
  }
};

// On small boards (support/SmallBoard.h). The spell lies in a free hand, the left one first, and costs one of
// three actions.
const Row rows[] = {
    {Sharpen, onHero, "s2 | c1? m5 | c9 | / - s4 -", "s7 | c1? m5 | c9 | / - s9 - / 10 $0 !2"},
    {Sharpen, onHero, "s2? s1 | c9 | | / - - s4", "s2? s6 | c9 | | / - - s9 / 10 $0 !2"},
    {Bash, onHero, "m6 | c3 m5 | s2 | / - h4 -", "m2 | c3 m1 | s2 | / - h4 - / 10 $0 !2"},
    {Bash, onHero, "m6 | c9 | | / s4 - -", "m6 | c9 | | / s4 - - / 10 $0 !2"},
    {Bloodgold, 0, "m6 | c9 | |", "c6+ | c9 | | / - - - / 10 $0 !2"},
    {Aim, onHero, "m5? s2 | m1 | |", "m2 s2 | m1 | | / - - - / 10 $0 !2"},
    {Aim, onHero, "m5 s2 | m1 | |", "m5 s2 | m1 | | / x - - / 10 $0 !2"},
    {Ambush, 0, "m5 | c9 | |", "m2 | c9 | | / x - - / 10 $0 !2"},
    {Horn, onHero, "m5 c1 m4 | c9 | |", "m4 m2 c1 | c9 | | / - - - / 10 $0 !2"},
    {Horn, onHero, "m9 m8 m7 | c9 | |", "m7 m8 m6 | c9 | | / - - - / 10 $0 !2"},
    {Horn, onHero, "m5? c1 | c9 | |", "m5? c1 | c9 | | / - - - / 10 $0 !2"},
    {Pickpocket, 0, "m7 | c9 | |", "m2 | c9 | | / - - - / 10 $5 !2"},
    {Pickpocket, 0, "m2 | c9 | |", "| c9 | | / x - - / 10 $2 !2"},
    {Pickpocket, 0, "m5 | c9 | |", "| c9 | | / - - - / 10 $5 !2"},
    {Meditate, onHero, "m5 | c9 | | / - - s2", "m2 | c9 | | / - - s5 / 13 $3 !2"},
    {Impale, 0, "m9 c1 m5 | c9 | |", "m3 c1 m2 | c9 | | / - - - / 10 $0 !2"},
    {Vision, onHero, "m2? m3 | c9? c1 | |", "m2 m3 | c9 c1 | | / - - - / 13 $0 !2"},
    {Deny, 0, "c1 c2 m9 | c9 | |", "m5 c1 c2 | c9 | | / - - - / 10 $0 !2"},
    {Cleave, 1, "m5 c1 | c9 | m4 |", "m2 c1 | c9 | m1 | / - - - / 10 $0 !2"},
    {Siphon, onHero, "m5 | m1 | c9 | / - - - / 5", "m3 | | c9 | / - - - / 9 $0 !2"},
    {Push, 0, "c1 m2 | m5 | c9 |", "| m3 | c9 | / - - - / 10 $0 !2"},
    {Push, 0, "c1? c1 m2 | m9 c1 | m9? c9 |", "| m6 c1 | m9? c9 | / - - - / 10 $0 !2"},
    {Swap, 0, "m5 | c2 | |", "m2 | c5 | | / - - - / 10 $0 !2"},
    {Leech, 0, "m4 | c9 | | / - - - / 5", "m4 | c9 | | / - - - / 9 $0 !2"},
    {Betrayal, 0, "m4 | m9 m6 | c9 |", "m4 | m5 m2 | c9 | / - - - / 10 $0 !2"},
    {Lash, onHero, "m5 | c9 | |", "m2 | c9 | | / - - - / 10 $0 !2"},
    {Lash, onHero, "m3 m3 m5 | c9 | |", "m3 m3 m2 | c9 | | / - - - / 10 $0 !2"},
    {Lash, onHero, "m5 m3 | c9 | |", "m2 | c9 | | / - - - / 10 $0 !2"},
    {Revenge, 0, "m2 | m9 | c9 |", "| m8 | c9 | / - - - / 10 $0 !2"},
    {Revenge, 0, "m2 | m9 m4 | c9 |", "| m9 m3 | c9 | / - - - / 10 $0 !2"},
    {Revenge, 0, "m2 | m9 | | / - - - / 13", "m2 | m9 | | / - - - / 13 $0 !2"},
    {Mirror, 0, "m4 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1",
     "m4 m4 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - - / 10 $0 !2"},
    {Mirror, 0, "c1 c1 c1 m4 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1",
     "c1 c1 c1 m4 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - - / 10 $0 !2"},
    {Split, 0, "m7 | | c9 |", "| m4 m4 | c9 | / - - - / 10 $0 !2"},
    {Split, 0, "m1 | | c9 |", "| | c9 | / - - - / 10 $0 !2"},
    {Split, 0, "m7 | c1 c1 c1 c1 | |", "| c1 c1 c1 c1 | | / - - - / 10 $0 !2"},
    {Split, 0, "m7 | c1 c1 c1 | |", "| c1 c1 c1 m4 | | / - - - / 10 $0 !2"},
    {Support, onHero, "m5 | c1 m9 | c9 | / - - s3", "m2 | c1 m6 | c9 | / - - s3 / 10 $0 !2"},
    {Chaos, onHero, "m5 | | |", "m10 | | | / - - - / 5 $0 !2"},
    {Leak, onHero, "m5 | c2 | | / - - - / 7", "m8 | c5 | | / - - - / 1 $0 !2"},
    {Leak, onHero, "m5 | c2 | | / - - - / 1", "m5 | c2 | | / - - - / 1 $0 !2"},
    {Stab, 0, "m9 c1 m7 | c9 | |", "m5 c1 m3 | c9 | | / - - - / 10 $0 !2"},
    {Stab, 0, "m9 c3 | c9 | |", "m7 c3 | c9 | | / - - - / 10 $0 !2"},
    {Buff, 0, "s2 | c9 | |", "s8 | c9 | | / - - - / 10 $0 !2"},
    {Crush, 1, "m9 | c1 c2 | |", "m5 | c1 c2 | | / - - - / 10 $0 !2"},
    {Vigor, onHero, "c9 | | |", "c9 | | | / - - - / 16 $0 !2"},
    {Strength, onHero, "c9 | | | / - s2 p3", "c9 | | | / - s8 p9 / 10 $0 !2"},
    {Swipe, onHero, "m9 | c1 m7 | c9 |", "m3 | c1 m1 | c9 | / - - - / 10 $0 !2"},
    {Supply, onHero, "c9 | | |", "c9 | | | / - - x / 10 $0 !2"},
    {Clear, onHero, "m5+ | m9 | c9 |", "m4 | m8 | c9 | / - - - / 10 $0 !2"},
    {Clear, onHero, "m5+ | c3++ | c1+ m9 |", "m2 | c3 | c1+ m6 | / - - - / 10 $0 !2"},
    {Weaken, 0, "m5 | s1 | s2 |", "m1 | s3 | s4 | / - - - / 10 $0 !2"},
    {Weaken, 0, "m5 | s1 m9 | c2 | / - s3 -", "m1 | s3 m9 | c4 | / - s3 - / 10 $0 !2"},
    {Weaken, 0, "m5 | m3 | |", "m1 | m3 | | / - - - / 10 $0 !2"},
    {Equalize, 1, "m2 | m5 | c4 |", "m4 | m4 | c4 | / - - - / 10 $0 !2"},
    {Equalize, 0, "m1 | m2 | c9 |", "m2 | m2 | c9 | / - - - / 10 $0 !2"},
    {Equalize, 0, "m2 | m3 | c9 |", "m2 | m2 | c9 | / - - - / 10 $0 !2"},
    {Profit, 0, "m7 | c9 | |", "m2 | c9 | | / - - - / 10 $5 !2"},
    {Profit, 0, "m2 | c9 | |", "| c9 | | / - - - / 10 $5 !2"},
    {Refresh, onHero, "c9 | | |", "c9 | | | / - - - / 10 $0 !3"},
    {Sacrifice, onHero, "m9 | c9 | | / - - - / 5", "m5 | c9 | | / - - - / 1 $0 !2"},
    {Sacrifice, onHero, "c9 | | | / - - - / 5", "c9 | | | / - - - / 5 $0 !2"},
    {Greed, 0, "c2 c3 | m9 | c9 |", "c2 c3 | m4 | c9 | / - - - / 10 $0 !2"},
    {Greed, 0, "c2 | m9 c1 | |", "c2 | m7 c1 | | / - - - / 10 $0 !2"},
    {Greed, 0, "c5? s1 | m9 | |", "c5? s1 | m9 | | / - - - / 10 $0 !2"},
    {Discover, 0, "s1? m2? c3 | c9 | |", "s5 m2 c3 | c9 | | / - - - / 10 $0 !2"},
    {Splinter, 0, "s2 | m9 | c9 |", "| m5 | c9 | / - - - / 10 $0 !2"},
    {Splinter, 0, "c3 | m9 m8 | c9 |", "| m3 m2 | c9 | / - - - / 10 $0 !2"},
    {Spark, 0, "m7 | m6 | m9 |", "m2 | m4 | m9 | / - - - / 10 $0 !2"},
    {Spark, 0, "m4 | m3 m9 | c9 |", "| m1 m9 | c9 | / - - - / 10 $0 !2"},
    {Overflow, 0, "m5 | c1 | c9 |", "m5 c1 | | c9 | / - - - / 10 $0 !2"},
    {Overflow, 0, "c1 c1 c1 c1 | c2 m3 | c9 |", "c1 c1 c1 c1 | | c9 | / - - - / 10 $0 !2"},
    {Bloodpact, 0, "m4 | c9 | | / - - - / 5", "m9 | c9 | | / - - - / 9 $0 !2"},
    {Bloodpact, 0, "m5 | c9 | | / - - - / 12", "m17 | c9 | | / - - - / 17 $0 !2"},
    {Charm, 0, "m4 | c9 | |", "| c9 | | / m4 - - / 10 $0 !2"},
    {Favor, onHero, "c9 | | |", "c9 | | | / - - c0~ / 10 $4 !2"},
    {Favor, onHero, "c9 | | | / - - s1", "c9 | | | / - - s1 / 10 $0 !2"},
    {Devour, 1, "m2 | m5 | c1 |", "m5 | | c4 | / - - - / 10 $0 !2"},
    {Devour, 0, "m1 | m2 | c9 |", "| m3 | c9 | / - - - / 10 $0 !2"},
    {Poison, onHero, "m9 | p4 | c9 |", "m5 | | c9 | / - - - / 10 $0 !2"},
    {Poison, onHero, "m9 | p4 | c9 | / - - p6", "m3 | p4 | c9 | / - - - / 10 $0 !2"},
    {Poison, onHero, "m9 | c9 | |", "m9 | c9 | | / - - - / 10 $0 !2"},
    {Barrage, onHero, "m3 | c9 | |", "| c9 | | / - - - / 10 $0 !2"},
    {Death, 0, "m5 | c3 | |", "| c3+ | | / - - - / 10 $0 !2"},
    {Death, 0, "m5 | m2? s4++ c3+ | | / - s2 -", "| m2? s4++ c3++ | | / - s2+ - / 10 $0 !2"},
    {Map, onHero, "c9 | | |", "c9 | | | / - - x / 10 $0 !2"},
    {Map, onHero, "c9 | | | / - - s1", "c9 | | | / - - s1 / 10 $0 !2"},
    {Supply, onHero, "c9 | | | / - - s1", "c9 | | | / - - s1 / 10 $0 !2"},
    {Steal, onHero, "c9 | | | / - - s1", "c9 | | | / - - s1 / 10 $0 !2"},
    // These end the turn: three new actions.
    {Focus, onHero, "c5 | s1 | |", "c5 | s13 | | / - - - / 10 $0 !3", false},
    {Frenzy, onHero, "m25 | c9 | |", "m4 | c9 | | / - - - / 10 $0 !3", false},
    {Shackle, onHero, "m9 | m4 | c9 | / - - m8", "m3 | | c9 | / - - m2 / 10 $0 !3", false},
    {Pray, onHero, "c9 | | |", "c9 | | | / - - - / 10 $0 !3", false},
};

TEST_F(SpellTest, EachDoesWhatItSays) {
  // Spells without a row in the table, because other tests cast them. The list only keeps the
  // check at the end of this test quiet, so a name belongs here only if a test really casts it.
  List<SpellName> shown{none,   Morph, Flee, Alchemy,    Deadlyshot, Study, Heist,    Peek,
                        Blades, Fuse,  Doom, Shapeshift, Gaze,       Poise, Replenish};  // below
  for (const Row& row : rows) {
    shown.Add(row.spell);
    // A row may end the run, and the next layout needs a live one.
    if (IsOver()) Begin();
    LayOut(*this, row.before);
    // Has to follow LayOut, which puts the coin into the deck. With that coin left in, a spell
    // that ends the turn would have it dealt onto the board that is compared.
    if (!row.hasDeck) Board().deck.Clear();
    EXPECT_TRUE(Cast(row.spell, row.target).hasTriggeredSpellAction) << NameOf(row.spell);
    EXPECT_EQ(Errors(), "") << NameOf(row.spell);
    EXPECT_EQ(SmallBoard(), row.after) << NameOf(row.spell) << " on " << row.before;
    // The lanes outlast the row, so an offset that one spell leaves behind is set back by hand
    // before the next one.
    for (const Ref<LaneController>& lane : Board().lanes) lane->blockedSlotsOffset = 0;
    ExpectThatHeldCardsCanMove();
  }
  // Goes through the whole enum, so a newly added spell fails here until it has a row or a test of
  // its own.
  for (const SpellName spell : ValuesOf<SpellName>()) EXPECT_TRUE(shown.Contains(spell)) << NameOf(spell);
}

// What chance decides within bounds.
TEST_F(SpellTest, ThoseWithLuck) {
  // An empty place counts as not new instead of being read through a null reference.
  const auto isNew = [](const Ref<Card>& card) { return card && card->value >= 2 && card->value <= 10; };
  // The sword is worth 1, just below the range of 2 to 10 that isNew accepts, so a card that was
  // left as it was can't pass for a new one.
  LayOut(*this, "s1 | c9 | |");
  Cast(Morph, 0);
  EXPECT_TRUE(isNew(Top(0)));
  LayOut(*this, "c9 | | | / - s1 -");
  Cast(Alchemy, onRightHand);
  // Up from the 10 that a layout gives to 13, the hero's full health.
  EXPECT_EQ(Hero()->health, 13);

  // With a shield in the right hand only the left one gets a sword; the spell itself lay there and
  // has to make room first. The next layout leaves both hands empty, and both are filled.
  LayOut(*this, "c9 | | | / - h2 -");
  Cast(Blades, onHero);
  EXPECT_EQ(In(SlotType::leftHand)->cardClass, CardClass::sword);
  EXPECT_TRUE(isNew(In(SlotType::leftHand)));
  EXPECT_EQ(In(SlotType::rightHand)->cardClass, CardClass::shield);
  LayOut(*this, "c9 | | |");
  Cast(Blades, onHero);
  EXPECT_TRUE(isNew(In(SlotType::leftHand)) && isNew(In(SlotType::rightHand)));
  ExpectThatHeldCardsCanMove();

  LayOut(*this, "c1 | c2 | c3 |");
  Cast(Deadlyshot, onHero);
  // Which of the three coins stays is left to chance, so only their number is checked.
  EXPECT_EQ(Board().GetAllCardsOfTypeOnBoard({CardClass::coin}), 1);

  LayOut(*this, "c9 | s2 c3 | |");
  Cast(Fuse, 0);
  // The 2 and the 3 of lane 1 add up on top of lane 0, and lane 1 is left empty.
  EXPECT_EQ(Top(0)->value, 5);
  EXPECT_TRUE(Board().lanes[1]->currentLaneCards.IsEmpty());

  LayOut(*this, "s4 | c9 | |");
  Cast(Study, 0);
  EXPECT_EQ(Top(0)->cardClass, CardClass::spell);

  // The backpack must be empty here: the table's row for this spell has s1 in it and expects no
  // gold.
  LayOut(*this, "c9 | | |");
  Cast(Steal, onHero);
  EXPECT_EQ(Game().gold, 4);
  EXPECT_TRUE(Board().deck.IsEmpty());
  LayOut(*this, "c9 | | |");
  // Replaces the coin, so the only card there is to steal is a spell. Gold starts from 0 again
  // with the layout, so the 6 doesn't include the 4 from before.
  Board().deck = {New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(Horn))};
  Cast(Steal, onHero);
  EXPECT_EQ(Game().gold, 6);

  // Health 10 can give 9 and leave 1. Shared among four cards that makes 2 for each and 1 left
  // over, so the coins end as 3, 3, 3 and 4 in an order that chance decides. Their sum is 4 + 9 =
  // 13.
  LayOut(*this, "c1 | c1 | c1 | c1");
  Cast(Leak, onHero);
  // Only the top cards are read, which is enough here because every lane holds a single card.
  const List<int> values =
      Spells().GetAllTopCards().Select([](const Ref<Card>& card) { return card->value; });
  EXPECT_EQ(values.Sum([](int value) { return value; }), 13);
  EXPECT_EQ(values.CountOf([](int value) { return value == 3; }), 3);

  for (const bool hasLens : {false, true}) {  // it shows one of the new cards before the spell does
    LayOut(*this, "c9 | | |");
    if (hasLens) GiveItem(ItemName::Lens);
    // The coin has to go, so that whatever is dealt is a monster of 5. The spell takes 4 from it,
    // which leaves 1.
    Board().deck.Clear();
    for (int i = 0; i < 4; ++i) Board().deck.Add(New<CardData>(CardClass::monster, 5));
    Cast(Peek, onHero);
    for (const Ref<Card>& monster : Spells().GetAllCardsOfType(CardClass::monster, true))
      EXPECT_EQ(monster->value, 1);
    // Without this the loop above would also pass if no monster had been dealt at all.
    EXPECT_FALSE(Spells().GetAllCardsOfType(CardClass::monster, true).IsEmpty());
  }

  LayOut(*this, "m3 | c2 s4 | |");
  // Three old cards and one from the deck make four, and the sum reads only top cards. So 19 comes
  // out only if each card ends on a lane of its own.
  Cast(Flee, onHero);
  EXPECT_EQ(Spells().GetAllTopCards().Sum([](const Ref<Card>& card) { return card->value; }),
            3 + 2 + 4 + 2 + 4 * 2);  // the old ones and that of the deck, each a little stronger

  LayOut(*this, "c5 | c9 | | / - - c7");
  Sell(Top(0));
  // Counted after the sale, so that the difference is the work of the spell alone.
  const int deck = Board().deck.Count();
  Cast(Heist, onHero);
  EXPECT_EQ(Board().deck.Count(), deck + 1);

  LayOut(*this, "m3 m2 | c9 | | / - s2 h3");
  GiveItem(ItemName::Flask);
  Board().currentCardActions = 3;
  Cast(Doom, onHero);
  EXPECT_EQ(Hero()->health, 1);
  EXPECT_EQ(Hero()->maxHealth, 1);
  EXPECT_FALSE(HasItem(ItemName::Flask));
}

// The next turn deals at once, of a deck that has grown.
TEST_F(SpellTest, ActionsBecomeHealthOrCards) {
  LayOut(*this, "c9 | | |");
  Cast(Poise, onHero);
  // The hero starts with a maximum of 13. The cast takes one of three actions, and the two that
  // are left bring 6 each, which makes 25. The card's data and the hero on the table each keep a
  // maximum, and both must follow.
  EXPECT_EQ(Hero()->cardData->maxHealth, 13 + 2 * 6);
  EXPECT_EQ(Hero()->maxHealth, 13 + 2 * 6);

  // A sword on the board instead of the usual coin: coins are counted below, and one laid out here
  // would be taken for a dealt one.
  LayOut(*this, "s9 | | |");
  Cast(Pray, onHero);
  // The turn that follows moves coins from the deck to the board, so the two places are counted
  // together: the deck's own coin and six more.
  EXPECT_EQ(Board().deck.Count() + Spells().GetAllCardsOfType(CardClass::coin, false).Count(), 1 + 6);
}

TEST_F(SpellTest, AnotherHeroBringsAnItem) {
  for (const int itemCount : {1, 5}) {
    LayOut(*this, "c9 | | | / - - - / 3");
    const List<ItemName> items{ItemName::Flask, ItemName::Eye, ItemName::Lens, ItemName::Fang,
                               ItemName::Boots};
    for (int i = 0; i < itemCount; ++i) GiveItem(items[i]);
    const HeroName before = CurrentGame().heroData->heroName;
    Cast(Shapeshift, onHero);
    EXPECT_EQ(Hero()->health, 13);
    EXPECT_EQ(Hero()->cardData->maxHealth, 13);
    // The run goes on under the hero it was started with; only the hero's card carries the new
    // one. That is why the item is looked up through the card in the next line.
    EXPECT_EQ(CurrentGame().heroData->heroName, before);
    EXPECT_TRUE(HasItem(Hero()->cardData->heroData->heroItemName));
    EXPECT_TRUE(HasItem(ItemName::Flask));  // the first one is never replaced
    // With one item the new one makes two. With five there is no room, so it takes the place of
    // one of the others and the count stays at 5.
    EXPECT_EQ(Items().inventoryItems.Count(), std::min(5, itemCount + 1));
  }
}

// A card that was used up is as good as new, and so is what it does.
TEST_F(SpellTest, SpentCardsComeBack) {
  // The three differ in what they bring back: Replenish restores the 7 that the sword was laid out
  // with, Strength adds 6 to its 0, and Sharpen adds 5 to its 0 but leaves the mark ~ on it.
  struct Spent {
    SpellName spell;
    const char* after;
  };
  for (const Spent& row : {Spent{Replenish, "c9 | | | / - s7 - / 10 $0 !2"},
                           {Strength, "c9 | | | / - s6 - / 10 $0 !2"},
                           {Sharpen, "c9 | | | / - s5~ - / 10 $0 !2"}}) {
    LayOut(*this, "c9 | | | / - s7 -");
    const Ref<Card> sword = In(SlotType::rightHand);
    // Value and flag are set by hand, and both are needed: a value of 0 alone doesn't set the flag
    // here.
    sword->SetCardValue(0);
    sword->isConsumed = true;
    Cast(row.spell, onHero);
    EXPECT_EQ(SmallBoard(), row.after) << NameOf(row.spell);
  }
}

// What the hero carries takes effect again, but he took it long ago.
TEST_F(SpellTest, CarriedCardsAreNotTakenAnew) {
  // Each spell meets each sticker, nine cases in all. Morph goes to the sword in lane 1, the
  // others to the hero.
  for (const auto& [spell, target] : {std::pair(Blades, onHero), {Strength, onHero}, {Morph, 1}})
    for (const StickerName sticker : {StickerName::WhenMovedDealDamageToHero, StickerName::DamageOnEquip,
                                      StickerName::WhenMovedLoseCardAction}) {
      SCOPED_TRACE(NameOf(spell) + ", " + NameOf(sticker));
      LayOut(*this, "c9 | s1 | c1 c2 | / - h5 -");
      AddSticker(In(SlotType::rightHand), sticker);
      GiveItem(ItemName::Smokebomb);
      Cast(spell, target);
      EXPECT_EQ(Hero()->health, 10);
      // Three less the one for the cast; a sticker that took effect again would show as a further
      // loss here or in the health.
      EXPECT_EQ(Board().currentCardActions, 2);
      EXPECT_EQ(Top(2)->value, 2);  // above the shield
    }
}

// Both casts use the same card and each costs an action, hence !1. Ambush takes 3 twice, 9 to 6 to
// 3. Pickpocket kills m2 for 2 gold, then takes 2 from the m9 below it for 2 more. Aim finds
// nothing to hit and is still used up by the second cast.
TEST_F(SpellTest, SomeStayInTheHandForAnotherCast) {
  struct Twice {
    SpellName spell;
    int target;
    const char *before, *after;
  };
  for (const Twice& row : {Twice{Ambush, 0, "m9 | c9 | |", "m3 | c9 | | / - - - / 10 $0 !1"},
                           {Aim, onHero, "m9 | c9 | |", "m9 | c9 | | / - - - / 10 $0 !1"},
                           {Pickpocket, 0, "m9 m2 | c9 | |", "m7 | c9 | | / - - - / 10 $4 !1"}}) {
    LayOut(*this, row.before);
    Cast(row.spell, row.target);
    const Ref<Card> card = In(SlotType::leftHand);
    // Has to stop the test, since the move below needs the card.
    ASSERT_TRUE(card) << NameOf(row.spell);
    // Moves the card that stayed; Cast would put a fresh one into a hand instead.
    row.target == onHero ? Move(card, SlotType::hero) : Move(card, row.target);
    EXPECT_EQ(SmallBoard(), row.after) << NameOf(row.spell);
  }
}

TEST_F(SpellTest, WhileHeldTheyLightOnlyWhatTheyTake) {
  // The lanes whose top card lights up, in rising order, each followed by a space, then the
  // backpack. This local list hides the table of the same name.
  const std::pair<SpellName, const char*> rows[] = {
      {Deny, "1 3 "},  {Betrayal, "2 "},   {Spark, "0 2 "},        {Charm, ""},
      {Study, "1 3 "}, {Stab, "0 1 2 3 "}, {Greed, "1 "},          {Discover, "3 "},
      {Sharpen, ""},   {Fuse, "0 2 "},     {Morph, "1 3 backpack"}};
  // One layout serves all spells, since they are only held and never cast. It has lanes with one
  // card and with two, so Deny, which needs a second card to put its target beneath, lights only 1
  // and 3. Charm lights nothing: m4 lies covered and m11 is too strong for it.
  LayOut(*this, "o5 | m4 c3 | m11 | s2? s3 / - - m6");
  for (const auto& [spell, lit] : rows) {
    const List<Ref<Card>> targets = Spells().GetTargetCardsForSpell(PutSpell(spell)).targetCards;
    std::string seen;
    for (int lane = 0; lane < 4; ++lane)
      if (targets.Contains(Top(lane))) seen += std::to_string(lane) + " ";
    if (targets.Contains(In(SlotType::backpack))) seen += "backpack";
    EXPECT_EQ(seen, lit) << NameOf(spell);
  }
}

// The reasons differ: the wrong kind of target, as with Lash on a lane; a monster too strong for
// Charm; no monster on top of a neighbouring lane for Cleave; a lane already full with four cards
// for Fuse; a lone card for Deny; a coin where Bloodgold wants a monster.
TEST_F(SpellTest, SomeCastsAreRefused) {
  struct Refused {
    SpellName spell;
    int target;
    const char* board;
  };
  for (const Refused& row : {Refused{Lash, 0, "m5 | | |"},
                             {Stab, onHero, "m5 | | |"},
                             {Charm, 0, "m11 | | |"},
                             {Cleave, 0, "m5 | c9 | m5 |"},
                             {Cleave, 0, "m5 | m9? c9 | |"},
                             {Fuse, 0, "c1 c1 c1 c1 | s1 | |"},
                             {Deny, 0, "m5 | c1 | |"},
                             {Bloodgold, 0, "c5 | | |"}}) {
    LayOut(*this, row.board);
    EXPECT_FALSE(Cast(row.spell, row.target).wasSuccessful) << NameOf(row.spell);
    // A refused spell lies in the left hand again and all three actions remain. The row's text is
    // both layout and expected result, so it must be written exactly as SmallBoard prints it.
    EXPECT_EQ(SmallBoard(), std::string(row.board) + " / x - - / 10 $0 !3") << NameOf(row.spell);
  }
  LayOut(*this, "s5 | | |");
  // The sword on the board would be a good target, so it is the place of the spell that counts:
  // from the backpack it can't be cast.
  EXPECT_FALSE(Move(PutSpell(Sharpen, SlotType::backpack), SlotType::hero).wasSuccessful);
}

TEST_F(SpellTest, SomeWakeAllItems) {
  for (const SpellName spell : {Refresh, Meditate}) {
    LayOut(*this, "c9 | | |");
    GiveItem(ItemName::Flask);
    // Otherwise the flask would be ready from the start and the last check would say nothing about
    // the spell.
    Items().ToggleItemState(true, ItemName::Flask);
    // The action that it brings isn't seen before the cast has taken its own.
    meanwhile = [this] { EXPECT_LE(Hero()->cardUI->iconText->GetText().back(), '3'); };
    Cast(spell, onHero);
    EXPECT_TRUE(CanUseItem(ItemName::Flask)) << NameOf(spell);
  }
}

TEST_F(SpellTest, GazeSendsAMonsterAway) {
  LayOut(*this, "c9 | | |");
  Board().deck.Add(New<CardData>(CardClass::monster, 4));
  Cast(Gaze, onHero);
  // The coin and the added monster made two.
  EXPECT_EQ(Board().deck.Count(), 1);
}

TEST_F(SpellTest, OneThatIsSoldBringsTwoActions) {
  LayOut(*this, "c9 | | |");
  Sell(PutSpell(1, Leech));
  // From 3 to 4 actions: the sale takes one and brings two.
  EXPECT_EQ(SmallBoard(), "c9 | | | / - - - / 10 $0 !4");
}

TEST_F(SpellTest, SomeKillTheHero) {
  LayOut(*this, "c9 | | | / - s7 -");
  // Chaos passes values around: in the table, health 10 and m5 change places. Here sword and coin
  // are both 0, so the hero can only receive a 0 and dies.
  In(SlotType::rightHand)->SetCardValue(0);
  Top(0)->SetCardValue(0);
  Cast(Chaos, onHero);
  EXPECT_TRUE(Game().heroIsDead && IsOver());
  Begin();
  LayOut(*this, "m5 | c9 | |");
  // In the table this spell leaves hero and monster both with their sum, 4 + 5 = 9. With this
  // sticker on the neighbouring lane the same spell has to end the run.
  AddSticker(Top(1), StickerName::HealBlock);
  Cast(Bloodpact, 0);
  EXPECT_TRUE(Game().heroIsDead && IsOver());
}

// It comes before the spell's own effect, but after that of Bloodpact.
TEST_F(SpellTest, EachVariantAddsItsBonus) {
  using enum CardUI::CardVariant;
  // The order can be read from the numbers. With holo, Leech finds m4 already lowered to 1 and
  // heals 5 to 6, not 9; with poly it finds s2 raised to 5 and heals to 10. Bloodpact comes first:
  // both reach 9, and only then does holo take 3 from the monster.
  struct Bonus {
    CardUI::CardVariant variant;
    SpellName spell;
    const char *before, *after;
    int newCards = 0;
  };
  for (const Bonus& row :
       {Bonus{holo, Leech, "m4 | c9 | | / - - m5 / 5", "m1 | c9 | | / - - m2 / 6 $0 !2"},
        {holo, Bloodpact, "m4 | c9 | | / - - - / 5", "m6 | c9 | | / - - - / 9 $0 !2"},
        {poly, Leech, "s2 | m9 | | / - h1 - / 5", "s5 | m9 | | / - h4 - / 10 $0 !2"},
        {gold, Leech, "s2 | m9 | | / - - - / 5", "s2 | m9 | | / - - - / 7 $3 !2"},
        {gold, Leech, "s2 | c9? c8 | | / - - c1 / 5", "s2 | c9? c8 | | / - - c1 / 7 $9 !2"},
        {negative, Leech, "s2 | m9 | | / - - - / 5", "s2 | m9 | | / - - - / 7 $0 !2", 3},
        {foil, Leech, "m4 | s2 | | / - - - / 5", "m2 | s4 | | / - - - / 7 $0 !2"},
        {foil, Leech, "m4 | m2 | | / - - - / 5", "m4 | m2 | | / - - - / 9 $0 !2"}}) {
    LayOut(*this, row.before);
    const Ref<Card> card = PutSpell(row.spell);
    // Must be set before the move, which is what carries out both the variant and the spell.
    card->cardUI->SetVariant(row.variant);
    Move(card, 0);
    EXPECT_EQ(SmallBoard(), row.after) << NameOf(row.variant) << " " << NameOf(row.spell);
    // The 1 is the coin of the layout; only the negative variant is expected to add cards, three
    // of them.
    EXPECT_EQ(Board().deck.Count(), 1 + row.newCards) << NameOf(row.variant);
  }
  for (int i = 0; i < 5; ++i) {  // foil makes him drink it, and then it becomes something else
    LayOut(*this, "m5 | c9 | | / - p2 - / 5");
    const Ref<Card> morph = PutSpell(Morph);
    morph->cardUI->SetVariant(foil);
    Move(morph, SlotType::rightHand);
    const Ref<Card> made = In(SlotType::rightHand);
    // What Morph makes is left to chance, so neither outcome is demanded, only that the overlay
    // shows exactly when the card is used up.
    EXPECT_EQ(made->cardUI->cardOverlay->Alpha() > 0, made->isConsumed);
  }
}

// Only its variant acts where the spell itself can't.
TEST_F(SpellTest, AVariantActsWhereTheSpellCannot) {
  LayOut(*this, "c9 | m5 | |");
  const Ref<Card> ambush = PutSpell(Ambush);
  // The coin on lane 0 is no target for Ambush. The refusal leaves card and actions as they were,
  // so the same card can be tried again below, and only that second move is paid for.
  EXPECT_FALSE(Move(ambush, 0).wasSuccessful);
  ambush->cardUI->SetVariant(CardUI::CardVariant::holo);
  const CardActionStatus status = Move(ambush, 0);
  EXPECT_TRUE(status.hasTriggeredCardVariantAction);
  EXPECT_FALSE(status.hasTriggeredSpellAction);
  EXPECT_EQ(SmallBoard(), "c9 | m2 | | / - - - / 10 $0 !2");
  // The card is gone and an action is spent, but a cast in which only the variant acted doesn't
  // count as a spell.
  EXPECT_EQ(Game().spellsCasted, 0);
}

// The bonus may leave nothing for the effect.
TEST_F(SpellTest, ALaneEmptiedByTheVariantHarmsNobody) {
  for (const SpellName spell : {Ambush, Pickpocket, Buff, Deny}) {
    LayOut(*this, "m1 m1 | c9 | |");
    const Ref<Card> card = PutSpell(spell);
    card->cardUI->SetVariant(CardUI::CardVariant::holo);
    // Unlike in the test above, the target was valid when the card was moved, so this still counts
    // as the spell's own action although the lane ends up empty.
    EXPECT_TRUE(Move(card, 0).hasTriggeredSpellAction) << NameOf(spell);
    EXPECT_EQ(Errors(), "") << NameOf(spell);
    EXPECT_EQ(SmallBoard(), "| c9 | | / - - - / 10 $0 !2") << NameOf(spell);
  }
}

// ---------------------------------------------------------------- what happens in the meantime

// Whatever a spell uncovers may strike back at cards that wait for their turn, or at the spell itself.
TEST_F(SpellTest, WhatDiesMeanwhileIsGone) {
  for (const SpellName spell : {Overflow, Split}) {
    for (int attempt = 0; attempt < 12; ++attempt) {  // the bolt chooses its victim
      LayOut(*this, spell == Overflow ? "m2? m1 | c1 | m2 c1 |" : "m3 | | c9 | m9?");
      GiveItem(ItemName::Crossbow);
      GiveItem(ItemName::Daggers);
      Board().revealedMonsterCards = 2;
      Cast(spell, spell == Overflow ? 1 : 0);
      EXPECT_EQ(Errors(), "");
      // No lane may go on listing a card that has left play, whichever victim the bolt chose.
      for (const Ref<Card>& card : Spells().GetAllLaneCards()) EXPECT_TRUE(IsInPlay(card)) << NameOf(spell);
      if (IsOver()) Begin();
    }
  }
  LayOut(*this, "m9 | c9 | |");
  AddSticker(Top(0), StickerName::EquipDestroyInSlotBelow);
  GiveItem(ItemName::Tome);
  Cast(Peek, onHero);
  EXPECT_EQ(Errors(), "");
  EXPECT_FALSE(In(SlotType::leftHand));
}

// The coin out of a crate may be worth as much as the crate was.
TEST_F(SpellTest, LashGoesOnAfterACrate) {
  // Repeated because chance decides what the crate holds.
  for (int attempt = 0; attempt < 20; ++attempt) {
    LayOut(*this, "o3 | m3 | c9 |");
    Cast(Lash, onHero);
    // The blow of 3 is enough for crate and monster alike, and Lash strikes on after a kill, as
    // with "m5 m3" in the table. Nothing that can be attacked may be left.
    EXPECT_TRUE(Spells().GetAllLaneCards().All([](const Ref<Card>& card) { return !card->isAttackable; }));
  }
}

TEST_F(SpellTest, AMarkedCardThatIsTransformedWakesTheDeathmark) {
  LayOut(*this, "m9 | c9 | | / - s1 -");
  GiveItem(ItemName::Deathmark);
  Move(In(SlotType::rightHand), 0);
  // Makes sure that the mark was set and the item spent; without that the check after the cast
  // could pass by itself.
  EXPECT_TRUE(Top(0)->hasMarkOfDeath && !CanUseItem(ItemName::Deathmark));
  Cast(Bloodgold, 0);
  EXPECT_TRUE(!Top(0)->hasMarkOfDeath && CanUseItem(ItemName::Deathmark));
}

TEST_F(SpellTest, TheSavedRunKnowsTheLastCast) {
  LayOut(*this, "m4 | c9 | |");
  Cast(Leech, 0);
  // Both values below are read after the run has been taken up again, so they must have been
  // saved.
  Resume();
  EXPECT_EQ(Game().spellsCasted, 1);
  EXPECT_TRUE(Game().hasUsedSpellCard);
}

// The monster's rage kills the hero while the spell still strikes: it ends with its own game.
TEST_F(SpellTest, NoSpellReachesTheNextGame) {
  // The monster is large enough to outlast many strikes, while a hero with 1 health doesn't
  // outlast its first answer.
  LayOut(*this, "m60 | | | / - - - / 1");
  AddSticker(Top(0), StickerName::rage);
  Top(0)->FirstSticker(StickerName::rage)->requiredAmount = 5;
  Cast(Barrage, onHero);
  EXPECT_TRUE(Game().heroIsDead);
  // Has to stop the test on failure: the comparison needs the board of the new game.
  ASSERT_TRUE(WaitForNextDeck());
  const std::string before = SmallBoard();
  // Gives strikes left over from the old game time to land; one that did would change the new
  // board.
  Wait(60);
  EXPECT_EQ(SmallBoard(), before);
}

}  // namespace
