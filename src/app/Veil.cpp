#include "app/Veil.h"

#include <cmath>

#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"

DESCRIBE(Veil)

void Veil::OnStarted() {
  menu = object->Parent();
  image = Get<Image>();
  object->SetSize(Screen::Size() * 3);  // the menu may fly on before the next picture
  followed = menu->LocalPosition();
  Follow();
}

void Veil::OnUpdate() {
  if (menu->LocalPosition() != followed) Follow();
}

void Veil::Follow() {
  const float last = std::abs(followed.y);
  followed = menu->LocalPosition();
  const float away = std::abs(followed.y);
  const float farthest = (menu->Size().y + Screen::Size().y) / 2;  // there it is just outside
  object->SetLocalPosition({-followed.x, -followed.y, 0});
  image->SetAlpha(darkness * Clamp01(1 - away / farthest));
  // On its way in it keeps the finger off before it is seen; when it has gone, no longer.
  image->isHitByPointer = away < farthest || away <= last;
}
