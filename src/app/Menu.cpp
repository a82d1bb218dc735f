/*
 * Takes a menu from opening to closing. `Open` wires the buttons, back key and resizing through
 * `OpenInPlace`, then slides the menu in and the previous one away; `Close` passes `BeginToClose`
 * once, and `SlideOut` fetches the previous one back. `isOpen` and `isAway` are separate, since a
 * menu that made room for another is still open.
 */
#include "app/Menu.h"

#include <stdexcept>

#include "app/AndroidBackButtonController.h"
#include "app/UIUtility.h"
#include "gamedata/DailyDate.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/touch/Button.h"

DESCRIBE(Menu)

void OpenMenu(const Template& menu) {
  Menu::OnOpening.Raise();
  Create<Menu>(menu)->Display();
}

// Reached when `OpenMenu` creates a menu whose class doesn't override this.
void Menu::Display() { throw std::logic_error(object->name + " must be told what to show"); }

void Menu::Open(const std::string& name) {
  OpenInPlace(name);
  UIUtility::PositionOutsideAboveScreen(object);
  Start(this, UIUtility::CoToggleUIDisplay(object, true, true));
  if (lastOpenedMenu) lastOpenedMenu->SlideAway();
  OnOpened.Raise(this);
}

void Menu::OpenInPlace(const std::string& name) {
  isOpen = true;
  for (const Ref<Button>& cross : {closeButton, areaCloseButton})
    if (cross) cross->onClick.Join(this, [this] { Close(); });
  UIUtility::HangUp(object, name);
  AndroidBackButtonController::Add(object, [this] { OnBack(); }, closeButton);
  Screen::onResized.Join(this, [this] {  // a phone that is folded shows more above
    if (!isAway) return;
    // A slide still under way would end at the position for the old screen size.
    StopTweens(object);
    UIUtility::PositionOutsideAboveScreen(object);
  });
}

void Menu::OnBack() {
  // Goes through the button, so that whatever else listens to it runs too; without one the back
  // key does nothing.
  if (closeButton) closeButton->Click();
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
  if (lastOpenedMenu) lastOpenedMenu->SlideBack();
  const Ref<Menu> menu = this;
  Start(this, UIUtility::CoToggleUIDisplay([menu](bool) { menu->isDone = true; }, object, false, true));
}

void Menu::SlideAway() {
  if (isAway) return;
  isAway = true;
  LetAnswer(false);
  Start(this,
        UIUtility::CoHideUIDisplayMenu(object, false, UIUtility::GetPositionOutsideAboveScreen(object)));
}

void Menu::SlideBack() {
  // A menu that closed while it was away, at midnight for instance, must not come back.
  if (!isOpen) return;
  isAway = false;
  LetAnswer(true);
  Start(this, UIUtility::CoHideUIDisplayMenu(object, true, {}));
}

bool Menu::IsOfYesterday() const { return !IsToday(openedOn); }

void Menu::CloseAtMidnight() { Start(this, CoCloseAtMidnight()); }

Co Menu::CoCloseAtMidnight() {
  co_await Until([this] { return IsOfYesterday(); });
  co_await CoWaitUntilLeftAlone();
  // The player may have closed it during either wait.
  if (isOpen) OnDayEnded();
}

// The qualified name calls the base version, even where a class overrides `Close`.
void Menu::OnDayEnded() { Menu::Close(); }

Co Menu::CoWaitUntilLeftAlone() {
  co_await Until([this] { return AndroidBackButtonController::IsLeftAlone(object); });
}

void Menu::LetAnswer(bool answers) { object->GetOrAdd<CanvasGroup>()->isInteractable = answers; }
