/*
 * Measures how much processor time the collection and shop menus take from the thread that runs
 * the loop. CostOfOpening starts the loop off screen, waits until a sample can be shown and
 * returns the cost of showing it plus its first frame. CollectionMenus then plays the coming in,
 * glides the list and closes the menu, while CollectionTour goes through several menus in one run.
 * Both report through benchmark counters, and both finish with End, which undoes the GL state that
 * CostOfOpening sets.
 */
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <cmath>
#include <ctime>

#include "app/Menu.h"
#include "collection/CollectionMenuController.h"
#include "collection/CustomCardMenuController.h"
#include "collection/LibraryMenuController.h"
#include "debug/CollectionOwner.h"
#include "debug/Sample.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/device/Window.h"
#include "platform/drawing/Renderer.h"
#include "platform/scenes/Template.h"
#include "platform/touch/ScrollView.h"

namespace {

// Counts the processor time of the calling thread, so time spent asleep or waiting is left out.
// For example 2 s and 500000 ns give 2000 + 0.5 = 2000.5 ms.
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

double CostOfFrame() {
  const double cost = CostOf([] { Loop::Tick(1 / 60.0f); });
  Renderer::Get().ReadPicture(4, 4);  // no frame pays for the one before
  return cost;
}

// A processor that stands in for the graphics card doesn't sort triangles from here on.
double CostOfOpening(const std::string& menu) {
  LogOutput::SetEnabled(false);
  Loop::StartOffScreen({1080, 1920});
  Create("Managers");
  Loop::Play(0.5f);
  // Show is tried once a frame until it returns true. Each try overwrites the cost, so the failed
  // tries and the frames between them don't count towards the opening.
  while (true) {
    bool isShown = false;
    const double cost = CostOf([&] { isShown = Sample::Find(menu)->Show(); });
    if (isShown) {
      glEnable(GL_RASTERIZER_DISCARD);
      return cost + CostOfFrame();
    }
    Loop::Tick(1 / 60.0f);
  }
}

// Rasterizing is switched on again while the window is still there, because a GL call needs its
// context.
void End() {
  glDisable(GL_RASTERIZER_DISCARD);
  Loop::End();
  Window::Close();
}

}  // namespace

// What the menus of the collection and the shop cost the game's own thread, for a player who owns nothing,
// half or all: to open one until it is drawn for the first time, a frame while its list glides, and to close
// it. Aims: 100 ms to open and close, 4 ms a frame.
static void CollectionMenus(benchmark::State& state, const std::string& menu, float secondsToOpen = 1.4f) {
  const SampleFolder folder;
  const double opening = CostOfOpening(menu);
  double dearest = 0;
  // At 60 frames a second the default of 1.4 s makes 84 frames. They are kept apart from the
  // gliding frames, so the work of coming in doesn't raise the mean below.
  for (float i = 0; i < secondsToOpen * 60; ++i) dearest = std::max(dearest, CostOfFrame());
  const Ref<ScrollView> list = FindComponent<ScrollView>();
  double sum = 0, worst = 0;
  int count = 0;
  for (auto _ : state) {
    // The cosine starts the list at 0, brings it to its end near frame 157 (pi / 0.02) and almost
    // back by frame 300, with no jump between frames.
    list->SetPosition(0.5f - 0.5f * std::cos(float(count++) * 0.02f));
    const double cost = CostOfFrame();
    sum += cost;
    worst = std::max(worst, cost);
  }
  // The menu is taken from the list's parents, so this works for whichever menu was opened. The
  // reference turns false once the menu is gone, which ends the loop below.
  const Ref<Menu> shown = list->object->GetInParents<Menu>();
  double closing = CostOf([&] { shown->Close(); });
  while (shown) closing = std::max(closing, CostOfFrame());
  state.counters["ms to open"] = opening;
  state.counters["dearest ms of coming in"] = dearest;
  state.counters["ms a frame"] = sum / count;
  state.counters["dearest frame"] = worst;
  state.counters["ms to close"] = closing;
  End();
}
// The suffixes are joined to the menu's name as neighbouring literals, so the second argument must
// be a string literal and not a variable.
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
BENCHMARK_CAPTURE(CollectionMenus, Loadouts, "ConstructedLoadoutMenu")->Iterations(300);
BENCHMARK_CAPTURE(CollectionMenus, SpellsOfADeck, "CardConstructedMenu")->Iterations(300);
BENCHMARK_CAPTURE(CollectionMenus, ItemsOfADeck, "ItemConstructedMenu")->Iterations(300);
// The shop gets 8 s, or 480 frames, to come in before its list is moved.
BENCHMARK_CAPTURE(CollectionMenus, Shop_nothing, "ShopMenu", 8)->Iterations(300);
BENCHMARK_CAPTURE(CollectionMenus, Shop_half, "ShopMenu.half", 8)->Iterations(300);
BENCHMARK_CAPTURE(CollectionMenus, Shop_all, "ShopMenu.all", 8)->Iterations(300);

// One who owns all looks through all of it: the pictures of each menu make room for those of the next.
static void CollectionTour(benchmark::State& state) {
  const SampleFolder folder;
  CostOfOpening("CollectionMenu.all");
  double opening = 0, worst = 0;
  const auto leafThrough = [&] {
    // For the menus made inside the loop this is the first frame. Their creation and Display run
    // before it and aren't measured.
    opening = std::max(opening, CostOfFrame());
    for (int i = 0; i < 90; ++i) worst = std::max(worst, CostOfFrame());
    const Ref<ScrollView> list = FindComponent<ScrollView>();
    for (int i = 0; i < 300; ++i) {
      list->SetPosition(0.5f - 0.5f * std::cos(float(i) * 0.02f));
      worst = std::max(worst, CostOfFrame());
    }
    const Ref<Menu> shown = list->object->GetInParents<Menu>();
    shown->Close();
    while (shown) worst = std::max(worst, CostOfFrame());
  };
  using Type = LibraryMenuController::LibraryType;
  // Each round needs an open album to begin with. CostOfOpening supplies the first, and the last
  // line of the round opens the next one.
  for (auto _ : state) {
    leafThrough();
    for (const Type type : {Type::spell, Type::item, Type::sticker, Type::boss}) {
      const auto library = Create<LibraryMenuController>("LibraryMenu");
      library->Display();
      library->ToggleCategory(int(type));
      leafThrough();
    }
    Create<CustomCardMenuController>("CustomCardMenu")->Display();
    leafThrough();
    Create<CollectionMenuController>("CollectionMenu")->Display();
  }
  state.counters["dearest first frame"] = opening;
  state.counters["dearest frame"] = worst;
  state.counters["MB of pictures"] = double(Renderer::Get().LastFrame().textureBytes) / 1e6;
  End();
}
BENCHMARK(CollectionTour)->Iterations(5)->Unit(benchmark::kMillisecond);
