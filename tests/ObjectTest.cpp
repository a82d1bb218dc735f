#include <gtest/gtest.h>

#include "platform/Component.h"
#include "platform/Loop.h"
#include "platform/Scheduler.h"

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
    Loop::Tick(0.1f);
  }
  void TearDown() override { Loop::End(); }

  Ref<SceneObject> top, other;
  List<Ref<Meddler>> meddlers;
};

TEST_F(ObjectTest, AWaitBegunInAnUpdateEndsInTheNextFrame) {
  const Ref<Meddler> meddler = meddlers[0];
  meddler->onUpdate = [meddler] { Start(meddler, meddler->CoSay(0)); };
  Loop::Tick(0.1f);
  EXPECT_EQ(meddler->said, "a");
  Loop::Tick(0.1f);
  EXPECT_EQ(meddler->said, "ab");
}

TEST_F(ObjectTest, ADestroyedObjectsRoutinesEndAtThatMoment) {
  const Held<Meddler> meddler = meddlers[0].Get();
  Start(meddlers[0], meddler->CoSay(0.1f));
  meddler->onUpdate = [this] { Destroy(meddlers[0]->object); };
  Loop::Tick(0.1f);
  EXPECT_EQ(meddler->said, "a");
}

TEST_F(ObjectTest, EveryChildIsSwitchedThoughOthersMoveMeanwhile) {
  top->SetActive(false);
  meddlers[0]->onEnabled = [this] { meddlers[0]->object->SetAsLastSibling(); };
  top->SetActive(true);
  for (const Ref<Meddler>& meddler : meddlers) EXPECT_TRUE(meddler->object->IsActive());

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
  for (const Ref<Meddler>& meddler : meddlers) there += bool(meddler);
  EXPECT_EQ(other->ChildCount(), there);
}

TEST_F(ObjectTest, WhatIsPutBelowAShrunkObjectGrowsWithIt) {
  top->SetLocalScale(0);
  other->SetLocalPosition({100, 50});
  other->SetParent(top);
  top->SetLocalScale(1);
  EXPECT_EQ(other->LocalScale(), Vector3::One());
  EXPECT_EQ(other->Position(), Vector3(100, 50));
}

TEST_F(ObjectTest, ATurnedRectangleStaysWhenItsPivotMoves) {
  top->SetSize({100, 40});
  top->SetLocalAngles({0, 0, 90});
  const auto before = top->Corners();
  top->SetPivot({0, 0});
  EXPECT_NEAR(before[0].x, top->Corners()[0].x, 0.01f);
  EXPECT_NEAR(before[0].y, top->Corners()[0].y, 0.01f);
}

}  // namespace
