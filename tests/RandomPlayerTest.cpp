/*
 * Plays whole runs by random moves to see that they end without breaking, and that a run left in
 * the middle is the same when resumed. Chance, clock and player hang on the seed, so a start and a
 * seed are enough to repeat a run. The big test exists once for each mode: every instance counts
 * through all modes and variants but plays only its own. The fixture adds up ends and moves for
 * the line printed last.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <map>
#include <sstream>

#include "platform/base/DateTime.h"
#include "platform/base/Enum.h"
#include "platform/base/Json.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/Player.h"
#include "support/RandomPlayer.h"
#include "support/Wanted.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"

// Whole runs in every mode and variant, by random moves. A failure names its run: play it again with
// RUN="mode variant hero boss seed". SEEDS and FROM: how many rounds through all of them, and from where.
namespace {

using End = RandomPlayer::End;

struct RandomPlayerTest : testing::Test {
  // The order must stay the one in which RUN is read below, or the name in a failure can't be
  // pasted back.
  static std::string NameOfRun(const RunStart& run, int seed) {
    return NameOf(run.mode) + " " + NameOf(run.variant) + " " + NameOf(run.hero) + " " + NameOf(run.boss) +
           " " + std::to_string(seed);
  }

  // Each with a player, a clock and chance of its own, on some day of this century: it can always be played
  // again alone.
  void Play(const RunStart& start, int seed) {
    // 25,000 days are about 68 years, so the latest day lies in 2095.
    DateTime::SetTestTime(DateTime::Of(2027, 1, 1).AddDays(seed % 25'000));
    RunFixture run(seed);
    Player().highscores->GetAscensionHighscoreForHero(start.hero)->current = 1 + seed % 10;
    run.Begin(start, seed);
    RandomPlayer player(run, seed);
    // Even seeds can't die, and seeds that 3 divides don't have anything they like. Six seeds in a
    // row thus meet all four combinations.
    player.isImmortal = seed % 2 == 0;
    player.hasAnything = seed % 3 != 0;
    std::string problem = run.Errors();
    // Errors that are there before the first move count as a broken run, and it isn't played.
    const End end = problem.empty() ? player.PlayRun() : End::Broken;
    ++ends[end];
    moves += player.moves;
    lastMoves = player.log;
    if (end == End::Broken)
      ADD_FAILURE() << "RUN=\"" << NameOfRun(start, seed) << "\"\n"
                    << player.log << problem << player.Problem();
  }

  // The save of the current mode as text, or empty text when there is none.
  static std::string SavedRun() {
    const PersistentDataManager& player = Player();
    const Held<ActiveSaveGame> run = player.GetSaveGameForMode(player.gameState->gameMode);
    return run ? ToJson(run->gameState->gameSaveData) : "";
  }

  static std::string FirstDifference(const std::string& a, const std::string& b) {
    // Stops at the end of the shorter text, so when one is the beginning of the other, its length
    // is the place. The start of the excerpt then never lies beyond either text, and substr can't
    // throw.
    const size_t at = size_t(std::mismatch(a.begin(), a.end(), b.begin(), b.end()).first - a.begin());
    if (a == b) return "";
    // Shows 300 characters before the difference and 100 from it on: for a difference at 1000,
    // those from 700 to 1099.
    const size_t from = at < 300 ? 0 : at - 300;
    return a.substr(from, 400) + "\nbecame\n" + b.substr(from, 400);
  }

  std::map<End, int> ends;
  int moves = 0;
  std::string lastMoves;
};

// A test for each mode, so that they can run beside each other.
struct RandomPlayerInEachMode : RandomPlayerTest, testing::WithParamInterface<GameMode::Mode> {};

TEST_P(RandomPlayerInEachMode, EveryRunHoldsTogetherAndEnds) {
  if (const char* named = std::getenv("RUN")) {
    RunStart start;
    std::string mode, variant, hero, boss;
    int seed = 0;
    std::istringstream(named) >> mode >> variant >> hero >> boss >> seed;
    ASSERT_TRUE(ParseEnum(mode, start.mode) && ParseEnum(variant, start.variant) &&
                ParseEnum(hero, start.hero) && ParseEnum(boss, start.boss));
    // Instances for the other modes pass without playing.
    if (start.mode == GetParam()) Play(start, seed);
    return;
  }
  const int seeds = Wanted("SEEDS", 3);
  // ONLY narrows the heroes down to the one it names.
  const List<HeroName> heroes = ValuesOf<HeroName>().Where([](HeroName hero) {
    return hero != HeroName::Knight && (!std::getenv("ONLY") || NameOf(hero) == std::getenv("ONLY"));
  });
  const List<BossType> bosses = ValuesOf<BossType>();
  int count = 0, runs = 0;
  const int first = Wanted("FROM", 1);
  for (int seed = first; seed < first + seeds; ++seed)
    for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>())
      for (const GameMode::ModeVariant variant : ValuesOf<GameMode::ModeVariant>()) {
        // Counted before the other modes are skipped, so that hero, boss and seed of a run don't
        // depend on which instance plays it.
        ++count;
        if (mode != GetParam()) continue;
        ++runs;
        RunStart start;
        start.mode = mode;
        start.variant = variant;
        start.hero = heroes[(count + seed) % heroes.Count()];
        start.boss = bosses[count % bosses.Count()];
        // For seed 1 and the first combination this is 1001.
        Play(start, seed * 1000 + count);
        // Each instance plays its first run twice; a differing log means that something besides
        // the seed has a say.
        if (runs == 1) {
          const std::string first = lastMoves;
          Play(start, seed * 1000 + count);
          EXPECT_EQ(lastMoves, first) << "a failure couldn't be played again alone";
        }
        if (testing::Test::HasFailure()) return;
      }
  std::printf("%d runs, %d moves: %d won, %d lost, %d stuck\n", runs, moves, ends[End::Won], ends[End::Lost],
              ends[End::Stuck]);
  EXPECT_GT(ends[End::Won] + ends[End::Lost], ends[End::Stuck]);
}

INSTANTIATE_TEST_SUITE_P(Run, RandomPlayerInEachMode, testing::ValuesIn(ValuesOf<GameMode::Mode>()),
                         [](const auto& info) { return NameOf(info.param); });

// Left in the middle of a turn, a run goes on as it was.
TEST_F(RandomPlayerTest, ARunThatIsLeftGoesOnAsItWas) {
  const List<GameMode::Mode> modes = ValuesOf<GameMode::Mode>();
  for (int seed = 1; seed <= 40 && !testing::Test::HasFailure(); ++seed) {
    RunStart start;
    start.mode = modes[seed % modes.Count()];
    start.hero = HeroName(seed % 6);
    RunFixture run(seed);
    run.Begin(start, seed);
    RandomPlayer player(run, seed);
    player.TakeAnything();
    // Puts what TakeAnything gave into the save before the first move.
    Game().gameSaveController->SaveGameState();
    // The seed is also the number of moves, so runs are left after 1 to 40 of them. One that ended
    // earlier has nothing to resume and is skipped.
    for (int move = 0; move < seed && !run.IsOver(); ++move) player.PlayMove();
    if (run.IsOver()) continue;
    const std::string before = DescribeBoard(), saved = SavedRun();
    run.Resume();
    Game().gameSaveController->SaveGameState();
    EXPECT_EQ(DescribeBoard(), before) << NameOfRun(start, seed) << "\n" << player.log;
    // Finds what the board's description doesn't tell: saving the resumed run must give the same
    // text.
    EXPECT_EQ(FirstDifference(saved, SavedRun()), "") << NameOfRun(start, seed) << "\n" << player.log;
    EXPECT_NE(player.PlayRun(1), End::Broken) << player.log << player.Problem();
  }
}

}  // namespace
