/*
 * Follows chests from the moment they are owed to the player until their loot is in his records. A
 * chest waits in pendingChestUnlockData, is shown in the main scene, and is taken off that list
 * when its loot is given. The tests compare counts of what the player owns before and after, while
 * they tap, change the scene or end the app in between. What they put into the records has to be
 * saved before KillAndStartAgain, which goes on from the file. Random play depends on the seed, so
 * a failing seed can be played again.
 */
#include <gtest/gtest.h>

#include "gamedata/Names.h"
#include "platform/base/Chance.h"
#include "platform/base/Files.h"
#include "platform/device/Loop.h"
#include "platform/device/Services.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Pointer.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/NotificationEvents.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "reveals/ChestUnlockMenuController.h"
#include "reveals/ReturnRewardManager.h"
#include "standins/AdsStandIn.h"
#include "support/FullPlayer.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CardDetailMenuController.h"
#include "table/screens/CurrencySelectionMenuController.h"
#include "table/screens/RunMenu.h"
#include "tutorial/TutorialManager.h"

namespace {

using Source = ChestManager::ChestSource;

// An advertisement is always ready; how it ends, and when, is a matter of chance.
struct SomeAds : AdsService {
  bool IsReady(Kind) override { return true; }
  // Rewarded stands twice among the four ends, so half of the advertisements pay. The end comes up
  // to three seconds later, and by then the chest that asked for it may be gone.
  void Show(Kind kind, const std::string&) override {
    const Notice ends[] = {Notice::Rewarded, Notice::Rewarded, Notice::Closed, Notice::DisplayFailed};
    ::Start(LastingOwner(), CoEnd(this, kind, ends[Chance::Range(0, 4)], Chance::Range(0.0f, 3.0f)));
  }
  static Co CoEnd(Held<SomeAds> ads, Kind kind, Notice end, float seconds) {
    co_await Seconds(seconds);
    ads->onNotice.Raise({kind, end, "", "", "", "", ""});
  }
};

// A player in the middle of his collection, and the chests that wait for him.
struct ChestTest : testing::Test, RunFixture {
  ChestTest() {
    DateTime::SetTestTime(DateTime::Of(2026, 3, 5, 12));  // the chests of a day are counted
    // With this on, the tests do the tapping through TapAnything. Those that switch it off just
    // wait, and the chests are opened all the same.
    RunMenu::isTestThePlayer = true;
    for (const Held<CardAbility>& spell : GameDataManager::Instance->GetAllNonClassCardAbilities(true))
      Player().unlocks->UnlockSpellCard(spell->cardName, false);
    Records().totalGamesPlayed = 50;
    Records().hasGivenPrivacyConsent = true;
    Player().Save();
  }
  // Applies to the tests of this fixture without their asking: an error in the log fails them even
  // when the loot is right.
  void TearDown() override { EXPECT_EQ(Errors(), ""); }
  static List<Held<PendingChestUnlockData>>& Waiting() { return Records().pendingChestUnlockData; }

  // What a chest can add to.
  struct Wealth {
    int gold, treasure, variants, art;
  };
  // A snapshot by value. Variants are added up over all spells and art over all sets, so one new
  // shine or one new picture anywhere raises its sum by exactly 1.
  static Wealth Count() {
    const Unlocks& unlocks = *Player().unlocks;
    const auto isUnlocked = [](const Held<CustomCardData>& art) { return art->isUnlocked; };
    return {
        unlocks.pouchState->currentFill, Records().treasure,
        unlocks.unlockedSpellCardVariantData.Sum(
            [](const auto& variants) { return variants->unlockedVariants.Count(); }),
        unlocks.customCardSets.Sum([&](const auto& set) { return set->customCardData.CountOf(isUnlocked); })};
  }

  // Presses a random button of the screen on top. Each later lookup replaces the list of the one
  // before, so the currency chooser goes before the chest, and the chest before a reveal.
  void TapAnything() {
    List<Ref<Button>> buttons;
    if (const auto reveal = FindComponent<Reveal>()) buttons.Add(reveal->tapButton);
    // The tap button stands here twice so that half of the picks open the chest and a quarter each
    // go to the two answers to the boost offer.
    if (const auto chest = FindComponent<ChestUnlockMenuController>())
      buttons = {chest->tapButton, chest->tapButton, chest->boostConfirmButton, chest->boostCancleButton};
    if (const auto chooser = FindComponent<CurrencySelectionMenuController>())
      buttons = {chooser->selectionButtons[0], chooser->selectionButtons[1], chooser->closeButton};
    if (buttons.IsEmpty()) return;
    const Ref<Button> button = buttons[Chance::Range(0, buttons.Count())];
    // One to three taps, as from an impatient finger. A tap can destroy or hide the button, hence
    // the look at both before the next one.
    for (int taps = Chance::Range(1, 4); taps > 0 && button && button->object->IsActive(); --taps)
      Press(button->object);
  }
};

// Each chest gives one thing, once, whatever the player does and whenever the app ends.
TEST_F(ChestTest, NothingIsLostAndNothingComesTwice) {
  Services::ads = New<SomeAds>();
  int boosts = 0, kills = 0;
  for (int seed = 1; seed <= 40; ++seed) {
    SCOPED_TRACE(seed);
    Chance::SetSeed(uint64_t(seed));
    // The remainders mix the cases: of 40 seeds, 8 promise a variant and 13 much gold, and seed 30
    // has both. Treasure runs from 0 to 3, so with seeds such as 4 or 8 there is none to pay a
    // boost with.
    const bool isVariant = seed % 5 == 0, hasMuchGold = seed % 3 == 0;
    Records().treasure = seed % 4;
    // Taken after the treasure is set and before the chest is added, so that the difference at the
    // end is what this one chest gave or cost.
    const Wealth before = Count();
    Waiting().Add(New<PendingChestUnlockData>(New<CardData>(CardClass::chest, 0, CardType::chest3),
                                              seed % 2 ? Source::Purchase : Source::RunRandom, seed % 2 != 0,
                                              isVariant, false, hasMuchGold, false));
    Player().Save();
    Ref<ChestUnlockMenuController> last;
    // The limit keeps a chest that never ends from hanging the test; the check for an empty list
    // below then fails instead.
    for (int taps = 0; taps < 500 && ChestManager::IsShowingChests(); ++taps) {
      Wait(Chance::Range(0.0f, 0.7f));
      const auto chest = FindComponent<ChestUnlockMenuController>();
      // Remembering the last chest keeps the offer to the pass in which a chest is first seen, and
      // it is made just when the chest can be tapped and has no boost yet.
      if (chest && chest != last && !chest->chestIsBoosted && chest->tapButton->IsInteractable())
        Start(chest, chest->CoOfferBoost());
      last = chest;
      TapAnything();
      if (Chance::Range(0, 10) == 0) Input::PressBack();
      if (Chance::Range(0, 15) == 0) Scenes::Load("MainScene");
      // One pass in twelve goes on to end the app, at whatever point the chest, the offer or the
      // advertisement has reached.
      if (Chance::Range(0, 12) > 0) continue;
      ++kills;
      KillAndStartAgain();
    }
    EXPECT_TRUE(Waiting().IsEmpty());
    const Wealth after = Count();
    const int gold = after.gold - before.gold, treasure = after.treasure - before.treasure,
              better = after.variants - before.variants + after.art - before.art;
    // A variant or a piece of art excludes gold. The treasure may have gone down by one, the price
    // of a boost: with 2 before and 1 after, the difference is -1.
    if (better > 0) {
      EXPECT_EQ(better, 1);
      EXPECT_EQ(gold, 0);
      EXPECT_TRUE(treasure == 0 || treasure == -1) << treasure;
      if (treasure < 0) ++boosts;
    } else {
      EXPECT_FALSE(isVariant);
      // Without anything better the chest holds either gold or one treasure, not both. A
      // difference of -1 meets neither case, so a treasure paid for a boost that brought nothing
      // fails here.
      EXPECT_TRUE(treasure == 0 ? gold >= (hasMuchGold ? 250 : 50) && gold <= 350
                                : treasure == 1 && gold == 0)
          << gold << " gold, " << treasure << " treasure";
    }
  }
  // Random play proves little if it never gets to a paid boost or rarely ends the app, so both
  // have to have happened.
  EXPECT_GT(boosts, 0);
  EXPECT_GT(kills, 10);
}

// What a chest promises can be all owned already: it gives what was drawn.
TEST_F(ChestTest, APromiseThatCannotBeKept) {
  // With all variants and all art owned, neither the promise nor the boost has anything left to
  // give.
  for (const Held<UnlockedSpellCardVariantData>& variants : Player().unlocks->unlockedSpellCardVariantData)
    variants->unlockedVariants = ValuesOf<UnlockedSpellCardVariantData::CardVariant>();
  for (const Held<CustomCardSetData>& set : Player().unlocks->customCardSets)
    for (const Held<CustomCardData>& art : set->customCardData) art->isUnlocked = true;
  const Wealth before = Count();
  Waiting().Add(New<PendingChestUnlockData>(New<CardData>(CardClass::chest, 0, CardType::chest3),
                                            Source::Purchase, true, true, true, false, false));
  Scenes::Load("MainScene");
  int shown = 0;
  for (int taps = 0; taps < 50 && ChestManager::IsShowingChests(); ++taps) {
    Wait(1);
    TapAnything();
    // The loot card goes away with the chest, so its value is noted after each tap while it can
    // still be read.
    if (const auto chest = FindComponent<ChestUnlockMenuController>(); chest && chest->lootCard)
      shown = chest->lootCard->cardData->value;
  }
  const Wealth after = Count();
  EXPECT_EQ(after.variants + after.art, before.variants + before.art);
  EXPECT_GT(shown, 0);
  // The loot may be gold or treasure. Adding the two makes one check do for both, since the other
  // one does not change: 1 treasure shown means a sum higher by 1.
  EXPECT_EQ(after.gold + after.treasure, before.gold + before.treasure + shown);
}

// Nobody pays for "then it holds card art or a new shine" when it holds one anyway.
TEST_F(ChestTest, NoOfferForWhatIsPromised) {
  Services::ads = New<SomeAds>();
  Scenes::Load("MainScene");
  Wait(2);
  for (const bool isPromised : {true, false}) {
    int offers = 0;
    // The offer comes by chance. With a promise it may not come once in a hundred chests; without
    // one it must come at least once.
    for (int i = 0; i < 100; ++i) {
      const auto chest = Create<ChestUnlockMenuController>("ChestUnlockMenu");
      chest->shouldForceVariant = isPromised;
      chest->Display(New<CardData>(CardClass::chest, 0, CardType::chest3), Source::RunRandom, true);
      Wait(0.6f);
      const bool isOffered = chest->boostBlocker->IsActive();
      offers += isOffered;
      // The button for the odds is hidden by a scale of zero, and that exactly while the offer is
      // up.
      EXPECT_EQ(chest->dropChancesButton->object->LocalScale().x > 0, !isOffered);
      Destroy(chest->object);
    }
    EXPECT_EQ(offers > 0, !isPromised);
  }
}

TEST_F(ChestTest, ABoostIsWatchedToItsEnd) {
  const Held<AdsStandIn> ads = New<AdsStandIn>();
  Services::ads = ads;
  KillAndStartAgain();
  // An advertisement that is closed early leaves the chest as it was; one that is rewarded boosts
  // it.
  for (const auto& [end, isBoosted] :
       {std::pair(AdsService::Notice::Closed, false), std::pair(AdsService::Notice::Rewarded, true)}) {
    ads->nextEnd = end;
    const auto chest = Create<ChestUnlockMenuController>("ChestUnlockMenu");
    chest->Display(New<CardData>(CardClass::chest, 0, CardType::chest3), Source::RunRandom, true);
    chest->Boost();
    Wait(4);
    EXPECT_EQ(chest->chestIsBoosted, isBoosted);
    Destroy(chest->object);
  }
}

// After a rich day chests hold more gold: who has paid knows that, and what he has paid for.
TEST_F(ChestTest, WhoPaysIsToldTheOddsOfHisChest) {
  Scenes::Load("MainScene");
  Wait(2);
  struct Case {
    Source source;
    bool isBoosted;
    const char* gold;
  };
  // The two chests without a boost differ in nothing but their source, and 30% becomes 65% for the
  // paid one. A boosted chest holds no gold, wherever it comes from.
  for (const auto& [source, isBoosted, gold] :
       {Case{Source::RunRandom, false, "30%"}, Case{Source::Purchase, false, "65%"},
        Case{Source::Purchase, true, "0%"}, Case{Source::RunRandom, true, "0%"}}) {
    const auto chest = Create<ChestUnlockMenuController>("ChestUnlockMenu");
    chest->chestIsBoosted = isBoosted;
    chest->Display(New<CardData>(CardClass::chest, 0, CardType::chest3), source, true);
    ChestManager::Instance->dailyValueSpent = 5;
    chest->DisplayOdds();
    const std::string text = TutorialManager::Instance->currentTutorialBubble->textMesh->GetText();
    // The word before the number matters: "0%" by itself would also be found in "30%".
    EXPECT_NE(text.find("gold " + std::string(gold)), std::string::npos) << text;
    TutorialManager::Instance->RemoveTutorialBubble();
    // How many taps a chest needs is not fixed, so it is tapped until it says that it can end.
    while (!chest->canEnd) {
      chest->Open();
      Wait(1.5f);
    }
    EXPECT_EQ(chest->dropChancesButton->object->LocalScale().x, 0) << "the odds of the next chest";
    chest->Open();
    Wait(0.7f);
    const Ref<SceneObject> hit = Pointer::HitAt({0, 60});  // where the chest was, below the loot
    EXPECT_FALSE(hit && hit->IsBelow(*chest->object)) << "the finger reaches what is seen";
    Press(chest->lootCard->object);
    EXPECT_FALSE(FindComponent<CardDetailMenuController>());
    Destroy(chest->object);
  }
}

// Whatever is saved on the way: the chest is still there, or what was in it.
TEST_F(ChestTest, OneSaveHoldsBoth) {
  RunMenu::isTestThePlayer = false;
  int saves = 0;
  for (const bool isVariant : {true, false}) {
    const Wealth before = Count();
    // Runs at each of these notices and compares the two halves of the records: the list may be
    // empty exactly when a variant or art has been added. Neither a chest that is gone without
    // loot nor loot beside a chest that still waits gets through.
    NotificationEvents::OnMenuNotificationUpdated.Join(LastingOwner(), [&] {  // a save has gone before it
      ++saves;
      const Wealth now = Count();
      EXPECT_EQ(Waiting().IsEmpty(), now.variants + now.art > before.variants + before.art);
    });
    Waiting().Add(New<PendingChestUnlockData>(New<CardData>(CardClass::chest, 0, CardType::chest3),
                                              Source::Purchase, true, isVariant, true, false, false));
    Scenes::Load("MainScene");
    Wait(3);
    EXPECT_TRUE(Waiting().IsEmpty());
    // The listener uses this round's before by reference, so it has to leave before the round is
    // over.
    NotificationEvents::OnMenuNotificationUpdated.Leave(LastingOwner());
  }
  // If the notice never came, nothing above would have been compared.
  EXPECT_GT(saves, 1);
}

// As from a flawless challenge, for one who has all that a boost could add.
TEST_F(ChestTest, ABoostThatFallsAwayLeavesMuchGold) {
  RunMenu::isTestThePlayer = false;
  OwnEverything();
  // From an empty pouch, the gold at the end is what the chests gave.
  Player().unlocks->pouchState->currentFill = 0;
  constexpr int chests = 3;
  for (int i = 0; i < chests; ++i)
    Waiting().Add(New<PendingChestUnlockData>(New<CardData>(CardClass::chest, 0, CardType::chest3),
                                              Source::Challenge, true, false, true, false, false));
  const Wealth before = Count();
  Scenes::Load("MainScene");
  Wait(30);
  const int treasures = Count().treasure - before.treasure;
  EXPECT_TRUE(Waiting().IsEmpty());
  EXPECT_LT(treasures, chests);
  // Each chest that gave no treasure owes at least 250 gold. With one treasure among the three,
  // that makes 500.
  EXPECT_GE(Count().gold, 250 * (chests - treasures));
}

// Who comes back gets one gift for each step, although he is called away all the time.
TEST_F(ChestTest, GiftsForWhoIsCalledAway) {
  DateTime now = DateTime::Now();
  Player().unlocks->unlockedSpellCards.Resize(3);
  Player().unlocks->unlockedItems.Clear();
  Player().Save();
  KillAndStartAgain();  // what everybody owns is there again
  Records().hasShownTutorialIntroduction = Records().hasPlayedBefore = true;
  Records().adPolicyInstallTimeUTC = "1";  // long ago: he is told of advertisements, too
  Player().Save();
  // A gift can be a spell or an item, so the two are counted together.
  const auto owned = [] {
    return Player().unlocks->unlockedSpellCards.Count() + Player().unlocks->unlockedItems.Count();
  };
  for (int step = 0; step < 4; ++step) {
    SCOPED_TRACE(step);
    // Twenty-five hours later is another day, on which the next gift is due and the count of the
    // day's chests begins anew.
    now = now.AddSeconds(3600 * 25);
    DateTime::SetTestTime(now);
    const int before = owned();
    KillAndStartAgain();
    ASSERT_TRUE(CurrentTutorialState());
    EXPECT_EQ(CurrentTutorialState()->tutorialType, "returnreward");
    // Now a chest waits as well. It goes first, and the bubble of the gift may not lie over it.
    Waiting().Add(New<PendingChestUnlockData>(New<CardData>(CardClass::chest, 0, CardType::chest3),
                                              Source::RunRandom, true, false, false, false, false));
    Player().Save();
    KillAndStartAgain();
    EXPECT_FALSE(TutorialManager::Instance->currentTutorialBubble) << "over the chest";
    int callsLeft = 8;  // then he has the time to look
    // Goes on until the step is counted and no chest is left. Either one alone would be too early,
    // as the gift itself can be a chest.
    for (int taps = 0; taps < 300 && (Records().returnStep == step || ChestManager::IsShowingChests());
         ++taps) {
      TutorialManager::Instance->RemoveTutorialBubble();
      // Bubble and flag are cleared as if he had read the text, or the gift would keep waiting for
      // it.
      ReturnRewardManager::Instance->tutorialPopupActive = false;
      Wait(Chance::Range(0.0f, 0.5f));
      TapAnything();
      if (callsLeft > 0 && Chance::Range(0, 4) == 0) {
        --callsLeft;
        KillAndStartAgain();
      }
    }
    EXPECT_EQ(Records().returnStep, step + 1);
    const long chestsOfToday = std::lround(ChestManager::Instance->dailyValueSpent);
    // The waiting chest counts 1 and the gift 1, whatever it is: a spell gives 1 + 1, a chest 0 +
    // 2. A gift that is lost or comes twice makes 1 or 3.
    EXPECT_EQ(owned() - before + chestsOfToday, 2);  // with the chest that waited
  }
}

// Whoever ends the app because no chest has come, and deals again, finds none again.
TEST_F(ChestTest, OneChanceADeck) {
  int chests = 0;
  constexpr int decks = 20;
  for (int seed = 1; seed <= decks; ++seed) {
    SCOPED_TRACE(seed);
    Begin({}, seed);
    EmptyBoard();
    for (int i = 0; i < 8; ++i) Board().deck.Add(New<CardData>(CardClass::coin, 2));
    Board().totalDeckSize = 100;  // most of it has been dealt: a chest is due
    Board().currentCardActions = 1;
    Put(0, CardClass::monster, 1);
    Put(1, CardClass::monster, 1);
    ChestManager::Instance->runGamesSinceLastChest = 4;
    // The manager's state is captured before the run is written, and the file is kept in saved, so
    // that each new try starts from the very same moment.
    ChestManager::Instance->CaptureState();
    Game().gameSaveController->SaveGameState();
    std::string saved;
    Files::Read(Player().saveFileName, saved);
    // Beats the monster, which makes the next cards come. chestSpawned is set whether or not a
    // chest was among them, for the deck's one chance is used up either way; the counter falls to
    // 0 just when there was one.
    const auto dealsChest = [&] {
      Move(Top(0), SlotType::hero);
      EXPECT_TRUE(Board().chestSpawned);
      return ChestManager::Instance->runGamesSinceLastChest == 0;
    };
    const bool hasChest = dealsChest();
    chests += hasChest;
    for (int again = 0; again < 3; ++again) {
      Files::Write(Player().saveFileName, saved);
      KillAndStartAgain();
      Resume();
      ChestManager::Instance->rng = SeededRandom(again);  // each start of the app has its own
      EXPECT_EQ(dealsChest(), hasChest);
    }
  }
  // Between 4 and 16 of the 20 decks must have a chest. If all or none had one, the tries above
  // would agree without proving anything.
  EXPECT_GT(chests, 3);
  EXPECT_LT(chests, decks - 3);
}

// A chest that was carried to the end of a deck is the player's from then on, and no longer the run's.
TEST_F(ChestTest, OfAWonDeck) {
  using enum GameMode::Mode;
  const auto opened = [] { return std::lround(ChestManager::Instance->dailyValueSpent); };
  // The two modes end differently: after the classic deck no saved run is left, while the advanced
  // one goes on. The times reach from the first frame to long after the chest, so the app ends at
  // many points between.
  for (const auto& [mode, slot] : {std::pair(classic, SlotType::backpack), {advanced, SlotType::rightHand}})
    for (const float seconds : {0.01f, 0.4f, 1.5f, 3.0f, 5.0f, 9.0f, 15.0f}) {
      SCOPED_TRACE(NameOf(mode) + ", ended after " + std::to_string(seconds));
      Begin({.mode = mode});
      EmptyBoard();
      Put(slot, CardClass::chest, 0);
      // This save still has the chest in its slot. Should the app come back to it after the win,
      // the chest could be given a second time.
      Game().gameSaveController->SaveGameState();
      const long before = opened();
      // With no cards left to deal, the monster below is the last one and beating it wins the
      // deck.
      Board().deck.Clear();
      EXPECT_TRUE(Move(Put(0, CardClass::monster, 1), SlotType::hero).wasSuccessful);
      for (float played = 0; played < seconds; played += 0.5f) {
        // Waits in steps of half a second and taps after each. The last step is cut to what is
        // left, so 0.01 really ends after 0.01 seconds.
        Wait(std::min(0.5f, seconds - played));
        TapAnything();
      }
      KillAndStartAgain();
      for (int taps = 0; taps < 100 && ChestManager::IsShowingChests(); ++taps) {
        Wait(0.5f);
        TapAnything();
      }
      const bool isKept = Player().HasSaveGameForMode(CurrentGame().gameMode);
      EXPECT_EQ(opened() - before, 1);
      EXPECT_EQ(isKept, mode == advanced);
      if (!isKept) continue;
      Resume();
      // In a run that goes on, the slot must be empty, or the same chest would be there as well as
      // in the player's records.
      EXPECT_FALSE(In(slot));
    }
}

TEST_F(ChestTest, NoneWhenTheBackpackKillsTheHero) {
  Begin();
  EmptyBoard();
  Put(SlotType::leftHand, CardClass::chest, 0);
  Put(SlotType::backpack, CardClass::monster, 20);
  // The deck is over with this move, but the monster in the backpack then kills the hero. The
  // chest in his left hand is neither kept for later nor opened.
  Board().deck.Clear();
  Move(Put(0, CardClass::monster, 1), SlotType::hero);
  Wait(5);
  EXPECT_TRUE(Game().heroIsDead);
  EXPECT_TRUE(Waiting().IsEmpty());
  EXPECT_EQ(ChestManager::Instance->dailyValueSpent, 0);
}

}  // namespace
