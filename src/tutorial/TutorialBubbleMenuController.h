#pragma once
#include "platform/base/Enum.h"
#include "platform/objects/Component.h"

// The speech bubble of a lesson.
class TutorialBubbleMenuController : public Component {
 public:
  ENUM(BubblePosition, middleTop, middle, middleBottom)
};
