#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Starts the clip on its object somewhere within, so that candles with the same flame burn out of step.
class RandomCandleOffset : public Component {
 public:
  FIELDS(RandomCandleOffset)

 protected:
  void OnStarted() override;
};
