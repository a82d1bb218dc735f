/*
 * Shows a hero's progress in one mode as a number and a bar. Setup works out the difficulties won
 * from the highest open one and hands them to UpdateProgressBar.
 */
#include "heroes/HeroDifficultyProgressUIController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/BallancingData.h"
#include "playerdata/Player.h"
#include "table/screens/ModeNames.h"
#include "widgets/Completion.h"

DESCRIBE(HeroDifficultyProgressUIController)

// What counts is what was won: the highest open difficulty lies one above that, unless the last one is
// mastered.
void HeroDifficultyProgressUIController::Setup(Held<DifficultyModeUnlocks> highest) {
  modeNameText->SetText(Localization::Get("heromenu.gamemode") + ":<br>" + NameOfMode(highest->mode));
  ShowBoard(highest->mode);
  constexpr int last = BallancingData::maxDifficulty;
  const bool isMastered =
      Player().unlocks->difficultyModeMastered.Any([&](const Held<DifficultyModeMasteredData>& one) {
        return one->mode == highest->mode && one->heroName == highest->heroName;
      });
  // If the last difficulty were 10, an open 4 would show 3/10. An open 10 would show 9/10 until
  // this hero has mastered this mode, and 10/10 after that.
  UpdateProgressBar(highest->difficulty == last && isMastered ? last : highest->difficulty - 1, last);
}

void HeroDifficultyProgressUIController::UpdateProgressBar(int progress, int total) {
  progressBarText->SetText(std::to_string(progress) + "/" + std::to_string(total));
  progressBar->SetSize(BarSize(progressBar, float(progress) / float(total)));
}
