#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <filesystem>

#include "platform/base/Files.h"
#include "platform/device/Loop.h"
#include "platform/device/Window.h"
#include "platform/drawing/Renderer.h"
#include "platform/scenes/Pool.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "support/RandomPlayer.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/warning/DeathWarningController.h"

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

// The death warning is asked whenever a card is dropped. Its dearest question: a spell with dozens of dice,
// on a full table.
static void WarningBeforeAMove(benchmark::State& state) {
  Files::SetFolder(std::filesystem::temp_directory_path() / "brindlemoor-benchmark");
  RunFixture run;
  run.Begin();
  run.EmptyBoard();
  for (int lane = 0; lane < 4; ++lane)
    for (const int value : {7, 9, 8, 12}) run.Put(lane, CardClass::monster, value);
  const Ref<Card> spell = run.PutSpell(SpellName::Barrage);
  Board().currentCardActions = 1;
  Board().currentPlayerSlotDragTarget = Board().GetPlayerCardSlot(SlotType::hero);
  DeathWarningController& warning = *Game().deathWarningController;
  for (auto _ : state)
    benchmark::DoNotOptimize(warning.CalculatePlayerHealthAfterActions(warning.GetCardActionStatus(spell)));
}
BENCHMARK(WarningBeforeAMove)->Unit(benchmark::kMicrosecond);

// The real scene with all lanes full, effects at every top card and 50 coins in flight: the processor's work
// for a frame. The graphics card's is left out, as far as the processor has to stand in.
static void BusyBoard(benchmark::State& state) {
  Files::SetFolder(std::filesystem::temp_directory_path() / "brindlemoor-benchmark");
  Loop::StartOffScreen({1080, 1920});
  Create("Managers");
  Loop::Play(0.2f);
  RunStart().SetUp();
  Scenes::Load("GameScene");
  Loop::Play(12);
  for (const Ref<LaneController>& lane : Board().lanes)
    while (lane->currentLaneCards.Count() < 4) {
      const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
      card->Setup(New<CardData>(CardData::CardClass::monster, 5), false);
      lane->InsertCardToLane(card, 0, true);
    }
  glEnable(GL_RASTERIZER_DISCARD);
  int frame = 0;
  for (auto _ : state) {
    if (frame++ % 120 == 0) {
      state.PauseTiming();
      Start(GameController::Instance, Game().CoCoinCollectAnimation(Board().heroCard, 50, false));
      for (const Ref<LaneController>& lane : Board().lanes) ShowFx("DEAL_DAMAGE_FX", lane->TopCard());
      state.ResumeTiming();
    }
    Loop::Tick(1 / 60.0f);
  }
  glDisable(GL_RASTERIZER_DISCARD);
  state.counters["draw calls"] = Renderer::Get().LastFrame().drawCalls;
  state.counters["quads"] = Renderer::Get().LastFrame().quads;
  Loop::End();
  Window::Close();
}
BENCHMARK(BusyBoard)->Unit(benchmark::kMicrosecond)->Iterations(1200);
