#pragma once
#include <functional>
#include <map>
#include <string>

#include "gamedata/SeededRandom.h"
#include "platform/base/List.h"
#include "platform/base/Ref.h"

class Button;

// A player who wants to have seen everything: of what answers a finger he presses what he has pressed least.
// He sees only what lies on top, looks through lists, and plays no cards.
class CuriousPlayer {
 public:
  explicit CuriousPlayer(int seed) : random(seed) {}
  bool PressSomething();               // false when nothing on the screen answers
  void Want(const std::string& name);  // from now on he presses that first, a few times: "WeeklyMenu/play"
  static List<Ref<Button>> Buttons();  // what answers a finger now
  std::function<void(const Ref<Button>&)> onPress;  // just before
  std::string log;                                  // what he pressed, a line each

 private:
  bool Scroll();
  static std::string NameOf(const Ref<Button>& button);
  std::map<std::string, int> pressed;
  SeededRandom random;
};
