#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"

// How particles fly and look, as content/effects.xml writes it: an effect is one or more sprays. Pairs are
// the least and the most; lengths are canvas units, directions degrees from the right, against the clock.
struct ParticleSpray : Record {
  FIELDS(ParticleSpray)
  FIELD(List<Sprite>, sprite);  // each particle picks one
  FIELD(int, count) = 10;
  FIELD(float, delay) = 0;         // before the first one
  FIELD(float, during) = 0;        // seconds over which they come, evenly; 0: all at once
  FIELD(bool, isEndless) = false;  // after those seconds the next ones come, until it is stopped
  FIELD(Vector2, life){0.4f, 0.6f};

  // Where they begin: somewhere in a rectangle, and from there so far along their way.
  FIELD(Vector2, middle);
  FIELD(Vector2, area);
  FIELD(Vector2, ring);
  // Where they fly: `direction`, give or take half of `spread`; or away from the rectangle's middle.
  FIELD(float, direction) = 0;
  FIELD(float, spread) = 360;
  FIELD(bool, isOutwards) = false;
  FIELD(Vector2, speed);      // a second; below 0: inwards
  FIELD(float, gravity) = 0;  // a second, squared; below 0 they rise
  FIELD(float, drag) = 0;     // 1 slows them gently, 5 stops them soon
  FIELD(Vector2, sway);       // sideways swings: how far, how many a second

  FIELD(Vector2, size){40, 40};         // of the longer side of the picture
  FIELD(List<float>, sizes){1};         // what part of that, over its life
  FIELD(Vector2, angle);
  FIELD(Vector2, spin);          // degrees, and degrees a second
  FIELD(float, stretch) = 0;            // turns it along its way; how much longer it is at 1000 units a second
  FIELD(List<Color>, colors){Color()};  // over its life
  FIELD(float, glow) = 0;               // 1: only adds light
};

struct ParticleEffect : Record {
  FIELDS(ParticleEffect)
  FIELD(std::string, name);
  FIELD(bool, isCalm) = false;  // drifts so slowly that few pictures a second will do
  FIELD(List<Held<ParticleSpray>>, spray);  // the first one lies at the bottom

  static const ParticleEffect* Named(const std::string& name);  // null when there is none
  static const List<Held<ParticleEffect>>& All();
};
