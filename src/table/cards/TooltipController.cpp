/*
 * Fills a pooled panel with a picture and a text about a card, a sticker or an item. The public
 * Display methods choose the picture and the text and hand them to Show, which sizes the panel and
 * leaves it at scale 0. A panel is got with Take, filled by a Display method and given back by
 * Remove, so what one use sets must not reach the next.
 */
#include "table/cards/TooltipController.h"

#include <algorithm>

#include "platform/device/Device.h"
#include "platform/drawing/Image.h"
#include "platform/scenes/Pool.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryItem.h"
#include "table/spells/StickerController.h"

DESCRIBE(TooltipController)

namespace {

constexpr float lowest = 150, margin = 36;  // of the panel; above and below the text

Pool& ScenePool() { return Pool::Named(Scenes::Current() == "GameScene" ? "Game" : "Main"); }

// The first line of a description is the name.
std::string Titled(const std::string& text) {
  // The break stays at the head of the rest: "Ale<br>Heals 2" becomes a bold, coloured "Ale", then
  // "<br>Heals 2".
  const size_t end = text.find("<br>");
  return "<color=#8E2A1C><b>" + text.substr(0, end) + "</b></color>" + text.substr(end);
}

}  // namespace

Ref<TooltipController> TooltipController::Take() { return ScenePool().Take<TooltipController>("ToolTip"); }

void TooltipController::Show(Sprite picture, float scale, std::string text) {
  Device::Vibrate(Device::Haptic::Light);
  // The panel may have shown an item in its last use, so the flag starts anew here.
  isOfItem = false;
  object->SetParent(FindByTag("UICanvas"), false);
  object->SetAsLastSibling();
  object->SetLocalScale(0);  // until it pops in
  icon->object->SetActive(bool(picture));
  if (picture) {
    icon->SetSprite(picture);
    icon->SetNativeSize();
    icon->object->SetLocalScale(scale);
  }
  descText->SetText(std::move(text));
  // Measured after the text is set. With a margin of 36 on both sides a text 200 high gives 272,
  // and one 60 high gives the least height of 150, not 132.
  object->SetSize({object->Size().x, std::max(lowest, descText->PreferredSize().y + 2 * margin)});
}

void TooltipController::DisplaySpellTooltip(Ref<Card> card) {
  Show(gameAtlas.Find("spellIcon"), 1, Titled(TextUtility::GetCardAbilityDesc(card->cardData->cardAbility)));
}

void TooltipController::DisplayNeutralTooltip(Ref<Card> card) {
  const bool isChest = card->cardClass == CardData::CardClass::chest;
  Show(gameAtlas.Find(isChest ? "chestIcon" : "crateIcon"), 1,
       Localization::Get(isChest ? "tutorial.chest.3" : "tutorial.crate.3"));
}

void TooltipController::DisplaySpellVariantTooltip(Ref<Card> card) {
  Show(gameAtlas.Find("spellIcon"), 1,
       Titled(TextUtility::GetCardVariantDesc(card->cardUI->currentCardVariant)));
}

void TooltipController::DisplayStickerTooltip(Held<StickerData> stickerData) {
  Show({}, 1, Titled(TextUtility::GetStickerDesc(stickerData)));
  currentSticker = Create(stickerTemplate, stickerAnchor);
  currentSticker->SetLocalPosition({});
  currentSticker->Get<StickerController>()->Setup(stickerData, {});
}

void TooltipController::DisplayItemTooltip(Ref<InventoryItem> item) {
  OnItemOpened.Raise();
  const InventoryItemData::InventoryItemName name = item->inventoryItemData->inventoryItemName;
  Show(inventoryItemAtlas.Find(NameOf(name)), 1.2f, Titled(TextUtility::GetItemDesc(name)));
  // Must follow Show, which clears the flag.
  isOfItem = true;
}

void TooltipController::Remove() {
  OnClosed.Raise(isOfItem);
  // The sticker was created for this use alone; left in place, it would come back with the pooled
  // panel.
  Destroy(currentSticker);
  currentSticker = nullptr;
  Pool::GiveBack(object);
}
