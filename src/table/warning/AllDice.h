#pragma once
#include "gamedata/SeededRandom.h"
#include "platform/base/List.h"

// The dice of a move that is tried out. It is played again and again until every die has shown each of its
// sides: so the death warning tells what is certain from bad luck. Where there are too many dice for that
// (it is asked under the player's finger), they fall a few times as they like.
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
    double chance = isSample ? 1.0 / sample : 1;
    for (int i = 0; i < thrown; ++i) chance /= dice[i].sides;
    return chance;
  }
  // The next play falls out differently; false when all has been seen, or enough.
  bool Turn() {
    if (isSample) return ++plays < sample;
    isSample = Chance() < leastChance;
    thrown = 0;
    if (isSample) return true;
    while (!dice.IsEmpty() && dice.Last().side + 1 == dice.Last().sides) dice.TakeLast();
    if (!dice.IsEmpty()) ++dice.Last().side;
    return !dice.IsEmpty();
  }
  bool IsSample() const { return isSample; }

 private:
  static constexpr double leastChance = 1.0 / 200;  // no more plays than that are as likely
  static constexpr int sample = 30;
  struct Die {
    int side = 0, sides = 1;
  };
  List<Die> dice;  // in the order in which they are thrown
  int thrown = 0, plays = 0;
  bool isSample = false;
  SubtractiveGenerator luck{1};  // not the game's; and the same move gets the same answer
};
