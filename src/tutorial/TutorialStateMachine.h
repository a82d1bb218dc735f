#pragma once
#include "tutorial/TutorialState.h"

// Holds the one lesson, tour or hint that is current. One that has ended stays so until the next is entered.
class TutorialStateMachine : public Kept {
 public:
  Held<TutorialState> currentState;
  void ChangeState(Held<TutorialState> newState);
  Held<TutorialState> GetGameState() const { return currentState; }  // spare
  void Exit();
};
