#include <benchmark/benchmark.h>

#include <filesystem>

#include "platform/Files.h"
#include "support/RandomPlayer.h"

// Complete runs by random moves, each a decision among all that are allowed, without a screen.
static void RandomRuns(benchmark::State& state) {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "brindlemoor-benchmark";
  Files::SetFolder(folder);  // never in the player's own
  RunFixture run;
  const List<GameMode::Mode> modes = ValuesOf<GameMode::Mode>();
  int seed = 0;
  int64_t moves = 0;
  for (auto _ : state) {
    ++seed;
    RunStart start;
    start.mode = modes[seed % modes.Count()];
    start.hero = HeroName(seed % 6);
    run.Begin(start, seed);
    RandomPlayer player(run, seed);
    player.isChecking = false;
    player.isImmortal = state.range(0);
    player.PlayRun();
    moves += player.moves;
  }
  state.counters["runs"] = benchmark::Counter(double(seed), benchmark::Counter::kIsRate);
  state.counters["moves"] = benchmark::Counter(double(moves), benchmark::Counter::kIsRate);
}
BENCHMARK(RandomRuns)->ArgName("immortal")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
