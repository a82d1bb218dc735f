/*
 * Plays the game through simulated touches until a condition holds. Until checks the condition and
 * between checks lets Act do one thing; Act tries its helpers in a fixed order and stops at the
 * first that reports true. The helpers look for their target in the scene, turn its place into
 * screen points and touch it through Tap or Drag. PlayCards leaves isDesperate behind for
 * AnswerWarning, which comes first in the next Act.
 */
#include "debug/ObedientPlayer.h"

#include <stdexcept>

#include "app/Menu.h"
#include "debug/CardSense.h"
#include "platform/base/Clock.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "playerdata/Player.h"
#include "table/board/BoardController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/warning/PlayerDeathWarningMenuController.h"
#include "tutorial/TutorialArrowController.h"
#include "tutorial/TutorialBubbleMenuController.h"
#include "tutorial/TutorialHandController.h"
#include "tutorial/TutorialManager.h"

namespace {

constexpr float frame = 1 / 60.0f;

// What is seen at full size: it has come, and isn't on its way out.
template <class T>
Ref<T> Seen() {
  const Ref<T> found = FindComponent<T>();
  return found && found->object->LocalScale().x > 0.99f ? found : Ref<T>();
}

// A Button among the parents decides alone: if it doesn't answer, the spot is dead even when
// something else there handles a press. Without one, a pointer-down handler on the object or above
// it is enough.
bool IsPressable(const Ref<SceneObject>& hit) {
  const Ref<Button> button = hit->GetInParents<Button>();
  if (button) return button->Answers();
  for (Ref<SceneObject> at = hit; at; at = at->Parent())
    for (Component* component : at->Components())
      if (dynamic_cast<PointerDownHandler*>(component)) return true;
  return false;
}

}  // namespace

// ---------------------------------------------------------------- the finger

void ObedientPlayer::Wait(float seconds) {
  const Clock::Micros end = Clock::Now() + Clock::ToMicros(seconds);
  while (Clock::Now() < end) Loop::Skip();
}

Vector2 ObedientPlayer::At(const Ref<SceneObject>& object) { return Screen::FromWorld(object->Position()); }

void ObedientPlayer::Tap(Vector2 at, float seconds) {
  Input::Press(at);
  Wait(seconds);
  Input::Release(at);
  Wait(0.1f);
}

void ObedientPlayer::Drag(Vector2 from, Vector2 to) {
  if (Records().currentInteractionMode == InteractionMode::tap) {
    Tap(from);
    Wait(0.3f);
    return Tap(to);
  }
  Input::Press(from);
  // Three frames pass between press and release. From x 0 to 200 the finger goes to 60, then to
  // 200, and rests there for the last frame before it lifts.
  for (const float part : {0.3f, 1.0f}) {
    Loop::Tick(frame);
    Input::Move(Lerp(from, to, part));
  }
  Loop::Tick(frame);
  Input::Release(to);
  Wait(0.1f);
}

// ---------------------------------------------------------------- what he is shown

bool ObedientPlayer::Until(const std::function<bool()>& isDone, float seconds) {
  const Clock::Micros end = Clock::Now() + Clock::ToMicros(seconds);
  // Two limits run side by side: end stays fixed, patience moves to a minute from now after each
  // act that reports true. A long game may go on, but a minute of fruitless looks ends it.
  Clock::Micros patience = Clock::Now() + Clock::ToMicros(60);
  while (!isDone()) {
    if (Clock::Now() > end || Clock::Now() > patience) return false;
    if (disturb) disturb();
    if (Act())
      patience = Clock::Now() + Clock::ToMicros(60);
    else
      Wait(0.2f);
  }
  return true;
}

bool ObedientPlayer::PlayLessonUpTo(int step) {
  return Until([step] {
    const Held<TutorialState> lesson = CurrentTutorialState();
    if (!lesson) return false;
    // Away from the table the wait ends with an exception, which passes out through Until, and not
    // with false.
    if (Scenes::Current() != "GameScene")
      throw std::runtime_error("the lesson has no step " + std::to_string(step));
    const Ref<TutorialBubbleMenuController> bubble = Seen<TutorialBubbleMenuController>();
    // A hand asks for a move, and so does a bubble that can't be tapped away; with no bubble it is
    // enough that cards may be played. For step 4, a lesson at 4 behind a tappable bubble goes on,
    // while one at 5 is done whatever it shows.
    const bool isAsked =
        Seen<TutorialHandController>() || (bubble ? !bubble->closeAreaButton->IsActive() : Game().canPlay);
    return lesson->step > step || (lesson->step == step && isAsked);
  });
}

bool ObedientPlayer::Act() {
  // The order matters: a warning or an open menu is dealt with before any hint, and cards are
  // played only when no hint gave him something to do.
  if (AnswerWarning() || CloseMenu() || FollowHand() || TapBubble() || FollowArrow()) return true;
  if (Scenes::Current() == "GameScene") return PlayCards();
  return otherwise && otherwise();
}

// He watches the hand until it jumps back: there a move begins, and from there it came.
bool ObedientPlayer::FollowHand() {
  if (!Seen<TutorialHandController>()) return false;
  Vector2 last = At(Seen<TutorialHandController>()->object);
  for (int frames = 0; frames < 200; ++frames) {
    Loop::Tick(frame);
    const Ref<TutorialHandController> hand = Seen<TutorialHandController>();
    if (!hand) return true;
    const Vector2 now = At(hand->object);
    // A glide stays below 100 points a frame, the jump back does not. If the hand was at x 400 and
    // is now at 100, the move goes from 100 to 400. A move of 100 points or less is never noticed,
    // and after 200 frames, about 3.3 seconds, he gives up.
    if ((now - last).Length() > 100) {
      log += "does what the hand does\n";
      Drag(now, last);
      Wait(1);
      return true;
    }
    last = now;
  }
  return false;
}

bool ObedientPlayer::TapBubble() {
  const Ref<TutorialBubbleMenuController> bubble = FindComponent<TutorialBubbleMenuController>();
  if (!bubble || !bubble->closeAreaButton->IsActive()) return false;
  // Reporting true keeps him from turning to the arrow or the cards while the bubble grows.
  if (bubble->object->LocalScale().x < 0.99f) return Wait(0.1f), true;  // it is still coming
  log += "taps the bubble\n";
  Tap(At(bubble->object));
  Wait(0.4f);
  return true;
}

// The first thing below the tip that answers a finger; he keeps it there for a moment.
bool ObedientPlayer::FollowArrow() {
  const Ref<TutorialArrowController> arrow = Seen<TutorialArrowController>();
  if (!arrow) return false;
  // Probes every 10 points, from the tip down to 290 below it.
  for (int below = 0; below < 300; below += 10) {
    const Vector2 at = At(arrow->object) - Vector2(0, float(below));
    const Ref<SceneObject> hit = Pointer::HitAt(at);
    if (!hit || !IsPressable(hit)) continue;
    log += "presses " + hit->name + " below the arrow\n";
    Tap(at, 0.8f);
    Wait(1);
    return true;
  }
  return false;
}

// ---------------------------------------------------------------- a free game

bool ObedientPlayer::AnswerWarning() {
  const Ref<PlayerDeathWarningMenuController> warning = FindComponent<PlayerDeathWarningMenuController>();
  if (!warning) return false;
  Wait(1.5f);
  // The menu may have gone during the wait; that still counts as an act.
  if (!warning) return true;
  const bool dares = isDesperate && warning->confirmButton->object->IsActive();
  log += dares ? "dares it\n" : "thinks better of it\n";
  Tap(At((dares ? warning->confirmButton : warning->cancleButton)->object));
  Wait(1.5f);
  return true;
}

// Somebody has opened one: it has a button to close it.
bool ObedientPlayer::CloseMenu() {
  const Ref<Menu> menu = FindComponent<Menu>();
  const Ref<SceneObject> close =
      menu && menu->Answers() ? menu->object->FindBelow("close") : Ref<SceneObject>();
  if (!close || !close->IsActive() || Scenes::Current() != "GameScene") return false;
  log += "closes the " + menu->object->name + "\n";
  Wait(1);
  if (close) Tap(At(close));
  Wait(1);
  return true;
}

bool ObedientPlayer::PlayCards() {
  if (!GameController::Instance || !Game().canPlay || !Board().canUpdateBoardStatus) return false;
  const List<CardSense::Move> moves = CardSense::Moves();
  std::string now;
  for (const CardSense::Move& move : moves) now += move.what + ";";
  // The list of moves stands for the board: as long as it reads the same, moves already tried are
  // passed over.
  if (std::exchange(board, now) != now) {
    tried.clear();
    vain = 0;
  }
  for (const CardSense::Move& move : moves) {
    if (!tried.insert(move.what).second) continue;
    log += move.what + "\n";
    // Set before the drag, because the warning this move may raise is answered by a later Act.
    isDesperate = move.worth == CardSense::lastResort;
    Drag(move.from, move.to);
    Wait(0.5f);
    return true;
  }
  // All were tried without changing the list, so the next call starts over. The first nine rounds
  // report true, from the tenth on it is false until the list changes.
  tried.clear();
  return ++vain < 10;  // somebody may have jogged his elbow
}
