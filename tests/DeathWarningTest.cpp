/*
 * Checks the warning that a move would kill the hero. ExpectWarningBelow carries most tests: it
 * lays out the same board with growing health, asks Warns each time, and finds the least health
 * that brings no warning. Then Kills really makes the move just below that health and just at it,
 * so that the forecast is measured against the game itself. The tables of rows give a board, a
 * move and that least health, which is the expected damage plus one. The last tests go through the
 * finger and the menu.
 */
#include <gtest/gtest.h>

#include "platform/base/Chance.h"
#include "platform/base/Json.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/Player.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/warning/DeathWarningController.h"
#include "table/warning/PlayerDeathWarningMenuController.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

namespace {

using enum CardData::CardClass;
// The slots are negative so that one int can name a lane or a slot. Target turns them back with -1
// - target: leftHand gives slot 0, onHero 1, rightHand 2 and backpack 3.
constexpr int leftHand = -1, onHero = -2, rightHand = -3, backpack = -4, box = -5;  // or a lane, from 0
// The search for the least health stops at always, so a row that expects it says that the player
// is warned with every health from 1 to 20.
constexpr int maxHealth = 10, always = 21;

// Where the dice, or what nobody can see, decide in the end.
enum class InPlay { AsWarned, Otherwise };

// The run is kept from one board to the next, since many boards are tried for a single row.
struct DeathWarningTest : testing::Test, RunFixture {
  DeathWarningTest() { Begin(); }

  // A small board, with one action left.
  void Begin(int health) {
    // A move that was really made may have ended the run, and then a new one is needed. Otherwise
    // it is enough to clear the board, which is done in either case.
    if (IsOver() || !Game().canPlay) RunFixture::Begin();
    EmptyBoard();
    Hero()->health = health;
    // The maximum is kept in two places, on the card and in its data, and both are set so that
    // they agree.
    Hero()->maxHealth = Hero()->cardData->maxHealth = maxHealth;
    // With one action left the tested move is the last of the turn, so what attacks next counts
    // for the warning too. Rows that want the move alone raise this number.
    Board().currentCardActions = 1;
    Game().turn = 2;  // decides whom items strike
  }
  using RunFixture::Begin;

  // On top of a full lane: the next deal pushes it onto the hero.
  Ref<Card> PutAttacker(int lane, int value) {
    while (Board().lanes[lane]->currentLaneCards.Count() < 3) Put(lane, coin, 1);
    // Cards that lie in the lane already count towards the three below, so a layout can put its
    // own cards there first. The attacker is the fourth and fills the lane.
    return Put(lane, monster, value);
  }

  // The box must be asked for first: it is negative as well and would otherwise be turned into
  // slot 4.
  static DropTarget Target(int target) {
    if (target == box) return {.shop = Game().shopController};
    if (target >= 0) return {.lane = Board().lanes[target]};
    return {.slot = Board().GetPlayerCardSlot(SlotType(-1 - target))};
  }

  // What the player would be told. The check leaves no trace on the board.
  bool Warns(const Ref<Card>& card, int target) {
    // The check is given just the card. Where it would fall has to be told to the board
    // beforehand.
    Board().SetDragTarget(Target(target));
    const std::string before = Snapshot();
    // The list is shared with the callback, so that it still exists if the coroutine should answer
    // after this function has returned.
    const auto answers = std::make_shared<List<int>>();
    const auto hear = [answers](bool mustWarn) { answers->Add(mustWarn); };
    DeathWarningController& warning = *Game().deathWarningController;
    Start(Game().deathWarningController, warning.CoCheckForDeathWarning(hear, card));
    // The answer must come within Start, and exactly once: a second one or a late one fails here.
    EXPECT_EQ(answers->Count(), 1);  // without a wait
    // The check has to play the move through in thought. Any action spent, item used up or card
    // changed on the real board would show in this comparison.
    EXPECT_EQ(Snapshot(), before);
    // Kept for the tests that ask whether the outcome was certain, since the next check overwrites
    // it.
    isUncertain = warning.spellCheckHasNoCertainOutcome;
    return answers->Count() == 1 && answers->First();
  }
  // Gathers the actions left, the items on cooldown and the save data of the cards in the lanes,
  // in the slots and of the hero as one text, so that two states can be compared and a difference
  // can be read.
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
    // The seed is set anew before each move, so that a move with dice goes the same way in every
    // run of the tests.
    Chance::SetSeed(1);  // whoever a shape shifts into
    Move(card, Target(target));
    // The run can be over before the hero falls, because a monster in his backpack strikes after
    // the last card. Up to ten waits of 0.3 seconds give it the time, and the loop ends early when
    // he is dead.
    for (int i = 0; i < 10 && IsOver() && !Game().heroIsDead; ++i) Wait(0.3f);  // what he carries strikes
    EXPECT_EQ(Errors(), "");
    return Game().heroIsDead;
  }

  // With less health than that the move is deadly, and the player is told. Then it is really made, with as
  // much and with one less.
  template <class LayOut>
  void ExpectWarningBelow(int leastHealth, InPlay play, int target, const LayOut& layOut) {
    // Every question and every real move gets a fresh board. Kills changes the board for good, and
    // the card returned by the layout belongs to just that board.
    const auto board = [&](int health) {
      Begin(health);
      return layOut();
    };
    // Goes up from 1 and stops at the first health without a warning. With a blow of 5 there are
    // warnings at 1 to 5 and none at 6, so least becomes 6.
    int least = 1;
    while (least < always && Warns(board(least), target)) ++least;
    EXPECT_EQ(least, leastHealth);
    // Where chance or a hidden card decides, only the warning can be expected. What really happens
    // may differ, so the move isn't made.
    if (play == InPlay::Otherwise) return;
    // At a least health of 1 no blow is to be feared, and there is nothing below it to try. Above
    // the maximum the move is made with 10: a row that expects 14 must still kill then.
    if (least > 1) EXPECT_TRUE(Kills(board(std::min(least - 1, maxHealth)), target));
    // A hero with more than his maximum would be another case, so the surviving side is left out
    // for such rows.
    if (least <= maxHealth) EXPECT_FALSE(Kills(board(least), target));
  }

  bool isUncertain = false;
};

TEST_F(DeathWarningTest, WhatTheNextTurnBrings) {
  using enum InventoryItemData::InventoryItemName;
  struct Row {
    const char* what;
    List<int> attacks, shields;
    List<ItemName> items;
    int leastHealth;
    InPlay play = InPlay::AsWarned;
  };
  // A shield of 5 against blows of 3 and 3 keeps 2 after the first and lets 1 through at the
  // second, hence 2. The Fairy against 4 and 4 needs 5: at 5 the first blow leaves 1 and she stops
  // the second, at 4 she is spent on the first. The Pike takes 3 from a lone 4. Beside a 1 it may
  // hit either, and the warning reckons with the luckier case, 1 + 1, hence 3.
  const List<Row> rows{
      {"nobody attacks", {}, {}, {}, 1},
      {"one", {5}, {}, {}, 6},
      {"two", {3, 2}, {}, {}, 6},
      {"a shield wears", {3, 3}, {5}, {}, 2},
      {"a shield breaks", {8}, {5}, {}, 4},
      {"the stronger shield first", {4, 4}, {2, 5}, {}, 3},
      {"the Fairy", {6}, {}, {Fairy}, 1},
      {"the Fairy stops one, not two", {4, 4}, {}, {Fairy}, 5},
      {"the Cloak", {6}, {}, {Cloak}, 1},
      {"is spent on an exact blow, too", {9, 9}, {}, {Cloak}, 10},
      {"too weak for the Chest", {4}, {}, {Chest}, 5},
      {"the Chest", {5}, {}, {Chest}, 4},
      {"Pauldrons, with no action left", {4}, {}, {Pauldrons}, 5},
      {"powder", {9}, {}, {Blindingpowder}, 3},
      {"the Pike meets a lone monster", {4}, {}, {Pike}, 2},
      {"not two", {4, 1}, {}, {Pike}, 3, InPlay::Otherwise},
      {"the mirror weakens the next attack", {5, 7}, {7}, {Pocketmirror}, 4},
  };
  for (const Row& row : rows) {
    SCOPED_TRACE(row.what);
    // A sword of 1 out of the backpack goes into the box. The move itself does no harm and uses
    // the last action, so what is measured is the next turn alone.
    ExpectWarningBelow(row.leastHealth, row.play, box, [&] {
      for (const ItemName item : row.items) GiveItem(item);
      for (int i = 0; i < row.attacks.Count(); ++i) PutAttacker(i, row.attacks[i]);
      // The first shield goes into the left hand, the second into the right, so a row can have two
      // at most.
      for (int i = 0; i < row.shields.Count(); ++i)
        Put(i == 0 ? SlotType::leftHand : SlotType::rightHand, shield, row.shields[i]);
      return Put(SlotType::backpack, sword, 1);
    });
  }
}

TEST_F(DeathWarningTest, WhatTheMoveItselfDoes) {
  using enum InventoryItemData::InventoryItemName;
  using enum StickerData::StickerName;
  // Stands for no sticker: a row that leaves the sticker out gets this value, and the layout then
  // adds none. So no row of this table can test it.
  constexpr StickerName plain = QuickDraw;
  struct Row {
    const char* what;
    ItemName item;
    CardClass dragged;
    int value, from, target;
    List<int> attacks;  // of the next turn
    int leastHealth;
    StickerName sticker = plain;
    InPlay play = InPlay::AsWarned;
  };
  // The hero holds a shield of 5 in each row. A monster of 7 dropped on him passes it by and needs
  // 8, while dropped on the shield it leaves 2 and needs 3. With an attack of 9, 4 come through,
  // so a potion of 2 lowers the need from 5 to 3. A mimic counts as 1 until it is known: 1 + 4
  // gives 6.
  const List<Row> rows{
      {"a blow", none, monster, 7, 3, onHero, {}, 8},
      {"the Cloak", Cloak, monster, 7, 3, onHero, {}, 1},
      {"too weak for the Chest", Chest, monster, 4, 3, onHero, {}, 5},
      {"the Chest", Chest, monster, 5, 3, onHero, {}, 4},
      {"Pauldrons", Pauldrons, monster, 4, 3, onHero, {}, 4},
      {"the Fairy", Fairy, monster, 9, 3, onHero, {}, 1},
      {"a shield of 5", none, monster, 7, 3, rightHand, {}, 3},
      {"and the Chest, which needs a hard blow", Chest, monster, 7, 3, rightHand, {}, 3},
      {"a piercing blow", none, monster, 3, 3, rightHand, {}, 4, ShieldPierce},
      {"the shield wears", none, monster, 3, 3, rightHand, {5}, 4},
      {"a mimic doesn't tell its strength", none, monster, 9, 3, onHero, {}, 2, mimic, InPlay::Otherwise},
      {"what else kills is known", none, monster, 9, 3, onHero, {9}, 6, mimic, InPlay::Otherwise},

      {"a thorny potion kills first", none, potion, 9, 3, leftHand, {}, 2, WhenMovedDealDamageToHero},
      {"a thorny card moved aside", none, coin, 1, 3, 2, {}, 2, WhenMovedDealDamageToHero},
      {"a cursed sword", none, sword, 6, 3, leftHand, {}, 7, DamageOnEquip},
      {"a cursed potion heals first", none, potion, 4, 3, leftHand, {}, 1, DamageOnEquip},
      {"a card moved aside ends no turn", none, coin, 1, 3, 2, {9}, 1},
      {"but a heavy one", none, coin, 1, 3, 2, {9}, 5, WhenMovedLoseCardAction},

      {"a potion", none, potion, 2, 3, leftHand, {9}, 3},
      {"in bad air", none, potion, 2, 3, leftHand, {9}, 5, HealBlock},
      {"the Elixir", Elixir, potion, 8, 3, leftHand, {16}, 4},
      {"the Flask", Flask, potion, 1, 3, leftHand, {10}, 2},
      {"the Goblet", Goblet, coin, 1, 3, leftHand, {9}, 2},
      {"the Voucher", Voucher, sword, 1, 3, box, {9}, 2},
      {"the cursed coin", Cursedcoin, sword, 1, 3, box, {9}, 2},

      {"a sword", none, sword, 3, leftHand, 0, {9}, 2},
      {"the Whetstone", Whetstone, sword, 4, leftHand, 0, {9, 9}, 8},
      {"the Fang drinks of the dead", Fang, sword, 2, leftHand, 0, {9}, 3},
  };
  for (const Row& row : rows) {
    SCOPED_TRACE(row.what);
    ExpectWarningBelow(row.leastHealth, row.play, row.target, [&] {
      if (row.item != none) GiveItem(row.item);
      // Put before the dragged card, so that the rows that aim at the right hand find the shield
      // there.
      Put(SlotType::rightHand, shield, 5);
      for (int i = 0; i < row.attacks.Count(); ++i) PutAttacker(i, row.attacks[i]);
      // The dragged card starts in a lane, mostly 3, so that the attackers can fill the lanes from
      // 0. Only a start in the left hand needs the other form of Put.
      const Ref<Card> card = row.from == leftHand ? Put(SlotType::leftHand, row.dragged, row.value)
                                                  : Put(row.from, row.dragged, row.value);
      if (row.sticker != plain) AddSticker(card, row.sticker);
      return card;
    });
  }
}

TEST_F(DeathWarningTest, WhatSpellsDo) {
  using enum CardAbility::CardName;
  struct Row {
    SpellName spell;
    int target;
    List<int> attacks;
    int leastHealth;
    InPlay play = InPlay::AsWarned;
  };
  // The expected health tells what the spell is worth: against a 5 that strikes, 6 means that it
  // doesn't help and 1 that nothing gets through. Both Equalize rows need 5, so 1 and 2 as well as
  // 2 and 3 end as 4 damage: the means 1.5 and 2.5 both come out as 2, as when halves go to the
  // even number.
  const List<Row> rows{
      {Bash, onHero, {5}, 6},
      {Bloodgold, 0, {5}, 1},
      {Aim, onHero, {5}, 6},
      {Ambush, 0, {5}, 3},
      {Horn, onHero, {5}, 1},
      {Pickpocket, 0, {7}, 3},
      {Meditate, onHero, {7}, 2},
      {Impale, 0, {5}, 3},
      {Vision, onHero, {5}, 2},
      {Replenish, onHero, {5}, 6},
      {Barrage, onHero, {5}, 1},
      {Flee, onHero, {5}, 1},
      {Deny, 0, {5}, 1},
      {Cleave, 1, {5}, 3},
      {Siphon, onHero, {5}, 2},
      {Push, 0, {5, 6}, 3},
      {Leech, 0, {3, 5}, 6},
      {Revenge, 0, {9}, 1},
      {Support, onHero, {5}, 3},
      {Peek, onHero, {5}, 6},
      {Stab, 0, {5}, 3},
      {Crush, 0, {9}, 2},
      {Vigor, onHero, {5}, 4},
      {Swipe, onHero, {5}, 4},
      {Weaken, 0, {5}, 2},
      {Equalize, 0, {1, 2}, 5},
      {Equalize, 0, {2, 3}, 5},
      {Profit, 0, {7}, 3},
      {Greed, 0, {5, 6}, 9},
      {Splinter, 3, {0, 0, 5}, 4},
      {Spark, 0, {7}, 3},
      {Bloodpact, 0, {5}, always},
      {Charm, 0, {5}, 1},
      {Doom, onHero, {5, 6}, 1},
      {Shapeshift, onHero, {12}, 1},
      {Shapeshift, onHero, {13}, always, InPlay::Otherwise},  // the new hero's item may save him
      {Gaze, onHero, {5}, 6},
      {Devour, 0, {5, 2}, 6},
      {Poison, onHero, {5}, 3},
      {Death, 0, {5}, 1},
      {Shackle, onHero, {5}, 4},
      {Pray, onHero, {5}, 6},
  };
  for (const Row& row : rows) {
    SCOPED_TRACE(NameOf(row.spell));
    ExpectWarningBelow(row.leastHealth, row.play, row.target, [&] {
      // A 0 leaves the lane empty. Splinter uses this to have its attacker in lane 2, right beside
      // the lane 3 that it aims at.
      for (int i = 0; i < row.attacks.Count(); ++i)
        if (row.attacks[i] > 0) PutAttacker(i, row.attacks[i]);
      // The board around the spell is the same in each row, so that spells that uncover, use a
      // sword or look at the backpack find something. The hidden monster lies under the coin in
      // lane 3.
      PutHidden(3, monster, 1);
      Put(3, coin, 1);
      Put(SlotType::rightHand, sword, 2);
      Put(SlotType::backpack, potion, 3);
      return PutSpell(row.spell);
    });
  }
}

TEST_F(DeathWarningTest, WhatBelongsTogether) {
  using enum InventoryItemData::InventoryItemName;
  using enum StickerData::StickerName;
  // Each row brings a whole layout, as these cases depend on several items, stickers and cards at
  // once. The layout runs for every health tried, so it must build the same board each time.
  struct Row {
    const char* what;
    int leastHealth, target;
    std::function<Ref<Card>()> layOut;
  };
  // Hands the card back, so that a layout can add the sticker and return the card in one line.
  const auto with = [&](const Ref<Card>& card, StickerName sticker) {
    AddSticker(card, sticker);
    return card;
  };
  const auto actions = [](int count) { Board().currentCardActions = count; };
  // With a maximum of 1 any health from 2 up is more than he should have, which is the condition
  // for the harder blows. The mode outlives the board and is set back after each row.
  const auto beOverhealedHighUp = [&] {
    CurrentGame().gameMode->mode = GameMode::Mode::ascension;
    Player().highscores->GetAscensionHighscoreForHero(CurrentGame().heroData->heroName)->current = 7;
    Hero()->maxHealth = Hero()->cardData->maxHealth = 1;
  };
  // Three monsters already lie on top when the coin is sold and lane 3 shows what was hidden. Only
  // the 3 strikes, so a least health of 4 says that neither item has stepped in.
  const auto uncoverAFourthMonster = [&](ItemName item) {
    // Copies what it needs: the function runs long after this helper has returned, when its
    // parameters are gone.
    return [=, this] {
      GiveItem(item);
      Board().revealedMonsterCards = 2;
      PutAttacker(0, 3);
      for (const int lane : {1, 2}) Put(lane, monster, 1);
      PutHidden(3, coin, 1);
      PutHidden(3, monster, 1);
      return Put(3, coin, 1);
    };
  };
  // The monster of 9 is hidden under a coin in lane 3, so it can't strike in the next deal but can
  // be turned up by the spell.
  const auto turnUpForApple = [&](SpellName spell) {
    return [=, this] {
      GiveItem(Apple);
      PutAttacker(0, 7);
      PutHidden(3, monster, 9);
      Put(3, coin, 1);
      return PutSpell(spell);
    };
  };
  // The count starts at 1, so the one hidden monster brings it to 2. If it were counted when it
  // lights up and again when it lies on top, it would be 3, the count at which the Crossbow shoots
  // in WhatOtherItemsDo.
  const auto lightUpOnce = [&](List<ItemName> items, int attack) {
    return [=, this] {
      for (const ItemName item : items) GiveItem(item);
      Board().revealedMonsterCards = 1;
      PutAttacker(0, attack);
      PutHidden(1, monster, 1);
      // The card above the hidden monster has to go. With the Soulflame that is done by a fight, a
      // sword of 3 against a monster of 3, otherwise by selling a coin. Hence the different
      // targets in the rows.
      const bool isFight = items.Contains(Soulflame);
      const Ref<Card> top = Put(1, isFight ? monster : coin, 3);
      return isFight ? Put(SlotType::leftHand, sword, 3) : top;
    };
  };
  // Turns a layout that just prepares the board into one that returns the spell to be played,
  // which is laid out last.
  const auto castWith = [&](SpellName spell, std::function<void()> layOut) {
    return [=, this] {
      layOut();
      return PutSpell(spell);
    };
  };
  const auto meetBarkeeper = [&] { with(PutAttacker(0, 5), barkeeper); };
  // The lane is filled with monsters instead of coins, and the last one, the 5, lies on top and
  // strikes. So no coin is on the board except the one that the spell brings.
  const auto sweepOntoShield = [&] {
    GiveItem(Broom);
    for (const int value : {1, 1, 1, 5}) Put(0, monster, value);
    Put(SlotType::rightHand, shield, 1);
  };
  // Without a deck nothing new is dealt, and the lanes are shortened to the given number of rows
  // out of 4. With the usual single row one card fills a lane.
  const auto useUpDeck = [&](int rowsLeft = 1) {
    Board().deck.Clear();
    for (const Ref<LaneController>& lane : Board().lanes)
      lane->blockedSlotsOffset = lane->lowestCommonBlockedSlotsOffset = 4 - rowsLeft;
  };
  // As elsewhere the number after the text is the damage plus one. Mostly a row is built so that
  // the wrong order of two effects, or counting one twice, would give another number.
  const List<Row> rows{
      {"three monsters on top are enough: no fourth comes for the Apple", 4, box,
       uncoverAFourthMonster(Apple)},
      {"nor for the Crossbow", 4, box, uncoverAFourthMonster(Crossbow)},
      {"Aim turns up a monster for the Apple", 7, onHero, turnUpForApple(SpellName::Aim)},
      {"so does Vision", 3, onHero, turnUpForApple(SpellName::Vision)},
      {"and Discover", 7, 3, turnUpForApple(SpellName::Discover)},
      {"the Soulflame may light up a monster for the Apple", 3, box,
       [&] {
         for (const ItemName item : {Apple, Soulflame}) GiveItem(item);
         PutHidden(0, monster, 1);
         PutAttacker(0, 2);
         with(Put(1, coin, 1), WhenMovedDealDamageToHero);
         return Put(SlotType::backpack, sword, 1);
       }},
      {"but only once, though it lies on top then", 4, 1, lightUpOnce({Apple, Soulflame}, 4)},
      {"nor does it count twice for the Crossbow", 5, 1, lightUpOnce({Crossbow, Soulflame}, 4)},
      {"the Lookinglass shows it once, too", 4, box, lightUpOnce({Apple, Lookinglass}, 4)},
      {"to the Crossbow as well", 5, box, lightUpOnce({Crossbow, Lookinglass}, 4)},
      {"but one that turns up on a full lane strikes as well", 6, leftHand,
       [&] {
         // Two coins, the hidden monster and the 9 fill lane 0, so whatever is uncovered there
         // when the 9 goes still lies on a lane that can push it down.
         for (const ItemName item : {Apple, Smokebomb}) GiveItem(item);
         for (int i = 0; i < 2; ++i) Put(0, coin, 1);
         PutHidden(0, monster, 1);
         Put(0, monster, 9);
         PutAttacker(1, 5);
         return Put(3, coin, 1);
       }},
      {"the Apple comes too late for the blow that has made the Collar strike", 4, onHero,
       [&] {
         // With three actions the turn doesn't end, so the 3 of the blow is all that counts. If
         // the Apple helped in time the need would be less than 4.
         actions(3);
         GiveItem(Apple);
         GiveItem(Collar);
         PutHidden(1, monster, 1);
         Put(1, monster, 1);
         return Put(0, monster, 3);
       }},
      {"a coin thrown with the Ring costs an action", 6, 1,
       [&] {
         GiveItem(Ring);
         PutAttacker(0, 5);
         Put(1, monster, 9);
         return Put(2, coin, 1);
       }},
      {"what is too much of it enrages the neighbour", 2, 1,
       [&] {
         // The coin of 3 has 2 more than the monster of 1 needs. They reach the neighbour with the
         // rage sticker, whose answer costs 1.
         GiveItem(Ring);
         actions(3);
         with(Put(0, monster, 9), rage);
         Put(1, monster, 1);
         return Put(2, coin, 3);
       }},
      {"the last action is lost to a card in front", 6, box,
       [&] {
         // One of the two actions goes to the move and the other to the card with QuickDraw. So
         // the turn ends and the 5 strikes, which it wouldn't with an action left.
         actions(2);
         PutAttacker(0, 5);
         with(Put(1, coin, 1), QuickDraw);
         return Put(SlotType::backpack, sword, 1);
       }},
      {"or to one in a hand", 6, box,
       [&] {
         actions(2);
         PutAttacker(0, 5);
         with(Put(SlotType::leftHand, sword, 1), QuickDraw);
         return Put(SlotType::backpack, sword, 1);
       }},
      {"Hoerni makes everybody stronger", 7, box,
       [&] {
         PutAttacker(0, 5);
         const Ref<Card> boss = with(Put(1, monster, 3), hoerni);
         // Sets the counter one short of its trigger, so that the tested action sets the sticker
         // off. The attacker grows from 5 to 6, which needs 7.
         boss->cardActionAmountCounter = boss->FirstSticker(hoerni)->cardActionTriggerAmount - 1;
         return Put(SlotType::backpack, sword, 1);
       }},
      {"a shield that is thrown blocks no more", 6, 1,
       [&] {
         // The shield of 3 could have stopped part of the 5, but it is gone when the attacker
         // comes: the full blow needs 6.
         GiveItem(Spikes);
         PutAttacker(0, 5);
         Put(1, monster, 9);
         return Put(SlotType::leftHand, shield, 3);
       }},
      {"a curse out of the backpack", 5, leftHand,
       [&] {
         // Enough actions are left that no turn follows, so the 4 of the curse stands alone.
         actions(3);
         return with(Put(SlotType::backpack, sword, 4), DamageOnEquip);
       }},
      {"a thorny card in front moves when cards are dealt", 2, box,
       [&] {
         with(Put(0, coin, 1), WhenMovedDealDamageToHero);
         return Put(SlotType::backpack, sword, 1);
       }},
      {"Bash with a sword in the other hand does nothing", 6, onHero,
       [&] {
         PutAttacker(0, 5);
         Put(SlotType::rightHand, sword, 4);
         return PutSpell(SpellName::Bash);
       }},
      {"high up, thorns hurt twice as much when he is overhealed", 3, 1,
       [&] {
         // The thorn costs 1, doubled 2, hence 3. In the next row the curse of 3 becomes 6, hence
         // 7.
         beOverhealedHighUp();
         return with(Put(0, coin, 1), WhenMovedDealDamageToHero);
       }},
      {"and so does a curse", 7, leftHand,
       [&] {
         beOverhealedHighUp();
         return with(Put(0, sword, 3), DamageOnEquip);
       }},
      {"but the Fairy sees the whole blow", 1, onHero,
       [&] {
         // Doubled, the blow of 4 is 8. With 5 health the plain 4 wouldn't kill and the Fairy
         // would have no reason to act, so she has to look at the 8.
         beOverhealedHighUp();
         GiveItem(Fairy);
         return Put(0, monster, 4);
       }},
      {"a monster in the backpack strikes when the last card has fallen", 6, 0,
       [&] {
         // The sword kills the only monster in the lanes and the deck is empty, so the run ends
         // although actions are left. Then the 5 from the backpack strikes.
         actions(3);
         Board().deck.Clear();
         Put(SlotType::backpack, monster, 5);
         Put(0, monster, 1);
         return Put(SlotType::leftHand, sword, 2);
       }},
      {"the Cloak helps only once: the monster strikes again", 6, onHero,
       [&] {
         // The Cloak stops the first blow. As no other card is left the same monster comes again,
         // now with its full 5.
         GiveItem(Cloak);
         useUpDeck();
         return Put(0, monster, 5);
       }},
      {"the ghoul flees into a deck to which a negative card has brought others: all go on attacking", 14,
       onHero,
       [&] {
         // With two rows open each coin and its monster fill a lane. Both monsters strike, 6 + 7,
         // and need 14: one of them alone would give 7 or 8.
         useUpDeck(2);
         Put(0, coin, 1);
         with(Put(0, monster, 6), ghoul);
         Put(1, coin, 1);
         Put(1, monster, 7);
         const Ref<Card> spell = PutSpell(SpellName::Favor);
         spell->cardUI->currentCardVariant = CardUI::CardVariant::negative;
         return spell;
       }},
      {"wherever the halves of a monster jump, one fills its lane and strikes", 5, 1,
       [&] {
         // The lanes beside the monster hold two and three coins. A half that goes to lane 2 makes
         // it full, and the expected 4 damage is the greater half of 7.
         for (const int lane : {0, 0, 2, 2, 2}) Put(lane, coin, 1);
         Put(1, monster, 7);
         return PutSpell(SpellName::Split);
       }},
      {"a mirrored monster strikes, too", 9, 0,
       [&] {
         useUpDeck();
         Put(0, monster, 4);
         return PutSpell(SpellName::Mirror);
       }},
      {"who flees from the last monster meets it again, 2 stronger, and then the one that he carries", 8,
       onHero,
       [&] {
         // The last monster returns with 5 instead of 3, and the 2 from the backpack comes on top:
         // 7 damage, hence 8.
         useUpDeck();
         Put(0, monster, 3);
         Put(SlotType::backpack, monster, 2);
         return PutSpell(SpellName::Flee);
       }},
      {"who has sold something meets it again, and not yet the one that he carries", 4, onHero,
       castWith(SpellName::Heist,
                [&] {
                  // The sold coin changes the outcome: there is still a card to come back, so the
                  // run isn't over and only the 3 strikes, not the 4 in the backpack.
                  useUpDeck();
                  Board().cardsSold.Add(New<CardData>(coin, 1));
                  Put(0, monster, 3);
                  Put(SlotType::backpack, monster, 4);
                })},
      {"the Mask sends a monster out of the game when every lane is full: it was the last one", 9, box,
       [&] {
         // With one row, a monster in each of the lanes 1 to 3 leaves no room for the sold 9. The
         // three strike with 1 each and the one in the backpack with 5, which makes 8.
         GiveItem(Mask);
         useUpDeck();
         for (const int lane : {1, 2, 3}) Put(lane, monster, 1);
         Put(SlotType::backpack, monster, 5);
         return Put(0, monster, 9);
       }},
      {"Meditate has left the hand when the Belt looks at it", 4, onHero,
       castWith(SpellName::Meditate,
                [&] {
                  GiveItem(Belt);
                  PutAttacker(0, 9);
                  PutSpell(SpellName::Ambush, SlotType::rightHand);
                })},
      {"Blades make a pair for the Belt", 3, onHero,
       castWith(SpellName::Blades,
                [&] {
                  GiveItem(Belt);
                  PutAttacker(0, 5);
                  Put(SlotType::rightHand, sword, 1);
                })},
      {"Death's curse leaves with its card, and feeds the next attacker", 7, 2,
       castWith(SpellName::Death,
                [&] {
                  // The curse goes away together with its card, and that makes the second attacker
                  // 4 instead of 3. With the 2 of the first it is 6 damage.
                  PutAttacker(0, 2);
                  with(PutAttacker(1, 3), IncreaseOnStickerRemove);
                  Put(2, coin, 1);
                })},
      {"and so does that of Bloodgold", 5, 0,
       castWith(SpellName::Bloodgold,
                [&] {
                  PutAttacker(0, 9);
                  with(PutAttacker(1, 3), IncreaseOnStickerRemove);
                })},
      {"what the Hook pulls out covers Rage too late for a holo card's blow", 2, onHero,
       [&] {
         GiveItem(Hook);
         Put(0, monster, 9);
         PutHidden(1, sword, 1);
         with(Put(1, monster, 9), rage);
         const Ref<Card> spell = PutSpell(SpellName::Favor);
         spell->cardUI->currentCardVariant = CardUI::CardVariant::holo;
         return spell;
       }},
      {"who is held up by the Shoulderpads comes too late for the Hook: nothing covers the attacker", 9,
       onHero,
       castWith(SpellName::Support,
                [&] {
                  GiveItem(Hook);
                  GiveItem(Shoulderpads);
                  Put(0, coin, 1);
                  Put(0, monster, 9);
                  PutHidden(1, sword, 1);
                  PutAttacker(1, 9);
                  PutHidden(2, sword, 1);
                  Put(2, coin, 1);
                  Put(SlotType::backpack, sword, 1);
                })},
      {"Favor draws a coin, and the Goblet heals", 3, onHero,
       castWith(SpellName::Favor,
                [&] {
                  GiveItem(Goblet);
                  PutAttacker(0, 5);
                })},
      {"and so it does when a coin is stolen", 3, onHero,
       castWith(SpellName::Steal,
                [&] {
                  GiveItem(Goblet);
                  PutAttacker(0, 5);
                })},
      {"the Broom leaves half of a drawn coin to the shield", 3, onHero,
       castWith(SpellName::Favor, sweepOntoShield)},
      {"and of a stolen one", 4, onHero, castWith(SpellName::Steal, sweepOntoShield)},
      {"the barkeeper suffers from the drawn coin", 2, onHero, castWith(SpellName::Favor, meetBarkeeper)},
      {"and from what the stolen one brings", 2, onHero, castWith(SpellName::Steal, meetBarkeeper)},
      {"whoever turns up, the Cloak's excess strikes the same", 7, box,
       [&] {
         GiveItem(Cloak);
         PutAttacker(0, 9);
         PutAttacker(1, 6);
         PutHidden(2, coin, 1);
         Put(3, monster, 20);
         Put(3, coin, 1);
         return Put(2, coin, 1);
       }},
      {"the Pike enrages", 2, box,
       [&] {
         GiveItem(Pike);
         with(Put(0, monster, 9), rage);
         return Put(SlotType::backpack, sword, 1);
       }},
      {"so does the mirror", 2, rightHand,
       [&] {
         // The shield of 5 stops the blow completely, and three actions keep the turn open. So the
         // 1 that hurts is the answer of the monster that the mirror has struck.
         GiveItem(Pocketmirror);
         actions(3);
         with(Put(0, monster, 9), rage);
         Put(SlotType::rightHand, shield, 5);
         return Put(1, monster, 5);
       }},
      {"bait in the backpack", 2, box,
       [&] {
         GiveItem(Bait);
         with(Put(SlotType::backpack, monster, 9), rage);
         return Put(0, sword, 1);
       }},
      {"a monster caught in a hand blocks the next one", 7, onHero,
       [&] {
         GiveItem(ItemName::Trap);
         PutAttacker(0, 6);
         return Put(1, monster, 2);
       }},
      {"nobody is left to attack", 1, 0,
       [&] {
         PutAttacker(0, 9);
         return Put(SlotType::leftHand, sword, 9);
       }},
      {"many dice, and nothing to fear", 1, onHero,
       [&] {
         // Four monsters leave the dice many ways to fall. No turn ends and nobody strikes, so the
         // answer must be a clear no, and without a wait.
         actions(3);
         for (int lane = 0; lane < 4; ++lane) Put(lane, monster, 6);
         return PutSpell(SpellName::Barrage);
       }},
  };
  for (const Row& row : rows) {
    SCOPED_TRACE(row.what);
    ExpectWarningBelow(row.leastHealth, InPlay::AsWarned, row.target, row.layOut);
    // Begin doesn't touch the mode, so without this the rows after one that is high up would be
    // played in the ascension mode.
    CurrentGame().gameMode->mode = GameMode::Mode::standard;
  }
}

// Each among cards that show its numbers.
TEST_F(DeathWarningTest, WhatOtherSpellsDo) {
  using enum CardAbility::CardName;
  // The spell is kept apart from the layout, since each row lays out its cards first and then
  // plays the spell that also names the row.
  struct Row {
    SpellName spell;
    int target, leastHealth;
    std::function<void()> layOut;
    InPlay play = InPlay::AsWarned;
  };
  const auto attacker = [&](int value) { return [this, value] { PutAttacker(0, value); }; };
  // The target lane gets one card, while the threat comes from lane 0. So a spell aimed at lane 1
  // acts on a card that wouldn't strike by itself.
  const auto onto = [&](CardClass cardClass, int value, int attack) {
    return [=, this] {
      PutAttacker(0, attack);
      Put(1, cardClass, value);
    };
  };
  const auto inFront = [&](int value) {  // of a monster of 9
    return [=, this] {
      // Two coins, the 9 and the front monster fill the lane. The two Deny rows differ just in the
      // value in front: with 6 nothing is to be feared, with 7 the damage jumps to the 9 of the
      // one behind.
      for (int i = 0; i < 2; ++i) Put(0, coin, 1);
      for (const int each : {9, value}) Put(0, monster, each);
    };
  };
  // The shield starts with 1, so what the hero still suffers tells what it has become: with
  // Strength it stops 3 of 5, with Focus 5 of 9.
  const auto holding = [&](int shieldValue, int attack) {  // no other item is in sight
    return [=, this] {
      for (const int value : {1, 1, 1, attack}) Put(0, monster, value);
      Put(SlotType::rightHand, shield, shieldValue);
    };
  };
  const List<Row> rows{
      {Buff, 0, 8, attacker(5)},
      {Strength, onHero, 3, holding(1, 5)},
      {Focus, onHero, 5, holding(1, 9)},
      {Poise, onHero, 6, attacker(5)},
      {Frenzy, onHero, 3, attacker(5)},
      {Lash, onHero, 3, attacker(5)},
      {Betrayal, 1, 3, onto(monster, 3, 5)},
      {Swap, 0, 3, onto(coin, 2, 5)},
      {Clear, onHero, 5,
       [&] {
         PutAttacker(0, 5);
         AddSticker(Put(1, coin, 1), StickerName::CardCanNotBeSold);
       }},
      {Deny, 0, 1, inFront(6)},
      {Deny, 0, 10, inFront(7)},
      {Leak, onHero, always, attacker(5)},
      {Sacrifice, onHero, 6, attacker(5)},
      {Chaos, onHero, 1,
       [&] {
         // Three spells under the monster fill the lane, so that the lane is full without a coin.
         for (int i = 0; i < 3; ++i) PutSpell(0, Study);
         Put(0, monster, 5);
       }},
      {Overflow, 1, 1, attacker(5)},
      {Fuse, 1, 1, attacker(5)},
      {Deadlyshot, onHero, 1, attacker(5)},
      {Alchemy, 1, 4,
       [&] {
         // onto only returns a function, so it has to be called here to lay out the cards. The
         // maximum is raised afterwards, because Begin has set it to 10 before the layout.
         onto(sword, 1, 13)();
         Hero()->maxHealth = Hero()->cardData->maxHealth = 20;
       },
       InPlay::Otherwise},
      {Morph, rightHand, 14, holding(1, 21), InPlay::Otherwise},
      {Study, 1, 6, onto(sword, 1, 5)},
      {Blades, onHero, 6, attacker(5)},
      {Favor, onHero, 6, attacker(5)},
      {Sharpen, onHero, 6, attacker(5)},
      {Supply, onHero, 6, attacker(5)},
      {Map, onHero, 6, attacker(5)},
      {Heist, onHero, 6, attacker(5)},
      {Steal, onHero, 6, attacker(5)},
      {Discover, 0, 6, attacker(5)},
  };
  for (const Row& row : rows) {
    SCOPED_TRACE(NameOf(row.spell));
    ExpectWarningBelow(row.leastHealth, row.play, row.target, [&] {
      row.layOut();
      return PutSpell(row.spell);
    });
  }
}

TEST_F(DeathWarningTest, WhatOtherItemsDo) {
  using enum InventoryItemData::InventoryItemName;
  struct Row {
    ItemName item;
    int target, leastHealth;
    std::function<Ref<Card>()> layOut;
    InPlay play = InPlay::AsWarned;
  };
  // Without help the sword leaves 5 of an 8, which needs 6. A smaller number in a row is what its
  // item is worth: the Voidstone with 4 saves 2.
  const auto strike = [&](int attack) {  // with a sword of 3
    return [=, this] {
      PutAttacker(0, attack);
      return Put(SlotType::leftHand, sword, 3);
    };
  };
  const auto pushBack = [&](int front) {  // what the sword leaves of it, behind a monster of 9
    return [=, this] {
      GiveItem(Shoulderpads);
      // A 1 in the list means a coin, the others are monsters, and the last lies on top. The sword
      // leaves 3 of a 6 and 4 of a 7, and just between these two the warned damage goes from 0 to
      // 9.
      for (const int value : {1, 1, 9, front}) Put(0, value == 1 ? coin : monster, value);
      return Put(SlotType::leftHand, sword, 3);
    };
  };
  const auto moveLast = [&](const Ref<Card>& card) {  // it costs the last action
    AddSticker(card, StickerName::WhenMovedLoseCardAction);
    return card;
  };
  // Lane 1 holds three coins, so the moved 5 fills it and is the one that strikes next. The items
  // are measured on the very card that is moved.
  const auto moveAttacker = [&] {
    for (int i = 0; i < 3; ++i) Put(1, coin, 1);
    return moveLast(Put(3, monster, 5));
  };
  const List<Row> rows{
      {Voidstone, 0, 4, strike(8)},
      {Needle, 0, 4, strike(8)},
      {Outeramulet, 0, 4, strike(8)},
      {Bandages, 0, 3, strike(7)},
      {Shoulderpads, 0, 1, strike(8)},
      {Bola, 0, 1, pushBack(6)},
      {Bola, 0, 10, pushBack(7)},
      {Fang, 1, 4,
       [&] {
         // The sword of 4 just kills the monster in lane 1. Against the 5 that still comes 4
         // health are enough, so the kill has given 2 back.
         PutAttacker(0, 5);
         Put(1, monster, 4);
         return Put(SlotType::leftHand, sword, 4);
       }},
      {Belt, leftHand, 3,
       [&] {
         PutAttacker(0, 5);
         Put(SlotType::rightHand, sword, 1);
         return moveLast(Put(3, sword, 1));
       }},
      {Stringofears, onHero, 3,
       [&] {
         PutAttacker(0, 9);
         Put(1, monster, 1);
         return PutSpell(SpellName::Swipe);
       }},
      {Anvil, leftHand, 6,
       [&] {
         // The curse takes effect after the Anvil has raised the sword: 2 would need 3, but 6 is
         // expected, which is a sword of 5.
         const Ref<Card> cursed = Put(3, sword, 2);
         AddSticker(cursed, StickerName::DamageOnEquip);
         return cursed;
       }},
      {Daggers, 1, 4, moveAttacker},
      {Knuckles, 1, 1, moveAttacker},
      {Smokebomb, leftHand, 1,
       [&] {
         PutAttacker(0, 5);
         return Put(3, coin, 1);
       }},
      {Broom, leftHand, 6,
       [&] {
         // Half of the coin, 3, goes to the shield of 1. It stops 4 of the 9, which leaves 5.
         for (const int value : {1, 1, 1, 9}) Put(0, monster, value);
         Put(SlotType::rightHand, shield, 1);
         return Put(3, coin, 6);
       }},
      {Collar, onHero, 6,
       [&] {
         PutAttacker(0, 5);
         return Put(3, monster, 3);
       }},
      {Mask, box, 6,
       [&] {
         // The returned 9 is the one that is sold, so just the 5 in lane 1 is left to strike.
         PutAttacker(1, 5);
         return PutAttacker(0, 9);
       }},
      {Crossbow, box, 3,
       [&] {
         Board().revealedMonsterCards = 2;
         PutAttacker(0, 5);
         PutHidden(3, monster, 1);
         return Put(3, coin, 1);
       },
       InPlay::Otherwise},
      {Blacksmithhammer, backpack, 6,
       [&] {
         // Before the move lane 0 holds three cards and the others four. The coin that the sword
         // drives out of the backpack thus fills lane 0, and its monster of 5 strikes.
         for (const int lane : {0, 0, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3}) Put(lane, coin, 1);
         Put(0, monster, 5);
         Put(SlotType::backpack, coin, 1);  // for the only lane with room
         return moveLast(Put(3, sword, 1));
       }},
  };
  const auto expect = [&](const Row& row) {
    SCOPED_TRACE(NameOf(row.item));
    // The item is given first, so the layout can take it away from rest or add others without each
    // row having to name it.
    ExpectWarningBelow(row.leastHealth, row.play, row.target, [&] {
      GiveItem(row.item);
      return row.layOut();
    });
  };
  for (const Row& row : rows) expect(row);
  // These items mustn't change the plain case: 8 - 3 leaves 5 and needs 6. They are tested so that
  // the forecast doesn't credit them with help they don't give.
  for (const ItemName item :
       {Arrowhead, Inneramulet, Curveddagger, Warhorn,  Ramen,    Scabbard,  Deathmark,
        Hook,      Tome,        Gloves,       Lens,     Eye,      Torch,     Oil,
        Piggybank, Prayerbeads, Lookinglass,  Mushroom, Contract, Blueprint, Bottomlessbag})
    expect({item, 0, 6, strike(8)});
}

TEST_F(DeathWarningTest, StickersVariantsAndLessons) {
  using enum InventoryItemData::InventoryItemName;
  using enum CardUI::CardVariant;
  const auto castWith = [&](SpellName name, CardUI::CardVariant variant) {
    const Ref<Card> spell = PutSpell(name);
    spell->cardUI->currentCardVariant = variant;
    return spell;
  };
  const auto expect = [&](const char* what, int leastHealth, int target,
                          const std::function<Ref<Card>()>& layOut) {
    SCOPED_TRACE(what);
    ExpectWarningBelow(leastHealth, InPlay::AsWarned, target, layOut);
  };
  ExpectWarningBelow(3, InPlay::AsWarned, 0, [&] {  // two rage monsters strike back, the second harder
    GiveItem(Whetstone);
    Board().currentCardActions = 3;
    for (const int lane : {0, 1}) AddSticker(Put(lane, monster, 9), StickerName::rage);
    return Put(SlotType::leftHand, sword, 4);
  });
  // The blocking card lies under another coin and so has no effect: the potion of 2 does heal, and
  // the 5 needs just 4.
  expect("bad air under another card harms nobody", 4, leftHand, [&] {
    AddSticker(Put(1, coin, 1), StickerName::HealBlock);
    Put(1, coin, 1);
    PutAttacker(0, 5);
    return Put(3, potion, 2);
  });
  // Three actions would be left, yet the attacker strikes. The turn's end must come from the spell
  // and not from the count.
  expect("a spell that ends the turn", 6, onHero, [&] {
    PutAttacker(0, 5);
    Board().currentCardActions = 3;
    return PutSpell(SpellName::Pray);
  });
  // The Fairy has been used and is at rest when the check begins. The spell wakes her before the 5
  // strikes, so she has to be counted in again.
  expect("a refreshed Fairy", 1, onHero, [&] {
    PutAttacker(0, 5);
    GiveItem(Fairy);
    RestItem(Fairy);
    return PutSpell(SpellName::Refresh);
  });
  expect("a holo card", 3, onHero, [&] {
    PutAttacker(0, 5);
    return castWith(SpellName::Favor, holo);
  });

  // A 9 against the 5 health set by the callers is deadly unless something steps in, so a missing
  // warning means that it was held back on purpose.
  const auto warnsOf = [&](const Ref<Card>& spell, int target) {
    PutAttacker(0, 9);
    return Warns(spell, target);
  };
  // Both variants are warned of, but the negative one must also say that the outcome isn't
  // certain. This flag and the warning are separate answers.
  for (const CardUI::CardVariant variant : {normal, negative}) {
    Begin(5);
    EXPECT_TRUE(warnsOf(castWith(SpellName::Favor, variant), onHero));
    EXPECT_EQ(isUncertain, variant == negative);
  }

  // With two coins the 9 is the third card in its lane and one more must come before it can
  // strike. With three coins the lane is full at once, and the outcome is certain.
  for (const int coins : {2, 3}) {  // Peek may strike down what fills the lane, but a full one strikes first
    Begin(5);
    for (int i = 0; i < coins; ++i) Put(0, coin, 1);
    Put(0, monster, 9);
    EXPECT_TRUE(Warns(PutSpell(SpellName::Peek), onHero));
    EXPECT_EQ(isUncertain, coins == 2);
  }

  for (const bool hasSticker : {false, true}) {  // it falls, but the Warhorn may still count it
    Begin(7);
    GiveItem(Warhorn);
    const Ref<Card> weakest = Put(0, monster, 1);
    if (hasSticker) AddSticker(weakest, StickerName::DamageOnEquip);
    Put(1, monster, 20);
    PutAttacker(2, 9);
    const Ref<Card> spell = PutSpell(SpellName::Swipe);
    EXPECT_TRUE(Warns(spell, onHero));
    EXPECT_EQ(isUncertain, hasSticker);
    // The warning came in both cases, but only without the sticker does the hero really fall. The
    // board can be used for the real move right after the question, because the question leaves no
    // trace.
    EXPECT_EQ(Kills(spell, onHero), !hasSticker);
  }

  Begin(5);
  // The same lane as start and target makes no move, so nothing is spent and nobody strikes.
  EXPECT_FALSE(Warns(Put(0, coin, 1), 0));  // dropped where it was
  Teach(New<BasicCombatState>());
  // The same threat was warned of above. During a lesson the answer has to be no.
  EXPECT_FALSE(warnsOf(Put(SlotType::backpack, sword, 1), box));
  // The flag is static and outlives the test. Left on, it would silence the warning in the tests
  // that follow.
  TutorialManager::isTutorial = false;
}

// One monster is left, and a slip of the finger drops it on the hero.
TEST_F(DeathWarningTest, TheLastMonsterWarnsIfAnythingElseCanBeDone) {
  using enum InventoryItemData::InventoryItemName;
  using enum StickerData::StickerName;
  // prepare is given the last monster, since some rows put a sticker on it and others just add
  // something to the board.
  struct Row {
    const char* what;
    bool isWarned;
    std::function<void(const Ref<Card>& last)> prepare;
  };
  // Returns the card it has put down, which lets the row with the empty bottle mark the potion as
  // consumed. The other rows drop the result.
  const auto hold = [&](CardClass cardClass) {
    return [this, cardClass](const Ref<Card>&) { return Put(SlotType::rightHand, cardClass, 8); };
  };
  const auto give = [&](ItemName item) { return [this, item](const Ref<Card>&) { GiveItem(item); }; };
  const auto stick = [&](StickerName name) {
    return [this, name](const Ref<Card>& last) { AddSticker(last, name); };
  };
  const List<Row> rows{
      {"nothing to choose", false, [](const Ref<Card>&) {}},
      {"an empty bottle", false, [&](const Ref<Card>& last) { hold(potion)(last)->isConsumed = true; }},
      {"a sword", true, hold(sword)},
      {"a shield", true, hold(shield)},
      {"a spell", true, [&](const Ref<Card>&) { PutSpell(SpellName::Death); }},
      {"a potion in the backpack", true, [&](const Ref<Card>&) { Put(SlotType::backpack, potion, 5); }},
      {"the Mask", true, give(Mask)},
      {"Bait", true, give(Bait)},
      {"Daggers", true, give(Daggers)},
      {"it grows weaker when it is moved", true, stick(WhenMovedDecreaseValue)},
      {"or costs an action", true, stick(WhenMovedLoseCardAction)},
      {"or stings", true, stick(WhenMovedDealDamageToHero)},
      {"it blocks healing, which helps nobody", false, stick(HealBlock)},
      {"there is another card", true, [&](const Ref<Card>&) { Put(2, coin, 1); }},
  };
  for (const Row& row : rows) {
    SCOPED_TRACE(row.what);
    // With 3 health the 7 kills at once. So the outcome of each row depends only on whether the
    // menu steps in.
    Begin(3);
    const Ref<Card> last = Put(0, monster, 7);
    row.prepare(last);
    // A real drag instead of Warns: here the whole way from the finger to the menu is tested.
    Drag(last->object, Hero()->object);
    Wait(3);
    const auto menu = FindComponent<PlayerDeathWarningMenuController>();
    EXPECT_EQ(bool(menu), row.isWarned);
    // Without a menu the drop goes through and he dies. With one nothing may have happened yet.
    EXPECT_EQ(Game().heroIsDead, !row.isWarned);
    if (!menu) continue;
    Input::PressBack();  // means no
    Wait(3);
    WaitForPlay();
    // After the no, the same monster is back in its lane and the hero unhurt, as if he had never
    // been touched.
    EXPECT_EQ(Top(0), last);
    EXPECT_EQ(Hero()->health, 3);
  }
}

TEST_F(DeathWarningTest, TheMenuWaitsForAnAnswer) {
  // Shows the menu, taps confirm while it is still moving, and returns it once it has arrived. All
  // callers thus also check that a tap that comes too early is ignored.
  const auto open = [&](bool isUncertainOutcome) {
    // Held keeps the controller alive after its object is gone, so the answer can still be read
    // from it at the end.
    const Held<PlayerDeathWarningMenuController> menu =
        Create<PlayerDeathWarningMenuController>(Hud().DeathWarningMenuPrefab);
    menu->Display(isUncertainOutcome);
    Wait(1.5f);
    Press(menu->confirmButton->object);  // while it slides in: the tap was meant for a card beneath
    Wait(1);
    EXPECT_FALSE(menu->isDone);
    // After 2.5 seconds in all it has to lie less than 1 from the middle.
    EXPECT_LT(menu->object->LocalPosition().XY().Length(), 1);
    return menu;
  };
  const std::string uncertainText = Localization::Get("deathwarningmenu.descuncertain");

  Press(Hero()->object);  // somebody plays with his finger
  // The uncertain text goes with the round that cancels, so two rounds cover both texts and both
  // buttons.
  for (const bool confirms : {true, false}) {
    const Held<PlayerDeathWarningMenuController> menu = open(!confirms);
    EXPECT_EQ(menu->descText->GetText() == uncertainText, !confirms);
    (confirms ? menu->confirmButton : menu->cancleButton)->Click();
    Wait(0.7f);
    // The answer counts only when the menu has left: not yet after 0.7 seconds, but after 1.2.
    EXPECT_FALSE(menu->isDone);  // it is still sliding away
    Wait(0.5f);
    EXPECT_TRUE(menu->isDone);
    EXPECT_EQ(menu->hasConfirmed, confirms);
    // By then the object and its picture are gone, while the controller still knows what was
    // chosen.
    EXPECT_FALSE(menu->object);
    EXPECT_FALSE(menu->deathWarningImage);
  }

  Teach(New<BasicCombatState>());
  const Held<PlayerDeathWarningMenuController> menu = open(true);
  // In a lesson there is only one way out: the confirm button is hidden and the other moves to the
  // middle. The text is the lesson's own, though the outcome was given as uncertain.
  EXPECT_FALSE(menu->confirmButton->object->IsActive());
  EXPECT_EQ(menu->cancleButton->object->LocalPosition().x, 0);
  EXPECT_NE(menu->descText->GetText(), uncertainText);
  TutorialManager::isTutorial = false;
}

}  // namespace
