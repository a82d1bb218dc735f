/*
 * Shows the gold a hero has brought against the gold needed for the last place, and marks each
 * place as open or locked. Setup does it all from the progress record.
 */
#include "heroes/HeroProgressSlotUIController.h"

#include <algorithm>

#include "platform/text/Text.h"
#include "table/cards/TextUtility.h"
#include "widgets/Completion.h"

DESCRIBE(HeroProgressSlotController)
DESCRIBE(HeroProgressSlotUIController)

namespace {
std::string Gold(int amount) {
  return TextUtility::GetIconForText(TextUtility::TextIcon::gold) + std::to_string(amount);
}
}  // namespace

void HeroProgressSlotController::ToggleCompleted(bool isCompleted) {
  lockIcon->SetActive(!isCompleted);
  goldText->object->SetActive(!isCompleted);
  completedIcon->SetActive(isCompleted);
}

void HeroProgressSlotUIController::Setup(Held<HeroData>, Held<HeroProgressionData> progression) {
  const List<int>& needed = progression->goldProgressValues;
  // Capped at the last value, so 1200 gold of 1000 shows as 1000/1000 and a full bar. The list
  // must not be empty.
  const int total = needed.Last(), brought = std::min(progression->currentGoldProgress, total);
  slotProgressTotalText->SetText(Gold(brought) + "/" + Gold(total));
  UpdateProgressBar(brought, total);
  for (int i = 0; i < heroProgressSlots.Count(); ++i) {
    // The first place is open without an entry. For the others the list of unlocked indexes
    // decides, not the gold; needed[i] is only the price shown on a locked one.
    const bool isOpen = i == 0 || progression->unlockedSlotIndexes.Contains(i);
    heroProgressSlots[i]->ToggleCompleted(isOpen);
    if (!isOpen) heroProgressSlots[i]->goldText->SetText(Gold(needed[i]));
  }
}

void HeroProgressSlotUIController::UpdateProgressBar(int progress, int total) {
  ShowPercent(progressText, progressBar, float(progress) / float(total));
}
