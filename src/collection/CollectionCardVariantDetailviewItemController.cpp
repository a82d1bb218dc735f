/*
 * Shows one look of a spell with a switch that puts it on or takes it off. Setup fills the row
 * from the spell's variants record; a tap writes the new choice into that record, has the menu
 * switch off the other rows, and then tells the rest of the collection.
 */
#include "collection/CollectionCardVariantDetailviewItemController.h"

#include "app/FMODAudioManager.h"
#include "collection/CardVariantChangeEvent.h"
#include "collection/CollectionButtons.h"
#include "collection/CollectionCardVariantMenuController.h"
#include "collection/SpellViews.h"
#include "gamedata/ListExtensions.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "widgets/Jolt.h"

DESCRIBE(CollectionCardVariantDetailviewItemController)

void CollectionCardVariantDetailviewItemController::Setup(Held<UnlockedSpellCardVariantData> variants,
                                                          CardVariant variant) {
  variantData = std::move(variants);
  cardVariant = variant;
  variantText->SetText(Localization::Get(NameOf(cardVariant) + ".name"));
  button->onClick.Join(this, [this] { ToggleActiveStatus(); });
  const bool isOwned = variantData->unlockedVariants.Contains(cardVariant);
  LetPress(button, isOwned);
  // For a look that is not owned, only its name and the dulled button are set.
  if (!isOwned) return;
  card->object->SetActive(true);
  ShowSpell(card, variantData->CardName);
  ShowVariant(card, cardVariant);
  variantDescText->SetText(Localization::Get(NameOf(cardVariant) + ".desc"));
  ToggleButtonText(variantData->currentActiveVariant == cardVariant);
}

void CollectionCardVariantDetailviewItemController::ToggleButtonText(bool isActive) {
  ShowSwitch(buttonText, isActive);
  variantText->SetColor(isActive ? Color{1, 1, 1, 1} : TextUtility::HexToColor("#EEAF8C"));
  // Switching off changes caption and colour only; the jolt and shine belong to the look being
  // worn.
  if (!isActive) return;
  Jolt(card->object);
  LetShine(card->object, object);
}

void CollectionCardVariantDetailviewItemController::ToggleActiveStatus() {
  // A tap on the worn look goes back to normal, a tap on another one puts that on.
  const bool isActive = variantData->currentActiveVariant != cardVariant;
  variantData->currentActiveVariant = isActive ? cardVariant : CardVariant::normal;
  CollectionCardVariantMenuController->UpdateActiveVariant(variantData->currentActiveVariant);
  // The sound's name is built from the look's, so a new look needs an FMODSoundEvent named after
  // it with "Spell" at the end.
  if (isActive)
    PlaySound(EnumExtensions::ToEnum<FMODAudioManager::FMODSoundEvent>(NameOf(cardVariant) + "Spell"));
  ToggleButtonText(isActive);
  // The event carries no data, so the choice must be stored before listeners hear of it.
  CardVariantChangeEvent::OnMenuCardVariantChanged.Raise();
}
