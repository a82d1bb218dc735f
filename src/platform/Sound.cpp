/*
 * A silent sound bank: no event is known, and instances stay stopped with length 0. Only volumes
 * are remembered, so that they can be read back.
 */
#include "platform/Sound.h"

#include <map>

struct SoundInstance::Voice {};

void SoundInstance::Start() {}
void SoundInstance::Stop(float) {}
void SoundInstance::SetVolume(float to) { volume = to; }
void SoundInstance::SetParameter(std::string_view, float) {}
float SoundInstance::Position() const { return 0; }
void SoundInstance::SetPosition(float) {}
float SoundInstance::Length() const { return 0; }
SoundInstance::State SoundInstance::GetState() const { return State::Stopped; }

namespace {
// `std::less<>` lets `find` take a `string_view` without building a string.
std::map<std::string, float, std::less<>> volumes;
}

bool Sound::HasEvent(std::string_view) { return false; }
// Even an unknown path gets an instance, so callers needn't test for null.
Held<SoundInstance> Sound::Make(std::string_view) { return New<SoundInstance>(); }
void Sound::PlayOnce(std::string_view) {}
void Sound::SetBusVolume(std::string_view bus, float volume) { volumes[std::string(bus)] = volume; }
float Sound::BusVolume(std::string_view bus) {
  const auto found = volumes.find(bus);
  // A bus that was never set counts as full volume.
  return found == volumes.end() ? 1 : found->second;
}
