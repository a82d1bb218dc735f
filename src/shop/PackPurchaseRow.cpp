/*
 * Writes a pack row's headline and its two counts, then brings button and overlay up to date.
 */
#include "shop/PackPurchaseRow.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"

DESCRIBE(PackPurchaseRow)

void PackPurchaseRow::Fill(const char* headline, int spells, int items) {
  headlineText->SetText(Localization::Get(headline));
  cardText->SetText(std::to_string(spells) + " x " + Localization::Get("libraryheadline.spell"));
  itemText->SetText(std::to_string(items) + " x " + Localization::Get("libraryheadline.item"));
  // Called by its class name, so that a derived Setup which uses Fill isn't entered again.
  ShopOfferRow::Setup();
}
