#include "runscreens/Veil.h"

#include <cmath>

#include "platform/Image.h"
#include "platform/Screen.h"

DESCRIBE(Veil, darkness)

void Veil::OnStarted() {
  menu = object->Parent();
  image = Get<Image>();
  Follow();
}

void Veil::OnUpdate() { Follow(); }

void Veil::Follow() {
  const Vector3 menuPlace = menu->LocalPosition();
  const float height = Screen::Size().y;
  object->SetSize(Screen::Size() *
                  1.1f);  // the camera sees it a little from the side while the screen shakes
  object->SetLocalPosition({-menuPlace.x, -menuPlace.y, 0});
  image->SetAlpha(darkness * Clamp01(1 - std::abs(menuPlace.y) / height));
}
