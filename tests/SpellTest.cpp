#include <gtest/gtest.h>

#include <set>

#include "board/BoardController.h"
#include "board/Card.h"
#include "board/LaneController.h"
#include "run/CardUI.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "support/SmallBoard.h"

namespace {

using enum CardAbility::CardName;
constexpr int onHero = -1, onRightHand = -2;

struct Row {
  SpellName spell;
  int target;  // a lane, or one of the above
  const char *before, *after;
  bool hasDeck = true;  // one coin worth 2; without it the next turn deals nothing
};

class SpellTest : public testing::Test, public RunFixture {
 protected:
  SpellTest() { Begin(); }

  CardActionStatus Cast(SpellName spell, int target) {
    const Ref<Card> card = PutSpell(spell);
    return target == onHero        ? Move(card, SlotType::hero)
           : target == onRightHand ? Move(card, SlotType::rightHand)
                                   : Move(card, target);
  }
};

// The spell lies in the left hand and costs one of three actions.
const Row rows[] = {
    {Sharpen, onHero, "s2 | c1? m5 | c9 | / - s4 -", "s5 | c1? m5 | c9 | / - s7 - / 10 $0 !2"},
    {Bash, onHero, "m6 | c3 m5 | s2 | / - h4 -", "m2 | c3 m1 | s2 | / - h4 - / 10 $0 !2"},
    {Bloodgold, 0, "m6 | c9 | |", "c6+ | c9 | | / - - - / 10 $0 !2"},
    {Aim, onHero, "m5? s2 | m1 | |", "m2 s2 | m1 | | / - - - / 10 $0 !2"},
    {Aim, onHero, "m5 s2 | m1 | |", "m5 s2 | m1 | | / x - - / 10 $0 !2"},
    {Ambush, 0, "m5 | c9 | |", "m2 | c9 | | / x - - / 10 $0 !2"},
    {Horn, onHero, "m5 c1 m4 | c9 | |", "m4 m2 c1 | c9 | | / - - - / 10 $0 !2"},
    {Pickpocket, 0, "m5 | c9 | |", "m2 | c9 | | / - - - / 10 $3 !2"},
    {Pickpocket, 0, "m2 | c9 | |", "| c9 | | / x - - / 10 $2 !2"},
    {Meditate, onHero, "m5 | c9 | | / - - s2", "m2 | c9 | | / - - s5 / 13 $3 !2"},
    {Impale, 0, "m9 c1 m5 | c9 | |", "m5 c1 m3 | c9 | | / - - - / 10 $0 !2"},
    {Vision, onHero, "m2? m3 | c9? c1 | |", "m2 m3 | c9 c1 | | / - - - / 11 $0 !2"},
    {Deny, 0, "c1 c2 m9 | c9 | |", "m5 c1 c2 | c9 | | / - - - / 10 $0 !2"},
    {Cleave, 1, "m5 c1 | c9 | m4 |", "m2 c1 | c9 | m1 | / - - - / 10 $0 !2"},
    {Siphon, onHero, "m5 | m1 | c9 | / - - - / 5", "m3 | | c9 | / - - - / 9 $0 !2"},
    {Push, 0, "c1 m2 | m5 | c9 |", "| m3 | c9 | / - - - / 10 $0 !2"},
    {Swap, 0, "m5 | c2 | |", "m2 | c5 | | / - - - / 10 $0 !2"},
    {Leech, 0, "m4 | c9 | | / - - - / 5", "m4 | c9 | | / - - - / 9 $0 !2"},
    {Betrayal, 0, "m4 | m9 m6 | c9 |", "m4 | m5 m2 | c9 | / - - - / 10 $0 !2"},
    {Lash, onHero, "m5 | c9 | |", "m2 | c9 | | / - - - / 10 $0 !2"},
    {Lash, onHero, "m3 m3 m5 | c9 | |", "m3 m3 m2 | c9 | | / - - - / 10 $0 !2"},
    {Lash, onHero, "m5 m3 | c9 | |", "m2 | c9 | | / - - - / 10 $0 !2"},
    {Revenge, 0, "m2 | m9 | c9 |", "| m8 | c9 | / - - - / 10 $0 !2"},
    {Mirror, 0, "m4 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1",
     "m4 m4 | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - - / 10 $0 !2"},
    {Split, 0, "m7 | | c9 |", "| m4 m4 | c9 | / - - - / 10 $0 !2"},
    {Split, 0, "m1 | | c9 |", "| | c9 | / - - - / 10 $0 !2"},
    {Split, 0, "m7 | c1 c1 c1 c1 | |", "| c1 c1 c1 c1 | | / - - - / 10 $0 !2"},
    {Support, onHero, "m5 | c1 m9 | c9 | / - - s3", "m2 | c1 m6 | c9 | / - - s3 / 10 $0 !2"},
    {Chaos, onHero, "m5 | | |", "m10 | | | / - - - / 5 $0 !2"},
    {Leak, onHero, "m5 | c2 | | / - - - / 7", "m8 | c5 | | / - - - / 1 $0 !2"},
    {Leak, onHero, "m5 | c2 | | / - - - / 1", "m5 | c2 | | / - - - / 1 $0 !2"},
    {Stab, 0, "m9 c1 m7 | c9 | |", "m5 c1 m3 | c9 | | / - - - / 10 $0 !2"},
    {Buff, 0, "s2 | c9 | |", "s8 | c9 | | / - - - / 10 $0 !2"},
    {Crush, 1, "m9 | c1 c2 | |", "m5 | c1 c2 | | / - - - / 10 $0 !2"},
    {Vigor, onHero, "c9 | | |", "c9 | | | / - - - / 16 $0 !2"},
    {Strength, onHero, "c9 | | | / - s2 p3", "c9 | | | / - s8 p9 / 10 $0 !2"},
    {Swipe, onHero, "m9 | c1 m7 | c9 |", "m3 | c1 m1 | c9 | / - - - / 10 $0 !2"},
    {Supply, onHero, "c9 | | |", "c9 | | | / - - x / 10 $0 !2"},
    {Clear, onHero, "m5+ | m9 | c9 |", "m4 | m8 | c9 | / - - - / 10 $0 !2"},
    {Weaken, 0, "m5 | s1 | s2 |", "m1 | s3 | s4 | / - - - / 10 $0 !2"},
    {Weaken, 0, "m5 | m3 | |", "m1 | m3 | | / - - - / 10 $0 !2"},
    {Equalize, 1, "m2 | m5 | c4 |", "m4 | m4 | c4 | / - - - / 10 $0 !2"},
    {Equalize, 0, "m1 | m2 | c9 |", "m2 | m2 | c9 | / - - - / 10 $0 !2"},
    {Equalize, 0, "m2 | m3 | c9 |", "m2 | m2 | c9 | / - - - / 10 $0 !2"},
    {Profit, 0, "m7 | c9 | |", "m2 | c9 | | / - - - / 10 $5 !2"},
    {Refresh, onHero, "c9 | | |", "c9 | | | / - - - / 10 $0 !3"},
    {Sacrifice, onHero, "m9 | c9 | | / - - - / 5", "m5 | c9 | | / - - - / 1 $0 !2"},
    {Sacrifice, onHero, "c9 | | | / - - - / 5", "c9 | | | / - - - / 5 $0 !2"},
    {Greed, 0, "c2 c3 | m9 | c9 |", "c2 c3 | m4 | c9 | / - - - / 10 $0 !2"},
    {Greed, 0, "c5? s1 | m9 | |", "c5? s1 | m9 | | / - - - / 10 $0 !2"},
    {Discover, 0, "s1? m2? c3 | c9 | |", "s3 m2 c3 | c9 | | / - - - / 10 $0 !2"},
    {Splinter, 0, "s2 | m9 | c9 |", "| m5 | c9 | / - - - / 10 $0 !2"},
    {Spark, 0, "m7 | m6 | m9 |", "m2 | m4 | m9 | / - - - / 10 $0 !2"},
    {Overflow, 0, "m5 | c1 | c9 |", "m5 c1 | | c9 | / - - - / 10 $0 !2"},
    {Bloodpact, 0, "m4 | c9 | | / - - - / 5", "m9 | c9 | | / - - - / 9 $0 !2"},
    {Bloodpact, 0, "m5 | c9 | | / - - - / 12", "m17 | c9 | | / - - - / 17 $0 !2"},
    {Charm, 0, "m4 | c9 | |", "| c9 | | / m4 - - / 10 $0 !2"},
    {Favor, onHero, "c9 | | |", "c9 | | | / - - c0~ / 10 $4 !2"},
    {Devour, 1, "m2 | m5 | c1 |", "m5 | | c4 | / - - - / 10 $0 !2"},
    {Poison, onHero, "m9 | p4 | c9 |", "m5 | | c9 | / - - - / 10 $0 !2"},
    {Barrage, onHero, "m3 | c9 | |", "| c9 | | / - - - / 10 $0 !2"},
    {Death, 0, "m5 | c3 | |", "| c3+ | | / - - - / 10 $0 !2"},
    // These end the turn: three new actions.
    {Focus, onHero, "s1 | c5 | |", "s13 | c5 | | / - - - / 10 $0 !3", false},
    {Frenzy, onHero, "m9 | c9 | |", "| c9 | | / - - - / 10 $0 !3", false},
    {Shackle, onHero, "m9 | m4 | c9 |", "m3 | | c9 | / - - - / 10 $0 !3", false},
    {Pray, onHero, "c9 | | |", "c9 | | | / - - - / 10 $0 !3", false},
};

TEST_F(SpellTest, EachDoesWhatItSays) {
  for (const Row& row : rows) {
    if (IsOver()) Begin();
    LayOut(*this, row.before);
    if (!row.hasDeck) Board().deck.Clear();
    EXPECT_TRUE(Cast(row.spell, row.target).hasTriggeredSpellAction) << NameOf(row.spell);
    EXPECT_EQ(Errors(), "") << NameOf(row.spell);
    EXPECT_EQ(SmallBoard(), row.after) << NameOf(row.spell) << " on " << row.before;
    for (const Ref<LaneController>& lane : Board().lanes) lane->blockedSlotsOffset = 0;
  }
}

// What chance decides within bounds.
TEST_F(SpellTest, ThoseWithLuck) {
  const auto isNew = [](const Ref<Card>& card) { return card && card->value >= 2 && card->value <= 10; };
  LayOut(*this, "s1 | c9 | |");
  Cast(Morph, 0);
  EXPECT_TRUE(isNew(Top(0)));
  LayOut(*this, "c9 | | | / - s1 -");
  Cast(Alchemy, onRightHand);
  EXPECT_EQ(Hero()->health, 13);

  LayOut(*this, "c9 | | | / - h2 -");
  Cast(Blades, onHero);
  EXPECT_EQ(In(SlotType::leftHand)->cardClass, CardClass::sword);
  EXPECT_TRUE(isNew(In(SlotType::leftHand)));
  EXPECT_EQ(In(SlotType::rightHand)->cardClass, CardClass::shield);

  LayOut(*this, "c1 | c2 | c3 |");
  Cast(Deadlyshot, onHero);
  EXPECT_EQ(Board().GetAllCardsOfTypeOnBoard({CardClass::coin}), 1);

  LayOut(*this, "c9 | s2 c3 | |");
  Cast(Fuse, 0);
  EXPECT_EQ(Top(0)->value, 5);
  EXPECT_TRUE(Board().lanes[1]->currentLaneCards.IsEmpty());

  LayOut(*this, "s4 | c9 | |");
  Cast(Study, 0);
  EXPECT_EQ(Top(0)->cardClass, CardClass::spell);

  LayOut(*this, "c9 | | |");
  Cast(Steal, onHero);
  EXPECT_EQ(Game().gold, 4);
  EXPECT_TRUE(Board().deck.IsEmpty());

  LayOut(*this, "m3 | c2 s4 | |");
  Cast(Flee, onHero);
  EXPECT_FALSE(Top(0) && Top(0)->value == 3 && Top(1) && Top(1)->value == 4);

  LayOut(*this, "c5 | c9 | | / - - c7");
  Sell(Top(0));
  const int deck = Board().deck.Count();
  Cast(Heist, onHero);
  EXPECT_EQ(Board().deck.Count(), deck + 1);

  LayOut(*this, "m3 m2 | c9 | | / - s2 h3");
  GiveItem(ItemName::Flask);
  Board().currentCardActions = 3;
  Cast(Doom, onHero);
  EXPECT_EQ(Hero()->health, 1);
  EXPECT_FALSE(HasItem(ItemName::Flask));
}

// Only its variant acts where the spell itself can't.
TEST_F(SpellTest, AVariantActsWhereTheSpellCannot) {
  LayOut(*this, "c9 | m5 | |");
  const Ref<Card> ambush = PutSpell(Ambush);
  EXPECT_FALSE(Move(ambush, 0).wasSuccessful);
  ambush->cardUI->SetVariant(CardUI::CardVariant::holo);
  const CardActionStatus status = Move(ambush, 0);
  EXPECT_TRUE(status.hasTriggeredCardVariantAction);
  EXPECT_FALSE(status.hasTriggeredSpellAction);
  EXPECT_EQ(SmallBoard(), "c9 | m2 | | / - - - / 10 $0 !2");
  EXPECT_EQ(Game().spellsCasted, 0);
}

// The bonus may leave nothing for the effect.
TEST_F(SpellTest, ALaneEmptiedByTheVariantHarmsNobody) {
  for (const SpellName spell : {Ambush, Pickpocket, Buff, Deny}) {
    LayOut(*this, "m1 m1 | c9 | |");
    const Ref<Card> card = PutSpell(spell);
    card->cardUI->SetVariant(CardUI::CardVariant::holo);
    EXPECT_TRUE(Move(card, 0).hasTriggeredSpellAction) << NameOf(spell);
    EXPECT_EQ(Errors(), "") << NameOf(spell);
    EXPECT_EQ(SmallBoard(), "| c9 | | / - - - / 10 $0 !2") << NameOf(spell);
  }
}

}  // namespace
