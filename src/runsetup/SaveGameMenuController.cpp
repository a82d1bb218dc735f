/*
 * Asks whether to go on with a saved run and carries out the answer. Display stores the mode and
 * picks the text; Confirm and Abandon both pass through BeginToAnswer first, which makes sure that
 * the saved run still exists. Confirm puts a new game state with the mode in place and loads the
 * run. Abandon deletes the run and begins anew, unless the menu was opened as the quick way back,
 * where it merely slides out and the run stays.
 */
#include "runsetup/SaveGameMenuController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "runsetup/HeroSelectionMenuController.h"
#include "runsetup/ModeMenuItemController.h"
#include "runsetup/ModeSelectionMenuController.h"
#include "runsetup/RunSetUp.h"
#include "services/AnalyticsManager.h"
#include "table/cards/HeroViews.h"
#include "table/screens/ModeNames.h"

DESCRIBE(SaveGameMenuController)

using enum GameMode::Mode;

void SaveGameMenuController::Display(Held<GameMode> mode, bool quickLoad) {
  gameMode = std::move(mode);
  isQuickLoad = quickLoad;
  confirmButton->onClick.Join(this, [this] { Confirm(); });
  abandonButton->onClick.Join(this, [this] { Abandon(); });
  if (isQuickLoad) {
    descText->SetText(Replace(Localization::Get("savegamemenu.quickload"), "#details", Details()));
    abandonButtonText->SetText(Localization::Get("savegamemenu.later"));
  } else if (IsChallenge(gameMode->variant)) {
    descText->SetText(Localization::Get("savegamemenu.challenge"));
  } else if (Depth() > 0) {
    descText->SetText(Localization::Get("savegamemenu.delve"));
  }
  Open("SaveGameMenu");
}

// The saved run is read without a check, so one must exist for the mode; Details has the same
// condition.
int SaveGameMenuController::Depth() const {
  const GameState& run = *Player().GetSaveGameForMode(gameMode)->gameState;
  return Player().highscores->DelveDepth(gameMode->mode, run.heroData->heroName);
}

std::string SaveGameMenuController::Details() const {
  const GameState& run = *Player().GetSaveGameForMode(gameMode)->gameState;
  const HeroData::HeroName hero = run.heroData->heroName;
  const GameMode::Mode mode = gameMode->mode;
  const auto counted = [](const char* term, int number) {
    return ", " + Localization::Get(term) + ": " + std::to_string(number);
  };
  std::string text = NameOfGame(*gameMode);
  // The current ascension score follows the name directly after a colon; the later parts each
  // bring their own comma. Classic modes leave out the hero, since the Knight plays them all.
  if (mode == ascension)
    text += ": " + std::to_string(Player().highscores->GetAscensionHighscoreForHero(hero)->current);
  if (!IsClassic(mode)) text += ", " + NameOfHero(hero);
  if (IsDelve(mode)) text += counted("game.depth", Depth());
  if (HasDifficulties(mode)) text += counted("game.difficulty", run.difficulty);
  return text;
}

// ---------------------------------------------------------------- the answer

// The run may have gone while the player was asked, as when its day ends: then any answer just closes.
bool SaveGameMenuController::BeginToAnswer() {
  if (Player().HasSaveGameForMode(gameMode)) return BeginToClose();
  Close();
  return false;
}

void SaveGameMenuController::Confirm() {
  if (!BeginToAnswer()) return;
  const Held<GameState> game = New<GameState>();
  // The new state carries just the mode; nothing of the saved run is copied into it here.
  game->gameMode = gameMode;
  Player().gameState = game;
  lastOpenedMenu = nullptr;  // nobody needs it any more
  SlideOut();
  RunSetUp::LoadRun();
}

void SaveGameMenuController::Abandon() {
  if (!BeginToAnswer()) return;
  if (!isQuickLoad) {
    // This handle keeps the run's data within reach after the save is deleted: BeginAnew still
    // needs its hero to lower the delve level.
    const Held<ActiveSaveGame> abandoned = Player().GetSaveGameForMode(gameMode);
    const GameState& run = *abandoned->gameState;
    AnalyticsManager::Instance->ReportGameLost(run.heroData->heroName, run.gameMode->mode, run.difficulty);
    Player().DeleteGameSaveForMode(gameMode);
    // Comes after the deletion, so the next step no longer meets the old save, and before
    // lastOpenedMenu is cleared, because the menus opened there need it.
    BeginAnew(*abandoned);
    // The menu behind may be none or one without modes, such as that of the challenges. Closed
    // modes in the list have no ModeMenuItemController and are skipped.
    if (lastOpenedMenu)
      if (const Ref<ModeSelectionMenuController> modes = lastOpenedMenu->Get<ModeSelectionMenuController>())
        for (const Ref<SceneObject>& item : modes->modeMenuItems)
          if (const Ref<ModeMenuItemController> open = item->Get<ModeMenuItemController>())
            open->UpdateSaveGameIcon();
    RecordEvents::OnKeptRunGone.Raise();
    lastOpenedMenu = nullptr;  // the menu that follows brings it back
  }
  SlideOut();
}

void SaveGameMenuController::BeginAnew(const ActiveSaveGame& abandoned) {
  // Stands apart from the choice below, so a mode that is both a delve and classic has its level
  // lowered and then starts its classic run.
  if (IsDelve(gameMode->mode))
    Player().highscores->DecreaseDelveLevelForModeAndHero(gameMode->mode,
                                                          abandoned.gameState->heroData->heroName);
  if (IsClassic(gameMode->mode))
    RunSetUp::BeginClassic(gameMode, lastOpenedMenu);
  else if (IsChallenge(gameMode->variant))
    FailChallenge();
  else
    CreateAfter<HeroSelectionMenuController>(lastOpenedMenu, HeroSelectionMenuPrefab)->Display(gameMode);
}

// The attempt that the run belonged to counts as lost.
void SaveGameMenuController::FailChallenge() {
  // The loss is recorded before saving so that it is part of what is saved, and listeners hear of
  // it last. With no current challenge, saving and telling still happen.
  if (const Held<ChallengeData> kept = ChallengesManager::Current()) kept->EndGame(false);
  Player().Save();
  ChallengesManager::OnChallengeStatusUpdated.Raise();
}
