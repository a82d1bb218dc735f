/*
 * Plays written gestures on a small table of plates and compares what the components heard, as one
 * string, with what is expected. Play turns words into calls on Input, and the loop's tick
 * delivers them to the handlers, which add to a shared record that Heard reads and empties. A
 * reaction can be hung on a handler to move, hide or destroy things in the middle of a gesture.
 * The other tests ask directly what lies under a point, when a button answers, and how input
 * behaves over time.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <sstream>

#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Graphic.h"
#include "platform/drawing/Screen.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Pointer.h"

namespace {

std::string heard;  // what the components below were told, in order
std::string Heard() { return std::exchange(heard, ""); }

struct Plate : Graphic {
  Plate() { isHitByPointer = true; }
  void Draw(Renderer&) override {}
};

struct Hears : Component {
  std::function<void(const std::string& what)> react;
  void Say(const char* what, const PointerEvent& event) {
    // A note is the event and the object's name, such as "down:A", with "!" added when the touch
    // was cut off. It is written before the reaction runs, so it is there even if the reaction
    // throws.
    heard += (heard.empty() ? "" : " ") + std::string(what) + object->name + (event.isCutOff ? "!" : "");
    if (react) react(what);
  }
};
struct Hovers : Hears, PointerEnterHandler, PointerExitHandler {
  void OnPointerEnter(const PointerEvent& event) override { Say("+", event); }
  void OnPointerExit(const PointerEvent& event) override { Say("-", event); }
};
struct Presses : Hears, PointerDownHandler, PointerUpHandler {
  void OnPointerDown(const PointerEvent& event) override { Say("down:", event); }
  void OnPointerUp(const PointerEvent& event) override { Say("up:", event); }
};
struct Clicks : Hears, PointerClickHandler {
  void OnPointerClick(const PointerEvent& event) override { Say("click:", event); }
};
struct Drags : Hears, DragHandler {
  bool isBroken = false;
  // Throws on demand, to show that a failing question about dragging does not spoil the rest of
  // the gesture.
  bool CanBeDragged() const override { return isBroken ? throw std::runtime_error("broken") : true; }
  void OnBeginDrag(const PointerEvent& event) override { Say("begin:", event); }
  void OnDrag(const PointerEvent& event) override { Say("drag:", event); }
  void OnEndDrag(const PointerEvent& event) override { Say("end:", event); }
};

// As a menu does: it is as large as the screen when its first frame has ended.
struct Veils : Component {
  // Until its first frame it keeps the 200 units that Put gives it and does not reach A, so it
  // shows whether a later touch waits for that frame.
  void OnStarted() override { object->SetSize({1000, 1000}); }
};

// A table with two buttons, A and B, a card C, and a list L with a button R on it. All are 200 wide and high.
class PointerTest : public testing::Test {
 protected:
  void SetUp() override {
    Loop::StartWithoutScreen();
    heard.clear();
    canvas = SceneObject::New("canvas");
    canvas->SetSize({1080, 1920});
    // The canvas is laid out in canvas units and scaled down to world units; At multiplies by the
    // same number to get back.
    canvas->SetLocalScale(1 / SceneObject::canvasUnitsPerWorldUnit);
    const auto table = Put("T", {0, 0}, canvas);
    table->SetSize({1000, 1000});
    // Only T, A and B report hovering. Over C or R just the table's "+T" and "-T" are heard.
    Hovering(table);
    for (const auto& [name, x] : {std::pair("A", -300.0f), std::pair("B", 300.0f)}) {
      const auto button = Put(name, {x, 0}, table);
      Hovering(button);
      button->Add<Presses>();
      button->Add<Clicks>();
    }
    const auto card = Put("C", {0, 300}, table);
    card->Add<CanvasGroup>();
    card->Add<Presses>();
    card->Add<Clicks>();
    card->Add<Drags>();
    const auto list = Put("L", {0, -300}, table);
    // The list is 400 wide and the row covers its left half. The row has no drag handler, so a
    // drag begun on it has to be taken by the list.
    list->SetSize({400, 200});
    list->Add<Drags>();
    const auto row = Put("R", {-100, 0}, list);
    row->Add<Presses>();
    row->Add<Clicks>();
  }
  void TearDown() override { Loop::End(); }

  Ref<SceneObject> Put(const char* name, Vector2 at, const Ref<SceneObject>& parent) {
    const auto object = SceneObject::New(name, parent);
    object->SetSize({200, 200});
    object->SetAnchoredPosition(at);
    object->Add<Plate>();
    // A name used again replaces the earlier entry, so a gesture finds the object put there last.
    things[name] = object;
    return object;
  }
  void Hovering(const Ref<SceneObject>& object) { object->Add<Hovers>(); }
  Vector2 At(const std::string& name) {
    // Worked out when the step is played, so a gesture aims at where the thing stands then.
    return things.at(name)->Position().XY() * SceneObject::canvasUnitsPerWorldUnit;
  }

  // "press A", "to B", "by 5 0", "lift", "cut", "|" for a frame; a second finger says "2 press A".
  void Play(const std::string& gesture) {
    std::istringstream words(gesture);
    int finger = 0;
    for (std::string word, name; words >> word;) {
      // The last place of each finger is remembered, also from one Play to the next. "by" counts
      // from it and "lift" lets go there.
      Vector2& at = fingers[finger];
      if (word == "press" && words >> name) {
        Input::Press(at = At(name), finger);
      } else if (word == "to" && words >> name) {
        Input::Move(at = At(name), finger);
      } else if (word == "by") {
        Vector2 by;
        words >> by.x >> by.y;
        Input::Move(at = at + by, finger);
      } else if (word == "lift") {
        Input::Release(at, finger);
      } else if (word == "cut") {
        Input::CutOff(finger);
      } else if (word == "scene") {
        Input::Forget();
      } else if (word == "|") {
        // Steps with no bar between them fall into the same frame; this tick is what separates
        // them.
        Loop::Tick(1 / 60.0f);
      } else if (word == "2") {
        finger = 1;
        // Skips the reset below, so the second finger is chosen for exactly one step.
        continue;
      } else {
        FAIL() << "no such step: " << word;
      }
      finger = 0;
    }
    // Whatever came after the last bar is delivered here, so a gesture always ends with a frame.
    Loop::Tick(1 / 60.0f);
  }
  template <class T>
  void When(const char* name, const char* what, std::function<void()> then) {
    // Replaces the reaction the component had before. It is given the bare event, "down:" without
    // the name.
    things.at(name)->Get<T>()->react = [=](const std::string& told) {
      if (told == what && then) then();
    };
  }

  Ref<SceneObject> canvas;
  std::map<std::string, Ref<SceneObject>> things;
  std::map<int, Vector2> fingers;
};

TEST_F(PointerTest, AGestureIsHeardInThisOrder) {
  // The lengths are chosen around the drag threshold: by 6 7 is about 9.2 units and stays a tap,
  // by 6 8 is exactly 10 and begins a drag. A drag taken over by the list costs the button its
  // click, but a card let go on itself is still clicked, between its "up" and its "end". After a
  // lift the hovering ends, unless the pointer had come there before it was pressed.
  const struct {
    const char *what, *gesture, *heard;
  } cases[] = {
      {"a tap within one frame", "press A lift", "+A +T down:A up:A click:A -A -T"},
      {"a still finger", "press A | | | lift", "+A +T down:A up:A click:A -A -T"},
      {"slides off a button", "press A | to B | lift", "+A +T down:A -A +B up:A -B -T"},
      {"slides off and back", "press A | to B | to A | lift", "+A +T down:A -A +B -B +A up:A click:A -A -T"},
      {"the mouse stays where it was", "to A | press A | lift | to B", "+A +T down:A up:A click:A -A +B"},
      {"no drag below ten units", "press C | by 6 7 | lift", "+T down:C up:C click:C -T"},
      {"a card is dragged", "press C | by 6 8 | by 20 0 | lift",
       "+T down:C begin:C drag:C drag:C up:C click:C end:C -T"},
      {"dragged and let go elsewhere", "press C | to T | lift", "+T down:C begin:C drag:C up:C end:C -T"},
      {"the list takes the drag from its button", "press R | by 0 30 | by 0 -30 | lift",
       "+T down:R begin:L up:R drag:L drag:L end:L -T"},
      {"the system takes the touch away", "press C | by 30 0 | cut | lift",
       "+T down:C begin:C drag:C up:C! end:C! -T"},
      {"two fingers", "press C 2 press A | 2 lift to T | lift",
       "+T down:C down:A up:A click:A begin:C drag:C up:C end:C -T"},
      {"a release that nobody heard", "press A | press B | lift",
       "+A +T down:A up:A! -A -T +B +T down:B up:B click:B -B -T"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    Play(each.gesture);
    EXPECT_EQ(Heard(), each.heard);
    // The cases share one table, so the pointer has to be forgotten in between. Forgetting can be
    // heard too, as an "up" that is cut off, so the record is emptied after it.
    Input::Forget();
    heard.clear();
  }
}

TEST_F(PointerTest, HandlersMayChangeAnything) {
  // Looks the object up at the moment of use. The table is built anew for each case, and an object
  // fetched earlier would belong to the old one.
  const auto thing = [this](const char* name) { return things.at(name); };
  const struct {
    const char *what, *gesture, *heard;
    std::function<void()> prepare;
  } cases[] = {
      {"a held card lets what lies beneath be hit when its group says so",
       "press C | by 0 -20 | to A | | to B | lift",
       "+T down:C begin:C drag:C +A drag:C -A +B drag:C up:C end:C -B -T",
       [=, this] {
         // The card follows the finger and so always lies under it. Only when its group stops
         // being hit do A and B beneath it hear the pointer.
         When<Drags>("C", "drag:", [=] {
           thing("C")->SetPosition(Screen::ToWorld(Pointer::Position()));
           thing("C")->Get<CanvasGroup>()->isHitByPointer = false;
         });
       }},
      {"and hides it otherwise", "press C | by 0 -20 | to A | lift",
       "+T down:C begin:C drag:C +A drag:C -A up:C click:C end:C -T",
       [=, this] {
         thing("C")->Get<CanvasGroup>()->isHitByPointer = true;
         When<Drags>("C", "drag:", [=] { thing("C")->SetPosition(Screen::ToWorld(Pointer::Position())); });
       }},
      {"a still finger feels what a group lets it reach", "to A |", "+T +A",
       [=, this] {
         // The card covers A, so at first only the table is entered. Its reaction opens the group,
         // and the next frame finds A although the finger has not moved.
         thing("C")->SetPosition(thing("A")->Position());
         When<Hovers>("T", "+", [=] { thing("C")->Get<CanvasGroup>()->isHitByPointer = false; });
       }},
      {"hidden under a still finger", "press A | | lift", "+A +T down:A up:A! -A -T",
       [=, this] { When<Presses>("A", "down:", [=] { thing("A")->SetActive(false); }); }},
      {"destroyed under the finger", "press B | | lift", "+B +T down:B -T",
       [=, this] { When<Presses>("B", "down:", [=] { Destroy(thing("B")); }); }},
      {"a thrown error ends one call alone", "press R | lift", "+T down:R up:R click:R -T",
       [=, this] { When<Presses>("R", "up:", [] { throw std::runtime_error("boom"); }); }},
      {"and one when a drag is asked for", "press C | by 0 30 | lift", "+T down:C up:C click:C -T",
       [=] { thing("C")->Get<Drags>()->isBroken = true; }},
      {"a new scene, and one who outlives the old one", "press A | scene | lift", "+A +T down:A up:A! -A -T",
       [] {}},
      {"a second tap of the same frame meets what the first one has opened", "press A lift press A lift | |",
       "+A +T down:A up:A click:A -A -T +T -T",
       [=, this] {
         // The second tap comes within the same frame, but must find the veil at its full size. It
         // therefore enters only the table, and A is not clicked twice.
         When<Clicks>("A", "click:", [=, this] { Put("veil", {0, 0}, thing("T"))->Add<Veils>(); });
       }},
      {"everything goes in a click", "press R | lift |", "+T down:R up:R click:R -T",
       [=, this] { When<Clicks>("R", "click:", [=] { Destroy(thing("T")); }); }},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    // The cases destroy and move things, so each one gets a fresh loop and a fresh table.
    TearDown();
    SetUp();
    each.prepare();
    Play(each.gesture);
    EXPECT_EQ(Heard(), each.heard);
  }
}

TEST_F(PointerTest, HitsWhatIsSeenThere) {
  const auto a = things["A"], b = things["B"];
  const auto hit = [this](const char* name, float x, float y) {
    // Offsets are in canvas units from the middle of the named thing. A plate 200 wide is hit at
    // 90 and missed at 110.
    const auto found = Pointer::HitAt(At(name) + Vector2(x, y));
    return found ? found->name : "";
  };
  EXPECT_EQ(hit("A", 90, 90), "A");
  EXPECT_EQ(hit("A", 110, 0), "T");
  EXPECT_EQ(hit("T", 0, 900), "");

  // In the middle, since from the side one sees a little behind a thing's edge.
  a->SetAnchoredPosition({0, 0});
  // Turned by 45 degrees, the square has its corners about 141 units from the middle along both
  // axes. The turn by 60 halves the width, cos 60 = 0.5, which leaves about 71 to the side. So 120
  // upwards and 60 sideways hit, while 80 sideways does not.
  a->SetLocalAngles({0, 60, 45});  // turned, and half as wide as it was
  EXPECT_EQ(hit("A", 90, 90), "T");
  EXPECT_EQ(hit("A", 0, 120), "A");
  EXPECT_EQ(hit("A", 60, 0), "A");
  EXPECT_EQ(hit("A", 80, 0), "T");
  a->SetLocalAngles({0, 90, 0});  // seen from its edge
  // Seen from its edge the plate has no width left, and even its middle belongs to the table.
  EXPECT_EQ(hit("A", 0, 0), "T");
  a->SetLocalAngles({});
  a->SetAnchoredPosition({-300, 0});

  const auto veil = Put("veil", {0, 0}, things["T"]);
  veil->SetSize({1000, 1000});
  veil->Get<Plate>()->SetAlpha(0);
  // Being invisible does not let the finger through; only the switch for hits does.
  EXPECT_EQ(hit("A", 0, 0), "veil");
  veil->Get<Plate>()->isHitByPointer = false;
  EXPECT_EQ(hit("A", 0, 0), "A");

  const auto group = things["T"]->Add<CanvasGroup>();
  group->isHitByPointer = false;
  // The group covers the table and all that is on it, and the canvas has no plate of its own, so
  // nothing is found.
  EXPECT_EQ(hit("A", 0, 0), "");
  // A group that ignores its parents makes A reachable again below a closed one.
  a->Add<CanvasGroup>()->ignoresParents = true;
  EXPECT_EQ(hit("A", 0, 0), "A");
  group->isHitByPointer = true;

  b->SetParent(things["L"]);
  things["L"]->Add<RectMask>();
  EXPECT_EQ(hit("B", 0, 0), "T");  // masked away
  // Once inside the mask it is found again, above the list it belongs to.
  b->SetPosition(things["L"]->Position());
  EXPECT_EQ(hit("L", 0, 0), "B");
}

TEST_F(PointerTest, AButtonAnswersWhenItAndItsGroupsDo) {
  const auto button = things["A"]->Add<Button>();
  int clicks = 0;
  button->onClick.Join(button, [&clicks] { ++clicks; });
  Play("press A lift");
  EXPECT_EQ(clicks, 1);
  button->SetInteractable(false);
  Play("press A lift");
  EXPECT_EQ(clicks, 1);
  button->SetInteractable(true);
  // The button's own switch is on again here, so it is the group above it that keeps the click
  // away.
  things["T"]->Add<CanvasGroup>()->isInteractable = false;
  Play("press A lift");
  EXPECT_EQ(clicks, 1);
  things["T"]->Get<CanvasGroup>()->isInteractable = true;

  // A finger on its upper edge: the button sinks from under it and is clicked all the same, but not when
  // something has come between.
  When<Presses>("A", "down:", [this] { things["A"]->SetAnchoredPosition({-300, -10}); });
  // The button reaches up to 100 and the finger is at 95. Sunk by 10 it ends at 90, so the finger
  // is over the table when it lets go, and the click still counts.
  const Vector2 edge = At("A") + Vector2(0, 95);
  Input::Press(edge);
  Loop::Tick(0.1f);
  EXPECT_EQ(Pointer::Hovered(), things["T"]);
  Input::Release(edge);
  Loop::Tick(0.1f);
  EXPECT_EQ(clicks, 2);
  // This takes the place of the sinking reaction. The menu is the canvas's newest child, so it
  // lies above the table and takes the release.
  When<Presses>("A", "down:", [this] { Put("menu", {0, 0}, canvas)->SetSize({1080, 1920}); });
  Play("press A | lift");
  EXPECT_EQ(clicks, 2);
}

// Nobody aims at what he has seen for less than a quarter of a second.
TEST_F(PointerTest, AButtonIsPressedOnlyWhereItHasLain) {
  const Ref<SceneObject> a = things["A"], r = things["R"], veil = Put("veil", {0, 0}, things["T"]);
  a->Add<Button>();
  r->Add<Button>();
  // Without the hover notes the record holds presses and clicks alone, and a refused press reads
  // as empty.
  for (const Ref<SceneObject>& object : {things["T"], a}) Destroy(object->Get<Hovers>());
  veil->SetSize({1000, 1000});
  // A reference into the veil's plate: true means that the veil catches the finger. The veil is
  // switched off in one case but never destroyed, so it stays valid.
  bool& isVeiled = veil->Get<Plate>()->isHitByPointer;
  // Each pair first makes the button unreachable and then puts it under the finger. In the second
  // case the spot was on the button all along, as 80 is less than its half width of 100, yet so
  // large a move makes it count as new.
  const struct {
    const char* what;
    std::function<void()> hide, show;
  } cases[] = {
      {"it slides in", [&] { a->SetLocalY(900); }, [&] { a->SetLocalY(0); }},
      {"it has nearly been there", [&] { a->SetLocalY(80); }, [&] { a->SetLocalY(0); }},
      {"it is switched on", [&] { a->SetActive(false); }, [&] { a->SetActive(true); }},
      {"what lay over it lets the finger through", [&] { isVeiled = true; }, [&] { isVeiled = false; }},
      {"what lay over it goes", [&] { isVeiled = true; }, [&] { veil->SetActive(false); }},
  };
  for (const float frame : {1 / 15.0f, 1 / 60.0f})
    for (const auto& each : cases) {
      SCOPED_TRACE(each.what);
      // The last case leaves the veil switched off, so both its switches are set back before each
      // one.
      veil->SetActive(true);
      isVeiled = false;
      each.hide();
      Loop::Play(1, frame);
      each.show();
      // The first press comes about 0.15 seconds after the button has appeared and is refused. Its
      // two frames and another 0.1 bring the time to about 0.28, beyond the quarter of a second,
      // and from then on each tap counts.
      Loop::Play(0.15f, frame);
      Play("press A | lift");
      EXPECT_EQ(Heard(), "");
      Loop::Play(0.1f, frame);
      Play("press A | lift | press A | lift");
      EXPECT_EQ(Heard(), "down:A up:A click:A down:A up:A click:A");
    }

  // One that swings lies still enough, also for a finger at its edge.
  for (int frame = 0; frame < 60; ++frame) {
    // The swing is 30 units to either side, at most about 6 in a frame, and must not count as
    // having moved away. The finger goes down 5 units inside the corner, where a small shift
    // matters most.
    a->SetLocalX(-300 + 30 * std::sin(float(frame) / 5));
    Input::Press(At("A") + Vector2(95, -95));
    Loop::Tick(1 / 30.0f);
    EXPECT_EQ(Heard(), "down:A");
    Input::CutOff();
    Loop::Tick(1 / 30.0f);
    // Throws away the "up" that the cut has caused, so the next round hears only its own press.
    Heard();
  }

  // A list can be taken by any of its rows, also by one that has just come.
  r->SetActive(false);
  Loop::Play(1);
  r->SetActive(true);
  // The row has been there for a single frame and is not pressed, so no "down:R" is heard. The
  // drag still reaches the list.
  Play("| press R | by 0 30 | lift");
  EXPECT_EQ(Heard(), "begin:L drag:L end:L");
}

TEST_F(PointerTest, TheBackKeyIsSeenForOneFrame) {
  Input::PressBack();
  // The key is only noted when it is pressed. The next tick makes it visible, and the one after
  // that takes it away.
  EXPECT_FALSE(Input::WasBackPressed());
  Loop::Tick(0.1f);
  EXPECT_TRUE(Input::WasBackPressed());
  Loop::Tick(0.1f);
  EXPECT_FALSE(Input::WasBackPressed());
}

TEST_F(PointerTest, ATouchEndsTheRestAtOnce) {
  // Eleven seconds without a touch count as rest and five do not. The press ends the rest without
  // waiting for a tick.
  Loop::Tick(11);
  EXPECT_TRUE(Input::IsResting());
  Input::Press({0, 0});
  EXPECT_FALSE(Input::IsResting());
  Loop::Tick(5);
  EXPECT_FALSE(Input::IsResting());
}

}  // namespace
