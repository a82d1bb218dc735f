#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Button;
class CollectionMenuController;
class MenuNotificationController;
class Text;

// A pack in the album: its name, how much of it there is, and the seal that says that something new waits in
// it. What lies in it is shown by its two kinds, of spells and of items. A tap opens it.
class CollectionOverviewItemController : public Component {
 public:
  Ref<CollectionMenuController> collectionMenuController;
  Ref<Text> packNameText, progressText;
  Ref<SceneObject> progressBar, progressBarBg;
  Ref<SceneObject> full;  // lies under a pack that has all its five
  Ref<MenuNotificationController> menuNotification;
  Ref<Button> showButton;

  virtual void Select() = 0;
  FIELDS(CollectionOverviewItemController)

 protected:
  void OnCreated() override;
  void ShowPack(const std::string& packName, int owned, int total);
};
