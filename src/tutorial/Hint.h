#pragma once
#include "playerdata/TutorialData.h"
#include "tutorial/TutorialState.h"

// A few words the first time that something happens, outside the lessons: in a run (RunHints.h) or in a menu.
// It ends with its scene, and one that was left early comes again.
class Hint : public TutorialState {
 public:
  using TutorialState::TutorialState;
  bool IsHint() const override { return true; }

 protected:
  void End();  // the bubble and the arrow go, and nothing is heard any more
  static void NeverAgain(bool TutorialData::*shown);
};
