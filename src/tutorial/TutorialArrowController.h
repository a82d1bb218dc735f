#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// An arrow that hops above what a lesson speaks of. It lies at the place that it was given; its picture, a
// little above that, moves.
class TutorialArrowController : public Component {
 public:
  FIELDS(TutorialArrowController)
  FIELD(Ref<Image>, arrow);
  FIELD(float, arrowOffset) = 24;  // how far it hops
  Routine pointRoutine;

  void Point();
  void StopPoint();

 private:
  Co CoPoint();
};
