#pragma once
#include "debug/CheatMenu.h"

// A button for each thing that `EditorDebugManager` can do in a run. Where it must be told which card, boss
// or dealer, a second list follows. The menu goes first, so that the table can be seen.
class RunCheatMenu : public CheatMenu {
 public:
  FIELDS(RunCheatMenu, CheatMenu)
  void Display() override;

 private:
  Choice Cheat(std::string caption, std::function<void()> act);
  template <class E>
  List<Choice> OneOf(const std::function<void(E)>& act);
};
