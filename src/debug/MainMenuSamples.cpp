/*
 * Registers samples of the main menu and the menus reached from it: modes, heroes, difficulties,
 * the ascension and saved runs. `LetFroggoEarn` gives the player some progress, `ChooseFroggo`
 * adds a chosen hero, and `LeaveRun` adds a saved run on top, so a sample calls the one that goes
 * as far as its menu needs. They change the player's data and have to run before the menu is
 * displayed.
 */
#include "debug/Sample.h"
#include "heroes/HeroDetailMenuController.h"
#include "heroes/HeroMenuController.h"
#include "mainmenu/MainController.h"
#include "platform/base/Json.h"
#include "platform/touch/Slider.h"
#include "playerdata/DifficultyData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "runsetup/AscensionMenuController.h"
#include "runsetup/DifficultyMenuController.h"
#include "runsetup/HeroSelectionMenuController.h"
#include "runsetup/ModeSelectionMenuController.h"
#include "runsetup/SaveGameMenuController.h"

namespace {

using enum GameMode::Mode;
using HeroName = HeroData::HeroName;

Held<GameMode> Normal(GameMode::Mode mode) { return New<GameMode>(mode, GameMode::ModeVariant::normal); }

// Froggo has come some way: difficulties, a mastered mode, gold, the fourth level of the ascension.
void LetFroggoEarn() {
  Unlocks& unlocks = *Player().unlocks;
  // Adds one entry for a mode with the difficulty reached in it. It doesn't look for an earlier
  // entry, so it is called once for each mode.
  const auto open = [&](GameMode::Mode mode, int difficulty) {
    const Held<DifficultyModeUnlocks> earned = New<DifficultyModeUnlocks>();
    earned->mode = mode;
    earned->difficulty = difficulty;
    unlocks.unlockedModeDifficulties.Add(earned);
  };
  open(standard, 10);
  open(standardDraft, 3);
  open(advanced, 4);
  open(expert, 2);
  unlocks.difficultyModeMastered.Add(New<DifficultyModeMasteredData>());
  unlocks.difficultyModeMastered.Last()->mode = standard;
  unlocks.ProgressionOf(HeroName::Froggo)->currentGoldProgress = 130;
  // Froggo is under way while Imp has finished, so the choice of heroes for the ascension has both
  // cases to show.
  Player().highscores->GetAscensionHighscoreForHero(HeroName::Froggo)->current = 4;
  Player().highscores->GetAscensionHighscoreForHero(HeroName::Imp)->completed = true;
}

void ChooseFroggo() {
  LetFroggoEarn();
  Player().gameState->CreateHeroData(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Froggo));
}

void LeaveRun() {
  ChooseFroggo();
  // Works on a copy, so mode and difficulty change in the saved run and not in the player's
  // current state. The hero is chosen first, because the copy has to contain him.
  const Held<GameState> run = Clone(Player().gameState);
  run->gameMode = Normal(expert);
  run->difficulty = 7;
  Player().CreateSaveWithActiveGame(run);
}

// The scene is the main menu itself, so nothing is left to do.
const Sample mainMenu("MainMenu", "MainScene", [] {});
// Just switches the button on; no run is saved for it.
const Sample leftRun("MainMenu.savedRun", "MainScene",
                     [] { MainController::Instance->savedGameButton->SetActive(true); });
const Sample newcomer("MainMenu.newcomer", "MainScene", [] {  // between two lessons
  Records().hasShownTutorialIntroduction = false;
  TutorialData& taught = *Records().tutorialData;
  taught.merchantTutorialDone = taught.collectionTutorialDone = true;
  // The scene is already set up by now, so `Setup` runs once more to take in the records changed
  // above.
  MainController::Instance->Setup();
});
const Sample modes("ModeSelectionMenu", "MainScene",
                   [] { Create<ModeSelectionMenuController>("ModeSelectionMenu")->Display(); });
const Sample subModes("ModeSelectionMenu.standard", "MainScene", [] {
  const Ref<ModeSelectionMenuController> menu = Create<ModeSelectionMenuController>("ModeSelectionMenu");
  menu->Display();
  // The modes have to be on display first, as the sub-modes open from within that menu.
  menu->DisplaySubModes(Normal(standard));
});
const Sample heroChoice("HeroSelectionMenu", "MainScene", [] {
  // Called without `LetFroggoEarn`, so it shows the heroes as a player without that progress sees
  // them.
  Create<HeroSelectionMenuController>("HeroSelectionMenu")->Display(Normal(expert));
});
const Sample heroChoiceAscension("HeroSelectionMenu.ascension", "MainScene", [] {
  LetFroggoEarn();
  Create<HeroSelectionMenuController>("HeroSelectionMenu")->Display(Normal(ascension));
});
const Sample difficulty("DifficultyMenu", "MainScene", [] {
  ChooseFroggo();
  Create<DifficultyMenuController>("DifficultyMenu")->Display(Normal(expert));
});
const Sample lockedDifficulty("DifficultyMenu.locked", "MainScene", [] {
  ChooseFroggo();
  const Ref<DifficultyMenuController> menu = Create<DifficultyMenuController>("DifficultyMenu");
  menu->Display(Normal(expert));
  // `LetFroggoEarn` opens expert up to 2, so 8 lies well within the locked part. The handler is
  // then called by hand, so that the menu follows the new value.
  menu->slider->SetValue(8);
  menu->OnSliderScrolled();
});
const Sample levels("AscensionMenu", "MainScene", [] {
  ChooseFroggo();
  Create<AscensionMenuController>("AscensionMenu")->Display();
});
const Sample savedRun("SaveGameMenu", "MainScene", [] {
  LeaveRun();
  Create<SaveGameMenuController>("SaveGameMenu")->Display(Normal(expert), false);
});
// Differs from the sample above only in the last argument, with the same saved run behind it.
const Sample quickLoad("SaveGameMenu.quickload", "MainScene", [] {
  LeaveRun();
  Create<SaveGameMenuController>("SaveGameMenu")->Display(Normal(expert), true);
});
const Sample heroes("HeroMenu", "MainScene", [] {
  LetFroggoEarn();
  Create<HeroMenuController>("HeroMenu")->Display();
});
const Sample hero("HeroDetailMenu", "MainScene", [] {
  LetFroggoEarn();
  // Data and progress are passed separately and have to belong to the same hero; the gold earned
  // above is in the progress.
  Create<HeroDetailMenuController>("HeroDetailMenu")
      ->Display(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Froggo),
                Player().unlocks->ProgressionOf(HeroName::Froggo));
});

}  // namespace
