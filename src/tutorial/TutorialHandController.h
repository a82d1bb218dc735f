#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A gloved hand that shows a move, again and again: from one place in the world to another.
class TutorialHandController : public Component {
 public:
  Co CoStartHandDrag(Vector3 fromPostion, Vector3 toPosition);
  FIELDS(TutorialHandController)
};
