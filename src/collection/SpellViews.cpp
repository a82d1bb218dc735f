/*
 * Dresses a spell's card in one of its looks and keeps its swaying in step. SwayIfRare reads the
 * look back from the card's UI, so it has to run after the card was set up or given a variant. The
 * other functions look up what the player owns of a spell, place a pooled light and mark up
 * titles.
 */
#include "collection/SpellViews.h"

#include "platform/scenes/Pool.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Unlocks.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/run/RunAccess.h"
#include "widgets/SineWaveRotation.h"

namespace {
void SwayIfRare(const Ref<Card>& card) {
  const bool isRare = card->cardUI->GetCurrentVariant() != CardUI::CardVariant::normal;
  card->object->GetOrAdd<SineWaveRotation>()->canRotate = isRare;
  // A card stopped in mid-swing would otherwise stay tilted.
  if (!isRare) card->object->SetLocalAngles({});
}
}  // namespace

Held<UnlockedSpellCardVariantData> VariantsOf(CardAbility::CardName spell) {
  return PlayerUnlocks().unlockedSpellCardVariantData.Find(
      [&](const Held<UnlockedSpellCardVariantData>& variants) { return variants->CardName == spell; });
}

void ShowSpell(const Ref<Card>& card, CardAbility::CardName spell) {
  card->Setup(New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(spell)),
              false);
  SwayIfRare(card);
}

void ShowVariant(const Ref<Card>& card, UnlockedSpellCardVariantData::CardVariant variant) {
  card->cardUI->SetVariant(variant);
  SwayIfRare(card);
}

void ShowChosenVariant(const Ref<Card>& card) {
  const Held<UnlockedSpellCardVariantData> variants = VariantsOf(card->cardData->cardAbility->cardName);
  // Without an entry for the spell the card keeps the look it has.
  if (variants) ShowVariant(card, variants->currentActiveVariant);
}

void LetShine(const Ref<SceneObject>& what, const Ref<SceneObject>& row) {
  const Ref<SceneObject> light = Pool::Named("Main").Take("UIChestOpenParticle", row);
  light->SetLocalScale(1);
  light->SetPosition(what->Position());
}

std::string WithTitle(const std::string& nameAndText, bool isOnParchment) {
  // Without a "<br>" the search gives npos, which min cuts to the length: the whole text becomes
  // the title and the rest is empty.
  const size_t end = std::min(nameAndText.find("<br>"), nameAndText.size());
  return std::string("<color=") + (isOnParchment ? "#8A2A14" : "#FFE3A6") + "><size=125%>" +
         nameAndText.substr(0, end) + "</size></color>" + nameAndText.substr(end);
}
