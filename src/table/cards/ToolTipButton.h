#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "platform/touch/Pointer.h"

class Card;
class InventoryItem;
class ScrollView;
class TooltipController;

// Explains the card or item it lies on while a finger rests there. A short tap on a card in a menu shows the
// card enlarged; a drag in a list goes on to the list.
class ToolTipButton : public Component,
                      public PointerDownHandler,
                      public PointerUpHandler,
                      public PointerClickHandler,
                      public DragHandler {
 public:
  FIELDS(ToolTipButton)
  FIELD(Ref<Card>, card);
  FIELD(Ref<InventoryItem>, inventoryItem);
  List<Ref<TooltipController>> currentlyDisplayedToolTips;  // from top to bottom
  Routine holdTimer;
  bool isHolding = false;
  FIELD(float, hoverDelay) = 0.3f;
  Vector2 initialTouchPosition;
  FIELD(float, moveThreshold) = 10;
  bool isDragging = false, dragBlock = false;
  bool isShowingTooltip = false;  // spare
  Ref<ScrollView> scrollRect;
  FIELD(Template, cardDetailMenu);
  FIELD(bool, canShowLegendarySkin) = false;
  Vector2 touchStartPos;

  void CancelTooltip();
  bool WasRead() const { return wasRead; }  // the last press: then it was no tap

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 protected:
  void OnDisabled() override { CancelTooltip(); }

 private:
  Co ShowTooltipAfterDelay();
  void ShowTooltip();
  Ref<TooltipController> AddTooltip();
  void AlignAllTooltips();
  void PositionTooltips(const List<Ref<SceneObject>>& panels, Vector2 pointer, float thumbOffset);
  Co CoDisplay(List<Ref<SceneObject>> panels);
  static bool HasAncestorNamedMenu(Ref<SceneObject> object);

  Vector2 pointerPosition;  // where the finger is
  bool wasRead = false;     // the finger rested here until it was told, wherever it went then
  Routine popIn;
};
