/*
 * Measures how long one card takes to build from content. It writes a template of 39 objects below
 * one card as XML, registers it once, then creates and removes that card in the loop, and stops
 * the clock for all but the creation.
 */
#include <benchmark/benchmark.h>

#include "platform/device/Loop.h"
#include "platform/drawing/Graphic.h"
#include "platform/scenes/Content.h"
#include "platform/scenes/Template.h"

class Layer : public Graphic {
 public:
  FIELDS(Layer, Graphic)
  FIELD(std::string, title);
  FIELD(Ref<Layer>, next);

 protected:
  void Draw(Renderer&) override {}
};
DESCRIBE(Layer)

// A card is made of some forty objects, a picture or a text on each.
static void MakesACard(benchmark::State& state) {
  Loop::StartWithoutScreen();
  Content::Forget();
  std::string file = "<templates><object name='BenchmarkCard' size='240 340'>";
  // The names form a ring: layer0 points to layer1 and so on, and (38 + 1) % 39 leads layer38 back
  // to layer0, so that references run forwards as well as backwards.
  for (int i = 0; i < 39; ++i)
    file += "<object name='layer" + std::to_string(i) +
            "' position='3 4' size='50 60'><Layer color='#FF8000' " +
            "isHitByPointer='false' title='some title' next='#layer" + std::to_string((i + 1) % 39) +
            "'/></object>";
  Content::AddFile("templates/BenchmarkCard.xml", file + "</object></templates>");
  const Ref<SceneObject> table = SceneObject::New("table");
  for (auto _ : state) {
    const Ref<SceneObject> card = Create("BenchmarkCard", table);
    state.PauseTiming();
    Destroy(card);
    Loop::Tick(0.01f);
    state.ResumeTiming();
  }
  Loop::End();
}
BENCHMARK(MakesACard)->Unit(benchmark::kMicrosecond);
