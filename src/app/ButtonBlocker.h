#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"

class Button;

// Keeps a click from being repeated: the button goes off when it is clicked, for good or for a second.
class ButtonBlocker : public Component {
 public:
  Ref<Button> button;
  bool blockerEnabled = false;
  bool delayedBlockerEnabled = false;

  void DisableButton();
  void EnableButton();
  Co CoDelayedEnabled();
  FIELDS(ButtonBlocker)

 protected:
  void OnCreated() override;
  void OnDisabled() override;

 private:
  bool isOnlyDelayed = false;  // it comes on again by itself
};
