#include <gtest/gtest.h>

#include "board/BoardController.h"
#include "board/Card.h"
#include "board/LaneController.h"
#include "platform/Json.h"
#include "run/CardUI.h"
#include "run/GameController.h"
#include "run/GameSaveData.h"
#include "run/InventoryController.h"
#include "run/RunAccess.h"
#include "spells/CardAbilityController.h"
#include "spells/DeathWarningController.h"
#include "support/RunFixture.h"

namespace {

using enum CardData::CardClass;
constexpr int leftHand = -1, rightHand = -2, onHero = -3, backpack = -4, box = -5;  // besides lanes 0 to 3

struct DeathWarningTest : testing::Test, RunFixture {
  DeathWarningTest() { Begin(); }

  // A small board, with one action left.
  void Begin(int health, const List<ItemName>& items = {}) {
    if (IsOver()) RunFixture::Begin();
    EmptyBoard();
    Hero()->health = health;
    Hero()->maxHealth = Hero()->cardData->maxHealth = 10;
    Board().currentCardActions = 1;
    for (const ItemName item : items) GiveItem(item);
  }
  using RunFixture::Begin;

  // On top of a full lane: the next deal pushes it onto the hero.
  Ref<Card> PutAttacker(int lane, int value) {
    while (Board().lanes[lane]->currentLaneCards.Count() < 3) Put(lane, coin, 1);
    return Put(lane, monster, value);
  }
  void AddSticker(const Ref<Card>& card, StickerName name, int required, int change) {
    const auto sticker = New<StickerData>(name);
    sticker->requiredAmount = required;
    sticker->valueChangeAmount = change;
    card->AddSticker(sticker);
  }

  static Ref<PlayerCardSlot> Slot(int target) {
    return Board().GetPlayerCardSlot(target == leftHand    ? SlotType::leftHand
                                     : target == rightHand ? SlotType::rightHand
                                     : target == onHero    ? SlotType::hero
                                                           : SlotType::backpack);
  }

  // What the player would be told. The check leaves no trace on the board.
  bool Warns(const Ref<Card>& card, int target) {
    BoardController& board = Board();
    board.currentLaneDragTarget = target >= 0 ? board.lanes[target] : Ref<LaneController>();
    board.currentPlayerSlotDragTarget = target < 0 && target != box ? Slot(target) : Ref<PlayerCardSlot>();
    board.shopDragTarget = target == box ? Game().shopController : Ref<ShopController>();
    const std::string before = Snapshot();
    const auto answers = std::make_shared<List<int>>();
    const auto hear = [answers](bool mustWarn) { answers->Add(mustWarn); };
    DeathWarningController& warning = *Game().deathWarningController;
    Start(Game().deathWarningController, warning.CoCheckForDeathWarning(hear, card));
    EXPECT_EQ(answers->Count(), 1);  // without a wait
    EXPECT_EQ(Snapshot(), before);
    isUncertain = warning.spellCheckHasNoCertainOutcome;
    return answers->Count() == 1 && answers->First();
  }
  static std::string Snapshot() {
    List<Ref<Card>> cards = Spells().GetAllLaneCards();
    cards.AddAll(Spells().GetAllPlayerSlotCards());
    cards.Add(Board().heroCard);
    std::string all = std::to_string(Board().currentCardActions);
    for (const ItemName item : Items().itemsOnCooldown) all += " " + NameOf(item);
    for (const Ref<Card>& card : cards) all += "\n" + ToJson(card->GetCardSaveData());
    return all;
  }

  // Whether the hero really dies of it.
  bool Kills(const Ref<Card>& card, int target) {
    if (target == box)
      Sell(card);
    else if (target >= 0)
      Move(card, target);
    else
      Move(card, Slot(target)->playerCardSlotType);
    EXPECT_EQ(Errors(), "");
    return Game().heroIsDead;
  }

  bool isUncertain = false;
};

TEST_F(DeathWarningTest, WhatTheNextTurnBrings) {
  using enum InventoryItemData::InventoryItemName;
  struct Row {
    const char* what;
    int health;
    List<int> attacks, shields;
    List<ItemName> items;
    bool isDeadly;
    bool playDiffers = false;
  };
  const List<Row> rows{
      {"nobody attacks", 1, {}, {}, {}, false},
      {"more than the hero has", 5, {6}, {}, {}, true},
      {"just as much", 5, {5}, {}, {}, true},
      {"less", 5, {4}, {}, {}, false},
      {"together", 5, {3, 2}, {}, {}, true},
      {"a shield wears: 1 comes through", 1, {3, 3}, {5}, {}, true},
      {"which a healthier hero bears", 2, {3, 3}, {5}, {}, false},
      {"3 come through", 3, {8}, {5}, {}, true},
      {"the stronger shield first", 2, {4, 4}, {2, 5}, {}, true},
      {"then the other", 3, {4, 4}, {2, 5}, {}, false},
  };
  for (const Row& row : rows) {
    SCOPED_TRACE(row.what);
    Begin(row.health, row.items);
    for (int i = 0; i < row.attacks.Count(); ++i) PutAttacker(i, row.attacks[i]);
    for (int i = 0; i < row.shields.Count(); ++i)
      Put(i == 0 ? SlotType::leftHand : SlotType::rightHand, shield, row.shields[i]);
    const Ref<Card> sold = Put(SlotType::backpack, sword, 1);
    EXPECT_EQ(Warns(sold, box), row.isDeadly);
    if (!row.playDiffers) EXPECT_EQ(Kills(sold, box), row.isDeadly);
  }
}

}  // namespace
