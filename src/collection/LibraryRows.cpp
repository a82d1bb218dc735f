/*
 * Fills the rows of the library: each Setup hands the data to the row's picture, then writes a
 * description whose opening name WithTitle sets off. Spells and bosses share one kind of row and
 * are told apart by whether the card has an ability.
 */
#include "collection/LibraryRows.h"

#include "collection/SpellViews.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryItem.h"
#include "table/spells/StickerController.h"

DESCRIBE(LibraryCardItemController)
DESCRIBE(LibraryItemItemController)
DESCRIBE(LibraryStickerItemController)

void LibraryCardItemController::Setup(Held<CardData> cardData) {
  card->Setup(cardData, false);
  // The normal look also stops any swaying and sets the card straight, since ShowVariant ends in
  // SwayIfRare.
  ShowVariant(card, UnlockedSpellCardVariantData::CardVariant::normal);
  if (cardData->cardAbility)
    return descText->SetText(WithTitle(TextUtility::GetCardAbilityDesc(cardData->cardAbility)));
  const Held<StickerData> sticker = cardData->stickerData.First();  // a boss is named after its sticker
  // The "<br>" after the name is where WithTitle ends the title.
  descText->SetText(WithTitle(Localization::Get(NameOf(sticker->stickerName) + ".boss.name") + "<br>" +
                              TextUtility::GetStickerDesc(sticker)));
}

void LibraryItemItemController::Setup(Held<InventoryItemData> itemData) {
  item->Setup(itemData);
  descText->SetText(WithTitle(TextUtility::GetItemDesc(itemData->inventoryItemName)));
}

void LibraryStickerItemController::Setup(Held<StickerData> stickerData) {
  sticker->Setup(stickerData, nullptr);
  sticker->object->SetLocalScale(1.5f);
  descText->SetText(WithTitle(TextUtility::GetStickerDesc(stickerData)));
}
