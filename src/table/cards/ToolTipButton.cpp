/*
 * Tells holding, tapping and dragging apart on a card or an item. A press starts a timer; if the
 * finger stays put for `hoverDelay`, `ShowTooltip` gathers the panels and `PositionTooltips`
 * stacks them near the finger. Lifting it closes them, and only a tap that read nothing opens the
 * detail menu or presses the button beneath. Inside a `ScrollView` drags are passed on to it.
 * `wasRead`, `isDragging` and `dragBlock` carry the outcome from one event to the next.
 */
#include "table/cards/ToolTipButton.h"

#include <algorithm>

#include "app/FMODAudioManager.h"
#include "app/Reveal.h"
#include "gamedata/Names.h"
#include "platform/base/Clock.h"
#include "platform/base/PlainText.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Scenes.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TooltipController.h"
#include "table/items/InventoryItem.h"
#include "table/screens/CardDetailMenuController.h"
#include "table/spells/StickerController.h"

DESCRIBE(ToolTipButton)

namespace {
constexpr float overTheThumb = 120, gap = 20;  // canvas units
constexpr float farAway = 50;                  // a drag that closes open panels
}  // namespace

// ---------------------------------------------------------------- the finger

void ToolTipButton::OnPointerDown(const PointerEvent& event) {
  scrollRect = object->GetInParents<ScrollView>();
  isDragging = isShowingTooltip = wasRead = false;
  isHolding = true;
  initialTouchPosition = touchStartPos = pointerPosition = event.position;
  // A second press during the wait joins the running timer instead of starting another.
  if (!IsRunning(holdTimer)) holdTimer = Start(this, ShowTooltipAfterDelay());
}

Co ToolTipButton::ShowTooltipAfterDelay() {
  for (float elapsed = 0; isHolding; elapsed += Clock::FrameTime()) {
    if (elapsed >= hoverDelay) {
      if (!isDragging) ShowTooltip();
      co_return;
    }
    // Compared with where the press began, not with the last frame, so a slow slide counts as
    // well.
    if ((pointerPosition - initialTouchPosition).Length() > moveThreshold) {
      isDragging = true;
      CancelTooltip();
      co_return;
    }
    co_await NextFrame();
  }
}

void ToolTipButton::OnPointerUp(const PointerEvent& event) {
  CancelTooltip();
  isShowingTooltip = false;
  // `CancelTooltip` leaves `wasRead` alone, so letting go after reading opens nothing.
  if (wasRead) return;
  const bool isTap = !event.isCutOff && !isDragging && !dragBlock;
  // The button must sit on a card itself. A drop area has a `card` too, but only borrows it for
  // reading.
  if (!isTap || !card || !Get<Card>()) return;
  const bool isJustWon = bool(object->GetInParents<Reveal>());  // it has been seen, and flies off
  if (!cardDetailMenu || isJustWon || !HasAncestorNamedMenu(card->object)) return;
  PlaySound(SoundName::CardSelect);
  Create<CardDetailMenuController>(cardDetailMenu)
      ->Display(card->GetCardData(), card->cardUI->currentCardVariant, card->cardData->cardType,
                canShowLegendarySkin);
}

// Who has read about an item hasn't pressed the button that it lies on. Cards keep their taps to themselves.
void ToolTipButton::OnPointerClick(const PointerEvent& event) {
  if (card || wasRead) return;
  // The search starts at the parent, so a button on this same object isn't pressed from here.
  if (const Ref<Button> button = object->Parent()->GetInParents<Button>()) button->OnPointerClick(event);
}

void ToolTipButton::CancelTooltip() {
  // Each handle is emptied as it is stopped, so a further call finds nothing to do. Stopping
  // `popIn` also keeps panels that haven't opened yet from doing so.
  Stop(std::exchange(holdTimer, {}));
  Stop(std::exchange(popIn, {}));
  isHolding = false;
  for (const Ref<TooltipController>& panel : std::exchange(currentlyDisplayedToolTips, {}))
    if (panel) panel->Remove();
}

void ToolTipButton::OnBeginDrag(const PointerEvent& event) {
  pointerPosition = event.position;
  if (!scrollRect) return;
  // From here until the drag ends, lifting the finger is no tap.
  dragBlock = true;
  scrollRect->OnBeginDrag(event);
}

void ToolTipButton::OnDrag(const PointerEvent& event) {
  pointerPosition = event.position;
  if (scrollRect) return scrollRect->OnDrag(event);
  // Small movements while reading are forgiven; only beyond `farAway` from the first touch do the
  // panels close.
  if (currentlyDisplayedToolTips.IsEmpty() || (event.position - touchStartPos).Length() <= farAway) return;
  CancelTooltip();
  isShowingTooltip = false;
  isDragging = true;  // lifted now, it is no tap
}

void ToolTipButton::OnEndDrag(const PointerEvent& event) {
  if (!scrollRect) return;
  dragBlock = false;
  scrollRect->OnEndDrag(event);
}

bool ToolTipButton::HasAncestorNamedMenu(Ref<SceneObject> object) {
  for (Ref<SceneObject> at = object->Parent(); at; at = at->Parent()) {
    // Case doesn't matter: MainMenu and menu_root both count. The object's own name isn't looked
    // at.
    std::string name = at->name;
    std::ranges::transform(name, name.begin(), LowerCase);
    if (name.find("menu") != std::string::npos) return true;
  }
  return false;
}

// ---------------------------------------------------------------- the panels

Ref<TooltipController> ToolTipButton::AddTooltip() {
  isShowingTooltip = wasRead = true;
  const Ref<TooltipController> panel = TooltipController::Take();
  currentlyDisplayedToolTips.Add(panel);
  return panel;
}

void ToolTipButton::ShowTooltip() {
  if (card) {
    // A covered card in a run tells nothing about itself, not even its stickers.
    if (Scenes::Current() == "GameScene" && card->IsCovered()) return;
    const CardClass cardClass = card->cardClass;
    const bool isOnTable = card->currentLane || card->currentPlayerCardSlot;  // there a chest can be won
    const bool isExplained = cardClass == CardClass::spell || cardClass == CardClass::obstacle ||
                             (cardClass == CardClass::chest && isOnTable);
    if (cardClass == CardClass::spell)
      AddTooltip()->DisplaySpellTooltip(card);
    else if (isExplained)
      AddTooltip()->DisplayNeutralTooltip(card);
    if (isExplained && card->cardUI->currentCardVariant != CardUI::CardVariant::normal)
      AddTooltip()->DisplaySpellVariantTooltip(card);
    // Stickers are explained on cards of every class, even where the card itself gets no panel.
    for (const Ref<StickerController>& sticker : card->stickers)
      AddTooltip()->DisplayStickerTooltip(sticker->stickerData);
  }
  if (inventoryItem) AddTooltip()->DisplayItemTooltip(inventoryItem);
  // Comes last because the layout needs the heights of all panels together.
  AlignAllTooltips();
}

void ToolTipButton::AlignAllTooltips() {
  const List<Ref<SceneObject>> panels =
      currentlyDisplayedToolTips.Select([](const Ref<TooltipController>& panel) { return panel->object; });
  if (!panels.IsEmpty()) PositionTooltips(panels, pointerPosition, overTheThumb);
}

// Above the thumb, where it doesn't hide them; below it when there is no room above; always on the screen.
void ToolTipButton::PositionTooltips(const List<Ref<SceneObject>>& panels, Vector2 pointer,
                                     float thumbOffset) {
  const Ref<SceneObject> canvas = panels.First()->Parent();
  const Rect screen = Screen::SafeArea();
  const float highest = std::min(canvas->Size().y / 2, screen.Top());
  const float lowest = std::max(-canvas->Size().y / 2, screen.Bottom());
  // Gaps lie only between panels, so the last one is taken off: 100 and 60 give 100 + 20 + 60 =
  // 180.
  const float height = panels.Sum([](const Ref<SceneObject>& panel) { return panel->Size().y + gap; }) - gap;
  Vector2 finger;
  Pointer::ToLocal(*canvas, pointer, finger);

  const float above = finger.y + thumbOffset + height, below = finger.y - gap;
  const bool isAtTheEdge = finger.y + thumbOffset >= highest;
  // With the finger at 0 and a height of 180, the stack's top is at 300 and its foot at 120. If
  // that is too high, it is pushed down to the upper limit. It goes under the finger only when the
  // thumb's margin alone reaches that limit and there is room below.
  float top = above <= highest ? above : isAtTheEdge && below - height >= lowest ? below : highest;
  for (const Ref<SceneObject>& panel : panels) {
    // Positions are those of centres: with the top at 300, a panel of 100 sits at 250 and the next
    // one begins at 180.
    panel->SetAnchoredPosition({0, top - panel->Size().y / 2});
    top -= panel->Size().y + gap;
  }
  popIn = Start(this, CoDisplay(panels));
}

Co ToolTipButton::CoDisplay(List<Ref<SceneObject>> panels) {
  // The list is a copy, as this routine goes on after the caller's list is gone.
  for (const Ref<SceneObject>& panel : panels) {
    PlaySound(SoundName::TooltipOpen);
    TweenScale(panel, 1, 0.2f)->SetEase(Ease::OutBack);
    // Half the length of the tween, so each panel starts while the one before is still growing.
    co_await Seconds(0.1f);
  }
}
