/*
 * Builds small screen widgets in code, lets the loop play for a while and then reads back where
 * things ended up: ropes, a falling piece, bent text, a scrolled list, canvases, a curtain and the
 * order of siblings. Nearly all tests share a fixture that starts the loop without a screen and
 * makes the canvas below which objects are put. The last one begins a run and works on that run's
 * own canvas. Components act only while time is played or ticked, so a test sets their fields
 * first and checks afterwards.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/device/Loop.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Line.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Template.h"
#include "platform/text/Text.h"
#include "platform/touch/ScrollView.h"
#include "support/RunFixture.h"
#include "table/cards/KeepLastSibling.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/tavern/MerchantTransitionController.h"
#include "widgets/AlignWorldSpaceCanvas.h"
#include "widgets/ChildChangeNotifier.h"
#include "widgets/ForceToTopOfParent.h"
#include "widgets/ScrollRectVerticalCenterer.h"
#include "widgets/TMPCurvedText.h"
#include "widgets/UIFallAndDestroy.h"
#include "widgets/UIKeyRopeMover.h"
#include "widgets/UIRope.h"

namespace {

class WidgetTest : public testing::Test {
 protected:
  void SetUp() override {
    Loop::StartWithoutScreen();
    canvas = SceneObject::New("canvas");
    canvas->tag = "UICanvas";
    canvas->Add<Canvas>();
  }
  void TearDown() override { Loop::End(); }
  // Without a parent the object goes below the fixture's canvas. Passing {} as size gives an empty
  // Vector2, not the default of 100 by 100.
  Ref<SceneObject> Put(Vector2 at, Vector2 size = {100, 100}, Ref<SceneObject> parent = {}) const {
    const Ref<SceneObject> object = SceneObject::New("thing", parent ? parent : canvas);
    object->SetSize(size);
    object->SetAnchoredPosition(at);
    return object;
  }
  template <class Rope>
  Ref<Rope> PutRope(const Ref<SceneObject>& from, const Ref<SceneObject>& key) const {
    const Ref<Rope> rope = Put({})->Add<Rope>();
    rope->attachPoint = from;
    rope->keyTransform = key;
    return rope;
  }
  Ref<SceneObject> canvas;
};

TEST_F(WidgetTest, ARopeHangsFromItsPointAndCarriesItsKey) {
  const auto nail = Put({50, 400}), key = Put({});
  const auto rope = PutRope<UIRopeWithKey>(nail, key);
  Loop::Play(1);
  nail->SetAnchoredPosition({250, 400});  // it swings after it
  Loop::Play(0.1f);
  // The nail has jumped from 50 to 250. After a tenth of a second the key must still be more than
  // 50 behind, so it can't be fixed rigidly to the nail.
  EXPECT_LT(key->AnchoredPosition().x, 200);
  Loop::Play(60);
  const Vector2 at = key->AnchoredPosition();
  EXPECT_NEAR(at.x, 250, 60);
  EXPECT_NEAR(at.y, 400 - rope->ropeLength, 60);
}

// Both ends start at (0, 300), so the distance between them is zero. Dividing by it would give
// NaN, and EXPECT_NEAR fails on NaN because no comparison with it holds.
TEST_F(WidgetTest, ARopeSurvivesTwoPointsInOnePlace) {
  const auto nail = Put({0, 300}), key = Put({0, 300});
  const auto rope = PutRope<UIRopeDrawer>(nail, key);
  rope->segmentCount = 1;  // both of its points are pinned there
  Loop::Play(0.5f);
  key->SetAnchoredPosition({120, 200});
  Loop::Play(0.5f);
  const auto& points = rope->Get<Line>()->Points();
  EXPECT_NEAR(points.First().y, 300, 0.3f);
  EXPECT_NEAR(points.Last().x, 120, 0.3f);
}

TEST_F(WidgetTest, AKeyOnARopeStaysInItsReach) {
  const auto nail = Put({0, 500});
  const auto key = Put({0, 450});
  const auto mover = key->Add<UIKeyRopeMover>();
  mover->ropeAttachPoint = nail;
  mover->keyRotationAnchor = Put({}, {}, key);
  mover->verticalMin = mover->verticalMax = 900;
  Loop::Play(0.5f);
  EXPECT_EQ(key->AnchoredPosition(), (Vector2{0, 450}));  // nobody has opened the bag
  mover->canUpdate = true;
  // Checked after each of the 200 ticks, a little over three seconds, since a key that overshoots
  // and comes back would pass a single check at the end.
  for (int i = 0; i < 200; ++i) {
    Loop::Tick(1 / 60.0f);
    EXPECT_LE((key->AnchoredPosition() - nail->AnchoredPosition()).Length(), mover->ropeLength + 0.1f);
  }
  Loop::Play(60);
  // Half a turn can be read as 180 or as -180; the absolute value accepts -178 as well as 178.
  EXPECT_NEAR(std::abs(mover->keyRotationAnchor->LocalAngles().z), 180, 5);  // straight below
}

TEST_F(WidgetTest, WhatFallsIsGoneBelowTheScreen) {
  const auto piece = Put({0, 0});
  piece->Add<UIFallAndDestroy>();
  Loop::Play(0.3f);
  ASSERT_TRUE(piece);
  // The piece goes up before it falls: after 0.3 seconds it is still above its start at 0.
  EXPECT_GT(piece->LocalPosition().y, 0);
  Loop::Play(3);
  EXPECT_FALSE(piece);
}

TEST_F(WidgetTest, ABentTextFollowsItsCurve) {
  const auto& curve = Put({})->Add<TMPCurvedText>()->vertexCurve;
  const auto up = [&](float at) { return 50 * TMPCurvedText::ValueAt(curve, at); };
  EXPECT_NEAR(up(0), 5, 0.01f);
  EXPECT_NEAR(up(0.5f), -10, 0.01f);
  // Halfway between the points at 0 and 0.5 the mean of their heights is expected: (5 - 10) / 2 =
  // -2.5.
  EXPECT_NEAR(up(0.25f), -2.5f, 0.01f);
  EXPECT_NEAR(up(1), 5, 0.01f);
  const int before = TMPCurvedText::GetCurveHash(curve);
  curve[1]->value = 0;
  EXPECT_NE(TMPCurvedText::GetCurveHash(curve), before);
}

TEST_F(WidgetTest, ARowIsScrolledToTheMiddle) {
  const auto window = Put({}, {400, 600});
  const auto content = Put({}, {400, 3000}, window);
  // Anchors and pivot at the upper edge make position 0 the start of the list.
  content->SetAnchors({0.5f, 1}, {0.5f, 1});
  content->SetPivot({0.5f, 1});
  content->SetAnchoredPosition({});
  const auto view = window->Add<ScrollView>();
  view->content = content;
  const auto centerer = window->Add<ScrollRectVerticalCenterer>();
  centerer->scrollRect = view;
  const auto row = [&](float fromTop) {
    const auto one = Put({}, {400, 100}, content);
    one->SetAnchors({0.5f, 1}, {0.5f, 1});
    one->SetAnchoredPosition({0, -fromTop});
    return one;
  };
  const auto middleOf = [&](const Ref<SceneObject>& one) {
    return std::lround(window->WorldToLocal(one->Position()).y);
  };
  const auto first = row(50), fourth = row(1000), last = row(2950);
  centerer->CenterOnItemInstant(fourth);
  EXPECT_EQ(middleOf(fourth), 0);
  centerer->CenterOnItemInstant(first);
  // The first row's middle lies 50 below the top, but the window's middle 300. Centering it would
  // pull the content 250 past its start, so the list stays at 0.
  EXPECT_EQ(view->Position(), 0);
  centerer->CenterOnItemAnimated(last);
  Loop::Play(0.1f);
  centerer->CenterOnItemAnimated(fourth);  // in place of the first way
  Loop::Play(1);
  EXPECT_EQ(middleOf(fourth), 0);
  centerer->CenterOnItemInstant(Put({0, 700}));  // is no row
  EXPECT_EQ(middleOf(fourth), 0);
}

TEST_F(WidgetTest, WhatBelongsToTheTopGoesThere) {
  const auto menu = SceneObject::New("menu");
  const auto line = Put({}, {0, 0}, menu), banner = Put({}, {400, 120}, line);
  banner->Add<ForceToTopOfParent>();
  Loop::Play(0.1f);
  menu->SetParent(canvas, false);  // only now it has a canvas above it
  Loop::Play(0.1f);
  // The canvas measures from its middle, so the screen's upper edge is at half its height.
  EXPECT_NEAR(canvas->WorldToLocal(banner->Corners()[1]).y, Screen::Size().y / 2, 0.1f);
}

TEST_F(WidgetTest, ANearerCanvasFillsTheSameScreen) {
  const auto near = SceneObject::New("near");
  near->Add<Canvas>();
  near->Add<AlignWorldSpaceCanvas>();
  Loop::Tick(0.1f);
  const Vector2 corner = Screen::FromWorld(near->Corners()[2]);
  EXPECT_NEAR(corner.x, Screen::Size().x / 2, 0.1f);
  EXPECT_NEAR(corner.y, Screen::Size().y / 2, 0.1f);
}

// Twice closed and opened, its pieces are where they were: nothing drifts. Once it has to close while it
// still opens.
TEST_F(WidgetTest, TheMerchantsCurtainClosesOverTheWholeScreen) {
  const auto curtain = Create<MerchantTransitionController>("MerchantCurtain", canvas);
  Loop::Play(0.1f);
  const auto from = [&](const Ref<SceneObject>& piece, int corner) {
    return canvas->WorldToLocal(piece->Corners()[corner]).x;
  };
  const Ref<SceneObject> left = curtain->object->FindChild("upperLeft"),
                         right = curtain->object->FindChild("upperRight");
  const float edge = Screen::Size().x / 2;
  for (const float untilClosed : {2.1f, 0.9f, 2.1f}) {
    Start(curtain, curtain->CoMoveIn());
    Loop::Play(1.3f);
    // Together these three leave no gap: the left piece reaches the left edge, the two meet or
    // overlap, and the right piece reaches the right edge.
    EXPECT_LE(from(left, 0), -edge);
    EXPECT_GE(from(left, 2), from(right, 0));
    EXPECT_GE(from(right, 2), edge);
    Start(curtain, curtain->CoMoveOut());
    Loop::Play(untilClosed);
    // After 0.9 seconds the pieces are still moving, so only the longer waits can expect the left
    // one to be off the screen.
    if (untilClosed > 2) EXPECT_LT(from(left, 2), -edge);
  }
}

struct RunWidgetTest : testing::Test, RunFixture {};

// Two that both want to be in front don't push each other for ever.
TEST_F(RunWidgetTest, TheLastOneToAskIsInFront) {
  Begin();
  const Ref<SceneObject> canvas = Game().CanvasUI->object;
  canvas->GetOrAdd<ChildChangeNotifier>();
  const auto first = SceneObject::New("first", canvas), second = SceneObject::New("second", canvas);
  first->Add<KeepLastSibling>();
  second->Add<KeepLastSibling>();
  Wait(0.1f);
  const auto menu = SceneObject::New("menu", canvas);
  // No time is played after the menu is added, so the order must already be restored by then:
  // menu, first, second.
  EXPECT_GT(first->SiblingIndex(), menu->SiblingIndex());
  EXPECT_GT(second->SiblingIndex(), first->SiblingIndex());
  EXPECT_EQ(Errors(), "");
}

}  // namespace
