/*
 * Plays each feat on a small laid-out board twice, once just short of its condition and once
 * meeting it, and expects its completion flag to be set only the second time. A table pairs each
 * feat with a board and a function that makes the deciding moves. One loop lays out the board,
 * clears the flag and the counts of the shared run, then calls that function. Feats of a won run
 * call the win check directly, so no run has to be played to its end.
 */
#include <gtest/gtest.h>

#include "playerdata/GameState.h"
#include "playerdata/Unlocks.h"
#include "support/SmallBoard.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

namespace {

using enum AchievementData::AchievementName;

// Feats of a run are done as their texts say, and not by a little less. Those of monsters: StickerTest.
struct FeatTest : testing::Test, RunFixture {
  FeatTest() { Begin({.difficulty = 3}); }

  // The value is set before the move, because the move is what plays the spell.
  void Cast(SpellName spell, int lane, int amount) {
    const Ref<Card> card = PutSpell(spell);
    card->SetCardValue(amount);
    Move(card, lane);
  }
  // Only the boss type is swapped in; the card on lane 1 keeps the value its board gave it, so the
  // same blow fells either boss.
  void Defeat(BossType boss) {
    Top(1)->cardData->cardBossType = boss;
    Move(In(SlotType::leftHand), 1);
  }
  void Win() { Game().CheckForGameWonAchievements(); }
};

TEST_F(FeatTest, AreDoneAsTheirTextsSay) {
  const auto winWith = [this](int gold) {
    // Gold is captured by copy, since this function is called long after winWith has returned.
    // winWith(100) tries 99, then 100.
    return [=, this](bool is) {
      Game().gold = is ? gold : gold - 1;
      Win();
    };
  };
  const struct {
    Achievement feat;
    const char* board;
    std::function<void(bool isEnough)> play;
  } rows[] = {
      {achievement1, "| m3 | c9 | / s5 - -",
       [&](bool is) { Defeat(is ? BossType::hoerni : BossType::rage); }},
      {achievement2, "| m12 | c9 | / s9 s10 -",
       [&](bool is) { Move(In(is ? SlotType::rightHand : SlotType::leftHand), 1); }},
      {achievement4, "| m3 | c9 | / s5 - -",
       [&](bool is) {
         CurrentGame().difficulty = is ? 3 : 2;
         Defeat(BossType::drybones);
       }},
      {achievement6, "| m3 | c9 | / s5 - -",
       [&](bool is) {
         CurrentGame().gameMode->mode = GameMode::Mode::advanced;
         Board().currentDeckIndex = is ? 4 : 3;
         Defeat(BossType::rage);
       }},
      {achievement11, "m9 | c9 | |",
       [&](bool is) {
         // The first Leech is cast in both passes; the second spell alone decides.
         Cast(SpellName::Leech, 0, 0);
         Cast(is ? SpellName::Leech : SpellName::Buff, 0, 0);
       }},
      {achievement14, "s3 | c9 | |",
       [&](bool is) {
         Sell(Top(0));
         if (is) Sell(Top(1));
       }},
      {achievement15, "s3 | c9 | |", [&](bool is) { Sell(is ? PutSpell(0, SpellName::Leech) : Top(0)); }},
      {achievement16, "p7 | m1 | | / - - - / 13",
       [&](bool is) {
         // Card and card data each hold a maximum, so both are changed together.
         Hero()->maxHealth = Hero()->cardData->maxHealth = is ? 20 : 19;
         Move(Top(0), SlotType::leftHand);
       }},
      {achievement18, "m9 | c9 | |",
       [&](bool is) {
         CurrentGame().heroData->currentSpellCards = {is ? SpellName::Buff : SpellName::Leech};
         Cast(SpellName::Leech, 0, 0);
       }},
      {achievement19, "m12 | c9 | |", [&](bool is) { Cast(SpellName::Pickpocket, 0, is ? 10 : 9); }},
      {achievement24, "m4 | c9 | |",
       [&](bool is) { is ? Cast(SpellName::Charm, 0, 0) : void(Move(Top(0), SlotType::hero)); }},
      {achievement25, "s3 | c9 | |", [&](bool is) { Top(0)->SetCardValue(is ? 15 : 14); }},
      {achievement31, "m12 | c9 | |", [&](bool is) { Cast(SpellName::Profit, 0, is ? 10 : 9); }},
      {achievement32, "o1 | o1 | o1 | c9",
       [&](bool is) {
         // Must come before Swipe, which then meets two of the three o1 cards.
         if (!is) Sell(Top(0));
         Move(PutSpell(SpellName::Swipe), SlotType::hero);
       }},
      {achievement34, "s3 | c9 | |", [&](bool is) { Top(0)->SetCardValue(is ? 25 : 24); }},
      // when the run is won
      {achievement3, "c9 | | |",
       [&](bool is) {
         Hero()->health = is ? 13 : 12;
         Win();
       }},
      {achievement5, "c9 | | |",
       [&](bool is) {
         Game().hasUsedSpellCard = !is;
         Win();
       }},
      {achievement7, "c9 | | |",
       [&](bool is) {
         // Here the higher number is the one that must fail.
         Hero()->health = is ? 1 : 2;
         Win();
       }},
      {achievement8, "c3 s3 p3 h3 | c9 | |",
       [&](bool is) {
         // Top(0) is looked up anew for each sale, so the loop works down the four cards of the
         // lane; the short pass leaves one.
         for (int sales = is ? 4 : 3; sales > 0; --sales) Sell(Top(0));
         Win();
       }},
      {achievement20, "c9 | | |", winWith(100)},
      {achievement23, "c9 | | |", winWith(200)},
      {achievement26, "c9 | | |", winWith(300)},
      {achievement22, "c9 | | |",
       [&](bool is) {
         CurrentGame().gameMode->mode = GameMode::Mode::expert;
         CurrentGame().difficulty = is ? 3 : 2;
         Win();
       }},
      {achievement29, "c9 | | |",
       [&](bool is) {
         GiveItem(CurrentGame().heroData->heroItemName);  // his own can't come back
         if (is) Move(PutSpell(SpellName::Shapeshift), SlotType::hero);
         Win();
       }},
  };
  // The short pass goes first, so rows that lower the difficulty to 2 end with it back at 3.
  for (const auto& row : rows)
    for (const bool isEnough : {false, true}) {
      LayOut(*this, row.board);
      // Some rows switch to advanced or expert, which must not carry over to the next.
      CurrentGame().gameMode->mode = GameMode::Mode::classic;
      // Sets hold three feats each: value 7 is set 2, place 1. It is a reference, so the check
      // below sees what play changed.
      bool& isDone =
          PlayerUnlocks().achievementSets[int(row.feat) / 3]->achievements[int(row.feat) % 3]->isCompleted;
      isDone = false;
      // Sales or spells left from an earlier pass could count towards this one.
      Game().spellCardsUsed.Clear();
      Game().crateCardsOpened = 0;
      Board().cardsSold.Clear();
      row.play(isEnough);
      EXPECT_EQ(isDone, isEnough) << NameOf(row.feat);
    }
  // Asked once after the loop, so a failure here names no row.
  EXPECT_EQ(Errors(), "");
}

}  // namespace
