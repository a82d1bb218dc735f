#include "app/AndroidBackButtonController.h"

#include <limits>

#include "app/LoadManager.h"
#include "app/WaitOverlay.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Screen.h"
#include "platform/objects/App.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Pointer.h"

DESCRIBE(AndroidBackButtonController)

namespace {

// Something else comes first: a lesson, a hint, a payment, the way to another scene.
bool IsTaken() {
  if (LoadManager::Instance && !LoadManager::Instance->canLoad) return true;
  return AndroidBackButtonController::isTeaching() || WaitOverlay::IsUp();
}

}  // namespace

void AndroidBackButtonController::Add(const Ref<SceneObject>& menu, std::function<void()> leave,
                                      const Ref<Button>& cross) {
  if (Instance) Instance->openMenus.Add({menu, std::move(leave), cross});
}

void AndroidBackButtonController::Add(const Ref<SceneObject>& menu, const Ref<Button>& cross) {
  const auto leave = [cross] {
    if (cross) cross->Click();
  };
  Add(menu, leave, cross);
}

void AndroidBackButtonController::OnUpdate() {
  if (!Input::WasBackPressed()) return;
  const OpenMenu top = OnTop();
  // What comes first may itself lie behind a picture, whose cross answers a finger then.
  if (IsTaken() && !(top.cross && IsInReach(top.cross))) {
    WaitOverlay::Leave();  // when it has a cross
    return;
  }
  if (top.object) return top.leave();
  OnNothingOpen.Raise();
}

bool AndroidBackButtonController::IsInReach(const Ref<Button>& button) {
  const Ref<SceneObject> hit = Pointer::HitAt(Screen::FromWorld(button->object->Position()));
  return button->Answers() && hit && hit->GetInParents<Button>() == button;
}

bool AndroidBackButtonController::IsLeftAlone(const Ref<SceneObject>& menu) {
  return !IsTaken() && (!Instance || Instance->OnTop().object == menu);
}

// The one that was opened last, or what lies on a canvas before all others.
AndroidBackButtonController::OpenMenu AndroidBackButtonController::OnTop() {
  openMenus.RemoveAll([](const OpenMenu& menu) { return !menu.object; });
  OpenMenu top;
  int highest = std::numeric_limits<int>::min();
  for (const OpenMenu& menu : openMenus) {
    const int layer = menu.object->GetInParents<Canvas>()->sortingOrder;
    if (layer < highest) continue;
    highest = layer;
    top = menu;
  }
  return top;
}
