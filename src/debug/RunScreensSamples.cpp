#include "debug/Sample.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "runscreens/UIController.h"

namespace {

using enum GameMode::Mode;

const Sample resultMenu("ResultMenu", {.mode = expert, .difficulty = 3}, [] {
  Game().gold = 143;
  Hud().DisplayResultMenu(true);
});

}  // namespace
