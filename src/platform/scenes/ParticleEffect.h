#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"

// How particles fly and look, as content/effects.xml writes it: an effect is one or more sprays. Pairs are
// the least and the most; lengths are canvas units, directions degrees from the right, against the clock.
struct ParticleSpray : Record {
  List<Sprite> sprite;  // each particle picks one
  int count = 10;
  float delay = 0;         // before the first one
  float during = 0;        // seconds over which they come, evenly; 0: all at once
  bool isEndless = false;  // after those seconds the next ones come, until it is stopped
  Vector2 life{0.4f, 0.6f};

  // Where they begin: somewhere in a rectangle, and from there so far along their way.
  Vector2 middle, area, ring;
  // Where they fly: `direction`, give or take half of `spread`; or away from the rectangle's middle.
  float direction = 0, spread = 360;
  bool isOutwards = false;
  Vector2 speed;      // a second; below 0: inwards
  float gravity = 0;  // a second, squared; below 0 they rise
  float drag = 0;     // 1 slows them gently, 5 stops them soon
  Vector2 sway;       // sideways swings: how far, how many a second

  Vector2 size{40, 40};         // of the longer side of the picture
  List<float> sizes{1};         // what part of that, over its life
  Vector2 angle, spin;          // degrees, and degrees a second
  float stretch = 0;            // turns it along its way; how much longer it is at 1000 units a second
  List<Color> colors{Color()};  // over its life
  float glow = 0;               // 1: only adds light
  FIELDS(ParticleSpray)
};

struct ParticleEffect : Record {
  std::string name;
  // New pictures a second that it asks for by itself; 0: every frame. What drifts slowly in an otherwise
  // still room spares the battery.
  float pictures = 0;
  List<Held<ParticleSpray>> spray;  // the first one lies at the bottom
  FIELDS(ParticleEffect)

  static const ParticleEffect* Named(const std::string& name);  // null when there is none
  static const List<Held<ParticleEffect>>& All();
};
