/*
 * Turns a spell ability into a draft tile: the base class runs the reveal and the button, while
 * this code supplies the picture, the sound and the texts, and passes the pressed tile's ability
 * on to the draft menu.
 */
#include "table/screens/CardDraftMenuItemController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "table/screens/CardDraftMenuController.h"

DESCRIBE(CardDraftMenuItemController)

void CardDraftMenuItemController::Setup(Held<CardAbility> offer) {
  // Stored before ShowOffer, because the reveal reads cardAbility in SetUpPicture, possibly only
  // after the old offer has shrunk away.
  cardAbility = std::move(offer);
  ShowOffer();
}

void CardDraftMenuItemController::Select() { cardDraftMenuController->Select(cardAbility); }

DraftTile::Looks CardDraftMenuItemController::SetUpPicture() {
  card->Setup(New<CardData>(CardData::CardClass::spell, cardAbility), false);
  return {card->object, 1, FMODAudioManager::FMODSoundEvent::CardSelect,
          Localization::Get(NameOf(cardAbility->cardName) + ".name"),
          TextUtility::GetCardAbilityDescWithoutName(cardAbility)};
}
