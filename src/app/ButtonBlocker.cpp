/*
 * Joins the button's click if one of the two flags is set, and switches the button off when it
 * comes. With the delayed flag, which wins if both are set, a coroutine switches it on again after
 * a second; otherwise it stays off until somebody calls `EnableButton`.
 */
#include "app/ButtonBlocker.h"

#include "platform/base/Log.h"
#include "platform/touch/Button.h"

DESCRIBE(ButtonBlocker)

void ButtonBlocker::OnCreated() {
  button = Get<Button>();
  if (button && (blockerEnabled || delayedBlockerEnabled))
    button->onClick.Join(this, [this] { DisableButton(); });
}

void ButtonBlocker::DisableButton() {
  button->SetInteractable(false);
  if (!delayedBlockerEnabled) return;
  isOnlyDelayed = true;
  Start(this, CoDelayedEnabled());
}

Co ButtonBlocker::CoDelayedEnabled() {
  co_await Seconds(1);
  EnableButton();
}

void ButtonBlocker::EnableButton() {
  isOnlyDelayed = false;
  if (!button) return;
  button->SetInteractable(true);
  Log("button '" + object->name + "' answers again");
}

// The menu was closed within that second, and the wait with it.
void ButtonBlocker::OnDisabled() {
  if (isOnlyDelayed) EnableButton();
}
