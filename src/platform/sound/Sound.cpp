/*
 * Plays sound events through a mixer and an SDL audio device, and keeps the time of each instance
 * by the game's clock whether or not it can be heard. An instance works out its position and end
 * itself and hands a voice to the one Speaker, which is made at the first need. The Speaker's
 * thread prepares the mixer's work and opens and closes the device, while SDL calls the mixer for
 * samples. The game's side changes the mixer and then wakes the thread, where the change may call
 * for the device.
 */
#include "platform/sound/Sound.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/objects/App.h"
#include "platform/sound/Mixer.h"
#include "platform/sound/Musicians.h"
#include "platform/sound/SoundBank.h"

namespace {

struct Bus {
  std::string_view path;
  float volume = 1;
};
// The place in this array is the number of the Mixer::Bus, so the two orders have to agree. The
// volumes are kept here so they hold while there is no Speaker, and a new one takes them over.
std::array<Bus, 3> buses{{{"bus:/Master"}, {"bus:/Master/Music"}, {"bus:/Master/Sound"}}};

// The mixer with its device and the thread that works for it. The device is opened when there is something to
// hear, and given back after a while of silence.
class Speaker {
 public:
  Speaker() {
    for (size_t bus = 0; bus < buses.size(); ++bus) mixer.SetBusVolume(Mixer::Bus(bus), buses[bus].volume);
    // Started last, when everything it uses is ready.
    thread = std::thread([this] { Work(); });
  }
  ~Speaker() {
    {
      const std::lock_guard lock(mutex);
      // Set under the lock, or the thread could miss the call between testing for it and falling
      // asleep.
      isStopping = true;
    }
    changed.notify_all();
    // The thread uses the mixer and the device, so it has to end before the members go.
    thread.join();
  }
  void Wake() {
    {
      const std::lock_guard lock(mutex);
      isAwake = true;
    }
    changed.notify_all();
  }
  bool IsBroken() const { return isBroken; }
  void LogProblem() {  // on the game's own thread
    // The text is emptied as it is logged, so each failure shows up once.
    if (isBroken && !problem.empty()) Log("no sound: " + std::exchange(problem, ""));
  }
  void SetPaused(bool paused) {
    // Set before the lock is taken: an Open under way either sees it or has its device paused
    // below.
    isPaused = paused;
    isBroken = false;  // there may be a device by now
    {
      const std::lock_guard lock(deviceMutex);
      if (device) SDL_PauseAudioDevice(device, paused);  // silent when this returns
    }
    Wake();
  }

  Mixer mixer;

 private:
  // Each round does the mixer's waiting work, decides whether a device is needed and then sleeps.
  // With a device open it looks again every 60 milliseconds; without one it sleeps until Wake or
  // the end.
  void Work() {
    using Time = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds patience(20000), glance(60), check(500);
    Time::time_point lastHeard, lastChecked;
    while (true) {
      while (!isStopping && mixer.Prepare()) {
      }
      const bool isWanted = !isPaused && mixer.IsAudible();
      if (isWanted) lastHeard = Time::now();
      if (isWanted && !device && !isBroken) Open();
      if (isWanted && device && Time::now() - lastChecked > check) {
        if (SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) Open();  // headphones were pulled
        lastChecked = Time::now();
      }
      // A pause gives the device back at once, silence only after 20 seconds, so short gaps don't
      // reopen it.
      if (device && (isPaused || Time::now() - lastHeard > patience)) Close();
      std::unique_lock lock(mutex);
      const auto isCalled = [this] { return isAwake || isStopping; };
      if (device)
        changed.wait_for(lock, glance, isCalled);
      else
        changed.wait(lock, isCalled);
      // Cleared under the lock. A Wake that came during the work above has ended the wait at once,
      // so the next round sees its change.
      isAwake = false;
      if (isStopping) break;
    }
    Close();
    SDL_TLSCleanup();  // its last error
  }

  void Open() {
    SDL_AudioSpec wanted{};
    wanted.freq = Mixer::rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;  // a fiftieth of a second: with half of it a desktop's sound server crackles
    wanted.userdata = &mixer;
    wanted.callback = [](void* mixer, Uint8* bytes, int size) {
      // The size is in bytes and a frame has two floats: 8192 bytes are 1024 frames. This runs on
      // SDL's audio thread.
      static_cast<Mixer*>(mixer)->Mix(reinterpret_cast<float*>(bytes), size / int(2 * sizeof(float)));
    };
    const std::lock_guard lock(deviceMutex);
    // The player's own music goes on, and the phone's mute switch counts.
    SDL_SetHint(SDL_HINT_AUDIO_CATEGORY, "ambient");
    SDL_AudioDeviceID opened = 0;
    if (SDL_WasInit(SDL_INIT_AUDIO) || SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
      opened = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    // One that is gone keeps the music's time until there is another.
    if (opened && device) SDL_CloseAudioDevice(device);
    if (opened) device = opened;
    // SDL opens a device paused, so it has to be let go. When the new one failed but an old one is
    // there, that one stays in use.
    if (device) return SDL_PauseAudioDevice(device, isPaused);
    // The text comes before the flag, because the game's thread reads it as soon as the flag is
    // set.
    problem = SDL_GetError();
    isBroken = true;
    mixer.Forget();
  }

  void Close() {
    const std::lock_guard lock(deviceMutex);
    if (device) SDL_CloseAudioDevice(device.exchange(0));
  }

  // The first guards the sleeping and waking of the thread, the second the opening, pausing and
  // closing of the device.
  std::mutex mutex, deviceMutex;
  std::condition_variable changed;
  bool isAwake = false;
  std::atomic<bool> isStopping = false, isPaused = false, isBroken = false;
  std::string problem;  // why it is broken: read only while it is
  std::atomic<SDL_AudioDeviceID> device = 0;
  std::thread thread;
};

// Goes when the app quits, while instances may still be held, so they test it before each use.
std::unique_ptr<Speaker> speaker;

// Null where nobody listens.
Speaker* Listened() {
  if (speaker) {
    speaker->LogProblem();
    // A broken one stays, but nothing is played on it until a pause or resume clears the flag and
    // lets it try again.
    return speaker->IsBroken() ? nullptr : speaker.get();
  }
  if (!(Device::HasPlayer() || Sound::isTestHeard) || App::IsQuitting()) return nullptr;
  // Joined once, even if a Speaker is made again later.
  [[maybe_unused]] static const bool hasJoined = [] {
    App::onPaused.JoinForever([] {
      if (speaker) speaker->SetPaused(true);
    });
    App::onResumed.JoinForever([] {
      if (speaker) speaker->SetPaused(false);
    });
    App::onQuitting.JoinForever([] { speaker = nullptr; });
    return true;
  }();
  speaker = std::make_unique<Speaker>();
  return speaker.get();
}

}  // namespace

// ---------------------------------------------------------------- instances

SoundInstance::~SoundInstance() {
  // Other sounds are left to play to their end without their holder.
  if (event && event->isLoop) FadeOut();
}

// Replaces the voice with a new one at the present Position, so the times have to be set before.
// Without a listener or the instruments there is no voice, but the instance still counts as
// playing.
void SoundInstance::Sing() {
  if (voice && speaker) speaker->mixer.Stop(voice, 0);
  voice = nullptr;
  Speaker* const listened = Listened();
  if (!listened || (event->music && !Musicians::HaveInstruments())) return;
  voice = listened->mixer.Play(*event, volume, Position());
  listened->mixer.SetScene(voice, scene);
  listened->Wake();
}

void SoundInstance::Start() {
  if (!event) return;
  // A position set while it was stopped counts for one start; the next begins at 0 again.
  if (!std::exchange(isPut, false)) from = 0;
  // Began is where position 0 would lie: put to 2 seconds at the time 10, it is 8, and a sound of
  // 5 seconds ends at 13.
  began = Clock::Now() - Clock::ToMicros(from);
  ends = event->isLoop ? INT64_MAX : began + Clock::ToMicros(Length());
  isStopping = false;
  Sing();
}

void SoundInstance::Stop(float fadeSeconds) {
  if (GetState() == State::Stopped) return;
  if (voice && speaker) speaker->mixer.Stop(voice, fadeSeconds);
  // A fade can't outlast the sound: with 3 seconds left, a fade of 5 ends after 3.
  ends = std::min(ends, Clock::Now() + Clock::ToMicros(fadeSeconds));
  isStopping = true;
}

void SoundInstance::FadeOut() {
  if (event) Stop(event->fadeOut);
}

void SoundInstance::SetVolume(float to) {
  volume = to;
  if (!voice || !speaker) return;
  speaker->mixer.SetVolume(voice, volume);
  // It may have been too quiet to need a device, and the thread has to look again.
  speaker->Wake();
}

void SoundInstance::SetParameter(std::string_view name, float value) {
  if (name != "MusicScene") return;
  // Kept even without a voice, for Sing to hand on to the next one.
  scene = int(value);
  if (voice && speaker) speaker->mixer.SetScene(voice, scene);
}

bool SoundInstance::IsLoop() const { return event && event->isLoop; }

float SoundInstance::Length() const { return event ? SoundBank::Length(*event) : 0; }

SoundInstance::State SoundInstance::GetState() const {
  if (Clock::Now() >= ends) return State::Stopped;
  return isStopping ? State::Stopping : State::Playing;
}

float SoundInstance::Position() const {
  if (isPut || ends == 0) return from;
  // The time stands still at the end, so a stopped sound tells where it stopped. A loop wraps
  // around: 50 seconds into one of 20 is 10.
  const float position = float(std::min(Clock::Now(), ends) - began) * 1e-6f;
  return event->isLoop ? std::fmod(position, Length()) : position;
}

void SoundInstance::SetPosition(float seconds) {
  if (!event) return;
  seconds = std::clamp(seconds, 0.0f, Length());
  if (GetState() == State::Stopped) {
    from = seconds;
    isPut = true;
    return;
  }
  began = Clock::Now() - Clock::ToMicros(seconds);
  // While it fades out the end stays, so a jump doesn't make the fade longer.
  if (!event->isLoop && !isStopping) ends = began + Clock::ToMicros(Length());
  if (voice && speaker) speaker->mixer.GoTo(voice, seconds);
}

// ---------------------------------------------------------------- events and buses

const List<std::string>& Sound::Events() {
  static const List<std::string> paths =
      SoundBank::Events().Select([](const SoundEvent* event) { return event->path; });
  return paths;
}

bool Sound::HasEvent(std::string_view path) { return SoundBank::Find(path) != nullptr; }

Held<SoundInstance> Sound::Make(std::string_view path) {
  const Held<SoundInstance> instance = New<SoundInstance>();
  // Null for an unknown path: such an instance has the length 0, and Start does nothing.
  instance->event = SoundBank::Find(path);
  return instance;
}

void Sound::SetBusVolume(std::string_view path, float volume) {
  for (size_t bus = 0; bus < buses.size(); ++bus) {
    if (buses[bus].path != path) continue;
    // Remembered first, so it also counts for a Speaker made later.
    buses[bus].volume = volume;
    if (!speaker) continue;
    speaker->mixer.SetBusVolume(Mixer::Bus(bus), volume);
    speaker->Wake();
  }
}

float Sound::BusVolume(std::string_view path) {
  const auto found =
      std::find_if(buses.begin(), buses.end(), [&](const Bus& bus) { return bus.path == path; });
  return found == buses.end() ? 0 : found->volume;
}
