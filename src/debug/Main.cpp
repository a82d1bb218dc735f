#include <charconv>
#include <climits>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>

#include "app/PlayerSettings.h"
#include "debug/EconomySimulationController.h"
#include "debug/ObedientPlayer.h"
#include "debug/Sample.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/device/Loop.h"
#include "platform/device/Window.h"
#include "platform/scenes/Template.h"
#include "platform/text/Localization.h"
#include "playerdata/Player.h"
#include "standins/StandIns.h"
#include "table/run/RunStart.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

namespace {

// One table serves both the parsing and the help text. An empty `value` marks a switch: the parser
// then hands "" to `take` and leaves the next argument alone.
struct Option {
  const char *name, *value, *help;                      // without a value: ""
  std::function<std::string(const std::string&)> take;  // what is wrong with the value; "" when nothing
};

template <class Number>
bool ReadNumber(const std::string& text, Number& number, Number most) {
  // The whole text has to be a number: "12a" stops before the end and is refused, and so is an
  // empty text. "-1" is read but fails the range, as do "inf" and "nan", which `from_chars`
  // accepts for floating point. The number may already be overwritten when the answer is false, so
  // a caller has to give up then.
  const char* const end = text.data() + text.size();
  const auto [at, error] = std::from_chars(text.data(), end, number);
  return error == std::errc() && at == end && number >= 0 && number <= most;
}

template <class E>
std::string ReadName(const std::string& text, E& value) {  // what a run shall be like
  // Naming a mode, variant or hero is enough to ask for a run, so this is noted here for the three
  // of them.
  RunStart::wanted.isAsked = true;
  if (ParseEnum(text, value)) return "";
  std::string names;
  for (const E each : ValuesOf<E>()) names += (names.empty() ? "" : ", ") + NameOf(each);
  return "'" + text + "' is none of " + names;
}

int Refuse(const std::string& why) {
  std::fprintf(stderr, "brindlemoor: %s (--help lists the options)\n", why.c_str());
  return 2;
}

void PrintHelp(const List<Option>& options) {
  std::puts("Brindlemoor, a card game. Without options it opens the game.\n");
  for (const Option& option : options)
    std::printf("  %-10s %-8s %s\n", option.name, option.value, option.help);
  std::puts("  --help              this list");
}

}  // namespace

int main(int count, char** arguments) {
  Loop::Options run;
  const Sample* sample = nullptr;
  // Chapters count from 0, so -1 means that no lesson was asked for.
  int lesson = -1, step = 0;  // its chapter, and where to begin
  std::string language;
  int simulatedPlayers = 0;
  bool hasStandIns = false, hasCheats = false;
  // The callbacks hold references to the locals above, which is why those are declared first.
  const List<Option> options{
      {"--show", "NAME", "a menu full of samples, or any template of content/templates",
       [&](const std::string& value) {
         // Samples go before templates of the same name. When one is found `run.show` stays empty,
         // so later checks have to ask for both.
         sample = Sample::Find(value);
         if (!sample) run.show = value;
         return sample || Template::Exists(value) ? "" : "there is no template '" + value + "'";
       }},
      {"--scene", "NAME", "begin with another scene: MainScene, MapScene, GameScene",
       [&](const std::string& value) {
         run.scene = value;
         return Assets::Exists("scenes/" + value + ".xml") ? "" : "there is no scene '" + value + "'";
       }},
      {"--mode", "NAME", "begins a run at once: classic, standard, expert, ascension, ...",
       [&](const std::string& value) { return ReadName(value, RunStart::wanted.mode); }},
      {"--variant", "NAME", "of the mode: normal, daily, challengeBossRush, ...",
       [&](const std::string& value) { return ReadName(value, RunStart::wanted.variant); }},
      {"--hero", "NAME", "who plays it: Froggo, Imp, Dwarf, ...",
       [&](const std::string& value) {
         // Remembered apart from the hero, so that the check after parsing can tell a chosen hero
         // from the preset one.
         RunStart::wanted.isHeroWanted = true;
         return ReadName(value, RunStart::wanted.hero);
       }},
      {"--tavern", "NUMBER", "where it is played, 0 to 6",
       [&](const std::string& value) {
         RunStart::wanted.isAsked = true;
         return ReadNumber(value, RunStart::wanted.tavern, 6) ? "" : "'" + value + "' is none of 0 to 6";
       }},
      {"--dealer", "NAME", "who deals: HoerniAnimationNew, Skeleton, Mogor, ...",
       [&](const std::string& value) {
         RunStart::wanted.isAsked = true;
         RunStart::wanted.dealer = value;
         return Template::Exists("Dealer/" + value) ? "" : "there is no dealer '" + value + "'";
       }},
      {"--seed", "NUMBER", "the same cards for the same number",
       [&](const std::string& value) {
         RunStart::wanted.isAsked = RunStart::wanted.isNew = true;
         return ReadNumber(value, RunStart::wanted.seed, INT_MAX) ? "" : "'" + value + "' is no whole number";
       }},
      {"--lesson", "NAME", "a lesson of the tutorial: IntroductionState, SellingState, ...",
       [&](const std::string& value) {
         lesson = ChapterOfLesson(value);
         run.scene = "GameScene";
         std::string names;
         for (const std::string& name : LessonNames()) names += (names.empty() ? "" : ", ") + name;
         return lesson >= 0 ? "" : "'" + value + "' is none of " + names;
       }},
      {"--step", "NUMBER", "of the lesson: what leads up to its text is played already",
       [&](const std::string& value) {
         return ReadNumber(value, step, 100) ? "" : "'" + value + "' is no whole number";
       }},
      {"--language", "NAME", "as if chosen in the settings: English, German, Japanese, ...",
       [&](const std::string& value) {
         language = value;
         return Localization::Languages().Contains(value) ? "" : "there are no texts in '" + value + "'";
       }},
      {"--picture", "FILE", "draw no window but a PNG file, and end",
       [&](const std::string& value) {
         run.picture = value;
         return "";
       }},
      {"--after", "SECONDS", "of play before the picture is taken",
       [&](const std::string& value) {
         constexpr float aDay = 86400;
         return ReadNumber(value, run.pictureAfter, aDay) ? "" : "'" + value + "' is no number of seconds";
       }},
      {"--size", "WxH", "of the window or the picture, in pixels",
       [&](const std::string& value) {
         // Without an x, `find` gives the largest `size_t` and the minimum falls on the last
         // character. "1080" is then cut into "108" and an empty rest, which `ReadNumber` refuses.
         // An empty value leaves an empty first part and is refused at once.
         const size_t cross = std::min(value.find('x'), value.size() - 1);
         constexpr float most = 8192;
         const bool isSize = ReadNumber(value.substr(0, cross), run.pixels.x, most) && run.pixels.x >= 1 &&
                             ReadNumber(value.substr(cross + 1), run.pixels.y, most) && run.pixels.y >= 1;
         return isSize ? "" : "'" + value + "' is no size, such as 1080x1920";
       }},
      {"--standins", "", "the server, the store, advertisements and other players are played, too",
       [&](const std::string&) {
         hasStandIns = true;
         return "";
       }},
      {"--cheats", "", "a button in the main menu and in each run opens what a developer would like to have",
       [&](const std::string&) {
         hasCheats = true;
         return "";
       }},
      {"--simulate", "PLAYERS", "how long it takes players to own everything: for whoever sets prices",
       [&](const std::string& value) {
         return ReadNumber(value, simulatedPlayers, 1'000'000) ? "" : "'" + value + "' is no whole number";
       }},
  };

  // The start scene makes the managers itself; whatever else is opened needs them all the same.
  run.onStarted = [&] {
    // Comes before the early return below, so the button is there in an ordinary start, too.
    if (hasCheats) Create("DeveloperTools");
    // Written before the managers are created, so they find the new language when they come up.
    if (!language.empty()) Preferences::Game().SetString("language", language);
    // This is the ordinary start, which needs nothing more. A sample has an empty scene name and
    // goes on.
    if (run.show.empty() && run.scene == "SplashScene") return;
    LogOutput::SetEnabled(false);
    // Has to come before `TutorialManager::Instance` is used below.
    Create("Managers");
    PlayerSettings::Apply();
    if (lesson >= 0) {
      Records().hasGivenPrivacyConsent = true;  // the save is new: nobody has asked him yet
      TutorialManager::Instance->ChooseChapter(lesson);
    } else if (!sample) {
      // `&=` can only take the wish for a new run back, never add one. A sample doesn't come here,
      // as it brings its own start.
      RunStart::wanted.isNew &= run.scene == "GameScene";  // no run is given up for a look elsewhere
      RunStart::wanted.SetUp();
    }
  };

  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    if (name == "--help") return PrintHelp(options), 0;
    const int index = options.FindIndex([&](const Option& option) { return option.name == name; });
    if (index < 0) return Refuse("there is no option '" + name + "'");
    const bool hasValue = *options[index].value != '\0';
    // Moves on to the value and checks in the same step that there is one. With `--seed` as the
    // last of two arguments, `i` goes from 1 to 2, which equals `count`, and the option is refused
    // before anything is read past the end.
    if (hasValue && ++i == count) return Refuse(name + " needs a value: " + options[index].value);
    if (const std::string problem = options[index].take(hasValue ? arguments[i] : ""); !problem.empty())
      return Refuse(problem);
  }

  // Settled only after the loop, because `--mode` and `--hero` may come in either order. A classic
  // mode without a hero gets the Knight; a hero who was named is kept.
  const bool isClassic = IsClassic(RunStart::wanted.mode);
  if (isClassic && !RunStart::wanted.isHeroWanted) RunStart::wanted.hero = HeroData::HeroName::Knight;
  if (!isClassic && RunStart::wanted.hero == HeroData::HeroName::Knight)
    return Refuse("the Knight plays only the classic modes, such as --mode classic");
  if (lesson >= 0 && (sample || !run.show.empty())) return Refuse("--show and --lesson don't go together");
  // Step 0 leaves `isReady` unset, so the lesson starts from its beginning. The callback copies
  // `step` and needs nothing else from here.
  if (lesson >= 0 && step > 0) run.isReady = [step] { return ObedientPlayer().PlayLessonUpTo(step); };

  const bool hasWindow = run.picture.empty() && Window::HasDisplay();
  std::optional<SampleFolder> ownFolder;
  if (sample || lesson >= 0 || !hasWindow) ownFolder.emplace();  // the player's own save stays as it is
  if (sample) {
    // Replaces a scene given with `--scene`.
    run.scene = "";  // it loads its own
    run.isReady = [sample] { return sample->Show(); };
  }
  std::optional<StandIns> standIns;
  if (hasStandIns) standIns.emplace();

  try {
    // The simulation needs no loop and no window, so it ends the program before either is started.
    if (simulatedPlayers > 0) return EconomySimulationController::SimulatePlayers(simulatedPlayers), 0;
    // Nobody asked for a picture, but there is no display to open a window on. A picture is then
    // drawn instead, so that the start still has something to show.
    const bool isForcedToDraw = run.picture.empty() && !hasWindow;
    if (isForcedToDraw) {
      std::filesystem::create_directories("out");
      // Made absolute, so the message at the end names the full path.
      run.picture = std::filesystem::absolute("out/first-screen.png");
      // Leaves a time given with `--after` alone. Otherwise a single template gets one second and
      // everything else eight; a sample counts among the latter, since it leaves `run.show` empty.
      if (run.pictureAfter == 0) run.pictureAfter = run.show.empty() ? 8 : 1;
    }
    const int status = Loop::Run(run);
    if (isForcedToDraw && status == 0)
      std::printf("There is no display here. The first screen is in %s\n", run.picture.c_str());
    return status;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "brindlemoor: %s\n", error.what());
    return 1;
  }
}
