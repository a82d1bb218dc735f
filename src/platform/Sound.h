#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "platform/Ref.h"

struct SoundEvent;  // an authored event of the bank

// One playing (or prepared) sound or piece of music. It keeps time also where nothing can be heard.
class SoundInstance : public Kept {
 public:
  enum class State { Stopped, Playing, Stopping };
  void Start();  // from the beginning
  void Stop(float fadeSeconds = 0);
  void SetVolume(float volume);  // 0 to 1
  float Volume() const { return volume; }
  void SetParameter(std::string_view name, float value);
  float Position() const;  // seconds
  void SetPosition(float seconds);
  float Length() const;  // 0 for an unknown event
  State GetState() const;

 private:
  friend class Sound;
  const SoundEvent* event = nullptr;
  float volume = 1;
  struct Voice;
  std::shared_ptr<Voice> voice;
};

// The bank of content/sounds: events by path ("event:/CardFlip", "event:/Music/MainTheme") and buses with a
// volume ("bus:/Master", "bus:/Master/Music", "bus:/Master/Sound"). An unknown event is silent.
class Sound {
 public:
  static bool HasEvent(std::string_view path);
  static Held<SoundInstance> Make(std::string_view path);
  static void PlayOnce(std::string_view path);
  static void SetBusVolume(std::string_view bus, float volume);
  static float BusVolume(std::string_view bus);
};
