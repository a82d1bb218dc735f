#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <cmath>
#include <ctime>

#include "app/Menu.h"
#include "debug/CollectionOwner.h"
#include "debug/Sample.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/device/Window.h"
#include "platform/drawing/Renderer.h"
#include "platform/scenes/Template.h"
#include "platform/touch/Layout.h"

namespace {

double OwnMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

template <class Work>
double CostOf(const Work& work) {
  const double begin = OwnMilliseconds();
  work();
  return OwnMilliseconds() - begin;
}

}  // namespace

// What the menus of the collection and the shop cost the game's own thread, for a player who owns nothing,
// half or all: to open one until it is drawn for the first time, a frame while its list glides, and to close
// it. A processor that stands in for the graphics card doesn't sort triangles here. Aims: 100 ms to open and
// close, 4 ms a frame.
static void CollectionMenus(benchmark::State& state, const std::string& menu, float secondsToOpen = 1.4f) {
  LogOutput::SetEnabled(false);
  const SampleFolder folder;
  Loop::StartOffScreen({1080, 1920});
  Create("Managers");
  Loop::Play(0.5f);
  const Sample& sample = *Sample::Find(menu);
  double opening = 0;
  while (true) {
    bool isShown = false;
    const double cost = CostOf([&] { isShown = sample.Show(); });
    if (isShown) {
      opening = cost;
      break;
    }
    Loop::Tick(1 / 60.0f);
  }
  glEnable(GL_RASTERIZER_DISCARD);
  const auto frame = [] {
    const double cost = CostOf([] { Loop::Tick(1 / 60.0f); });
    Renderer::Get().ReadPicture(4, 4);  // no frame pays for the one before
    return cost;
  };
  opening += frame();
  double dearest = 0;
  for (float i = 0; i < secondsToOpen * 60; ++i) dearest = std::max(dearest, frame());
  const Ref<ScrollView> list = FindComponent<ScrollView>();
  double sum = 0, worst = 0;
  int count = 0;
  for (auto _ : state) {
    list->SetPosition(0.5f - 0.5f * std::cos(float(count++) * 0.02f));
    const double cost = frame();
    sum += cost;
    worst = std::max(worst, cost);
  }
  const Ref<Menu> shown = list->object->GetInParents<Menu>();
  double closing = CostOf([&] { shown->Close(); });
  while (shown) closing = std::max(closing, frame());
  glDisable(GL_RASTERIZER_DISCARD);
  state.counters["ms to open"] = opening;
  state.counters["dearest ms of coming in"] = dearest;
  state.counters["ms a frame"] = sum / count;
  state.counters["dearest frame"] = worst;
  state.counters["ms to close"] = closing;
  Loop::End();
  Window::Close();
}
#define MENU(name, menu)                                                                \
  BENCHMARK_CAPTURE(CollectionMenus, name##_nothing, menu ".nothing")->Iterations(300); \
  BENCHMARK_CAPTURE(CollectionMenus, name##_half, menu)->Iterations(300);               \
  BENCHMARK_CAPTURE(CollectionMenus, name##_all, menu ".all")->Iterations(300);
MENU(Album, "CollectionMenu")
MENU(Spells, "CollectionDetailMenu")
MENU(Items, "CollectionDetailMenu.items")
MENU(LibrarySpells, "LibraryMenu")
MENU(LibraryItems, "LibraryMenu.items")
MENU(CardArt, "CustomCardMenu")
MENU(HeroArt, "HeroDetailMenu.art")
BENCHMARK_CAPTURE(CollectionMenus, Shop_nothing, "ShopMenu", 8)->Iterations(300);
BENCHMARK_CAPTURE(CollectionMenus, Shop_half, "ShopMenu.half", 8)->Iterations(300);
BENCHMARK_CAPTURE(CollectionMenus, Shop_all, "ShopMenu.all", 8)->Iterations(300);
