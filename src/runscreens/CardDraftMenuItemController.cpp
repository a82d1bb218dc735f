/*
 * A tile of the spell draft: it keeps one offered ability, supplies the card, name and description
 * to show for it, and hands it to the draft menu when selected.
 */
#include "runscreens/CardDraftMenuItemController.h"

#include "app/TextUtility.h"
#include "board/Card.h"
#include "platform/Button.h"
#include "platform/Localization.h"
#include "platform/Text.h"
#include "runscreens/CardDraftMenuController.h"

DESCRIBE(CardDraftMenuItemController, card, nameText, descText, Button)

void CardDraftMenuItemController::Setup(Held<CardAbility> offer) {
  // Stored first, since SetUpPicture and Select both read it.
  cardAbility = std::move(offer);
  ShowOffer();
}

void CardDraftMenuItemController::Select() { cardDraftMenuController->Select(cardAbility); }

DraftTile::Looks CardDraftMenuItemController::SetUpPicture() {
  // A Card is set up from CardData, so the bare ability gets a new spell card around it.
  card->Setup(New<CardData>(CardData::CardClass::spell, cardAbility), false);
  return {card->object, 1, FMODAudioManager::FMODSoundEvent::CardSelect,
          Localization::Get(NameOf(cardAbility->cardName) + ".name"),
          TextUtility::GetCardAbilityDescWithoutName(cardAbility)};
}
