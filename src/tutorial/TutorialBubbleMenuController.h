#pragma once
#include "platform/Component.h"
#include "platform/Enum.h"

// The speech bubble of a lesson.
class TutorialBubbleMenuController : public Component {
 public:
  ENUM(BubblePosition, middleTop, middle, middleBottom)
};
