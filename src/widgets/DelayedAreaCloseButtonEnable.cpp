#include "widgets/DelayedAreaCloseButtonEnable.h"

#include "platform/drawing/Canvas.h"
#include "platform/touch/Button.h"

DESCRIBE(DelayedAreaCloseButtonEnable)

void DelayedAreaCloseButtonEnable::OnStarted() {
  button = Get<Button>();
  if (button) Start(this, CoEnable());
}

// The button's own flag belongs to the menu: a tour may have locked it for longer.
Co DelayedAreaCloseButtonEnable::CoEnable() {
  const Ref<CanvasGroup> group = object->GetOrAdd<CanvasGroup>();
  group->isInteractable = false;
  co_await Seconds(1.1f);
  group->isInteractable = true;
}
