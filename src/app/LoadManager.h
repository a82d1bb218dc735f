#pragma once
#include <string>

#include "platform/Component.h"
#include "platform/Fields.h"

// Changes scenes behind a fading overlay. For now without its looks.
class LoadManager : public Manager<LoadManager> {
 public:
  void LoadScene(std::string scene, int layer);
  std::string GetCurrentScene() const;
  Co CoHideLoadOverlay(int layer, bool isWaitOverlay);
  FIELDS(LoadManager)
};
