#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/motion/Tween.h"
#include "platform/objects/Component.h"

class Button;
class Image;
class SpriteAnimator;

// Changes scenes behind a fading overlay, and dims the screen with it while the game waits for something
// (WaitOverlay.h). The run's scene takes the overlay away itself, when its first cards are ready. Each fade
// ends the one before it, and as long as a scene is on its way nobody else moves the overlay.
class LoadManager : public Manager<LoadManager> {
 public:
  FIELDS(LoadManager)
  FIELD(Ref<Image>, loadOverlay, loadIcon, loadIconShadow);
  FIELD(Ref<SpriteAnimator>, iconAnimator, iconShadowAnimator);
  FIELD(Ref<SceneObject>, crossWindow);  // comes up around the icon when a wait takes too long
  FIELD(Ref<Button>, cross);             // ends that wait
  bool canLoad = true;

  void LoadScene(std::string scene, int layer);
  std::string GetCurrentScene() const;
  Co CoDisplayLoadOverlay(std::string scene);
  Co CoDisplayLoadOverlayWithoutLoad(int layer);
  Co CoHideLoadOverlay(int layer, bool isWaitOverlay);
  void OfferCross(bool isOffered);
  void ToggleAnimation(bool isActive);
  static Co CoWaitForMainMenu();  // until it is there to stay
  static bool IsInMainMenu();     // also when it still comes in, but not when it leaves
  bool IsWaiting() const { return use == Use::Waiting; }  // half dark, and no scene is on its way

 protected:
  void OnStarted() override;

 private:
  enum class Use { None, Waiting, SceneLeaves, SceneGetsReady };
  Co CoOfferCross();
  void Show(float overlay, float icon);
  void FadeTo(float overlay, float icon, float shadow, Ease ease);
  void SceneLoaded(const std::string& scene);
  Use use = Use::None;
  Routine crossComes;
  int fades = 0;  // so far: one that is no longer the last has nothing to end
};
