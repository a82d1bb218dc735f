/*
 * Puts the chosen element last among its siblings, where it is drawn over them, whenever the
 * children change.
 */
#include "widgets/KeepChildOnTop.h"

DESCRIBE(KeepChildOnTop)

void KeepChildOnTop::OnStarted() {
  if (!elementToKeepOnTop) elementToKeepOnTop = object;
}

void KeepChildOnTop::OnChildrenChanged() {
  if (elementToKeepOnTop) elementToKeepOnTop->SetAsLastSibling();
}
