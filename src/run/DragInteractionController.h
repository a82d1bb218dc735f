#pragma once
#include "platform/Component.h"
#include "platform/Enum.h"
#include "platform/Fields.h"
#include "platform/Pointer.h"

class Canvas;
class CanvasGroup;
class Card;
class LaneController;

// Turns the player's finger into the board's six moves: the card follows a drag, or a first tap selects it
// and a second one names the target. Every card has one. While a card is held the preview shows where it may
// go (DragPreview.cpp).
class DragInteractionController : public Component, public PointerClickHandler, public DragHandler {
 public:
  ENUM(InteractionMode, drag, tap)
  ENUM(DragType, laneCard, playerSlotCard)

  Ref<SceneObject> rectTransform;
  Ref<CanvasGroup> canvasGroup;
  Ref<Canvas> canvas;
  Vector3 targetPosition;
  bool isDragging = false;
  float dragThreshold = 10;
  Vector3 offset;
  Ref<Card> draggedCard;
  Vector3 originalPosition;
  float rotationAmount = 0.05f, rotationSpeed = 20;
  Vector3 movementDelta, rotationDelta;
  float lerpSpeed = 10, rotationResetSpeed = 2;
  float rotationAmountX = 25, rotationAmountY = 15, rotationAmountZ = 12;
  Ref<Card> card;
  DragType currentDragType = DragType::laneCard;

  Co CoCheckDragTarget(PointerEvent eventData);
  Co CoResetDrag(bool shouldUpdateBoardstate);
  void ToggleSelection(bool isActive);
  Co CoAnimateCardOnTapMove(PointerEvent eventData);
  Ref<SceneObject> CheckOverlap(const List<Ref<SceneObject>>& targets) const;
  static float GetOverlapRatio(Ref<SceneObject> card, Ref<SceneObject> target);
  static Rect GetRectFromCorners(const List<Vector3>& corners);
  Vector3 ScreenToWorld(Vector2 screenPoint) const;
  void FollowRotation();
  void ToggleDragPreview(bool isActive);
  void DisableCardsInLane(Ref<LaneController> lane);

  void OnPointerClick(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  FIELDS(DragInteractionController)

 protected:
  void OnStarted() override;
  void OnUpdate() override;
};
