/*
 * A press and a call of Click take the same path: `onClick` is raised only while the button and
 * its canvas groups allow it.
 */
#include "platform/touch/Button.h"

#include "platform/drawing/Canvas.h"

DESCRIBE(Button)

void Button::SetInteractable(bool interactable) { isInteractable = interactable; }

bool Button::Answers() const {
  return isInteractable && IsActiveAndEnabled() && CanvasGroup::Allow(*object, &CanvasGroup::isInteractable);
}

void Button::Click() {
  if (Answers()) onClick.Raise();
}

void Button::OnPointerClick(const PointerEvent&) { Click(); }
