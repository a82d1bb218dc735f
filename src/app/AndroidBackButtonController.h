#pragma once
#include <functional>

#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/base/List.h"
#include "platform/objects/Component.h"

class Button;

// The phone's back key. It does for what lies on top what its own cross or "no" does; where there is none,
// nothing. All menus put themselves on its list (Menu.h), and so does anything else that can be left. With
// nothing open the scene says what happens: a run pauses, the main menu quits the game.
class AndroidBackButtonController : public Manager<AndroidBackButtonController> {
 public:
  struct OpenMenu {
    Ref<SceneObject> object;
    std::function<void()> leave;
    Ref<Button> cross;  // also counts while something else comes first, if a finger could press it
  };
  List<OpenMenu> openMenus;  // in the order of their opening
  static inline Event<> OnNothingOpen;
  static inline bool (*isTeaching)() = [] { return false; };  // a lesson or a hint: the tutorial knows

  static void Add(const Ref<SceneObject>& menu, std::function<void()> leave, const Ref<Button>& cross);
  static void Add(const Ref<SceneObject>& menu, const Ref<Button>& cross);
  // Nothing lies over the menu, and nobody pays: it may close by itself.
  static bool IsLeftAlone(const Ref<SceneObject>& menu);
  static bool IsInReach(const Ref<Button>& button);  // a finger could press it
  FIELDS(AndroidBackButtonController)

 protected:
  void OnUpdate() override;

 private:
  OpenMenu OnTop();
};
