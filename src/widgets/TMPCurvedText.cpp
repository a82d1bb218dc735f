/*
 * Raises letters along a curve by giving the Text a function that shifts the corners of a glyph.
 * OnEnabled finds the Text and sets the function, OnUpdate sets it again once the scale or the
 * curve's hash differs from the last one, and OnDisabled takes it away. WarpText does the shifting
 * with a height from ValueAt.
 */
#include "widgets/TMPCurvedText.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "platform/text/Text.h"

DESCRIBE(CurveKey)
DESCRIBE(TMPCurvedText)

TMPCurvedText::TMPCurvedText() {
  for (const auto& [time, value] : {std::pair(0.0f, 0.1f), std::pair(0.5f, -0.2f), std::pair(1.0f, 0.1f)}) {
    const Held<CurveKey> key = New<CurveKey>();
    key->time = time;
    key->value = value;
    vertexCurve.Add(key);
  }
}

void TMPCurvedText::OnEnabled() {
  _text = Get<Text>();
  ForceRefresh();
}

void TMPCurvedText::OnDisabled() {
  // The function set in ForceRefresh holds a bare `this`, so it must not stay with the text.
  if (_text) _text->SetBend({});
}

void TMPCurvedText::ForceRefresh() {
  if (!_text) return;
  _text->SetBend([this](int, Vector2(&glyph)[4]) { WarpText(glyph); });
  _lastCurveHash = GetCurveHash(vertexCurve);
  _lastScale = curveScale;
}

// The text itself asks for its bend whenever it was laid out anew.
void TMPCurvedText::OnUpdate() {
  if (curveScale != _lastScale || GetCurveHash(vertexCurve) != _lastCurveHash) ForceRefresh();
}

// The four corners rise by the same amount, taken at the letter's middle, so a letter is moved but
// not slanted.
void TMPCurvedText::WarpText(Vector2 (&glyph)[4]) const {
  constexpr float nothing = 0.0001f;
  const Rect line = _text->Bounds();
  // A text without width has no share of it to look up, and the division would fail.
  if (line.width <= nothing) return;
  const float middle = (glyph[0].x + glyph[2].x) / 2;
  const float up = ValueAt(vertexCurve, Clamp01((middle - line.x) / line.width)) * curveScale;
  for (Vector2& corner : glyph) corner.y += up;
}

// Counts in unsigned numbers, whose overflow wraps around by definition.
int TMPCurvedText::GetCurveHash(const List<Held<CurveKey>>& curve) {
  uint32_t hash = 527 + uint32_t(curve.Count());
  for (const Held<CurveKey>& key : curve)
    for (const float number : {key->time, key->value, key->inTangent, key->outTangent})
      hash = hash * 31 + uint32_t(std::hash<float>()(number));
  return int(hash);
}

// Before the first key and after the last the curve stays level. In between it is a cubic Hermite
// curve: with the default keys, time 0.25 lies halfway from 0.1 to -0.2 and gives -0.05, which a
// scale of 50 turns into 2.5 units down.
float TMPCurvedText::ValueAt(const List<Held<CurveKey>>& curve, float time) {
  if (curve.IsEmpty()) return 0;
  // The key found is strictly later than `time` and the one before it is not, so the length below
  // is above zero even if two keys share a time.
  const int next = curve.FindIndex([&](const Held<CurveKey>& key) { return key->time > time; });
  if (next < 0) return curve.Last()->value;
  if (next == 0) return curve.First()->value;
  const CurveKey &from = *curve[next - 1], &to = *curve[next];
  const float length = to.time - from.time, t = (time - from.time) / length, left = 1 - t;
  return from.value * (1 + 2 * t) * left * left + from.outTangent * length * t * left * left +
         to.value * t * t * (3 - 2 * t) - to.inTangent * length * t * t * left;
}
