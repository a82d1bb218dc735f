#pragma once
#include <string>

#include "platform/objects/Component.h"

// What the run's menus share: they drop in from above the table, and whoever opened one waits for `isDone`.
// Where nobody looks on, as in tests that play thousands of runs, a menu settles itself inside `Display`.
class RunMenu : public Component {
 public:
  bool isDone = false;
  static bool HasPlayer();                     // somebody is there to choose
  static inline bool isTestThePlayer = false;  // a test presses the buttons, without a picture

 protected:
  void SlideIn(const std::string& name);
  void SlideOut();  // `isDone` follows, then the menu goes
  void Settle();    // at once, unseen
};
