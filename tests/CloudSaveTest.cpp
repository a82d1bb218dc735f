/*
 * Plays one player with two phones against a cloud that keeps a single text. The save with more
 * progress wins: the phone uploads when it is ahead, and asks in the main menu whether to take the
 * cloud's when that one is. TestCloud counts the calls and can be silent or forgetful,
 * PutIntoCloud makes the other phone's save, and the question is answered while the tests wait. A
 * treasure higher by 100 shows that the other game was taken. Several tests add payments, which
 * must follow the player into whichever game he ends up with, once.
 */
#include <gtest/gtest.h>

#include "app/Alert.h"
#include "app/LoadManager.h"
#include "gamedata/Names.h"
#include "platform/base/Chance.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/device/Services.h"
#include "platform/scenes/Scenes.h"
#include "platform/touch/Button.h"
#include "playerdata/Gains.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "reveals/ReturnRewardManager.h"
#include "services/CloudSaveManager.h"
#include "shop/TavroIAPManager.h"
#include "support/PatientStore.h"
#include "support/RunFixture.h"
#include "support/StoreAndAds.h"
#include "support/Wanted.h"
#include "table/run/RunAccess.h"
#include "table/run/RunStart.h"
#include "table/screens/UIController.h"

namespace {

using CloudSaveState = CloudSaveManager::CloudSaveState;

// A cloud in memory. Calls are counted even when nothing comes of them, so a test can tell an
// upload that was not made from one that was not kept.
struct TestCloud : CloudStore {
  std::string value;
  bool isReachable = true, keeps = true;
  int synchronised = 0, uploads = 0;
  void Synchronise(Reply<bool> done) override {
    ++synchronised;
    // The answer comes a frame later but says how things stood at the question: isReachable is
    // copied now, and a change in between does not alter it.
    CallNextFrame([done, isReachable = isReachable] { done(isReachable); });
  }
  // Any other key gets a text that is no save, so a wrong key cannot pass for an empty cloud.
  std::string Get(const std::string& key) override { return key == "BrindlemoorCloudSave" ? value : "?"; }
  void Set(const std::string& key, const std::string& text) override {
    ++uploads;
    if (keeps && key == "BrindlemoorCloudSave") value = text;
  }
};

struct CloudSaveTest : testing::Test, StoreAndAds<PatientStore>, RunFixture {
  Held<TestCloud> cloud = New<TestCloud>();
  // These two belong to the app that the test began with. After KillAndStartAgain, take Player()
  // and CloudSaveManager::Instance afresh.
  PersistentDataManager& player = Player();
  CloudSaveManager& manager = *CloudSaveManager::Instance;

  int answer = 0;  // to the question whether he wants another phone's game: yes

  CloudSaveTest() {
    Services::cloud = cloud;
    // Presses button 0 for yes or 1 for no when an alert is up.
    meanwhile = [this] {
      if (const Ref<Alert> question = FindComponent<Alert>()) Press(question->buttons[answer]->object);
    };
  }
  static void LetItAnswer() { Loop::Play(0.3f); }
  // Another phone's: this one's records with so much more treasure and progress.
  void PutIntoCloud(int progress) {
    const CloudSaveManager& now = *CloudSaveManager::Instance;  // the app may have been started again
    GeneralSaveData& general = Records();
    const auto [treasure, games] = std::pair(general.treasure, general.totalGamesPlayed);
    general.treasure += 100;
    general.totalGamesPlayed += progress - now.GetCurrentStateProgress();
    cloud->value = ToJson(now.GetCurrentSave());
    general.treasure = treasure;
    general.totalGamesPlayed = games;
    Player().Save();
  }
};

TEST_F(CloudSaveTest, WhoeverHasComeFurtherWins) {
  LetItAnswer();  // the first start: there is nothing yet
  const int progress = manager.GetCurrentStateProgress();
  ASSERT_EQ(cloud->uploads, 1);
  const Held<CloudSaveState> first = FromJson<CloudSaveState>(cloud->value);
  EXPECT_EQ(first->progress, progress);
  EXPECT_EQ(first->persistenDataJSON, player.GetSaveFileJson());
  EXPECT_NE(cloud->value.find(R"("version":null)"), std::string::npos);

  manager.SaveCloudState();  // no further than before
  LetItAnswer();
  EXPECT_EQ(cloud->uploads, 1);
  TakeProgressStep();  // as each new spell does
  LetItAnswer();
  EXPECT_EQ(cloud->uploads, 2);
  EXPECT_EQ(FromJson<CloudSaveState>(cloud->value)->progress, progress + 1);
  // The end of a run uploads too: one more game is one step further, and the result menu sets it
  // off.
  Begin();
  ++player.generalSaveData->totalGamesPlayed;
  Hud().DisplayResultMenu(false);
  LetItAnswer();
  EXPECT_EQ(cloud->uploads, 3);
  // Now the cloud is ahead, so saving must leave it alone.
  PutIntoCloud(progress + 5);
  manager.SaveCloudState();
  LetItAnswer();
  EXPECT_EQ(cloud->uploads, 3);
  EXPECT_EQ(Errors(), "");
}

TEST_F(CloudSaveTest, AnotherPhonesGameComesOnlyInTheMainMenu) {
  // Outside the main menu the cloud's save is left where it is; the treasure stays 0 until
  // MainScene is loaded.
  PutIntoCloud(50);
  LetItAnswer();
  EXPECT_EQ(player.generalSaveData->treasure, 0);
  Scenes::Load("MainScene");
  Wait(2);
  EXPECT_EQ(player.generalSaveData->treasure, 100);
  EXPECT_EQ(manager.GetCurrentStateProgress(), 50);
  // The records are a text inside the JSON of the file, which is why their quotes are escaped
  // here.
  EXPECT_NE(player.GetSaveFileJson().find(R"(\"treasure\":100)"), std::string::npos);
  EXPECT_EQ(Scenes::Current(), "MainScene");
  EXPECT_EQ(player.unlocks->achievementSets.Count(), 12);
  EXPECT_EQ(cloud->uploads, 0);

  KillAndStartAgain("MapScene");
  EXPECT_FALSE(CloudSaveManager::Instance->MayReplaceRecords()) << "it is this phone's own game now";
}

TEST_F(CloudSaveTest, WhoDoesNotSayYesKeepsHisGame) {
  PutIntoCloud(50);
  answer = 1;
  Scenes::Load("MainScene");
  Wait(2);
  EXPECT_EQ(player.generalSaveData->treasure, 0);
  EXPECT_EQ(cloud->uploads, 0);  // nor is the other one lost
}

// As if he had started the app with it: quests of today, all chests, and no gift that was meant for the other
// one.
TEST_F(CloudSaveTest, AnotherPhonesGameGoesThroughTheStart) {
  // Fills the same records in two ways. The other game has quests of an old day, a waiting chest
  // and return step 4; this phone's has none of them. What is found after the change can therefore
  // have come only from the other one.
  const auto fill = [&](bool isOther) {
    GeneralSaveData& general = *player.generalSaveData;
    player.unlocks->dailyQuestsUnlocked = isOther;
    general.currentDailyQuestDateString = "2020-01-01";
    general.hasPlayedBefore = general.hasShownTutorialIntroduction = true;
    general.returnStep = isOther ? 4 : 0;
    general.pendingChestUnlockData.Clear();
    if (isOther)
      general.pendingChestUnlockData.Add(New<PendingChestUnlockData>(
          New<CardData>(CardClass::chest, 0, CardType::chest3), ChestManager::ChestSource::DailyQuest, true,
          false, false, false, true));
  };
  fill(true);
  PutIntoCloud(50);
  fill(false);
  Scenes::Load("MainScene");
  Wait(3);
  EXPECT_GE(player.generalSaveData->treasure, 100);  // the chest may hold some
  ASSERT_TRUE(player.generalSaveData->dailyQuests);
  EXPECT_EQ(player.generalSaveData->dailyQuests->Count(), 3);
  EXPECT_TRUE(player.generalSaveData->pendingChestUnlockData.IsEmpty());
  // Clears the way for a gift, and none may come: the step is still 4.
  ReturnRewardManager::Instance->tutorialPopupActive = false;
  Wait(3);
  EXPECT_EQ(player.generalSaveData->returnStep, 4);
}

// He says yes just when the main menu leaves for a run: the run begins, and he is asked again after it.
TEST_F(CloudSaveTest, NotWhileTheMainMenuLeaves) {
  PutIntoCloud(50);
  LetItAnswer();
  RunStart::wanted.SetUp();
  // The log line of the alert is the moment at which the question appears. Leaving for the run
  // right there puts the answer into the time when the scene is already changing.
  LogOutput::SetListener([](const std::string& line, bool) {
    if (line.starts_with("alert: ")) LoadManager::Instance->LoadScene("GameScene", 350);
  });
  Scenes::Load("MainScene");
  Wait(2);
  // Left in place, it would send him into a run again at the next question, which is the one he
  // answers below.
  LogOutput::SetListener(nullptr);
  EXPECT_EQ(Scenes::Current(), "GameScene");
  EXPECT_TRUE(WaitForPlay());
  EXPECT_EQ(player.generalSaveData->treasure, 0);
  Scenes::Load("MainScene");
  Wait(2);
  EXPECT_EQ(player.generalSaveData->treasure, 100);
}

TEST_F(CloudSaveTest, WhatIsPaidForGoesWithTheGameThatHeTakes) {
  PutIntoCloud(50);
  LetItAnswer();
  const auto ordered = player.GetPossibleHeroesToUnlock().Last()->heroName;
  // The product is just "hero", so this order says which one the payment is for.
  player.generalSaveData->orderedHeroes.Add(ordered);
  // Both are paid for in the game that he is about to give up, and must be found in the one that
  // takes its place.
  for (const char* const product : {"massivepack", "hero"})
    store->onTransaction.Raise({product, StoreService::State::Purchased, "", product});
  Scenes::Load("MainScene");
  Wait(2);
  EXPECT_EQ(player.generalSaveData->treasure, 100);
  EXPECT_EQ(player.unlocks->pouchState->currentFill, 62000);
  EXPECT_EQ(player.unlocks->unlockedHeroes.Last(), ordered);
}

// The network comes with the shop, and with it what was paid yesterday.
TEST_F(CloudSaveTest, WhoStartsWithoutANetworkIsAskedBeforeHeBuys) {
  cloud->isReachable = false;
  PutIntoCloud(50);
  Scenes::Load("MainScene");
  Wait(2);
  EXPECT_EQ(player.generalSaveData->treasure, 0);
  cloud->isReachable = true;
  // Opening the shop starts the question that could not be asked before. The payment arrives while
  // it is still open, and he has to end up with the gold in the game that he takes.
  TavroIAPManager::Instance->InitIAPManager();
  store->onTransaction.Raise({"massivepack", StoreService::State::Purchased, "", "of yesterday"});
  Wait(2);
  EXPECT_EQ(player.generalSaveData->treasure, 100);
  EXPECT_EQ(player.unlocks->pouchState->currentFill, 62000);
}

// An upload takes the place of the question, or the cloud is silent: he is asked only at the next start.
TEST_F(CloudSaveTest, WhatHeHasBoughtFollowsHimWheneverHeIsAsked) {
  // A payment counts as finished once the records with it are on the disk, hence the waits on
  // either side of WaitForDisk.
  const auto buy = [&](const char* product, const char* id) {
    store->onTransaction.Raise({product, StoreService::State::Purchased, "", id});
    Wait(1);
    Files::WaitForDisk();  // nothing is finished before
    Wait(1);
    EXPECT_TRUE(Records().finishedPayments.Contains(id));
  };
  const auto gold = [] { return Player().unlocks->pouchState->currentFill; };
  // Ticks just until the cloud has been asked. Its answer is a frame away, so the upload that
  // follows gets in before the question.
  PutIntoCloud(50);
  while (cloud->synchronised == 0) Loop::Tick(1 / 60.0f);
  manager.SaveCloudState();
  Scenes::Load("MainScene");
  Wait(3);
  const auto ordered = Player().GetPossibleHeroesToUnlock().Last()->heroName;
  Records().orderedHeroes.Add(ordered);
  buy("hero", "1");
  buy("massivepack", "2");
  EXPECT_EQ(Records().treasure, 0);
  KillAndStartAgain();
  Wait(3);
  EXPECT_EQ(Records().treasure, 100);
  EXPECT_EQ(gold(), 62000);
  EXPECT_EQ(Player().unlocks->unlockedHeroes.Last(), ordered);

  PutIntoCloud(100);  // which has all that already
  cloud->isReachable = false;
  KillAndStartAgain();
  buy("smallpack", "3");
  EXPECT_EQ(Records().treasure, 100);
  cloud->isReachable = true;
  // He takes the other game at the first of these starts, and the small pack comes with it: 62000
  // + 4400 = 66400. The two further starts must not add it again.
  for (int starts = 0; starts < 3; ++starts) {
    KillAndStartAgain();
    Wait(3);
    EXPECT_EQ(Records().treasure, 200);
    EXPECT_EQ(gold(), 62000 + 4400);
  }
}

// He has missed the hero on his second phone, and bought him there, too: he gets another one for it.
TEST_F(CloudSaveTest, WhoHasPaidTwiceForOneHeroGetsTwoHeroes) {
  const auto hero = player.GetPossibleHeroesToUnlock().Last()->heroName;
  // This phone's save before it has bought anything; further down it serves as the second phone.
  const std::string otherPhone = player.Save();
  const auto buy = [&](const char* id) {
    // He taps twice and pays once, so an order is left over that no payment belongs to.
    for (int taps = 0; taps < 2; ++taps) Records().orderedHeroes.Add(hero);
    store->onTransaction.Raise({"hero", StoreService::State::Purchased, "", id});
    EXPECT_EQ(Player().unlocks->unlockedHeroes.Last(), hero);
  };
  LetItAnswer();
  buy("1");
  PutIntoCloud(50);
  // From here on the test plays the second phone, which knows nothing of the first purchase and
  // cannot reach the cloud to learn of it.
  Files::Write(player.saveFileName, otherPhone);
  cloud->isReachable = false;
  KillAndStartAgain();
  buy("2");
  const int heroes = Player().unlocks->unlockedHeroes.Count();
  cloud->isReachable = true;
  KillAndStartAgain();
  Wait(3);
  EXPECT_EQ(Records().treasure, 100);
  // The hero is already in the game that he takes, so the second payment has to turn into a
  // different one.
  EXPECT_EQ(Player().unlocks->unlockedHeroes.Count(), heroes + 1);

  const List<HeroName> orders = Records().orderedHeroes;
  // Loading a save over the running game carries orders across, and doing so repeatedly must leave
  // the list as it was.
  for (int changes = 0; changes < 5; ++changes) Player().LoadSaveFileData(Player().Save());
  EXPECT_EQ(Records().orderedHeroes, orders);  // they don't pile up
}

// One player, two phones and a cloud that comes and goes; each app may end at any moment. What he has paid
// for stays with him, and in the end each phone has all of it, once.
// SEEDS=1000 FROM=1000 ./test OnEitherPhone tries a thousand other ones.
TEST_F(CloudSaveTest, WhatHeHasPaidForIsThereOnceOnEitherPhone) {
  constexpr int pack = 4400;
  const int first = Wanted("FROM", 1), seeds = Wanted("SEEDS", 10);
  const std::string fresh = Player().Save();
  const auto gold = [] { return Player().unlocks->pouchState->currentFill; };
  // Gets further by some games and then tries to upload, so that now one phone is ahead and now
  // the other.
  const auto getAhead = [] {
    Records().totalGamesPlayed += Chance::Range(1, 10);
    CloudSaveManager::Instance->SaveCloudState();
  };
  int bought = 0;
  for (int seed = first; seed < first + seeds; ++seed) {
    SCOPED_TRACE(seed);
    Chance::SetSeed(uint64_t(seed));
    std::string otherPhone = fresh;
    // The gold last seen on the phone in hand and on the one that lies aside. They change places
    // together with the saves.
    int hadHere = 0, hadThere = 0;
    const auto startAgain = [&](bool isOnOtherPhone) {
      if (isOnOtherPhone) {
        const std::string here = Player().GetSaveFileJson();
        // Writes the other phone's save to the file and keeps the current one in its place, in one
        // step. The start that follows reads the file and so goes on as the other phone.
        Files::Write(Player().saveFileName, std::exchange(otherPhone, here));
        std::swap(hadHere, hadThere);
      }
      KillAndStartAgain();
    };
    // Lets cloud, store and disk come to rest and then checks both sides: a phone never loses gold
    // that it has shown, and never has more than was paid for.
    const auto settle = [&] {
      Wait(5);
      Files::WaitForDisk();
      Wait(2);
      EXPECT_GE(gold(), hadHere);
      EXPECT_LE(gold(), store->paid * pack);
      hadHere = gold();
    };
    Files::Write(Player().saveFileName, fresh);
    cloud->value = "";
    store->paid = 0;
    KillAndStartAgain();
    for (int step = 0; step < 20; ++step) {
      // The cloud can be reached in two steps of three, and the store is deaf in one of three.
      cloud->isReachable = Chance::Range(0, 3) > 0;
      store->isDeaf = Chance::Range(0, 3) == 0;
      if (Chance::Range(0, 2) == 0) getAhead();
      if (Chance::Range(0, 3) == 0) TavroIAPManager::Instance->Buy(TavroIAPManager::PurchaseType::smallpack);
      if (Chance::Range(0, 3) == 0) settle();
      Wait(Chance::Range(0.0f, 3.0f));
      // Half of the steps end the app, and half of those ends go on at the other phone.
      if (Chance::Range(0, 2) == 0) startAgain(Chance::Range(0, 2) == 0);
    }
    cloud->isReachable = true;
    // Three changes bring both phones up to date: the first sends what it has, the second takes
    // that, adds its own and sends it back, and the first takes the sum.
    for (int phones = 0; phones < 3; ++phones) {
      startAgain(true);
      settle();
      // So far ahead that the next phone is sure to be offered this game. The settling before it
      // lets this phone take the other's game first.
      Records().totalGamesPlayed += 1000;
      getAhead();
      settle();
    }
    EXPECT_EQ(hadHere, store->paid * pack);
    EXPECT_EQ(hadThere, store->paid * pack);
    bought += store->paid;
  }
  std::cout << bought << " purchases\n";
  // More than one purchase a seed on average, or the sums above would compare little.
  EXPECT_GT(bought, seeds);
}

TEST_F(CloudSaveTest, WhoHasGotAheadBeforeTheMainMenuKeepsHisGame) {
  // The cloud is 2 ahead when it answers, but the 3 games played since put this phone in front by
  // 1, so the old answer may no longer count.
  PutIntoCloud(manager.GetCurrentStateProgress() + 2);
  LetItAnswer();
  player.generalSaveData->totalGamesPlayed += 3;  // his lessons come first
  Scenes::Load("MainScene");
  Wait(2);
  EXPECT_EQ(player.generalSaveData->treasure, 0);
}

TEST_F(CloudSaveTest, NothingIsOverwrittenByWhatCantBeReadOrKept) {
  cloud->keeps = false;  // too large
  LetItAnswer();
  EXPECT_EQ(cloud->uploads, 1);
  EXPECT_EQ(cloud->synchronised, 2);  // and then it rests

  cloud->keeps = true;
  // A mark by which to see that none of the broken saves below has replaced the records.
  player.generalSaveData->treasure = 3;
  // No JSON at all, progress without records, progress that is no number, and records without
  // progress. None is taken, and none is written over, since it might be a save that just cannot
  // be read here.
  for (const char* const value :
       {"no save", R"({"progress":9999})", R"({"progress":"far","persistenDataJSON":"{}"})",
        R"({"date":"2026-12-22","persistenDataJSON":"{}"})"}) {
    cloud->value = value;
    manager.SaveCloudState();
    LetItAnswer();
    EXPECT_EQ(cloud->value, value);
    EXPECT_EQ(cloud->uploads, 1);
  }
  // The outer JSON is whole but the text inside breaks off, so the failure comes late; the records
  // must still be as they were.
  manager.LoadCloudSave("{\"generalSaveDataData\":\"{\"}");
  EXPECT_EQ(player.generalSaveData->treasure, 3);

  // An empty value from a cloud that was not reached does not mean that nothing is stored there,
  // so nothing is sent.
  cloud->value = "";
  cloud->isReachable = false;
  manager.SaveCloudState();
  LetItAnswer();
  EXPECT_EQ(cloud->uploads, 1);
}

}  // namespace
