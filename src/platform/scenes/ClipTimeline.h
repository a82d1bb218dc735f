#pragma once
#include <limits>
#include <string>

#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/motion/Tween.h"

// What a drawn animation shows at which frame, as content/clips writes it:
//
//   <clip frames="48">
//     <label name="hit" frame="20"/>
//     <layer name="arrow" sprite="Fx/arrow">
//       <key frame="1" y="300" alpha="0"/>
//       <key frame="8" y="0" alpha="1" ease="InQuad"/>
//     </layer>
//     <layer name="heart" clip="Heart" from="10"/>
//     <layer name="sparks" effect="HitSparks" from="20"/>
//   </clip>
struct ClipKey : Record {
  FIELDS(ClipKey)
  static constexpr float asBefore = std::numeric_limits<float>::quiet_NaN();
  FIELD(int, frame) = 1;
  FIELD(float, x) = asBefore;
  FIELD(float, y) = asBefore;
  FIELD(float, angle) = asBefore;
  FIELD(float, alpha) = asBefore;
  FIELD(float, scale) = asBefore;
  FIELD(float, wide) = asBefore;
  FIELD(float, high) = asBefore;  // wide and high: of the scale, to squash it
  FIELD(Color, color){asBefore, 1, 1, 1};
  FIELD(Ease, ease) = Ease::Linear;  // of the way to this key
};

// Goes on all the time, to and fro, on top of what the keys say: a breath, a tail, a pendulum.
struct ClipSwing : Record {
  FIELDS(ClipSwing)
  FIELD(int, every) = 60;  // frames for one swing; a loop is seamless when they divide its length
  FIELD(int, after) = 0;   // frames later than others
  FIELD(int, from) = 0;    // only between these frames, if `until` is given; it begins and ends gently
  FIELD(int, until) = 0;
  FIELD(float, x) = 0;     // to either side
  FIELD(float, y) = 0;
  FIELD(float, angle) = 0;
  FIELD(float, wide) = 0;
  FIELD(float, high) = 0;
  FIELD(float, alpha) = 0;
};

struct ClipLayer : Record {
  FIELDS(ClipLayer)
  FIELD(std::string, name);  // of its object; of a puppet's part, or of several
  FIELD(Sprite, sprite);
  FIELD(std::string, clip);    // a child clip; it begins when its layer does
  FIELD(std::string, effect);  // particles
  FIELD(int, from) = 0;        // its first frame; 0: that of its first key
  FIELD(int, until) = 0;       // its last; 0: that of the clip
  FIELD(Vector2, size);        // 0 0: that of the sprite
  FIELD(Vector2, pivot){0.5f, 0.5f};
  FIELD(float, glow) = 0;  // 1: only adds light
  FIELD(List<Held<ClipKey>>, key);
  FIELD(List<Held<ClipSwing>>, swing);

  struct Look {
    Vector2 place, scale;
    float angle;
    Color color;
  };
  Look At(float frame) const;
};

struct ClipLabel : Record {
  FIELDS(ClipLabel)
  FIELD(std::string, name);
  FIELD(int, frame) = 1;
};

struct ClipTimeline : Record {
  FIELDS(ClipTimeline)
  FIELD(int, frames) = 1;
  FIELD(bool, isLooping) = false;
  FIELD(bool, isCalm) = false;  // so slow that few pictures a second will do
  FIELD(float, passing) = 0.2f;  // seconds in which a puppet comes over from the clip before
  FIELD(float, scale) = 1;  // of all layers: makes up for the size at which the game shows the clip
  FIELD(List<Held<ClipLabel>>, label);
  FIELD(List<Held<ClipLayer>>, layer);  // the first one lies at the bottom

  static const ClipTimeline& Named(const std::string& name);  // its file in content/clips

 private:
  void Complete();
};
