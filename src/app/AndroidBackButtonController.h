#pragma once
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/base/List.h"
#include "platform/objects/Component.h"

// The phone's back key. It closes all menus that listen, at once; with none open it quits the game in the
// main scene and pauses a run. Menus put themselves on the list (Menu.h); only the back key empties it.
class AndroidBackButtonController : public Manager<AndroidBackButtonController> {
 public:
  List<Ref<SceneObject>> openMenus;  // counted only: a menu may be gone long since
  static inline Event<> OnBackPressed;
  // Nothing lies over the menu, and nobody pays: it may close by itself.
  static bool IsLeftAlone(const Ref<SceneObject>& menu);
  FIELDS(AndroidBackButtonController)

 protected:
  void OnUpdate() override;

 private:
  void CloseMenus();
};
