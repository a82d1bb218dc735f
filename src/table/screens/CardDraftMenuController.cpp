/*
 * Offers rows of spells and files the chosen one by game mode. DrawRow fills the row, ShowOffer
 * puts it on the tiles by index, and Select either asks for another draft or closes the menu.
 */
#include "table/screens/CardDraftMenuController.h"

#include <stdexcept>

#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PersistentDataManager.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CardDraftMenuItemController.h"

DESCRIBE(CardDraftMenuController)

int CardDraftMenuController::DrawRow(bool isReroll) {
  const GameDataManager& data = *GameDataManager::Instance;
  // An empty row means that nothing has been drawn yet, so the pool is filled first. A daily run
  // draws from locked spells too, so that its pool doesn't depend on the player's unlocks.
  if (alreadyDraftedCards.IsEmpty())
    offers.Fill(
        IsDaily() ? data.GetAllNonClassCardAbilities(false) : data.GetAllUnlockedNonClassCardAbilities(false),
        Game().generalSeededRandom);
  alreadyDraftedCards =
      offers.NextRow(alreadyDraftedCards, draftItems.Count(), isReroll, [](const Held<CardAbility>& spell) {
        return CurrentGame().heroData->currentSpellCards.Contains(spell->cardName);
      });
  return alreadyDraftedCards.Count();
}

void CardDraftMenuController::ShowOffer(int index) {
  const Ref<CardDraftMenuItemController> tile = draftItems[index]->Get<CardDraftMenuItemController>();
  tile->cardDraftMenuController = this;
  tile->Setup(alreadyDraftedCards[index]);
}

void CardDraftMenuController::Select(Held<CardAbility> cardAbility) {
  using enum GameMode::Mode;
  switch (CurrentMode()) {
    case classicDraft:
    case standardDraft:
      draftedSpells.Add(cardAbility);
      CurrentGame().heroData->currentSpellCards.Add(cardAbility->cardName);
      // The picks made here are counted, not the hero's whole set: the fifth ends classicDraft,
      // the fourth standardDraft.
      if (draftedSpells.Count() == (CurrentMode() == classicDraft ? 5 : 4))
        Close();
      else
        CreateDraft();
      break;
    case advanced:
    case expert:
    case ascension:
      // Only noted here; the hero's set stays as it is.
      Game().lastDraftedCard = cardAbility->cardName;
      Close();
      break;
    default:
      throw std::out_of_range("no spells are drafted in the mode " + NameOf(CurrentMode()));
  }
}
