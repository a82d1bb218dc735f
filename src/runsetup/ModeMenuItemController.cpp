/*
 * Fills one row of the mode list with name, description, statistics and a mark for a saved game,
 * and passes a click to the selection menu. A row for classic or standard in the main list stands
 * for a family of modes: its button says select, its statistics sum up the family, and it never
 * shows a saved game. The same mode inside a submenu is an ordinary row with its own scores.
 */
#include "runsetup/ModeMenuItemController.h"

#include <algorithm>

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/Player.h"
#include "runsetup/ModeSelectionMenuController.h"
#include "runsetup/RunSetUp.h"
#include "table/cards/TextUtility.h"
#include "table/screens/ModeNames.h"

DESCRIBE(ModeMenuItemController)

namespace {
using enum GameMode::Mode;
bool IsSame(const GameMode& a, const GameMode& b) { return a.mode == b.mode && a.variant == b.variant; }
}  // namespace

bool ModeMenuItemController::LeadsToSubModes() const {
  return !isSubMenu && (gameMode->mode == classic || gameMode->mode == standard);
}

void ModeMenuItemController::Setup(Held<GameMode> mode, bool belongsToSubMenu) {
  // Mode and submenu flag are set first, because `LeadsToSubModes` and `HighscoreText` below
  // depend on them.
  gameMode = std::move(mode);
  isSubMenu = belongsToSubMenu;
  modeNameText->SetText(NameOfMode(gameMode->mode));
  modeDescText->SetText(Localization::Get(NameOf(gameMode->mode) + ".desc"));
  highscoreText->SetText(HighscoreText());
  if (LeadsToSubModes()) playButtonText->SetText(Localization::Get("button.select"));
  playButton->onClick.Join(this, [this] { Select(); });
  ShowBoard(gameMode->mode);
  UpdateSaveGameIcon();
}

void ModeMenuItemController::Select() { modeSelectionMenuController->Play(gameMode); }

std::string ModeMenuItemController::HighscoreText() const {
  const auto& tracked = Records().gameModeTrackingData;
  const Highscores& highscores = *Player().highscores;
  if (LeadsToSubModes()) {  // all that begins with its name belongs to it
    return RunSetUp::GamesText(tracked.Sum([&](const Held<GameModeTrackingData>& games) {
      // The family is found by name: the row for `classic` also counts `classicDelve`, as that
      // name contains it. Variants other than normal are left out.
      const bool isOfFamily = games->gameMode->variant == GameMode::ModeVariant::normal &&
                              NameOf(games->gameMode->mode).find(NameOf(gameMode->mode)) != std::string::npos;
      return isOfFamily ? games->gamesPlayedAmount : 0;
    }));
  }
  // Empty when this mode and variant has no tracking entry yet, which counts as 0 games.
  const Held<GameModeTrackingData> own = tracked.Find(
      [&](const Held<GameModeTrackingData>& games) { return IsSame(*games->gameMode, *gameMode); });
  const std::string games = RunSetUp::GamesText(own ? own->gamesPlayedAmount : 0);

  int best = 0;
  switch (gameMode->mode) {
    case ascension:
      // The row shows the furthest any hero has come: heroes at levels 1, 4 and 2 give 4.
      for (const Held<AscensionHighscore>& hero : highscores.ascensionHighscores)
        best = std::max(best, hero->current);
      if (!own && best <= 1) return games;  // a hero who has only been looked at has a record, too
      return games + RunSetUp::BestText(" " + std::to_string(best));
    case classicDelve:
    case standardDelve:
      for (const Held<DeleveHighscore>& hero : highscores.delveHighscores)
        if (hero->mode == gameMode->mode) best = std::max(best, hero->best);
      return games + RunSetUp::BestText(TextUtility::GetIconForText(TextUtility::TextIcon::depth) +
                                        std::to_string(best));
    default:
      // Mode and variant must both match, so a variant's scores don't appear in the row of the
      // normal mode.
      return games +
             RunSetUp::BestScoreText(highscores.highscoreList.Where(
                 [&](const Held<HighscoreData>& score) { return IsSame(*score->gameMode, *gameMode); }));
  }
}

void ModeMenuItemController::UpdateSaveGameIcon() {
  saveGameIcon->SetActive(false);
  if (!LeadsToSubModes()) CheckSaveGame();
}

void ModeMenuItemController::CheckSaveGame() {
  // The icon needs both: a saved game for this mode, and one that is still compatible.
  if (Player().HasSaveGameForMode(gameMode) && Player().IsSaveGameCompatible(gameMode))
    saveGameIcon->SetActive(true);
}
