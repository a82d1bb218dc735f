#pragma once
#include "board/SeededRandom.h"
#include "platform/base/List.h"

// The dice of a move that is tried out. It is played again and again until every die has shown each of its
// sides: so the death warning tells what is certain from bad luck. Of too many dice it sees a sample. The
// game's own chance isn't touched.
class AllDice {
 public:
  int Throw(int sides) {  // from 0
    if (isSample) return luck.Next(sides);
    if (thrown == dice.Count()) dice.Add({0, sides});
    return dice[thrown++].side;
  }
  template <class T>
  T Pick(const List<T>& any) {
    return any.IsEmpty() ? T() : any[Throw(any.Count())];
  }
  template <class T>
  T Take(List<T>& any) {  // out of the list
    return any.IsEmpty() ? T() : any.TakeAt(Throw(any.Count()));
  }

  double Chance() const {  // that they fall as in this play
    double chance = 1;
    for (int i = 0; i < thrown; ++i) chance /= dice[i].sides;
    return chance;
  }
  // The next play falls out differently; false when all has been seen.
  bool Turn() {
    thrown = 0;
    while (!dice.IsEmpty() && dice.Last().side + 1 == dice.Last().sides) dice.TakeLast();
    if (!dice.IsEmpty()) ++dice.Last().side;
    return !dice.IsEmpty();
  }
  void BeginSample() { isSample = true; }  // from now on they fall as they like

 private:
  struct Die {
    int side = 0, sides = 1;
  };
  List<Die> dice;  // in the order in which they are thrown
  int thrown = 0;
  bool isSample = false;
  SubtractiveGenerator luck{1};  // the same answer to the same question
};
