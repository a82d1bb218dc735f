/*
 * Shifts the object by `moved` on a tall screen and back again otherwise, checked at the start and
 * after each resize.
 */
#include "widgets/TallScreenPlace.h"

#include "app/UIUtility.h"
#include "platform/drawing/Screen.h"

DESCRIBE(TallScreenPlace)

void TallScreenPlace::OnStarted() {
  Screen::onResized.Join(this, [this] { Fit(); });
  Fit();
}

void TallScreenPlace::Fit() {
  // While the flag agrees with the screen nothing is added, so repeated resizes do not pile up
  // shifts.
  if (isMoved == UIUtility::IsScreenTall()) return;
  isMoved = !isMoved;
  object->SetAnchoredPosition(object->AnchoredPosition() + (isMoved ? moved : -moved));
}
