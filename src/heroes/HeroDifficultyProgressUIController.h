#pragma once
#include "playerdata/DifficultyData.h"
#include "table/screens/ModeBoard.h"

class Text;

// How many difficulties of one mode a hero has won.
class HeroDifficultyProgressUIController : public ModeBoard {
 public:
  FIELDS(HeroDifficultyProgressUIController, ModeBoard)
  FIELD(Ref<Text>, modeNameText, progressBarText);
  FIELD(Ref<SceneObject>, progressBar, progressBarBg);

  void Setup(Held<DifficultyModeUnlocks> modeDifficultyData);
  void UpdateProgressBar(int progress, int total);
};
