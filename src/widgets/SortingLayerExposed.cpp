/*
 * Keeps the order in its field and hands it to a Canvas on the object, at creation and at later
 * calls.
 */
#include "widgets/SortingLayerExposed.h"

#include "platform/drawing/Canvas.h"

DESCRIBE(SortingLayerExposed)

void SortingLayerExposed::UpdateOrder(int layer) {
  order = layer;
  object->GetOrAdd<Canvas>()->SetSortingOrder(order);
}
