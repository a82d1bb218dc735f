#pragma once
#include <string>

#include "platform/Fields.h"
#include "platform/Sprite.h"

// How particles fly and look, as content/effects.xml writes it: an effect is one or more sprays. Pairs are
// the least and the most; lengths are canvas units, directions degrees from the right, against the clock.
struct ParticleSpray : Record {
  List<Sprite> sprite;       // each particle picks one
  int count = 10;            // all at once, or
  float delay = 0;           //
  float during = 0;          // evenly over these seconds,
  bool isEndless = false;    // again and again
  Vector2 life{0.4f, 0.6f};  // seconds

  Vector2 middle;               // of
  Vector2 area;                 // a rectangle to begin in
  Vector2 ring;                 // how far from there
  float direction = 0;          //
  float spread = 360;           //
  bool isOutwards = false;      // away from the middle of the area instead
  Vector2 speed;                // a second; below 0: inwards
  float gravity = 0;            // a second, squared
  float drag = 0;               // what part of its speed it would lose in a second at first; 5 stops soon
  Vector2 sway;                 // swings sideways: how far, how often a second
  Vector2 size{40, 40};         // the longer side of its picture
  List<float> sizes{1};         // of its size, over its life
  Vector2 angle;                //
  Vector2 spin;                 // degrees a second
  float stretch = 0;            // how much longer it is along its way, at 1000 units a second
  List<Color> colors{Color()};  // over its life
  float glow = 0;               // 1: only adds light
  FIELDS(ParticleSpray)
};

struct ParticleEffect : Record {
  std::string name;
  List<Held<ParticleSpray>> spray;  // the first one lies at the bottom
  FIELDS(ParticleEffect)

  static const ParticleEffect* Named(const std::string& name);  // null when there is none
  static const List<Held<ParticleEffect>>& All();
};
