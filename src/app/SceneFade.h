#pragma once
#include <string>

#include "platform/Canvas.h"
#include "platform/Component.h"
#include "platform/Fields.h"

// Shows its scene for a moment, then closes a curtain, loads another scene and opens the curtain on it. It
// sits on the curtain's canvas, which lives on until the curtain is open.
class SceneFade : public Component {
 public:
  std::string scene;
  float seconds = 1.5f;  // before the curtain closes
  Ref<CanvasGroup> curtain;
  FIELDS(SceneFade)

 protected:
  void OnStarted() override;

 private:
  Co CoFade();
};
