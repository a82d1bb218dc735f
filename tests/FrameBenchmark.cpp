#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "platform/base/Chance.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/device/Window.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Renderer.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Text.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"

namespace {

Ref<SceneObject> Put(const Ref<SceneObject>& parent, Vector2 at, Vector2 size) {
  const auto object = SceneObject::New("thing", parent);
  object->SetAnchoredPosition(at);
  object->SetSize(size);
  return object;
}

}  // namespace

// The busiest frame there may be: 30 open cards that all move, 60 texts of which one changes, 100 flying
// coins. Aim: 2 ms and 60 draw calls. It is the time of the game's own thread, up to where the graphics card
// has all it needs; a processor that stands in for a missing card also sorts the triangles there, which the
// second run leaves out.
static void FullFrame(benchmark::State& state) {
  LogOutput::SetEnabled(false);
  Loop::StartOffScreen({1080, 1920});
  Create("Managers");
  Loop::Play(0.2f);
  Scenes::Load("MainScene");
  Loop::Play(2);
  const Ref<SceneObject> canvas = FindByTag("UICanvas");
  for (int i = 0; i < 30; ++i) {
    const auto cardClass = i % 3 ? CardData::CardClass::monster : CardData::CardClass::sword;
    const Ref<Card> card = Pool::Named("Game").Take<Card>("Card", canvas);
    card->Setup(New<CardData>(cardClass, 2 + i % 8), false);
    card->cardUI->ToggleCardSide(false);
    card->object->SetAnchoredPosition({float(i % 6) * 180 - 450, float(i / 6) * 300 - 600});
    TweenLocalAngles(card->object, {10, 20, 5}, 1)->SetLoops(-1, true);
  }
  List<Ref<Text>> texts;
  for (int i = 0; i < 60; ++i) {
    texts.Add(Put(canvas, {float(i % 5) * 200 - 400, float(i / 5) * 150 - 900}, {200, 40})->Add<Text>());
    texts[i]->SetText("A line of text");
  }
  for (int i = 0; i < 100; ++i) {
    const auto coin = Put(canvas, {float(i % 10) * 100 - 450, float(i / 10) * 150 - 700}, {60, 60});
    coin->Add<Image>()->SetSprite(Sprite::Load("Card/coinImage"));
    TweenLocalPosition(coin, {0, 900}, 0.5f + float(i) * 0.01f)->SetLoops(-1);
  }
  Loop::Play(0.5f);
  if (!state.range(0)) glEnable(GL_RASTERIZER_DISCARD);
  int count = 0;
  for (auto _ : state) {
    texts[++count % 60]->SetText(std::to_string(count));
    Loop::Tick(1 / 60.0f);
    state.PauseTiming();
    Renderer::Get().ReadPicture(4, 4);  // waits until it is drawn: no frame pays for the one before
    state.ResumeTiming();
  }
  glDisable(GL_RASTERIZER_DISCARD);
  state.counters["draw calls"] = Renderer::Get().LastFrame().drawCalls;
  state.counters["quads"] = Renderer::Get().LastFrame().quads;
  Loop::End();
  Window::Close();
}
BENCHMARK(FullFrame)->ArgName("rasterised")->Arg(1)->Arg(0)->Iterations(300)->Unit(benchmark::kMicrosecond);

// What a frame costs while 10,000 routines wait, each for up to ten seconds and then again. Aim: 0.1 ms.
static Co CoWaitAgainAndAgain() {
  while (true) co_await Seconds(Chance::Range(0.1f, 10.0f));
}
static void TenThousandWaits(benchmark::State& state) {
  Loop::StartWithoutScreen();
  const Ref<Component> owner = SceneObject::New("owner")->Add<Image>();
  for (int i = 0; i < 10000; ++i) Start(owner, CoWaitAgainAndAgain());
  Loop::Play(10);
  for (auto _ : state) Loop::Tick(1 / 60.0f);
  Loop::End();
}
BENCHMARK(TenThousandWaits)->Unit(benchmark::kMicrosecond);
