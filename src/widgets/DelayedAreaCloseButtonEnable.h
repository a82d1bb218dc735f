#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Button;

// For the area around a menu that closes it: it answers only when the menu has slid in.
class DelayedAreaCloseButtonEnable : public Component {
 public:
  Ref<Button> button;
  FIELDS(DelayedAreaCloseButtonEnable)

 protected:
  void OnStarted() override;

 private:
  Co CoEnable();
};
