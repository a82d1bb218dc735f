#pragma once
#include <functional>
#include <set>
#include <string>

#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"
#include "platform/objects/SceneObject.h"

// A player who only does what he is shown: the move of the hand, the thing below the arrow, a tap on the
// bubble. He has one finger and looks at nothing but the screen. Where nothing is shown he plays cards with
// good sense, as the lessons' free games want it; for other scenes a test says what he does then.
//
//   ObedientPlayer player;
//   EXPECT_TRUE(player.Until([] { return Scenes::Current() == "MapScene"; })) << player.log;
class ObedientPlayer {
 public:
  // Acts until that is so; false when it never comes, or when he finds nothing to do for a minute.
  bool Until(const std::function<bool()>& isDone, float seconds = 7200);

  bool PlayLessonUpTo(int step);  // until its text stands there, or its move is asked for

  std::function<void()> disturb;    // before each of his acts
  std::function<bool()> otherwise;  // when nothing is shown: whether there was something to do
  std::string log;                  // what he did, a line each

  // ---- a finger, in screen points; where an object is seen
  static void Wait(float seconds);
  static void Tap(Vector2 at, float seconds = 0.05f);
  static void Drag(Vector2 from, Vector2 to);  // or two taps, if the player moves cards so
  static Vector2 At(const Ref<SceneObject>& object);

 private:
  bool Act();
  bool FollowHand();
  bool FollowArrow();
  bool TapBubble();
  bool AnswerWarning();
  bool PlayCards();
  bool CloseMenu();
  std::string board;            // as it was when he last moved a card
  std::set<std::string> tried;  // moves on it
  int vain = 0;                 // how often he has tried them all
  bool isDesperate = false;     // nothing else is left to do
};
