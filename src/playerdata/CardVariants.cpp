/*
 * Records which looks of each spell card the player owns, and draws new ones at random. A card has
 * one record, begun with `normal`; a draw picks a card that still lacks a look, then one of the
 * looks it lacks, and stores, announces and saves it. Asking whether a card is complete also makes
 * its record if there is none, so those questions can change the save.
 */
#include "gamedata/ListExtensions.h"
#include "playerdata/Gains.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"

// The looks in which a spell card can be owned. `normal` comes with the card.

using Variants = UnlockedSpellCardVariantData;

namespace {
// Gives an empty reference when the card has no record yet.
Held<Variants> VariantsOf(const Unlocks& unlocks, CardAbility::CardName name) {
  return unlocks.unlockedSpellCardVariantData.Find(
      [&](const Held<Variants>& variants) { return variants->CardName == name; });
}
}  // namespace

// Doesn't look for an older record: both callers first make sure that there is none.
void Unlocks::AddNormalVariant(CardName cardName) {
  const Held<Variants> variants = New<Variants>();
  variants->CardName = cardName;
  variants->unlockedVariants = {CardVariant::normal};
  unlockedSpellCardVariantData.Add(variants);
}

void PersistentDataManager::SetupCardVariantData() {
  for (const CardName name : unlocks->GetAllPurchasedSpellCardNames())
    if (!VariantsOf(*unlocks, name)) unlocks->AddNormalVariant(name);
  Save();
}

void PersistentDataManager::UnlockVariantForSpellCard(CardName cardNameToUnlockVariantFor,
                                                      CardVariant cardVariantToUnlock) {
  // The record must exist. For a drawn card it does, because the search for open variants has made
  // it.
  VariantsOf(*unlocks, cardNameToUnlockVariantFor)->unlockedVariants.Add(cardVariantToUnlock);
  ShowBanner(Banner::newCardVariantUnlocked);
  AddMenuNotification(Badge::variantSpell, cardNameToUnlockVariantFor);
  Save();
}

std::pair<CardAbility::CardName, Variants::CardVariant> PersistentDataManager::UnlockSpellCardVariant() {
  const List<CardName> cards = unlocks->GetUnlockedSpellNamesWithOpenVariants();
  // Nothing is left to win. The caller tells this by `none`; the look beside it then means
  // nothing.
  if (cards.IsEmpty()) return {CardName::none, CardVariant::gold};
  const CardName card = ListExtensions::GetRandom(cards);
  const List<CardVariant> owned = GetUnlockedVariantsForCard(card);
  // Can't run empty: the card was chosen because it owns fewer looks than there are.
  const CardVariant variant = ListExtensions::GetRandom(
      ValuesOf<CardVariant>().Where([&](CardVariant one) { return !owned.Contains(one); }));
  UnlockVariantForSpellCard(card, variant);
  // Raised after the look was stored, so a listener already finds it owned.
  RecordEvents::OnVariantDrawn.Raise();
  return {card, variant};
}

List<Variants::CardVariant> PersistentDataManager::GetUnlockedVariantsForCard(CardName cardName) const {
  const Held<Variants> variants = VariantsOf(*unlocks, cardName);
  // Without a record the list is empty and lacks even `normal`.
  return variants ? variants->unlockedVariants : List<CardVariant>{};
}

// ---------------------------------------------------------------- what is left to win

bool Unlocks::IsSpellCardFullyUnlocked(CardName cardName) {
  if (const Held<Variants> variants = VariantsOf(*this, cardName))
    return variants->unlockedVariants.Count() >= ValuesOf<CardVariant>().Count();
  // A card without a record gets one now, and it is saved at once. With `normal` alone it isn't
  // complete.
  AddNormalVariant(cardName);
  Player().Save();
  return false;
}

// Heroes' own spells stay as they are.
bool Unlocks::HasOpenVariant(CardName cardName) {
  // Asked first, so a hero's card gets its record too, though it is turned down below.
  if (IsSpellCardFullyUnlocked(cardName)) return false;
  const GameDataManager& data = *GameDataManager::Instance;
  const Held<CardAbility> spell = data.GetCardAbilityWithName(cardName);
  // A name for which no spell is found counts as open.
  return !spell || !data.IsHeroCard(spell);
}

bool Unlocks::CanUnlockVariant() {
  return unlockedSpellCards.Any([this](CardName name) { return HasOpenVariant(name); });
}

List<CardAbility::CardName> Unlocks::GetUnlockedSpellNamesWithOpenVariants() {
  return unlockedSpellCards.Where([this](CardName name) { return HasOpenVariant(name); });
}

bool Unlocks::CheckIfSpellVariantIsUnlocked(CardName cardName, CardVariant cardVariant) const {
  // Only reads, unlike `IsSpellCardFullyUnlocked`: a card without a record gives false, even for
  // `normal`.
  return unlockedSpellCardVariantData.Any([&](const Held<Variants>& variants) {
    return variants->CardName == cardName && variants->unlockedVariants.Contains(cardVariant);
  });
}
