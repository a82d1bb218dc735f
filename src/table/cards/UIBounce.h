#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Lets a coin or a tooth shoot off across the run's canvas whenever it is taken from its pool, slowing down
// until it rests; the hops on the way are the coin's own (CoinAnimation).
class UIBounce : public Component {
 public:
  void CheckCollision();
  FIELDS(UIBounce)

 protected:
  void OnTaken() override;
  void OnUpdate() override;

 private:
  Rect boundaryRect;
  Vector2 velocity;
  float speed = 0, friction = 0.97f, stopThreshold = 50;
};
