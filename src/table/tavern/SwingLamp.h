#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A lamp that swings on its chain.
class SwingLamp : public Component {
 public:
  FIELDS(SwingLamp)

 protected:
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  Co CoSwing();
};
