/*
 * Tests FMODAudioManager for volumes, for sounds that overlap or loop, and for the music of runs,
 * cues and lessons. The tests move time on with Loop and then ask what can be heard: Plays() goes
 * by the volume of a piece, and OverTheFire() lists what plays besides TorchLoop. Restart() starts
 * the game anew but leaves the preferences alone, so that a test can see what has been kept in
 * them.
 */
#include <gtest/gtest.h>

#include "app/FMODAudioManager.h"
#include "gamedata/GameMode.h"
#include "platform/base/Preferences.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "platform/sound/Sound.h"
#include "support/RunFixture.h"

namespace {

using State = SoundInstance::State;
using enum MusicName;

struct AudioTest : testing::Test, RunFixture {
  AudioTest() {
    // The preferences go first, so that the manager which Restart() creates finds no volumes or
    // positions of an earlier test. The main scene may start music of its own, so it is silenced
    // last.
    Preferences::Game().DeleteAll();
    Restart();
    Scenes::Load("MainScene");
    Loop::Play(0.1f);
    Audio().StopAllMusicEvents();
  }
  static FMODAudioManager& Audio() { return *FMODAudioManager::Instance; }
  // Music that has faded to volume 0 counts as silent, whether or not its event still exists.
  static bool Plays(MusicName music) { return Audio().GetVolumeForMusicEvent(music) > 0; }
  static List<MusicName> OverTheFire() {
    return ValuesOf<MusicName>().Where([](MusicName music) { return music != TorchLoop && Plays(music); });
  }
  void Restart() {  // the game, with what it has kept
    Loop::StartWithoutScreen();
    Create("Managers");
    Loop::Play(0.1f);
  }
};

TEST_F(AudioTest, ThePlayersVolumesAct) {
  EXPECT_EQ(Sound::BusVolume("bus:/Master/Sound"), 0.5f);
  EXPECT_EQ(Sound::BusVolume("bus:/Master/Music"), 0.5f);
  Preferences::Game().SetFloat("soundVolume", 0);
  Preferences::Game().SetFloat("musicVolume", 0.8f);
  // The volumes are read at the start, so the new values are looked for after it.
  Restart();
  EXPECT_EQ(Sound::BusVolume("bus:/Master/Sound"), 0);
  EXPECT_EQ(Sound::BusVolume("bus:/Master/Music"), 0.8f);
}

TEST_F(AudioTest, ASoundThatMayNotOverlapIsStartedOnce) {
  const auto first = Audio().PlaySoundEvent(SoundName::SliderMove, false);
  // While the sound still plays, a call that forbids overlap gets the same instance back. One that
  // allows it gets another, and so does one that comes two seconds later, when the first has
  // ended.
  EXPECT_EQ(Audio().PlaySoundEvent(SoundName::SliderMove, false), first);
  EXPECT_NE(Audio().PlaySoundEvent(SoundName::SliderMove, true), first);
  Loop::Play(2);
  EXPECT_NE(Audio().PlaySoundEvent(SoundName::SliderMove, false), first);
  EXPECT_FALSE(Audio().PlaySoundEvent(SoundName::none, true));
}

TEST_F(AudioTest, ALoopEndsWithWhatItBelongsTo) {
  const Ref<SceneObject> menu = SceneObject::New("menu"), other = SceneObject::New("other");
  const auto ofMenu = Audio().PlaySoundEvent(SoundName::TutorialTextLoop, true, menu);
  // Two owners for the same sound: the end of one must not silence the loop of the other.
  const auto ofOther = Audio().PlaySoundEvent(SoundName::TutorialTextLoop, true, other);
  const auto ofScene = Audio().PlaySoundEvent(SoundName::DeckShuffle, true);
  Loop::Play(5);
  EXPECT_EQ(ofMenu->GetState(), State::Playing);
  Destroy(menu);
  // The manager gets a moment to notice that the owner is gone. StopSoundEvent further down acts
  // at once, with no time in between.
  Loop::Play(0.2f);
  EXPECT_EQ(ofMenu->GetState(), State::Stopped);
  EXPECT_EQ(ofOther->GetState(), State::Playing);
  Audio().StopSoundEvent(SoundName::TutorialTextLoop);  // the one that still sounds
  EXPECT_EQ(ofOther->GetState(), State::Stopped);
  // A loop that was started without an owner ends with its scene.
  Scenes::Load("MapScene");
  Loop::Play(0.2f);
  EXPECT_EQ(ofScene->GetState(), State::Stopped);
}

TEST_F(AudioTest, EachRunHasItsMusic) {
  const auto themeOf = [&](GameMode::Mode mode, GameMode::ModeVariant variant) {
    Audio().StopAllMusicEvents();
    // The temporary Held keeps the mode alive until the call has returned.
    Audio().PlayGamePlayMusic(*Held(New<GameMode>(mode, variant)));
    EXPECT_TRUE(Plays(TorchLoop));
    EXPECT_EQ(OverTheFire().Count(), 1);
    return OverTheFire().First();
  };
  using enum GameMode::Mode;
  using enum GameMode::ModeVariant;
  List<MusicName> heard;
  for (const auto mode : {classic, advanced, standardDelve}) {
    heard.Add(themeOf(mode, normal));
    // Were the themes of the special runs taken from the common ones, the three ordinary runs
    // would not hear all three themes.
    EXPECT_EQ(themeOf(classic, daily), GameThemeDaily);  // takes none from the others
    EXPECT_EQ(themeOf(ascension, normal), GameThemeAscension);
    EXPECT_EQ(themeOf(expert, normal), GameThemeExpert);
  }
  for (const MusicName theme : {GameTheme1, GameTheme2, GameThemeThistlewind})
    EXPECT_TRUE(heard.Contains(theme));
}

TEST_F(AudioTest, ThemesAndTheFireTakeTurnsWhileARunLasts) {
  const auto waitForSilence = [] {
    const MusicName theme = OverTheFire().First();
    // Twice the length of the theme and a second more, in steps of one second; by then the theme
    // must be over and only the fire left. The theme that has ended is returned, so that the next
    // can be compared with it.
    Loop::Play(2 * Sound::Make("event:/Music/" + NameOf(theme))->Length() + 1, 1);
    EXPECT_TRUE(OverTheFire().IsEmpty());
    EXPECT_TRUE(Plays(TorchLoop));
    return theme;
  };
  using enum GameMode::ModeVariant;
  Audio().PlayGamePlayMusic(*Held(New<GameMode>(GameMode::Mode::classic, normal)));
  const MusicName first = waitForSilence();
  // The cue begins 28 seconds into the silence and still sounds at 32, when the next theme would
  // be due, to judge by the 31 seconds that the daily run needs below. Four seconds later a theme
  // must be playing, or waitForSilence would find none.
  Loop::Play(28);
  Audio().PlayTemporaryMusicEvent(FroggoCue, 0.2f, 0.75f);
  Loop::Play(4);
  EXPECT_EQ(OverTheFire(), List{FroggoCue}) << "the next theme waits for its end";
  Loop::Play(4);
  EXPECT_NE(waitForSilence(), first);
  Audio().StopAllMusicEvents();
  // Longer than the pause between two themes: stopping everything also calls off the one that is
  // waiting.
  Loop::Play(60);
  EXPECT_TRUE(OverTheFire().IsEmpty());

  Audio().PlayGamePlayMusic(*Held(New<GameMode>(GameMode::Mode::classic, daily)));
  waitForSilence();
  Loop::Play(31);
  // A daily run has one theme, so the same one returns.
  EXPECT_EQ(OverTheFire(), List{GameThemeDaily});
}

TEST_F(AudioTest, MusicStepsBackForACueAndComesBackAfterTheLastOne) {
  Audio().PlayMusicEvent(TitleTheme);
  Audio().PlayTemporaryMusicEvent(FroggoCue, 0.2f, 0.75f);
  Loop::Play(0.5f);
  EXPECT_FLOAT_EQ(Audio().GetVolumeForMusicEvent(TitleTheme), 0.3f);
  EXPECT_TRUE(Plays(FroggoCue));
  while (Plays(FroggoCue)) Loop::Tick(1 / 60.0f);
  Loop::Play(0.3f);  // the music is coming back
  // This cue comes while the title is on its way up, which must turn round and go down to 0.3
  // again.
  Audio().PlayTemporaryMusicEvent(ImpCue, 0.2f, 0.75f);
  Loop::Play(1);
  EXPECT_FLOAT_EQ(Audio().GetVolumeForMusicEvent(TitleTheme), 0.3f);
  Audio().PlayTemporaryMusicEvent(MonkCue, 0.2f, 0.75f);
  Loop::Play(0.5f);
  EXPECT_FALSE(Plays(ImpCue));
  Loop::Play(15);
  EXPECT_FALSE(Plays(MonkCue));
  // Back to the full volume, and not to the one at which a later cue found it.
  EXPECT_FLOAT_EQ(Audio().GetVolumeForMusicEvent(TitleTheme), 1);

  Audio().PlayTemporaryMusicEvent(FroggoCue, 0.2f, 0.75f);
  Audio().StopAllMusicEvents();  // before it could begin
  Loop::Play(1);
  EXPECT_FALSE(Plays(FroggoCue));
}

TEST_F(AudioTest, TheLessonsMusicGoesOnWhereItStopped) {
  const List<MusicName> tracks{TutorialMusic1, TutorialMusic2};
  const auto position = [](MusicName track) {
    // Kept in milliseconds under the name of the track: three seconds are about 3000.
    return Preferences::Game().GetInt("tutorialMusicPlaybackPosition_" + NameOf(track));
  };
  Audio().PlayTutorialMusicPlaylist(tracks, -1);
  EXPECT_TRUE(Plays(TutorialMusic1));
  const float length = Sound::Make("event:/Music/TutorialMusic1")->Length();
  // The first track has run out and the second has played for three seconds.
  Loop::Play(length + 3);
  EXPECT_FALSE(Plays(TutorialMusic1));
  EXPECT_TRUE(Plays(TutorialMusic2));
  EXPECT_EQ(position(TutorialMusic1), 0);  // it had ended

  Audio().StopAllMusicEvents();
  Loop::Play(5);
  EXPECT_FALSE(Plays(TutorialMusic2));
  EXPECT_NEAR(position(TutorialMusic2), 3000, 100);

  Restart();
  Audio().PlayTutorialMusicPlaylist(tracks, -1);
  // The first track's position is 0 and the second's is not, so after a restart the list goes on
  // with the second. One more second makes 3000 into 4000.
  EXPECT_TRUE(Plays(TutorialMusic2));
  Loop::Play(1);
  Audio().StopTutorialPlaylist();
  EXPECT_NEAR(position(TutorialMusic2), 4000, 120);
}

}  // namespace
