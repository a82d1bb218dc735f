/*
 * Drives one button on a bare canvas with simulated touches and no screen, and checks how it
 * sinks, when it clicks and what a long hold does. The fixture starts the loop and counts clicks;
 * the tests then press, move and release, playing time forward in between because the outcomes
 * depend on it.
 */
#include <gtest/gtest.h>

#include "app/ButtonBlocker.h"
#include "app/ButtonPress.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Image.h"
#include "platform/scenes/Template.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "playerdata/Player.h"
#include "tutorial/map/HoldTrigger.h"

namespace {

class ButtonFeelTest : public testing::Test {
 protected:
  void SetUp() override {
    Loop::StartWithoutScreen();
    canvas = SceneObject::New("canvas");
    canvas->SetSize({1080, 1920});
    canvas->SetLocalScale(1 / SceneObject::canvasUnitsPerWorldUnit);
    button = Create<Button>("Button", canvas);
    button->object->SetAnchoredPosition({0, 100});
    button->onClick.JoinForever([this] { ++clicks; });
  }
  void TearDown() override { Loop::End(); }
  void Tap() {
    Input::Press(finger);
    Loop::Tick(0.02f);
    Input::Release(finger);
    Loop::Tick(0.02f);
  }

  Ref<SceneObject> canvas;
  Ref<Button> button;
  // Equal to the button's anchored position, so the two must change together.
  Vector2 finger{0, 100};
  int clicks = 0;
};

TEST_F(ButtonFeelTest, SinksUnderTheFingerAndComesBack) {
  const Ref<SceneObject> shadow = button->object->FindChild("buttonShadow");
  const Vector3 shadowAtRest = shadow->LocalPosition();
  for (const bool answers : {true, false}) {
    button->SetInteractable(answers);
    Input::Press(finger);
    Loop::Play(0.5f);
    EXPECT_FLOAT_EQ(button->object->LocalPosition().y, answers ? 90 : 100);
    EXPECT_FLOAT_EQ(button->object->LocalScale().x, answers ? 0.98f : 1);
    // This position is relative to the button, so it changes only when the shadow moves against
    // it.
    EXPECT_EQ(shadow->LocalPosition() == shadowAtRest, !answers);
    Input::Move({500, 900});  // off the button
    Loop::Tick(0.02f);
    Input::Release({500, 900});
    Loop::Play(0.5f);
    EXPECT_FLOAT_EQ(button->object->LocalPosition().y, 100);
    EXPECT_FLOAT_EQ(button->object->LocalScale().x, 1);
    EXPECT_EQ(shadow->LocalPosition(), shadowAtRest);
  }
}

TEST_F(ButtonFeelTest, ABlockedButtonAnswersAgainAfterASecond) {
  const Ref<ButtonBlocker> blocker = button->object->Add<ButtonBlocker>();
  blocker->delayedBlockerEnabled = true;
  button->onClick.Join(blocker, [blocker] { blocker->DisableButton(); });
  Tap();
  // The first click starts the block: a tap 0.8 s later is lost, and one after 0.3 s more, past
  // 1.1 s in all, counts and blocks anew.
  Loop::Play(0.8f);
  Tap();
  EXPECT_EQ(clicks, 1);
  Loop::Play(0.3f);
  Tap();
  EXPECT_EQ(clicks, 2);
  canvas->SetActive(false);  // its menu closes within the second, and is opened again
  Loop::Play(2);
  canvas->SetActive(true);
  Loop::Play(0.3f);
  Tap();
  EXPECT_EQ(clicks, 3);
}

TEST_F(ButtonFeelTest, OnlyAWholeHoldSkipsTheIntroduction) {
  Create("Managers");
  bool& hasSkipped = Records().hasShownTutorialIntroduction;
  hasSkipped = false;
  button->object->Add<HoldTrigger>();
  const struct {
    float seconds;
    bool slidesOff, skips;
  } cases[] = {{2.9f, false, false}, {2, true, false}, {3.1f, false, true}};
  // Sliding off after 2 s of 4 doesn't count, though the touch outlasts 3.1 s. The case that skips
  // must stay last, because hasSkipped refers to the record itself and isn't reset between cases.
  for (const auto& one : cases) {
    Input::Press(finger);
    Loop::Play(one.seconds);
    if (one.slidesOff) Input::Move({500, 900});
    Loop::Play(one.slidesOff ? 2 : 0);
    Input::Release(one.slidesOff ? Vector2{500, 900} : finger);
    Loop::Tick(0.02f);
    EXPECT_EQ(hasSkipped, one.skips);
  }
}

}  // namespace
