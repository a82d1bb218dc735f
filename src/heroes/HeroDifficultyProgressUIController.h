#pragma once
#include "playerdata/DifficultyData.h"
#include "table/screens/ModeBoard.h"

class Text;

// How many difficulties of one mode a hero has won.
class HeroDifficultyProgressUIController : public ModeBoard {
 public:
  Ref<Text> modeNameText, progressBarText;
  Ref<SceneObject> progressBar, progressBarBg;

  void Setup(Held<DifficultyModeUnlocks> modeDifficultyData);
  void UpdateProgressBar(int progress, int total);
  FIELDS(HeroDifficultyProgressUIController)
};
