/*
 * Moves an object in a straight line from a random start, slows it down each frame and turns it
 * round at the edges of the canvas. OnTaken sets edges and velocity, OnUpdate uses them until the
 * velocity is zero.
 */
#include "table/cards/UIBounce.h"

#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "platform/drawing/Canvas.h"
#include "table/cards/CoinAnimation.h"
#include "table/run/GameController.h"

DESCRIBE(UIBounce)

void UIBounce::OnTaken() {
  boundaryRect = GameController::Instance->CanvasUI->object->LocalRect();
  speed = float(Chance::Range(300, 1000));
  const Vector2 aim{Chance::Range(-1.0f, 1.0f), Chance::Range(-1.0f, 1.0f)};
  const float length = aim.Length();
  velocity = length > 0 ? aim * (speed / length) : Vector2();
  Get<CoinAnimation>()->Display();
}

void UIBounce::OnUpdate() {
  if (velocity == Vector2()) return;
  if (velocity.Length() <= stopThreshold) {
    velocity = {};
    return;
  }
  // Each frame keeps 97 percent: a start at 300 is down to the threshold of 50 after 59 frames.
  velocity = velocity * friction;
  object->SetLocalPosition(object->LocalPosition() + velocity * Clock::FrameTime());
  CheckCollision();
}

void UIBounce::CheckCollision() {
  const Vector2 half = object->Size() / 2;
  Vector3 at = object->LocalPosition();
  // Puts the object exactly on the edge before turning it, so the next check doesn't find it
  // outside and turn it back.
  const auto keepInside = [](float& place, float& speed, float halfSize, float low, float high) {
    if (place - halfSize < low) {
      place = low + halfSize;
    } else if (place + halfSize > high) {
      place = high - halfSize;
    } else {
      return;
    }
    speed = -speed;
  };
  keepInside(at.x, velocity.x, half.x, boundaryRect.Left(), boundaryRect.Right());
  keepInside(at.y, velocity.y, half.y, boundaryRect.Bottom(), boundaryRect.Top());
  object->SetLocalPosition(at);
}
