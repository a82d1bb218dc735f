#pragma once
#include "app/Menu.h"

// What the run's menus share: they drop in from above the table, and whoever opened one waits for `isDone`.
// Where nobody looks on, as in tests that play thousands of runs, a menu settles itself inside `Display`.
class RunMenu : public Menu {
 public:
  static bool HasPlayer();                     // somebody is there to choose
  static inline bool isTestThePlayer = false;  // a test presses the buttons, without a picture

 protected:
  void Settle();  // at once, unseen
};
