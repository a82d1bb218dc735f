/*
 * Fills the row of the chest pack: the amount, the odds and a sample card for the chest types. The
 * base Setup comes last, when these are in place.
 */
#include "shop/ChestPackPurchaseItemController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/ChestManager.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"

DESCRIBE(ChestPackPurchaseItemController)

void ChestPackPurchaseItemController::Setup() {
  headlineText->SetText(Localization::Get("shopmenu.chestpack"));
  valueText->SetText(TextUtility::GetIconForText(TextUtility::TextIcon::chest) + " x " +
                     std::to_string(offer->chestPackOfferData->chestAmount));
  // Asked for afresh at each Setup, for purchased chests, since the odds are those in effect at
  // this moment.
  const auto odds = ChestManager::Instance->GetChestTooltipOdds(
      ChestManager::ChestSource::Purchase, ChestManager::TooltipOddsMode::EffectiveRightNow);
  oddsText->SetText(ChestManager::TellOdds(Localization::Get("shopmenu.chestpackdesc"), odds));
  const List<CardType> types = ChestManager::ChestTypes();
  // Card i shows type i, so the scene must not hold more cards than there are types.
  for (int i = 0; i < cards.Count(); ++i)
    cards[i]->Setup(New<CardData>(CardClass::chest, 0, types[i]), false);
  ShopOfferRow::Setup();
}
