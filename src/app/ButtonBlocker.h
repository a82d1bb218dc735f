#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Button;

// Keeps a click from being repeated: the button goes off when it is clicked, for good or for a second.
class ButtonBlocker : public Component {
 public:
  FIELDS(ButtonBlocker)
  Ref<Button> button;
  FIELD(bool, blockerEnabled) = false;
  FIELD(bool, delayedBlockerEnabled) = false;

  void DisableButton();
  void EnableButton();
  Co CoDelayedEnabled();

 protected:
  void OnCreated() override;
  void OnDisabled() override;

 private:
  bool isOnlyDelayed = false;  // it comes on again by itself
};
