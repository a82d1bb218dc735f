/*
 * Puts the shared overlays on screen and takes them away, keeping hold of them in the manager.
 * There is one bubble and one hand at a time, so a new one replaces the old, while arrows add up
 * until all are removed together. Bubble and arrows come from the current scene's pool and go back
 * there; the hand is created and destroyed each time.
 */
#include "app/FMODAudioManager.h"
#include "platform/scenes/Pool.h"
#include "platform/scenes/Scenes.h"
#include "table/board/BoardController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "tutorial/TutorialArrowController.h"
#include "tutorial/TutorialHandController.h"
#include "tutorial/TutorialManager.h"

// The bubble, the arrows and the hand that all lessons, tours and hints share.

namespace {
Pool& ScenePool() { return Pool::Named(Scenes::Current() == "GameScene" ? "Game" : "Main"); }
}  // namespace

Ref<TutorialBubbleMenuController> TutorialManager::DisplayTutorialBubble(BubblePosition bubblePosition,
                                                                         std::string text,
                                                                         bool buttonDisabled) {
  RemoveTutorialBubble();  // one speaks at a time
  currentTutorialBubble = ScenePool().Take<TutorialBubbleMenuController>("TutorialBubbleMenu");
  currentTutorialBubble->DisplayText(bubblePosition, std::move(text), buttonDisabled);
  // The bubble has just joined the canvas, in front of what was there; later siblings are drawn on
  // top.
  if (tutorialHand) tutorialHand->object->SetAsLastSibling();  // its way leads across the bubble
  return currentTutorialBubble;
}

void TutorialManager::RemoveTutorialBubble() {
  // The bubble runs its own removal and shrinks for 0.3 seconds, but the manager lets go of it at
  // once. A new bubble can thus open while the old one is still closing.
  if (currentTutorialBubble) Start(currentTutorialBubble, currentTutorialBubble->CoRemove());
  currentTutorialBubble = nullptr;
}

void TutorialManager::DisplayTutorialArrow(Vector3 position) {
  PlaySound(SoundName::TutorialArrowAppear);
  const Ref<TutorialArrowController> arrow = ScenePool().Take<TutorialArrowController>("TutorialArrow");
  arrow->object->SetParent(FindByTag("UICanvas"), false);
  arrow->object->SetPosition(position);
  arrow->object->SetLocalScale(1);
  arrow->Point();
  tutorialArrows.Add(arrow);
}

void TutorialManager::DisplayTutorialArrowWithOffset(Vector3 worldPosition, Vector2 offset) {
  const Ref<SceneObject> canvas = FindByTag("UICanvas");
  // The offset is added in the canvas's own space, so it scales with the canvas: if that is scaled
  // by 2, an offset of 10 moves the arrow by 20 in the world.
  const Vector3 place = canvas->WorldToLocal(worldPosition) + Vector3(offset);
  DisplayTutorialArrow(canvas->LocalToWorld(place));
}

void TutorialManager::RemoveAllTutorialArrows() {
  // The list is emptied before the loop. Entries whose arrow went with its scene are skipped.
  for (const Ref<TutorialArrowController>& arrow : std::exchange(tutorialArrows, {})) {
    if (!arrow) continue;
    // Must come before the return to the pool, so the next user gets an arrow that stands still
    // with its picture in place.
    arrow->StopPoint();
    Pool::GiveBack(arrow->object);
  }
}

void TutorialManager::DisplayTutorialHand(Vector3 fromPostion, Vector3 toPosition) {
  RemoveTutorialHand();
  tutorialHand = Create<TutorialHandController>("TutorialHand");
  Start(tutorialHand, tutorialHand->CoStartHandDrag(fromPostion, toPosition));
}

void TutorialManager::RemoveTutorialHand() {
  if (tutorialHand) Destroy(tutorialHand->object);
  tutorialHand = nullptr;
}

void TutorialManager::RemoveOverlays() {
  RemoveAllTutorialArrows();
  RemoveTutorialHand();
  RemoveTutorialBubble();
}

void TutorialManager::ClearUI() {
  // Outside a run there is no game or board to lock, so only the overlays go. Nothing here allows
  // moves again; that is left to whoever goes on from here.
  if (Scenes::Current() == "GameScene" && GameController::Instance) {
    Game().canPlay = false;
    Board().ToggleLaneDragAreas(false);
    Board().TogglePlayerSlotAreas(false);
  }
  RemoveOverlays();
}
