#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <vector>

#include "platform/sound/SoundSynth.h"

struct MixerVoice;
struct SoundEvent;

// Adds up all that sounds, in a small wooden room. The game's thread starts and stops voices, the device's
// thread calls `Mix`, and a third one does the slow work in `Prepare`: making sounds, playing music ahead.
class Mixer {
 public:
  static constexpr int rate = SoundSynth::rate;
  enum Bus { Master, Music, Sounds };
  using Voice = MixerVoice;
  using VoicePointer = std::shared_ptr<Voice>;

  Mixer();
  ~Mixer();

  // ---- the game
  VoicePointer Play(const SoundEvent& event, float volume, double position);
  void Stop(const VoicePointer& voice, float fadeSeconds);
  void SetVolume(const VoicePointer& voice, float volume);
  void GoTo(const VoicePointer& voice, double position);
  void SetScene(const VoicePointer& voice, int scene);  // of music
  void SetBusVolume(Bus bus, float volume);

  // ---- the device: left and right, one after the other
  void Mix(float* stereo, int frames);

  // ---- the thread in between
  bool Prepare();  // one piece of work; false when there is none
  bool IsAudible() const;
  void Forget();  // all voices

 private:
  class Room;
  void MakeWay(int most, const SoundEvent* event);  // for one more short sound, of this event or of any
  static void FadeOut(Voice& voice, float seconds);
  bool PrepareMusic();
  void MixSound(Voice& voice, float from, float to, int frames);
  void MixMusic(Voice& voice, float from, float to, int frames);
  float Wanted(const Voice& voice) const;

  mutable std::mutex mutex;  // held for less than a millisecond
  std::vector<VoicePointer> voices;
  std::array<float, 3> busVolumes{1, 1, 1};
  std::map<const SoundEvent*, std::shared_ptr<const std::vector<int16_t>>> made;
  std::vector<float> dry, sent;  // stereo; what goes into the room
  std::unique_ptr<Room> room;
  uint32_t dice = 1;
};
