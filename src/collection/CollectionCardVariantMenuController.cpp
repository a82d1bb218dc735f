#include "collection/CollectionCardVariantMenuController.h"

#include "collection/CollectionCardVariantDetailviewItemController.h"
#include "collection/SpellViews.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"

DESCRIBE(CollectionCardVariantMenuController, headlineText, scrollView, closeButton)

using CardVariant = UnlockedSpellCardVariantData::CardVariant;

void CollectionCardVariantMenuController::Display(CardAbility::CardName cardName, Ref<SceneObject> last) {
  lastOpenedMenu = std::move(last);
  closeButton->onClick.Join(this, [this] { Close(); });
  Setup(cardName);
  Open("CollectionCardVariantMenu", closeButton);
}

void CollectionCardVariantMenuController::Setup(CardAbility::CardName cardName) {
  headlineText->SetText(Localization::Get(NameOf(cardName) + ".name"));
  for (const CardVariant variant : ValuesOf<CardVariant>()) {
    if (variant == CardVariant::normal) continue;
    variantItems.Add(Create<CollectionCardVariantDetailviewItemController>(variantRow, scrollView->content));
    variantItems.Last()->CollectionCardVariantMenuController = this;
    variantItems.Last()->Setup(VariantsOf(cardName), variant);
  }
}

void CollectionCardVariantMenuController::UpdateActiveVariant(CardVariant active) {
  for (const Ref<CollectionCardVariantDetailviewItemController>& item : variantItems)
    if (item->cardVariant != active) item->ToggleButtonText(false);
}
