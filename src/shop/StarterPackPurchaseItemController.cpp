/*
 * Fills the starter pack's row with its amount of treasure, cards that picture the treasure, and
 * the counts of spells and items.
 */
#include "shop/StarterPackPurchaseItemController.h"

#include "platform/text/Text.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"

DESCRIBE(StarterPackPurchaseItemController)

void StarterPackPurchaseItemController::Setup() {
  const StarterOfferData& pack = *offer->starterOfferData;
  valueText->SetText(TextUtility::GetIconForText(TextUtility::TextIcon::treasure) +
                     std::to_string(pack.currencyAmount));
  const CardType types[] = {CardType::treasure2, CardType::treasure1, CardType::treasure3};
  // The remainder keeps the index within the three types: a fourth card would show treasure2
  // again.
  for (int i = 0; i < cards.Count(); ++i)
    cards[i]->Setup(New<CardData>(CardClass::treasure, 0, types[i % 3]), false);
  Fill("shopmenu.starterpack", pack.cardAmount, pack.itemAmount);
}
