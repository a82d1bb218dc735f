#include "platform/sound/Mixer.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "platform/sound/Musicians.h"
#include "platform/sound/SoundBank.h"

namespace {
constexpr int mostSounds = 24;      // at once; the oldest makes way
constexpr int mostEqual = 4;        // of one event: fifty coins are no louder than a blow
constexpr size_t ahead = 1 << 14;   // frames of music played ahead: a third of a second
constexpr size_t musicStep = 2048;  // frames
constexpr float loudness = 1.7f;    // the buses usually stand at a half
constexpr float silence = 1e-4f;
constexpr double oneMoment = 0.01;  // seconds
}  // namespace

// All fields belong to whoever holds the mixer's mutex, but the musicians to the thread in between.
struct MixerVoice {
  MixerVoice(const SoundEvent& event, float volume) : event(event), volume(volume) {}
  const SoundEvent& event;
  float volume;
  float gain = 0;            // as heard at the end of the last mix
  float fade = 1, fall = 0;  // while it is stopped: what is left, and how much goes with each frame
  bool isOver = false;

  double at = 0;  // where it is, in its own frames
  double step = 1;
  std::shared_ptr<const std::vector<int16_t>> samples;  // of a sound

  std::shared_ptr<const Score> score;  // of music
  std::unique_ptr<Musicians> musicians;
  int scene = 0;
  std::vector<float> left, right;  // played ahead, `ready` frames from `first` on, round and round
  size_t first = 0, ready = 0;
  double readyAt = -1;  // where the first one of them belongs; -1: the musicians must look for their place
};

namespace {
bool IsShort(const MixerVoice& voice) {  // and not on its way out
  return !voice.isOver && voice.fall == 0 && !voice.event.isMusic && !voice.event.isLoop;
}
}  // namespace

// ---------------------------------------------------------------- the room

// Four echoes that feed each other; the boards swallow the high tones.
class Mixer::Room {
 public:
  void Add(const float* sent, float* stereo, int frames) {
    for (int i = 0; i < frames; ++i) {
      low += 0.03f * (sent[i] - low);  // a small room doesn't boom
      const float in = sent[i] - low;
      std::array<float, 4> back;
      for (size_t e = 0; e < echoes.size(); ++e) {
        Echo& echo = echoes[e];
        echo.soft += 0.45f * (echo.line[echo.at] - echo.soft);
        back[e] = echo.soft * 0.76f;
      }
      const float a = back[0] + back[1], b = back[0] - back[1], c = back[2] + back[3], d = back[2] - back[3];
      const std::array<float, 4> next{0.5f * (a + c), 0.5f * (b + d), 0.5f * (a - c), 0.5f * (b - d)};
      for (size_t e = 0; e < echoes.size(); ++e) {
        Echo& echo = echoes[e];
        echo.line[echo.at] = next[e] + in;
        echo.at = echo.at + 1 == echo.line.size() ? 0 : echo.at + 1;
      }
      stereo[2 * i] += back[0] + back[2];
      stereo[2 * i + 1] += back[1] + back[3];
    }
  }

  int ringsOn = 0;  // frames until nothing is left

 private:
  struct Echo {
    std::vector<float> line;
    size_t at = 0;
    float soft = 0;
    explicit Echo(size_t length) : line(length) {}
  };
  float low = 0;
  std::array<Echo, 4> echoes{Echo(601), Echo(887), Echo(1277), Echo(1723)};  // 12 to 36 ms
};

Mixer::Mixer() : room(std::make_unique<Room>()) {}
Mixer::~Mixer() = default;

// ---------------------------------------------------------------- the game

Mixer::VoicePointer Mixer::Play(const SoundEvent& event, float volume, double position) {
  const VoicePointer voice = std::make_shared<Voice>(event, volume);
  SoundBank::Length(event);  // the score is read on this thread
  voice->score = event.score;
  const std::lock_guard lock(mutex);
  dice = dice * 1664525 + 1013904223;
  voice->step = 1 + double(event.vary) * double(int32_t(dice)) / 2147483648.0;
  voice->at = position * rate;
  // Four cards that turn together are no bang.
  const bool isDoubled = std::any_of(voices.begin(), voices.end(), [&event](const VoicePointer& other) {
    return &other->event == &event && IsShort(*other) && other->at < oneMoment * rate;
  });
  if (isDoubled) voice->volume *= 0.3f;
  if (position == 0) voice->gain = Wanted(*voice);  // a hit is there at once
  MakeWay(mostEqual, &event);
  MakeWay(mostSounds, nullptr);
  voices.push_back(voice);
  return voice;
}

void Mixer::MakeWay(int most, const SoundEvent* event) {
  const auto counts = [event](const VoicePointer& one) {
    return IsShort(*one) && (!event || &one->event == event);
  };
  std::vector<VoicePointer> others;
  std::copy_if(voices.begin(), voices.end(), std::back_inserter(others), counts);
  if (int(others.size()) < most) return;
  // The oldest goes; of one event the faintest, for the first of many that begin together is the loudest.
  const auto isFainter = [event](const VoicePointer& one, const VoicePointer& other) {
    return event && one->volume < other->volume;
  };
  Voice& leaving = **std::min_element(others.begin(), others.end(), isFainter);
  if (leaving.at == 0) leaving.gain = 0;  // nobody has heard it yet
  FadeOut(leaving, 0);
}

void Mixer::Stop(const VoicePointer& voice, float fadeSeconds) {
  const std::lock_guard lock(mutex);
  FadeOut(*voice, fadeSeconds);
}

void Mixer::FadeOut(Voice& voice, float seconds) {
  constexpr float shortest = 0.005f;  // less would click
  voice.fall = 1 / (std::max(shortest, seconds) * rate);
}

void Mixer::SetVolume(const VoicePointer& voice, float volume) {
  const std::lock_guard lock(mutex);
  voice->volume = volume;
}

void Mixer::GoTo(const VoicePointer& voice, double position) {
  const std::lock_guard lock(mutex);
  voice->at = position * rate;
}

void Mixer::SetScene(const VoicePointer& voice, int scene) {
  const std::lock_guard lock(mutex);
  voice->scene = scene;
}

void Mixer::SetBusVolume(Bus bus, float volume) {
  const std::lock_guard lock(mutex);
  busVolumes[bus] = volume;
}

// ---------------------------------------------------------------- the device

float Mixer::Wanted(const Voice& voice) const {
  return loudness * voice.volume * voice.fade * voice.event.volume * busVolumes[Master] *
         busVolumes[voice.event.isMusic ? Music : Sounds];
}

bool Mixer::IsAudible() const {
  const std::lock_guard lock(mutex);
  return room->ringsOn > 0 || std::any_of(voices.begin(), voices.end(), [&](const VoicePointer& voice) {
           return !voice->isOver && Wanted(*voice) > silence;
         });
}

void Mixer::MixSound(Voice& voice, float from, float to, int frames) {
  if (!voice.samples) return;  // it is being made
  const std::vector<int16_t>& samples = *voice.samples;
  const double end = double(samples.size());
  const float change = (to - from) / float(frames) / 32768, toRoom = voice.event.room;
  float gain = from / 32768;
  for (int i = 0; i < frames; ++i, gain += change, voice.at += voice.step) {
    if (voice.at >= end) {
      if (!voice.event.isLoop) break;
      voice.at = std::fmod(voice.at, end);
    }
    const size_t index = size_t(voice.at), next = index + 1 == samples.size() ? 0 : index + 1;
    const float part = float(voice.at - double(index));
    const float sample = gain * (float(samples[index]) + part * float(samples[next] - samples[index]));
    dry[size_t(2 * i)] += sample;
    dry[size_t(2 * i + 1)] += sample;
    sent[size_t(i)] += sample * toRoom;
  }
}

void Mixer::MixMusic(Voice& voice, float from, float to, int frames) {
  if (voice.readyAt != voice.at) return;  // the musicians are looking for their place
  const int count = std::min(frames, int(voice.ready));
  const float change = (to - from) / float(frames), toRoom = voice.event.room;
  float gain = from;
  for (int i = 0; i < count; ++i, gain += change) {
    const float left = gain * voice.left[voice.first], right = gain * voice.right[voice.first];
    dry[size_t(2 * i)] += left;
    dry[size_t(2 * i + 1)] += right;
    sent[size_t(i)] += 0.5f * (left + right) * toRoom;
    voice.first = (voice.first + 1) % ahead;
  }
  voice.ready -= size_t(count);
  voice.readyAt = voice.at += count;
}

void Mixer::Mix(float* stereo, int frames) {
  const std::lock_guard lock(mutex);
  dry.assign(size_t(2 * frames), 0);
  sent.assign(size_t(frames), 0);
  bool isSomethingHeard = false;
  for (const VoicePointer& voice : voices) {
    if (voice->isOver) continue;
    voice->fade = std::max(0.0f, voice->fade - voice->fall * float(frames));
    const float from = voice->gain, to = voice->gain = Wanted(*voice);
    const bool isSound = voice->event.sound != nullptr;
    if (from <= silence && to <= silence) {
      voice->at += frames;  // time goes on for what nobody hears
    } else {
      isSomethingHeard = true;
      if (isSound)
        MixSound(*voice, from, to, frames);
      else
        MixMusic(*voice, from, to, frames);
    }
    const double length =
        isSound && voice->samples ? double(voice->samples->size()) : double(voice->event.length) * rate;
    voice->isOver = voice->fade <= 0 || (!voice->event.isLoop && voice->at >= length);
  }

  if (isSomethingHeard) room->ringsOn = rate;
  if (room->ringsOn > 0) {
    room->Add(sent.data(), dry.data(), frames);
    room->ringsOn -= frames;
  }
  constexpr float knee = 0.75f;  // what is louder is pressed down, never cut off
  for (int i = 0; i < 2 * frames; ++i) {
    const float sample = dry[size_t(i)], size = std::abs(sample);
    stereo[i] = size <= knee
                    ? sample
                    : std::copysign(knee + (1 - knee) * std::tanh((size - knee) / (1 - knee)), sample);
  }
}

// ---------------------------------------------------------------- the thread in between

void Mixer::Forget() {
  std::vector<VoicePointer> all;
  const std::lock_guard lock(mutex);
  all.swap(voices);
}

bool Mixer::Prepare() {
  const SoundEvent* wanted = nullptr;
  std::vector<VoicePointer> over;  // to let musicians go takes a while
  {
    const std::lock_guard lock(mutex);
    const auto firstOver = std::stable_partition(voices.begin(), voices.end(),
                                                 [](const VoicePointer& voice) { return !voice->isOver; });
    over.assign(firstOver, voices.end());
    voices.erase(firstOver, voices.end());
    for (const VoicePointer& voice : voices) {
      if (voice->samples || !voice->event.sound || Wanted(*voice) <= silence) continue;
      const auto found = made.find(&voice->event);
      if (found != made.end())
        voice->samples = found->second;
      else
        wanted = &voice->event;
    }
  }
  if (!wanted) return PrepareMusic();
  auto samples = std::make_shared<const std::vector<int16_t>>(SoundSynth::Make(*wanted->sound));
  const std::lock_guard lock(mutex);
  made[wanted] = std::move(samples);
  return true;
}

bool Mixer::PrepareMusic() {
  VoicePointer neediest;
  double from = 0;
  int scene = 0;
  bool isLost = false;
  {
    const std::lock_guard lock(mutex);
    for (const VoicePointer& voice : voices) {
      if (!voice->score || Wanted(*voice) <= silence) continue;
      if (voice->readyAt != voice->at) voice->ready = 0;
      if (voice->ready + musicStep <= ahead && (!neediest || voice->ready < neediest->ready))
        neediest = voice;
    }
    if (!neediest) return false;
    isLost = neediest->readyAt != neediest->at;
    from = neediest->at;
    scene = neediest->scene;
  }
  if (!neediest->musicians) {
    neediest->musicians = std::make_unique<Musicians>(neediest->score, neediest->event.isLoop, rate);
    neediest->left.resize(ahead);
    neediest->right.resize(ahead);
  }
  const double length = double(neediest->event.length) * rate;
  if (isLost) neediest->musicians->GoTo((neediest->event.isLoop ? std::fmod(from, length) : from) / rate);
  neediest->musicians->SetScene(scene);
  std::array<float, musicStep> left, right;
  neediest->musicians->Play(left.data(), right.data(), musicStep);

  const std::lock_guard lock(mutex);
  if (isLost) {
    neediest->first = neediest->ready = 0;
    neediest->readyAt = from;
  }
  for (size_t i = 0; i < musicStep; ++i) {
    const size_t place = (neediest->first + neediest->ready + i) % ahead;
    neediest->left[place] = left[i];
    neediest->right[place] = right[i];
  }
  neediest->ready += musicStep;
  return true;
}
