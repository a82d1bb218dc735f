/*
 * Drives a script of numbered steps, one confirmation at a time. EnterState joins the confirm
 * event and runs the current step; a later tap or GoOn raises that event, and the handler runs
 * CoStep again if canContinue is set. Saying a text raises step straight afterwards, so while the
 * bubble waits the number already names the next step. Asking leaves step alone, and GoOn raises
 * it once the awaited thing has happened. ExitState leaves the event and stops the routines still
 * in the list.
 */
#include "tutorial/TutorialState.h"

#include "platform/base/Log.h"
#include "platform/device/Services.h"
#include "platform/drawing/Screen.h"
#include "platform/text/Localization.h"
#include "tutorial/TutorialArrowController.h"
#include "tutorial/TutorialManager.h"

using Bubble = TutorialBubbleMenuController;

// ---------------------------------------------------------------- from step to step

Ref<Component> TutorialState::Host() const { return TutorialManager::Instance; }

void TutorialState::EnterState() {
  // Set before Run, which keeps a routine for ExitState to stop only while the state is open.
  isOpen = true;
  SetupState();
  TutorialEvents::OnTutorialBubbleConfirmed.Join(this, [this] { OnTutorialBubbleConfirmed(); });
  Run(CoTutorialBubbleConfirmed());
}

void TutorialState::ExitState() {
  // A second ExitState finds false here, so OnExit isn't run twice for one entry.
  const bool wasOpen = std::exchange(isOpen, false);
  TutorialEvents::OnTutorialBubbleConfirmed.Leave(this);
  for (const Routine& routine : std::exchange(routines, {})) Stop(routine);
  if (wasOpen) OnExit();
}

void TutorialState::OnTutorialBubbleConfirmed() {
  Log("Tutorial Bubble Confirmed, can continue: " + std::string(canContinue ? "True" : "False") +
      " Step: " + std::to_string(step));
  if (canContinue && Host()) Run(CoTutorialBubbleConfirmed());
}

Co TutorialState::CoTutorialBubbleConfirmed() {
  // Until the step sets it again, further taps are ignored, so a step that is still waiting isn't
  // begun twice.
  canContinue = false;
  co_await CoStep();
  co_await NextFrame();
}

Co TutorialState::CoStep() { co_return; }

void TutorialState::Run(Co routine) {
  routines.RemoveAll([](const Routine& begun) { return !IsRunning(begun); });
  const Routine begun = Start(Host(), std::move(routine));
  if (isOpen) routines.Add(begun);
}

void TutorialState::MayGoOn() {
  canContinue = true;
  ++step;
}

void TutorialState::GoOn() {
  // Comes before the event, because the handler tests canContinue and then runs whatever step
  // names: a wait in step 4 ends by running case 5.
  MayGoOn();
  TutorialEvents::OnTutorialBubbleConfirmed.Raise();
}

Co TutorialState::CoGoOn(float after) {
  if (after > 0) co_await Seconds(after);
  GoOn();
}

// ---------------------------------------------------------------- words

std::string TutorialState::StepText() const {
  return Localization::Get(Format("tutorial.{0}.{1}", {tutorialType, std::to_string(step)}));
}

void TutorialState::Say(Place where) {
  TutorialManager::Instance->DisplayTutorialBubble(where, StepText(), false);
  MayGoOn();
}

Co TutorialState::CoSay(Place where, float seconds) {
  TutorialManager::Instance->DisplayTutorialBubble(where, StepText(), false);
  // A tap during this wait is dropped, not saved up, as canContinue is still false.
  co_await Seconds(seconds);
  MayGoOn();
}

void TutorialState::Ask(Place where) {
  TutorialManager::Instance->DisplayTutorialBubble(where, StepText(), true);
}

void TutorialState::SayMore() {
  const Ref<Bubble> bubble = TutorialManager::Instance->currentTutorialBubble;
  if (!bubble) return Say(Place::middle);
  // The text is fetched with the old number; step rises only when the bubble calls back, which may
  // be after this call has returned, so the callback holds the state.
  bubble->ChangeText(StepText(), [self = Held(this)](bool isReadable) {
    self->canContinue = isReadable;
    ++self->step;
  });
}

void TutorialState::SayMoreAtOnce() {
  const Ref<Bubble> bubble = TutorialManager::Instance->currentTutorialBubble;
  if (!bubble) return Say(Place::middle);
  bubble->ChangeText(StepText(), [](bool) {});
  MayGoOn();
}

void TutorialState::AskMore() {
  const Ref<Bubble> bubble = TutorialManager::Instance->currentTutorialBubble;
  if (!bubble) return Ask(Place::middle);
  bubble->DisableButton();
  bubble->ChangeText(StepText(), [](bool) {});
}

void TutorialState::PointAt(const Ref<SceneObject>& place, float above, float aside) {
  if (!place) return;
  const Vector3 beside(aside, above);
  TutorialManager::Instance->DisplayTutorialArrow(place->Position() + beside);
  // Takes the arrow just displayed to be the last in the list, so nothing may add another in
  // between.
  const Ref<SceneObject> arrow = TutorialManager::Instance->tutorialArrows.Last()->object;
  Screen::onResized.Join(arrow, [=] {  // a phone is unfolded: all finds a new place first
    CallNextFrame([=] {
      if (arrow && place) arrow->SetPosition(place->Position() + beside);
    });
  });
}
