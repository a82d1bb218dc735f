#pragma once
#include <functional>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;
struct MenuNotificationData;

// The bouncing seal on a button or a row of the menus that says: something new waits here.
class MenuNotificationController : public Component {
 public:
  FIELDS(MenuNotificationController)
  FIELD(Ref<Image>, notificationIcon);
  Routine bounceRoutine;

  void ToggleActive(bool isActive);
  // On as long as one of the player's saved notices is meant; it looks whenever they have changed.
  void ShowFor(std::function<bool(const MenuNotificationData&)> isMeant);

 protected:
  void OnEnabled() override { Bounce(); }

 private:
  void Bounce();
  void CheckMenuNotifications();
  Co CoBounce();
  std::function<bool(const MenuNotificationData&)> isMeant;
};
