#pragma once

// Whether the player is being taught just now, and whether he knows everything. `TutorialManager` keeps it up
// to date; the rules, the records and the menus ask.
struct Teaching {
  static inline bool isTutorial = false;  // a lesson or a tour runs
  static inline bool hasLessons = true;   // tests and samples are of players who know everything
};

inline bool IsTutorial() { return Teaching::isTutorial; }
bool IsTutorialDone();  // so it is as long as there are no lessons
