#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <thread>

#include "app/LoadManager.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/device/Window.h"
#include "platform/drawing/Image.h"
#include "platform/objects/App.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "playerdata/Player.h"
#include "support/FullPlayer.h"
#include "support/RunFixture.h"
#include "table/run/RunStart.h"

extern char** environ;

namespace {

// Never the player's own files, and no window.
const std::filesystem::path& Folder() {
  static const std::filesystem::path folder = [] {
    const std::filesystem::path path = std::filesystem::temp_directory_path() / "brindlemoor-benchmark";
    setenv("XDG_DATA_HOME", path.c_str(), 1);
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    std::filesystem::create_directories(path);
    return path;
  }();
  return folder;
}

// In KB, so far; the system's own sum at the end counts what this process had before it started the other.
long MostMemoryOf(pid_t process) {
  std::ifstream file("/proc/" + std::to_string(process) + "/status");
  for (std::string line; std::getline(file, line);)
    if (line.starts_with("VmHWM:")) return std::atol(line.c_str() + 6);
  return 0;
}

double OwnProcessorTime() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

}  // namespace

// The game as a person starts it, until the picture of its first screen or of later play is on the disk.
// Aims: a second for the first one, and 200 MB; a processor that stands in for the graphics card needs some
// 65 of them.
static void StartToPicture(benchmark::State& state) {
  const std::string game = std::filesystem::read_symlink("/proc/self/exe").replace_filename("brindlemoor");
  const std::string picture = Folder() / "picture.png", after = std::to_string(state.range(0));
  const char* const arguments[] = {game.c_str(),    "--mode",  "standard",    "--picture",
                                   picture.c_str(), "--after", after.c_str(), nullptr};
  posix_spawn_file_actions_t silence;
  posix_spawn_file_actions_init(&silence);
  for (const int output : {STDOUT_FILENO, STDERR_FILENO})
    posix_spawn_file_actions_addopen(&silence, output, "/dev/null", O_WRONLY, 0);
  long memory = 0;
  for (auto _ : state) {
    std::filesystem::remove(picture);
    const auto begin = std::chrono::steady_clock::now();
    pid_t process = 0;
    int status =
        posix_spawn(&process, game.c_str(), &silence, nullptr, const_cast<char**>(arguments), environ);
    while (status == 0 && waitpid(process, &status, WNOHANG) == 0) {
      memory = std::max(memory, MostMemoryOf(process));
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    if (status != 0 || !std::filesystem::exists(picture))
      return state.SkipWithError("the game drew no picture");
  }
  state.counters["MB"] = double(memory) / 1024;
}
BENCHMARK(StartToPicture)
    ->ArgName("after")
    ->Arg(0)
    ->Arg(15)
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

// From the start to the first picture of the main menu, in real time, less the third of a second that the
// first scene takes to fade out. Aim: half a second, also with a full save.
static Co CoWaitForMenu(std::shared_ptr<int> keptRuns) {
  for (const char* const scene : {"SplashScene", "MainScene"})
    co_await Until([scene] { return Scenes::Current() == scene; });
  co_await FrameEnd();
  *keptRuns = Records().activeSaveGames.Count();
  App::Quit();
}
// In a process of its own: here all shall be as cold as on a phone.
static void KeepSaveOfTheFullPlayer() {
  Folder();
  const pid_t process = fork();
  if (process == 0) {
    RunFixture run;
    OwnEverything();
    KeepARunInEveryMode(run);
    Records().hasGivenPrivacyConsent = true;
    Player().Save();
    Files::WaitForDisk();
    _exit(0);
  }
  waitpid(process, nullptr, 0);
}
static void StartToMenu(benchmark::State& state) {
  KeepSaveOfTheFullPlayer();
  const auto keptRuns = std::make_shared<int>(0);
  Loop::Options options;
  options.onStarted = [&] {
    const Ref<SceneObject> watcher = SceneObject::New("watcher");
    watcher->SurviveSceneLoads();
    Start(watcher->Add<Image>(), CoWaitForMenu(keptRuns));
  };
  for (auto _ : state) {
    const auto begin = std::chrono::steady_clock::now();
    Loop::Run(options);
    const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - begin;
    state.SetIterationTime(seconds.count() - 0.3);
  }
  state.counters["runs"] = *keptRuns;
}
BENCHMARK(StartToMenu)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// What the game's own thread works from the last tap in the menus until the run's table is ready to be seen;
// the rest of that time the menu fades out. Real time would tell how far behind a processor is that stands in
// for the graphics card. Aim: 0.3 s.
static Co CoMeasureWayToTable(std::shared_ptr<double> seconds) {
  co_await Seconds(2);
  const double begin = OwnProcessorTime();
  RunStart::wanted.Begin();
  co_await Until([] { return Scenes::Current() == "GameScene"; });
  const Ref<Image> overlay = LoadManager::Instance->loadOverlay;
  co_await Until([overlay] { return overlay->Alpha() < 1; });  // it lifts
  *seconds = OwnProcessorTime() - begin;
  App::Quit();
}
static void MenuToTable(benchmark::State& state) {
  Folder();
  const auto seconds = std::make_shared<double>();
  Loop::Options options;
  options.scene = "MainScene";
  options.onStarted = [&] {
    Create("Managers");
    const Ref<SceneObject> watcher = SceneObject::New("watcher");
    watcher->SurviveSceneLoads();
    Start(watcher->Add<Image>(), CoMeasureWayToTable(seconds));
  };
  for (auto _ : state) {
    Loop::Run(options);
    state.SetIterationTime(*seconds);
  }
}
BENCHMARK(MenuToTable)->UseManualTime()->Iterations(1)->Repetitions(5)->Unit(benchmark::kMillisecond);

// What a screen costs that nobody touches, in real time: the share of one processor that the game's own
// thread uses. Aim: 2 %.
static Co CoMeasureStillness(std::shared_ptr<double> part) {
  co_await Seconds(12);  // after ten it rests
  const double begin = OwnProcessorTime();
  co_await Seconds(10);
  *part = (OwnProcessorTime() - begin) / 10;
  App::Quit();
}
static void StillScreen(benchmark::State& state, const char* scene) {
  Folder();
  LogOutput::SetEnabled(false);
  const auto part = std::make_shared<double>();
  Loop::Options options;
  options.scene = scene;
  options.onStarted = [&] {
    Create("Managers");
    const Ref<SceneObject> watcher = SceneObject::New("watcher");
    watcher->SurviveSceneLoads();
    Start(watcher->Add<Image>(), CoMeasureStillness(part));
  };
  for (auto _ : state) Loop::Run(options);
  state.counters["percent"] = *part * 100;
}
BENCHMARK_CAPTURE(StillScreen, Menu, "MainScene")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(StillScreen, Run, "GameScene")->Iterations(1)->Unit(benchmark::kSecond);
