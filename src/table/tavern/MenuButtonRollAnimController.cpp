/*
 * Rolls a menu button open and shut: a mask grows or shrinks while the roll moves sideways and
 * changes its thickness. HideButton and ShowButton set the two end states at once, the coroutines
 * start tweens towards them and are done a frame later.
 */
#include "table/tavern/MenuButtonRollAnimController.h"

#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"

DESCRIBE(MenuButtonRollAnimController)

namespace {
constexpr float width = 260, way = 240;
}

void MenuButtonRollAnimController::ShowRoll(const char* thickness) {
  rollImage->object->SetActive(true);
  rollImage->SetSprite(menuAtlas.Find(std::string("mainButtonRoll") + thickness));
}

void MenuButtonRollAnimController::HideButton() {
  ShowRoll("Large");
  rollImage->object->SetAnchoredPosition({});
  maskImg->object->SetSize({0, maskImg->object->Size().y});
}

void MenuButtonRollAnimController::ShowButton() {
  rollImage->object->SetActive(false);
  maskImg->object->SetSize({width, maskImg->object->Size().y});
}

Co MenuButtonRollAnimController::CoShowButton() {
  ShowRoll("Large");
  // The tweens' callbacks run long after this coroutine has ended, so they hold a reference of
  // their own.
  const Ref<MenuButtonRollAnimController> self = this;
  TweenSize(maskImg->object, {width, maskImg->object->Size().y}, animLengthShow)
      ->OnStep([self](float part) {
        // At 0.5 the roll is medium, at 0.7 small, and from 0.8 on it is hidden while the mask
        // goes on opening.
        if (part >= 0.8f)
          self->rollImage->object->SetActive(false);
        else if (part >= 0.33f)
          self->ShowRoll(part >= 0.66f ? "Small" : "Medium");
      })
      ->OnDone([self] { self->rollImage->object->SetActive(false); });
  TweenAnchoredX(rollImage->object, isRightSide ? -way : way, animLengthShow);
  co_await NextFrame();
}

Co MenuButtonRollAnimController::CoHideButton() {
  ShowRoll("Small");
  const Ref<MenuButtonRollAnimController> self = this;
  TweenSize(maskImg->object, {0, maskImg->object->Size().y}, animLengthHide)->OnStep([self](float part) {
    // Up to 0.33 the small roll set above stays.
    if (part >= 0.33f) self->ShowRoll(part >= 0.66f ? "Large" : "Medium");
  });
  TweenAnchoredX(rollImage->object, 0, animLengthHide);
  co_await NextFrame();
}
