#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class MenuButtonRollAnimController;

// Rolls the main menu's buttons in and out, one after the other, as long as it exists: for whoever works on
// them. `./play --show ButtonRollTest`.
class DebugController : public Component {
 public:
  FIELDS(DebugController)
  FIELD(List<Ref<MenuButtonRollAnimController>>, buttonRollAnimControllers);

 protected:
  void OnStarted() override;

 private:
  Co CoRollButtons();
};
