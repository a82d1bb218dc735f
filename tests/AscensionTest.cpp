#include <gtest/gtest.h>

#include "board/BoardController.h"
#include "board/Card.h"
#include "board/GameDataManager.h"
#include "board/LaneController.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "spells/CardAbilityController.h"
#include "support/SmallBoard.h"

namespace {

struct AscensionTest : testing::Test, RunFixture {
  AscensionTest() { Begin({.mode = GameMode::Mode::ascension}); }

  static void Climb(int level) {
    PersistentDataManager::Instance->highscores->GetAscensionHighscoreForHero(HeroName::Froggo)->current =
        level;
  }
  void WinDeck(int index) {
    Board().currentDeckIndex = index;
    Start(GameController::Instance, Game().CoGameOver(true));
    ASSERT_TRUE(WaitForNextDeck());
    EXPECT_EQ(Board().currentDeckIndex, index + 1);
  }
  // All cards of a deck of the run, the same ones each time.
  List<Held<CardData>> Deal(int index) {
    Board().currentDeckIndex = index;
    Game().generalSeededRandom = SeededRandom(2);
    Start(GameController::Instance, Game().CoRestart());
    Wait(0.1f);
    EXPECT_TRUE(WaitForNextDeck());
    List<Held<CardData>> cards = Board().deck;
    for (const Ref<Card>& card : Spells().GetAllLaneCards()) cards.Add(card->GetCardData());
    return cards;
  }
};

TEST_F(AscensionTest, EachLevelAddsABurden) {
  struct Burdens {
    int level, monsters, swords;  // what they are worth together
    int potions, bareTens;        // monsters of 10 without a sticker
    int bossStickers, closedPlaces;
    bool operator==(const Burdens&) const = default;
  };
  for (const Burdens& wanted : {Burdens{1, 144, 27, 9, 2, 0, 0},
                                {2, 163, 21, 9, 3, 0, 0},
                                {3, 163, 21, 9, 0, 0, 0},
                                {6, 163, 21, 9, 0, 0, 1},
                                {8, 163, 21, 9, 0, 1, 1},
                                {9, 127, 21, 3, 0, 1, 1}}) {
    Climb(wanted.level);
    Burdens found{};
    found.level = wanted.level;
    for (const Held<CardData>& card : Deal(4)) {
      const bool isMonster = card->cardClass == CardClass::monster;
      if (isMonster) found.monsters += card->value;
      if (card->cardClass == CardClass::sword) found.swords += card->value;
      found.potions += card->cardClass == CardClass::potion;
      found.bareTens += isMonster && card->value == 10 && card->stickerData.IsEmpty();
      found.bossStickers += card->stickerData.CountOf(
          [](const auto& sticker) { return sticker->stickerType == StickerData::StickerType::boss; });
    }
    found.closedPlaces = Board().lanes[3]->blockedSlotsOffset;
    EXPECT_EQ(found, wanted) << wanted.level;
    EXPECT_EQ(Hero()->health, 10);
    EXPECT_EQ(Hero()->maxHealth, 10);
  }
  EXPECT_EQ(Board().lanes.Select([](const auto& lane) { return lane->currentLaneCards.Count(); }),
            List({1, 2, 3, 3}));
  EXPECT_EQ(Errors(), "");
}

// The backpack wears what it holds, and who has more health than he can hold is hurt twice as much.
TEST_F(AscensionTest, HighUpNothingIsSafe) {
  const struct {
    int level, health;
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
  PlayerUnlocks().unlockedItems = {ItemName::Flask, ItemName::Oil};
  const auto spells = GameDataManager::Instance->GetAllUnlockedNonClassCardAbilities(false).Select(
      [](const Held<CardAbility>& spell) { return spell->cardName; });
  HeroData& hero = *CurrentGame().heroData;
  hero.currentInventoryItems = {ItemName::Flask};
  for (const int level : {4, 5, 10}) {
    SCOPED_TRACE(level);
    Climb(level);
    hero.currentSpellCards = spells.Slice(0, spells.Count() - 1);
    Game().lastDraftedCard = SpellName::none;
    WinDeck(3);
    EXPECT_EQ(Game().lastDraftedCard == SpellName::none, level >= 5);
    EXPECT_EQ(hero.currentSpellCards, spells);
    EXPECT_EQ(hero.currentInventoryItems.Count(), level >= 5 ? 2 : 1);
    EXPECT_EQ(hero.currentInventoryItems.Last(), level >= 5 ? ItemName::Oil : ItemName::Flask);
  }
  hero.currentSpellCards.TakeLast();
  WinDeck(4);
  EXPECT_EQ(hero.currentSpellCards.Count(), spells.Count() - 1);
  EXPECT_EQ(Errors(), "");
}

}  // namespace
