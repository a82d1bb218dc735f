#include <benchmark/benchmark.h>

#include "platform/device/Loop.h"
#include "platform/motion/Tween.h"
#include "platform/motion/Tweens.h"

// What a frame costs while 300 things move.
static void MoveTweensOn(benchmark::State& state) {
  Loop::StartWithoutScreen();
  for (int i = 0; i < 300; ++i) {
    const Ref<SceneObject> object = SceneObject::New("object");
    (i % 2 ? TweenScale(object, 2, 1) : TweenLocalPosition(object, {100, 100}, 1))->SetLoops(-1);
  }
  Loop::Tick(0.1f);
  for (auto _ : state) Tweens::Advance();
  Loop::End();
}
BENCHMARK(MoveTweensOn)->Unit(benchmark::kMicrosecond);

// A tween's whole life, as a test lives it that skips from end to end.
static void StartAndEndTween(benchmark::State& state) {
  Loop::StartWithoutScreen();
  const Ref<SceneObject> object = SceneObject::New("object");
  float x = 0;
  for (auto _ : state) {
    for (int i = 0; i < 10; ++i) TweenLocalPosition(object, {++x, 0}, 0.2f)->SetEase(Ease::OutBack);
    Loop::Skip();
  }
  state.SetItemsProcessed(state.iterations() * 10);
  Loop::End();
}
BENCHMARK(StartAndEndTween);
