#include "app/Menu.h"

#include "app/AndroidBackButtonController.h"
#include "app/MainController.h"
#include "app/UIUtility.h"
#include "platform/base/DateTime.h"
#include "platform/drawing/Canvas.h"

void Menu::Open(const std::string& name, BackKey backKey) {
  OpenInPlace(name, backKey);
  UIUtility::PositionOutsideAboveScreen(object);
  Start(this, UIUtility::CoToggleUIDisplay(object, true, true));
}

void Menu::OpenInPlace(const std::string& name, BackKey backKey) {
  isOpen = true;
  object->name = name;
  object->SetParent(FindByTag("UICanvas"), false);
  object->SetLocalPosition({});
  object->SetLocalScale(1);
  if (MainController::Instance) object->SetParent(MainController::Instance->menuUIAnchor);
  if (backKey == BackKey::Ignored || !AndroidBackButtonController::Instance) return;
  AndroidBackButtonController::Instance->openMenus.Add(object);
  AndroidBackButtonController::OnBackPressed.Join(this, [this] {
    if (isOpen && IsActiveAndEnabled()) OnBack();
  });
}

bool Menu::BeginToClose() {
  if (!isOpen) return false;
  isOpen = false;
  LetAnswer(false);
  return true;
}

void Menu::Close() {
  if (BeginToClose()) SlideOut();
}

void Menu::SlideOut() {
  if (lastOpenedMenu)
    if (const Ref<Menu> last = lastOpenedMenu->Get<Menu>()) last->SlideBack();
  const Ref<Menu> menu = this;
  Start(this, UIUtility::CoToggleUIDisplay([menu](bool) { menu->isDone = true; }, object, false, true));
}

void Menu::SlideAway() {
  isAway = true;
  LetAnswer(false);
  Start(this,
        UIUtility::CoHideUIDisplayMenu(object, false, UIUtility::GetPositionOutsideAboveScreen(object)));
}

void Menu::SlideBack() {
  if (!isOpen) return;  // the back key closes all menus at once
  isAway = false;
  LetAnswer(true);
  Start(this, UIUtility::CoHideUIDisplayMenu(object, true, {}));
}

Co Menu::CoLeaveAtMidnight() {
  const DateTime today = DateTime::Now().Date();
  co_await Until([today] { return DateTime::Now().Date() != today; });
  OnResumed();
}

void Menu::LetAnswer(bool answers) { object->GetOrAdd<CanvasGroup>()->isInteractable = answers; }
