/*
 * Drives the menus of a run by pressing what they show and then compares the screen with the state
 * of the run. Play begins a run and sets isTestThePlayer, Open creates a menu from its prefab and
 * waits until it can be pressed, and the checks read the menu's texts, the hero's data or the
 * records. WholeRunTest goes further and plays whole runs from start to start, step by step. The
 * flag decides whether menus wait for a press or settle themselves, so tests with several cases
 * switch it off again before the next run begins.
 */
#include <gtest/gtest.h>

#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/DailyQuestData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "reveals/ChestUnlockMenuController.h"
#include "support/FullPlayer.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/PlayerCardSlot.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryItem.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CardDraftMenuController.h"
#include "table/screens/CardDraftMenuItemController.h"
#include "table/screens/DelveResultMenuController.h"
#include "table/screens/GameResultMenuFloater.h"
#include "table/screens/GazeMenuController.h"
#include "table/screens/InventoryMenuController.h"
#include "table/screens/ItemDraftMenuController.h"
#include "table/screens/ItemDraftMenuItemController.h"
#include "table/screens/PauseMenuController.h"
#include "table/screens/ResultHeaderUIController.h"
#include "table/screens/ResultMenuController.h"
#include "table/screens/ResultMenuItemController.h"
#include "table/screens/RoundResultMenuController.h"
#include "table/screens/SaveCurrencyMenuController.h"
#include "table/screens/UIController.h"

namespace {

using enum GameMode::Mode;

// A player at the run's menus: he presses what he sees.
struct RunScreensTest : testing::Test, RunFixture {
  // Errors() has to be empty when a test is over, so a test also fails when all of its own checks
  // hold but something was logged as an error on the way.
  void TearDown() override { EXPECT_EQ(Errors(), ""); }
  // The order matters: the collection is owned before the run begins, so that the drafts have
  // enough to offer, and the flag is set after Begin. With the flag off a menu settles itself at
  // once, so nothing waits for a press before the test takes over. A test that calls this in a
  // loop must clear the flag at the end of each round.
  void Play(GameMode::Mode mode) {
    OwnCollection();
    Begin({.mode = mode});
    RunMenu::isTestThePlayer = true;
  }
  template <class Menu>
  Held<Menu> Open(const Template& prefab) {
    // A Held menu can still be read after it has closed, as the checks of isDone show, though it
    // then tests as false. The wait lets the menu come in; presses that arrive earlier may be
    // ignored.
    const Held<Menu> menu = Create<Menu>(prefab);
    menu->Display();
    Wait(2);
    return menu;
  }
};

// ---------------------------------------------------------------- from the first card to the next run

// One who plays with his finger alone: he drags the last card of each deck onto his hero, and presses what
// the menus offer.
struct WholeRunTest : RunScreensTest {
  // A menu that exists but doesn't answer yet counts as not there. The caller gets an empty Ref
  // and tries again later, so no press is spent on a menu that is still coming or already going.
  template <class Menu>
  static Ref<Menu> Opened() {
    const Ref<Menu> menu = FindComponent<Menu>();
    return menu && menu->Answers() ? menu : Ref<Menu>();
  }
  // Makes the present deck end with one move. Board and deck are emptied, so the monster that is
  // put into lane 0 is the last card, and dragging it onto the hero finishes the deck. Health is
  // set each time because the monster's 1 must not kill him, however many decks have gone before.
  void PlayDeck() {
    EmptyBoard();
    Board().deck.Clear();
    Board().heroCard->health = 13;
    Drag(Put(0, CardClass::monster, 1)->object, Board().GetPlayerCardSlot(SlotType::hero)->object);
    Wait(1);
  }
  // Checks that canPlay goes off while the pause menu is open and comes back with the continue
  // button. The ASSERT leaves this helper alone, not the test that called it.
  void Pause() {
    Press(Hud().pauseButton->object);
    Wait(1.2f);
    ASSERT_TRUE(Opened<PauseMenuController>());
    EXPECT_FALSE(Game().canPlay);
    Press(Opened<PauseMenuController>()->continueButton->object);
    Wait(1.2f);
    EXPECT_TRUE(Game().canPlay);
  }
  // One step of his; false when he doesn't know what to do.
  bool GoOn() {
    // Menus are asked first and the table last, so a deck is played when no draft or banner wants
    // an answer. Each draft takes its second offer. False is also the answer while a menu is still
    // moving; the caller then waits and asks again.
    if (const auto draft = Opened<CardDraftMenuController>()) {
      Press(draft->draftItems[1]->object);
    } else if (const auto draft = Opened<ItemDraftMenuController>()) {
      Press(draft->draftItems[1]->object);
    } else if (const auto banner = Opened<RoundResultMenuController>()) {
      Press(banner->continueButton->object);
    } else if (Game().canPlay) {
      // The count rises once for each deck that is played, and the pause is tried during the first
      // deck of a run alone.
      if (++decks == 1) Pause();
      PlayDeck();
    } else {
      return false;
    }
    return true;
  }
  // The test sets this back to 0 for each mode and compares it with the number of decks that the
  // mode should have.
  int decks = 0;
};

TEST_F(WholeRunTest, OfEachModeFromItsStartBackToTheStart) {
  // One row for each mode. The modes up to standardDelve end after one deck, the last three after
  // five. Where items are drafted the hero ends with 3 of them, which is the number of slots
  // unlocked below.
  const struct {
    GameMode::Mode mode;
    int decks, spells, items;  // those that the hero has in the end
  } cases[] = {{classic, 1, 5, 0},
               {classicDraft, 1, 5, 0},
               {classicConstructed, 1, 1, 1},
               {classicDelve, 1, 5, 0},
               {standard, 1, 5, 5},
               {standardDraft, 1, 5, 3},
               {standardConstructed, 1, 1, 1},
               {standardDelve, 1, 5, 5},
               {advanced, 5, 5, 3},
               {expert, 5, 5, 3},
               {ascension, 5, 5, 3}};
  OwnCollection();
  // These three slots are the ones that an item draft fills; with fewer of them the expected 3
  // items couldn't be reached.
  PlayerUnlocks().ProgressionOf(HeroName::Froggo)->unlockedSlotIndexes = {0, 1, 2};
  const GeneralSaveData& counters = Records();
  int submitted = 0;
  for (const auto& expected : cases) {
    SCOPED_TRACE(NameOf(expected.mode));
    decks = 0;
    const int wonBefore = counters.totalGamesWon, playedBefore = counters.totalGamesPlayed;
    // Here the flag is set before Begin, unlike in Play, so that the drafts with which some modes
    // start stay open and are pressed as well.
    RunMenu::isTestThePlayer = true;
    Begin({.mode = expected.mode});
    // Each step that GoOn takes sets the count back, so a long run isn't cut short. The loop gives
    // up after some sixty waits in a row in which there was nothing to press, and the ASSERT below
    // reports it.
    for (int wait = 0; !Opened<RunEndMenu>() && wait < 60; ++wait) {
      if (GoOn()) wait = 0;
      Wait(1);
    }
    const Held<RunEndMenu> result = Opened<RunEndMenu>();
    ASSERT_TRUE(result);
    EXPECT_EQ(decks, expected.decks);
    EXPECT_EQ(CurrentGame().heroData->currentSpellCards.Count(), expected.spells);
    EXPECT_EQ(CurrentGame().heroData->currentInventoryItems.Count(), expected.items);
    Wait(3);
    // An ascension run can't be repeated from its result menu, so there the way out is the quit
    // button, which leads to the main scene.
    const bool isRestartOffered = result->restartButton->object->IsActive();
    EXPECT_EQ(isRestartOffered, expected.mode != ascension);
    const Ref<SceneObject> wayOut = (isRestartOffered ? result->restartButton : result->quitButton)->object;
    Press(wayOut);
    Press(wayOut);  // once is enough
    Wait(5);
    // A run is won once, but each of its decks counts as a game played: after an advanced run the
    // first total has grown by 1 and the second by 5. Each run also adds one entry to
    // highscoreSynchData. Had the second press counted, these numbers would be too high.
    EXPECT_EQ(counters.totalGamesWon, wonBefore + 1);
    EXPECT_EQ(counters.totalGamesPlayed, playedBefore + decks);
    EXPECT_EQ(counters.highscoreSynchData.Count(), ++submitted);
    EXPECT_EQ(Errors(), "");
    // After a restart a mode either goes straight to the table or opens its first draft, and both
    // are right.
    if (isRestartOffered)
      EXPECT_TRUE(Game().canPlay || Opened<CardDraftMenuController>());
    else
      EXPECT_EQ(Scenes::Current(), "MainScene");
  }
  // The ascension run is the last of the table, and winning it has left its hero at 2.
  EXPECT_EQ(Player().highscores->GetAscensionHighscoreForHero(HeroName::Froggo)->current, 2);
}

// ---------------------------------------------------------------- drafts

TEST_F(RunScreensTest, BetweenTwoDecksTheRunTakesTheSpellThatWasPressed) {
  Play(advanced);
  // This is a copy, so the comparison at the end can show that the menu itself doesn't touch the
  // hero's spells.
  const auto spellsBefore = CurrentGame().heroData->currentSpellCards;
  const Held<CardDraftMenuController> menu = Open<CardDraftMenuController>(Hud().CardDraftMenuPrefab);
  const auto firstRow = menu->alreadyDraftedCards;
  ASSERT_EQ(firstRow.Count(), 3);

  // The menu keeps hold of the label alone, so the button is found among the label's parents.
  const Ref<SceneObject> reroll = menu->rerollButtonText->object->GetInParents<Button>()->object;
  Press(reroll);
  Wait(1);
  Press(reroll);  // there is only one
  Wait(1);
  const auto row = menu->alreadyDraftedCards;
  // A new row may hold neither a spell that the hero has nor one that the first row has shown, or
  // the reroll would be wasted on it.
  for (const Held<CardAbility>& spell : row) {
    EXPECT_FALSE(spellsBefore.Contains(spell->cardName));
    EXPECT_FALSE(
        firstRow.Any([&](const Held<CardAbility>& old) { return old->cardName == spell->cardName; }));
  }
  // What is drawn must be what is taken: card, name and description of each offer belong to the
  // spell at the same index of alreadyDraftedCards, and a press on draftItems[i] takes exactly
  // that entry.
  for (int i = 0; i < row.Count(); ++i) {
    const auto offer = menu->draftItems[i]->Get<CardDraftMenuItemController>();
    EXPECT_EQ(offer->card->cardData->cardAbility, row[i]);
    EXPECT_EQ(offer->nameText->GetText(), Localization::Get(NameOf(row[i]->cardName) + ".name"));
    EXPECT_EQ(offer->descText->GetText(), TextUtility::GetCardAbilityDescWithoutName(row[i]));
  }
  EXPECT_EQ(menu->rerollButtonText->GetText(), Replace(Localization::Get("button.reroll"), "#", "0"));
  // The inventory opens above the draft. Once it is closed the draft has to take presses again,
  // which the next step relies on.
  Press(menu->inventoryButton->object);
  Wait(1.5f);
  ASSERT_TRUE(FindComponent<InventoryMenuController>());
  Press(FindComponent<InventoryMenuController>()->closeButton->object);
  Wait(1.5f);

  // The choice is made by the first press, but the menu needs a moment to close, and isDone stays
  // false until then. A second press in this gap must not replace the choice. The menu notes the
  // spell in lastDraftedCard and leaves the hero's list as it was.
  Press(menu->draftItems[1]->object);
  Press(menu->draftItems[2]->object);  // too late
  EXPECT_FALSE(menu->isDone);
  Wait(1.5f);
  EXPECT_TRUE(menu->isDone);
  EXPECT_FALSE(menu);  // it has gone
  EXPECT_EQ(Game().lastDraftedCard, row[1]->cardName);
  EXPECT_EQ(CurrentGame().heroData->currentSpellCards, spellsBefore);
}

TEST_F(RunScreensTest, ADoublePressTakesNoOfferThatNobodyHasSeen) {
  // Begin has already settled a draft for this mode, so the hero's spells are cleared and a new
  // draft has all five picks before it.
  Play(classicDraft);
  CurrentGame().heroData->currentSpellCards.Clear();
  const Held<CardDraftMenuController> menu = Open<CardDraftMenuController>(Hud().CardDraftMenuPrefab);
  for (int pick = 1; pick <= 5; ++pick) {
    EXPECT_FALSE(menu->isDone);
    // The first press takes an offer and the next row begins to come in. The second lands before
    // that row can be read and must count for nothing: after round 3 there are 3 drafted spells,
    // not 6.
    Press(menu->draftItems[0]->object);
    Press(menu->draftItems[0]->object);
    EXPECT_EQ(menu->draftedSpells.Count(), pick);
    Wait(1.5f);
  }
  // The menu ends with the fifth pick, and by then the hero has the same spells in the order in
  // which they were picked.
  EXPECT_TRUE(menu->isDone);
  EXPECT_EQ(CurrentGame().heroData->currentSpellCards,
            menu->draftedSpells.Select([](const Held<CardAbility>& spell) { return spell->cardName; }));
}

// He was still pressing "Onward", which was there before.
TEST_F(RunScreensTest, WhoGoesOnTappingDraftsNothingThatHeHasntRead) {
  Play(advanced);
  Game().lastDraftedCard = SpellName::none;
  // Created and displayed by hand, since the wait in Open would pass over the very moments that
  // are tested here.
  const Held<CardDraftMenuController> menu = Create<CardDraftMenuController>(Hud().CardDraftMenuPrefab);
  menu->Display();
  // Twenty taps 0.2 apart last 4 in all, twice as long as the wait in Open, and still none may
  // draft anything. So it isn't the age of the menu that counts but the pause between taps: the
  // press further down comes 0.4 after the last one and is taken.
  for (int taps = 0; taps < 20; ++taps) {
    Press(menu->draftItems[1]->object);
    Wait(0.2f);
  }
  EXPECT_EQ(Game().lastDraftedCard, SpellName::none);
  Wait(0.2f);
  Press(menu->draftItems[1]->object);
  EXPECT_EQ(Game().lastDraftedCard, menu->alreadyDraftedCards[1]->cardName);
}

TEST_F(RunScreensTest, ItemsAreDraftedUntilTheBarIsFull) {
  Play(standardDraft);
  HeroData& hero = *CurrentGame().heroData;
  // With one item and three unlocked slots there is room for two picks. The first leaves the menu
  // open with a new row, the second fills the bar and ends the draft.
  hero.currentInventoryItems.Resize(1);
  PlayerUnlocks().ProgressionOf(hero.heroName)->unlockedSlotIndexes = {0, 1, 2};
  const Held<ItemDraftMenuController> menu = Open<ItemDraftMenuController>(Hud().ItemDraftMenuPrefab);
  Press(menu->draftItems[2]->object);
  Wait(1.5f);
  EXPECT_FALSE(menu->isDone);
  // This is the second row, so the check also shows that the offers were redrawn after the first
  // pick and don't still show the old items.
  for (int i = 0; i < menu->alreadyDraftedItems.Count(); ++i) {
    const auto offer = menu->draftItems[i]->Get<ItemDraftMenuItemController>();
    const ItemName item = menu->alreadyDraftedItems[i]->inventoryItemName;
    EXPECT_EQ(offer->InventoryItem->inventoryItemData->inventoryItemName, item);
    EXPECT_EQ(offer->descText->GetText(), TextUtility::GetItemDescWithoutName(item));
  }
  Press(menu->draftItems[0]->object);
  Wait(1.5f);
  EXPECT_TRUE(menu->isDone);
  EXPECT_EQ(hero.currentInventoryItems.Count(), 3);
}

// Whoever owns five spells and one item soon has seen all there are.
TEST_F(RunScreensTest, ADraftOffersWhatThereIs) {
  Begin({.mode = advanced});
  RunMenu::isTestThePlayer = true;
  HeroData& hero = *CurrentGame().heroData;
  // The hero gets each unlocked spell but one. TakeLast removes that one from his list and returns
  // it, so it is the single spell that a draft can still offer.
  const auto mine = GameDataManager::Instance->GetAllUnlockedNonClassCardAbilities(false);
  hero.currentSpellCards = mine.Select([](const Held<CardAbility>& spell) { return spell->cardName; });
  const SpellName last = hero.currentSpellCards.TakeLast();
  Held<CardDraftMenuController> menu = Open<CardDraftMenuController>(Hud().CardDraftMenuPrefab);
  ASSERT_EQ(menu->alreadyDraftedCards.Count(), 1);
  // Places without an offer are hidden, so nobody can press an empty one.
  EXPECT_FALSE(menu->draftItems[1]->object->IsActive());
  Press(menu->draftItems[0]->object);
  Wait(1.5f);
  EXPECT_TRUE(menu->isDone);
  EXPECT_EQ(Game().lastDraftedCard, last);

  // Now he owns the last one too. A menu without offers has to be done as soon as it opens; if it
  // waited for a press, the run would stop there.
  hero.currentSpellCards.Add(last);
  menu = Open<CardDraftMenuController>(Hud().CardDraftMenuPrefab);
  EXPECT_TRUE(menu->isDone);  // nothing is left
}

TEST_F(RunScreensTest, TheRunGoesOnAfterItsBanner) {
  // The deck index counts from 0. With index 3 the table shows the fourth deck, "4/5", while the
  // banner shows the three that are behind him, "3/5". At ascension level 10 there is a sixth
  // deck; level 9 still has five.
  const struct {
    GameMode::Mode mode;
    int level;
    const char *deck, *won;
  } cases[] = {{advanced, 1, "4/5", "3/5"}, {ascension, 9, "4/5", "3/5"}, {ascension, 10, "4/6", "3/6"}};
  for (const auto& [mode, level, deck, won] : cases) {
    Play(mode);
    // The level is set after the run has begun, and UpdateUI must take it from the record to show
    // the right number of decks.
    Player().highscores->GetAscensionHighscoreForHero(HeroName::Froggo)->current = level;
    Board().currentDeckIndex = 3;
    Hud().UpdateUI();
    EXPECT_EQ(Hud().levelText->GetText(), deck);
    const Held<RoundResultMenuController> menu = Open<RoundResultMenuController>(Hud().RoundResultMenuPrefab);
    EXPECT_NE(menu->resultText->GetText().find(won), std::string::npos);
    Press(menu->continueButton->object);
    Wait(1.5f);
    EXPECT_TRUE(menu->isDone);
    RunMenu::isTestThePlayer = false;
  }
}

TEST_F(RunScreensTest, ATableThatRefillsItselfIsCounted) {
  Begin();
  EmptyBoard();
  // Eight monsters lie in the deck, so it can still refill the table when the coin, the one card
  // there, has gone to the backpack.
  for (int value = 2; value <= 9; ++value) Board().deck.Add(New<CardData>(CardClass::monster, value));
  Hud().UpdateUI();
  const std::string before = Hud().deckText->GetText();
  Move(Put(0, CardClass::coin, 3), SlotType::backpack);
  EXPECT_EQ(Board().currentCardActions, 2);
  // The number follows some markup, and the ">" before it makes sure that 2 is the whole number
  // and not the end of 12.
  EXPECT_TRUE(Hero()->cardUI->iconText->GetText().ends_with(">2"));
  // The text is read before UpdateUI is called. The refill has to bring it up to date by itself,
  // and the call afterwards must find nothing to change.
  const std::string shown = Hud().deckText->GetText();
  EXPECT_NE(shown, before);
  Hud().UpdateUI();
  EXPECT_EQ(shown, Hud().deckText->GetText());
  Board().bossDeck = {New<CardData>(CardClass::monster, 9)};
  Hud().UpdateUI();
  // A boss that waits in bossDeck counts as one more card. The text is searched with the ">"
  // before and the " (" behind it, so that a 5 isn't found within 15.
  const std::string withBoss = std::to_string(Board().deck.Count() + 1);
  EXPECT_NE(Hud().deckText->GetText().find(">" + withBoss + " ("), std::string::npos);
}

TEST_F(RunScreensTest, TheGauntletShowsWhatIsStillMissing) {
  Begin({.variant = GameMode::ModeVariant::challengeGreedGauntlet});
  // The display counts down: with 12 gold in hand it has to say 18, not the full sum of 30.
  ChallengesManager::Current()->playerGold = 12;
  Hud().UpdateUI();
  EXPECT_TRUE(Hud().goldRequiredText->GetText().ends_with(">18"));
}

TEST_F(RunScreensTest, ACoveredMimicShowsItsNumberAlsoAfterAPause) {
  Begin();
  EmptyBoard();
  // Two mimics of the same value: the one in lane 0 lies under a coin, the one in lane 1 is open.
  // After saving and resuming, the cards are drawn from what was saved, and the first must show
  // its 5 while the second still hides it.
  AddSticker(Put(0, CardClass::monster, 5), StickerName::mimic);
  Put(0, CardClass::coin, 3);
  AddSticker(Put(1, CardClass::monster, 5), StickerName::mimic);
  Game().gameSaveController->SaveGameState();
  Resume();
  // First() is the card at the bottom of a lane, which is the mimic also when a coin lies on top
  // of it.
  const auto number = [](int lane) {
    return Board().lanes[lane]->currentLaneCards.First()->cardUI->valueText->GetText();
  };
  EXPECT_EQ(number(0), "5");
  EXPECT_NE(number(1), "5");
  GiveItem(ItemName::Gloves);
  // Now the second mimic is covered during play. Its number has to appear at once, without a save
  // in between.
  Move(Put(2, CardClass::coin, 3), 1);
  EXPECT_EQ(number(1), "5");  // another one is on the table
}

TEST_F(RunScreensTest, WhatChestsHaveEarnedOutlivesTheApp) {
  Begin({.mode = ascension});
  // The save holds 65 from here on. The test doesn't save again after the chest, so the chest
  // itself must see to that: otherwise Resume would bring back 65 instead of the new sum.
  Game().totalGoldEarnedFromScoreAndChest = 65;
  Game().gameSaveController->SaveGameState();
  while (Game().totalGoldEarnedFromScoreAndChest == 65)  // until one holds gold; nobody taps
    Create<ChestUnlockMenuController>("ChestUnlockMenu")
        ->Display(New<CardData>(CardClass::chest, 0), ChestManager::ChestSource::RunRandom, false);
  const int earned = Game().totalGoldEarnedFromScoreAndChest;
  Resume();
  EXPECT_EQ(Game().totalGoldEarnedFromScoreAndChest, earned);
}

TEST_F(RunScreensTest, GazeSendsOneMonsterAwayAndMarksTheOthers) {
  Play(standard);
  EmptyBoard();
  auto& deck = Board().deck;
  // Only the two monsters are handed to the menu; the coin between them shows that other cards of
  // the deck keep their place and get no say.
  deck = {New<CardData>(CardClass::monster, 2), New<CardData>(CardClass::coin, 5),
          New<CardData>(CardClass::monster, 7)};
  // A copy of the list that holds the same cards, so the coin can be recognised later as the same
  // card and not just as one of equal value.
  const auto wanted = deck;
  const Held<GazeMenuController> menu = Create<GazeMenuController>(Hud().GazeMenuPrefab);
  menu->Display({deck[0], deck[2]});
  Wait(2);
  // The monster that is pressed leaves the deck, here the 2, and the other one gets a sticker. If
  // the second press counted, the 7 would be gone too. The removal takes its time, hence the long
  // wait before the deck is read.
  Press(menu->TwoCardUI->Child(0));
  Press(menu->TwoCardUI->Child(1));  // too late
  Wait(8);
  EXPECT_TRUE(menu->isDone);
  ASSERT_EQ(deck.Count(), 2);
  EXPECT_EQ(deck[0], wanted[1]);
  EXPECT_EQ(deck[1]->value, 7);
  EXPECT_EQ(deck[1]->stickerData.Count(), 1);
}

TEST_F(RunScreensTest, GazeAnswersWhenAllCardsCanBeSeen) {
  Play(standard);
  EmptyBoard();
  auto& deck = Board().deck;
  deck = {New<CardData>(CardClass::monster, 2), New<CardData>(CardClass::monster, 3),
          New<CardData>(CardClass::monster, 4)};
  const Held<GazeMenuController> menu = Create<GazeMenuController>(Hud().GazeMenuPrefab);
  menu->Display(deck);
  const auto cards = [&] { return menu->selectedMonsterCards; };
  // Presses go on until three cards are there and none of them is hidden, and each of them must be
  // without effect. The count is asked too, because a list that is still empty has no hidden card
  // either.
  while (cards().Count() < 3 || cards().Any(IsHidden)) {
    Press(menu->ThreeCardUI->Child(0));
    ASSERT_FALSE(menu->hasSelected);
    Wait(0.1f);
  }
  Wait(0.5f);
  // Shortly after the last card can be seen the same press is taken. One monster leaves, and both
  // that stay carry one sticker.
  Press(menu->ThreeCardUI->Child(0));
  Wait(8);
  EXPECT_TRUE(menu->isDone);
  ASSERT_EQ(deck.Count(), 2);
  for (const Held<CardData>& card : deck) EXPECT_EQ(card->stickerData.Count(), 1);
}

TEST_F(RunScreensTest, TheChestOfALostRunIsKeptOrLetGo) {
  for (const bool isKept : {true, false}) {
    Play(standard);
    Put(SlotType::backpack, CardClass::chest, 0);
    const Held<SaveCurrencyMenuController> menu = Hud().DisplaySaveCurrencyMenu();
    Wait(0.5f);
    // This press comes 0.5 after the menu and must not throw the chest away. That the confirm
    // button is still active afterwards shows that nothing was decided.
    Press(menu->tapButton->object);  // meant for the hero below it
    Wait(1);
    ASSERT_TRUE(menu->confirmButton->object->IsActive());
    // Confirming keeps the chest, while a tap elsewhere lets it go. hasSavedChest carries the
    // answer over to the result menu, which shows its currencyNail accordingly.
    Press((isKept ? menu->confirmButton : menu->tapButton)->object);
    Wait(2);
    EXPECT_TRUE(menu->isDone);
    EXPECT_EQ(Game().hasSavedChest, isKept);
    Hud().DisplayResultMenu(false);
    Wait(1);
    EXPECT_EQ(FindComponent<ResultMenuController>()->currencyNail->IsActive(), isKept);
    RunMenu::isTestThePlayer = false;
  }
}

// What the hero's card shows beside the pouch when a chest was opened.
TEST_F(RunScreensTest, AWonDeckLeavesWhatThePouchHasNoRoomFor) {
  // The pouch holds 250. With 100 in it there is room for 150, so of 300 gold 150 are left over
  // and of 40 none; a full pouch leaves all 40. After deck index 1 the run isn't over yet, so
  // there the 40 stay whole although the pouch is empty.
  const struct {
    int deck, gold, ofChests, fill, left;
  } cases[] = {{1, 40, 0, 0, 40}, {4, 40, 65, 100, 0}, {4, 300, 65, 100, 150}, {4, 40, 0, 250, 40}};
  for (const auto& [deck, gold, ofChests, fill, left] : cases) {
    Play(advanced);
    PlayerUnlocks().pouchState->currentFill = fill;
    Board().currentDeckIndex = deck;
    Game().gold = gold;
    Game().totalGoldEarnedFromScoreAndChest = ofChests;
    // CoGameOver runs as a coroutine on the controller; leftOverGold is read after it has had time
    // to get there.
    Start(GameController::Instance, Game().CoGameOver(true));
    Wait(1);
    EXPECT_EQ(Game().leftOverGold, left);
    RunMenu::isTestThePlayer = false;
  }
}

TEST_F(RunScreensTest, AWonRunJoinsTheBestTenOfItsMode) {
  OwnCollection();
  Begin({.mode = standard, .hero = HeroName::Monk});
  RunMenu::isTestThePlayer = true;
  PersistentDataManager& player = Player();
  player.highscores->highscoreList.Clear();
  const Held<GameMode> other = New<GameMode>(classic, GameMode::ModeVariant::normal);
  // Eleven of these twelve scores have a part in the list of ten below or in its limits: 10 to 100
  // belong to this mode and difficulty. The 5 belongs to difficulty 1 and serves the second game
  // further down.
  player.AddScore(5, HeroName::Imp, CurrentGame().gameMode, 1);
  for (int gold = 1; gold <= 10; ++gold) player.AddScore(gold * 10, HeroName::Imp, CurrentGame().gameMode, 0);
  // A score of another mode, lower than all the rest: it must neither show up in the menu nor be
  // pushed out by the scores of this mode.
  player.AddScore(1, HeroName::Imp, other, 0);
  // A record has to be beaten, not equalled: 100 is there already, so 101 is the first that
  // counts. Where a mode has no score yet, nothing is announced.
  EXPECT_FALSE(player.CheckForNewHighscore(100, standard, 0));
  EXPECT_TRUE(player.CheckForNewHighscore(101, standard, 0));
  EXPECT_FALSE(player.CheckForNewHighscore(101, expert, 0));  // nothing to beat

  const Held<DailyQuestData> quest = New<DailyQuestData>();
  // Mode and hero fit this run, so the win must bring the quest to 1 of 3.
  quest->winAmountNeeded = 3;
  quest->gameMode = standard;
  quest->heroNames = {HeroName::Monk};
  PlayerUnlocks().dailyQuestsUnlocked = true;
  player.generalSaveData->dailyQuests = List{quest};
  // The score is the gold alone. The 20 from chests are shown in their own place and must not turn
  // 55 into 75.
  Game().gold = 55;
  Game().totalGoldEarnedFromScoreAndChest = 20;
  Hud().DisplayResultMenu(true);
  Wait(3);
  const Held<ResultMenuController> menu = FindComponent<ResultMenuController>();
  ASSERT_TRUE(menu);
  EXPECT_EQ(menu->scrollUI->content->ChildCount(), 10);
  EXPECT_EQ(menu->resultText->GetText(), Localization::Get("resultmenu.headline.win"));
  EXPECT_TRUE(menu->resultHeaderUIController->sparkParticle->IsActive());
  EXPECT_FALSE(FindComponent<GameResultMenuFloater>());  // it is no record
  // Rank and score are wrapped in markup, so they are compared by their ends; an empty rank fits
  // any text. The score is checked from ">" to "</color>", so 55 can't pass for 155.
  const auto expectRow = [](const ResultMenuItemController& row, const char* rank, const char* hero,
                            const std::string& score) {
    EXPECT_TRUE(row.rankText->GetText().ends_with(rank));
    EXPECT_EQ(row.heroNameRegularText->GetText(), Localization::Get(hero));
    EXPECT_TRUE(row.scoreText->GetText().ends_with(">" + score + "</color>")) << row.scoreText->GetText();
  };
  expectRow(*menu->PlayerResultItemPrefab->Get<ResultMenuItemController>(), "", "Monk.name", "55");
  const auto rows = menu->scrollUI->content->GetAllBelow<ResultMenuItemController>();
  expectRow(*rows[0], "1.", "Imp.name", "100");
  // 55 comes after 100, 90, 80, 70 and 60, which makes it the sixth.
  expectRow(*rows[5], "6.", "Monk.name", "55");
  EXPECT_EQ(menu->goldText->GetText(), "55");
  EXPECT_EQ(menu->currencyText->GetText(), "20");
  EXPECT_EQ(menu->difficultyText->GetText(), "0");
  EXPECT_EQ(quest->currentWinAmount, 1);
  const auto remark = [](int index) { return "resultmenu.won" + std::to_string(index); };
  int said = 0;
  // The remark is one of a numbered series, and which one isn't fixed. The search stops at the
  // text that is shown or at the first number without a text, and in the latter case the check
  // below fails.
  while (Localization::Has(remark(said)) && menu->remarkText->GetText() != Localization::Get(remark(said)))
    ++said;
  EXPECT_TRUE(Localization::Has(remark(said)));
  const auto scores = player.highscores->highscoreList.Select(
      [](const Held<HighscoreData>& score) { return int(score->score); });
  // The ten best are kept for each mode and difficulty apart. The 55 has pushed out the 10, while
  // the 1 and the 5 stay, though they are lower, because they compete with nobody here.
  EXPECT_EQ(scores, List({1, 5, 100, 90, 80, 70, 60, 55, 50, 40, 30, 20}));

  Press(menu->restartButton->object);
  Wait(1.5f);
  EXPECT_FALSE(menu);
  EXPECT_TRUE(WaitForPlay());
  EXPECT_EQ(Game().gold, 0);
  EXPECT_EQ(CurrentGame().difficulty, 1);  // which that game has opened
  // The new game has difficulty 1, where the best score is the 5 from above. So 6 is a record and
  // the floater appears, which 55 didn't achieve at difficulty 0.
  Game().gold = 6;
  Hud().DisplayResultMenu(true);
  Wait(1);
  EXPECT_TRUE(FindComponent<GameResultMenuFloater>());
  EXPECT_TRUE(FindComponent<ResultMenuController>()->restartButtonText->GetText().ends_with(" 2"));
  EXPECT_EQ(player.GetModeDifficulty(standard, HeroName::Monk), 2);
}

TEST_F(RunScreensTest, EnoughGoldLeadsDeeper) {
  // Ten gold are required. A win with 10 leads from depth 2 to 3 and makes 2 the best depth
  // reached. A win with 9 misses by one and falls back to 1 without a new best. A lost run fails
  // even with 30 gold, and depth 0 stays 0.
  struct {
    bool isWin;
    int gold, depthBefore, depthAfter, bestAfter;
  } const cases[] = {{true, 10, 2, 3, 2}, {true, 9, 2, 1, 0}, {false, 30, 0, 0, 0}};
  for (const auto& [isWin, gold, depthBefore, depthAfter, bestAfter] : cases) {
    Play(classicDelve);
    const Held<DeleveHighscore> record =
        Player().highscores->GetDelveHighscoreForMode(classicDelve, CurrentGame().heroData->heroName);
    record->current = depthBefore;
    record->best = 0;
    Game().delveGoldRequirement = 10;
    Game().gold = gold;
    Hud().UpdateUI();
    EXPECT_EQ(Hud().levelText->GetText(), std::to_string(depthBefore));
    EXPECT_TRUE(Hud().goldRequiredText->GetText().ends_with(">10"));
    Hud().DisplayDelveResultMenu(isWin);
    // The record changes as soon as the menu is asked for, before its animation has run, so a
    // player who leaves early doesn't change the outcome.
    EXPECT_EQ(record->current, depthAfter);
    EXPECT_EQ(record->best, bestAfter);
    Wait(5);
    const DelveResultMenuController& menu = *FindComponent<DelveResultMenuController>();
    const bool hasSucceeded = depthAfter > depthBefore;
    EXPECT_EQ(menu.headLineText->GetText(),
              Localization::Get(hasSucceeded ? "resultmenu.headline.win" : "resultmenu.headline.lose"));
    // The menu shows the depth that was just played, and its button shows the one that comes next,
    // so the old and the new value must not be mixed up.
    EXPECT_EQ(menu.depthText->GetText(), std::to_string(depthBefore));
    EXPECT_EQ(menu.goldText->GetText(), std::to_string(gold) + " / 10");
    EXPECT_TRUE(menu.continuieButtonText->GetText().ends_with(" " + std::to_string(depthAfter)));
    // The remark about missing gold is meant for a run that was won with too little; one that was
    // lost gets another text.
    EXPECT_EQ(menu.resultText->GetText().starts_with(Localization::Get("challenges.goldrequirementmissed")),
              isWin && !hasSucceeded);
    RunMenu::isTestThePlayer = false;
  }
}

TEST_F(RunScreensTest, WhereNobodyLooksOnMenusSettleThemselvesAtOnce) {
  Begin({.mode = advanced});
  OwnCollection();
  // The flag isn't set here, so Display itself picks an offer and is done before it returns. No
  // wait stands between the two, which is what runs without a player depend on.
  const Held<CardDraftMenuController> spells = Create<CardDraftMenuController>(Hud().CardDraftMenuPrefab);
  spells->Display();
  EXPECT_TRUE(spells->isDone);
  EXPECT_NE(Game().lastDraftedCard, SpellName::none);
  const Held<ItemDraftMenuController> items = Create<ItemDraftMenuController>(Hud().ItemDraftMenuPrefab);
  items->Display();
  EXPECT_TRUE(items->isDone);
  EXPECT_NE(Game().lastDraftedItem, ItemName::none);
  const Held<RoundResultMenuController> banner =
      Create<RoundResultMenuController>(Hud().RoundResultMenuPrefab);
  banner->Display();
  EXPECT_TRUE(banner->isDone);
  const Held<GazeMenuController> gaze = Create<GazeMenuController>(Hud().GazeMenuPrefab);
  Board().deck.Add(New<CardData>(CardClass::monster, 4));
  const int cards = Board().deck.Count();
  // With a single card there is nothing to choose. Gaze still needs a short moment, then the
  // monster is gone from the deck.
  gaze->Display({Board().deck.Last()});
  Wait(0.1f);
  EXPECT_TRUE(gaze->isDone);
  EXPECT_EQ(Board().deck.Count(), cards - 1);
}

}  // namespace
