/*
 * Times writing, cloning and reading a saved run of a hundred cards. The run, or its text, is made
 * before the loop, so that building it isn't measured.
 */
#include <benchmark/benchmark.h>

#include "gamedata/CardData.h"
#include "platform/base/Json.h"
#include "playerdata/GameSaveData.h"

// The run is saved and copied after every move: what a run with a hundred cards costs.
namespace {

Held<GameSaveData> RunOfAHundredCards() {
  const auto run = New<GameSaveData>();
  for (int i = 0; i < 100; ++i) {
    // Odd cards get an ability and those that 3 doesn't divide a sticker, so cards with both, one
    // or neither are in the mix.
    const auto card = New<CardData>(CardData::CardClass::monster, i, CardData::CardType::tier3_19);
    if (i % 2) card->cardAbility = New<CardAbility>(CardAbility::CardName::Deadlyshot, i);
    if (i % 3) card->AddSticker(New<StickerData>(StickerData::StickerName::QuickAutoMove));
    run->deck.Add(card);
  }
  return run;
}

void WriteRun(benchmark::State& state) {
  const auto run = RunOfAHundredCards();
  size_t bytes = 0;
  for (auto _ : state) bytes += ToJson(run).size();
  state.SetBytesProcessed(int64_t(bytes));
}
BENCHMARK(WriteRun);

void CloneRun(benchmark::State& state) {
  const auto run = RunOfAHundredCards();
  // Without DoNotOptimize the compiler could drop a result nobody uses.
  for (auto _ : state) benchmark::DoNotOptimize(Clone(run));
}
BENCHMARK(CloneRun);

void ReadRun(benchmark::State& state) {
  const std::string text = ToJson(RunOfAHundredCards());
  for (auto _ : state) benchmark::DoNotOptimize(FromJson<GameSaveData>(text));
  // The text is the same in each round, so its size times the rounds is what was read.
  state.SetBytesProcessed(int64_t(text.size() * size_t(state.iterations())));
}
BENCHMARK(ReadRun);

}  // namespace
