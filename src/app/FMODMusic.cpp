#include <algorithm>
#include <map>

#include "app/FMODAudioManager.h"
#include "gamedata/GameMode.h"
#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/motion/Tween.h"

// The music side of the audio manager: one piece plays once at a time, cues are laid over the others, and the
// lessons' tracks remember where they stopped.

namespace {

using enum MusicName;

constexpr const char* TutorialPlaylistIndexKey = "tutorialPlaylist_lastIndex";

List<MusicName> GameThemePool() { return {GameTheme1, GameTheme2, GameThemeThistlewind}; }

std::string PositionKey(MusicName track) { return "tutorialMusicPlaybackPosition_" + NameOf(track); }

std::string PathOf(MusicName musicEvent) { return "event:/Music/" + NameOf(musicEvent); }

bool HasStopped(const Held<SoundInstance>& instance) {
  return instance->GetState() == SoundInstance::State::Stopped;
}

}  // namespace

int FMODAudioManager::FindMusic(FMODMusicEvent musicEvent) const {
  return musicInstances.FindIndex(
      [&](const FMODMusicInstance& music) { return music.musicEvent == musicEvent; });
}

// Starts another instance; absent, with a line in the log, when there is no such event.
Held<SoundInstance> FMODAudioManager::AddMusic(FMODMusicEvent musicEvent, int positionInMilliseconds) {
  if (!Sound::HasEvent(PathOf(musicEvent))) {
    Log("FMOD event not found for " + NameOf(musicEvent));
    return {};
  }
  const Held<SoundInstance> instance = Sound::Make(PathOf(musicEvent));
  if (positionInMilliseconds > 0) instance->SetPosition(float(positionInMilliseconds) / 1000);
  instance->Start();
  musicInstances.Add({musicEvent, instance});
  return instance;
}

void FMODAudioManager::PlayMusicEvent(FMODMusicEvent musicEvent) {
  const int index = FindMusic(musicEvent);
  if (index < 0)
    AddMusic(musicEvent);
  else if (HasStopped(musicInstances[index].eventInstance))
    musicInstances[index].eventInstance->Start();
}

void FMODAudioManager::StopMusicEvent(FMODMusicEvent musicEvent, float) {
  const int index = FindMusic(musicEvent);
  if (index < 0) return;
  const Held<SoundInstance> instance = musicInstances[index].eventInstance;
  if (instance == tutorialMusicInstance) {
    KeepTutorialPosition();
    tutorialMusicInstance = nullptr;
  }
  instance->FadeOut();
  musicInstances.RemoveAt(index);
}

// A cue that is still waiting for the others to step back doesn't come any more, nor does a run's next theme.
void FMODAudioManager::StopAllMusicEvents() {
  Stop(gameThemesRoutine);
  Stop(tempMusicRoutine);
  activeTempInstance = nullptr;
  while (!musicInstances.IsEmpty()) StopMusicEvent(musicInstances.Last().musicEvent);
}

void FMODAudioManager::PlayGamePlayMusic(const GameMode& mode) {
  PlayMusicEvent(TorchLoop);
  gameThemesRoutine = ::Start(this, CoPlayGameThemes(ChooseGameTheme(mode)));
}

MusicName FMODAudioManager::ChooseGameTheme(const GameMode& mode) {
  if (mode.variant != GameMode::ModeVariant::normal) return GameThemeDaily;
  if (mode.mode == GameMode::Mode::expert) return GameThemeExpert;
  if (mode.mode == GameMode::Mode::ascension) return GameThemeAscension;
  if (availableGameThemes.IsEmpty()) availableGameThemes = GameThemePool();
  const int pick = Chance::Range(0, availableGameThemes.Count());
  const MusicName theme = availableGameThemes[pick];
  availableGameThemes.RemoveAt(pick);
  return theme;
}

// Each theme twice, then the fire alone for a while, then the next one of the pool; one that isn't of the
// pool comes again. Chance has no part in it: drawn from in the middle of a run, it would deal other cards.
Co FMODAudioManager::CoPlayGameThemes(FMODMusicEvent theme) {
  constexpr float fade = 2, fireAlone = 30;
  while (const Held<SoundInstance> music = AddMusic(theme)) {
    co_await Seconds(2 * music->Length() - fade);  // gone before its opening begins again
    StopMusicEvent(theme);
    co_await Seconds(fade + fireAlone);
    co_await Until([this] { return !IsRunning(tempMusicRoutine); });  // nothing begins during a cue
    const List<MusicName> pool = GameThemePool();
    if (pool.Contains(theme)) theme = pool[(pool.IndexOf(theme) + 1) % pool.Count()];
  }
}

void FMODAudioManager::PlayResultMusic(FMODMusicEvent tune) {
  StopAllMusicEvents();
  for (const MusicName music : {TorchLoop, BarAmbience, tune}) PlayMusicEvent(music);
}

void FMODAudioManager::SetMusicParameter(FMODMusicEvent musicEvent, const std::string& parameter) {
  constexpr std::pair<const char*, float> scenes[] = {{"Menu", 0}, {"InGame", 1}, {"Scoreboard", 2}};
  const int index = FindMusic(musicEvent);
  for (const auto& [name, scene] : scenes)
    if (index >= 0 && parameter == name)
      musicInstances[index].eventInstance->SetParameter("MusicScene", scene);
}

float FMODAudioManager::GetVolumeForMusicEvent(FMODMusicEvent musicEvent) const {
  const int index = FindMusic(musicEvent);
  return index < 0 ? 0 : musicInstances[index].eventInstance->Volume();
}

void FMODAudioManager::ChangeVolumeForMusicEvent(FMODMusicEvent musicEvent, float volume) {
  const int index = FindMusic(musicEvent);
  if (index < 0) return;
  SoundInstance* const music = musicInstances[index].eventInstance.Get();
  StopTweens(music);
  TweenNumber(
      music, [music] { return music->Volume(); }, [music](float now) { music->SetVolume(now); }, volume, 1)
      ->SetEase(Ease::OutSine);
}

// ---------------------------------------------------------------- cues

void FMODAudioManager::PlayTemporaryMusicEvent(FMODMusicEvent newMusicEvent, float fadeOutTime,
                                               float fadeInTime) {
  Stop(tempMusicRoutine);  // with the fade it was at
  if (activeTempInstance) {
    activeTempInstance->FadeOut();
    musicInstances.RemoveAll(
        [&](const FMODMusicInstance& music) { return music.eventInstance == activeTempInstance; });
    activeTempInstance = nullptr;
  }
  tempMusicRoutine = ::Start(this, CoPlayTemporaryMusicEvent(newMusicEvent, fadeOutTime, fadeInTime));
}

Co FMODAudioManager::CoPlayTemporaryMusicEvent(FMODMusicEvent cue, float fadeOutTime, float fadeInTime) {
  const List<Held<SoundInstance>> others =
      musicInstances
          .Where([](const FMODMusicInstance& music) {
            return music.eventInstance->GetState() == SoundInstance::State::Playing;
          })
          .Select([](const FMODMusicInstance& music) { return music.eventInstance; });
  co_await CoFadeVolumeAll(others, 1, 0.3f, fadeOutTime);
  if (const Held<SoundInstance> instance = AddMusic(cue)) {
    activeTempInstance = instance;
    while (instance->GetState() == SoundInstance::State::Playing)
      co_await Seconds(instance->Length() - instance->Position());
    activeTempInstance = nullptr;
    musicInstances.RemoveAll([&](const FMODMusicInstance& music) { return music.eventInstance == instance; });
  }
  co_await CoFadeVolumeAll(others, 0.3f, 1, fadeInTime);
}

// What is stopped meanwhile keeps the volume it has while it fades out.
Co FMODAudioManager::CoFadeVolumeAll(List<Held<SoundInstance>> instances, float from, float to, float time) {
  if (instances.IsEmpty()) co_return;
  const auto set = [&](float volume) {
    for (const FMODMusicInstance& music : musicInstances)
      if (instances.Contains(music.eventInstance)) music.eventInstance->SetVolume(volume);
  };
  set(from);
  for (float t = 0; t < time; co_await NextFrame()) {
    t += Clock::FrameTime();
    set(Lerp(from, to, Clamp01(t / time)));
  }
  set(to);
}

// ---------------------------------------------------------------- the lessons' tracks

void FMODAudioManager::PlayTutorialMusicPlaylist(List<FMODMusicEvent> tracks, int startIndex) {
  if (tracks.IsEmpty()) return;
  Stop(tutorialPlaylistRoutine);
  tutorialPlaylist = std::move(tracks);
  if (startIndex < 0) startIndex = Preferences::Game().GetInt(TutorialPlaylistIndexKey);
  tutorialPlaylistIndex = std::clamp(startIndex, 0, tutorialPlaylist.Count() - 1);
  PlayTutorialTrackInternal(tutorialPlaylist[tutorialPlaylistIndex]);
  tutorialPlaylistRoutine = ::Start(this, CoTutorialPlaylist());
}

// One that played to its end has no position: it begins anew the next time.
void FMODAudioManager::KeepTutorialPosition() {
  constexpr int last = 250;
  const float length = tutorialMusicInstance->Length(), position = tutorialMusicInstance->Position();
  const int milliseconds = int(position * 1000);
  const bool isAtItsEnd = milliseconds >= int(length * 1000) - last;
  Preferences::Game().SetInt(PositionKey(tutorialCurrentTrack), isAtItsEnd ? 0 : milliseconds);
}

void FMODAudioManager::PlayTutorialTrackInternal(FMODMusicEvent track) {
  if (tutorialMusicInstance) StopMusicEvent(tutorialCurrentTrack);
  Preferences::Game().SetInt(TutorialPlaylistIndexKey, tutorialPlaylistIndex);
  tutorialCurrentTrack = track;
  tutorialMusicInstance = AddMusic(track, Preferences::Game().GetInt(PositionKey(track)));
}

// Somebody else may stop the track: then the list waits until it is started again.
Co FMODAudioManager::CoTutorialPlaylist() {
  while (true) {
    co_await Until([this] { return tutorialMusicInstance && HasStopped(tutorialMusicInstance); });
    tutorialPlaylistIndex = (tutorialPlaylistIndex + 1) % tutorialPlaylist.Count();
    PlayTutorialTrackInternal(tutorialPlaylist[tutorialPlaylistIndex]);
    co_await NextFrame();
  }
}

void FMODAudioManager::StopTutorialPlaylist() {
  Stop(tutorialPlaylistRoutine);
  if (tutorialMusicInstance) StopMusicEvent(tutorialCurrentTrack);
}

void FMODAudioManager::PlayTutorialMusicEvent(FMODMusicEvent musicEvent) {
  StopTutorialPlaylist();
  PlayTutorialTrackInternal(musicEvent);
}
