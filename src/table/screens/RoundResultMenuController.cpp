/*
 * Writes the banner between two decks and opens it; without a player it settles at once, so the
 * run isn't held up.
 */
#include "table/screens/RoundResultMenuController.h"

#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "table/board/BoardController.h"
#include "table/run/RunAccess.h"
#include "table/screens/ModeNames.h"

DESCRIBE(RoundResultMenuController)

void RoundResultMenuController::Display() {
  if (!HasPlayer()) return Settle();
  // The index counts from 0 and is shown as it stands, as the number of decks done: index 1 with a
  // last index of 2 gives "1/3".
  const std::string decks =
      std::to_string(Board().currentDeckIndex) + "/" + std::to_string(LastDeckIndex() + 1);
  resultText->SetText(Localization::Get("resultmenu.headline.win") + "<br>" +
                      Replace(Localization::Get("roundresultmenu.headline"), "#", decks));
  bannerImg->SetSprite(menuAtlas.Find("modeMenuBanner1"));
  modeIcon->SetSprite(menuAtlas.Find("modeIcon_" + ModePictureName(CurrentMode())));
  modeIcon->SetNativeSize();
  continueButton->onClick.Join(this, [this] { Continue(); });
  Open("RoundResultMenu");
}

void RoundResultMenuController::Continue() {
  // Locked before closing, so a second tap finds no button.
  continueButton->SetInteractable(false);
  Close();
}
