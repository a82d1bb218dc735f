#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// Changes scenes behind a fading overlay, and dims the screen with it while the game waits for something. The
// run's scene takes the overlay away itself, when its first cards are ready.
class LoadManager : public Manager<LoadManager> {
 public:
  Ref<Image> loadOverlay, loadIcon, loadIconShadow;
  bool canLoad = true;

  void LoadScene(std::string scene, int layer);
  std::string GetCurrentScene() const;
  Co CoDisplayLoadOverlay(std::string scene);
  Co CoDisplayLoadOverlayWithoutLoad(int layer);
  Co CoHideLoadOverlay(int layer, bool isWaitOverlay);
  FIELDS(LoadManager)

 protected:
  void OnStarted() override;

 private:
  void FadeTo(float overlay, float icon, float shadow);
  void SceneLoaded(const std::string& scene);
};
