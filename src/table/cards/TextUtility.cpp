/*
 * Puts together marked-up strings from localized texts, player data and the numbers of cards,
 * items and stickers. Most methods fetch a text by a key made from an enum name and then replace
 * placeholders beginning with # by numbers or names. Colours and icons come from two fixed tables
 * here. Nothing is cached, so a text shows the state at the moment of the call and must be built
 * again when that changes.
 */
#include "table/cards/TextUtility.h"

#include <cstdlib>

#include "platform/base/DateTime.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "playerdata/EconomyData.h"
#include "playerdata/Player.h"
#include "table/board/BoardController.h"
#include "table/items/ItemAmounts.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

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

// What can be paid with an advert or otherwise; what the player can't afford is dim.
std::string AdvertOr(int adverts, const char* colorTag, TextUtility::TextIcon icon, int amount, bool canPay) {
  // The advert part is always white. The alpha tag before the second icon dims only icon and
  // amount, and the one at the end restores full strength for whatever text follows.
  return "<color=white>" + TextUtility::GetIconForText(TextUtility::TextIcon::ads) + std::to_string(adverts) +
         "<alpha=#FF></color> " + Localization::Get("button.or") +
         " <color=" + TextUtility::GetColorByTag(colorTag) + ">" + (canPay ? "" : "<alpha=#55>") +
         TextUtility::GetIconForText(icon) + std::to_string(amount) + "<alpha=#FF></color>";
}

std::string TitleAndText(std::string_view name) {
  // The keys are the enum name plus .name and .desc, so a renamed enum value loses its texts
  // unless the keys follow.
  return Localization::Get(std::string(name) + ".name") + "<br>" +
         Localization::Get(std::string(name) + ".desc");
}

}  // namespace

std::string TextUtility::GetColorByTag(const std::string& colorTag) {
  // The whole tag must match, so #ColorHealth doesn't catch #ColorHealthHighContrast. An unknown
  // tag gives an empty string.
  for (const auto& [tag, color] : colorsByTag)
    if (colorTag == tag) return color;
  return "";
}

Color TextUtility::HexToColor(std::string hex) {
  // Takes 0x1dd1f7, #1dd1f7 and 1dd1f7 alike. Eight digits keep their alpha; of any other length
  // at most the first six count.
  hex = Replace(Replace(hex, "0x", ""), "#", "");
  return Color::FromHex(("#" + (hex.size() == 8 ? hex : hex.substr(0, 6))).c_str());
}

std::string TextUtility::GetIconForText(TextIcon textIcon) {
  constexpr int sprites[] = {28, 41, 36, 42, 44, 47, 35, 10};  // in the order of TextIcon
  // A new `TextIcon` without a sprite fails to compile. The order matters too: `treasure` is the
  // seventh value and so takes the seventh number, 35.
  static_assert(std::size(sprites) == countOf<TextIcon>);
  const int index = int(textIcon);
  if (index < 0 || index >= int(std::size(sprites))) return "";
  return "<sprite=\"card_icon_template\" index=" + std::to_string(sprites[index]) + " tint=1>";
}

std::string TextUtility::GetCardAbilityDesc(const Held<CardAbility>& cardAbility) {
  // The number goes in after title and description are joined, so a # in the title would be
  // replaced as well.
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

std::string TextUtility::GetNewVariantText(CardAbility::CardName spell,
                                           UnlockedSpellCardVariantData::CardVariant variant) {
  // Spell and variant have placeholders of their own, so a translation can name them in either
  // order.
  return Replace(Replace(Localization::Get("chestunlockmenu.variant"), "#spellcard",
                         Localization::Get(NameOf(spell) + ".name")),
                 "#variant", Localization::Get(NameOf(variant) + ".name"));
}

std::string TextUtility::GetItemDesc(InventoryItemData::InventoryItemName itemName) {
  return Localization::Get(NameOf(itemName) + ".name") + "<br>" + GetItemDescWithoutName(itemName);
}

std::string TextUtility::GetItemDescWithoutName(InventoryItemData::InventoryItemName itemName) {
  const std::string text =
      Replace(Localization::Get(NameOf(itemName) + ".desc"), "#", std::to_string(AmountOf(itemName)));
  // In a run the crossbow gets one more line with the count of revealed monsters. Elsewhere that
  // is left out, and `Board` isn't asked.
  if (itemName != InventoryItemData::InventoryItemName::Crossbow || Scenes::Current() != "GameScene")
    return text;
  return text + "<br>" +
         Replace(Localization::Get("Crossbow.seen"), "#", std::to_string(Board().revealedMonsterCards));
}

std::string TextUtility::GetStickerDesc(const Held<StickerData>& stickerData) {
  // Stickers have up to three numbers, so each has a named placeholder instead of a bare #.
  const std::pair<const char*, int> numbers[] = {
      {"#valueChangeAmount", stickerData->valueChangeAmount},
      {"#cardActionTriggerAmount", stickerData->cardActionTriggerAmount},
      {"#requiredAmount", stickerData->requiredAmount}};
  std::string text = TitleAndText(NameOf(stickerData->stickerName));
  // The sign is dropped: a change of -2 reads as 2, and the words must say whether it is a gain or
  // a loss.
  for (const auto& [place, number] : numbers) text = Replace(text, place, std::to_string(std::abs(number)));
  return text;
}

std::string TextUtility::GetAdsDisplayTextWithCurrency(int adsAmount, int currencyAmount) {
  // A price equal to the fill can still be paid: 50 of 50 is enough, 49 is dim.
  const bool canPay = PlayerUnlocks().pouchState->currentFill >= currencyAmount;
  return AdvertOr(adsAmount, "#ColorGold", TextIcon::currency, currencyAmount, canPay);
}

std::string TextUtility::GetAdsDisplayTextWithTreasure(int adsAmount, int treasureAmount) {
  const bool canPay = Records().treasure >= treasureAmount;
  return AdvertOr(adsAmount, "#ColorSpell", TextIcon::treasure, treasureAmount, canPay);
}

std::string TextUtility::GetShortDate(const DateTime& date) {
  // The translated pattern decides the order and the separators. Numbers get no leading zero, so
  // the fifth of March fills in 5 and 3.
  std::string text = Localization::Get("date.short");
  for (const auto& [place, number] :
       {std::pair("#day", date.Day()), {"#month", date.Month()}, {"#year", date.Year()}})
    text = Replace(text, place, std::to_string(number));
  return text;
}

std::string TextUtility::GetGoldAndPouchText(int gold) {
  return GetGoldAndPouchText(gold, PlayerUnlocks().pouchState->currentFill);
}
std::string TextUtility::GetGoldAndPouchText(int gold, int fill) {
  // Only the fill can be passed in; the maximum is that of the player's pouch. Gold 12 and fill 30
  // give a large 12 above a 30, a slash and the maximum.
  return "<size=150%>" + GetIconForText(TextIcon::gold) + std::to_string(gold) + "</size><br>" +
         GetIconForText(TextIcon::currency) + std::to_string(fill) + "/" +
         std::to_string(EconomyData::GetPouchMax(PlayerUnlocks().pouchState));
}
