#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "platform/base/Clock.h"
#include "platform/base/List.h"
#include "platform/base/Ref.h"

struct MixerVoice;
struct SoundEvent;  // an authored event of the bank

// One playing (or prepared) sound or piece of music. It keeps time by the game's clock, also where nothing
// can be heard. A loop ends with its last holder; anything else plays to its end.
class SoundInstance : public Kept {
 public:
  enum class State { Stopped, Playing, Stopping };
  ~SoundInstance() override;
  void Start();                      // from the beginning, or from where it was put since it stopped
  void Stop(float fadeSeconds = 0);  // 0: at once
  void FadeOut();                    // as long as its author wanted
  void SetVolume(float volume);      // 0 to 1
  float Volume() const { return volume; }
  // "MusicScene" (0 in menus, 1 in a run, 2 by the scores) changes who plays; there is no other yet.
  void SetParameter(std::string_view name, float value);
  float Position() const;  // seconds; of one that has stopped, where that was
  void SetPosition(float seconds);
  float Length() const;  // seconds; 0 for an unknown event
  State GetState() const;
  bool IsLoop() const;

 private:
  friend class Sound;
  void Sing();

  const SoundEvent* event = nullptr;
  float volume = 1;
  float from = 0;                     // where it stands while it doesn't play
  bool isPut = false;                 // there by SetPosition
  Clock::Micros began = 0, ends = 0;  // of position 0, and when it stops; never for a loop
  bool isStopping = false;
  int scene = 0;
  std::shared_ptr<MixerVoice> voice;  // absent where nobody hears it
};

// The bank of content/sounds: events by path ("event:/CardFlip", "event:/Music/TitleTheme") and buses with a
// volume ("bus:/Master", "bus:/Master/Music", "bus:/Master/Sound"). An unknown event is silent.
class Sound {
 public:
  static const List<std::string>& Events();  // all paths
  static bool HasEvent(std::string_view path);
  static Held<SoundInstance> Make(std::string_view path);
  static void SetBusVolume(std::string_view bus, float volume);
  static float BusVolume(std::string_view bus);  // 1 until it is set; 0 for an unknown one
  static inline bool isTestHeard = false;        // a test listens, without a window
};
