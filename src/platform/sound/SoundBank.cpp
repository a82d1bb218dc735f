/*
 * Reads the sound files once and answers lookups from them by path or by name. The first call to
 * Get builds the one Bank, which owns the records it read and fills its maps with pointers into
 * them, so the records must live as long as the maps. Sounds and music both become a SoundEvent,
 * told apart by which recipe pointer is set. Lengths and scores are worked out on demand and kept
 * in the event.
 */
#include "platform/sound/SoundBank.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/scenes/Content.h"
#include "platform/sound/MusicRecipe.h"
#include "platform/sound/Score.h"
#include "platform/sound/SoundRecipe.h"
#include "platform/sound/SoundSynth.h"

DESCRIBE(SoundLayer)
DESCRIBE(NoiseLayer)
DESCRIBE(StrikeLayer)
DESCRIBE(PluckLayer)
DESCRIBE(ToneLayer)
DESCRIBE(VoiceLayer)
DESCRIBE(UseLayer)
DESCRIBE(SoundRecipe)
DESCRIBE(MusicPart)
DESCRIBE(MusicDrum)
DESCRIBE(MusicTune)
DESCRIBE(MusicRecipe)

namespace {

struct SoundFile : Record {
  FIELDS(SoundFile)
  FIELD(List<Held<SoundRecipe>>, sound);
  FIELD(List<Held<MusicRecipe>>, music);
  FIELD(List<Held<MusicTune>>, tune);
};
DESCRIBE(SoundFile)

struct Bank {
  List<Held<SoundFile>> files;
  // A map leaves its entries in place while it grows, so the list of events can hold their
  // addresses.
  std::map<std::string, SoundEvent, std::less<>> byPath;
  std::map<std::string, const SoundRecipe*, std::less<>> sounds;
  std::map<std::string, const MusicTune*, std::less<>> tunes;
  List<const SoundEvent*> events;

  Bank() {
    std::error_code none;  // a missing folder is an empty one
    std::vector<std::string> paths;
    for (const auto& entry : std::filesystem::directory_iterator(Assets::Folder() + "/sounds", none))
      if (entry.path().extension() == ".xml") paths.push_back("sounds/" + entry.path().filename().string());
    // A folder lists its files in no fixed order; sorting makes the same recipe win on each run
    // when a name occurs twice.
    std::sort(paths.begin(), paths.end());
    for (const std::string& path : paths) files.Add(Content::ReadRecord<SoundFile>(path));
    for (const Held<SoundFile>& file : files) {
      for (const Held<MusicTune>& tune : file->tune) tunes[tune->name] = tune.Get();
      for (const Held<SoundRecipe>& sound : file->sound) Add(*sound);
      for (const Held<MusicRecipe>& music : file->music) Add(*music);
    }
    // Has to wait until byPath is full. The list comes out in the order of the paths.
    for (const auto& [path, event] : byPath) events.Add(&event);
  }

  void Add(const SoundRecipe& sound) {
    sounds[sound.name] = &sound;
    SoundEvent& event = New(sound.name, sound.isMusic);
    event.isLoop = sound.loop > 0;
    event.volume = sound.volume;
    event.vary = sound.vary;
    event.room = sound.room;
    event.fadeOut = sound.fadeOut;
    event.sound = &sound;
  }
  void Add(const MusicRecipe& music) {
    SoundEvent& event = New(music.name, true);
    event.isLoop = music.isLoop;
    event.volume = music.volume;
    event.room = music.room;
    event.fadeOut = music.fadeOut;
    event.music = &music;
  }
  SoundEvent& New(const std::string& name, bool isMusic) {
    const std::string path = (isMusic ? "event:/Music/" : "event:/") + name;
    // A second recipe with this path fills the same entry, so the settings it brings replace the
    // earlier ones.
    if (byPath.contains(path)) LogError("content/sounds has " + path + " twice");
    SoundEvent& event = byPath[path];
    event.path = path;
    event.isMusic = isMusic;
    return event;
  }
};

const Bank& Get() {
  // Built by the first caller while others wait. Bank's constructor must not call Get itself, as
  // it would re-enter this initialisation.
  static const Bank& bank = *new Bank();  // the mixer's thread may outlast everything else
  return bank;
}

template <class T>
const T* Look(const std::map<std::string, const T*, std::less<>>& all, std::string_view name) {
  // std::less<> lets the map compare a string_view directly, without making a string for each
  // lookup.
  const auto found = all.find(name);
  return found == all.end() ? nullptr : found->second;
}

}  // namespace

const List<const SoundEvent*>& SoundBank::Events() { return Get().events; }

const SoundEvent* SoundBank::Find(std::string_view path) {
  const auto found = Get().byPath.find(path);
  return found == Get().byPath.end() ? nullptr : &found->second;
}

const SoundRecipe* SoundBank::FindSound(std::string_view name) { return Look(Get().sounds, name); }
const MusicTune* SoundBank::FindTune(std::string_view name) { return Look(Get().tunes, name); }

float SoundBank::Length(const SoundEvent& event) {
  // A length below 0 means that it has not been worked out yet.
  if (event.length >= 0) return event.length;
  if (event.music && !event.score) event.score = Score::Read(*event.music);
  event.length = event.music ? event.score->length : SoundSynth::Length(*event.sound);
  return event.length;
}

List<std::string> SoundBank::FindMistakes() {
  List<std::string> mistakes;
  for (const SoundEvent* event : Events())
    mistakes.AddAll(event->music ? Score::Read(*event->music)->mistakes
                                 : SoundSynth::FindMistakes(*event->sound));
  return mistakes;
}
