/*
 * Turns seeded random numbers into rough play: `ActUp` draws how many gestures follow, `ActOnce`
 * draws the points and the gesture, and `Anywhere` leans its points towards cards and buttons.
 * Every gesture is noted in `log` before it is played. What lies on the table decides how many
 * numbers are drawn, so a seed repeats its gestures only on the same game.
 */
#include "support/RestlessPlayer.h"

#include "debug/ObedientPlayer.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Screen.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"

void RestlessPlayer::ActUp() {
  for (int times = random.Next(4); times > 0; --times) ActOnce();
}

void RestlessPlayer::ActOnce() {
  // Both points are found before a finger touches anything, even for gestures that need one or
  // none.
  const Vector2 at = Anywhere(), to = Anywhere();
  const auto note = [&](const char* what) {
    log +=
        std::string("  ") + what + " " + std::to_string(int(at.x)) + " " + std::to_string(int(at.y)) + "\n";
  };
  // Three of eight draws tap and two drag. A finger pressed here is released here too, so none
  // stays down for the next gesture.
  switch (random.Next(8)) {
    case 0:
    case 1:
    case 2:
      note("taps");
      return ObedientPlayer::Tap(at);
    case 3:
    case 4:
      note("drags");
      return ObedientPlayer::Drag(at, to);
    case 5:
      note("taps with two fingers");
      Input::Press(at, 1);
      ObedientPlayer::Tap(to);
      Input::Release(at, 1);
      return ObedientPlayer::Wait(0.1f);
    case 6:
      note("presses back");
      Input::PressBack();
      return ObedientPlayer::Wait(0.2f);
    case 7:
      note("puts the phone away while he drags");
      Input::Press(at);
      ObedientPlayer::Wait(0.05f);
      Input::Move(to);
      ObedientPlayer::Wait(0.05f);
      Loop::Pause();
      Loop::Resume();
      Input::Release(to);
      ObedientPlayer::Wait(0.1f);
  }
}

// Often a card, sometimes a button: those are what fingers want.
Vector2 RestlessPlayer::Anywhere() {
  if (GameController::Instance && random.Next(20) == 0)
    return ObedientPlayer::At((random.Next(2) == 0 ? Hud().pauseButton : Hud().inventoryButton)->object);
  // An empty lane or slot isn't drawn again: it falls through to a point anywhere on the screen.
  if (GameController::Instance && random.Next(2) == 0) {
    const Ref<LaneController> lane = Board().lanes[random.Next(4)];
    const Ref<PlayerCardSlot> slot = Board().playerCardSlots[random.Next(4)];
    const Ref<Card> card = random.Next(2) == 0 ? lane->TopCard() : slot->currentCard;
    if (card) return ObedientPlayer::At(card->object);
  }
  const Vector2 size = Screen::Size();
  // Points count from the middle: a draw of 250 on a width of 800 gives (0.25 - 0.5) * 800 = -200.
  return {(float(random.Next(1000)) / 1000 - 0.5f) * size.x,
          (float(random.Next(1000)) / 1000 - 0.5f) * size.y};
}
