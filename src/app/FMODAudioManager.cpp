/*
 * Turns sound names into events of the bank, plays them and lists their instances. At the start a
 * coroutine lets one frame pass, sets the volumes, builds the table of paths and then starts the
 * endless sweep of stopped instances. Until the table is filled, a request to play only leaves a
 * line in the log and returns nothing. The list serves to find a sound that already plays and to
 * stop one by its name.
 */
#include "app/FMODAudioManager.h"

#include "platform/base/Log.h"
#include "platform/base/Preferences.h"

DESCRIBE(FMODAudioManager)

namespace {

// The path of each name's event; "" where the bank holds none. Names are the last part of a path.
List<std::string> soundEventPaths;

std::string PathOf(SoundName soundEvent) {
  const int index = int(soundEvent);
  const std::string path = index >= 0 && index < soundEventPaths.Count() ? soundEventPaths[index] : "";
  if (path.empty()) Log("FMOD event not found for " + NameOf(soundEvent));
  return path;
}

bool IsPlaying(const Held<SoundInstance>& instance) {
  return instance->GetState() == SoundInstance::State::Playing;
}
bool HasStopped(const Held<SoundInstance>& instance) {
  return instance->GetState() == SoundInstance::State::Stopped;
}

}  // namespace

void PlaySound(SoundName soundEvent) {
  if (FMODAudioManager::Instance) FMODAudioManager::Instance->PlaySoundEvent(soundEvent, true);
}

void PlayCue(MusicName cue) {
  if (FMODAudioManager::Instance) FMODAudioManager::Instance->PlayTemporaryMusicEvent(cue, 0.2f, 0.75f);
}

// ---------------------------------------------------------------- the bank and its volumes

void FMODAudioManager::OnStarted() {
  // The table belongs to the file and not to the manager, so a new manager would otherwise begin
  // with an earlier one's paths.
  soundEventPaths.Clear();
  ::Start(this, CoCheckBankLoad());
}

Co FMODAudioManager::CoCheckBankLoad() {
  co_await FrameEnd();  // the first picture doesn't wait for the sounds
  Preferences& preferences = Preferences::Game();
  // The first time, both volumes become 0.5; the flag keeps later starts from overwriting what was
  // stored since.
  if (!preferences.GetBool("volumeSetup")) {
    preferences.SetFloat("soundVolume", 0.5f);
    preferences.SetFloat("musicVolume", 0.5f);
    preferences.SetBool("volumeSetup", true);
    preferences.Save();
  }
  SetVolume(preferences.GetFloat("soundVolume"), FMODVolumeType::Sound);
  SetVolume(preferences.GetFloat("musicVolume"), FMODVolumeType::Music);
  BuildEventPathLookup();
  ::Start(this, CoClearSounds());
}

void FMODAudioManager::BuildEventPathLookup() {
  soundEventPaths.Resize(int(ValuesOf<FMODSoundEvent>().Count()));
  for (const std::string& path : Sound::Events()) {
    FMODSoundEvent soundEvent;
    // A path that ends in "/CardFlip" fills the slot of `CardFlip`. One without a slash is taken
    // whole, since `npos + 1` is 0. Events that the enumeration doesn't name are passed over.
    if (!ParseEnum(path.substr(path.rfind('/') + 1), soundEvent)) continue;
    std::string& known = soundEventPaths[int(soundEvent)];
    if (known.empty())
      known = path;
    else
      LogError("Duplicate FMOD sound event name '" + NameOf(soundEvent) + "' in multiple banks!");
  }
}

void FMODAudioManager::SetVolume(float volume, FMODVolumeType volumeType) {
  // The enumeration is the index, so the order here must follow it; the assertion checks only the
  // number.
  constexpr const char* buses[] = {"bus:/Master", "bus:/Master/Music", "bus:/Master/Sound"};
  static_assert(std::size(buses) == countOf<FMODVolumeType>);
  Sound::SetBusVolume(buses[int(volumeType)], volume);
}

// ---------------------------------------------------------------- sounds

Held<SoundInstance> FMODAudioManager::PlaySoundEvent(FMODSoundEvent soundEvent, bool canPlaySameTwice,
                                                     Ref<SceneObject> soundPosition) {
  const std::string path = PathOf(soundEvent);
  if (path.empty()) return {};
  // The caller then gets the instance that is already playing, and no second one is started.
  if (!canPlaySameTwice)
    for (const FMODSoundInstance& sound : FMODSoundInstances)
      if (sound.soundEvent == soundEvent && IsPlaying(sound.eventInstance)) return sound.eventInstance;
  const Held<SoundInstance> instance = Sound::Make(path);
  FMODSoundInstances.Add({soundEvent, instance, soundPosition});
  instance->Start();
  // A loop without an object of its own is tied to the canvas. The list keeps only the object that
  // was passed, so a search by object doesn't find such a loop under the canvas.
  const Ref<SceneObject> place = soundPosition ? soundPosition : FindByTag("UICanvas");
  if (place && instance->IsLoop()) ::Start(this, CoEndWithPlace(instance, place));
  return instance;
}

Co FMODAudioManager::CoEndWithPlace(Held<SoundInstance> loop, Ref<SceneObject> place) {
  // A loop that was stopped elsewhere ends the wait too, so the coroutine doesn't linger.
  co_await Until([loop, place] { return !place || !place->IsActive() || !IsPlaying(loop); });
  StopSoundInstance(loop);
}

void FMODAudioManager::PlaySoundEventFromString(const std::string& soundName) {
  FMODSoundEvent soundEvent;
  if (ParseEnum(soundName, soundEvent)) PlaySoundEvent(soundEvent, true);
}

Co FMODAudioManager::CoPlaySoundEventWithDelay(FMODSoundEvent soundEvent, bool canPlaySameTwice,
                                               Ref<SceneObject> soundPosition, float delay) {
  co_await Seconds(delay);
  PlaySoundEvent(soundEvent, canPlaySameTwice, soundPosition);
}

void FMODAudioManager::StopSoundEvent(FMODSoundEvent soundEvent, Ref<SceneObject> soundTransform,
                                      bool ignoreSoundTransform) {
  // Finds the earliest match only. The object narrows the search just when one is given and
  // `ignoreSoundTransform` is false, which isn't the default.
  const int index = FMODSoundInstances.FindIndex([&](const FMODSoundInstance& sound) {
    return sound.soundEvent == soundEvent && !HasStopped(sound.eventInstance) &&
           (ignoreSoundTransform || !soundTransform || sound.eventTransform == soundTransform);
  });
  if (index < 0) return;
  FMODSoundInstances[index].eventInstance->Stop();
  FMODSoundInstances.RemoveAt(index);
}

void FMODAudioManager::StopSoundInstance(const Held<SoundInstance>& instance) {
  // The entry stays listed while the fade runs; the sweep takes it out once the instance has
  // stopped.
  if (instance) instance->FadeOut();
}

void FMODAudioManager::StopAllSoundEvents() {
  for (const FMODSoundInstance& sound : FMODSoundInstances) sound.eventInstance->Stop();
  FMODSoundInstances.Clear();
}

Co FMODAudioManager::CoClearSounds() {
  while (true) {
    // An ended sound can stay listed for about three seconds, which is why the searches also look
    // at the state.
    co_await Seconds(3);
    FMODSoundInstances.RemoveAll(
        [](const FMODSoundInstance& sound) { return HasStopped(sound.eventInstance); });
  }
}
