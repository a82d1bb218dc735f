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
  FIELDS(CollectionOverviewItemController)
  Ref<CollectionMenuController> collectionMenuController;
  FIELD(Ref<Text>, packNameText, progressText);
  FIELD(Ref<SceneObject>, progressBar, progressBarBg);
  FIELD(Ref<SceneObject>, full);  // lies under a pack that has all its five
  FIELD(Ref<MenuNotificationController>, menuNotification);
  FIELD(Ref<Button>, showButton);

  virtual void Select() = 0;

 protected:
  void OnCreated() override;
  void ShowPack(const std::string& packName, int owned, int total);
};
