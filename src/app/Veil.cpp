#include "app/Veil.h"

#include <cmath>

#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"

DESCRIBE(Veil, darkness)

void Veil::OnStarted() {
  menu = object->Parent();
  image = Get<Image>();
  object->SetSize(Screen::Size() * 3);  // the menu may fly on before the next picture
  Follow();
}

void Veil::OnUpdate() {
  if (menu->LocalPosition() != followed) Follow();
}

void Veil::Follow() {
  followed = menu->LocalPosition();
  object->SetLocalPosition({-followed.x, -followed.y, 0});
  image->SetAlpha(darkness * Clamp01(1 - std::abs(followed.y) / Screen::Size().y));
}
