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
  static constexpr float asBefore = std::numeric_limits<float>::quiet_NaN();
  int frame = 1;
  float x = asBefore, y = asBefore, angle = asBefore, alpha = asBefore;
  float scale = asBefore, wide = asBefore, high = asBefore;  // wide and high: of the scale, to squash it
  Color color{asBefore, 1, 1, 1};
  Ease ease = Ease::Linear;  // of the way to this key
  FIELDS(ClipKey)
};

struct ClipLayer : Record {
  std::string name;
  Sprite sprite;
  std::string clip;    // a child clip; it begins when its layer does
  std::string effect;  // particles
  int from = 0;        // its first frame; 0: that of its first key
  int until = 0;       // its last; 0: that of the clip
  Vector2 size;        // 0 0: that of the sprite
  Vector2 pivot{0.5f, 0.5f};
  float glow = 0;  // 1: only adds light
  List<Held<ClipKey>> key;
  FIELDS(ClipLayer)

  struct Look {
    Vector2 place, scale;
    float angle;
    Color color;
  };
  Look At(float frame) const;
};

struct ClipLabel : Record {
  std::string name;
  int frame = 1;
  FIELDS(ClipLabel)
};

struct ClipTimeline : Record {
  int frames = 1;
  bool isLooping = false;
  float scale = 1;  // of all layers: whoever shows the clip may make it larger or smaller
  List<Held<ClipLabel>> label;
  List<Held<ClipLayer>> layer;  // the first one lies at the bottom
  FIELDS(ClipTimeline)

  static const ClipTimeline& Named(const std::string& name);  // its file in content/clips

 private:
  void Complete();
};
