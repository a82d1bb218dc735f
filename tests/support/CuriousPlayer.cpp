/*
 * Plays the app through its screen alone: each call of PressSomething either flicks the list in
 * the middle or taps one button that a finger could reach now. Buttons finds the candidates,
 * NameOf names them, and the counts in `pressed`, which Want can lower beforehand, decide between
 * them. Counts belong to names, not to objects, so they still hold when a menu's buttons are made
 * anew.
 */
#include "support/CuriousPlayer.h"

#include "debug/ObedientPlayer.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Screen.h"
#include "platform/objects/SceneObject.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Pointer.h"
#include "platform/touch/ScrollView.h"

// A flick up or down, when there is a list in the middle.
bool CuriousPlayer::Scroll() {
  const Ref<SceneObject> hit = Pointer::HitAt({});
  const Ref<ScrollView> list = hit ? hit->GetInParents<ScrollView>() : Ref<ScrollView>();
  if (!list || !list->CanBeDragged()) return false;
  log += "scrolls\n";
  // A quarter of the screen's height, and one time in four the other way: at a height of 1920 the
  // finger goes to 144, then to 480, with a frame before each step.
  const float way = Screen::Size().y / (random.Next(4) == 0 ? -4.0f : 4.0f);
  Input::Press({});
  for (const float part : {0.3f, 1.0f}) {
    Loop::Tick(1 / 60.0f);
    Input::Move({0, part * way});
  }
  Input::Release({0, way});
  Loop::Play(1);
  return true;
}

bool CuriousPlayer::PressSomething() {
  if (random.Next(6) == 0 && Scroll()) return true;
  const List<Ref<Button>> buttons = Buttons();
  if (buttons.IsEmpty()) return false;
  int least = pressed[NameOf(buttons.First())];
  for (const Ref<Button>& button : buttons) least = std::min(least, pressed[NameOf(button)]);
  // Never empty, since `least` is the count of one of these buttons; a name not met before counts
  // as 0.
  const auto newest =
      buttons.Where([&](const Ref<Button>& button) { return pressed[NameOf(button)] == least; });
  const Ref<Button> button = newest[random.Next(newest.Count())];
  const std::string name = NameOf(button);
  ++pressed[name];
  log += "presses " + name + "\n";
  if (onPress) onPress(button);
  ObedientPlayer::Tap(ObedientPlayer::At(button->object));
  return true;
}

// Names never pressed stand at 0, so this one goes before them at -3, -2 and -1, and then shares
// the draw with them.
void CuriousPlayer::Want(const std::string& name) { pressed[name] = -3; }

List<Ref<Button>> CuriousPlayer::Buttons() {
  List<Ref<Button>> found;
  const Vector2 size = Screen::Size();
  for (const Ref<SceneObject>& root : RootObjects())
    for (const Ref<Button>& button : root->GetAllBelow<Button>()) {
      if (!button->object->IsActive() || !button->Answers()) continue;
      const Vector2 at = ObedientPlayer::At(button->object);
      if (std::abs(at.x) > size.x / 2 || std::abs(at.y) > size.y / 2) continue;
      const Ref<SceneObject> hit = Pointer::HitAt(at);
      // A button that something else covers is not what the finger would hit there, so it is left
      // out.
      if (hit && hit->GetInParents<Button>() == button) found.Add(button);
    }
  return found;
}

// With what it lies in, so that each menu's close button counts for itself.
std::string CuriousPlayer::NameOf(const Ref<Button>& button) {
  std::string name = button->object->name;
  // Ends at the root's grandchild: with root/A/B/C/button the walk stops at A, which has no
  // grandparent, and gives "B/button". A button directly in A gives its own name twice.
  Ref<SceneObject> outermost = button->object;
  for (Ref<SceneObject> at = button->object->Parent(); at && at->Parent() && at->Parent()->Parent();
       at = at->Parent())
    outermost = at;
  return outermost->name + "/" + name;
}
