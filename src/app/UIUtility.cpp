/*
 * Places menus on the canvas and slides them in and out. Opening locks the objects tagged button,
 * and they stay locked until a closing call with enableButtons, or another ToggleButtons, frees
 * them. The routines start tweens they don't await, so closing counts on a fixed wait that
 * outlasts the slide. The rest measures the canvas for places just out of sight and the screen for
 * its shape.
 */
#include "app/UIUtility.h"

#include <algorithm>
#include <cmath>

#include "app/Alert.h"
#include "app/FMODAudioManager.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/touch/Button.h"

namespace {

// The nearest canvas above a rectangle, or the one above all; absent, with a line in the log, when there is
// none.
Ref<SceneObject> CanvasAbove(const Ref<SceneObject>& rect, bool isRoot) {
  Ref<SceneObject> found;
  // With isRoot the climb goes on to the top and the last canvas found wins; otherwise the first
  // one ends it.
  for (Ref<SceneObject> at = rect->Parent(); at && (isRoot || !found); at = at->Parent())
    if (at->Get<Canvas>()) found = at;
  if (!found) LogError("RectTransform is not inside a Canvas!");
  return found;
}

void PlaceOutside(const Ref<SceneObject>& rect, float y) {
  // With the pivot in the middle, y is where the centre goes, as the callers' half heights need.
  rect->SetPivot({0.5f, 0.5f});
  rect->SetLocalAngles({0, 0, 0});
  rect->SetLocalPosition({0, y, 0});
}

}  // namespace

void UIUtility::HangUp(Ref<SceneObject> menu, const std::string& name, const Ref<SceneObject>& anchor) {
  menu->name = name;
  menu->SetParent(FindByTag("UICanvas"), false);
  menu->SetLocalPosition({});
  menu->SetLocalScale(1);
  if (anchor) menu->SetParent(anchor);
}

Co UIUtility::CoToggleUIDisplay(Ref<SceneObject> menu, bool isActive, bool enableButtons) {
  return CoToggleUIDisplay({}, std::move(menu), isActive, enableButtons);
}

Co UIUtility::CoToggleUIDisplay(std::function<void(bool)> callback, Ref<SceneObject> menu, bool isActive,
                                bool enableButtons) {
  if (isActive) {
    ToggleButtons(false, "button");
    TweenLocalPosition(menu, {0, 0, -1}, 1)->SetEase(Ease::InOutSine);
    PlaySound(SoundName::MenuOpen);
    // The routine ends after one frame while the slide still takes its second; callback and
    // enableButtons play no part in opening.
    co_await NextFrame();
    co_return;
  }
  PlaySound(SoundName::MenuClose);
  Device::Vibrate(Device::Haptic::Light);
  StopTweens(menu);  // it may still be coming in
  TweenLocalPosition(menu, {0, 3000, 0}, 0.8f)->SetEase(Ease::InBack);
  co_await Seconds(0.85f);
  if (enableButtons) ToggleButtons(true, "button");
  if (callback) {
    // The menu still exists here, out of sight, and is destroyed 0.1 seconds after the callback
    // returns.
    callback(true);
    co_await Seconds(0.1f);
  }
  Destroy(menu);
  co_await NextFrame();
}

Co UIUtility::CoHideUIDisplayMenu(Ref<SceneObject> menu, bool isActive, Vector3 position) {
  StopTweens(menu);
  if (isActive)
    TweenLocalPosition(menu, {0, 0, -1}, 1)->SetEase(Ease::InOutSine);
  else
    TweenLocalPosition(menu, position, 0.8f)->SetEase(Ease::InBack);
  co_await NextFrame();
}

void UIUtility::ToggleButtons(bool active, const std::string& tag) {
  for (const Ref<SceneObject>& object : FindAllByTag(tag)) {
    if (const Ref<Button> button = object->Get<Button>()) button->SetInteractable(active);
    if (const Ref<Image> image = object->Get<Image>()) image->isHitByPointer = active;
  }
}

void UIUtility::PositionOutsideAboveScreen(Ref<SceneObject> rect) {
  // A menu 400 high on a canvas of 2000 goes to 1200, so its lower edge meets the canvas's upper
  // edge at 1000.
  if (const Ref<SceneObject> canvas = CanvasAbove(rect, true))
    PlaceOutside(rect, (rect->Size().y + canvas->Size().y) / 2);
}

Vector3 UIUtility::GetPositionOutsideAboveScreen(Ref<SceneObject> rect) {
  const Ref<SceneObject> canvas = CanvasAbove(rect, false);
  return canvas ? Vector3(0, (rect->Size().y + canvas->Size().y) / 2) : Vector3();
}

void UIUtility::PositionOutsideBelowScreen(Ref<SceneObject> rect) {
  if (const Ref<SceneObject> canvas = CanvasAbove(rect, false))
    PlaceOutside(rect, -(rect->Size().y + canvas->Size().y) / 2);
}

float UIUtility::GetScreenRatio() {
  const Vector2 pixels = Screen::SizeInPixels();
  return pixels.y / pixels.x;
}

bool UIUtility::IsScreenTall() { return GetScreenRatio() >= 1.9f; }

UIUtility::DeviceType UIUtility::GetDeviceType() {
  const Vector2 pixels = Screen::SizeInPixels();
  // Whole-number division: 2400 by 1080 gives 2, a phone at any size; 2048 by 1536 gives 1, and at
  // 256 dots per inch its diagonal of 10 inches makes it a tablet.
  const int ratio = int(std::max(pixels.x, pixels.y)) / std::max(1, int(std::min(pixels.x, pixels.y)));
  const float inches = pixels.Length() / Screen::DotsPerInch();
  return ratio < 2 && inches > 6.5f ? DeviceType::Tablet : DeviceType::Phone;
}

void UIUtility::DisplayNativeMessage(const std::string& title, const std::string& message) {
  Alert::Show(title, message, {Localization::Get("button.ok")});
}
