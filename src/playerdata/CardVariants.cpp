#include "playerdata/PersistentDataManager.h"

// The art variants of spell cards. For now none can be won.

void PersistentDataManager::SetupCardVariantData() {}
void PersistentDataManager::UnlockVariantForSpellCard(CardName, CardVariant) {}
std::pair<CardAbility::CardName, UnlockedSpellCardVariantData::CardVariant>
PersistentDataManager::UnlockSpellCardVariant() {
  return {CardName::none, CardVariant::gold};
}
List<UnlockedSpellCardVariantData::CardVariant> PersistentDataManager::GetUnlockedVariantsForCard(
    CardName) const {
  return {};
}

bool Unlocks::IsSpellCardFullyUnlocked(CardName) { return false; }
bool Unlocks::CanUnlockVariant() { return false; }
List<CardAbility::CardName> Unlocks::GetUnlockedSpellNamesWithOpenVariants() { return {}; }
bool Unlocks::CheckIfSpellVariantIsUnlocked(CardName, CardVariant) const { return false; }
