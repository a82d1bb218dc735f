#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Hangs a small button into the main menu and into each run, which opens the cheats of that scene.
// `./play --cheats` makes it.
class CheatButtons : public Component {
 public:
  FIELDS(CheatButtons)

 protected:
  void OnCreated() override;

 private:
  static void OpenMenuOf(const std::string& scene);
};
