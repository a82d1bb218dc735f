/*
 * Plays through what a player earns outside the board, with the clock set by hand, because
 * challenges, quests, the chest budget and return gifts all depend on the date. Most tests change
 * the save or the managers directly, let the managers act, wait for their coroutines, and read the
 * save again. Won challenges and finished quests end up as entries in one list of waiting chests,
 * which is opened later in its own time. The chest tests replace the manager's questions about the
 * player with lambdas, so that the odds can be checked number by number. The last test runs the
 * balancing tool.
 */
#include <gtest/gtest.h>

#include "debug/EconomySimulationController.h"
#include "platform/base/DateTime.h"
#include "platform/base/Json.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/DailyQuestManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "reveals/ReturnRewardManager.h"
#include "support/FullPlayer.h"
#include "support/PlayerFixture.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "tutorial/TutorialManager.h"

namespace {

using enum GameMode::Mode;
using Odds = ChestManager::ChestTooltipOdds;
using Phase = ChestManager::LootPhase;
using Reward = ChestManager::RewardType;
using Source = ChestManager::ChestSource;
using Quest = DailyQuestData::DailyQuestType;
using Challenge = ChallengeTypeData::ChallengeType;

// What playing earns: quests, challenges, chests and gifts.
struct RewardsTest : testing::Test, PlayerFixture {
  ChestManager& chests = *ChestManager::Instance;
  DailyQuestManager& quests = *DailyQuestManager::Instance;

  // Noon on a fixed day, so that what is generated from the date comes out the same in each run; a
  // test that needs another day sets it itself.
  RewardsTest() { DateTime::SetTestTime(DateTime::Of(2026, 3, 5, 12)); }
  // The assignment replaces the list of heroes, so Froggo is the only one left, whatever was owned
  // before.
  void OwnCollectionAndFroggo() {
    OwnCollection();
    unlocks->unlockedHeroes = {HeroName::Froggo};
  }
  // A reference into the save, so tests can clear or replace the real list through it.
  List<Held<PendingChestUnlockData>>& Waiting() { return player.generalSaveData->pendingChestUnlockData; }
};

// ---------------------------------------------------------------- challenges

TEST_F(RewardsTest, TwoChallengesADayForEverybody) {
  ChallengesManager& challenges = *ChallengesManager::Instance;
  for (const int year : {2024, 2025, 2026}) {
    SCOPED_TRACE(year);
    challenges.Generate(DateTime::Of(year, 7, 1));
    const List<ChallengeTypeData>& all = challenges.challengeTypes;
    ASSERT_EQ(all.Count(), year == 2024 ? 732 : 730);
    // Entries 0 and 1 are day 1, entries 2 and 3 day 2, and so on, which makes 732 in a leap year.
    // The inner loop starts at the first entry of the day before: for i = 5 it compares with 2, 3
    // and 4. So a type may not come twice in a day, nor on two days running. On day 1 it starts at
    // -2, hence the guard.
    for (int i = 0; i < all.Count(); ++i) {
      EXPECT_EQ(all[i].dayOfYear, i / 2 + 1);
      for (int before = i / 2 * 2 - 2; before < i; ++before)
        if (before >= 0) EXPECT_NE(all[i].challengeType, all[before].challengeType) << i;
    }
  }
  using enum Challenge;
  // The list still holds 2026, the last year of the loop; these are its first four days.
  EXPECT_EQ(
      challenges.challengeTypes.Slice(0, 8).Select([](const auto& entry) { return entry.challengeType; }),
      (List{BossRush, BareBones, Shapeshifter, DeathsDeal, GreedGauntlet, BossRush, Shapeshifter,
            DeathsDeal}));
}

TEST_F(RewardsTest, ThePlayersOwnChallenge) {
  OwnCollectionAndFroggo();
  ChallengesManager& challenges = *ChallengesManager::Instance;
  // Day 64 of 2026 is 5 March, the day that the fixture sets.
  const Held<ChallengeData> bosses = challenges.CreateNewChallenge(Challenge::BossRush, 64);
  EXPECT_EQ(bosses->heroCardNames.Count(), 5);
  EXPECT_EQ(bosses->heroCardNames[0], SpellName::Blades);
  EXPECT_EQ(bosses->heroItemNames.Count(), 5);
  EXPECT_EQ(bosses->bossTypes.Count(), 5);
  for (const BossType boss : bosses->bossTypes) {
    // A count of 1 for each boss means that none comes twice.
    EXPECT_EQ(bosses->bossTypes.CountOf([&](BossType other) { return other == boss; }), 1);
    EXPECT_TRUE(boss < BossType::barkeeper1 || boss > BossType::barkeeper4);
  }
  const Held<ChallengeData> shapes = challenges.CreateNewChallenge(Challenge::Shapeshifter, 64);
  EXPECT_EQ(shapes->HeroName, HeroName::Knight);
  EXPECT_EQ(shapes->heroCardNames, (List{SpellName::Shapeshift}));
  EXPECT_TRUE(shapes->heroItemNames.IsEmpty());

  // The new challenge takes the place of the old one in the save, but at the end of the list. A
  // mode made from the old one then points to nothing and counts as missing, while an empty mode
  // does not.
  const Held<ChallengeData> again = challenges.RerollChallenge(bosses);
  EXPECT_EQ(player.generalSaveData->challenges, (List{shapes, again}));
  EXPECT_EQ(ChallengesManager::ChallengeOf(*ChallengesManager::ModeOf(*again)), again);
  EXPECT_TRUE(ChallengesManager::IsMissing(*ChallengesManager::ModeOf(*bosses)));
  EXPECT_FALSE(ChallengesManager::IsMissing({}));
}

// Won at night, and not claimed. Then he flies west, and it is yesterday again.
TEST_F(RewardsTest, AWonChallengeGivesItsChestsOnceAlsoAfterItsDay) {
  ChallengesManager& challenges = *ChallengesManager::Instance;
  // The manager keeps a date of its own, so both must move together. One day after 31 December is
  // day 1 of the next year: day numbers alone would make it look earlier than day 365.
  const auto goTo = [&](int daysLater) {
    DateTime::SetTestTime(DateTime::Of(2026, 12, 31, 12).AddDays(daysLater));
    challenges.currentDate = DateTime::Now();
  };
  goTo(0);
  const Held<ChallengeData> won =
      challenges.CreateNewChallenge(Challenge::BossRush, challenges.currentDate.DayOfYear());
  // One entry for each of the five bosses; with all of them completed the challenge is won.
  won->challengeProgressData.Resize(5);
  for (Held<ChallengeProgressData>& game : won->challengeProgressData) {
    game = New<ChallengeProgressData>();
    game->isCompleted = true;
  }
  Waiting().Clear();
  // On the day itself nothing is paid out, on the next day three chests come. Going back and
  // forward again must leave it at three, although the challenge is then once more the one of
  // today.
  for (const auto& [daysLater, chests] :
       {std::pair(0, 0), std::pair(1, 3), std::pair(0, 3), std::pair(1, 3)}) {
    goTo(daysLater);
    challenges.EndOldChallenges();
    EXPECT_EQ(Waiting().Count(), chests);
    EXPECT_EQ(challenges.TodaysChallenge(Challenge::BossRush), daysLater == 0 ? won : nullptr);
  }
  EXPECT_TRUE(Waiting().First()->shouldBeBoosted);  // he has lost no game
  EXPECT_TRUE(Waiting().All(
      [](const auto& chest) { return chest->shouldBeBoosted || chest->shouldRewardAtLeast250Gold; }));
}

TEST_F(RewardsTest, ANewYearHasNewChallenges) {
  ChallengesManager& challenges = *ChallengesManager::Instance;
  const auto ask = [&] {
    List<ChallengeTypeData> today;
    // The coroutine hands over its result through a callback that writes to a local variable, so
    // the wait has to come before the list is read, and before the lambda returns.
    Start(&challenges, challenges.CoGetTodaysChallengeTypes([&](const auto& types) { today = types; }));
    Wait(5);
    return today.Select([](const ChallengeTypeData& entry) { return entry.challengeType; });
  };
  DateTime::SetTestTime(DateTime::Of(2025, 12, 31, 12));
  EXPECT_EQ(ask().Count(), 2);
  DateTime::SetTestTime(DateTime::Of(2026, 1, 1, 12));
  // The same pair that opens the list for 2026; types kept from the day before would belong to the
  // old year.
  EXPECT_EQ(ask(), (List{Challenge::BossRush, Challenge::BareBones}));
}

TEST_F(RewardsTest, AChallengesRunGoesOnOnlyWithItsChallenge) {
  Begin({.variant = GameMode::ModeVariant::challengeGreedGauntlet});
  const Held<ChallengeData> played = ChallengesManager::Instance->currentChallengeData;
  ChallengesManager::Instance->currentChallengeData = nullptr;  // as after a new start of the app
  Resume();
  EXPECT_EQ(ChallengesManager::Instance->currentChallengeData, played);
  // The run itself is still saved, but without its challenge it can no longer be resumed.
  player.generalSaveData->challenges.Clear();
  EXPECT_FALSE(player.IsSaveGameCompatible(CurrentGame().gameMode));
  EXPECT_FALSE(player.HasSaveGameForMode(CurrentGame().gameMode));
}

// ---------------------------------------------------------------- quests

TEST_F(RewardsTest, TheDayDecidesWhichQuestsThereAre) {
  OwnCollectionAndFroggo();
  quests.UpdateQuests();
  Wait(1);
  EXPECT_FALSE(player.generalSaveData->dailyQuests);  // they must be unlocked first
  unlocks->dailyQuestsUnlocked = true;
  quests.UpdateQuests();
  Wait(1);
  // A reference to the list in the save, so the reroll below shows up in it at once.
  const auto& today = *player.generalSaveData->dailyQuests;
  ASSERT_EQ(today.Count(), 3);
  EXPECT_EQ(today[0]->dailyQuestType, Quest::healHealthAmount);
  EXPECT_EQ(today[0]->heroNames, (List{HeroName::Asassin, HeroName::Ranger}));
  EXPECT_EQ(today[0]->gameModes, (List{expert, standardConstructed}));
  EXPECT_EQ(today[0]->healthAmountNeeded, 150);
  EXPECT_EQ(today[1]->gameMode, classicConstructed);
  EXPECT_TRUE(today[1]->heroNames.IsEmpty());
  EXPECT_EQ(today[2]->dailyQuestType, Quest::winGameAtDifficulty);
  EXPECT_EQ(today[2]->heroNames, (List{HeroName::Captain, HeroName::Dwarf}));
  EXPECT_EQ(today[2]->gameModes, (List{expert, standardDraft}));
  EXPECT_TRUE(today[2]->requiredDifficulty >= 3 && today[2]->requiredDifficulty <= 5);

  // The new quest keeps the place of the old one, and its type must differ from all three that
  // were there, the replaced one included.
  const Held<DailyQuestData> other = quests.RerollQuest(today[1]);
  EXPECT_EQ(today[1], other);
  EXPECT_FALSE((List{Quest::healHealthAmount, Quest::winGame, Quest::winGameAtDifficulty})
                   .Contains(other->dailyQuestType));
  EXPECT_TRUE(other->heroNames.Contains(HeroName::Froggo));  // the only one that the player has

  // A second update on the same day must keep the rerolled quest; only a new date brings new ones.
  quests.UpdateQuests();  // later on the same day
  Wait(1);
  EXPECT_EQ((*player.generalSaveData->dailyQuests)[1], other);
  DateTime::SetTestTime(DateTime::Of(2026, 3, 6));
  quests.UpdateQuests();
  Wait(1);
  EXPECT_EQ((*player.generalSaveData->dailyQuests)[0]->dailyQuestType, Quest::winGameAtDifficulty);
}

TEST_F(RewardsTest, WonRunsCountTowardsTheQuests) {
  OwnCollectionAndFroggo();
  unlocks->dailyQuestsUnlocked = true;
  Begin();
  Game().damageDealt = 100;
  // The pointer to member picks the field that holds the goal for this type of quest. Both
  // gameMode and gameModes are filled, because the types differ in which they use: a win in
  // advanced counts for damage and for difficulty, but not for the plain win quest, whose gameMode
  // is classicDraft.
  const auto quest = [](Quest type, GameMode::Mode mode, int DailyQuestData::*needed, int goal) {
    const Held<DailyQuestData> made = New<DailyQuestData>();
    made->dailyQuestType = type;
    made->gameMode = mode;
    made->gameModes = {mode, advanced};
    made->heroNames = {HeroName::Froggo, HeroName::Imp};
    made->requiredDifficulty = 3;
    (*made).*needed = goal;
    return made;
  };
  const auto damage = quest(Quest::dealDamageAmount, standard, &DailyQuestData::damageAmountNeeded, 150);
  const auto win = quest(Quest::winGame, classicDraft, &DailyQuestData::winAmountNeeded, 1);
  const auto hard =
      quest(Quest::winGameAtDifficulty, standard, &DailyQuestData::winGamesAtDifficultyNeeded, 3);
  player.generalSaveData->dailyQuests = List{damage, win, hard};
  // Called only for its effect: the list compared below must hold nothing from before these wins.
  Banners();
  struct Step {
    HeroName hero;
    GameMode::Mode mode;
    int difficulty;
    int damage, wins, hardWins;
  };
  // The last three numbers are running totals after each win. The first row has a wrong hero, the
  // second a wrong mode. The third deals 100 damage but is below difficulty 3; the fourth adds
  // another 100, which stops at the goal of 150. In classicDraft the Dwarf counts although he is
  // not in the list of heroes. The last row repeats the one before and changes nothing, since all
  // goals are reached.
  const Step steps[] = {
      {HeroName::Dwarf, standard, 5, 0, 0, 0},     {HeroName::Imp, expert, 5, 0, 0, 0},
      {HeroName::Imp, standard, 2, 100, 0, 0},     {HeroName::Imp, advanced, 3, 150, 0, 1},
      {HeroName::Imp, standard, 3, 150, 0, 2},     {HeroName::Dwarf, classicDraft, 0, 150, 1, 2},
      {HeroName::Froggo, standard, 10, 150, 1, 3}, {HeroName::Froggo, standard, 10, 150, 1, 3},
  };
  for (const Step& step : steps) {
    SCOPED_TRACE(&step - steps);
    quests.ReportGameWon(50, step.hero, New<GameMode>(step.mode, GameMode::ModeVariant::normal),
                         step.difficulty, Game());
    EXPECT_EQ(damage->currentDamageAmount, step.damage);
    EXPECT_EQ(win->currentWinAmount, step.wins);
    EXPECT_EQ(hard->currentWinGamesAtDifficulty, step.hardWins);
  }
  EXPECT_EQ(player.generalSaveData->dailyQuestsCompleted, 3);
  EXPECT_TRUE(Has(AchievementName::achievement9));
  // One banner for each quest that moved: one in the third row, two in the fourth, and one each in
  // the fifth, sixth and seventh, which makes six. The last row adds none.
  EXPECT_EQ(Banners(),
            (List{Banner::dailyQuestProgress, Banner::dailyQuestProgress, Banner::dailyQuestProgress,
                  Banner::dailyQuestProgress, Banner::dailyQuestProgress, Banner::dailyQuestProgress,
                  Banner::achievementCompleted}));
  // Their chests wait for the banners, and each type of quest has its own.
  ASSERT_EQ(Waiting().Count(), 3);
  EXPECT_TRUE(Waiting().All([](const auto& chest) { return chest->awaitingNotification; }));
  // The chests stand in the order in which the quests were finished: damage first, then the win.
  EXPECT_EQ(Waiting()[0]->chestCardData->cardType, CardType::chest2);
  EXPECT_EQ(Waiting()[1]->chestCardData->cardType, CardType::chest6);
  // Time alone must not open a chest that still awaits its banner.
  Wait(3);
  EXPECT_EQ(Waiting().Count(), 3);

  const auto gold =
      quest(Quest::collectGoldAmount, standard, &DailyQuestData::goldCollectedAmountNeeded, 350);
  const auto winWithHero = quest(Quest::winGame, standard, &DailyQuestData::winAmountNeeded, 3);
  player.generalSaveData->dailyQuests = List{gold, winWithHero};
  // In standard a plain win does need the right hero, unlike in classicDraft above. The 50 passed
  // as the first argument is the gold that is counted.
  for (const auto& [hero, wins] : {std::pair(HeroName::Dwarf, 0), std::pair(HeroName::Imp, 1)}) {
    quests.ReportGameWon(50, hero, New<GameMode>(standard, GameMode::ModeVariant::normal), 1, Game());
    EXPECT_EQ(gold->currentgoldCollectedAmount, wins * 50);
    EXPECT_EQ(winWithHero->currentWinAmount, wins);
  }
}

// ---------------------------------------------------------------- chests

TEST_F(RewardsTest, WhenARunDropsAChest) {
  Begin();
  int games = 0;
  float earned = 0;
  // The lambdas read the local variables, so each case only has to set these.
  chests.GetGamesPlayed = [&] { return games; };
  chests.GetEarnedUnlockedPercent = [&] { return earned; };
  struct Case {
    int misses, games;
    float earned, spent, chance;
  };
  // The chance starts at 0.1875 and grows by 0.1 with each miss: 4 misses give 0.5875, and 5 would
  // give 0.6875 but stop at 0.65. From 15 games on, or with 0.25 earned, it is 0.15 plus 0.08 for
  // each miss, so 6 misses give 0.63. When 5 has been spent on the day, 0.65 shrinks to 15 percent
  // of itself, 0.0975.
  const Case cases[] = {
      {0, 0, 0, 0, 0.1875f},   {4, 14, 0, 0, 0.5875f},   {5, 14, 0, 0, 0.65f},      {0, 15, 0, 0, 0.15f},
      {3, 0, 0.25f, 0, 0.39f}, {6, 15, 0, 0, 0.63f},     {20, 15, 0, 0, 0.65f},     {7, 15, 0, 4.5f, 0.65f},
      {7, 15, 0, 5, 0.0975f},  {0, 40, 0, 4.6f, 0.049f}, {0, 40, 0, 4.75f, 0.023f},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(&one - cases);
    chests.runGamesSinceLastChest = one.misses;
    games = one.games;
    earned = one.earned;
    chests.dailyValueSpent = one.spent;
    std::string reason;
    const bool hasChest = chests.TrySpawnRunChest(reason, 0.3f);
    EXPECT_EQ(chests.runGamesSinceLastChest, hasChest ? 0 : one.misses + 1);
    // The chance is the last word of the reason. The tolerance leaves room for a number printed
    // with three decimals, where 0.1875 is off by 0.0005.
    EXPECT_NEAR(std::stof(reason.substr(reason.rfind(' '))), one.chance, 0.00051f) << reason;
  }
  // Whatever is saved meanwhile: the chance changes with the run that it was drawn in.
  chests.BookRunChest();
  chests.runGamesSinceLastChest = 3;
  std::string reason;
  chests.TrySpawnRunChest(reason, 0.3f);
  // After the draw the live counter is 0 or 4, but the captured state still says 3 until the run
  // is saved. Since neither outcome is 3, the last check holds whether a chest came or not.
  EXPECT_EQ(chests.CaptureState()->runGamesSinceLastChest, 3);
  Game().gameSaveController->SaveGameState();
  EXPECT_EQ(player.generalSaveData->chestManagerState->runGamesSinceLastChest, chests.runGamesSinceLastChest);
  EXPECT_NE(chests.runGamesSinceLastChest, 3);

  CurrentGame().gameMode = New<GameMode>(standard, GameMode::ModeVariant::daily);
  EXPECT_FALSE(chests.TrySpawnRunChest(reason, 0.3f));
  EXPECT_EQ(reason, "Game mode is NOT normal, chest spawns disabled...");

  // The day's budget begins anew at midnight UTC, and a saved state of another day too.
  chests.dailyValueSpent = 3;
  const Held<ChestManager::ChestManagerState> saved = chests.CaptureState();
  // A count below zero in a save is brought back to 0.
  saved->runGamesSinceLastChest = -4;
  chests.RestoreState(saved);
  EXPECT_EQ(chests.dailyValueSpent, 3);
  EXPECT_EQ(chests.runGamesSinceLastChest, 0);
  DateTime::SetTestTime(DateTime::Of(2026, 3, 6));
  chests.RestoreState(saved);
  EXPECT_EQ(chests.dailyValueSpent, 0);

  // Another save, from the cloud, brings its own state.
  chests.runGamesSinceLastChest = 5;
  // Called for what it stores in the save: Init then brings back 5 and drops the 9.
  chests.CaptureState();
  chests.runGamesSinceLastChest = 9;
  player.Init();
  EXPECT_EQ(chests.runGamesSinceLastChest, 5);
}

TEST_F(RewardsTest, WhatAChestGives) {
  int games = 0, pending = 0;
  bool hasMore = false;
  chests.GetGamesPlayed = [&] { return games; };
  chests.GetEarnedUnlockedPercent = [] { return 0.0f; };
  chests.GetCardSetsPendingFreeCount = [&] { return pending; };
  chests.HasAnyUnownedVariant = chests.HasAnyUnownedSkin = [&] { return hasMore; };
  struct Case {
    int games, ownedSpells, pending;
    float spent;
    bool hasMore;
    Odds odds;
    List<int> rounded;
  };
  // Where a kind cannot be won, the others share its part in proportion. Without card art, 55, 10
  // and 20 are divided by their sum of 85, which gives 64.706, 11.765 and 23.529.
  const Case cases[] = {
      {0, 0, 0, 0, false, {94.444f, 5.556f}, {94, 6, 0, 0}},
      {15, 100, 0, 0, true, {55, 10, 20, 15}, {55, 10, 20, 15}},
      {15, 0, 0, 0, true, {64.706f, 11.765f, 23.529f}, {65, 12, 23, 0}},  // card art needs a collection
      {40, 100, 0, 5, true, {64.748f, 7.554f, 17.626f, 10.072f}, {65, 7, 18, 10}},
      {15, 100, 20, 0, true, {46.561f, 10.582f, 24.074f, 18.783f}, {46, 11, 24, 19}},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(&one - cases);
    games = one.games;
    pending = one.pending;
    hasMore = one.hasMore;
    // Cleared first, because a row with fewer spells can follow one with 100.
    unlocks->unlockedSpellCards.Clear();
    OwnSpells(one.ownedSpells);
    chests.dailyValueSpent = one.spent;
    Odds odds =
        chests.GetChestTooltipOdds(Source::RunRandom, ChestManager::TooltipOddsMode::EffectiveRightNow);
    for (const auto value : {&Odds::gold, &Odds::treasure, &Odds::variant, &Odds::skin})
      EXPECT_NEAR(odds.*value, one.odds.*value, 0.001f);
    // All are rounded down, and the missing points go to the largest fractions. In the last row
    // 46, 10, 24 and 18 make 98, so .783 and .582 are raised, while .561 is not.
    ChestManager::RoundOddsToSum100(odds, 0);
    EXPECT_EQ((List{int(odds.gold), int(odds.treasure), int(odds.variant), int(odds.skin)}), one.rounded);

    // What is drawn follows the odds that the player is told.
    const float budget = one.spent;
    List<int> drawn{0, 0, 0, 0};
    constexpr int draws = 3000;
    for (int i = 0; i < draws; ++i) {
      // Opening a chest uses up budget, which would shift the odds from one draw to the next.
      chests.dailyValueSpent = budget;
      const ChestManager::ChestOpenResult loot = chests.OpenChest(Source::RunRandom);
      ++drawn[int(loot.rewardType)];
      EXPECT_EQ(loot.treasure, loot.rewardType == Reward::Treasure ? 1 : 0);
      EXPECT_TRUE(loot.gold % 5 == 0 && loot.gold <= 350 &&
                  (loot.gold >= 50) == (loot.rewardType == Reward::Gold));
    }
    // With 3000 draws a share near 55 percent strays by about 0.9 points, so 4 leaves ample room
    // for chance.
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(float(drawn[i]) * 100 / draws, float(one.rounded[i]), 4);
  }
  chests.dailyValueSpent = 0;
  chests.OpenChest(Source::Purchase);
  chests.OpenChest(Source::DailyQuest);
  EXPECT_FLOAT_EQ(chests.dailyValueSpent, 0.81f);

  Odds thirds{100 / 3.0f, 100 / 3.0f, 100 / 3.0f};
  // With one decimal, three times 33.3 makes 99.9, and the missing 0.1 goes to gold.
  ChestManager::RoundOddsToSum100(thirds, 1);
  EXPECT_FLOAT_EQ(thirds.gold, 33.4f);
  EXPECT_NEAR(thirds.Total(), 100, 0.001f);
}

TEST_F(RewardsTest, WaitingChestsAreOpenedOneAfterTheOther) {
  Begin();
  const int goldBefore = unlocks->pouchState->currentFill;
  const auto chest = [](Source source, bool isBought, bool hasMuchGold, bool awaitsBanner) {
    return New<PendingChestUnlockData>(New<CardData>(CardClass::chest, 0, CardType::chest3), source, isBought,
                                       false, false, hasMuchGold, awaitsBanner);
  };
  const auto ofQuest = chest(Source::DailyQuest, true, false, true);
  // The first chest waits for its banner and the second is an empty entry. Neither may hold up the
  // two behind them, and the empty one must vanish. What then remains in the list does not count
  // as showing chests.
  Waiting() = {ofQuest, New<PendingChestUnlockData>(), chest(Source::Purchase, true, true, false),
               chest(Source::RunRandom, false, false, false)};
  EXPECT_TRUE(ChestManager::IsShowingChests());
  Wait(5);
  EXPECT_EQ(Waiting(), (List{ofQuest}));
  EXPECT_FALSE(ChestManager::IsShowingChests());
  const int won = unlocks->pouchState->currentFill - goldBefore;
  EXPECT_TRUE(won >= 250 || player.generalSaveData->treasure > 0);
  // The run's own total may leave out gold from a chest, but it cannot exceed what reached the
  // pouch.
  EXPECT_LE(Game().totalGoldEarnedFromScoreAndChest, won);
}

// ---------------------------------------------------------------- gifts

TEST_F(RewardsTest, GiftsForWhoComesBack) {
  ReturnRewardManager& gifts = *ReturnRewardManager::Instance;
  GeneralSaveData& save = *player.generalSaveData;
  Begin();  // chests open in any scene
  struct Launch {
    int hoursLater, step;
    int spells, items, chests;  // in all
  };
  // The hours add up from row to row, while the last three numbers are totals. The second gift is
  // not there 5 hours after the first, but it is after 6. When the clock jumps back by 9000 hours
  // nothing is given, and the wait begins anew from there: 23 hours are too few, 24 bring the
  // fourth step. After that even 99 hours bring nothing.
  const Launch launches[] = {
      {0, 0, 0, 0, 0},  // the first start after the lessons
      {0, 1, 1, 0, 0},  {5, 1, 1, 0, 0},  {1, 2, 1, 1, 0},
      {11, 2, 1, 1, 0}, {72, 3, 1, 1, 1}, {-9000, 3, 1, 1, 1},  // the clock was wrong, and is put right
      {23, 3, 1, 1, 1}, {1, 4, 1, 1, 2},  {99, 4, 1, 1, 2},
  };
  // Before the tutorial's introduction has been shown, a launch must leave the save as it is.
  gifts.HandleReturnRewardsOnLaunch();
  EXPECT_FALSE(save.hasPlayedBefore);
  save.hasShownTutorialIntroduction = true;
  const int progressBefore = Progress();
  DateTime now = DateTime::Of(2026, 3, 5, 12);
  for (const Launch& launch : launches) {
    SCOPED_TRACE(&launch - launches);
    now = now.AddSeconds(launch.hoursLater * 3600 + 10);  // the hint takes a moment
    DateTime::SetTestTime(now);
    gifts.HandleReturnRewardsOnLaunch();
    Wait(2);
    // A hint that is up is taken away, and three more seconds pass before the gifts are counted.
    if (const auto& hint = TutorialManager::Instance->currentTutorialBubble) hint->Remove();
    Wait(3);
    EXPECT_EQ(save.returnStep, launch.step);
    EXPECT_EQ(unlocks->GetAllPurchasedSpellCardNames().Count(), launch.spells);
    EXPECT_EQ(unlocks->GetAllPurchasedItems().Count(), launch.items);
    EXPECT_GE(Progress() - progressBefore, launch.spells + launch.items + launch.chests);
  }
  // The chest of the third step gave a variant of the player's only spell.
  EXPECT_GE(player.GetUnlockedVariantsForCard(unlocks->GetAllPurchasedSpellCardNames()[0]).Count(), 2);
  const DateTime saved = ReturnRewardManager::ReadDateTime(save.lastReturnDateTimeString);
  // The last launch gave nothing, so the saved time is that of an earlier one, a little over 99
  // hours ago and thus within five days.
  EXPECT_TRUE(saved < now && saved > now.AddDays(-5));
  EXPECT_EQ(ReturnRewardManager::ReadDateTime("yesterday"), DateTime());
}

// ---------------------------------------------------------------- the tool for balancing

TEST_F(RewardsTest, TheSimulationOfTheEconomyAlwaysEnds) {
  const Held<EconomySimulationController> tool = New<EconomySimulationController>();
  tool->Simulate();  // nobody plays
  EXPECT_TRUE(tool->daysToComplete.IsEmpty());
  tool->simulations = 3;
  for (const int items : {50, 49, 7}) {  // the fourth item brings another one, which may be one too many
    tool->itemCollectionMax = items;
    tool->Simulate();
    // Three after each call, not three more: Simulate starts its list afresh.
    EXPECT_EQ(tool->daysToComplete.Count(), 3);
  }

  // Where there is nothing better to win, a chest gives gold, also when its turn has come.
  for (const Held<CustomCardSetData>& set : unlocks->customCardSets) set->isCompleted = true;
  const Held<ChestSpawnData> chest = New<ChestSpawnData>();
  // High chances for other rewards must not matter when all sets are complete. The counter runs
  // from 1 to 9 and returns to 0 at the tenth chest, which gives gold as well.
  chest->rewardTypeDropChance = {1, 0, 100, 100, 100, 100, 100};
  for (int opened = 1; opened <= 10; ++opened) {
    EXPECT_EQ(chest->OpenChest(), ChestSpawnData::ChestSpawnRewardType::gold);
    EXPECT_EQ(chest->pityCounter, opened % 10);
  }
}

}  // namespace
