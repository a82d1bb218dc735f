#pragma once
#include "platform/base/Fields.h"
#include "platform/motion/Tween.h"
#include "platform/objects/Component.h"

class Trail;

// The light that flies from whatever acts (an item, a sticker) to the card it acts on.
// `GameController::DisplayTrail` takes it from its pool and starts it; it gives itself back.
class UIPathTrailController : public Component {
 public:
  FIELDS(UIPathTrailController)
  FIELD(Ref<Trail>, trail);
  Co CoMovePathBetweenUIPositions(Vector3 startUI, Vector3 endUI, Ref<SceneObject> startTrans,
                                  Ref<SceneObject> endTrans);
  static float Angle360(Vector2 from, Vector2 to);  // spare

 protected:
  void OnCreated() override;
};

// Moves a rectangle along a curve.
struct UIPathTweener {
  static Vector2 QuadBezier(Vector2 p0, Vector2 p1, Vector2 p2, float t);
  static void BezierSequence(Ref<SceneObject> flyer, Vector2 p0, Vector2 p1, Vector2 p2, float duration,
                             Ease ease, int segments);
};
