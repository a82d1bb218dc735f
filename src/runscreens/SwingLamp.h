#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"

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
