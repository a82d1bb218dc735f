/*
 * Turns a seal on or off by the player's saved notices and keeps it hopping while it is on.
 * `ShowFor` stores the test for the notices that count, and each change of them runs it again and
 * ends in `ToggleActive`. `Bounce` is called from there and on enabling, and starts the routine
 * just when none is running.
 */
#include "reveals/MenuNotificationController.h"

#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "playerdata/NotificationEvents.h"
#include "playerdata/Player.h"

DESCRIBE(MenuNotificationController)

void MenuNotificationController::ToggleActive(bool isActive) {
  const Ref<SceneObject> icon = notificationIcon->object;
  // A hop may be under way. Its tweens would fight the reset to the scale and place from which the
  // hops start.
  StopTweens(icon);
  icon->SetLocalScale(0.3f);
  icon->SetLocalPosition({});
  icon->SetActive(isActive);
  if (!isActive) Stop(bounceRoutine);
  Bounce();
}

void MenuNotificationController::ShowFor(std::function<bool(const MenuNotificationData&)> meant) {
  // `isMeant` is empty just before the first call, so the event is joined once. Later calls swap
  // the test, which the joined handler then uses too.
  if (!isMeant)
    NotificationEvents::OnMenuNotificationUpdated.Join(this, [this] { CheckMenuNotifications(); });
  isMeant = std::move(meant);
  CheckMenuNotifications();
}

void MenuNotificationController::CheckMenuNotifications() {
  ToggleActive(Records().menuNotificationData.Any(
      [this](const Held<MenuNotificationData>& news) { return isMeant(*news); }));
}

// Also when the button that it lies on is shown later.
void MenuNotificationController::Bounce() {
  if (notificationIcon->object->IsActive() && !IsRunning(bounceRoutine))
    bounceRoutine = Start(this, CoBounce());
}

// Three hops, each lower than the one before; then it rests for some seconds.
Co MenuNotificationController::CoBounce() {
  const Ref<SceneObject> icon = notificationIcon->object;
  struct Way {
    float toHeight, seconds, wait;
    Ease ease;
  };
  // Each row's wait may be longer than its move: the first hop rises for 0.2 seconds and hangs for
  // 0.1 before it falls.
  constexpr Way ways[] = {{30, 0.2f, 0.3f, Ease::OutQuad},   {0, 0.2f, 0.2f, Ease::InSine},
                          {20, 0.15f, 0.15f, Ease::OutSine}, {0, 0.15f, 0.15f, Ease::InSine},
                          {10, 0.1f, 0.1f, Ease::OutSine},   {0, 0.05f, 0.05f, Ease::InSine}};
  co_await Seconds(1);
  // This never ends by itself; `ToggleActive(false)` stops it.
  for (;;) {
    icon->SetLocalPosition({});
    TweenScale(icon, 0.32f, 0.2f)->SetEase(Ease::OutQuad);
    TweenScale(icon, 0.3f, 0.2f)->SetEase(Ease::InQuad)->SetDelay(0.3f);
    for (const auto& [toHeight, seconds, wait, ease] : ways) {
      TweenLocalY(icon, toHeight, seconds)->SetEase(ease);
      co_await Seconds(wait);
    }
    co_await Seconds(float(Chance::Range(3, 5)));
  }
}
