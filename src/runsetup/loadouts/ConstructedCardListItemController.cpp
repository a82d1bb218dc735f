/*
 * Shows one spell on offer and turns a tap into adding or removing it. It keeps no chosen state of
 * its own but asks the menu, which in turn calls ShowCard to hide or show the card.
 */
#include "runsetup/loadouts/ConstructedCardListItemController.h"

#include "platform/touch/Button.h"
#include "runsetup/loadouts/CardConstructedMenuController.h"
#include "table/board/Card.h"
#include "widgets/Jolt.h"

DESCRIBE(ConstructedCardListItemController)

void ConstructedCardListItemController::Setup(Ref<CardConstructedMenuController> menu,
                                              Held<CardAbility> spell) {
  cardConstructedMenu = std::move(menu);
  cardAbility = std::move(spell);
  card->Setup(New<CardData>(CardData::CardClass::spell, cardAbility), false);
  Get<Button>()->onClick.Join(this, [this] { ToggleCard(); });
}

void ConstructedCardListItemController::ShowCard(bool isShown) { card->object->SetActive(isShown); }

void ConstructedCardListItemController::ToggleCard() {
  // Needed here although adding also updates the description: with a full deck AddSpellCard
  // returns at once, and the tapped spell would go undescribed.
  cardConstructedMenu->UpdateSpellDesc(cardAbility);
  Jolt(object);
  if (cardConstructedMenu->IsSelected(cardAbility))
    cardConstructedMenu->RemoveSpellCard(cardAbility);
  else
    cardConstructedMenu->AddSpellCard(cardAbility, true);
}
