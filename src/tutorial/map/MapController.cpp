/*
 * Unrolls the map of chapters, brings the next one to the middle and starts the tour of the first
 * hero when it is due. Setup hands each chapter its record, positions the scroll at full height,
 * then rolls it up and lets CoToggleMap open it. mapIsOpen tells which way the scroll is going,
 * and canToggle keeps a second toggle from cutting in. The position is stored in the tutorial
 * records when the map is closed.
 */
#include "tutorial/map/MapController.h"

#include "app/AndroidBackButtonController.h"
#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "app/UIUtility.h"
#include "platform/base/Log.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "tutorial/Tours.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/map/MapChapterController.h"
#include "widgets/ScrollRectVerticalCenterer.h"

DESCRIBE(MapController)

namespace {
constexpr float rolledUp = 90;
TutorialData& Taught() { return *Records().tutorialData; }
}  // namespace

void MapController::OnStarted() {
  if (FMODAudioManager::Instance) {
    FMODAudioManager::Instance->StopAllMusicEvents();
    FMODAudioManager::Instance->PlayMusicEvent(FMODAudioManager::FMODMusicEvent::TravelScreenDay);
  }
  closeButton->onClick.Join(this, [this] { Close(); });
  AndroidBackButtonController::Add(scrollUI->object, closeButton);
  Screen::onResized.Join(this, [this] {
    if (!mapIsOpen) return;
    // A running tween would go on writing heights towards the old goal and undo the new one.
    StopTweens(this);  // it may still be opening
    SetHeight(OpenHeight());
  });
  Setup();
}

void MapController::Setup() {
  Taught().hasActiveTutorial = false;
  skip->SetActive(!IsTutorialDone());
  const List<Held<TutorialChapterData>>& records = Taught().tutorialChapterData;
  for (int i = 0; i < chapters.Count(); ++i) {
    chapters[i]->mapController = this;
    chapters[i]->object->SetActive(i < records.Count());
    if (i < records.Count()) chapters[i]->Setup(records[i]);
  }
  if (IsHeroTourDue()) LockAllBut({}, "mapButton");
  SetHeight(OpenHeight());  // so that the middle is where it will be
  // Looks for the first chapter that is open but not finished. With 0 to 3 completed and 4
  // available it goes to 4 and stops; if there is none, the scroll stays where it is.
  for (int i = 0; i < chapters.Count() && i < records.Count(); ++i) {
    Log("scroll to: " + std::to_string(i));
    if (!records[i]->isAvailable || records[i]->isCompleted) continue;
    GoTo(i, false);
    break;
  }
  SetHeight(rolledUp);
  // CoToggleMap flips this, so it has to be false here for the map to open.
  mapIsOpen = false;
  ToggleMapDisplay();
}

void MapController::GoTo(int chapter, bool isGliding) {
  // A number past the end is ignored, so the caller may pass the one after the last chapter.
  if (chapter >= chapters.Count()) return;
  const Ref<SceneObject> button = chapters[chapter]->Button->object;
  if (isGliding)
    scrollRectVerticalCenterer->CenterOnItemAnimated(button);
  else
    scrollRectVerticalCenterer->CenterOnItemInstant(button);
}

// ---------------------------------------------------------------- the scroll

void MapController::SetHeight(float height) {
  scrollUI->object->SetSize({scrollUI->object->Size().x, height});
}

float MapController::OpenHeight() {
  constexpr float onTablet = 1820, edges = 100;
  // A phone gets the height of its canvas less the edges, so 2000 gives 1900; other devices get a
  // fixed height.
  return UIUtility::GetDeviceType() == UIUtility::DeviceType::Phone ? FindByTag("UICanvas")->Size().y - edges
                                                                    : onTablet;
}

void MapController::ToggleMapDisplay() {
  // Reads the flag and clears it in one step; calls during the movement do nothing until
  // CoToggleMap sets it again.
  if (std::exchange(canToggle, false)) Start(this, CoToggleMap());
}

Co MapController::CoToggleMap() {
  constexpr float seconds = 1.2f;
  mapIsOpen = !mapIsOpen;
  if (mapIsOpen) PlaySound(FMODAudioManager::FMODSoundEvent::TutorialScrollOpen);
  TweenNumber(
      this, [this] { return scrollUI->object->Size().y; }, [this](float height) { SetHeight(height); },
      mapIsOpen ? OpenHeight() : rolledUp, seconds)
      ->SetEase(Ease::InOutSine);
  // Waits for the time and not for the tween, so canToggle comes back even if a resize has stopped
  // the tween.
  co_await Seconds(seconds);
  canToggle = true;
  if (!mapIsOpen || !IsHeroTourDue()) co_return;
  GoTo(MapChapterController::heroChapter, false);
  // The manager has to know the map before the state changes, so that the new state can find it.
  TutorialManager::Instance->mapController = this;
  TutorialManager::Instance->stateMachine->ChangeState(New<HeroState>());
}

// The tour of the collection has led here. That of the first hero begins as soon as the map is open.
bool MapController::IsHeroTourDue() {
  // Depends on the current lesson, so it has to be asked before HeroState takes over.
  const List<Held<TutorialChapterData>>& records = Taught().tutorialChapterData;
  constexpr int hero = MapChapterController::heroChapter;
  return CurrentLesson<CollectionState>() && hero < records.Count() && !records[hero]->isCompleted;
}

// ---------------------------------------------------------------- leaving

void MapController::KeepPosition() { Taught().currentMapPositionY = scrollUI->content->LocalPosition().y; }

void MapController::Close() {
  KeepPosition();
  LoadManager::Instance->LoadScene("MainScene", 350);
}
