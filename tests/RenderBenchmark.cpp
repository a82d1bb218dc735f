#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <cstdio>
#include <fstream>

#include "platform/Canvas.h"
#include "platform/Image.h"
#include "platform/Loop.h"
#include "platform/Renderer.h"
#include "platform/Stage.h"
#include "platform/Text.h"
#include "platform/Window.h"

namespace {

Ref<SceneObject> Put(const Ref<SceneObject>& parent, Vector2 at, Vector2 size) {
  const auto object = SceneObject::New("thing", parent);
  object->SetAnchoredPosition(at);
  object->SetSize(size);
  return object;
}

void PutImage(const Ref<SceneObject>& parent, const char* picture, Vector2 at, Vector2 size,
              const char* material = "normalDissolveMat") {
  const auto image = Put(parent, at, size)->Add<Image>();
  image->SetSprite(Sprite::Load(picture));
  image->SetMaterial(Material::Load(material)->Copy());
}

void PutText(const Ref<SceneObject>& parent, const char* words, Vector2 at, float fontSize) {
  const auto text = Put(parent, at, {200, fontSize * 1.3f})->Add<Text>();
  text->SetFontSize(fontSize);
  text->SetText(words);
}

size_t MemoryInUse() {
  std::ifstream file("/proc/self/statm");
  size_t all = 0, resident = 0;
  file >> all >> resident;
  return resident * 4096;
}

}  // namespace

// A full board in motion: 30 cards of ten pictures and four texts, 60 more texts, 100 flying coins. What is
// measured is the processor's work up to the moment when the graphics card has all it needs. Where there is
// no such card the processor draws too, and its sorting of the triangles is counted; the second run leaves it
// out.
static void DrawsAFullBoard(benchmark::State& state) {
  Window::Open("benchmark", {1080, 1920}, true);
  Renderer::Get().Start();
  Loop::StartWithoutScreen();
  const Ref<SceneObject> canvas = SceneObject::New("canvas");
  canvas->Add<Canvas>();
  List<Ref<SceneObject>> moving;
  for (int i = 0; i < 30; ++i) {
    const auto card = Put(canvas, {float(i % 6) * 180 - 450, float(i / 6) * 300 - 600}, {225, 300});
    card->SetLocalAngles({0, 0, float(i % 6) - 3});
    PutImage(card, "Card/cardBg", {}, {225, 300}, i % 6 == 0 ? "holoBgMat" : "normalDissolveMat");
    PutImage(card, "Card/monsterImage", {}, {205, 280}, i % 6 == 0 ? "holoImgMat" : "normalDissolveMat");
    for (int part = 0; part < 8; ++part)
      PutImage(card, "Card/coinImage", {float(part) * 25 - 90, 110}, {40, 40});
    for (const auto& [words, y] :
         {std::pair("12", -120), std::pair("7/10", 120), std::pair("Fireball", 60), std::pair("+3", -60)})
      PutText(card, words, {0, float(y)}, 36);
    moving.Add(card);
  }
  for (int i = 0; i < 60; ++i)
    PutText(canvas, "A line of text", {float(i % 5) * 200 - 400, float(i / 5) * 150 - 900}, 28);
  for (int i = 0; i < 100; ++i) {
    const auto coin = Put(canvas, {float(i % 10) * 100 - 450, float(i / 10) * 150 - 700}, {60, 60});
    coin->Add<Image>()->SetSprite(Sprite::Load("Card/coinImage"));
    moving.Add(coin);
  }
  Loop::Tick(0.01f);
  Renderer::Get().DrawFrame();
  if (!state.range(0)) glEnable(GL_RASTERIZER_DISCARD);
  float turn = 0;
  for (auto _ : state) {
    turn += 0.5f;
    for (const auto& object : moving) object->SetLocalAngles({0, 0, turn});
    Renderer::Get().DrawFrame();
    state.PauseTiming();
    Renderer::Get().ReadPicture(4, 4);  // waits until it is drawn: no frame pays for the one before
    state.ResumeTiming();
  }
  glDisable(GL_RASTERIZER_DISCARD);
  const Renderer::Costs& costs = Renderer::Get().LastFrame();
  state.counters["draw calls"] = costs.drawCalls;
  state.counters["quads"] = costs.quads;
  state.counters["texture MB"] = double(costs.textureBytes) / 1e6;
  state.counters["process MB"] = double(MemoryInUse()) / 1e6;
  Loop::End();
  Window::Close();
}
BENCHMARK(DrawsAFullBoard)->ArgName("rasterised")->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);
