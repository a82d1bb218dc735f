/*
 * Moves a run's menu in and out of the screen and marks it done for whoever waits on it.
 */
#include "runscreens/RunMenu.h"

#include "app/UIUtility.h"
#include "platform/objects/App.h"

bool RunMenu::HasPlayer() { return App::IsDrawing() || isTestThePlayer; }

void RunMenu::SlideIn(const std::string& name) {
  object->name = name;
  object->SetParent(FindByTag("UICanvas"), false);
  object->SetLocalPosition({});
  object->SetLocalScale(1);
  // Placed above the screen first, so that the slide starts out of sight.
  UIUtility::PositionOutsideAboveScreen(object);
  Start(this, UIUtility::CoToggleUIDisplay(object, true, true));
}

void RunMenu::SlideOut() {
  const Ref<RunMenu> menu = this;
  Start(this, UIUtility::CoToggleUIDisplay([menu](bool) { menu->isDone = true; }, object, false, true));
}

void RunMenu::Settle() {
  isDone = true;
  Destroy(object);
}
