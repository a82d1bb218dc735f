#pragma once
#include <functional>
#include <string>

#include "platform/base/Enum.h"
#include "platform/objects/Routine.h"
#include "platform/objects/SceneObject.h"

// Where every menu hangs, how it slides in and out, and locks the buttons behind it.
struct UIUtility {
  ENUM(DeviceType, Tablet, Phone)

  static inline Ref<SceneObject> menuAnchor;  // where the main menu wants them; absent elsewhere
  static void HangUp(Ref<SceneObject> menu, const std::string& name,
                     const Ref<SceneObject>& anchor = menuAnchor);  // or else below the canvas

  static Co CoToggleUIDisplay(Ref<SceneObject> menu, bool isActive, bool enableButtons);
  static Co CoToggleUIDisplay(std::function<void(bool)> callback, Ref<SceneObject> menu, bool isActive,
                              bool enableButtons);
  static Co CoHideUIDisplayMenu(Ref<SceneObject> menu, bool isActive, Vector3 position);
  static void ToggleButtons(bool active, const std::string& tag);
  static void PositionOutsideAboveScreen(Ref<SceneObject> rect);
  static Vector3 GetPositionOutsideAboveScreen(Ref<SceneObject> rect);
  static void PositionOutsideBelowScreen(Ref<SceneObject> rect);
  static float GetScreenRatio();  // height by width
  static bool IsScreenTall();     // there is more to be seen above and below
  static DeviceType GetDeviceType();
  static void DisplayNativeMessage(const std::string& title, const std::string& message);  // Alert.h
};
