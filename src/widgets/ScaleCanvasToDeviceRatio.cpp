/*
 * On a tablet, gives the object the screen's proportions at 1920 units of height and scales it to
 * fit: a screen of 1536 by 2048 makes it 1440 by 1920.
 */
#include "widgets/ScaleCanvasToDeviceRatio.h"

#include "app/UIUtility.h"
#include "platform/drawing/Screen.h"

DESCRIBE(ScaleCanvasToDeviceRatio)

void ScaleCanvasToDeviceRatio::OnStarted() {
  if (UIUtility::GetDeviceType() != UIUtility::DeviceType::Tablet) return;
  constexpr float high = 1920;
  const Vector2 screen = Screen::Size();
  object->SetSize(screen * (high / screen.y));
  object->SetLocalScale(screen.y / high / SceneObject::canvasUnitsPerWorldUnit);
}
