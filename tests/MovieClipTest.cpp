/*
 * Drives a small clip of known frames through the loop without a screen, then checks the clip and
 * effect files of the game itself. The fixture registers two clips as content, hangs the outer one
 * on an object and keeps a reference to it, so that a test moves time with Loop::Play and reads
 * back the frame. The later tests walk the clips folder and look at timelines directly, or build a
 * clip for each file found there. Two of them compare the error count of the log before and after,
 * since trouble in content is reported there.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/scenes/ClipTimeline.h"
#include "platform/scenes/Content.h"
#include "platform/scenes/MovieClip.h"
#include "platform/scenes/ParticleEffect.h"
#include "platform/scenes/Particles.h"
#include "platform/scenes/Pool.h"
#include "platform/scenes/Template.h"

namespace {

struct MovieClipTest : testing::Test {
  MovieClipTest() {
    // Both clips have to be registered before the component names them. The second and third keys
    // of the box leave attributes out on purpose, which KeysKeepWhatTheyLeaveOut relies on.
    Content::AddFile("clips/TestOuter.xml", R"(<clip frames="40">
      <label name="open" frame="13"/>
      <layer name="box"><key frame="1" x="0"/><key frame="11" x="100" alpha="0.5"/><key frame="21" ease="OutQuad"/></layer>
      <layer name="inner" clip="TestInner" from="7"/>
    </clip>)");
    Content::AddFile("clips/TestInner.xml", R"(<clip frames="6" isLooping="true"/>)");
    Loop::StartWithoutScreen();
    object = SceneObject::New("object");
    MovieClip* const made = new MovieClip;
    made->clip = "TestOuter";
    object->AddComponent(made);
    clip = made;
    // A tick of no length lets the clip begin without using up time, so 0.1 seconds later it
    // stands at frame 1 + 6 = 7.
    Loop::Tick(0);
  }
  ~MovieClipTest() override { Loop::End(); }
  Ref<SceneObject> object;
  Ref<MovieClip> clip;
};

TEST_F(MovieClipTest, CountsSixtyFramesASecondWhateverTheLoopDoes) {
  // The steps run from one frame of the clip to thirty at once. Half a second is 30 frames, so 1 +
  // 30 = 31 however it is cut up. Another half would lead to 61, and the clip has to hold at 40,
  // its last.
  for (const float frame : {1 / 60.0f, 0.031f, 0.1f, 0.5f}) {
    clip->GoToAndPlay(1);
    Loop::Play(0.5f, frame);
    EXPECT_EQ(clip->CurrentFrame(), 31) << frame;
    EXPECT_TRUE(clip->IsPlaying());
    Loop::Play(0.5f, frame);
    EXPECT_EQ(clip->CurrentFrame(), 40) << frame;
    EXPECT_FALSE(clip->IsPlaying()) << "it stops at its last frame";
  }
  // Play on a clip that has run out starts it over; on one stopped midway it goes on from there,
  // as the next test shows with 13 + 6 = 19.
  clip->Play();
  EXPECT_EQ(clip->CurrentFrame(), 1);
}

TEST_F(MovieClipTest, GoesToLabelsAndStopsThere) {
  clip->GoToAndStop("open");
  Loop::Play(0.2f);
  EXPECT_EQ(clip->CurrentFrame(), 13);
  clip->GoToAndPlay("nowhere");  // a line in the log, and nothing happens
  EXPECT_EQ(clip->CurrentFrame(), 13);
  clip->Play();
  Loop::Play(0.1f);
  EXPECT_EQ(clip->CurrentFrame(), 19);
}

TEST_F(MovieClipTest, ChildClipsHaveTheirOwnTimeAndBeginWithTheirLayer) {
  const Ref<MovieClip> inner = clip->ChildClip("inner");
  ASSERT_TRUE(inner);
  // The layer begins at frame 7 and the outer clip is still at 1, so the child exists but is
  // switched off.
  EXPECT_FALSE(inner->object->IsActive());
  Loop::Play(0.1f);
  EXPECT_TRUE(inner->object->IsActive());
  const int begin = inner->CurrentFrame();
  Loop::Play(0.05f);
  EXPECT_EQ(inner->CurrentFrame(), begin + 3);
  // 0.1 seconds are six frames, the whole length of the inner clip, so it comes back to the same
  // frame.
  Loop::Play(0.1f);
  EXPECT_EQ(inner->CurrentFrame(), begin + 3) << "once round";
  // Stopping the parent leaves the child running, so the child needs a stop of its own to stay at
  // 2.
  clip->GoToAndStop(20);
  inner->GoToAndStop(2);
  Loop::Play(0.1f);
  EXPECT_EQ(inner->CurrentFrame(), 2);
  EXPECT_FALSE(clip->ChildClip("nobody"));
}

TEST_F(MovieClipTest, KeysKeepWhatTheyLeaveOut) {
  const ClipLayer& box = *ClipTimeline::Named("TestOuter").layer[0];
  // Frame 6 is halfway between the keys at 1 and 11. The first key names no alpha and counts as 1,
  // hence (1 + 0.5) / 2 = 0.75. The key at 21 names neither x nor alpha, so 100 and 0.5 hold from
  // frame 11 on, even past the end.
  EXPECT_FLOAT_EQ(box.At(6).place.x, 50);
  EXPECT_FLOAT_EQ(box.At(6).color.a, 0.75f);
  EXPECT_FLOAT_EQ(box.At(16).place.x, 100);
  EXPECT_FLOAT_EQ(box.At(99).color.a, 0.5f);
}

// Content: whatever is wrong in a clip or an effect is an error in the log.
TEST_F(MovieClipTest, AllClipsAndEffectsOfTheGameAreSound) {
  const int errors = LogOutput::ErrorCount();
  int count = 0;
  for (const auto& entry : std::filesystem::directory_iterator(Assets::Folder() + "/clips")) {
    const ClipTimeline& timeline = ClipTimeline::Named(entry.path().stem());
    EXPECT_FALSE(timeline.layer.IsEmpty()) << entry.path();
    for (const Held<ClipLayer>& layer : timeline.layer) {
      if (!layer->effect.empty()) EXPECT_TRUE(ParticleEffect::Named(layer->effect)) << entry.path();
      for (const Held<ClipKey>& key : layer->key) EXPECT_LE(key->frame, timeline.frames) << entry.path();
      for (int i = 1; i < layer->key.Count(); ++i)
        EXPECT_GT(layer->key[i]->frame, layer->key[i - 1]->frame) << entry.path() << " " << layer->name;
    }
    ++count;
  }
  // Without a lower bound an empty folder would pass, as the loop would have checked nothing.
  EXPECT_GT(count, 30);
  EXPECT_EQ(LogOutput::ErrorCount(), errors);
}

// What is seen at the end of a loop stands where it begins.
TEST_F(MovieClipTest, LoopsHaveNoSeam) {
  for (const auto& entry : std::filesystem::directory_iterator(Assets::Folder() + "/clips")) {
    const ClipTimeline& timeline = ClipTimeline::Named(entry.path().stem());
    if (!timeline.isLooping) continue;
    for (const Held<ClipLayer>& layer : timeline.layer) {
      // The frame after the last one is where the loop starts over, so it is compared with frame
      // 1.
      const ClipLayer::Look first = layer->At(1), last = layer->At(float(timeline.frames + 1));
      // A layer that ends early, or is too small or too faint to be seen at the end, may jump back
      // unnoticed.
      if (layer->until < timeline.frames || std::abs(last.scale.x * last.color.a) < 0.01f) continue;
      SCOPED_TRACE(entry.path().string() + " " + layer->name);
      EXPECT_LT((last.place - first.place).Length(), 1);
      // Angles are compared on the circle: 359 and -1 differ by 360, whose remainder is 0.
      EXPECT_LT(std::abs(std::remainder(last.angle - first.angle, 360.0f)), 1);
      EXPECT_LT((last.scale - first.scale).Length(), 0.05f);
    }
  }
}

// One taken from its pool plays by itself and goes by itself.
TEST_F(MovieClipTest, OneShotEffectsGiveThemselvesBack) {
  const int errors = LogOutput::ErrorCount();
  for (const auto& [pool, name] : {std::pair("Game", "UIAttackParticle"), {"FXPool", "RefreshWaterAnim"}}) {
    const Ref<SceneObject> taken = Pool::Named(pool).Take(name);
    ASSERT_TRUE(taken) << name;
    Loop::Play(0.2f);
    EXPECT_TRUE(taken->IsActive()) << name;
    if (const Ref<Particles> particles = taken->Get<Particles>()) EXPECT_GT(particles->Count(), 0);
    Loop::Play(2);
    // The reference itself turns false once the effect is gone, 2.2 seconds after it was taken.
    EXPECT_FALSE(taken) << name;
  }
  EXPECT_EQ(LogOutput::ErrorCount(), errors);
}

// Cards are played on while sparks still fly over them.
TEST_F(MovieClipTest, WhatPlaysTakesNoTouch) {
  int effects = 0;
  for (const auto& entry : std::filesystem::directory_iterator(Assets::Folder() + "/clips")) {
    const Ref<SceneObject> playing = SceneObject::New(entry.path().stem());
    MovieClip* const made = new MovieClip;
    made->clip = playing->name;
    playing->AddComponent(made);
    // No tick comes before this, so the clip has to build its layers as soon as it is added.
    for (const Ref<Graphic>& graphic : playing->GetAllBelow<Graphic>())
      EXPECT_FALSE(graphic->isHitByPointer) << playing->name << ": " << graphic->object->name;
    effects += playing->GetAllBelow<Particles>().Count();
  }
  EXPECT_GT(effects, 30);
}

}  // namespace
