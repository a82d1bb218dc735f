/*
 * Raises one event shared by all objects, with a static flag against re-entry.
 */
#include "widgets/ChildChangeNotifier.h"

DESCRIBE(ChildChangeNotifier)

void ChildChangeListener::OnChildrenChanged() {
  static bool isTelling = false;
  if (std::exchange(isTelling, true)) return;
  ChildChangeNotifier::OnChildrenChanged.Raise();
  isTelling = false;
}
