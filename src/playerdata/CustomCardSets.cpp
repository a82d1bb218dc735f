#include "playerdata/PersistentDataManager.h"

// Sets of other pictures for monsters. For now there are none.

void PersistentDataManager::SetupCustomCardSetData() {}
Held<CustomCardData> PersistentDataManager::GetSkinCard() { return {}; }

bool Unlocks::CanUnlockSkin() const { return false; }
void Unlocks::UnlockCustomCard(Held<CustomCardSetData>, Held<CustomCardData>) {}

Held<CustomCardSetData> Unlocks::GetCustomCardSetDataFromCustomCardData(
    const Held<CustomCardData>& customCardDataToCheck) const {
  return GetCustomCardSetDataFromCardType(customCardDataToCheck->cardType);
}

Held<CustomCardSetData> Unlocks::GetCustomCardSetDataFromCardType(CardData::CardType cardType) const {
  Held<CustomCardSetData> found;
  for (const Held<CustomCardSetData>& set : customCardSets)
    if (set->customCardData.Any([&](const Held<CustomCardData>& card) { return card->cardType == cardType; }))
      found = set;
  return found;
}
