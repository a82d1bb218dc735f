#pragma once
#include "platform/base/List.h"
#include "platform/objects/Routine.h"

// Dims the screen and keeps the player's fingers off while the game waits for an advertisement or a payment:
// as long as one of these exists, in a routine's own variables. However the routine ends, it goes.
//
//   Co ShopItem::CoBuy() {
//     const WaitOverlay overlay;
//     co_await payment;
//   }
//
// A server may be silent for long, and nobody is locked in for that: a wait for one has a cross. Menus that
// can show that they load need no overlay at all.
//
//   co_await WaitOverlay::CoWaitWithCross(CoAskServer());
class WaitOverlay {
 public:
  WaitOverlay() : WaitOverlay(false) {}
  ~WaitOverlay();
  WaitOverlay(const WaitOverlay&) = delete;
  WaitOverlay& operator=(const WaitOverlay&) = delete;
  static bool IsUp();   // nothing closes by itself then
  static bool Leave();  // what its cross does; false when it has none

  static Co CoWaitWithCross(Co step);  // its cross ends the step
  static Co CoWaitWithCross(std::function<bool()> isOver);

 private:
  explicit WaitOverlay(bool hasCross);
  static bool HasCross();
  static inline List<WaitOverlay*> all;
  const bool hasCross;
  bool isLeft = false;
};
