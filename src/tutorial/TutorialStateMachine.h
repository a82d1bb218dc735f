#pragma once
#include "tutorial/TutorialState.h"

class TutorialStateMachine : public Kept {
 public:
  Held<TutorialState> currentState;
  void ChangeState(Held<TutorialState> newState);
};
