/*
 * Checks the rules of the table, from random numbers, prices and decks to single moves, deals,
 * lessons and the saved run. Most tests write a small board as text, lay it out with LayOut(), act
 * on it with a move, a sale, a deal or a coroutine handed to Start(), and compare SmallBoard() or
 * single fields with what is expected. Game(), Board() and Player() are shared by all helpers, so
 * a row that needs a fresh run calls Begin() and one that needs only a fresh table calls LayOut().
 * The last tests save a run, resume it, and damage copies of it.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "gamedata/SeededRandom.h"
#include "platform/base/Chance.h"
#include "platform/base/Json.h"
#include "platform/text/Localization.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/EconomyData.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/Player.h"
#include "playerdata/QuestCounter.h"
#include "playerdata/SavedRunCheck.h"
#include "playerdata/Unlocks.h"
#include "shop/ShopPricing.h"
#include "support/SmallBoard.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

namespace {

// Lanes are 0 to 3, so the others lie well outside. MoveTo() turns 100 to 103 into a SlotType by
// subtracting left, so these four must keep the order of that enum: left hand, hero, right hand,
// backpack.
constexpr int box = -5, left = 100, hero = 101, right = 102, backpack = 103;  // targets besides the lanes

class BoardTest : public testing::Test, public RunFixture {
 protected:
  BoardTest() { Begin(); }

  using RunFixture::Move;
  CardActionStatus MoveTo(const Ref<Card>& card, int target) {
    return target == box    ? Sell(card)
           : target >= left ? Move(card, SlotType(target - left))
                            : Move(card, target);
  }
  // The first card of a small board: the top of lane 0, or what lies in the hero's hands.
  Ref<Card> First() {
    // The slots are asked only while lane 0 is empty. On "s3 | c9 | | / s2 - -" it is the s3 that
    // moves, not the s2 in the hand.
    for (const SlotType slot : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
      if (In(slot) && !Top(0)) return In(slot);
    return Top(0);
  }
  // One deal from a deck of so many equal coins.
  void Deal(int coins) {
    // The old deck goes first, so that exactly this many cards can come. With 0 the deck stays
    // empty, and the deal closes places instead.
    Board().deck.Clear();
    while (Board().deck.Count() < coins) Board().deck.Add(New<CardData>(CardClass::coin, 7));
    Start(Game().boardController, Board().CoDealLaneCards());
    Wait(20);
  }
  void Give(std::initializer_list<ItemName> items) {
    for (const ItemName item : items) GiveItem(item);
  }
};

// Every daily player must get the same cards: these numbers never change.
TEST(SeededRandomTest, DrawsTheSameEverywhere) {
  EXPECT_EQ(SeededRandom(1).Next(), 534011718);
  EXPECT_EQ(SeededRandom(0).Next(), 1559595546);
  // The sign of a seed doesn't matter. INT32_MIN has no positive counterpart in 32 bits and counts
  // as INT32_MAX.
  EXPECT_EQ(SeededRandom(-7).Next(), SeededRandom(7).Next());
  EXPECT_EQ(SeededRandom(INT32_MIN).Next(), SeededRandom(INT32_MAX).Next());

  SeededRandom first(5), second(6);
  for (int i = 0; i < 1000; ++i) first.Next(i + 1);
  // The second generator has another seed, so it can only agree afterwards if the state carries
  // the seed as well as the number of draws.
  second.LoadState(first.SaveState());
  EXPECT_EQ(second.Count(), 1000);
  for (int i = 0; i < 100; ++i) ASSERT_EQ(second.Next(3, 90), first.Next(3, 90));
  EXPECT_ANY_THROW(second.LoadState("nonsense"));
  // 1000 draws taken over and 100 of its own: the failed load has changed nothing.
  EXPECT_EQ(second.Count(), 1100);
}

TEST(ListTest, MixesAndTurns) {
  // The cards of the second list are spread evenly: with four and two, one comes before every two
  // of the first list, and with two and two they alternate.
  EXPECT_EQ(ExtensionMethods::Mix(List{1, 2, 3, 4}, List{8, 9}), List({8, 1, 2, 9, 3, 4}));
  EXPECT_EQ(ExtensionMethods::Mix(List{1, 2}, List{8, 9}), List({8, 1, 9, 2}));
  List<int> list{1, 2, 3};
  // With true the last one comes to the front; with false the first one goes to the end, which
  // undoes it.
  ListExtensions::Shift(list, true);
  EXPECT_EQ(list, List({3, 1, 2}));
  ListExtensions::Shift(list, false);
  EXPECT_EQ(list, List({1, 2, 3}));
}

TEST(PriceTest, RisesWithWhatThePlayerOwns) {
  using enum ShopPricing::UnlockType;
  EXPECT_EQ(ShopPricing::GetPriceGold(Card, 0), 70);
  EXPECT_EQ(ShopPricing::GetPriceGold(Card, 12), 275);
  EXPECT_EQ(ShopPricing::GetPriceGold(Card, 40), 1000);
  EXPECT_EQ(ShopPricing::GetPriceGold(Item, 11), 60);
  // The twelfth item is still cheap at 60, and the next, with 12 owned, jumps to 275.
  EXPECT_EQ(ShopPricing::GetPriceGold(Item, 12), 275);
  for (const auto& [owned, goldPrice, treasurePrice] : {std::tuple(1, 0, 0), {2, 700, 6}, {9, 1500, 20}}) {
    // Values that no price has, to show that both are filled in even where the hero is free.
    int gold = -1, treasure = -1;
    ShopPricing::GetHeroPrices(owned, gold, treasure);
    EXPECT_EQ(gold, goldPrice);
    EXPECT_EQ(treasure, treasurePrice);
  }

  using Level = EconomyData::PouchLevel;
  const auto pouch = New<EconomyData::PouchState>(Level::Level2_Cheap, 700);
  pouch->boostAmount = 150;
  // The boost of 150 is part of the 650, which leaves 500 for the level itself. The fill of 700
  // lies above that, and the share stops at 1.
  EXPECT_EQ(EconomyData::GetPouchMax(pouch), 650);
  EXPECT_EQ(EconomyData::GetPouchFillPercent(pouch), 1);
  const DateTime refill = DateTime::Of(2026, 12, 22, 12);
  pouch->NextRefillTimeUtc = refill;
  // A second too early nothing happens; at the very moment the fill goes to 0 and the next refill
  // is set eight hours later.
  EconomyData::UpdatePouchRefill(pouch, refill.AddSeconds(-1));
  EXPECT_EQ(pouch->currentFill, 700);
  EconomyData::UpdatePouchRefill(pouch, refill);
  EXPECT_EQ(pouch->currentFill, 0);
  EXPECT_EQ(pouch->NextRefillTimeUtc, refill.AddSeconds(8 * 3600));
}

// ---------------------------------------------------------------- moves

struct MoveRow {
  // Lanes stand between bars with the top card last, and after the slash come left hand, right
  // hand and backpack, then health. A plus marks a sticker, a question mark a card that lies face
  // down, a tilde one that is spent, and a minus an empty place. What is left out is an empty slot
  // and 10 health. Results also show gold after $ and the actions left after an exclamation mark.
  const char* before;
  int target;
  const char* after;  // nullptr: refused, and nothing has changed
};

// The first card of the board goes to the target.
const MoveRow moveRows[] = {
    // between lanes
    {"s3 | c9 | |", 0, nullptr},
    {"s3 | c9 | |", 1, "| c9 s3 | | / - - - / 10 $0 !3"},
    {"m5 | c9 | |", 2, "| c9 | m5 | / - - - / 10 $0 !3"},
    {"s3 | m9 | |", 1, nullptr},
    {"s3 | c1 c2 c3 c4 | |", 1, nullptr},
    {"s3+ | c9 | |", 1, "| c9 s3+ | | / - - - / 10 $0 !3"},
    // into the hands and the backpack
    {"s3 | c9 | |", left, "| c9 | | / s3 - - / 10 $0 !3"},
    {"h3 | c9 | |", right, "| c9 | | / - h3 - / 10 $0 !3"},
    {"p2 | c9 | |", left, "| c9 | | / p0~ - - / 12 $0 !2"},
    {"p9 | c9 | |", left, "| c9 | | / p0~ - - / 13 $0 !2"},
    {"p9 | c9 | | / - - - / 15", left, "| c9 | | / p0~ - - / 15 $0 !2"},
    {"p2 | c9 | |", backpack, "| c9 | | / - - p2 / 10 $0 !3"},
    {"c4 | m9 | |", right, "| m9 | | / - c0~ - / 10 $4 !2"},
    {"s3 | c9 | | / s2 - -", left, nullptr},
    {"| c9 | | / - - p2", left, "| c9 | | / p0~ - - / 12 $0 !2"},
    {"| c9 | | / - - s2", right, "| c9 | | / - s2 - / 10 $0 !3"},
    {"| c9 | | / s2 - -", backpack, nullptr},
    {"s3 | c9 | | / - - -", hero, nullptr},
    {"m5 | c9 | |", backpack, nullptr},
    {"t0 | c9 | |", backpack, "| c9 | | / - - t0 / 10 $0 !3"},
    {"| c9 | | / - - t0", left, nullptr},
    // blows
    {"m4 | c9 | |", hero, "| c9 | | / - - - / 6 $0 !2"},
    {"m4 | c9 | | / h6 - -", left, "| c9 | | / h2 - - / 10 $0 !2"},
    {"m4 | c9 | | / h4 - -", left, "| c9 | | / - - - / 10 $0 !2"},
    {"m5 | c9 | | / - h4 -", right, "| c9 | | / - - - / 9 $0 !2"},
    {"m5 | c9 | | / s4 - -", left, nullptr},
    {"| m9 | c9 | / s4 - -", 1, "| m5 | c9 | / - - - / 10 $0 !2"},
    {"| m3 | c9 | / s4 - -", 1, "| | c9 | / - - - / 10 $0 !2"},
    {"| m9 | c9 | / - - s4", 1, nullptr},
    {"| c9 | | / h4 - -", 1, nullptr},
    // the box
    {"s3 | c9 | |", box, "| c9 | | / - - - / 10 $3 !2"},
    {"c3 | m9 | |", box, "| m9 | | / - - - / 10 $0 !2"},
    {"s3+ | c9 | |", box, "| c9 | | / - - - / 10 $0 !2"},
    {"m3 | c9 | |", box, nullptr},
    {"p3? m9? s1 | m2 | m2 | m2", box, "m9? p3 | m2 | m2 | m2 / - - - / 10 $1 !2"},  // a fourth one waits
    {"o3 | c9 | |", hero, "| c9 | | / - - - / 10 $3 !2"},
    {"| c9 | | / - - s4", box, "| c9 | | / - - - / 10 $4 !2"},
    {"| c9 | | / s4 - -", box, nullptr},
};

// The numbers follow from the rows: p9 lifts 10 health only to 13, the most he can have, h4 lets 1
// of m5 through and leaves 9, and s4 makes m9 into m5. Putting a sword into a hand costs no
// action, while a blow, a sale or a drink costs one of three. With three monsters on top, the sale
// of s1 turns up the p3 and not the m9 that lay over it.
TEST_F(BoardTest, EachMoveIsMadeOrRefused) {
  for (const MoveRow& row : moveRows) {
    if (IsOver()) Begin();
    LayOut(*this, row.before);
    // Taken from the table and not from the row, since SmallBoard() also writes what the row has
    // left out. A refused move has to leave exactly this.
    const std::string before = SmallBoard();
    const CardActionStatus status = MoveTo(First(), row.target);
    EXPECT_EQ(Errors(), "") << row.before << " -> " << row.target;
    EXPECT_EQ(SmallBoard(), row.after ? row.after : before) << row.before << " -> " << row.target;
    EXPECT_EQ(status.wasSuccessful, row.after != nullptr) << row.before << " -> " << row.target;
  }
}

// What the quests of the day ask for. Every monster on top is a boss.
TEST_F(BoardTest, MovesCountForQuests) {
  struct Row {
    const char* board;
    int target;
    // A pointer to the member, so that one loop can read a different counter for each row.
    int GameController::*counter;
    int count;
  };
  for (const Row& row : {Row{"| m9 | c9 | / s4 - -", 1, &GameController::damageDealt, 4},
                         {"m5 | c9 | | / h3 - -", left, &GameController::damageBlocked, 3},
                         {"p2 | c9 | |", left, &GameController::healthHealed, 2},
                         {"p9 | c9 | |", left, &GameController::healthHealed, 3},
                         {"| m4 | c9 | / s4 - -", 1, &GameController::defeatedMonsters, 1},
                         {"| m4 | c9 | / s4 - -", 1, &GameController::bossesDefeated, 1},
                         {"s3 | c9 | |", box, &GameController::cardsSold, 1},
                         {"s3 | c9 | |", left, &GameController::cardValuesIncreased, 3}}) {
    LayOut(*this, row.board);
    // The Anvil lies there for all rows, but only the last one counts what it does: the s3 gains 3
    // as it comes into the hand.
    Give({ItemName::Anvil});
    for (const Ref<Card>& card : Spells().GetAllTopCards().Where(IsAttackable))
      card->cardData->cardBossType = BossType::drybones;
    // The counters run on from row to row, so only the difference tells what this move has added.
    const int before = Game().*row.counter;
    MoveTo(First(), row.target);
    EXPECT_EQ(Game().*row.counter - before, row.count) << row.board << " -> " << row.target;
  }
}

// ---------------------------------------------------------------- decks

TEST_F(BoardTest, DecksGrowFromRoundToRound) {
  List<Held<CardData>> full;
  const auto add = [&](CardClass cardClass, int from, int to) {
    for (int value = from; value <= to; ++value) full.Add(New<CardData>(cardClass, value));
  };
  // Six swords, six shields, nine potions, nine coins and 9 + 9 + 1 monsters make 49 cards, the
  // size that the last two decks reach.
  add(CardClass::sword, 2, 7);
  add(CardClass::shield, 2, 7);
  add(CardClass::potion, 2, 10);
  add(CardClass::coin, 2, 10);
  add(CardClass::monster, 2, 10);
  add(CardClass::monster, 2, 10);
  add(CardClass::monster, 10, 10);
  const auto sizes =
      BoardController::GenerateDecks(full).Select([](const auto& deck) { return deck.Count(); });
  EXPECT_EQ(sizes, List({12, 17, 26, 38, 49, 49}));

  const List<Held<CardData>> balanced = Board().CreateBalancedDeck(full);
  // Two of the 19 monsters are left out, so 49 cards become 47. The deck must not open with a
  // monster; the first one is its third card.
  EXPECT_EQ(balanced.Count(), 47);
  EXPECT_EQ(balanced.CountOf([](const auto& card) { return card->cardClass == CardClass::monster; }), 17);
  EXPECT_NE(balanced[0]->cardClass, CardClass::monster);
  EXPECT_NE(balanced[1]->cardClass, CardClass::monster);
  EXPECT_EQ(balanced[2]->cardClass, CardClass::monster);

  // Each step grows by a fifth from the rounded number before it, not from the start: 3 gives 3.6
  // and so 4, 4 gives 4.8 and so 5, and 7 gives 8.4 and so 8.
  EXPECT_EQ(BoardController::ScaleMultiple(0.2f, {3}).Select([](const List<int>& step) { return step[0]; }),
            List({4, 5, 6, 7, 8, 10, 12, 14, 17, 20}));
  // The numbers fit cards divided by one more than what is to be spread: 49 / 6 is 8 and 49 / 2 is
  // 24. Three cards for five spells would give 0, but spells come at least every card.
  EXPECT_EQ(Board().GetSpellFrequency(49, 5), 8);
  EXPECT_EQ(Board().GetSpellFrequency(3, 5), 1);
  EXPECT_EQ(Board().GetBossFrequency(49, 1), 24);
  EXPECT_EQ(Board().GetBossFrequency(0, 1), 0);
}

TEST_F(BoardTest, HarderDecksHaveStrongerMonsters) {
  const auto raiseOf = [&](int deckIndex) {
    Board().deck.Clear();
    for (int i = 0; i < 20; ++i) Board().deck.Add(New<CardData>(CardClass::monster, 5));
    Board().currentDeckIndex = deckIndex;
    Board().SetDeckDifficulty(2);
    // Twenty monsters of 5 are worth 100, so what is left is the sum of all raises.
    return Board().deck.Sum([](const Held<CardData>& card) { return card->value; }) - 100;
  };
  EXPECT_EQ(raiseOf(0), 6);
  EXPECT_EQ(raiseOf(5), 35);
}

TEST_F(BoardTest, BossesGrowWithTheDifficulty) {
  for (const auto& [difficulty, value] : {std::pair(1, 16), {10, 38}}) {
    Begin({.difficulty = difficulty});
    ASSERT_EQ(Board().bossDeck.Count(), 1);
    const CardData& boss = *Board().bossDeck.First();
    EXPECT_EQ(boss.cardBossType, BossType::hoerni);
    EXPECT_EQ(boss.value, value);
    EXPECT_EQ(boss.maxHealth, value);
  }
}

// What monsters and items are worth together, stickers, what a challenge has left of the hero, and the bosses
// with the numbers of their own stickers.
TEST_F(BoardTest, EachModeHasADeckOfItsOwn) {
  using enum GameMode::Mode;
  using Variant = GameMode::ModeVariant;
  const struct {
    RunStart run;
    int deck;
    const char* cards;
  } rows[] = {
      {{.mode = classicDelve}, 4, "118 157 0, asks for 15"},
      {{.mode = standard, .difficulty = 1}, 4, "115 162 0, hoerni 16"},
      {{.mode = standard, .difficulty = 2}, 4, "136 162 0, hoerni 18"},
      {{.mode = standardDelve}, 4, "111 162 0, hoerni 13, asks for 45"},
      {{.mode = standard, .variant = Variant::challengeBossRush, .difficulty = 1},
       4,
       "118 162 0, 5 spells, 13 health, hoerni 12 0/3, rage 12 3/1, drybones 12 2/2"},
      {{.mode = standard, .variant = Variant::challengeDeathsDeal, .difficulty = 1},
       4,
       "118 222 0, 5 spells, 7 health, hoerni 16"},
      {{.mode = standard, .variant = Variant::challengeBareBones, .difficulty = 1},
       4,
       "118 162 0, 4 spells, 13 health, hoerni 16"},
      {{.mode = advanced, .difficulty = 1}, 0, "14 17 0, hoerni 3 0/1"},
      {{.mode = advanced, .difficulty = 1}, 3, "96 94 0, drybones 14 3/2"},
      {{.mode = advanced, .difficulty = 4}, 3, "105 94 0, slime 18 3/0"},
      {{.mode = expert, .difficulty = 4}, 3, "104 94 10, sturdydoor 18 0/0"},
  };
  for (const auto& row : rows) {
    Begin(row.run);
    // Record and challenge are changed after Begin(), so the values have to be taken up when
    // DealDeck() deals.
    Player().highscores->NeededDelveHighscoreForMode(row.run.mode)->current = 3;
    if (const Held<ChallengeData> challenge = ChallengesManager::Current()) {  // in its third game
      for (int game = 0; game < 2; ++game) challenge->challengeProgressData.Add(New<ChallengeProgressData>());
      // The last card is removed in all three challenges, but only the bare bones one goes without
      // it: 4 spells against 5 in the others.
      challenge->removedCardNames = {challenge->heroCardNames.Last()};
    }
    int monsters = 0, items = 0, stickers = 0;
    for (const Held<CardData>& card : DealDeck(row.deck)) {
      (card->cardClass == CardClass::monster ? monsters : items) += card->value;
      stickers += card->stickerData.Count();
    }
    std::string text =
        std::to_string(monsters) + " " + std::to_string(items) + " " + std::to_string(stickers);
    // Spells and health are written for challenges only, as there they differ from the usual hero.
    // Each boss follows with its value and, for each of its stickers, the amount needed and the
    // change it makes.
    if (IsChallenge(row.run.variant))
      text += ", " + std::to_string(CurrentGame().heroData->currentSpellCards.Count()) + " spells, " +
              std::to_string(Hero()->maxHealth) + " health";
    for (const Held<CardData>& boss : Board().bossDeck) {
      text += ", " + NameOf(boss->cardBossType) + " " + std::to_string(boss->value);
      EXPECT_TRUE(PlayerUnlocks().discoveredCardBossTypes.Contains(boss->cardBossType));
      for (const Held<StickerData>& sticker : boss->stickerData)
        text +=
            " " + std::to_string(sticker->requiredAmount) + "/" + std::to_string(sticker->valueChangeAmount);
    }
    if (Game().delveGoldRequirement > 0) text += ", asks for " + std::to_string(Game().delveGoldRequirement);
    EXPECT_EQ(text, row.cards) << NameOf(row.run.mode) << " " << row.run.difficulty;
  }
}

TEST_F(BoardTest, NoCardGetsTheSameStickerTwice) {
  // Stickers come by chance, and a repeated one would show only now and then, so sixty cards are
  // tried.
  for (int i = 0; i < 60; ++i) {
    const Held<CardData> card = New<CardData>(CardClass::sword, 3);
    for (int times = 0; times < 2; ++times) Board().AddStickerDataToCardData(card);
    ASSERT_EQ(card->stickerData.Count(), 2);
    EXPECT_NE(card->stickerData[0]->stickerName, card->stickerData[1]->stickerName);
  }
}

// A letter for each card that comes into the lanes, turn by turn: spells, bosses and chests among the others.
TEST_F(BoardTest, SpellsBossesAndChestsComeInTime) {
  using enum GameMode::Mode;
  const struct {
    GameMode::Mode mode;
    int deck;
    const char* cards;
  } rows[] = {{classic, 4, ".... ...s .... ...s .... ...s .... ..Cs .... .... .... .... "},
              {standard, 4, ".... ...s .... ..Bs .... ...s .... ...s ...C .... .... .... "},
              {advanced, 3, ".... .... ..Bs .... .... .... .... .... "}};
  ChestManager& chests = *ChestManager::Instance;
  chests.runChestBaseChance = chests.runChestMaxChance = 100;  // luck has no say
  for (const auto& row : rows) {
    Begin({.mode = row.mode});
    // The run already begins with a deck; only another one has to be dealt.
    if (row.deck != Board().currentDeckIndex) DealDeck(row.deck);
    std::string cards;
    for (int turn = 0; turn < 20 && !Board().deck.IsEmpty(); ++turn) {
      // With empty lanes a deal has room for a card in each, and the cards found afterwards are
      // just the new ones.
      for (const Ref<LaneController>& lane : Board().lanes) lane->ClearCards();
      Start(Game().boardController, Board().CoDealLaneCards());
      Wait(2);
      std::string drawn;
      for (const Ref<Card>& card : Spells().GetAllLaneCards())
        drawn += card->isBoss()                        ? 'B'
                 : card->cardClass == CardClass::chest ? 'C'
                 : card->cardClass == CardClass::spell ? 's'
                                                       : '.';
      // The lane a card falls into doesn't matter, so the letters are put in a fixed order: dots,
      // then B, C and s. A boss and a spell in one turn read "..Bs" wherever they lie.
      std::sort(drawn.begin(), drawn.end());
      cards += drawn + " ";
    }
    EXPECT_EQ(cards, row.cards) << NameOf(row.mode);
  }
}

// ---------------------------------------------------------------- a full lane

TEST_F(BoardTest, AFullLanePushesItsTopCardOut) {
  const auto deal = [&] {
    Board().deck.Clear();
    for (int i = 0; i < 4; ++i) Board().deck.Add(New<CardData>(CardClass::coin, 1));
    Start(GameController::Instance, Game().CoNextTurn());
    // Play is still open when the turn is started, so without this moment WaitForPlay() could
    // return before the turn has begun.
    Wait(0.05f);
    WaitForPlay();
  };
  // Lanes 0 and 2 are full, so one more card in each pushes out the m4 and the s5. The m4 takes 10
  // health down to 6.
  LayOut(*this, "c2 c2 c2 m4 | c2 | c2 c2 c2 s5 | c2");
  deal();
  EXPECT_EQ(Errors(), "");
  EXPECT_EQ(Hero()->health, 6);  // the monster struck on its way out
  for (const Ref<LaneController>& lane : Board().lanes) EXPECT_LE(lane->currentLaneCards.Count(), 4);
  EXPECT_EQ(Top(2)->cardClass, CardClass::coin);

  // A guarded boss that neither dies nor finds a way back goes into the deck: the lane never holds five.
  LayOut(*this, "c2 c2 c2 m9 | c2 c2 c2 m9 | c2 c2 c2 m9 | c2 c2 c2 m9 / h1 h1 - / 99");
  Top(0)->cardData->cardBossType = BossType::ogor;
  AddSticker(Top(1), StickerName::ogorguard);
  deal();
  EXPECT_EQ(Errors(), "");
  for (const Ref<LaneController>& lane : Board().lanes) EXPECT_LE(lane->currentLaneCards.Count(), 4);
}

// ---------------------------------------------------------------- what a deal moves

TEST_F(BoardTest, AnEmptyDeckClosesTheLanes) {
  // Each deal from an empty deck leaves one place less in a lane, 3, then 2, then 1, and what lies
  // too high falls out. First m4 strikes and takes h5 to h1; then m3 breaks the other h1 and the
  // remaining 2 go through, from 10 to 8.
  LayOut(*this, "c2 c3 m3 | c2 c3 c4 m4 | c2 | c2 c5 / h1 h5 -");  // the stronger shield blocks
  for (const char* after :
       {"c2 c3 m3 | c2 c3 c4 | c2 | c2 c5 / h1 h1 - / 10 $0 !3",
        "c2 c3 | c2 c3 | c2 | c2 c5 / - h1 - / 8 $0 !3", "c2 | c2 | c2 | c2 / - h1 - / 8 $0 !3"}) {
    Deal(0);
    EXPECT_EQ(SmallBoard(), after);
  }
  EXPECT_FALSE(Move(Top(0), 1).wasSuccessful);  // there is one place left, and it is taken
  Deal(0);
  // The last deal empties the lanes, but the number of closed places stays at 3.
  EXPECT_EQ(SmallBoard(), "| | | / - h1 - / 8 $0 !3");
  EXPECT_EQ(Board().lanes[0]->blockedSlotsOffset, 3);
}

// The last card was a slime, and the Pike has made two of it since the draw found nothing.
TEST_F(BoardTest, LanesStayOpenForWhatIsStillToCome) {
  LayOut(*this, "m3 | | |");
  AddSticker(Top(0), StickerName::slime);
  Give({ItemName::Pike});
  Deal(0);
  // Both halves of the slime are in the deck, so places may be closed only by what the deck holds
  // at the end, not because the draw came back empty.
  EXPECT_EQ(Board().deck.Count(), 2);
  for (const Ref<LaneController>& lane : Board().lanes) EXPECT_EQ(lane->blockedSlotsOffset, 0);
}

TEST_F(BoardTest, ANearlyEmptyDeckIsFilledUpWithCrates) {
  // Four lanes want a card and the deck has two, so two crates make up for the rest.
  LayOut(*this, "c2 | c2 | c2 | c2");
  Deal(2);
  EXPECT_EQ(Spells().GetAllLaneCards().CountOf(
                [](const Ref<Card>& card) { return card->cardClass == CardClass::obstacle; }),
            2);
}

// Only a top card's sticker acts when a deal moves the lane: here the sword's, not the coin's below it.
TEST_F(BoardTest, StickersActWhenADealMovesTheirCard) {
  using enum StickerData::StickerName;
  // New cards come in below, on the left, and lift the others. The sticker is put on the s5 on top
  // and on the c2 at the bottom, and the c2 stays as it is in all rows. The s5 becomes s6 or s4,
  // costs a point of health, destroys the s4 in the hand under its lane, leaves for another lane,
  // or goes to the bottom.
  const std::pair<StickerName, const char*> rows[] = {
      {WhenMovedIncreaseValue, "c7? c2+ s2 s6+ | / s4 h4 p4 / 10"},
      {WhenMovedDecreaseValue, "c7? c2+ s2 s4+ | / s4 h4 p4 / 10"},
      {WhenMovedDealDamageToHero, "c7? c2+ s2 s5+ | / s4 h4 p4 / 9"},
      {EquipDestroyInSlotBelow, "c7? c2+ s2 s5+ | / - h4 p4 / 10"},
      {QuickAutoMove, "c7? c2+ s2 | / s4 h4 p4 / 10"},
      {PushAfterMoveDown, "s5+ c7? c2+ s2 | / s4 h4 p4 / 10"},
  };
  for (const auto& [sticker, after] : rows) {
    LayOut(*this, "c2 s2 s5 | | | / s4 h4 p4 / 10");
    AddSticker(Top(0), sticker);
    AddSticker(Board().lanes[0]->currentLaneCards.First(), sticker);
    Deal(4);
    std::string board = SmallBoard();
    // Cuts from behind the first bar up to the blank before the slash, which stays, so that a row
    // reads "... | / ...". Where QuickAutoMove puts the sword is therefore not checked.
    board.erase(board.find('|') + 1, board.find('/') - board.find('|') - 2);  // the other lanes
    EXPECT_EQ(board, std::string(after) + " $0 !3") << NameOf(sticker);
  }
  LayOut(*this, "c1 | | |");  // it loses its last point, and fades where it lies
  AddSticker(Top(0), WhenMovedDecreaseValue);
  const Ref<SceneObject> spent = Top(0)->object;
  // Its place is kept from before the deal and compared while time runs on; once the card is
  // destroyed there is nothing left to compare.
  meanwhile = [spent, place = spent->Position().x] {
    if (spent) EXPECT_NEAR(spent->Position().x, place, 0.1f);
  };
  Deal(4);
}

// The Pike makes Rage strike back: the hero dies while cards are still on their way, and the next run begins
// at once. What lies in lane 1 is pushed out, or would act at the draw.
TEST_F(BoardTest, NothingOfADealReachesTheNextRun) {
  const struct {
    StickerName sticker;
    const char* board;
    int newInDeck;
  } rows[] = {{StickerName::drybones, "m9 | m9 | | / - - - / 1", 0},
              {StickerName::slime, "m9 | c2 c2 c2 m4 | | / - - - / 1", 2}};
  for (const auto& row : rows) {
    SCOPED_TRACE(NameOf(row.sticker));
    Begin();
    LayOut(*this, row.board);
    AddSticker(Top(0), StickerName::rage);
    AddSticker(Top(1), row.sticker);
    // Leaves the monster with Rage as the one that the Pike can strike, since its answer is what
    // has to kill the hero.
    Top(1)->isAttackable = false;
    Give({ItemName::Pike});
    Board().deck.Clear();
    int newInDeck = 0;
    meanwhile = [&] {
      // Keeps the highest count, as the deck of the lost run is soon replaced. The slime's 2 show
      // that something really was still on its way when the run ended.
      if (IsOver()) newInDeck = std::max(newInDeck, Board().deck.Count());
    };
    Start(GameController::Instance, Game().CoNextTurn());
    Wait(1);
    EXPECT_TRUE(Game().heroIsDead);
    ASSERT_TRUE(WaitForNextDeck());
    const std::string table = SmallBoard();
    const int cards = Board().deck.Count();
    // Long enough for anything left over from the old deal to arrive; table and deck have to stay
    // as they were.
    Wait(20);
    EXPECT_EQ(SmallBoard(), table);
    EXPECT_EQ(Board().deck.Count(), cards);
    EXPECT_EQ(newInDeck, row.newInDeck);
    EXPECT_EQ(Errors(), "");
  }
}

// The third monster draws a bolt, and Rage strikes back while a boss that has turned up still calls his guards.
TEST_F(BoardTest, NothingOfATurnUpReachesTheNextRun) {
  LayOut(*this, "m9 | m5? | m8? | / - - - / 1");
  AddSticker(Top(0), StickerName::rage);
  AddSticker(Top(2), StickerName::ogor);
  // The bolt can then only hit the monster in lane 0, whose Rage kills the hero at 1 health.
  for (const int lane : {1, 2}) Top(lane)->isAttackable = false;
  Give({ItemName::Crossbow});
  // Two are counted already, so the next monster that turns up is the third.
  Board().revealedMonsterCards = 2;
  Start(Game().boardController, Board().CoUpdateBoardStatus());
  ASSERT_TRUE(WaitForPlay());
  EXPECT_TRUE(Game().heroIsDead);
  ASSERT_TRUE(WaitForNextDeck());
  for (const Ref<Card>& card : Spells().GetAllLaneCards())
    EXPECT_FALSE(card->HasSticker(StickerName::ogorguard)) << SmallBoard();
  EXPECT_EQ(Errors(), "");
}

TEST_F(BoardTest, ABossCountsCardActions) {
  LayOut(*this, "c2 | m5 | |");
  const Held<StickerData> horn = New<StickerData>(StickerName::hoerni);
  // Every third action adds 1: after six actions the 5 has become 6 at the third and 7 at the
  // sixth.
  horn->cardActionTriggerAmount = 3;
  horn->valueChangeAmount = 1;
  Top(1)->cardData->cardBossType = BossType::hoerni;
  Top(1)->RefreshStickers({horn});
  List<int> values;
  for (int action = 0; action < 6; ++action) {
    // The card is hidden and shown before each action. Were it to listen twice after that, or no
    // longer, the count of three would come out wrong.
    for (const bool isShown : {false, true}) Top(1)->object->SetActive(isShown);  // as with its table
    BoardController::OnCardActionPerformed.Raise();
    Wait(0.1f);
    values.Add(Top(1)->value);
  }
  EXPECT_EQ(values, List({5, 5, 6, 6, 6, 7}));
  EXPECT_EQ(Game().cardValuesIncreased, 0);  // no quest of the player's
  const Ref<Card> boss = Top(1);
  // Two actions pass while the coin covers the boss and one after it is gone. Had the covered ones
  // counted, that would make three and the value would be 8.
  Put(1, CardClass::coin, 2);
  for (int action = 0; action < 2; ++action) BoardController::OnCardActionPerformed.Raise();
  Wait(0.1f);
  boss->currentLane->TopCard()->RemoveCard();
  BoardController::OnCardActionPerformed.Raise();
  Wait(0.1f);
  EXPECT_EQ(boss->value, 7);  // below another card it hasn't counted
}

// Several blows may finish a card one after the other, the last when it has nearly dissolved.
TEST_F(BoardTest, ACardLeavesOnce) {
  LayOut(*this, "m2 | c9");
  const Ref<Card> monster = Top(0);
  const int before = Game().defeatedMonsters;
  for (int blow = 0; blow < 2; ++blow) {
    Start(Game().boardController, monster->CoRemoveCard(true, false, false));
    Wait(1.4f);
  }
  Wait(3);
  EXPECT_EQ(Errors(), "");
  // Two blows, but one monster defeated: the second finds a card that is already leaving.
  EXPECT_EQ(Game().defeatedMonsters, before + 1);
}

// A bolt from the Crossbow takes the last card off the board after the turn was settled.
TEST_F(BoardTest, ThePlayerIsNeverLeftWithoutACard) {
  LayOut(*this, "m3? s1");
  Give({ItemName::Crossbow});
  // The m3 under the sold s1 is then the third monster to turn up, and the bolt that it draws
  // leaves the board empty. New cards have to come before the player can act again.
  Board().revealedMonsterCards = 2;
  Sell(Top(0));
  EXPECT_EQ(Errors(), "");
  EXPECT_TRUE(Game().canPlay);
  EXPECT_FALSE(Board().IsBoardEmpty());
}

// ---------------------------------------------------------------- a won deck

Held<ActiveSaveGame> SavedRun() {
  // Looked up anew at each call, as saving and losing a run change what is there; it is empty when
  // the mode has no saved run.
  return Player().GetSaveGameForMode(CurrentGame().gameMode);
}

TEST_F(BoardTest, ThreeActionsMakeATurn) {
  LayOut(*this, "c9 p2 | c9 s2 | c9 s2 | c9");
  const int before = Game().turn;
  // The potion is the first action and the two sales are the second and third. The drunk potion
  // stays in the hand until the turn ends, and then the actions are back at 3, also in the saved
  // run.
  MoveTo(Top(0), left);
  MoveTo(Top(1), box);
  EXPECT_TRUE(In(SlotType::leftHand));
  MoveTo(Top(2), box);
  EXPECT_FALSE(In(SlotType::leftHand));  // what is spent goes
  EXPECT_EQ(Board().currentCardActions, 3);
  EXPECT_EQ(Game().turn, before + 3);  // by it some items choose
  EXPECT_EQ(SavedRun()->gameState->gameSaveData->currentCardActions, 3);
}

// One in four.
TEST_F(BoardTest, SomeCratesHoldCursedGold) {
  // The two values lie on either side of 0.25. Luck is set back to 0 right after the move, so that
  // nothing later depends on them.
  for (const auto& [luck, isCursed] : {std::pair(0.24f, true), {0.26f, false}}) {
    LayOut(*this, "o1 | c9 | | / s1 - -");
    Chance::SetAlways(luck);
    Move(In(SlotType::leftHand), 0);
    Chance::SetAlways(0);
    EXPECT_EQ(Top(0)->HasSticker(StickerName::DamageOnEquip), isCursed);
    EXPECT_EQ(Top(0)->cardClass, CardClass::coin);
    // Both values of luck give the same coin: of six possible values, 0.24 and 0.26 both fall on
    // the second.
    EXPECT_EQ(Top(0)->value, 3);  // of 2 to 7
  }
}

// With its last card the deck is won, and what the backpack holds is sold, or strikes.
TEST_F(BoardTest, TheBackpackEndsWithItsDeck) {
  const struct {
    const char* board;
    int gold, health;
  } rows[] = {{"s3 | | | / - - p5", 3 + 5, 10},
              {"s3 | | | / - - p5+", 3, 10},
              {"s3 | | | / - - c5", 3, 10},
              {"s3 | | | / - - m4", 3, 6},
              {"s3 | | | / - - m9 / 5", 3, 0}};
  for (const auto& row : rows) {
    SCOPED_TRACE(row.board);
    Begin({.mode = GameMode::Mode::advanced});
    LayOut(*this, row.board);
    // Only the card's original value is raised, so a sale by that value would bring 7 and not 5,
    // and the m4 would strike for 6 and not for 4.
    In(SlotType::backpack)->cardData->value += 2;  // it was worth more when it came
    Board().deck.Clear();
    Sell(Top(0));
    // A won deck is looked at before the next one is dealt, while a death needs longer until the
    // saved run is gone.
    Wait(row.health > 0 ? 1.5f : 3.5f);  // the next deck comes soon
    EXPECT_EQ(Errors(), "");
    EXPECT_EQ(Game().gold, row.gold);
    EXPECT_EQ(Hero()->health, row.health);
    EXPECT_EQ(Game().isWin, row.health > 0);
    EXPECT_EQ(bool(SavedRun()), row.health > 0);  // a lost run never comes back
  }
}

// Without an advertisement it can't be saved.
TEST_F(BoardTest, TheChestOfALostRunIsLost) {
  bool isKept = false;
  meanwhile = [&] {
    // Watched the whole time and not only at the end, since the chest might be listed for just a
    // moment.
    isKept |= !Records().pendingChestUnlockData.IsEmpty();
  };
  LayOut(*this, "m9 | c9 | | / - - t0 / 1");
  MoveTo(Top(0), hero);
  EXPECT_TRUE(Game().heroIsDead);
  Wait(5);
  EXPECT_FALSE(isKept);
}

// ---------------------------------------------------------------- lessons

TEST_F(BoardTest, LessonsBendTheRules) {
  const auto teach = [](const Held<TutorialState>& lesson, int step) {
    // The step is set before the lesson takes over, so that it begins in the middle with the rules
    // of that step.
    lesson->step = step;
    Teach(lesson);
  };
  LayOut(*this, "m3 | m9 | | / s4 - -");
  const Held<CardTypesState> cardTypes = New<CardTypesState>();
  teach(cardTypes, 10);
  EXPECT_FALSE(Move(In(SlotType::leftHand), 1).wasSuccessful);  // the hand points at the other one
  EXPECT_TRUE(Move(In(SlotType::leftHand), 0).wasSuccessful);
  EXPECT_EQ(cardTypes->step, 11);
  // The blow has cost no action: outside a lesson the same one leaves 2 of 3.
  EXPECT_EQ(SmallBoard(), "| m9 | | / - - - / 10 $0 !3");

  LayOut(*this, "s3 | c9 | |");
  teach(New<SpellsState>(), 1);
  // The same sale is refused in one lesson and allowed in the next, and the card must still be
  // there for the second try.
  EXPECT_FALSE(Sell(Top(0)).wasSuccessful);
  teach(New<SellingState>(), 3);
  EXPECT_TRUE(Sell(Top(0)).wasSuccessful);
  EXPECT_EQ(SmallBoard(), "| c9 | | / - - - / 10 $3 !3");

  LayOut(*this, "m5 | | | c9");
  teach(New<BasicCombatState>(), 2);
  Deal(5);  // three are drawn, for the empty lanes
  EXPECT_EQ(SmallBoard(), "m5 | c7? | c7? | c9 / - - - / 10 $0 !3");

  const Held<VevozoState> last = New<VevozoState>();
  teach(last, 2);
  // Winning takes this lesson from step 2 to 3, and the run must stay over even after five
  // seconds.
  Start(GameController::Instance, Game().CoGameOver(true));
  Wait(5);
  EXPECT_EQ(last->step, 3);
  EXPECT_TRUE(IsOver());  // nothing else follows
}

// ---------------------------------------------------------------- the saved run

List<int*> CountersOfRun() {
  // Pointers into the current GameController, so that one list serves for setting and for reading.
  // They are good only as long as that controller, and the list has to be asked for again after a
  // run is resumed. Quests without a counter in the run are left out.
  GameController& game = Game();
  List<int*> counters{&game.gold, &game.totalGoldEarnedFromScoreAndChest, &game.crateCardsOpened};
  for (const auto quest : ValuesOf<DailyQuestData::DailyQuestType>())
    if (const auto ofQuest = QuestCounter::Of(quest).ofRun) counters.Add(&(game.*ofQuest));
  return counters;
}

TEST_F(BoardTest, ANewRunBeginsWithNothing) {
  // Everything gets a value that a new run must not have, so that whatever is not reset shows up.
  for (int* const number : CountersOfRun()) *number = 7;
  Game().hasUsedSpellCard = Game().hasSavedChest = Board().chestSpawned = true;
  Game().spellCardsUsed = {SpellName::Leech};
  Board().cardsSold.Add(New<CardData>(CardClass::coin, 2));
  Board().currentCardActions = 1;
  // Saved as well, so that a restart which took anything from the saved run would bring the old
  // values back.
  Game().gameSaveController->SaveGameState();
  const auto& counts = Records().gameModeTrackingData;
  const int before = counts.First()->gamesPlayedAmount;
  Start(GameController::Instance, Game().CoRestartRun());
  Wait(0.1f);
  WaitForNextDeck();
  // A restart counts as one more game played, and only as one.
  EXPECT_EQ(counts.First()->gamesPlayedAmount, before + 1);
  EXPECT_EQ(CountersOfRun().Sum([](int* number) { return *number; }), 0);
  EXPECT_FALSE(Game().hasUsedSpellCard || Game().hasSavedChest || Board().chestSpawned);
  EXPECT_TRUE(Game().spellCardsUsed.IsEmpty() && Board().cardsSold.IsEmpty());
  EXPECT_EQ(Board().currentCardActions, 3);
  EXPECT_EQ(CurrentGame().heroData->currentSpellCards.Count(), 5);
}

// Nothing of it is as in a record that nobody has filled in, and all of it comes back.
TEST_F(BoardTest, TheSavedRunForgetsNothing) {
  // Names the fields that are saved just as in a fresh record, so a field that saving forgets
  // turns up by name. The fresh record loses its braces and is split at the commas; of a piece
  // like "gold":0 that is also found in the saved text, the name between the quotes is kept.
  const auto emptyFields = [](const std::string& saved, const std::string& fresh) {
    std::string empty;
    for (const std::string& field : Split(fresh.substr(1, fresh.size() - 2), ','))
      if (saved.find(field) != std::string::npos) empty += field.substr(1, field.find(':') - 2) + " ";
    return empty;
  };
  Begin({.hero = HeroName::Imp});
  LayOut(*this, "c9 s5? c2 | m4 | | / h4 p2 c3");
  GameController& game = Game();
  BoardController& board = Board();
  // From here on everything is moved away from its default, as a field that still has it could not
  // be told from a forgotten one.
  for (int* const number : CountersOfRun()) *number = 7;
  for (int* const number : {&game.delveGoldRequirement, &board.cardsDealt, &board.revealedMonsterCards,
                            &board.chestSpawnCounter, &board.crateSpawnCounter})
    *number = 7;
  game.hasUsedSpellCard = board.chestSpawned = true;
  game.spellCardsUsed = board.discoveredSpells = {SpellName::Leech};
  for (auto* deck :
       {&board.spellDeck, &board.bossDeck, &board.chestDeck, &board.obstacleDeck, &board.cardsSold})
    deck->Add(New<CardData>(CardClass::monster, 4));
  Give({ItemName::Gloves, ItemName::Flask});
  RestItem(ItemName::Flask);
  Items().glovesUsedCount = 1;
  const Ref<Card> sword = board.lanes[0]->currentLaneCards[1];
  sword->isConsumed = sword->isAttackable = sword->hasBeenUsed = sword->hasMarkOfDeath = sword->hasAnvil =
      sword->hasBeenRevealed = true;
  sword->cardActionAmountCounter = 2;
  sword->value = 0;  // as it is spent

  const auto save = [] {
    Game().gameSaveController->SaveGameState();
    return ToJson(SavedRun()->gameState->gameSaveData);
  };
  const std::string saved = save(), luck = Game().generalSeededRandom.SaveState();
  // The fields that are known to stay at their defaults are listed here. A new field of the run
  // has to be filled in above, or it appears in this list and the test fails.
  EXPECT_EQ(emptyFields(saved, ToJson(New<GameSaveData>())),
            "vevozoBoost bossSpawned spawnChestAfterDealtCards coinDrawChanceCounter ");  // spare
  EXPECT_EQ(emptyFields(ToJson(sword->GetCardSaveData()), ToJson(New<CardSaveData>())),
            "isVisible isDraggable isDamaged isDead ");
  Resume();
  // Saving once more after Resume() has to give the same text, so whatever is written but not read
  // back, or read back wrongly, makes a difference.
  EXPECT_EQ(save(), saved);
  // The list is built again, since the pointers from before belong to the controller that the run
  // had before Resume().
  for (const int* const number : CountersOfRun()) EXPECT_EQ(*number, 7);
  // Resuming must not use up any luck, or the cards to come would differ from those of an
  // uninterrupted run.
  EXPECT_EQ(Game().generalSeededRandom.SaveState(), luck);
  EXPECT_FALSE(In(SlotType::leftHand)->isDraggable);  // a raised shield
}

TEST_F(BoardTest, ADamagedRunIsSetAside) {
  ASSERT_TRUE(SavedRun());
  // The run has to pass before it is damaged; otherwise the rows below would be refused for some
  // other reason and prove nothing.
  EXPECT_EQ(ProblemOfSavedRun(*SavedRun()), "");
  const struct {
    const char* what;
    // A plain function pointer is enough, as none of the damages captures anything.
    void (*damage)(GameSaveData& run);
    // Set for one row only: a place of 99 in a lane is accepted, while a lane index of 9 is not.
    bool isHarmless = false;
  } rows[] = {
      {"endless luck", [](auto& run) { run.seededRandom = R"({"Seed":1,"Count":2000000000})"; }},
      {"no luck", [](auto& run) { run.seededRandom = ""; }},
      {"a lane too far", [](auto& run) { run.laneData[0]->laneIndex = 9; }},
      {"a lane twice", [](auto& run) { run.laneData[0]->laneIndex = run.laneData[1]->laneIndex; }},
      {"nothing in a lane", [](auto& run) { run.laneData[0]->cardSaveDataList.Add(nullptr); }},
      {"more cards than places", [](auto& run) { run.laneData[3]->laneBlockOffset = 2; }},
      {"a place too high", [](auto& run) { run.laneData[0]->cardSaveDataList[0]->indexInLane = 99; }, true},
      {"no hero", [](auto& run) { run.playerCardData = nullptr; }},
      {"a dead hero", [](auto& run) { run.playerCardData->health = 0; }},
      {"another deck than the only one", [](auto& run) { run.currentDeckIndex = 0; }},
      {"no card actions", [](auto& run) { run.maxCardActions = 0; }},
      {"nothing in the deck", [](auto& run) { run.deck.Add(nullptr); }},
      {"thousands of cards",
       [](auto& run) {
         while (run.deck.Count() < 5000) run.deck.Add(run.deck.First());
       }},
      {"thousands of spells", [](auto& run) { run.discoveredSpells.Resize(5000); }},
      {"a boundless card", [](auto& run) { run.deck.First()->value = 2'000'000'000; }},
      {"boundless gold", [](auto& run) { run.gold = INT32_MIN; }},
  };
  for (const auto& row : rows) {
    // Each damage is done to a copy of its own, so that one can't hide behind another and the
    // saved run stays whole.
    const Held<ActiveSaveGame> run = Clone(SavedRun());
    row.damage(*run->gameState->gameSaveData);
    EXPECT_EQ(ProblemOfSavedRun(*run).empty(), row.isHarmless) << row.what;
  }
}

}  // namespace
