/*
 * Checks what the levels of the ascension mode add: other cards in the deck, closed places, harder
 * blows, and choices that are taken from the player. The fixture begins one ascension run, and
 * Climb() changes the level in the middle of it by writing it into the hero's highscore. After
 * that a test deals a deck, strikes a blow or wins a deck with WinDeck(), and looks at the board
 * and at the hero's spells and items.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "support/SmallBoard.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

namespace {

struct AscensionTest : testing::Test, RunFixture {
  AscensionTest() { Begin({.mode = GameMode::Mode::ascension}); }

  static void Climb(int level) {
    Player().highscores->GetAscensionHighscoreForHero(HeroName::Froggo)->current = level;
  }
  void WinDeck(int index) {
    // Jumps straight to the deck that is to be won; the game goes on from this index, so the next
    // deck is index + 1.
    Board().currentDeckIndex = index;
    Start(GameController::Instance, Game().CoGameOver(true));
    // A failed ASSERT leaves only this function, and the test that called it goes on.
    ASSERT_TRUE(WaitForNextDeck());
    EXPECT_EQ(Board().currentDeckIndex, index + 1);
  }
};

// What monsters and swords are worth together, and how many monsters of 10 have no sticker.
TEST_F(AscensionTest, EachLevelAddsABurden) {
  // What a level brings shows against the row above: from 1 to 2 the monsters rise from 144 to 163
  // and the swords fall from 27 to 21, at 3 the bare tens vanish, and at 6 a place closes.
  const std::pair<int, const char*> rows[] = {
      {1, "monsters 144, swords 27, potions 9, bare tens 2, boss's stickers 0, closed places 0"},
      {2, "monsters 163, swords 21, potions 9, bare tens 3, boss's stickers 0, closed places 0"},
      {3, "monsters 163, swords 21, potions 9, bare tens 0, boss's stickers 0, closed places 0"},
      {6, "monsters 163, swords 21, potions 9, bare tens 0, boss's stickers 0, closed places 1"},
      {8, "monsters 163, swords 21, potions 9, bare tens 0, boss's stickers 1, closed places 1"},
      {9, "monsters 127, swords 21, potions 3, bare tens 0, boss's stickers 1, closed places 1"}};
  for (const auto& [level, burdens] : rows) {
    Climb(level);
    Game().generalSeededRandom = SeededRandom(2);  // the same cards for all
    int monsters = 0, swords = 0, potions = 0, bareTens = 0, bossStickers = 0;
    for (const Held<CardData>& card : DealDeck(4)) {
      const bool isMonster = card->cardClass == CardClass::monster;
      if (isMonster) monsters += card->value;
      if (card->cardClass == CardClass::sword) swords += card->value;
      // A comparison counts as 0 or 1, so potions are counted, while monsters and swords are
      // summed by value.
      potions += card->cardClass == CardClass::potion;
      bareTens += isMonster && card->value == 10 && card->stickerData.IsEmpty();
      bossStickers += card->stickerData.CountOf(
          [](const auto& sticker) { return sticker->stickerType == StickerData::StickerType::boss; });
    }
    std::ostringstream found;
    found << "monsters " << monsters << ", swords " << swords << ", potions " << potions << ", bare tens "
          << bareTens << ", boss's stickers " << bossStickers << ", closed places "
          << Board().lanes[3]->blockedSlotsOffset;
    EXPECT_EQ(found.str(), burdens) << level;
    EXPECT_EQ(Hero()->health, 10);
    EXPECT_EQ(Hero()->maxHealth, 10);
  }
  // A lane has four places, and the last one has one closed, so three cards fill it.
  EXPECT_EQ(Board().lanes.Select([](const auto& lane) { return lane->currentLaneCards.Count(); }),
            List({1, 2, 3, 3}));
  EXPECT_EQ(Errors(), "");
}

// The backpack wears what it holds, and who has more health than he can hold is hurt twice as much.
TEST_F(AscensionTest, HighUpNothingIsSafe) {
  const struct {
    int level, health;
    // The blow of 2 takes 14 to 12. From level 4 the s3 in the backpack is gone after the draw. At
    // level 7 the blow takes 4 from 14 and leaves 10, but only 2 from 13, whose surplus over 10 is
    // just 3.
    const char* after;  // a blow and a draw
  } rows[] = {{3, 14, "| c9 | | / - - s3 / 12 $0 !2"},
              {4, 14, "| c9 | | / - - - / 12 $0 !2"},
              {7, 14, "| c9 | | / - - - / 10 $0 !2"},
              {7, 13, "| c9 | | / - - - / 11 $0 !2"}};
  for (const auto& row : rows) {
    Climb(row.level);
    LayOut(*this, "m2 | c9 | | / - - s3 / " + std::to_string(row.health));
    Move(Top(0), SlotType::hero);
    Start(Game().boardController, Board().CoOnDraw());
    Wait(2);
    EXPECT_EQ(SmallBoard(), row.after) << row.level;
  }
}

// Before the fifth deck it is a spell and an item that he hasn't got, where there are any; the sixth comes at
// once.
TEST_F(AscensionTest, HighUpChanceChoosesForThePlayer) {
  // With the Flask already in the hero's hands, the Oil is the only item that can still come.
  PlayerUnlocks().unlockedItems = {ItemName::Flask, ItemName::Oil};
  const auto spells = GameDataManager::Instance->GetAllUnlockedNonClassCardAbilities(false).Select(
      [](const Held<CardAbility>& spell) { return spell->cardName; });
  HeroData& hero = *CurrentGame().heroData;
  hero.currentInventoryItems = {ItemName::Flask};
  for (const int level : {4, 5, 10}) {
    SCOPED_TRACE(level);
    Climb(level);
    // One spell is missing, so whoever chooses, the player or chance, ends with the full list. Who
    // it was shows in lastDraftedCard, which stays none when the game has chosen.
    hero.currentSpellCards = spells.Slice(0, spells.Count() - 1);
    Game().lastDraftedCard = SpellName::none;
    WinDeck(3);
    EXPECT_EQ(Game().lastDraftedCard == SpellName::none, level >= 5);
    EXPECT_EQ(hero.currentSpellCards, spells);
    // The items are not reset between the levels: the Oil comes at level 5, and at 10 there is
    // nothing left to give, so it stays at two.
    EXPECT_EQ(hero.currentInventoryItems.Count(), level >= 5 ? 2 : 1);
    EXPECT_EQ(hero.currentInventoryItems.Last(), level >= 5 ? ItemName::Oil : ItemName::Flask);
  }
  // A spell is missing again, and after the fifth deck it stays missing.
  hero.currentSpellCards.TakeLast();
  WinDeck(4);
  EXPECT_EQ(hero.currentSpellCards.Count(), spells.Count() - 1);
  EXPECT_EQ(Errors(), "");
}

}  // namespace
