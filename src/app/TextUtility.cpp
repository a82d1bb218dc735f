/*
 * Builds the rich text that descriptions and buttons show. A name becomes two localization keys,
 * ending in .name and .desc, and placeholders beginning with # in the result are then replaced by
 * numbers from the card, sticker or board. Colours and icons come from two fixed tables, and both
 * lookups answer an unknown value with an empty string instead of failing.
 */
#include "app/TextUtility.h"

#include <cstdlib>
#include <stdexcept>

#include "board/BoardController.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "playerdata/Unlocks.h"
#include "run/GameController.h"
#include "run/RunAccess.h"

namespace {

constexpr std::pair<const char*, const char*> colorsByTag[] = {
    {"#ColorWhite", "#FFFFFF"},
    {"#ColorGold", "#e8c780"},
    {"#ColorSpell", "#1dd1f7"},
    {"#ColorHealth", "#c14045"},
    {"#ColorHealthHighContrast", "#FD4F4C"},
    {"#ColorXP", "#79FFF7"},
    {"#ColorPhysicalDamage", "#969696"},
    {"#ColorFireDamage", "#F38129"},
    {"#ColorIceDamage", "#91a1e1"},
    {"#ColorLightningDamage", "#f5ca20"},
    {"#ColorBleed", "#921b1b"},
    {"#ColorCurse", "#654885"},
};

std::string TitleAndText(std::string_view name) {
  return Localization::Get(std::string(name) + ".name") + "<br>" +
         Localization::Get(std::string(name) + ".desc");
}

}  // namespace

std::string TextUtility::GetColorByTag(const std::string& colorTag) {
  for (const auto& [tag, color] : colorsByTag)
    if (colorTag == tag) return color;
  return "";
}

// Takes six or eight digits, with or without a leading # or 0x. #e8c780 gives 232, 199 and 128,
// each divided by 255, and an alpha of 1.
Color TextUtility::HexToColor(std::string hex) {
  hex = Replace(Replace(hex, "0x", ""), "#", "");
  const auto pair = [&](size_t index) {
    // Checked for each pair, so "abc" gets through the first and throws at the second instead of
    // having its lone digit read as a pair.
    if (hex.size() < index * 2 + 2) throw std::invalid_argument("no colour: " + hex);
    return float(std::stoi(hex.substr(index * 2, 2), nullptr, 16)) / 255;
  };
  return {pair(0), pair(1), pair(2), hex.size() == 8 ? pair(3) : 1};
}

std::string TextUtility::GetIconForText(TextIcon textIcon) {
  constexpr int sprites[] = {28, 41, 36, 42, 44, 47, 35, 10};  // in the order of TextIcon
  const int index = int(textIcon);
  // A cast can bring in a number that isn't in the enum, which mustn't index the table.
  if (index < 0 || index >= int(std::size(sprites))) return "";
  return "<sprite=\"card_icon_template\" index=" + std::to_string(sprites[index]) + " tint=1>";
}

std::string TextUtility::GetCardAbilityDesc(const Held<CardAbility>& cardAbility) {
  return Replace(TitleAndText(NameOf(cardAbility->cardName)), "#",
                 std::to_string(cardAbility->cardAbilityAmount));
}

std::string TextUtility::GetCardAbilityDescWithoutName(const Held<CardAbility>& cardAbility) {
  return Replace(Localization::Get(std::string(NameOf(cardAbility->cardName)) + ".desc"), "#",
                 std::to_string(cardAbility->cardAbilityAmount));
}

std::string TextUtility::GetCardVariantDesc(UnlockedSpellCardVariantData::CardVariant variant) {
  return TitleAndText(NameOf(variant));
}

std::string TextUtility::GetItemDesc(InventoryItemData::InventoryItemName itemName) {
  const std::string text = TitleAndText(NameOf(itemName));
  if (itemName != InventoryItemData::InventoryItemName::Crossbow) return text;
  // The board is asked in the game scene alone; elsewhere the count reads 0.
  const int revealed = Scenes::Current() == "GameScene" ? Board().revealedMonsterCards : 0;
  return Replace(text, "#", std::to_string(revealed));
}

std::string TextUtility::GetStickerDesc(const Held<StickerData>& stickerData) {
  const std::pair<const char*, int> numbers[] = {
      {"#valueChangeAmount", stickerData->valueChangeAmount},
      {"#cardActionTriggerAmount", stickerData->cardActionTriggerAmount},
      {"#requiredAmount", stickerData->requiredAmount}};
  std::string text = TitleAndText(NameOf(stickerData->stickerName));
  // Signs are dropped: a change of -3 is shown as 3.
  for (const auto& [place, number] : numbers) text = Replace(text, place, std::to_string(std::abs(number)));
  return text;
}

std::string TextUtility::GetAdsDisplayTextWithCurrency(int adsAmount, int currencyAmount) {
  // When the pouch holds too little, the price is dimmed to 0x55 of 0xFF, a third. The closing
  // alpha tag brings back full strength for whatever text follows.
  const bool canPay = PlayerUnlocks().pouchState->currentFill >= currencyAmount;
  return "<color=white>" + GetIconForText(TextIcon::ads) + std::to_string(adsAmount) +
         "<alpha=#FF></color> " + Localization::Get("button.or") + " <color=" + GetColorByTag("#ColorGold") +
         ">" + (canPay ? "" : "<alpha=#55>") + GetIconForText(TextIcon::currency) +
         std::to_string(currencyAmount) + "<alpha=#FF></color>";
}
