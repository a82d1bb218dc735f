/*
 * Drives one overlay for two purposes: a scene change covers the screen fully, a wait only dims it
 * by half. `LoadScene` starts the cover, the coroutine asks for the scene, and `Scenes::onLoaded`
 * leads to `SceneLoaded`, which starts the fade out. `use` says what the overlay serves at the
 * moment and which requests are refused; `fades` lets an older coroutine see that a newer fade has
 * replaced its own.
 */
#include "app/LoadManager.h"

#include "app/AtlasManager.h"
#include "app/SpriteAnimator.h"
#include "app/WaitOverlay.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Scenes.h"
#include "platform/touch/Button.h"

DESCRIBE(LoadManager)

namespace {
constexpr float fadeSeconds = 0.3f, shadowAlpha = 0.3f;
}

void LoadManager::OnStarted() {
  Scenes::onLoaded.Join(this, [this](const std::string& scene) { SceneLoaded(scene); });
  cross->onClick.Join(this, [] { WaitOverlay::Leave(); });
}

std::string LoadManager::GetCurrentScene() const { return Scenes::Current(); }

void LoadManager::ToggleAnimation(bool isActive) {
  iconAnimator->speed = iconShadowAnimator->speed = isActive ? 0.2f : 0;
}

// ---------------------------------------------------------------- scenes

void LoadManager::LoadScene(std::string scene, int) {
  // False until the scene has been asked for: a second request in that time is dropped, not
  // queued.
  if (!canLoad) return;
  canLoad = false;
  Start(this, CoDisplayLoadOverlay(std::move(scene)));
}

bool LoadManager::IsInMainMenu() {
  return Scenes::Current() == "MainScene" && !(Instance && Instance->use == Use::SceneLeaves);
}

Co LoadManager::CoWaitForMainMenu() {
  while (!IsInMainMenu()) {
    co_await Scenes::CoWaitFor("MainScene");
    // MainScene can still be the current scene while it is already leaving, so the state is looked
    // at again a frame later.
    co_await NextFrame();
  }
}

Co LoadManager::CoDisplayLoadOverlay(std::string scene) {
  // Set before the first wait: from here on, hiding the overlay and dimming for a wait both return
  // at once.
  use = Use::SceneLeaves;
  Show(1, 1);
  co_await Seconds(fadeSeconds);
  // The fade lasts just as long as the wait and may be a step short of its end, so it is stopped
  // and the alpha set to full.
  StopAllTweens();
  loadOverlay->SetAlpha(1);
  if (AtlasManager::Instance) {
    // The screen is covered by now, so nobody sees pictures lose their atlas.
    AtlasManager::Instance->UnloadAllAtlasses();
    if (scene == "MapScene") AtlasManager::Instance->LoadAtlasByName("MapAtlas");
  }
  co_await FrameEnd();
  Scenes::Load(std::move(scene));
  canLoad = true;
}

void LoadManager::SceneLoaded(const std::string& scene) {
  use = Use::SceneGetsReady;
  Screen::SetPointerVisible(true);
  // For these two scenes `use` stays at `SceneGetsReady`, which refuses waits, until
  // `CoHideLoadOverlay` is called.
  if (scene != "GameScene" && scene != "SplashScene") Start(this, CoHideLoadOverlay(350, false));
}

// ---------------------------------------------------------------- the overlay

Co LoadManager::CoDisplayLoadOverlayWithoutLoad(int) {
  // A wait would lighten a scene's full cover to half.
  if (use == Use::SceneLeaves || use == Use::SceneGetsReady) co_return;
  use = Use::Waiting;
  Show(0.5f, 0.5f);
  co_await NextFrame();
}

// From what is still to be seen of the last fade, so that nothing flashes.
void LoadManager::Show(float overlay, float icon) {
  Screen::SetPointerVisible(false);
  if (!loadOverlay->object->IsActive())
    for (const Ref<Image>& image : {loadOverlay, loadIcon, loadIconShadow}) image->SetAlpha(0);
  loadOverlay->object->SetActive(true);
  ToggleAnimation(true);
  FadeTo(overlay, icon, shadowAlpha, Ease::InOutSine);
}

void LoadManager::FadeTo(float overlay, float icon, float shadow, Ease ease) {
  ++fades;
  const std::pair<Ref<Image>, float> wanted[] = {
      {loadOverlay, overlay}, {loadIcon, icon}, {loadIconShadow, shadow}};
  for (const auto& [image, alpha] : wanted) {
    StopTweens(image);
    TweenFade(image, alpha, fadeSeconds)->SetEase(ease);
  }
}

Co LoadManager::CoHideLoadOverlay(int, bool isWaitOverlay) {
  if (use == Use::SceneLeaves) co_return;
  use = Use::None;
  loadOverlay->object->SetActive(true);
  if (!isWaitOverlay) {  // a wait's fades from what is seen of it
    for (const Ref<Image>& image : {loadOverlay, loadIcon}) image->SetAlpha(1);
    loadIconShadow->SetAlpha(shadowAlpha);
  }
  FadeTo(0, 0, 0, Ease::InSine);
  // If this fade is number 5 and a `Show` within the next 0.3 s makes it 6, the check below fails
  // and the overlay stays on for the newer one.
  const int mine = fades;
  co_await Seconds(fadeSeconds);
  if (fades != mine) co_return;
  ToggleAnimation(false);
  Screen::SetPointerVisible(true);
  loadOverlay->object->SetActive(false);
}

// ---------------------------------------------------------------- a wait that can be left

void LoadManager::OfferCross(bool isOffered) {
  // An answer within 0.8 s stops the routine before the cross is seen, and a new offer starts the
  // count afresh.
  Stop(crossComes);
  crossWindow->SetActive(false);
  if (isOffered) crossComes = Start(this, CoOfferCross());
}

// Most answers come sooner than it does.
Co LoadManager::CoOfferCross() {
  constexpr float patience = 0.8f;
  co_await Seconds(patience);
  Screen::SetPointerVisible(true);
  crossWindow->SetActive(true);
  crossWindow->SetLocalScale(0);
  TweenScale(crossWindow, 1, 0.2f)->SetEase(Ease::OutBack);
  // The wait had shown the icon at half strength only.
  TweenFade(loadIcon, 1, 0.2f);
}
