/*
 * Starts whole runs through the shared fixture and checks the table they leave: the deal, how it
 * hangs on the seed or the day, the balance of the opening, and two moves on a nearly empty board.
 * The helpers read whatever game is current, and Begin replaces it. What is to be compared across
 * two runs is therefore kept as text before the next Begin.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "platform/base/DateTime.h"
#include "platform/base/Json.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameState.h"
#include "playerdata/Unlocks.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"

namespace {

struct GameSceneTest : testing::Test, RunFixture {};

// A hidden card ends in "?" and a lane in "| ", so two deals give the same text only when order,
// values and the hidden cards agree.
std::string Cards() {
  std::string all;
  for (const Ref<LaneController>& lane : Board().lanes) {
    for (const Ref<Card>& card : lane->currentLaneCards)
      all += NameOf(card->cardClass) + std::to_string(card->value) + (card->isHidden ? "? " : " ");
    all += "| ";
  }
  return all;
}

TEST_F(GameSceneTest, ARunIsDealtAndThePlayerMayPlay) {
  Begin({.hero = HeroName::Dwarf});
  EXPECT_EQ(Errors(), "");
  ASSERT_TRUE(Game().canPlay);

  List<int> heaps;
  for (int lane = 0; lane < 4; ++lane) {
    heaps.Add(Board().lanes[lane]->currentLaneCards.Count());
    ASSERT_TRUE(Top(lane));
    EXPECT_FALSE(Top(lane)->isHidden);
    EXPECT_TRUE(Top(lane)->isDraggable);
    // Slots count from 0: the top card of a heap of 3 hangs in slot 2.
    EXPECT_EQ(Top(lane)->object->Parent(), Board().lanes[lane]->cardSlots[heaps.Last() - 1]);
  }
  // Which lane gets which heap is left open, so the counts are sorted before they are compared.
  std::sort(heaps.begin(), heaps.end());
  EXPECT_EQ(heaps, List({1, 2, 3, 4}));

  EXPECT_EQ(Hero()->health, 13);
  EXPECT_EQ(In(SlotType::hero), Hero());
  for (const SlotType slot : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
    EXPECT_FALSE(In(slot));
  EXPECT_EQ(Board().currentCardActions, 3);
  EXPECT_TRUE(HasItem(ItemName::Pauldrons));
}

TEST_F(GameSceneTest, TheSameSeedDealsTheSameCards) {
  Begin({}, 7);
  const std::string first = Cards();
  Begin({}, 7);
  EXPECT_EQ(Cards(), first);
  // Without this, a deal that ignored its seed would pass.
  Begin({}, 8);
  EXPECT_NE(Cards(), first);
}

// Whatever they own. The cards come from the day and the number of the deck.
TEST_F(GameSceneTest, TheDaysGameIsTheSameForAll) {
  DateTime::SetTestTime(DateTime::Of(2026, 12, 24, 9));
  const auto deal = [&](GameMode::Mode mode) {
    Begin({.mode = mode, .variant = GameMode::ModeVariant::daily}, 0);
    const HeroData& hero = *CurrentGame().heroData;
    // No hero is asked for, so the one that was chosen is compared along with the cards.
    return Cards() + ToJson(hero);
  };
  const std::string first = deal(GameMode::Mode::standard);
  // From here on the player owns more spells, with holo as their active variant, and more items.
  // The same deal must come out again.
  for (const Held<CardAbility>& spell : GameDataManager::Instance->GetAllNonClassCardAbilities(true)) {
    PlayerUnlocks().unlockedSpellCards.Add(spell->cardName);
    const Held<UnlockedSpellCardVariantData> variant = New<UnlockedSpellCardVariantData>();
    variant->CardName = spell->cardName;
    variant->currentActiveVariant = CardUI::CardVariant::holo;
    PlayerUnlocks().unlockedSpellCardVariantData.Add(variant);
  }
  for (const Held<InventoryItemData>& item : GameDataManager::Instance->GetAllNonClassItems())
    PlayerUnlocks().unlockedItems.Add(item->inventoryItemName);
  EXPECT_EQ(deal(GameMode::Mode::standard), first);
  EXPECT_EQ(PutSpell(SpellName::Leech)->cardUI->currentCardVariant, CardUI::CardVariant::normal);

  deal(GameMode::Mode::advanced);
  // Day, month and year stand one after the other: 24, 12, 2026.
  EXPECT_EQ(Game().generalSeededRandom.Seed(), 24122026);
  Start(GameController::Instance, Game().CoGameOver(true));
  EXPECT_TRUE(WaitForNextDeck());
  // The next deck of the same day puts a 1 in front, which gives 124122026 and so another deal.
  EXPECT_EQ(Game().generalSeededRandom.Seed(), 1'24122026);
}

// Two to fight and two to use lie open, and the strongest monsters come later.
TEST_F(GameSceneTest, EveryOpeningIsFair) {
  for (int seed = 1; seed <= 4; ++seed) {
    Begin({}, seed);
    const auto isMonster = [](const Ref<Card>& card) { return card->isMonsterCard(); };
    EXPECT_EQ(Spells().GetAllTopCards().CountOf(isMonster), 2) << Cards();
    // Hidden cards count too: 8 is the highest monster that may lie in a lane at the start.
    for (const Ref<Card>& monster : Spells().GetAllLaneCards().Where(isMonster))
      EXPECT_LT(monster->value, 9) << Cards();
    for (int i = 0; i < 3; ++i)  // two items, a monster: so it goes on
      EXPECT_EQ(Board().deck[i]->cardClass == CardClass::monster, i == 2);
  }
}

TEST_F(GameSceneTest, AMoveOnASmallBoard) {
  Begin();
  EmptyBoard();
  const Ref<Card> monster = Put(0, CardClass::monster, 7),
                  sword = Put(SlotType::leftHand, CardClass::sword, 4);
  Put(2, CardClass::monster, 9);
  EXPECT_TRUE(Move(sword, 0).wasSuccessful);
  EXPECT_EQ(Errors(), "");
  // The sword's 4 is taken from the monster's 7, and the move costs one of the three actions.
  EXPECT_EQ(monster->value, 3);
  EXPECT_EQ(Board().currentCardActions, 2);
  EXPECT_TRUE(Game().canPlay);

  const Ref<Card> potion = Put(1, CardClass::potion, 5);
  EXPECT_FALSE(Move(potion, 0).wasSuccessful);  // nothing is laid onto a monster
  // A refused move is no error. The potion is back on top of its lane and the player can go on.
  EXPECT_EQ(Errors(), "");
  EXPECT_EQ(Top(1), potion);
  EXPECT_TRUE(Game().canPlay);
}

}  // namespace
