/*
 * Fills a shop row with a spell card in the look of its variant, a description and a treasure
 * price, and carries out the purchase. The label on the button and the check in the purchase
 * compare the purse with the same constant. A purchase changes the records first, and only then
 * does the shop menu unpack the variant.
 */
#include "shop/SpellCardVariantOfferPurchaseController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/BallancingData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "shop/ShopMenuController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"

DESCRIBE(SpellCardVariantOfferPurchaseController)

static constexpr int cost = BallancingData::spellVariantOfferTreasureCost;

void SpellCardVariantOfferPurchaseController::OnCreated() { Tilt(card->object); }

void SpellCardVariantOfferPurchaseController::Setup() {
  // The pair holds copies, and binding it to a reference keeps it alive until the method ends.
  const auto& [spell, variant] =
      std::pair(offer->spellVariantOfferData->cardName, offer->spellVariantOfferData->cardVariant);
  card->Setup(New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(spell)),
              false);
  card->cardUI->SetVariant(variant);
  descText->SetText(Replace(Replace(Localization::Get("shopmenu.spellvariantdesc"), "#spellcard",
                                    Localization::Get(NameOf(spell) + ".name")),
                            "#variant", Localization::Get(NameOf(variant) + ".name")));
  ShopOfferRow::Setup();
}

void SpellCardVariantOfferPurchaseController::SetupButton() {
  buyButtonText->SetText(
      Localization::Get("button.buy") + " " +
      Price("#ColorSpell", TextUtility::GetIconForText(TextUtility::TextIcon::treasure), cost,
            Treasure() >= cost));
}

Co SpellCardVariantOfferPurchaseController::CoBuy() {
  // A purse with exactly the cost is enough. With less, nothing has been changed yet.
  if (Treasure() < cost) co_return ShowEmptyPurse(shopMenu->currencyText);
  const Held<SpellVariantOfferData> variant = offer->spellVariantOfferData;
  {
    // The block ends before the unpacking, so the price, the sold mark and the variant belong to
    // one save.
    const OneSave together;
    Player().ChangeTreasure(-cost);
    offer->offerWasPurchased = true;
    Player().UnlockVariantForSpellCard(variant->cardName, variant->cardVariant);
  }
  shopMenu->Unpack({.variant = variant});
}
