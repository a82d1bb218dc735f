/*
 * Measures how long the text system takes for two costly things: laying out many changing texts,
 * and drawing the picture of a single letter in the small or the large form.
 */
#include <benchmark/benchmark.h>

#include "platform/device/Loop.h"
#include "platform/text/Fonts.h"
#include "platform/text/Text.h"

// 100 counters that all change in a frame: laid out and measured anew.
static void ChangeHundredTexts(benchmark::State& state) {
  Loop::StartWithoutScreen();
  List<Ref<Text>> texts;
  for (int i = 0; i < 100; ++i) texts.Add(SceneObject::New("text")->Add<Text>());
  int round = 0;
  for (auto _ : state) {
    ++round;
    for (int i = 0; i < 100; ++i) {
      // From round to round the number changes in all texts but the first, so none of these can
      // keep its layout: text 7 shows 7, then 14.
      texts[i]->SetText("<sprite=\"card_icon_template\" index=28 tint=1>" + std::to_string(i * round % 1000));
      benchmark::DoNotOptimize(texts[i]->Bounds());
    }
  }
  Loop::End();
}
BENCHMARK(ChangeHundredTexts)->Unit(benchmark::kMicrosecond);

// The picture of a letter that was never shown before.
static void DrawLetter(benchmark::State& state, const char32_t* letters, bool isLarge) {
  int count = 0;
  for (auto _ : state) {
    // Starts again at the first letter after the last.
    const char32_t letter = letters[size_t(count++) % std::char_traits<char32_t>::length(letters)];
    benchmark::DoNotOptimize(Font::Draw(Font::Get("").Find(letter), isLarge));
  }
}
BENCHMARK_CAPTURE(DrawLetter, Latin, U"abcdefgHIJKLM&@8", false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(DrawLetter, LargeLatin, U"abcdefgHIJKLM&@8", true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(DrawLetter, Japanese, U"冒険者酒場勝負龍", false)->Unit(benchmark::kMicrosecond);
