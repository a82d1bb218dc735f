/*
 * Presses, moves, releases, keys and typed text are only queued here when they come. Dispatch
 * takes them out in order and hands each one to its finger, to the focused text field or to a list
 * that scrolls. It stops after the first release, so later events stay queued for the next frame,
 * and then lets every finger look at what lies under it.
 */
#include "platform/touch/Input.h"

#include <deque>

#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/touch/Finger.h"
#include "platform/touch/ScrollView.h"
#include "platform/touch/TextInput.h"

namespace {

struct Happening {
  enum class Kind { Press, Move, Release, CutOff, Scroll, Back, Type, EraseLetter, Submit };
  Kind kind;
  int finger = 0;
  // For Scroll this is a distance, not a point.
  Vector2 at;
  std::string text;
};
using Kind = Happening::Kind;
std::deque<Happening> waiting;   // for the next frame
// Set when Dispatch finds something waiting, not when that came in.
double lastOne = 0;              // on the clock
double lastPress = 0;
bool wasBackPressed = false;

void Touch(Kind kind, Vector2 at, int finger) {
  // Happen uses the number as an index without checking it again.
  if (finger < 0 || finger >= int(Finger::all.size())) return;
  // A mouse tells of every step it makes; one in a frame is enough.
  if (kind == Kind::Move && !waiting.empty() && waiting.back().kind == kind &&
      waiting.back().finger == finger)
    waiting.back().at = at;
  else
    waiting.push_back({kind, finger, at, {}});
}

// Climbs from the topmost object hit, so a list with nothing to scroll leaves the wheel to one
// further out.
void ScrollAt(Vector2 position, Vector2 by) {
  for (Ref<SceneObject> at = Pointer::HitAt(position); at; at = at->Parent()) {
    const Ref<ScrollView> list = at->Get<ScrollView>();
    // A wheel step of {0, -30} scrolls a list of either direction by 30; a sideways step counts
    // only for a horizontal one.
    if (list && list->CanBeDragged()) return list->ScrollBy(list->isHorizontal && by.x != 0 ? by.x : -by.y);
  }
}

void Happen(const Happening& it) {
  Finger& finger = Finger::all[size_t(it.finger)];
  // Read before the event is handled: a field that gains the focus through this very release must
  // not lose it again below.
  const Ref<TextInput> input = TextInput::Focused();
  switch (it.kind) {
    case Kind::Press:
      lastPress = Clock::Seconds();
      return finger.Press(it.at);
    case Kind::Move:
      return finger.Move(it.at);
    case Kind::Release: {
      // Also taken before the release, whose handlers may change what lies there.
      const Ref<SceneObject> touched = finger.Hit();
      finger.Release(it.at, false);
      if (input && TextInput::Focused() == input && !(touched && touched->IsBelow(*input->object)))
        input->LoseFocus();
      return;
    }
    case Kind::CutOff:
      return finger.CutOff();
    case Kind::Back:
      // The key is used up by this: WasBackPressed stays false for it.
      if (input) return input->LoseFocus();  // it closes the keyboard first
      wasBackPressed = true;
      return;
    case Kind::Scroll:
      return ScrollAt(finger.Position(), it.at);
    case Kind::Type:
      if (input) input->Type(it.text);
      return;
    case Kind::EraseLetter:
      if (input) input->EraseLast();
      return;
    case Kind::Submit:
      if (input) input->Submit();
      return;
  }
}

}  // namespace

void Input::Press(Vector2 at, int finger) { Touch(Kind::Press, at, finger); }
void Input::Move(Vector2 to, int finger) { Touch(Kind::Move, to, finger); }
void Input::Release(Vector2 at, int finger) { Touch(Kind::Release, at, finger); }
void Input::CutOff(int finger) { Touch(Kind::CutOff, {}, finger); }
void Input::Scroll(Vector2 by) { waiting.push_back({Kind::Scroll, 0, by, {}}); }
void Input::PressBack() { waiting.push_back({Kind::Back, 0, {}, {}}); }
void Input::Type(const std::string& text) { waiting.push_back({Kind::Type, 0, {}, text}); }
void Input::EraseLetter() { waiting.push_back({Kind::EraseLetter, 0, {}, {}}); }
void Input::Submit() { waiting.push_back({Kind::Submit, 0, {}, {}}); }

bool Input::WasBackPressed() { return wasBackPressed; }

// An event still in the queue counts as activity, however long ago the last one was handled.
bool Input::IsResting() { return waiting.empty() && Clock::Seconds() > lastOne + 10; }

// Before the first press, and after Forget, this is the whole time on the clock.
double Input::SinceLastPress() { return Clock::Seconds() - lastPress; }

void Input::Dispatch() {
  wasBackPressed = false;
  if (!waiting.empty()) lastOne = Clock::Seconds();
  // What a tap opens covers what lies beneath it when this frame has ended: what comes after the tap waits.
  for (bool isLifted = false; !isLifted && !waiting.empty();) {
    // Off the queue before its handlers run, so that they can queue more or clear the queue.
    const Happening next = std::move(waiting.front());
    waiting.pop_front();
    isLifted = next.kind == Kind::Release;
    CallGuarded("input", {}, [&] { Happen(next); });
  }
  for (Finger& finger : Finger::all) finger.Look();
}

void Input::Forget() {
  waiting.clear();
  lastOne = Clock::Seconds();
  lastPress = 0;
  wasBackPressed = false;
  Finger::ForgetAll();
}
