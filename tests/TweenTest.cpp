/*
 * Starts tweens on a scene object, moves time on with Loop::Tick, Play or Skip, and compares
 * places, flags or a string in which the callbacks have noted their order. The fixture starts the
 * loop before each test and ends it afterwards, and by then no tween may be left. Watcher supplies
 * the coroutines for the tests in which somebody waits for a tween.
 */
#include <gtest/gtest.h>

#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/motion/Tweens.h"

namespace {

struct Watcher : Component {
  std::string said;
  Held<Tween> tween;
  Co CoWaitBoth(float seconds) {
    // The tween starts before the wait of the same length, so it has to be at its end already when
    // the coroutine goes on.
    tween = TweenLocalX(object, 100, seconds);
    co_await Seconds(seconds);
    said += tween->IsOver() ? "over " : "RUNNING ";
    said += object->LocalPosition().x == 100 ? "there" : "ON ITS WAY";
  }
  Co CoAwait(Held<Tween> other) {
    co_await other;
    said += "woke";
  }
};

struct TweenTest : testing::Test {
  TweenTest() { Loop::StartWithoutScreen(); }
  ~TweenTest() override {
    // Some tests end with tweens still running, so Loop::End has to drop them before they are
    // counted.
    Loop::End();
    EXPECT_EQ(Tweens::Count(), 0);
  }
  Ref<SceneObject> object = SceneObject::New("object");
  float X() const { return object->LocalPosition().x; }
};

TEST_F(TweenTest, IsOverWhenAWaitOfTheSameLengthEnds) {
  // The frames fit the durations badly on purpose: 0.5 s swallows the shorter ones whole, and 0.1
  // s ends in the middle of the second frame of 0.07 s.
  for (const float frame : {1 / 60.0f, 0.0333f, 0.07f, 0.0999f, 0.5f}) {
    for (const float seconds : {0.0f, 0.1f, 0.2f, 0.3f, 0.55f}) {
      object->SetLocalX(0);
      const Ref<Watcher> watcher = object->Add<Watcher>();
      Loop::Tick(0.013f);
      Start(watcher, watcher->CoWaitBoth(seconds));
      Loop::Play(seconds + 2 * frame, frame);
      EXPECT_EQ(watcher->said, "over there") << frame << " " << seconds;
    }
  }
}

TEST_F(TweenTest, EveryEaseBeginsAt0AndEndsAt1AndLeavesItOnlyWhereItShould) {
  // Relies on Linear being the first and InOutExpo the last value of the enum; an ease outside of
  // this range wouldn't be tested.
  for (int i = int(Ease::Linear); i <= int(Ease::InOutExpo); ++i) {
    const Ease ease = Ease(i);
    const bool mayLeave = ease == Ease::InBack || ease == Ease::OutBack || ease == Ease::InOutBack;
    EXPECT_EQ(Eased(ease, 0), 0);
    EXPECT_EQ(Eased(ease, 1), 1);
    bool leaves = false;
    for (int k = 1; k < 1000; ++k) {
      const float before = Eased(ease, float(k - 1) / 1000), now = Eased(ease, float(k) / 1000);
      // A step of 0.001 may change the value by less than 0.02, which finds curves whose halves
      // don't meet.
      EXPECT_LT(std::abs(now - before), 0.02f) << "a jump in " << i << " at " << k;
      leaves |= now < -1e-4f || now > 1.0001f;
    }
    EXPECT_EQ(leaves, mayLeave) << i;
  }
}

TEST_F(TweenTest, WritesInTheOrderOfStartAndLeavesTheOthersAlone) {
  // Both write x, and the one started later wins: after 0.1 s the first gives 25 and the second
  // -50. Once the second is over the first shows again, at 75 after 0.3 of its 0.4 s.
  TweenLocalX(object, 100, 0.4f)->SetEase(Ease::Linear);
  TweenLocalX(object, -100, 0.2f)->SetEase(Ease::Linear);
  TweenLocalY(object, 10, 0.2f);
  Loop::Tick(0.1f);
  EXPECT_LT(X(), 0);
  Loop::Tick(0.1f);
  EXPECT_EQ(object->LocalPosition(), Vector3(-100, 10));
  Loop::Tick(0.1f);
  EXPECT_FLOAT_EQ(X(), 75);
}

TEST_F(TweenTest, ReadsItsStartWhenItsDelayIsOverAndCountsTheRestOfThatFrame) {
  // The delay ends within the second frame, which leaves 0.1 s for the move. Half of the way from
  // 50 to 100 is 75; a start read at once would give 50.
  TweenLocalX(object, 100, 0.2f)->SetEase(Ease::Linear)->SetDelay(0.1f);
  Loop::Tick(0.05f);
  object->SetLocalX(50);
  Loop::Tick(0.15f);
  EXPECT_FLOAT_EQ(X(), 75);
}

TEST_F(TweenTest, TurnsTheShortWayAndEndsAsSet) {
  // From 350 to 10 degrees the short way is 20 forward. A quarter of it leads to 355, which reads
  // as -5, and the end has to be exactly 10 and not 370.
  object->SetLocalAngles({0, 0, 350});
  TweenLocalAngles(object, {0, 0, 10}, 0.2f)->SetEase(Ease::Linear);
  Loop::Tick(0.05f);
  EXPECT_NEAR(object->LocalAngles().z, -5, 1e-4f);
  Loop::Tick(0.15f);
  EXPECT_EQ(object->LocalAngles().z, 10);
}

TEST_F(TweenTest, RelativeMovesAddToWhatOthersDo) {
  TweenLocalX(object, 100, 0.2f);
  TweenLocalMoveBy(object, {0, 30}, 0.2f);
  TweenLocalMoveBy(object, {0, 12}, 0.1f);
  Loop::Play(0.2f);
  EXPECT_EQ(X(), 100);
  EXPECT_NEAR(object->LocalPosition().y, 42, 1e-3f);
}

TEST_F(TweenTest, WhoWaitsGoesOnHoweverItEnds) {
  // Each of these takes the tween away before its 0.2 s are over. Whoever awaits it has to wake
  // all the same, while OnDone is kept for tweens that reach their end.
  const auto endings = std::to_array<std::pair<const char*, std::function<void(Ref<SceneObject>, Tween&)>>>({
      {"stopped by handle", [](Ref<SceneObject>, Tween& tween) { tween.Stop(); }},
      {"by target", [](Ref<SceneObject> target, Tween&) { StopTweens(target); }},
      {"with all", [](Ref<SceneObject>, Tween&) { StopAllTweens(); }},
      {"destroyed", [](Ref<SceneObject> target, Tween&) { Destroy(target); }},
  });
  const Ref<Watcher> watcher = object->Add<Watcher>();
  for (const auto& [name, end] : endings) {
    const Ref<SceneObject> target = SceneObject::New("target");
    bool hasCalledBack = false;
    const Held<Tween> tween = TweenScale(target, 2, 0.2f)->OnDone([&] { hasCalledBack = true; });
    watcher->said = "";
    Start(watcher, watcher->CoAwait(tween));
    Loop::Tick(0.1f);
    end(target, *tween);
    // These two frames lead to 0.12 s, so the coroutine can't have been woken by the tween's
    // natural end.
    Loop::Tick(0.01f);
    Loop::Tick(0.01f);
    EXPECT_EQ(watcher->said, "woke") << name;
    Loop::Tick(0.2f);
    EXPECT_FALSE(hasCalledBack) << name;
    Destroy(target);
  }
}

TEST_F(TweenTest, StopsOnlyWhatWasMadeForThatVeryThing) {
  const Ref<CanvasGroup> group = object->Add<CanvasGroup>();
  const Ref<SceneObject> owner = SceneObject::New("owner");
  TweenLocalX(object, 100, 0.2f);
  TweenFade(group, 0, 0.2f);
  // With another owner the tween no longer belongs to its target: StopTweens(object) spares it,
  // and y still gets to 100 while x stays at 0.
  TweenLocalY(object, 100, 0.2f)->SetOwner(owner);
  StopTweens(object);
  EXPECT_FALSE(HasTweens(object));
  EXPECT_TRUE(HasTweens(group));
  EXPECT_TRUE(HasTweens(owner));
  Loop::Tick(0.2f);
  EXPECT_EQ(object->LocalPosition(), Vector3(0, 100));
  EXPECT_EQ(group->Alpha(), 0);
  EXPECT_FALSE(HasTweens(owner));
}

TEST_F(TweenTest, CallsMayDoAnything) {
  std::string said;
  const Ref<SceneObject> other = SceneObject::New("other"), first = SceneObject::New("first");
  // The tween has to be over before its OnDone is called, and the callback may stop another one
  // that is due in this very frame.
  TweenLocalX(first, 1, 0.1f)->OnDone([&] {
    said += HasTweens(first) ? "STILL " : "";
    for (int i = 0; i < 100; ++i) TweenLocalY(object, float(i), 0.1f);  // the list grows while it is walked
    StopTweens(other);
    Destroy(other);
    said += "first ";
  });
  TweenLocalX(other, 1, 0.1f)->OnDone([&] { said += "NEVER "; });
  // An exception from a callback is logged and harms no other tween. OnDone is still called after
  // OnStep has thrown, which makes two errors.
  TweenLocalX(object, 2, 0.1f)->OnStep([](float) { throw Gone("on purpose"); })->OnDone([&] {
    said += "last";
    throw Gone("on purpose");
  });
  const int errors = LogOutput::ErrorCount();
  Loop::Tick(0.1f);
  EXPECT_EQ(said, "first last");
  EXPECT_EQ(LogOutput::ErrorCount() - errors, 2);
  Held<Tween> self;
  self = TweenLocalX(object, 3, 0.1f)->OnStep([&](float) { self->Stop(); })->OnDone([&] { said += "NEVER"; });
  Loop::Play(0.3f);
  // Of the hundred moves of y the last one started writes last, so its 99 stays.
  EXPECT_EQ(object->LocalPosition().y, 99);
  EXPECT_EQ(said, "first last");
  EXPECT_THROW(TweenScale(other, 1, 1), Gone);
}

TEST_F(TweenTest, LoopsThereAndBack) {
  // The second pass runs backwards: x is 7.5 at 0.075 s on its way there, 7.5 again at 0.125 s on
  // its way back, and 0 at the end.
  TweenLocalX(object, 10, 0.1f)->SetEase(Ease::Linear)->SetLoops(2, true);
  float heart = 0;
  const Held<Tween> endless = TweenNumber(
                                  object, [&] { return heart; }, [&](float to) { heart = to; }, 1, 0.1f)
                                  ->SetEase(Ease::Linear)
                                  ->SetLoops(-1);
  Loop::Tick(0.075f);
  EXPECT_FLOAT_EQ(X(), 7.5f);
  Loop::Tick(0.05f);
  EXPECT_NEAR(X(), 7.5f, 1e-3f);
  Loop::Tick(0.075f);
  EXPECT_EQ(X(), 0);
  Loop::Tick(0.025f);
  // Without a way back each pass begins at 0 again, and 0.225 s is a quarter into the third.
  EXPECT_NEAR(heart, 0.25f, 1e-4f);
  EXPECT_EQ(Tweens::TimeToNext(), INT64_MAX);  // it holds no skip up
  endless->Stop();
}

TEST_F(TweenTest, AShakeStaysWithinItsStrengthAndEndsWhereItBegan) {
  // The fixed seed makes the shake, and with it the widths measured below, the same in each run.
  Chance::SetSeed(7);
  object->SetAnchoredPosition({12.3f, 4.56f});
  float widest = 0, early = 0;
  TweenShakeAnchoredPosition(object, 0.6f, {30, 20})->OnStep([&](float part) {
    const float far = (object->AnchoredPosition() - Vector2(12.3f, 4.56f)).Length();
    widest = std::max(widest, far);
    if (part < 0.3f) early = std::max(early, far);
  });
  Loop::Play(0.7f);
  EXPECT_EQ(object->AnchoredPosition(), Vector2(12.3f, 4.56f));
  EXPECT_LT(widest, 31);
  EXPECT_GT(widest, 15);
  EXPECT_EQ(widest, early) << "it fades out";
}

TEST_F(TweenTest, APathGoesThroughItsPointsAtAnEvenSpeed) {
  std::vector<Vector3> places;
  TweenPath(object, {{0, 0}, {100, 100}, {200, 0}}, 1)->SetEase(Ease::Linear)->OnStep([&](float) {
    places.push_back(object->LocalPosition());
  });
  Loop::Play(1, 0.01f);
  ASSERT_GE(places.size(), 100u);
  float nearest = 1000;
  for (size_t i = 1; i < places.size(); ++i) {
    nearest = std::min(nearest, (places[i] - Vector3(100, 100)).Length());
    // Steps of about 3 in 100 frames make a way of about 300. As the places lie 3 apart, one of
    // them is within about 1.5 of the middle point if the path goes through it.
    EXPECT_NEAR((places[i] - places[i - 1]).Length(), 3, 0.2f) << i;
  }
  EXPECT_LT(nearest, 2);
  EXPECT_EQ(object->LocalPosition(), Vector3(200, 0));
}

TEST_F(TweenTest, ASequencePlaysItsPartsInOrder) {
  std::string said;
  // In time: a at 0, the moves of x and y until 0.2 s with b at their end, then c, a pause until
  // 0.3 s, the way back until 0.4 s, and d.
  const auto play = [&] {
    said = "";
    object->SetLocalPosition({});
    return TweenSequence()
        .Call([&] { said += "a"; })
        .Append(TweenLocalX(object, 100, 0.2f)->SetEase(Ease::Linear)->OnDone([&] { said += "b"; }))
        .Join(TweenLocalY(object, 10, 0.1f)->SetDelay(0.1f))
        .Call([&] { said += X() == 100 ? "c" : "EARLY"; })
        .Wait(0.1f)
        .Append(TweenLocalX(object, 0, 0.1f)->SetEase(Ease::Linear))
        .Call([&] { said += "d"; })
        .Play(object);
  };
  const Held<Tween> first = play();
  Loop::Tick(0.1f);
  EXPECT_EQ(object->LocalPosition(), Vector3(50, 0));
  EXPECT_EQ(said, "a");
  Loop::Tick(0.15f);
  EXPECT_EQ(object->LocalPosition(), Vector3(100, 10));
  EXPECT_EQ(said, "abc");
  Loop::Tick(0.1f);
  EXPECT_NEAR(X(), 50, 1e-3f);
  Loop::Tick(0.05f);
  EXPECT_EQ(said, "abcd");
  EXPECT_EQ(X(), 0);
  EXPECT_TRUE(first->IsOver());

  Held<Tween> self = TweenLocalY(object, 1, 1);  // a part that holds itself goes with its sequence
  self->OnDone([self] {});
  TweenSequence().Append(self).Play(object)->Stop();

  play();  // all in one frame
  Loop::Tick(1);
  EXPECT_EQ(said, "abcd");
  EXPECT_EQ(object->LocalPosition(), Vector3(0, 10));

  play()->SetLoops(2);
  Loop::Play(1, 0.03f);
  EXPECT_EQ(said, "abcdabcd");
  EXPECT_EQ(object->LocalPosition(), Vector3(0, 10));
}

TEST_F(TweenTest, SkippingMeetsEveryEnd) {
  std::string ends;
  const auto note = [&](const char* name) {
    // The time is taken when the callback is made, so the number tells the milliseconds since the
    // tween was set up.
    return [&ends, name, begin = Clock::Now()] {
      ends += name + std::to_string((Clock::Now() - begin) / 1000) + " ";
    };
  };
  TweenLocalX(object, 1, 0.5f)->OnDone(note("a"));
  TweenLocalX(object, 2, 0.25f)->SetDelay(0.1f)->OnDone(note("b"));
  TweenSequence().Wait(0.2f).Call(note("c")).Wait(1).Play(object);
  // Each skip goes on to the next moment at which something is due, so b comes at 0.1 + 0.25 =
  // 0.35 s, between c and a.
  for (int i = 0; i < 8; ++i) Loop::Skip();
  EXPECT_EQ(ends, "c200 b350 a500 ");
}

}  // namespace
