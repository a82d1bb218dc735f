/*
 * Builds small trees of boxes on a canvas without a screen, lets the loop run and checks where
 * layouts, scroll views, sliders and text fields end up. Boxes get sizes and components first; a
 * frame or LayoutNow then settles them, and the expected places follow by hand from sizes, spacing
 * and padding. Touches and keys go in through Input, and frames pass before their effect is read.
 * Time moves by calls to the loop, so a finger's speed is its way per frame.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/device/Loop.h"
#include "platform/drawing/Graphic.h"
#include "platform/objects/Stage.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Layout.h"
#include "platform/touch/ScrollView.h"
#include "platform/touch/Slider.h"
#include "platform/touch/TextInput.h"

namespace {

// Draws nothing but can be hit, so a box without a picture still takes presses.
struct Plate : Graphic {
  Plate() { isHitByPointer = true; }
  void Draw(Renderer&) override {}
};

class LayoutTest : public testing::Test {
 protected:
  void SetUp() override {
    Loop::StartWithoutScreen();
    canvas = SceneObject::New("canvas");
    canvas->SetSize({1080, 1920});
    canvas->SetLocalScale(1 / SceneObject::canvasUnitsPerWorldUnit);
  }
  void TearDown() override { Loop::End(); }
  static void Frame() { Loop::Tick(1 / 60.0f); }

  static Ref<SceneObject> Box(const Ref<SceneObject>& parent, Vector2 size) {
    const auto box = SceneObject::New("box", parent);
    box->SetSize(size);
    return box;
  }
  // "x,y" of the children's middles, seen from the parent's upper left corner.
  static std::string Places(const Ref<SceneObject>& parent) {
    std::string places;
    const Rect whole = parent->LocalRect();
    for (const auto& child : parent->Children()) {
      if (!child->IsActive()) continue;
      // The position is that of the pivot, so the rectangle's centre is added; moving a pivot
      // alone then changes nothing here. y is turned round to count downwards, as rows do.
      const Vector3 middle = child->LocalPosition() + Vector3(child->LocalRect().Center());
      places += (places.empty() ? "" : " ") + std::to_string(std::lround(middle.x - whole.Left())) + "," +
                std::to_string(std::lround(whole.Top() - middle.y));
    }
    return places;
  }
  Ref<SceneObject> canvas;
};

TEST_F(LayoutTest, ListsFollowTheirRows) {
  const auto outer = Box(canvas, {600, 10});
  const auto list = outer->Add<ListLayout>();
  list->spacing = 10, list->paddingStart = 5, list->isStretchingAcross = true;
  const auto first = Box(outer, {50, 100}), second = Box(outer, {50, 40});
  const auto background = Box(outer, {});
  background->SetAnchors({0, 0}, {1, 1});
  Frame();
  // The rows' middles are 5 + 50 = 55 and 5 + 100 + 10 + 20 = 135. The background, anchored to
  // both edges, takes no place in the list but fills its 155 units, so its middle of 77.5 is
  // rounded to 78.
  EXPECT_EQ(Places(outer), "300,55 300,135 300,78");
  EXPECT_EQ(outer->Size(), (Vector2{600, 155}));
  EXPECT_EQ(second->Size().x, 600);
  Destroy(background);

  // The cases build on each other, so their order matters. In the first, the middles become 5 +
  // 100 = 105 and 5 + 200 + 10 + 20 = 235.
  const struct {
    const char* what;
    std::function<void()> change;
    const char* places;
  } cases[] = {
      {"a row grows", [&] { first->SetSize({50, 200}); }, "300,105 300,235"},
      {"a row is switched off", [&] { first->SetActive(false); }, "300,25"},
      {"and on again, elsewhere", [&] { first->SetActive(true), first->SetAsLastSibling(); },
       "300,25 300,155"},
      {"the list gets narrower", [&] { outer->SetSize({400, 1}); }, "200,25 200,155"},
      {"a row has another pivot", [&] { second->SetPivot({0, 0}), first->SetPivot({1, 1}); },
       "200,25 200,155"},
      {"a row holds a list of its own",
       [&] {
         // One box is there before the inner list and one comes after it; both must count, so 70 +
         // 30 = 100 is handed up to the second row within one frame. The middles are then 5 + 50 =
         // 55 and 5 + 100 + 10 + 100 = 215.
         const auto inner = Box(second, {50, 50});
         Box(inner, {10, 70});
         inner->Add<ListLayout>();
         Box(inner, {10, 30});
         second->Add<ListLayout>();
       },
       "200,55 200,215"},
      {"a row goes", [&] { Destroy(second); }, "200,105"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    each.change();
    Frame();
    EXPECT_EQ(Places(outer), each.places);
  }
  Frame();
  const int64_t before = Stage::ChangeCount();
  LayoutNow(canvas);
  Frame();
  EXPECT_EQ(Stage::ChangeCount(), before) << "a layout that is right draws nothing anew";

  first->SetSize({50, 60});
  // No frame in between: the height of 5 + 60 = 65 must be there when LayoutNow returns.
  LayoutNow(list->object);
  EXPECT_EQ(outer->Size().y, 65);
}

TEST_F(LayoutTest, GridsAndProportions) {
  const auto grid = Box(canvas, {500, 10});
  grid->Add<GridLayout>()->columns = 2;
  grid->Get<GridLayout>()->spacing = {20, 10};
  for (int i = 0; i < 3; ++i) Box(grid, {1, 1});
  const auto picture = Box(canvas, {1, 1});
  picture->Add<AspectFitter>()->ratio = 0.5f;
  Frame();
  // Two cells of 100 and a gap of 20 are 220 wide and stand in the middle of 500, so the first
  // begins at 140. The third wraps to 100 + 10 + 50 = 160. The boxes' own 1 x 1 plays no part.
  EXPECT_EQ(Places(grid), "190,50 310,50 190,160");
  EXPECT_EQ(grid->Size().y, 210);
  // Here the height is the limit: 1920 x 0.5 = 960 fits into 1080. At a width of 800 it is the
  // width, and the height becomes 800 / 0.5 = 1600.
  EXPECT_EQ(picture->Size(), (Vector2{960, 1920}));
  canvas->SetSize({800, 1920});
  Frame();
  EXPECT_EQ(picture->Size(), (Vector2{800, 1600}));
}

// A window of 400 x 600 with buttons of 100 each.
class ScrollTest : public LayoutTest {
 protected:
  // The content hangs by its upper edge, so an offset of 0 shows the first row and a larger one
  // scrolls down. The list makes it 100 high for each row, which leaves 10 x 100 - 600 = 400 to
  // scroll for ten rows.
  void Fill(int rows) {
    const auto window = Box(canvas, {400, 600});
    window->Add<Plate>();
    view = window->Add<ScrollView>();
    view->content = Box(window, {400, 10});
    view->content->SetPivot({0.5f, 1});
    view->content->SetAnchors({0.5f, 1}, {0.5f, 1});
    view->content->SetAnchoredPosition({});
    view->content->Add<ListLayout>();
    for (int i = 0; i < rows; ++i) {
      const auto row = Box(view->content, {400, 100});
      row->Add<Plate>();
      row->Add<Button>()->onClick.Join(view, [this] { ++clicks; });
    }
    Frame();
  }
  float Offset() const { return view->content->AnchoredPosition().y; }
  // From the middle, in equal steps of one frame each.
  void Swipe(float way, int frames) {
    // The finger stays down, so that a test decides when and after what pause it is released.
    Input::Press({0, 0});
    Frame();
    for (int i = 1; i <= frames; ++i) {
      Input::Move({0, way * float(i) / float(frames)});
      Frame();
    }
  }
  Ref<ScrollView> view;
  int clicks = 0;
};

TEST_F(ScrollTest, FollowsTheFingerAndGlides) {
  Fill(30);
  Swipe(110, 11);
  EXPECT_NEAR(Offset(), 100, 0.1f);  // less the ten units before a drag is one
  Loop::Play(0.3f);
  Input::Release({0, 110});
  Loop::Play(0.5f);
  EXPECT_NEAR(Offset(), 100, 0.1f) << "it glides although the finger had come to rest";
  EXPECT_EQ(clicks, 0);

  Swipe(250, 5);
  const float underFinger = Offset();
  // The last move and the release fall into the same frame, and its 50 units must still count.
  Input::Move({0, 300});
  Input::Release({0, 300});
  Frame();
  const float atRelease = Offset();
  EXPECT_NEAR(atRelease, underFinger + 50, 0.1f) << "it hops as the finger leaves";
  Loop::Play(0.2f);
  const float gliding = Offset();
  // Without slowing down, 12 frames of 50 would make 600, so 300 leaves room for the glide to lose
  // speed.
  EXPECT_GT(gliding, atRelease + 300);
  Input::Press({0, 0});
  Frame();
  const float caught = Offset();
  Loop::Play(0.2f);
  EXPECT_EQ(Offset(), caught) << "a touch stops it";
  // Less than the ten units that start a drag from rest, but a touch that has caught a glide moves
  // the content at once.
  Input::Move({0, 5});
  Frame();
  EXPECT_NEAR(Offset(), caught + 5, 0.01f) << "and holds it";
  Input::Release({0, 5});
  Loop::Play(0.2f);
  EXPECT_EQ(clicks, 0) << "but presses nothing";
  Input::Press({0, 0});
  Input::Release({0, 0});
  Frame();
  EXPECT_EQ(clicks, 1);

  // It comes to rest by itself, and then nothing is drawn any more.
  Swipe(300, 6);
  Input::Release({0, 300});
  Loop::Play(5);
  const int64_t before = Stage::ChangeCount();
  Loop::Play(1);
  EXPECT_EQ(Stage::ChangeCount(), before);
}

TEST_F(ScrollTest, SpringsBackAtItsEnds) {
  Fill(10);
  Swipe(-310, 10);
  EXPECT_LT(Offset(), -80);
  EXPECT_GT(Offset(), -200);  // ever less than the finger
  Input::Release({0, -310});
  Loop::Play(1);
  EXPECT_EQ(Offset(), 0);

  Swipe(900, 5);
  Input::Release({0, 900});
  float farthest = 0;
  // The overshoot lasts a few frames, so the farthest point is gathered frame by frame. The end is
  // at 400.
  for (int i = 0; i < 90; ++i) Frame(), farthest = std::max(farthest, Offset());
  EXPECT_GT(farthest, 410);
  EXPECT_LT(farthest, 700);
  EXPECT_NEAR(Offset(), 400, 0.01f);
  EXPECT_EQ(view->Position(), 1);
}

TEST_F(ScrollTest, ByTheWheelAndByCode) {
  Fill(10);
  Input::Move({0, 0});
  Input::Scroll({0, -150});
  Frame();
  EXPECT_NEAR(Offset(), 150, 0.01f);
  view->SetPosition(0.5f);
  EXPECT_NEAR(Offset(), 200, 0.01f);
  // Row 9 ends at 1000 and comes into view at 1000 - 600 = 400. Row 4, from 400 to 500, is then
  // visible already and moves nothing; row 1 begins at 100 and needs just that offset.
  view->ShowChild(view->content->Child(9));
  EXPECT_NEAR(Offset(), 400, 0.01f);
  view->ShowChild(view->content->Child(4));
  EXPECT_NEAR(Offset(), 400, 0.01f);
  view->ShowChild(view->content->Child(1));
  EXPECT_NEAR(Offset(), 100, 0.01f);
}

TEST_F(ScrollTest, ContentThatFitsStaysAndLeavesThePressToItsButtons) {
  Fill(6);
  Swipe(40, 3);
  Input::Release({0, 40});
  Loop::Play(0.5f);
  EXPECT_EQ(Offset(), 0);
  EXPECT_EQ(clicks, 1);
}

TEST_F(LayoutTest, TextsFitTheirWords) {
  const auto list = Box(canvas, {500, 10});
  list->Add<ListLayout>();
  const auto bubble = Box(list, {300, 10});
  const auto fitter = bubble->Add<TextFitter>();
  fitter->padding = {20, 10};
  const auto text = Box(bubble, {})->Add<Text>();
  text->object->SetAnchors({0, 0}, {1, 1});
  // Twice the padding, so that the text keeps 20 and 10 free on its sides whatever size the bubble
  // takes.
  text->object->SetSizeDelta({-40, -20});
  text->SetText("one");
  Frame();
  const float line = bubble->Size().y - 20;
  EXPECT_GT(line, 30);
  text->SetText("a sentence that needs more than one line");
  Frame();
  EXPECT_GT(text->LineCount(), 1);
  EXPECT_NEAR(bubble->Size().y, line * float(text->LineCount()) + 20, 3);
  EXPECT_EQ(list->Size().y, bubble->Size().y);
  EXPECT_EQ(bubble->Size().x, 300);

  fitter->maxWidth = 2000;
  LayoutNow(fitter->object);
  EXPECT_EQ(text->LineCount(), 1);
  EXPECT_GT(bubble->Size().x, 500);
}

TEST_F(LayoutTest, ASliderSpeaksOnlyForThePlayer) {
  const auto track = Box(canvas, {400, 50});
  track->Add<Plate>();
  const auto slider = track->Add<Slider>();
  slider->max = 10, slider->isWhole = true;
  std::string said;
  slider->onChanged.Join(slider, [&said](float value) { said += std::to_string(int(value)) + " "; });
  slider->SetValue(7);
  Frame();
  EXPECT_EQ(said, "");
  Input::Press({0, 0});
  Frame();
  // The track reaches from -200 to 200: x = 10 is 210 / 400 x 10 = 5.25, still 5 and not told
  // again, 41 gives 6 and 500 is held at 10. A y of 30 is outside the track, but the press goes
  // on.
  for (const float x : {10.0f, 41.0f, 500.0f}) {
    Input::Move({x, 30});
    Frame();
  }
  EXPECT_EQ(said, "5 6 10 ");
  Input::Release({500, 30});

  slider->max = 1;  // a switch: a tap changes it, though the finger rolls a little; a drag in vain does not
  said.clear();
  // From -190 to -165 are 25 units, still a tap, which turns the switch to 1. To -100 are 90
  // units, a drag, and its 100 / 400 = 0.25 rounds to 0, so nothing is told.
  for (const float to : {-165.0f, -100.0f}) {
    slider->SetValue(0);
    Input::Press({-190, 0});
    Frame();
    Input::Move({to, 0});
    Frame();
    Input::Release({to, 0});
    Frame();
    said += "; ";
  }
  EXPECT_EQ(said, "1 ; ; ");
}

TEST_F(LayoutTest, TypingGoesWhereTheFingerWas) {
  const auto field = Box(canvas, {400, 80});
  field->Add<Plate>();
  const auto input = field->Add<TextInput>();
  input->maxLength = 4;
  std::string said;
  input->onChanged.Join(input, [&said](const std::string& value) { said += value + ","; });
  const auto touch = [](Vector2 at) {
    Input::Press(at);
    Input::Release(at);
    Frame();
  };
  Input::Type("nobody listens");
  touch({0, 0});
  EXPECT_TRUE(input->HasFocus());
  Input::Type("Z\nö");
  Input::Type("e<b>");
  Input::EraseLetter();
  Input::EraseLetter();
  Input::EraseLetter();
  Input::Submit();
  Input::Type("x");
  Frame();
  // What is typed before the focus or after Submit is lost. The line break is dropped, maxLength
  // counts letters and not bytes, so Zöe< fits and the rest is cut, and erasing takes the ö as a
  // whole.
  EXPECT_EQ(said, "Zö,Zöe<,Zöe,Zö,Z,");

  touch({0, 0});
  Input::PressBack();
  Frame();
  EXPECT_FALSE(input->HasFocus());
  EXPECT_FALSE(Input::WasBackPressed());
  touch({0, 0});
  touch({0, 500});
  EXPECT_FALSE(input->HasFocus());
  touch({0, 0});
  field->SetActive(false);
  EXPECT_FALSE(TextInput::Focused());
}

}  // namespace
