/*
 * Keeps an arrow's picture hopping until it is told to stop. The endless routine is kept in a
 * field so that stopping can end both it and the tween under way.
 */
#include "tutorial/TutorialArrowController.h"

#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"

DESCRIBE(TutorialArrowController)

void TutorialArrowController::Point() { pointRoutine = Start(this, CoPoint()); }

void TutorialArrowController::StopPoint() {
  Stop(pointRoutine);
  // The hops are relative moves, so one cut short would leave the picture off its place.
  StopTweens(arrow->object);
  arrow->object->SetLocalPosition({});
}

Co TutorialArrowController::CoPoint() {
  arrow->object->SetLocalPosition({});
  for (;;) {
    TweenLocalMoveBy(arrow->object, {0, -arrowOffset, 0}, 0.3f)->SetEase(Ease::OutSine);
    co_await Seconds(0.5f);
    TweenLocalMoveBy(arrow->object, {0, arrowOffset, 0}, 0.3f)->SetEase(Ease::InSine);
    co_await Seconds(0.5f);
  }
}
