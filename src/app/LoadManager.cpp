#include "app/LoadManager.h"

#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Scenes.h"

DESCRIBE(LoadManager, loadOverlay, loadIcon, loadIconShadow)

void LoadManager::OnStarted() {
  Scenes::onLoaded.Join(this, [this](const std::string& scene) { SceneLoaded(scene); });
}

std::string LoadManager::GetCurrentScene() const { return Scenes::Current(); }

void LoadManager::LoadScene(std::string scene, int) {
  if (!canLoad) return;
  canLoad = false;
  Start(this, CoDisplayLoadOverlay(std::move(scene)));
}

void LoadManager::FadeTo(float overlay, float icon, float shadow) {
  TweenFade(loadOverlay, overlay, 0.3f)->SetEase(Ease::InOutSine);
  TweenFade(loadIcon, icon, 0.3f)->SetEase(Ease::InOutSine);
  TweenFade(loadIconShadow, shadow, 0.3f)->SetEase(Ease::InOutSine);
}

Co LoadManager::CoDisplayLoadOverlay(std::string scene) {
  Screen::SetPointerVisible(false);
  for (const Ref<Image>& image : {loadOverlay, loadIcon, loadIconShadow}) image->SetAlpha(0);
  loadOverlay->object->SetActive(true);
  FadeTo(1, 1, 0.3f);
  co_await Seconds(0.3f);
  StopAllTweens();
  co_await FrameEnd();
  Scenes::Load(std::move(scene));
  canLoad = true;
}

void LoadManager::SceneLoaded(const std::string& scene) {
  Screen::SetPointerVisible(true);
  if (scene != "GameScene" && scene != "SplashScene") Start(this, CoHideLoadOverlay(350, false));
}

Co LoadManager::CoDisplayLoadOverlayWithoutLoad(int) {
  Screen::SetPointerVisible(false);
  for (const Ref<Image>& image : {loadOverlay, loadIcon, loadIconShadow}) image->SetAlpha(0);
  loadOverlay->object->SetActive(true);
  FadeTo(0.5f, 0.5f, 0.3f);
  co_await NextFrame();
}

Co LoadManager::CoHideLoadOverlay(int, bool isWaitOverlay) {
  loadOverlay->object->SetActive(true);
  if (!isWaitOverlay) loadOverlay->SetAlpha(1);
  StopTweens(loadIcon);
  StopTweens(loadIconShadow);
  loadIcon->SetAlpha(1);
  loadIconShadow->SetAlpha(0.3f);
  TweenFade(loadOverlay, 0, 0.3f)->SetEase(Ease::InSine);
  TweenFade(loadIcon, 0, 0.3f)->SetEase(Ease::InSine);
  TweenFade(loadIconShadow, 0, 0.3f)->SetEase(Ease::InSine);
  co_await Seconds(0.3f);
  Screen::SetPointerVisible(true);
  loadOverlay->object->SetActive(false);
}
