/*
 * Enlarges a room once, at start, by its distance to the table.
 */
#include "tavern/RoomReach.h"

#include <algorithm>

DESCRIBE(RoomReach, table, height)

void RoomReach::OnStarted() {
  const float edge = object->Parent()->WorldToLocal(table->Corners()[1]).y;
  const float needed = object->LocalPosition().y - edge;
  // With 1200 needed and a height of 960 the scale becomes 1.25; it never shrinks.
  object->SetLocalScale(std::max(object->LocalScale().x, needed / height));
}
