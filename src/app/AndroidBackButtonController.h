#pragma once
#include <functional>

#include "platform/base/Fields.h"
#include "platform/base/List.h"
#include "platform/objects/Component.h"

class Button;

// The phone's back key. It does for what lies on top what its own cross or "no" does; where there is none,
// nothing. With nothing open it pauses a run, and quits the game from the main menu. All menus put themselves
// on its list (Menu.h), and so does anything else that can be left.
class AndroidBackButtonController : public Manager<AndroidBackButtonController> {
 public:
  struct OpenMenu {
    Ref<SceneObject> object;
    std::function<void()> leave;
    Ref<Button> cross{};  // of what isn't a menu
  };
  List<OpenMenu> openMenus;  // in the order of their opening

  static void Add(const Ref<SceneObject>& menu, std::function<void()> leave);
  static void Add(const Ref<SceneObject>& menu, const Ref<Button>& cross);
  // Nothing lies over the menu, and nobody pays: it may close by itself.
  static bool IsLeftAlone(const Ref<SceneObject>& menu);
  FIELDS(AndroidBackButtonController)

 protected:
  void OnUpdate() override;

 private:
  OpenMenu OnTop();
};
