/*
 * Runs one pooled text through its whole show: reset, pop in, hold, drift up while fading, back to
 * the pool. `GetFloaterIcon` gives the inline icons that such a text can contain.
 */
#include "table/cards/Floater.h"

#include <stdexcept>

#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Text.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"

DESCRIBE(Floater)

std::string Floater::GetFloaterIcon(FloaterIconType type) {
  switch (type) {
    case FloaterIconType::damage:
      return R"(<sprite="floater_icons" index=1 tint=1>)";
    case FloaterIconType::heal:
      return R"(<sprite="floater_icons" index=0 tint=1>)";
    case FloaterIconType::gold:
      return R"(<sprite="floater_icons" index=2 tint=1>)";
    case FloaterIconType::cardAction:
      return R"(<sprite="floater_icons" index=3 tint=1>)";
  }
  throw std::out_of_range("type");
}

Co Floater::CoDisplay(std::string text, Vector3 position, Color color) {
  // Tweens left on the object would pull against the new ones.
  StopTweens(object);
  // The last show faded text and background to nothing, so both get their alpha back.
  floaterText->SetColor(color.WithAlpha(1));
  floaterText->SetText(std::move(text));
  bg->SetAlpha(0.5f);

  object->SetParent(Hud().floaterAnchor);
  object->SetLocalScale(0);
  object->SetPosition(position);
  object->SetLocalScale(0.1f);
  TweenScale(object, 1, 0.4f)->SetEase(Ease::OutBack);
  // Starts 75 below the wanted place and rises into it.
  object->SetLocalY(object->LocalPosition().y - 75);
  TweenLocalMoveBy(object, {0, 75}, 0.5f)->SetEase(Ease::OutBack);
  // Longer than the half second of the rise, so the next move begins from rest.
  co_await Seconds(Chance::Range(0.75f, 0.95f));

  TweenLocalMoveBy(object, {0, 100}, 1.2f)->SetEase(Ease::InSine);
  TweenScale(object, 0.85f, 1)->SetEase(Ease::InOutSine);
  TweenFade(bg, 0, 1.2f)->SetEase(Ease::InOutSine);
  TweenFade(floaterText, 0, 1.2f)->SetEase(Ease::InOutSine);
  co_await Seconds(1.2f);
  Pool::GiveBack(object);
}
