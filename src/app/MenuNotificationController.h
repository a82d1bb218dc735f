#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// The bouncing seal on a button of the main menu that says: something new waits here.
class MenuNotificationController : public Component {
 public:
  Ref<Image> notificationIcon;
  Routine bounceRoutine;

  void ToggleActive(bool isActive);
  FIELDS(MenuNotificationController)

 protected:
  void OnEnabled() override { Bounce(); }

 private:
  void Bounce();
  Co CoBounce();
};
