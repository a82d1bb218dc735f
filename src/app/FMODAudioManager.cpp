#include "app/FMODAudioManager.h"

#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "playerdata/PersistentDataManager.h"

DESCRIBE(FMODAudioManager)

namespace {
bool IsPlaying(const Held<SoundInstance>& instance) {
  return instance->GetState() == SoundInstance::State::Playing;
}
}  // namespace

void PlaySound(FMODAudioManager::FMODSoundEvent soundEvent) {
  if (FMODAudioManager::Instance) FMODAudioManager::Instance->PlaySoundEvent(soundEvent, true);
}

// ---------------------------------------------------------------- sounds

void FMODAudioManager::ForgetEnded() {
  sounds.RemoveAll(
      [](const Playing& sound) { return sound.instance->GetState() == SoundInstance::State::Stopped; });
}

Held<SoundInstance> FMODAudioManager::PlaySoundEvent(FMODSoundEvent soundEvent, bool canPlaySameTwice,
                                                     Ref<SceneObject>) {
  const std::string path = "event:/" + std::string(NameOf(soundEvent));
  if (!Sound::HasEvent(path)) return {};
  ForgetEnded();
  if (!canPlaySameTwice)
    for (const Playing& sound : sounds)
      if (sound.soundEvent == soundEvent && IsPlaying(sound.instance)) return sound.instance;
  sounds.Add({soundEvent, Sound::Make(path)});
  sounds.Last().instance->Start();
  return sounds.Last().instance;
}

void FMODAudioManager::StopSoundEvent(FMODSoundEvent soundEvent, Ref<SceneObject>, bool) {
  const int index = sounds.FindIndex([&](const Playing& sound) { return sound.soundEvent == soundEvent; });
  if (index < 0) return;
  sounds[index].instance->Stop();
  sounds.RemoveAt(index);
}

// ---------------------------------------------------------------- music

void FMODAudioManager::PlayMusicEvent(FMODMusicEvent musicEvent) {
  const std::string path = "event:/Music/" + std::string(NameOf(musicEvent));
  if (!Sound::HasEvent(path)) return;
  for (const Music& piece : music) {
    if (piece.musicEvent != musicEvent) continue;
    if (piece.instance->GetState() == SoundInstance::State::Stopped) piece.instance->Start();
    return;
  }
  music.Add({musicEvent, Sound::Make(path)});
  music.Last().instance->Start();
}

void FMODAudioManager::StopAllMusicEvents() {
  for (const Music& piece : music) piece.instance->Stop(0.5f);
  music.Clear();
}

void FMODAudioManager::PlayGamePlayMusic() {
  using enum FMODMusicEvent;
  if (availableGameThemes.IsEmpty()) availableGameThemes = {GameTheme1, GameTheme2, GameThemeThistlewind};
  const GameMode& mode = *PersistentDataManager::Instance->gameState->gameMode;
  PlayMusicEvent(TorchLoop);
  if (mode.variant != GameMode::ModeVariant::normal) return PlayMusicEvent(GameThemeDaily);
  if (mode.mode == GameMode::Mode::expert) return PlayMusicEvent(GameThemeExpert);
  if (mode.mode == GameMode::Mode::ascension) return PlayMusicEvent(GameThemeAscension);
  const int pick = Chance::Range(0, availableGameThemes.Count());
  PlayMusicEvent(availableGameThemes[pick]);
  availableGameThemes.RemoveAt(pick);
}

void FMODAudioManager::PlayTemporaryMusicEvent(FMODMusicEvent newMusicEvent, float fadeOutTime,
                                               float fadeInTime) {
  Stop(temporaryMusic);
  if (temporaryInstance) temporaryInstance->Stop();
  temporaryInstance = nullptr;
  temporaryMusic = ::Start(this, CoPlayTemporaryMusicEvent(newMusicEvent, fadeOutTime, fadeInTime));
}

Co FMODAudioManager::CoPlayTemporaryMusicEvent(FMODMusicEvent cue, float fadeOutTime, float fadeInTime) {
  const List<Held<SoundInstance>> others =
      music.Where([](const Music& piece) { return IsPlaying(piece.instance); })
          .Select([](const Music& piece) { return piece.instance; });
  co_await CoFadeVolumeAll(others, 1, 0.3f, fadeOutTime);
  const std::string path = "event:/Music/" + std::string(NameOf(cue));
  if (Sound::HasEvent(path)) {
    const Held<SoundInstance> instance = Sound::Make(path);
    temporaryInstance = instance;
    instance->Start();
    co_await Until([instance] { return !IsPlaying(instance); });
    temporaryInstance = nullptr;
  }
  co_await CoFadeVolumeAll(others, 0.3f, 1, fadeInTime);
}

Co FMODAudioManager::CoFadeVolumeAll(List<Held<SoundInstance>> instances, float from, float to, float time) {
  if (instances.IsEmpty()) co_return;
  const auto set = [&](float volume) {
    for (const Held<SoundInstance>& instance : instances) instance->SetVolume(volume);
  };
  set(from);
  for (float t = 0; t < time; co_await NextFrame()) {
    t += Clock::FrameTime();
    set(Lerp(from, to, Clamp01(t / time)));
  }
  set(to);
}
