#include "widgets/DelayedAreaCloseButtonEnable.h"

#include "platform/touch/Button.h"

DESCRIBE(DelayedAreaCloseButtonEnable)

void DelayedAreaCloseButtonEnable::OnStarted() {
  button = Get<Button>();
  if (button) Start(this, CoEnable());
}

Co DelayedAreaCloseButtonEnable::CoEnable() {
  button->SetInteractable(false);
  co_await Seconds(1.1f);
  if (button) button->SetInteractable(true);
}
