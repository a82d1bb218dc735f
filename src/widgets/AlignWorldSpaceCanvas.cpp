/*
 * Scales the screen's size by distance: at half the camera's distance a canvas gets half the size,
 * centred before the camera.
 */
#include "widgets/AlignWorldSpaceCanvas.h"

#include "platform/drawing/Canvas.h"
#include "platform/drawing/Screen.h"

DESCRIBE(AlignWorldSpaceCanvas)

void AlignWorldSpaceCanvas::AdjustCanvasSizeAndPosition() {
  if (!Get<Canvas>() || object->Parent()) return;  // one below another lies in that one's plane
  object->SetPosition({0, 0, distanceFromCamera - Screen::cameraDistance});
  object->SetSize(Screen::Size() * (distanceFromCamera / Screen::cameraDistance));
}
