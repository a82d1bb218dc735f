/*
 * Holds what the album's rows for spells and items share. Both buttons lead to Select, which each
 * kind implements, and ShowPack draws name, progress and the mark of a full pack from counts that
 * the kind passes in.
 */
#include "collection/CollectionOverviewItemController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "reveals/MenuNotificationController.h"
#include "widgets/Completion.h"

DESCRIBE(CollectionOverviewItemController)

void CollectionOverviewItemController::OnCreated() {
  for (const Ref<Button>& button : {showButton, Get<Button>()})  // the sign, and the whole row
    button->onClick.Join(this, [this] { Select(); });
}

void CollectionOverviewItemController::ShowPack(const std::string& packName, int owned, int total) {
  packNameText->SetText(Localization::Get(packName + ".name"));
  ShowCompletion(progressText, progressBar, owned, total);
  full->SetActive(owned == total);
}
