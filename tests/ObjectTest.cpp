/*
 * Checks that the tree of objects, its components, routines and events stay consistent when
 * callbacks change them in the middle of a change. The first tests each set one exact trap through
 * Meddler, whose callbacks a test fills in. The last one lets Vandal components do random things
 * to each other and, after each frame, compares the whole tree with what the components were told.
 * Its random numbers start from a seed, so a failing run can be repeated.
 */
#include <gtest/gtest.h>

#include <random>

#include "platform/device/Loop.h"
#include "platform/motion/Tween.h"
#include "platform/objects/Component.h"
#include "platform/objects/Scheduler.h"

// Objects that move, switch and destroy each other while they are being told of a change.
namespace {

struct Meddler : Component {
  std::string said;
  std::function<void()> onUpdate, onEnabled, onDisabled, onDestroyed;

  Co CoSay(float seconds) {
    said += "a";
    co_await Seconds(seconds);
    said += "b";
  }

 protected:
  // The callback is moved out before it runs, so it runs once even if it sets off the same message
  // again. The local copy also keeps it alive when it destroys its own component.
  void Call(std::function<void()>& once) {
    if (const auto call = std::exchange(once, nullptr)) call();
  }
  void OnUpdate() override { Call(onUpdate); }
  void OnEnabled() override { Call(onEnabled); }
  void OnDisabled() override { Call(onDisabled); }
  void OnDestroyed() override { Call(onDestroyed); }
};

class ObjectTest : public testing::Test {
 protected:
  void SetUp() override {
    Loop::StartWithoutScreen();
    top = SceneObject::New("top");
    other = SceneObject::New("other");
    for (int i = 0; i < 3; ++i) meddlers.Add(SceneObject::New("meddler", top)->Add<Meddler>());
    // The components get their first frame here, before a test hangs callbacks on them.
    Loop::Tick(0.1f);
  }
  void TearDown() override { Loop::End(); }

  Ref<SceneObject> top, other;
  List<Ref<Meddler>> meddlers;
};

TEST_F(ObjectTest, AWaitBegunInAnUpdateEndsInTheNextFrame) {
  const Ref<Meddler> meddler = meddlers[0];
  // A wait of zero seconds still costs a frame: if it were looked at again in the same tick, "ab"
  // would already be there after the first.
  meddler->onUpdate = [meddler] { Start(meddler, meddler->CoSay(0)); };
  Loop::Tick(0.1f);
  EXPECT_EQ(meddler->said, "a");
  Loop::Tick(0.1f);
  EXPECT_EQ(meddler->said, "ab");
}

TEST_F(ObjectTest, ADestroyedObjectsRoutinesEndAtThatMoment) {
  // Held keeps the component in memory after its object is destroyed, so that what it said can
  // still be read.
  const Held<Meddler> meddler = meddlers[0].Get();
  // The wait is as long as the tick that follows, so it would be due in the very frame in which
  // the object is destroyed. The "b" must not come.
  Start(meddlers[0], meddler->CoSay(0.1f));
  meddler->onUpdate = [this] { Destroy(meddlers[0]->object); };
  Loop::Tick(0.1f);
  EXPECT_EQ(meddler->said, "a");
}

TEST_F(ObjectTest, EveryChildIsSwitchedThoughOthersMoveMeanwhile) {
  top->SetActive(false);
  // The first child moves to the end while the children are being switched. A plain walk by index
  // would see 0, 1, 2 become 1, 2, 0, go on at index 1 and miss child 1.
  meddlers[0]->onEnabled = [this] { meddlers[0]->object->SetAsLastSibling(); };
  top->SetActive(true);
  for (const Ref<Meddler>& meddler : meddlers) EXPECT_TRUE(meddler->object->IsActive());

  // The same trap with a child that leaves the list altogether: 1 and 2 move up, and child 1 would
  // be skipped.
  meddlers[0]->onDisabled = [this] { meddlers[0]->object->SetParent(other); };
  top->SetActive(false);
  EXPECT_FALSE(meddlers[1]->object->IsActive());
  EXPECT_FALSE(meddlers[2]->object->IsActive());
}

TEST_F(ObjectTest, WhatLeavesWhileItDiesLeavesNothingBehind) {
  meddlers[0]->onDestroyed = [this] { meddlers[1]->object->SetParent(other, false); };
  meddlers[2]->onDisabled = [this] { meddlers[2]->object->SetParent(other, false); };
  Destroy(top);
  Loop::Tick(0.1f);
  Loop::Tick(0.1f);
  int there = 0;
  // It is left open which of them survive. What counts is that the other object has as many
  // children as there are meddlers alive, so none hangs there dead and none is lost.
  for (const Ref<Meddler>& meddler : meddlers) there += bool(meddler);
  EXPECT_EQ(other->ChildCount(), there);
}

TEST_F(ObjectTest, AnEventForgetsWhoHasGone) {
  Event<> event;
  const auto listeners = std::make_shared<int>(0);  // each holds it
  const auto join = [&] {
    // Each owner is a temporary that dies at the end of the statement, while its listener holds a
    // share of the counter. The use count therefore tells how many dead listeners the event still
    // keeps.
    for (int i = 0; i < 1000; ++i) event.Join(New<Kept>().Get(), [listeners] { ++*listeners; });
  };
  join();
  EXPECT_LT(listeners.use_count(), 20) << "though it was never raised";
  // Here a thousand more join while the event is being raised. The live listener after them must
  // still be called exactly once, and the dead ones not at all.
  event.Join(top, join);  // while it is
  event.Join(top, [listeners] { ++*listeners; });
  event.Raise();
  EXPECT_EQ(*listeners, 1);
}

TEST_F(ObjectTest, WhatIsPutBelowAShrunkObjectGrowsWithIt) {
  top->SetLocalScale(0);
  other->SetLocalPosition({100, 50});
  // At scale 0 the place below the parent cannot be found by dividing by the scale. The object
  // must come out with usable values, and stand at (100, 50) again once the parent has grown.
  other->SetParent(top);
  top->SetLocalScale(1);
  EXPECT_EQ(other->LocalScale(), Vector3::One());
  EXPECT_EQ(other->Position(), Vector3(100, 50));
}

TEST_F(ObjectTest, ATurnedRectangleStaysWhenItsPivotMoves) {
  top->SetSize({100, 40});
  // With a quarter turn the width runs along y, so making up for the pivot without turning the
  // shift would move the corners. The unequal sides make such a mix-up visible.
  top->SetLocalAngles({0, 0, 90});
  const auto before = top->Corners();
  top->SetPivot({0, 0});
  EXPECT_NEAR(before[0].x, top->Corners()[0].x, 0.01f);
  EXPECT_NEAR(before[0].y, top->Corners()[0].y, 0.01f);
}

// At every moment it is told of, a vandal may do anything to anybody.
struct Vandal : Component {
  static inline std::mt19937 chance;
  static inline List<Ref<SceneObject>> all;
  static inline int depth = 0;
  bool isOn = false, isGone = false;

  static int Pick(int count) { return int(chance() % unsigned(count)); }
  static Ref<SceneObject> Any() {
    // References to destroyed objects turn false and are swept out first, so the pick is among the
    // living. An empty list would make Pick divide by zero, hence the new object.
    all.RemoveAll([](const Ref<SceneObject>& object) { return !object; });
    return all.IsEmpty() ? Make({}) : all[Pick(all.Count())];
  }
  static Ref<SceneObject> Make(const Ref<SceneObject>& parent) {
    const Ref<SceneObject> object = SceneObject::New("vandal", parent);
    // Listed before the component is added, because OnCreated may already meddle.
    all.Add(object);
    object->Add<Vandal>();
    return object;
  }
  static void Meddle() {
    const Ref<SceneObject> object = Any(), other = Any();
    const Ref<Vandal> vandal = object->Get<Vandal>();
    switch (Pick(12)) {
      case 0:
      case 1:
        // The limit keeps the tree small enough to be checked after every frame.
        if (all.Count() < 40) Make(object);
        break;
      case 2:
        // Hanging an object below its own descendant would close a ring.
        if (!other->IsBelow(*object)) object->SetParent(other);
        break;
      case 3:
        object->SetParent({});
        break;
      case 4:
      case 5:
        object->SetActive(Pick(2));
        break;
      case 6:
        Destroy(object);
        break;
      case 7:
        object->Add<Vandal>();
        break;
      case 8:
        if (vandal) vandal->SetEnabled(Pick(2));
        break;
      case 9:
        // Only the component goes, so there are objects without a Vandal, and the cases that need
        // one ask first.
        if (vandal) Destroy(Ref<Component>(vandal));
        break;
      case 10:
        if (vandal && object->IsActive()) Start(vandal, vandal->CoMeddle());
        break;
      case 11:
        TweenLocalX(object, 5, 0.1f)->OnDone(&Told);
        break;
    }
  }
  static void Told() {
    // Four calls in five do nothing, and at depth 3 none does. This ends the chain in which one
    // change tells others, who change more.
    if (depth > 2 || Pick(5)) return;
    ++depth;
    Meddle();
    --depth;
  }
  Co CoMeddle() {
    for (int i = 0; i < 9; ++i) {
      EXPECT_FALSE(isGone);
      Told();
      if (Pick(2))
        co_await NextFrame();
      else
        co_await Until([] { return Told(), !Pick(3); });
    }
  }

 protected:
  void OnCreated() override { Told(); }
  void OnEnabled() override {
    // Enabled and disabled must take turns. The flag is set before Told, since Told may switch the
    // component off again at once.
    EXPECT_FALSE(std::exchange(isOn, true) || isGone);
    Told();
  }
  void OnStarted() override { Told(); }
  void OnUpdate() override {
    EXPECT_TRUE(isOn && !isGone);
    Told();
  }
  void OnDisabled() override {
    EXPECT_TRUE(std::exchange(isOn, false));
    Told();
  }
  void OnDestroyed() override {
    // A component has to be disabled before it is destroyed, and is told of its end only once.
    EXPECT_FALSE(isOn || isGone);
    Told();
    isGone = true;
  }
  void OnChildrenChanged() override { Told(); }
};

void ExpectSound(const SceneObject& object, bool isAboveActive) {
  const bool isActive = isAboveActive && object.IsSwitchedOn();
  EXPECT_EQ(object.IsActive(), isActive);
  for (Component* component : object.Components())
    EXPECT_EQ(static_cast<Vandal*>(component)->isOn, isActive && component->IsEnabled());
  for (SceneObject* child : object.ChildList()) {
    EXPECT_EQ(child->Parent().Get(), &object);
    ExpectSound(*child, isActive);
  }
}

TEST(Objects, HoldTogetherWhateverTheyDoToEachOther) {
  // Stops at the first seed that fails; the trace names it.
  for (unsigned seed = 0; seed < 150 && !testing::Test::HasFailure(); ++seed) {
    SCOPED_TRACE(seed);
    Vandal::chance.seed(seed);
    Loop::StartWithoutScreen();
    for (int frame = 0; frame < 60; ++frame) {
      Vandal::Meddle();
      Loop::Tick(0.05f);
      for (const Ref<SceneObject>& root : RootObjects()) ExpectSound(*root, true);
    }
    Loop::End();
    // Whatever the vandals did, also while the loop was ending, no object and no waiting routine
    // may be left for the next seed.
    EXPECT_TRUE(RootObjects().IsEmpty());
    EXPECT_EQ(Scheduler::WaitingCount(), 0);
    Vandal::all.Clear();
  }
}

}  // namespace
