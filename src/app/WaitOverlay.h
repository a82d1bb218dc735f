#pragma once

// Dims the screen and keeps the player's fingers off while the game waits for a server, an advertisement or a
// payment: as long as one of these exists, in a routine's own variables. However the routine ends, it goes.
//
//   Co ShopItem::CoBuy() {
//     const WaitOverlay overlay;
//     co_await request;
//   }
class WaitOverlay {
 public:
  WaitOverlay();
  ~WaitOverlay();
  WaitOverlay(const WaitOverlay&) = delete;
  WaitOverlay& operator=(const WaitOverlay&) = delete;
  static bool IsUp();  // the back key does nothing then, and nothing closes by itself

 private:
  static inline int count = 0;
};
