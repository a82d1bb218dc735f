#include <benchmark/benchmark.h>

#include <vector>

#include "platform/sound/Mixer.h"
#include "platform/sound/SoundBank.h"

// A hundredth of a second of twenty sounds at once: 100 us would be one percent of a core.
static void MixTwentySounds(benchmark::State& state) {
  Mixer mixer;
  for (int i = 0; i < 20; ++i) mixer.Play(*SoundBank::Find("event:/DeckShuffle"), 1, 0.04 * i);
  while (mixer.Prepare()) {
  }
  std::vector<float> stereo(2 * Mixer::rate / 100);
  for (auto _ : state) mixer.Mix(stereo.data(), Mixer::rate / 100);
}
BENCHMARK(MixTwentySounds)->Unit(benchmark::kMicrosecond);

// The same of a run's music, with the musicians' work.
static void PlayMusic(benchmark::State& state) {
  Mixer mixer;
  mixer.Play(*SoundBank::Find("event:/Music/GameTheme1"), 1, 40);
  std::vector<float> stereo(2 * Mixer::rate / 100);
  for (auto _ : state) {
    while (mixer.Prepare()) {
    }
    mixer.Mix(stereo.data(), Mixer::rate / 100);
  }
}
BENCHMARK(PlayMusic)->Unit(benchmark::kMicrosecond);

static void MakeASound(benchmark::State& state) {
  const SoundRecipe& recipe = *SoundBank::FindSound("CaptainAttack");
  for (auto _ : state) benchmark::DoNotOptimize(SoundSynth::Make(recipe));
}
BENCHMARK(MakeASound)->Unit(benchmark::kMillisecond);
