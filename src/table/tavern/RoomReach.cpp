/*
 * Scales the room to the largest of three: its usual scale, the way down to the table's edge over
 * `height`, and the parent's width over `width`.
 */
#include "table/tavern/RoomReach.h"

#include <algorithm>

#include "platform/drawing/Screen.h"

DESCRIBE(RoomReach)

void RoomReach::OnStarted() {
  usual = object->LocalScale().x;
  Screen::onResized.Join(this, [this] { Fit(); });
  Fit();
}

void RoomReach::Fit() {
  const float edge = object->Parent()->WorldToLocal(table->Corners()[1]).y;
  const float down = object->LocalPosition().y - edge, across = object->Parent()->Size().x;
  object->SetLocalScale(std::max({usual, down / height, across / width}));
}
