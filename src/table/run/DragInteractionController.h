#pragma once
#include "platform/base/Enum.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"
#include "playerdata/InteractionMode.h"
#include "table/board/CardActionStatus.h"
#include "table/board/DropTarget.h"

class Canvas;
class CanvasGroup;
class Card;
class LaneController;

// Turns the player's finger into the board's six moves: the card follows a drag, or a first tap selects it
// and a second one names the target. Every card has one. While a card is held the preview shows where it may
// go (DragPreview.cpp). Whether a move is allowed is for the board to say: a refused card glides back.
class DragInteractionController : public Component, public PointerClickHandler, public DragHandler {
 public:
  FIELDS(DragInteractionController)
  using InteractionMode = ::InteractionMode;
  ENUM(DragType, laneCard, playerSlotCard)

  Ref<SceneObject> rectTransform;  // spare
  Ref<CanvasGroup> canvasGroup;
  Ref<Canvas> canvas;
  Vector3 targetPosition;
  bool isDragging = false;
  FIELD(float, dragThreshold) = 10;
  Vector3 offset;
  Ref<Card> draggedCard;
  Vector3 originalPosition;
  float rotationAmount = 0.05f, rotationResetSpeed = 2;  // spare
  Vector3 movementDelta, rotationDelta;                  // spare
  FIELD(float, rotationSpeed = 20, lerpSpeed = 10);
  FIELD(float, rotationAmountX = 25, rotationAmountY = 15, rotationAmountZ = 12);
  Ref<Card> card;
  DragType currentDragType = DragType::laneCard;  // spare

  Co CoCheckDragTarget(PointerEvent eventData);
  Co CoResetDrag(bool shouldUpdateBoardstate);
  void ToggleSelection(bool isActive);
  Co CoAnimateCardOnTapMove(PointerEvent eventData);
  Ref<SceneObject> CheckOverlap(const List<Ref<SceneObject>>& targets) const;
  static float GetOverlapRatio(Ref<SceneObject> card, Ref<SceneObject> target);
  static Rect GetRectFromCorners(const List<Vector3>& corners);
  Vector3 ScreenToWorld(Vector2 screenPoint) const;
  void FollowRotation();

  // ---- DragPreview.cpp
  void ToggleDragPreview(bool isActive);
  void DisableCardsInLane(Ref<LaneController> lane);

  void OnPointerClick(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;

 private:
  enum class Hold : uint8_t { None, ByFinger, BySelection };

  bool MayBePickedUp() const;
  void PickUp(const PointerEvent& event, Hold how);
  void LetGo();
  Ref<SceneObject> Home() const;
  void GiveBack();

  DropTarget TargetUnder(const PointerEvent& event) const;
  DropTarget TargetByOverlap() const;
  Co CoMoveTo(DropTarget target, PointerEvent event);
  Co CoAskWhenDeadly();
  Co CoWatchMove();
  void HearAnswer(const CardActionStatus& status);

  void PreviewFromLane();
  void PreviewFromBackpack();
  void PreviewFromHand();
  void PreviewSpell();

  Hold hold = Hold::None;
  int finger = -1;  // that drags it; none after it was let go
  bool heroWillDie = false;
  bool mayGoOn = false;     // the hero survives the move, or the player wants it all the same
  Routine move;             // the board's
  bool isAnswered = false;  // the board has said what became of it, or the card is on its way back
};
