#pragma once
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// The main menu's scene. Menus that open there hang themselves below its anchor.
class MainController : public Component {
 public:
  static inline Ref<MainController> Instance;  // while "MainScene" is loaded
  static inline Event<> OnUpdateVevozo;        // his gold has changed
  Ref<SceneObject> menuUIAnchor;
  FIELDS(MainController)

 protected:
  void OnCreated() override { Instance = this; }
  void OnDestroyed() override {
    if (Instance.Get() == this) Instance = nullptr;
  }
};
