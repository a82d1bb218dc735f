/*
 * Checks the game's sounds from the list of their names down to the samples. Some tests move the
 * Loop's time and look at states and positions; others feed a Mixer by hand and measure what comes
 * out; the last lets SDL play into a pipe and reads the other end. A test that starts the Loop
 * also ends it.
 */
#include <SDL.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <csignal>
#include <filesystem>
#include <thread>

#include "app/FMODAudioManager.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/sound/Mixer.h"
#include "platform/sound/Musicians.h"
#include "platform/sound/Sound.h"
#include "platform/sound/SoundBank.h"

using State = SoundInstance::State;

TEST(Sound, EveryNameOfTheGameIsWrittenDownWithoutMistakes) {
  // Errors of earlier tests are in the count already, so only the difference matters.
  const int errors = LogOutput::ErrorCount();
  for (const auto name : ValuesOf<FMODAudioManager::FMODSoundEvent>())
    if (name != FMODAudioManager::FMODSoundEvent::none)
      EXPECT_TRUE(Sound::HasEvent("event:/" + NameOf(name))) << NameOf(name);
  for (const auto name : ValuesOf<FMODAudioManager::FMODMusicEvent>())
    EXPECT_TRUE(Sound::HasEvent("event:/Music/" + NameOf(name))) << NameOf(name);
  for (const std::string& mistake : SoundBank::FindMistakes()) ADD_FAILURE() << mistake;
  EXPECT_EQ(LogOutput::ErrorCount(), errors);
}

TEST(Sound, KeepsTimeWhereNobodyHearsIt) {
  Loop::StartWithoutScreen();
  const Held<SoundInstance> song = Sound::Make("event:/Music/TutorialMusic1");
  EXPECT_EQ(song->GetState(), State::Stopped);
  song->Start();
  Loop::Play(2);
  EXPECT_EQ(song->GetState(), State::Playing);
  EXPECT_NEAR(song->Position(), 2, 1e-3);

  // The position runs on while the sound fades: 2 seconds before and 0.5 of fading make 2.5.
  // Halfway through, the state is still Stopping.
  song->Stop(0.5f);
  Loop::Play(0.25f);
  EXPECT_EQ(song->GetState(), State::Stopping);
  Loop::Play(0.25f);
  EXPECT_EQ(song->GetState(), State::Stopped);
  EXPECT_NEAR(song->Position(), 2.5f, 1e-3);

  song->SetPosition(song->Length() - 1);  // before it starts: that is where it begins
  song->Start();
  EXPECT_NEAR(song->Position(), song->Length() - 1, 1e-3);
  // Longer than the one second that is left. The song stops by itself, and its position stays at
  // the length instead of running past it.
  Loop::Play(1.1f);
  EXPECT_EQ(song->GetState(), State::Stopped);
  EXPECT_NEAR(song->Position(), song->Length(), 1e-3);
  song->Start();  // played out: from the beginning
  EXPECT_NEAR(song->Position(), 0, 1e-3);

  const Held<SoundInstance> loop = Sound::Make("event:/DeckShuffle");
  loop->Start();
  // After two and a half rounds it still plays, and its position has wrapped to half the length.
  Loop::Play(loop->Length() * 2.5f);
  EXPECT_EQ(loop->GetState(), State::Playing);
  EXPECT_NEAR(loop->Position(), loop->Length() / 2, 1e-2);

  // A name without an event still gives an instance that can be used: starting it does nothing,
  // and its length is 0.
  const Held<SoundInstance> unknown = Sound::Make("event:/NoSuchSound");
  unknown->Start();
  EXPECT_EQ(unknown->GetState(), State::Stopped);
  EXPECT_EQ(unknown->Length(), 0);
  Loop::End();
}

namespace {
// Stands in for the ears. `last`, `steepest` and `energy` run on from one call of Hear to the
// next, while the peak is that of a single call.
struct Listener {
  Mixer mixer;
  float last = 0, steepest = 0;  // from one sample to the next: a click is steep
  float energy = 0;              // of all that was heard
  float Hear(float seconds) {    // the loudest moment
    constexpr int step = 480;
    std::vector<float> stereo(2 * step);
    float peak = 0;
    // Only whole blocks are played; a rest shorter than `step` is dropped.
    for (int i = 0; i < int(seconds * Mixer::rate) / step; ++i) {
      // Prepare has to run until nothing is left to do before each Mix.
      while (mixer.Prepare()) {
      }
      mixer.Mix(stereo.data(), step);
      for (const float sample : stereo) peak = std::max(peak, std::abs(sample)), energy += sample * sample;
      // Steps over one channel only, since left and right alternate. `last` outlives the block, so
      // a jump at the seam of two blocks is measured too.
      for (size_t k = 0; k < stereo.size(); k += 2)
        steepest = std::max(steepest, std::abs(stereo[k] - std::exchange(last, stereo[k])));
    }
    return peak;
  }
};
}  // namespace

TEST(Sound, EachIsHeardAndNoneTooLoud) {
  for (const SoundEvent* event : SoundBank::Events()) {
    if (!event->sound || SoundBank::Length(*event) > 5) continue;  // the long ones take long to make
    // A new one for each event, so nothing of the sound before still rings in the peak.
    Listener listener;
    listener.mixer.Play(*event, 0.5f, 0);  // where the player's volume stands at first
    const float peak = listener.Hear(std::min(2.0f, SoundBank::Length(*event)));
    EXPECT_GT(peak, 0.03f) << event->path;
    EXPECT_LT(peak, 0.65f) << event->path;
  }
}

TEST(Sound, TooManyMakeWayForEachOther) {
  // Starts all copies at the same moment in a mixer of their own. Four equal sounds simply added
  // would be four times as loud as one; the check allows one and a half times.
  const auto peakOf = [](const char* name, int times) {
    Listener listener;
    while (times-- > 0) listener.mixer.Play(*SoundBank::Find(name), 1, 0);
    return listener.Hear(0.3f);
  };
  EXPECT_LT(peakOf("event:/CoinBounce", 50), peakOf("event:/MonsterHit", 1));
  EXPECT_LT(peakOf("event:/CardMoves", 4), 1.5f * peakOf("event:/CardMoves", 1)) << "four begin together";

  // Plays the whole group at each moment, 15 ms apart, and then hears the end. Five coins in 8
  // moments are the forty of the check below.
  const auto energyOf = [](const List<std::string>& sounds, int moments = 1) {
    Listener listener;
    while (moments-- > 0) {
      for (const std::string& name : sounds) listener.mixer.Play(*SoundBank::Find("event:/" + name), 0.5f, 0);
      listener.Hear(0.015f);
    }
    listener.Hear(0.3f);
    return listener.energy;
  };
  EXPECT_GT(energyOf({"CardDeselect", "CardMoves", "AttackSword", "MonsterHit", "CardDissapear"}),
            2 * energyOf({"CardDeselect", "PotionDrink"}))
      << "a kill and a sip";
  const List<std::string> coins{"CoinBounce", "CoinBounce", "CoinBounce", "CoinBounce", "CoinBounce"};
  EXPECT_GT(energyOf(coins, 8), 2 * energyOf(coins)) << "forty coins and five";
  EXPECT_GT(energyOf(coins), energyOf({"CoinBounce"})) << "five coins and one";

  Listener listener;
  listener.mixer.Play(*SoundBank::Find("event:/MogorLost"), 1, 0);
  listener.Hear(0.1f);
  // The steepest step of the sound alone is the measure: if it were cut off when the others push
  // in, a steeper one would appear.
  const float usual = listener.steepest;
  // Up to 24 others start at volume 0. They add nothing to hear themselves but compete with the
  // first sound for a place.
  int others = 0;
  for (const SoundEvent* event : SoundBank::Events())
    if (event->sound && !event->isLoop && !event->isMusic && others++ < 24) listener.mixer.Play(*event, 0, 0);
  listener.Hear(0.1f);
  EXPECT_LE(listener.steepest, usual) << "it was cut off";
  EXPECT_LT(listener.Hear(0.1f), 0.1f) << "it goes on: only the room should ring";
}

// Muting the other bus must change nothing, and muting its own must bring silence. The loop isn't
// ended by that: it is heard again as soon as the volume is back.
TEST(Sound, BusesAndFadesAreObeyed) {
  Listener listener;
  const auto loop = listener.mixer.Play(*SoundBank::Find("event:/DeckShuffle"), 1, 0);
  EXPECT_GT(listener.Hear(0.5f), 0.1f);
  listener.mixer.SetBusVolume(Mixer::Music, 0);
  EXPECT_GT(listener.Hear(0.5f), 0.1f);
  listener.mixer.SetBusVolume(Mixer::Sounds, 0);
  listener.Hear(1.2f);  // the room rings on
  EXPECT_LT(listener.Hear(0.1f), 1e-3f);
  EXPECT_FALSE(listener.mixer.IsAudible());
  listener.mixer.SetBusVolume(Mixer::Sounds, 1);
  EXPECT_GT(listener.Hear(0.5f), 0.1f);
  listener.mixer.Stop(loop, 0.2f);
  listener.Hear(1.4f);
  EXPECT_FALSE(listener.mixer.IsAudible());

  // The part above needs no instruments and has been checked by now; only the music is left out.
  if (!Musicians::HaveInstruments()) GTEST_SKIP() << "the soundfont is missing";
  listener.mixer.SetBusVolume(Mixer::Music, 1);
  const auto song = listener.mixer.Play(*SoundBank::Find("event:/Music/GameTheme1"), 1, 20);
  EXPECT_GT(listener.Hear(0.5f), 0.02f);
  listener.mixer.SetBusVolume(Mixer::Music, 0);
  listener.Hear(1.2f);
  EXPECT_LT(listener.Hear(0.1f), 1e-3f);
}

TEST(Sound, LoopsBeginAgainWithoutAGap) {
  if (!Musicians::HaveInstruments()) GTEST_SKIP() << "the soundfont is missing";
  for (const SoundEvent* event : SoundBank::Events()) {
    if (!event->isLoop) continue;
    const float length = SoundBank::Length(*event);
    Listener listener;
    // Starts shortly before the end: a loop of 10 seconds begins at 8 and one of 1 second at 0.5.
    // The first hearing stops 0.1 seconds before the join.
    listener.mixer.Play(*event, 1, length - std::min(2.0f, length / 2));
    const float before = listener.Hear(std::min(2.0f, length / 2) - 0.1f);
    // Six pieces of 0.15 seconds, the first of them across the join. A gap would leave one of them
    // with less than a twelfth of the peak before.
    for (int i = 0; i < 6; ++i)  // across the join, and on from there
      EXPECT_GT(listener.Hear(0.15f), before / 12) << event->path << ", " << i;
  }
}

namespace {
// A pipe that SDL plays into, as into a file: it loses its device when nobody reads any more.
struct Headphones {
  // The folder's name is the plug: `pipe` can be found only while the folder is called `jack`. The
  // order of the members counts, as the later paths are built from the first.
  const std::string jack = Files::Folder() + "jack", away = jack + ".away", pipe = jack + "/pipe";
  int end = -1;
  Headphones() {
    // Writing to a pipe without a reader would otherwise end the whole test program; now the write
    // just fails.
    std::signal(SIGPIPE, SIG_IGN);
    std::filesystem::create_directory(away);
    mkfifo((away + "/pipe").c_str(), 0600);
    // SDL reads these when it opens its audio, so Headphones must exist before the first sound
    // starts.
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", pipe.c_str(), 1);
    PlugIn();
  }
  ~Headphones() { Pull(); }
  void PlugIn() {
    std::filesystem::rename(away, jack);
    // Without O_NONBLOCK, opening would wait for a writer, and reading for bytes.
    end = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
  }
  void Pull() {
    // Renamed before it is closed, so that whoever loses the pipe can't find it again by its path.
    std::filesystem::rename(jack, away);
    close(end);
  }
  // Waits up to about 3 seconds, 300 times 10 ms, for a byte that isn't zero, since silence is
  // written as zeros. A read that fails gives -1, which becomes an empty range.
  bool AreHeard() const {
    for (int i = 0; i < 300; ++i) {
      char bytes[4096];
      const ssize_t size = read(end, bytes, sizeof bytes);
      if (std::any_of(bytes, bytes + std::max<ssize_t>(size, 0), [](char byte) { return byte != 0; }))
        return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return false;
  }
};
}  // namespace

TEST(Sound, GoesOnWhenHeadphonesArePulledAndPluggedInAgain) {
  SDL_version version;
  SDL_GetVersion(&version);
  if (version.patch >= 50) GTEST_SKIP() << "this SDL changes devices by itself";
  Loop::StartWithoutScreen();
  Sound::isTestHeard = true;
  Sound::SetBusVolume("bus:/Master/Sound", 1);  // another test's player may have switched it off
  {
    Headphones headphones;
    // The same instance must be heard before and after; nobody starts it again. Declared after the
    // headphones, it is released before they are pulled for good.
    const Held<SoundInstance> loop = Sound::Make("event:/DeckShuffle");
    loop->Start();
    EXPECT_TRUE(headphones.AreHeard());
    headphones.Pull();
    std::this_thread::sleep_for(std::chrono::milliseconds(600));  // it has looked for others, in vain
    headphones.PlugIn();
    EXPECT_TRUE(headphones.AreHeard());
  }
  Loop::End();
  // Static, so it would otherwise stay set for the tests that follow.
  Sound::isTestHeard = false;
}
