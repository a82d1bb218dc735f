#include <benchmark/benchmark.h>

#include <filesystem>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "playerdata/Player.h"
#include "support/FullPlayer.h"
#include "support/RunFixture.h"

// What every card that is moved costs the player who owns everything and keeps a run in every mode. Aim: 2
// ms. The disk's own work is done beside the game.
static void SaveOfTheFullPlayer(benchmark::State& state) {
  Files::SetFolder(std::filesystem::temp_directory_path() / "brindlemoor-benchmark");
  RunFixture run;
  OwnEverything();
  KeepARunInEveryMode(run);
  PersistentDataManager& player = Player();
  size_t bytes = 0;
  for (auto _ : state) {
    player.CreateSaveWithActiveGame(player.gameState);
    state.PauseTiming();
    bytes = player.GetSaveFileJson().size();
    Files::WaitForDisk();
    state.ResumeTiming();
  }
  state.counters["KB"] = double(bytes) / 1000;
  state.counters["runs"] = player.generalSaveData->activeSaveGames.Count();
  for (const auto& [name, record] :
       std::initializer_list<std::pair<const char*, Record*>>{{"general", player.generalSaveData.Get()},
                                                              {"unlocks", player.unlocks.Get()},
                                                              {"highscores", player.highscores.Get()},
                                                              {"gameState", player.gameState.Get()}})
    state.counters[name] = double(ToJson(*record).size()) / 1000;
}
BENCHMARK(SaveOfTheFullPlayer)->Unit(benchmark::kMillisecond);

// What the same player's save costs the start.
static void StartOfTheFullPlayer(benchmark::State& state) {
  Files::SetFolder(std::filesystem::temp_directory_path() / "brindlemoor-benchmark");
  RunFixture run;
  OwnEverything();
  KeepARunInEveryMode(run);
  Player().Save();
  for (auto _ : state) Player().Init();
}
BENCHMARK(StartOfTheFullPlayer)->Unit(benchmark::kMillisecond);
