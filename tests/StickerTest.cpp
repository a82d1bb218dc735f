/*
 * Plays short moves on boards written as text and compares the table afterwards with another such
 * text. A test lays out a board, gives the marked cards their sticker through Stick, plays its
 * moves and reads the result through Look or from the game's own counters. One large table takes
 * the stickers one by one; the tests after it take up cases where two effects, a resumed run or a
 * pending animation meet.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "platform/base/Json.h"
#include "platform/text/Text.h"
#include "playerdata/AchievementSetData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Unlocks.h"
#include "support/SmallBoard.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/StickerController.h"

// What every sticker does, on small boards (support/SmallBoard.h). The cards marked + carry it. After "deck"
// stand the cards that came into the deck.
namespace {

using enum StickerData::StickerName;

struct StickerTest : testing::Test, RunFixture {
  StickerTest() { Begin(); }

  // Call it after LayOut, because it looks for the marked cards on the board. Each of them gets a
  // clone of its own, so that a change in one card's data doesn't reach the others.
  void Stick(StickerName name, int change, int required) {
    const Held<StickerData> sticker = GameDataManager::Instance->GetStickerOfType(name);
    sticker->valueChangeAmount = change;
    sticker->requiredAmount = required;
    sticker->cardActionTriggerAmount = 1;
    for (const Ref<Card>& card : Board().GetAllCardsWithStickers()) card->RefreshStickers({Clone(sticker)});
  }

  // Appends the deck to the picture of the table. Sorting makes the order in the deck irrelevant;
  // it goes by text, so an m10 would stand before an m2.
  static std::string Look() {
    List<std::string> cards;
    for (const Held<CardData>& card : Board().deck)
      cards.Add(NameOf(card->cardClass).substr(0, 1) + std::to_string(card->value));
    cards.Remove("c2");  // it always lies there
    std::sort(cards.begin(), cards.end());
    std::string look = SmallBoard();
    if (!cards.IsEmpty()) look += " deck";
    for (const std::string& card : cards) look += " " + card;
    return look;
  }
};

TEST_F(StickerTest, WhatEachDoes) {
  // Several rows stand in pairs that differ in one thing. A c1 on the marked card silences
  // drybones, ogorguard, EquipBlockInSlotBelow and HealBlock, since these work only while their
  // card lies on top.
  struct Row {
    StickerName sticker;
    // What they mean depends on the sticker. The bat strikes for the required 5 and grows by the
    // change of 1 for each monster hit: the m9 falls to m4 even under a card, the m2 dies, and the
    // bat's m4 becomes m6.
    int change, required;
    // In a lane the last card lies on top. After the lanes stands what the hero carries, then his
    // health, gold and actions left: "10 $3 !2" is 10 health, 3 gold and 2 actions. In the moves H
    // is the hero, L and R are his hands, and $ sells.
    const char *before, *moves, *after;
  };
  // The ghoul can't be hurt while the hero's health is above the required amount: at 10 health, 9
  // protects him and 10 doesn't. With 8 he outlives his first blow, which takes the hero from 10
  // to 8, and dies of the second. ShuffleBackHalfValue rounds a half to the even number, so 5
  // comes back as m2 and 7 as m4, while 1 stays m1.
  const Row rows[] = {
      // bosses
      {hoerni, 2, 0, "m5+ | m2 | s3 | m4?", "2>$", "m7+ | m4 | | m4 / - - - / 10 $3 !2"},
      {rage, 1, 2, "m9+ | c9 / s1 s1 -", "L>0 R>0", "m7+ | c9 | | / - - - / 5 $0 !1"},
      {rage, 1, 2, "m1+ | c9 / s1 - -", "L>0", "| c9 | | / - - - / 10 $0 !2"},
      {drybones, 3, 2, "m9+ | c9", "draw", "m9+ | c9 | | / - - - / 10 $0 !3 deck m3 m3"},
      {drybones, 3, 2, "m9+ c1 | c9", "draw", "m9+ c1 | c9 | | / - - - / 10 $0 !3"},
      {bat, 1, 5, "m4+ | m9 c1 | m2 | c9", "draw", "m6+ | m4 c1 | | c9 / - - - / 10 $0 !3"},
      {ogor, 0, 0, "m9+? c1 | c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1", "0>1",
       "m9+ m4+ | c1 c1 c1 c1 | c1 c1 c1 c1 | c1 c1 c1 c1 / - - - / 10 $0 !3"},
      {ogorguard, 0, 0, "m9 | m3+ / s4 - -", "L>0", "m9 | m3+ | | / - - - / 10 $0 !2"},
      {ogorguard, 0, 0, "m9 | m3+ c1 / s4 - -", "L>0", "m5 | m3+ c1 | | / - - - / 10 $0 !2"},
      {ogorguard, 0, 0, "m3 | m4+ | c9 | c9", "0>H", "m3 | m4+ | c9 | c9 / - - - / 7 $0 !2"},
      {ogorguard, 0, 0, "m3 | m4+ | c9 | c9 / h5 - -", "0>L", "m3 | m4+ | c9 | c9 / h2 - - / 10 $0 !2"},
      {ogorguard, 0, 0, "m6 | m4+ | c9 | c9 / h5 - -", "0>L", "m6 | m4+ | c9 | c9 / - - - / 9 $0 !2"},
      {slime, 0, 2, "m7+ | c9 / s9 - -", "L>0", "| c9 | | / - - - / 10 $0 !2 deck m4 m4"},
      {slime, 0, 2, "m6+ | c9", "0>H", "| c9 | | / - - - / 4 $0 !2 deck m3 m3"},
      {slime, 0, 2, "m5 | c9 / m4+ - -", "0>L", "| c9 | | / - - - / 9 $0 !2 deck m2 m2"},
      {souleater, 0, 2, "m9+ | s3 m1 | m1", "draw", "m9+ | m1 | m1 | / - - - / 10 $0 !3"},
      {barde, 0, 0, "m9+ | m5 / s3 - -", "L>1", "m9+ | m5 | | / s3 - - / 10 $0 !3"},
      {barde, 0, 0, "m9+ | m5 / s3 - -", "L>0", "m6+ | m5 | | / - - - / 10 $0 !2"},
      {goblinqueen, 0, 1, "m9+ | m3", "draw", "m9+ | m3+ | | / - - - / 10 $0 !3"},
      {barkeeper, 0, 0, "m9+ | c9 / s4 - -", "L>0", "m9+ | c9 | | / - - - / 10 $0 !2"},
      {barkeeper, 0, 0, "m9+ | c3", "1>L", "m6+ | | | / c0~ - - / 10 $3 !2"},
      {barkeeper, 0, 0, "m2+ | c9 | c9 | c9", "0>H", "m2+ | c9 | c9 | c9 / - - - / 8 $0 !2"},
      {ghoul, 0, 9, "m9+ | c9 / s4 - -", "L>0", "m9+ | c9 | | / - - - / 10 $0 !2"},
      {ghoul, 0, 10, "m9+ | c9 / s4 - -", "L>0", "m5+ | c9 | | / - - - / 10 $0 !2"},
      {ghoul, 0, 8, "m2+ | c9 | c9 | c9", "0>H 0>H", "| c9 | c9 | c9 / - - - / 6 $0 !1"},
      // moving, equipping, selling
      {CardCanNotBeMoved, 0, 0, "s3+ | c9", "0>1", "s3+ | c9 | | / - - - / 10 $0 !3"},
      {CardCanNotBeMoved, 0, 0, "s3+ | c9", "0>L", "| c9 | | / s3+ - - / 10 $0 !3"},
      {CardCanNotBeMovedOntoThisCard, 0, 0, "s3 | c9+", "0>1", "s3 | c9+ | | / - - - / 10 $0 !3"},
      {WhenMovedIncreaseValue, 2, 0, "s3+ | c9", "0>1 1>L", "| c9 | | / s7+ - - / 10 $0 !3"},
      {WhenMovedDecreaseValue, -1, 0, "s3+ | c9", "0>1 1>L", "| c9 | | / s1+ - - / 10 $0 !3"},
      {WhenMovedDecreaseValue, -1, 0, "s1+ | c9", "0>1", "| c9 | | / - - - / 10 $0 !3"},
      {WhenMovedDecreaseValue, -1, 0, "s1+ | c9", "0>L", "| c9 | | / - - - / 10 $0 !3"},
      {WhenMovedDealDamageToHero, 2, 0, "s3+ | c9", "0>1 1>L", "| c9 | | / s3+ - - / 6 $0 !3"},
      {WhenMovedLoseCardAction, -1, 0, "s3+ | c9", "0>1 1>L", "| c9 | | / s3+ - - / 10 $0 !1"},
      {WhenCoveredDecreaseValue, -1, 0, "s3 | c9+", "0>1", "| c8+ s3 | | / - - - / 10 $0 !3"},
      {WhenCoveredDecreaseValue, -1, 0, "s3 | c1+", "0>1", "| s3 | | / - - - / 10 $0 !3"},
      {WhenMovedDecreaseValue, -1, 0, "s3+ | c9", "0>1 1>$", "| c9 | | / - - - / 10 $2 !2"},
      {WhenMovedDecreaseValue, -1, 0, "p3+ | c9", "0>1 1>L", "| c9 | | / p0+~ - - / 11 $0 !2"},
      {CardCanNotBeSold, 0, 0, "s3+ | c9", "0>$", "| c9 | | / - - - / 10 $0 !2"},
      {CardCanNotBeEquipped, 0, 0, "s3+ | c9", "0>L", "s3+ | c9 | | / - - - / 10 $0 !3"},
      {EquipBlockInSlotBelow, 0, 0, "m9+ | s3", "1>L", "m9+ | s3 | | / - - - / 10 $0 !3"},
      {EquipBlockInSlotBelow, 0, 0, "m9+ | s3", "1>R", "m9+ | | | / - s3 - / 10 $0 !3"},
      {EquipBlockInSlotBelow, 0, 0, "m9+ c1 | s3", "1>L", "m9+ c1 | | | / s3 - - / 10 $0 !3"},
      {DamageOnEquip, 0, 0, "c3+ | c9", "0>L", "| c9 | | / c0+~ - - / 7 $3 !2"},
      // fights
      {DamageReduced, 1, 0, "m9+ | c9 / s4 - -", "L>0", "m6+ | c9 | | / - - - / 10 $0 !2"},
      {ShieldPierce, 0, 0, "m4+ | c9 / h6 - -", "0>L", "| c9 | | / h6 - - / 6 $0 !2"},
      {CanNotBeDefeatedByHero, 0, 0, "m2+ | c9 | c9 | c9", "0>H", "m2+ | c9 | c9 | c9 / - - - / 8 $0 !2"},
      {ShuffleBackHalfValue, 0, 0, "m5+ | c9 / s9 - -", "L>0", "| c9 | | / - - - / 10 $0 !2 deck m2"},
      {ShuffleBackHalfValue, 0, 0, "m7+ | c9", "0>H", "| c9 | | / - - - / 3 $0 !2 deck m4"},
      {ShuffleBackHalfValue, 0, 0, "m1+ | c9 / h3 - -", "0>L", "| c9 | | / h2 - - / 10 $0 !2 deck m1"},
      // for as long as they are seen
      {HealBlock, 0, 0, "p3 | c9+", "0>L", "| c9+ | | / p0~ - - / 10 $0 !2"},
      {HealBlock, 0, 0, "p3 | c9+ c1", "0>L", "| c9+ c1 | | / p0~ - - / 13 $0 !2"},
      {GoldGainBlock, 0, 0, "c3 | s9+", "0>L", "| s9+ | | / c0~ - - / 10 $0 !2"},
      // when a card leaves
      {StickerAddOnRemove, 0, 0, "m2+ | c9 / s5 - -", "L>0", "| c9+ | | / - - - / 10 $0 !2"},
      {IncreaseOnStickerRemove, 0, 2, "m2+ | c9+ / s5 - -", "L>0", "| c11+ | | / - - - / 10 $0 !2"},
      {HeroMaxHealthReduce, 0, 0, "m2+ | p9 | c9 / s5 - -", "L>0 1>L", "| | c9 | / p0~ - - / 12 $0 !1"},
      // at a deal
      {EquipDestroyInSlotBelow, 0, 0, "m9+ | c9 / s4 h4 -", "deal", "m9+ | c9 | | / - h4 - / 10 $0 !3"},
      {PushAfterMoveDown, 0, 0, "c1 s3+ | c9", "deal", "s3+ c1 | c9 | | / - - - / 10 $0 !3"},
      {QuickAutoMove, 0, 0, "c1 c1 m4+ | c1 c1 m4", "deal", "c1 c1 | c1 c1 m4 | | / - - - / 6 $0 !3"},
  };
  // These three have no row. The check after the loop fails for a sticker that is neither here nor
  // in the table, so a new one needs a row or an entry.
  List<StickerName> shown{QuickDraw, mimic, sturdydoor};  // below; as a picture; under the hand
  for (const Row& row : rows) {
    SCOPED_TRACE(NameOf(row.sticker) + ": " + row.before + "  " + row.moves);
    shown.Add(row.sticker);
    if (IsOver()) Begin();
    LayOut(*this, row.before);
    // The ogorguard guards bosses, so the unmarked card in lane 0 must be one. This has to follow
    // LayOut, which puts the card there.
    if (row.sticker == ogorguard || row.sticker == hoerni) Top(0)->cardData->cardBossType = BossType::ogor;
    Stick(row.sticker, row.change, row.required);
    PlayMoves(*this, row.moves);
    EXPECT_EQ(Look(), row.after);
  }
  for (const StickerName sticker : ValuesOf<StickerName>())
    EXPECT_TRUE(shown.Contains(sticker)) << NameOf(sticker);
}

// A shield has stopped it, or some of it.
TEST_F(StickerTest, TwoReasonsToOutliveAnAttack) {
  // In the first row the m6 breaks the h5, takes 1 health and ends in the empty lane with its
  // value kept. In the second the h8 is left with 2 and the monster goes into the deck as m3.
  // Either way it must turn up once, not twice.
  const struct {
    StickerName first, second;
    const char *before, *after;
  } rows[] = {
      {ghoul, DamageReduced, "m6 | m4 | c9 | / h5 - -", "| m4+ | c9 | m6++ / - - - / 9 $0 !2"},
      {barkeeper, ShuffleBackHalfValue, "m6 | m4 | c9 | / h8 - -",
       "| m4+ | c9 | / h2 - - / 10 $0 !2 deck m3"},
  };
  for (const auto& row : rows) {
    SCOPED_TRACE(NameOf(row.first) + " " + NameOf(row.second));
    LayOut(*this, row.before);
    Top(0)->cardData->cardBossType = BossType::ghoul;
    for (const StickerName sticker : {row.first, row.second}) AddSticker(Top(0), sticker);
    for (const Ref<StickerController>& sticker : Top(0)->stickers) sticker->stickerData->requiredAmount = 10;
    AddSticker(Top(1), ogorguard);  // guards every boss
    PlayMoves(*this, "0>L");
    EXPECT_EQ(Look(), row.after);
  }
}

// What a monster has grown to counts, whoever raised it; what it has shrunk to doesn't, nor do crates or what
// died before the action.
TEST_F(StickerTest, FeatsOfMonsters) {
  using enum AchievementData::AchievementName;
  // The m13 grows by 2 to 15 and earns the feat, the m12 stops at 14, and the m17 that shrinks to
  // 16 doesn't count. For achievement28 one Swipe has to fell three monsters. In the last row the
  // bat kills three at the draw, before the sale, and that earns nothing.
  const struct {
    Achievement feat;
    StickerName sticker;
    int change;
    const char *board, *moves;
    bool isDone;
  } rows[] = {
      {achievement12, hoerni, 2, "m9+ | m13 | s3", "2>$", true},
      {achievement12, hoerni, 2, "m9+ | m12 | s3", "2>$", false},
      {achievement12, hoerni, 2, "m11+ | c9 | s3", "2>$", false},
      {achievement12, WhenMovedDecreaseValue, -1, "m17+ | c9", "0>1", false},
      {achievement28, bat, 0, "m1 | m1 | m1 | c9", "L>H", true},
      {achievement28, bat, 0, "m1 | m1 | o1 | c9", "L>H", false},
      {achievement28, bat, 0, "m9+ | m1 c1 | m1 c1 | m1 s1", "draw 3>$", false},
  };
  for (const auto& row : rows) {
    SCOPED_TRACE(std::string(row.board) + "  " + row.moves);
    // Three feats make a set, so number 13 is the second one of set 4, counted from 0. The
    // reference lets the check below see what the moves have changed.
    bool& isDone =
        PlayerUnlocks().achievementSets[int(row.feat) / 3]->achievements[int(row.feat) % 3]->isCompleted;
    isDone = false;
    LayOut(*this, row.board);
    PutSpell(SpellName::Swipe);
    Stick(row.sticker, row.change, 1);
    PlayMoves(*this, row.moves);
    EXPECT_EQ(isDone, row.isDone);
  }
}

// Coins hurt him, his own too: he dies of them before he could leave as a robbed monster does.
TEST_F(StickerTest, ARobbedBarkeeperLeavesOnce) {
  LayOut(*this, "c1? m2+ | c9");
  Stick(barkeeper, 0, 0);
  const int before = Game().defeatedMonsters;
  Move(PutSpell(SpellName::Pickpocket), 0);
  Wait(3);
  EXPECT_EQ(Errors(), "");
  EXPECT_EQ(Game().defeatedMonsters, before + 1);
}

// Half of what it was dealt with, also when the run was left in between.
TEST_F(StickerTest, ASecondLifeDoesntDependOnBreaks) {
  for (const bool hasBreak : {false, true}) {
    LayOut(*this, "m10+ | c9 / s6 s4 -");
    Stick(ShuffleBackHalfValue, 0, 0);
    // The s6 leaves 4 of the 10. Half of the 10 it was dealt with is 5, so the card in the deck
    // must be m5 and not m2, and a resumed run has to know this too.
    PlayMoves(*this, "L>0");
    if (hasBreak) Resume();
    PlayMoves(*this, "R>0");
    EXPECT_EQ(Look(), "| c9 | | / - - - / 10 $0 !1 deck m5");
  }
}

// The Collar's strike is held up by the other two, and then looks for hidden cards.
TEST_F(StickerTest, WhatFliesBackIntoTheDeckIsNotTurnedUp) {
  LayOut(*this, "m3+ | m9 | s2? c9");
  Stick(ShuffleBackHalfValue, 0, 0);
  for (const ItemName item : {ItemName::Collar, ItemName::Hook, ItemName::Shoulderpads}) GiveItem(item);
  PlayMoves(*this, "0>H");
  Wait(2);
  EXPECT_EQ(Errors(), "");
  EXPECT_EQ(Look(), "| m6 | c9 s2 | / - - - / 7 $0 !2 deck m2");

  LayOut(*this, "m2+ | c9 p2");  // the Flask strikes a slime, and its two pieces fly into the deck
  Stick(slime, 0, 2);
  GiveItem(ItemName::Flask);
  PlayMoves(*this, "1>L");
  Wait(5);
  // The c2 that always lies in the deck and the two pieces make 3.
  EXPECT_NE(Hud().deckText->GetText().find("3 ("), std::string::npos);
}

TEST_F(StickerTest, ABarkeeperInThePlayersHandPaysOnce) {
  LayOut(*this, "m9+ | c9");
  Stick(barkeeper, 0, 0);
  // He lies on the board and counts as dragged at the same time, so he could be found twice. Three
  // coins must take him from 9 to 6, not to 3.
  Game().currentlyDraggedCard = Top(0);
  Start(Game().boardController, Game().CoCoinCollectAnimation(Hero(), 3, false));
  Wait(1);
  EXPECT_EQ(Top(0)->value, 6);
}

// The last action of a turn is lost while a QuickDraw lies open.
TEST_F(StickerTest, QuickDrawShortensTheTurn) {
  // On both boards two sales use two of the three actions. With the QuickDraw on top the third is
  // dropped, and the next turn already stands at 3; under the c1 it has no effect and 1 action is
  // left.
  for (const auto& [board, actionsLeft] : {std::pair("c9+ | s1 s1 | c1", 3), {"c9+ c1 | s1 s1 | c1", 1}}) {
    LayOut(*this, board);
    Stick(QuickDraw, 0, 0);
    PlayMoves(*this, "1>$");
    EXPECT_EQ(Board().currentCardActions, 2) << board;
    PlayMoves(*this, "1>$");
    EXPECT_EQ(Board().currentCardActions, actionsLeft) << board;
  }
}

}  // namespace
