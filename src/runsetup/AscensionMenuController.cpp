/*
 * Builds the list of ascension levels for the hero of the current game state, then opens the menu.
 * That hero's record sorts the rows: levels up to `current` are open, later ones locked, and the
 * row that starts the run follows the reached level.
 */
#include "runsetup/AscensionMenuController.h"

#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "runsetup/AscensionMenuItemController.h"
#include "widgets/ScrollRectVerticalCenterer.h"

DESCRIBE(AscensionMenuController)

void AscensionMenuController::Display() {
  Setup();
  Open("AscensionMenu");
}

void AscensionMenuController::Setup() {
  const PersistentDataManager& player = Player();
  const Held<AscensionHighscore> record =
      player.highscores->GetAscensionHighscoreForHero(player.gameState->heroData->heroName);
  constexpr int levels = 10;
  Ref<SceneObject> playItem;
  for (int level = 1; level <= levels; ++level) {
    // With `current` at 3, rows 1 to 3 are open, the play row comes next, and 4 to 10 are locked.
    if (level > record->current) {
      Create<AscensionMenuItemLockedController>(AscensionMenuItemLockedPrefab, scrollUI->content)
          ->Setup(level, record);
      continue;
    }
    Create<AscensionMenuItemController>(AscensionMenuItemPrefab, scrollUI->content)->Setup(level, record);
    if (level < record->current) continue;
    const Ref<AscensionMenuPlayItemController> play =
        Create<AscensionMenuPlayItemController>(AscensionMenuPlayItemPrefab, scrollUI->content);
    play->Setup(record);
    playItem = play->object;
  }
  // Centering comes last, when all rows are in the list.
  scrollRectVerticalCenterer->CenterOnItemInstant(playItem);
}
