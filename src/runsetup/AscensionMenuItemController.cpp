/*
 * Fills the three kinds of rows in the ascension list from a level number and the hero's record.
 * Open and locked rows share the same title, but only open ones describe the level, and the play
 * row shows the attempts and starts the run.
 */
#include "runsetup/AscensionMenuItemController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "runsetup/RunSetUp.h"

DESCRIBE(AscensionMenuItemController)
DESCRIBE(AscensionMenuItemLockedController)
DESCRIBE(AscensionMenuPlayItemController)

namespace {
std::string NameOfLevel(int level) {
  return Localization::Get("ascension.name") + " " + std::to_string(level);
}
}  // namespace

void AscensionMenuItemController::Setup(int level, Held<AscensionHighscore> record) {
  ascensionText->SetText(NameOfLevel(level));
  ascensionDescText->SetText(Localization::Get("ascension" + std::to_string(level) + ".desc"));
  // The level just reached has no checkmark until the whole ascension is completed: with `current`
  // at 3, only 1 and 2 have one.
  checkmarkIcon->SetActive(level < record->current || record->completed);
}

void AscensionMenuItemLockedController::Setup(int level, Held<AscensionHighscore>) {
  ascensionText->SetText(NameOfLevel(level));
}

void AscensionMenuPlayItemController::Setup(Held<AscensionHighscore> record) {
  // The parameter is moved from here, so the lines below read the member.
  ascensionHighscore = std::move(record);
  statsText->SetText(ascensionHighscore->completed ? Localization::Get("ascension.completed")
                                                   : Localization::Get("ascension.attempts") + ": " +
                                                         std::to_string(ascensionHighscore->gamesPlayed));
  playButton->onClick.Join(this, [] { RunSetUp::LoadRun(); });
}
