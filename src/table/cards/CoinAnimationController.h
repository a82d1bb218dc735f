#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// A coin for show that shoots up from below the screen and falls back.
class CoinAnimationController : public Component {
 public:
  FIELDS(CoinAnimationController)
  FIELD(Ref<Image>, coinAnim, shadowAnim);  // the first is spare
  Co CoDisplay();
};
