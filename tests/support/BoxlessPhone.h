#pragma once

// While one lives, somebody sees the game, but the phone can't show him a box of its own: whatever it would ask
// is answered with its last button. For questions that nobody may take for agreed.
struct BoxlessPhone {
  BoxlessPhone();
  ~BoxlessPhone();

 private:
  bool hasDisplay;
};
