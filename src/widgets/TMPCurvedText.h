#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Text;

// A curve through keys, as the editor of an animation has it: it leaves and reaches each with a slope.
struct CurveKey : Record {
  FIELDS(CurveKey)
  FIELD(float, time) = 0;
  FIELD(float, value) = 0;
  FIELD(float, inTangent) = 0;
  FIELD(float, outTangent) = 0;
};

// Bends the text on its object: each letter stands as high as the curve is at its place, so that a title
// follows an arch or a wave.
class TMPCurvedText : public Component {
 public:
  FIELDS(TMPCurvedText)
  FIELD(List<Held<CurveKey>>, vertexCurve);  // over the text's width, 0 to 1; by default its ends are lifted
  FIELD(float, curveScale) = 50;             // canvas units for a value of 1

  void ForceRefresh();
  static int GetCurveHash(const List<Held<CurveKey>>& curve);
  static float ValueAt(const List<Held<CurveKey>>& curve, float time);
  TMPCurvedText();

 protected:
  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  void WarpText(Vector2 (&glyph)[4]) const;
  Ref<Text> _text;
  int _lastCurveHash = 0;
  float _lastScale = 0;
};
