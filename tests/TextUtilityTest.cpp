/*
 * Checks the texts that TextUtility builds: colours read from hex strings, descriptions with their
 * numbers filled in, and prices that are dimmed when the player has too little. The tests put a
 * striking number such as 77 into the game's data or the player's records and then look for it in
 * the text, so they hardly depend on the wording.
 */
#include <gtest/gtest.h>

#include "platform/text/Localization.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/cards/TextUtility.h"
#include "table/items/ItemAmounts.h"
#include "table/run/RunAccess.h"

namespace {

struct TextUtilityTest : testing::Test, RunFixture {};

TEST_F(TextUtilityTest, ReadsColours) {
  // The parts of a Color run from 0 to 1, so each is scaled by 255 and rounded before it is
  // compared: 0x40 is 64, and 64/255 comes back as 64.
  const auto rgba = [](const char* hex) {
    const Color color = TextUtility::HexToColor(hex);
    return Format("{0} {1} {2} {3}", List<float>{color.r, color.g, color.b, color.a}.Select([](float part) {
      return std::to_string(RoundHalfEven(part * 255));
    }));
  };
  EXPECT_EQ(rgba("#e8c780"), "232 199 128 255");
  EXPECT_EQ(rgba("0xE8C78040"), "232 199 128 64");
  // The last one has six characters like a real colour, but g, o, l and n are no hex digits.
  for (const char* const wrong : {"", "#e8c7", "#golden"})
    EXPECT_THROW(TextUtility::HexToColor(wrong), std::exception) << wrong;
  EXPECT_EQ(TextUtility::GetColorByTag("#ColorGold"), "#e8c780");
  // Tags are told apart by case, and an unknown one gives an empty text instead of throwing.
  EXPECT_EQ(TextUtility::GetColorByTag("#colorgold"), "");
}

TEST_F(TextUtilityTest, FillsNumbersIntoDescriptions) {
  const Held<CardAbility> vision = GameDataManager::Instance->GetCardAbilityWithName(SpellName::Vision);
  vision->cardAbilityAmount = 77;
  const std::string text = TextUtility::GetCardAbilityDesc(vision);
  EXPECT_TRUE(text.starts_with(Localization::Get("Vision.name") + "<br>")) << text;
  EXPECT_NE(text.find("77"), std::string::npos) << text;
  EXPECT_TRUE(text.ends_with("<br>" + TextUtility::GetCardAbilityDescWithoutName(vision)));

  const Held<StickerData> sticker = GameDataManager::Instance->GetStickerOfType(StickerName::hoerni);
  // A negative change is shown by its size alone, so the text has 55 without a minus.
  sticker->valueChangeAmount = -55;
  EXPECT_NE(TextUtility::GetStickerDesc(sticker).find("55"), std::string::npos);
  EXPECT_EQ(TextUtility::GetStickerDesc(sticker).find("-55"), std::string::npos);
}

// Typed into a text, it would stay behind when it changes. That all languages have the same places,
// LocalizationTest looks after.
TEST_F(TextUtilityTest, AnItemsTextHasItsNumberFromTheRules) {
  for (const Held<InventoryItemData>& item : GameDataManager::Instance->itemDataBase) {
    const ItemName name = item->inventoryItemName;
    if (name == ItemName::none) continue;
    const std::string text = Localization::Get(NameOf(name) + ".desc");
    const std::string shown = TextUtility::GetItemDesc(name);
    // A # in the raw text holds the place of the number, so it has to be there exactly when
    // AmountOf isn't 0.
    EXPECT_EQ(text.find('#') != std::string::npos, AmountOf(name) != 0) << text;
    EXPECT_EQ(shown.find('#'), std::string::npos) << shown;
    if (AmountOf(name) != 0)
      EXPECT_NE(shown.find(std::to_string(AmountOf(name))), std::string::npos) << shown;
  }
}

TEST_F(TextUtilityTest, TheCrossbowCountsOnlyDuringARun) {
  const std::string atHome = TextUtility::GetItemDesc(ItemName::Crossbow);
  Begin();
  Board().revealedMonsterCards = 77;
  const std::string inARun = TextUtility::GetItemDesc(ItemName::Crossbow);
  EXPECT_TRUE(inARun.starts_with(atHome)) << inARun;
  EXPECT_NE(inARun.find("77"), std::string::npos) << inARun;
}

TEST_F(TextUtilityTest, WhatThePlayerCantAffordIsDim) {
  const auto isDim = [](const std::string& text) { return text.find("<alpha=#55>") != std::string::npos; };
  PlayerUnlocks().pouchState->currentFill = 50;
  Records().treasure = 2;
  EXPECT_TRUE(TextUtility::GetGoldAndPouchText(3).ends_with(">50/250"));
  // Exactly enough still counts as affordable: with 50 in the pouch a price of 50 is bright and 51
  // is dim, and so are 2 and 3 for a treasure of 2.
  EXPECT_FALSE(isDim(TextUtility::GetAdsDisplayTextWithCurrency(1, 50)));
  EXPECT_TRUE(isDim(TextUtility::GetAdsDisplayTextWithCurrency(1, 51)));
  EXPECT_FALSE(isDim(TextUtility::GetAdsDisplayTextWithTreasure(1, 2)));
  EXPECT_TRUE(isDim(TextUtility::GetAdsDisplayTextWithTreasure(1, 3)));
}

}  // namespace
