/*
 * Each call builds a new box, fills in its texts and buttons and registers it for the back key. A
 * press starts the leaving and reports the index; from then on the update of each frame fades the
 * box out and destroys it.
 */
#include "app/Alert.h"

#include "app/AndroidBackButtonController.h"
#include "app/FMODAudioManager.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Template.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"

DESCRIBE(Alert)

void Alert::Show(const std::string& title, const std::string& message, const List<std::string>& buttons,
                 Reply<int> answered) {
  Log("alert: " + title + ": " + message);
  const Ref<Alert> alert = Create<Alert>("Alert");
  alert->object->SurviveSceneLoads();
  alert->title->SetText(title);
  alert->message->SetText(message);
  for (int i = 0; i < alert->buttons.Count(); ++i) {
    const Ref<Button> button = alert->buttons[i];
    button->object->SetActive(i < buttons.Count());
    if (i >= buttons.Count()) continue;
    button->object->GetBelow<Text>()->SetText(buttons[i]);
    button->onClick.Join(alert, [=] {
      // The box stops taking presses before the caller hears of it, so one alert can't be answered
      // twice.
      alert->Leave();
      answered(i);
    });
  }
  AndroidBackButtonController::Add(alert->object, alert->buttons[buttons.Count() - 1]);
  Screen::SetPointerVisible(true);  // a wait may have hidden it
  PlaySound(SoundName::PopupMenuOpen);
}

void Alert::Leave() {
  isLeaving = true;
  all->isInteractable = all->isHitByPointer = false;
  PlaySound(SoundName::PopupMenuClose);
}

// Not by a tween: a scene that leaves stops them all.
void Alert::OnUpdate() {
  const float step = Clock::FrameTime() / 0.2f;
  // The full way takes 0.2 seconds: a frame of 0.05 seconds moves alpha by 0.25. Clamping makes it
  // land on exactly 0, which the test below relies on.
  all->SetAlpha(Clamp01(all->Alpha() + (isLeaving ? -step : step)));
  if (isLeaving && all->Alpha() == 0) Destroy(object);
}
