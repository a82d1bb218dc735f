/*
 * Lists the looks of one spell, each in a row with its own switch. Display builds the rows before
 * it opens the menu. When a row is switched, it reports the worn look here, and the menu puts the
 * others away.
 */
#include "collection/CollectionCardVariantMenuController.h"

#include "collection/CollectionCardVariantDetailviewItemController.h"
#include "collection/SpellViews.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"

DESCRIBE(CollectionCardVariantMenuController)

using CardVariant = UnlockedSpellCardVariantData::CardVariant;

void CollectionCardVariantMenuController::Display(CardAbility::CardName cardName) {
  Setup(cardName);
  Open("CollectionCardVariantMenu");
}

void CollectionCardVariantMenuController::Setup(CardAbility::CardName cardName) {
  headlineText->SetText(Localization::Get(NameOf(cardName) + ".name"));
  for (const CardVariant variant : ValuesOf<CardVariant>()) {
    // The normal look has no switch; it is what remains when no other is on.
    if (variant == CardVariant::normal) continue;
    variantItems.Add(Create<CollectionCardVariantDetailviewItemController>(variantRow, scrollView->content));
    variantItems.Last()->CollectionCardVariantMenuController = this;
    variantItems.Last()->Setup(VariantsOf(cardName), variant);
  }
}

void CollectionCardVariantMenuController::UpdateActiveVariant(CardVariant active) {
  // The row of the active look is skipped because it updates itself. With normal no row matches,
  // so all go off.
  for (const Ref<CollectionCardVariantDetailviewItemController>& item : variantItems)
    if (item->cardVariant != active) item->ToggleButtonText(false);
}
