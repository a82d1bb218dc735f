/*
 * Checks what is left of the player's save after damage, old versions, a full disk or a sudden end
 * of the app. Most tests change the records, write them with Save or put a text of their own into
 * the file, and let StartWith read it as a new start would. The file is nested: its outer object
 * holds each record as a text that is JSON itself, so one broken record needn't spoil the others.
 * What can't be read is kept beside the file under a running number. The last tests turn to the
 * time played and the marks on menus.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "gamedata/SeededRandom.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "playerdata/ChallengeData.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/DailyQuestData.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/NotificationEvents.h"
#include "playerdata/Player.h"
#include "support/FullPlayer.h"
#include "support/RandomPlayer.h"
#include "support/Wanted.h"

// The player's save: what of it survives whatever happens to it.
namespace {

using Badge = MenuNotificationData::MenuNotificationType;

// RunFixture is a base, so it is set up before these members ask for the player. The reference
// stays good over each Init, but records such as generalSaveData are replaced by it, so a pointer
// to an old record mustn't be used after StartWith.
struct SaveTest : testing::Test, RunFixture {
  PersistentDataManager& player = Player();
  const std::string file = player.saveFileName;

  // Settings can hold a save too, as one of the tests below shows. Whatever an earlier test has
  // left there must not be taken for this one's.
  SaveTest() { Preferences::Game().DeleteAll(); }

  // As if the app had been started anew with this file; "": with what the disk holds.
  void StartWith(const std::string& text = "") {
    // Setting the same folder again ends the work of the disk's thread, so nothing that was still
    // waiting is written over the new file.
    Files::SetFolder(Files::Folder());
    if (!text.empty()) {
      // The two companions of the file go as well, or the start could fall back on them and hide
      // what the given text does. Copies of unreadable files stay, so their number grows during a
      // test.
      for (const char* const rest : {"", ".old", ".marks"})
        std::filesystem::remove(Files::Folder() + file + rest);
      std::ofstream(Files::Folder() + file, std::ios::binary) << text;
    }
    player.Init();
  }
  // Of the text itself, not of its reader.
  static std::string Inside(const std::string& key, const std::string& json) {
    // The record is put in as a quoted and escaped text, not as an object: for key a and the
    // record {} the result is {"a":"{}"}.
    return "{\"" + key + "\":" + JsonText(json) + "}";
  }
  // Copies are numbered from 1 without gaps, so the first number that is missing ends the count.
  int CountKeptBeside() const {
    int count = 0;
    while (Files::Exists(file + ".unreadable" + std::to_string(count + 1))) ++count;
    return count;
  }
  // The highest number is the newest copy.
  std::string LastKeptBeside() const {
    std::string text;
    Files::Read(file + ".unreadable" + std::to_string(CountKeptBeside()), text);
    return text;
  }
};

// ---------------------------------------------------------------- what stands in the file

std::string KeysOf(const Record& record) {
  // The keys are read from the written JSON, not from the types, so they come in the order and
  // spelling in which they stand in the file.
  const JsonValue json = JsonValue::Parse(ToJson(record));
  std::string keys;
  for (int i = 0; i < json.Count(); ++i) keys += (i ? " " : "") + json.KeyAt(i);
  return keys;
}

// Players' files have these keys: one that is renamed loses what stands under it.
TEST_F(SaveTest, HasTheKeysOfAllVersions) {
  // The whole list is compared, so a key that was added, moved or dropped shows up here just like
  // one that was renamed. Whoever adds a field has to add it here too.
  EXPECT_EQ(KeysOf(*player.persistentData),
            "highscoresData achievementsData unlocksData generalSaveDataData gameStateData");
  EXPECT_EQ(KeysOf(*player.highscores), "delveHighscores ascensionHighscores highscoreList");
  EXPECT_EQ(KeysOf(*player.unlocks),
            "cardCollectionPacks itemCollectionPacks unlockedSpellCards unlockedItems vevozoUpgradeData "
            "pouchState unlockedHeroes heroProgressionData unlockedModeDifficulties difficultyModeMastered "
            "modeUnlockRequirementData chestSpawnData ChestSpawnCurrencyAmounts chestsUnlocked skinsUnlocked "
            "unlockedSpellCardVariantData dailyQuestsUnlocked discoveredCardAbilities discoveredItems "
            "discoveredStickers discoveredCardBossTypes achievementSets modeUnlockNotificationsDone "
            "customCardSets");
  EXPECT_EQ(
      KeysOf(*player.generalSaveData),
      "activeSaveGames hasShownTutorialIntroduction tutorialData hasStartedFirstGame hasStartedFirstWeekly "
      "hasCompletedFirstGame winStreakAmount totalGamesPlayed totalGamesWon overallProgress "
      "totalTimeSpendInGame rateGameCounter highscoreSynchData userID userName currentDate "
      "currentChallengeID "
      "isDailyReplay userELO userBestELO openChallengeIDs gameState currentGameMode dailyGameData "
      "modeDifficultyData shopOfferData shopData manualShopRefreshesLeft shopRefreshDateString "
      "ShopDiscountData gold treasure hasMadeFirstPurchase hasPurchasedStarterOffer hasPurchasedBoosterOffer "
      "gameModeTrackingData heroGameTrackingData hasSetCurrentWeekly currentWeekly hasClaimedWeeklyReward "
      "weeklyTrialData currentDailyQuestDateString dailyQuests dailyQuestsCompleted hasGivenPrivacyConsent "
      "vevozoBoostCooldown menuNotificationData challenges constructedDecks hasPlayedBefore returnStep "
      "lastReturnDateTimeString adPolicyInstallTimeUTC adPolicyLastAdTimeUTC currentInteractionMode "
      "chestSpawnMeter chestSpawnRunIndex rewardChestRunStates rewardChestGlobalState chestManagerState "
      "pendingChestUnlockData capHitsToday capHitsYesterday lastUtcDate installUtcDate "
      "runsCompletedYesterday runsCompletedToday goldEarnedToday goldEarnedYesterday goldSpentToday "
      "goldSpentYesterday unfinishedPayments finishedPayments payments orderedHeroes paidDailyGames "
      "untoldDailyResults");
  // Values of a new record matter as well: texts and lists that were never set are written as null
  // and not as empty, a date that was never set as the earliest one, and some numbers don't start
  // at 0.
  const std::string fresh = ToJson(New<GeneralSaveData>());
  for (const char* const part :
       {R"("userID":null)", R"("dailyQuests":null)", R"("installUtcDate":"0001-01-01T00:00:00")",
        R"("ShopDiscountData":{"discountPercentage":0})", R"("userELO":1500)",
        R"("manualShopRefreshesLeft":3)"})
    EXPECT_NE(fresh.find(part), std::string::npos) << part;
}

TEST_F(SaveTest, IsWrittenOnceTheStartIsOver) {
  // Until the start is over the records may be half read. Save must then write nothing and return
  // an empty text, or it would replace a good file with an unfinished one.
  player.isInit = false;
  EXPECT_EQ(player.Save(), "");
  player.isInit = true;
  player.generalSaveData->treasure = 5;
  const std::string text = player.Save();
  EXPECT_NE(text.find(R"("achievementsData":null)"), std::string::npos);
  EXPECT_EQ(player.GetSaveFileJson(), text);
  const int progress = player.generalSaveData->overallProgress;

  // The offers are removed and saved without them. The next start has to put them back with their
  // amounts, so what the shop sells doesn't depend on what an old file says.
  player.generalSaveData->shopOfferData->starterOffers.Clear();
  player.Save();
  StartWith();
  EXPECT_EQ(player.generalSaveData->treasure, 5);
  EXPECT_EQ(player.generalSaveData->overallProgress, progress);  // what everybody owns counts once
  EXPECT_EQ(player.generalSaveData->shopOfferData->starterOffers[0]->bonusGoldAmount, 500);
  EXPECT_EQ(player.generalSaveData->shopOfferData->currencyPurchaseData[2]->goldBonusAmount, 17700);
  EXPECT_EQ(CountKeptBeside(), 0);

  // The test doesn't save after the reset. That the next start finds an empty treasury, one hero
  // and six spells shows that ResetProgress has written the file itself.
  player.ResetProgress();
  StartWith();
  EXPECT_EQ(player.generalSaveData->treasure, 0);
  EXPECT_EQ(player.unlocks->unlockedHeroes, List({HeroName::Froggo}));
  EXPECT_EQ(player.unlocks->unlockedSpellCards.Count(), 6);
}

// With no file there, the start takes the save from the settings, writes it to the file unchanged
// and notes the path. The key must stay spelled exactly like this, because the text is looked up
// under it.
TEST_F(SaveTest, AnOlderVersionKeptItAmongTheSettings) {
  player.generalSaveData->treasure = 6;
  const std::string text = player.Save();
  Files::Delete(file);
  Preferences::Game().SetString("persistenData", text);
  StartWith();
  EXPECT_EQ(player.generalSaveData->treasure, 6);
  EXPECT_EQ(player.GetSaveFileJson(), text);
  EXPECT_NE(Preferences::Game().GetString("saveFilePath").find(file), std::string::npos);
  player.generalSaveData->treasure = 7;
  player.Save();
  // The old text with treasure 6 hasn't been removed by the test, so a 7 proves that the file goes
  // before the settings.
  StartWith();  // from then on the file holds
  EXPECT_EQ(player.generalSaveData->treasure, 7);
}

// ---------------------------------------------------------------- damaged ones

TEST_F(SaveTest, AGoodRecordIsTakenWhateverTheOthersAre) {
  player.generalSaveData->treasure = 8;
  const std::string general = ToJson(player.generalSaveData);
  player.unlocks->unlockedHeroes.Add(HeroName::Imp);
  const std::string unlocks = ToJson(player.unlocks);
  // The outer object is sound and two of its records are whole, but the text of highscoresData
  // breaks off in the middle. The two good ones have to be read all the same, and the whole text
  // is kept beside the file because a part of it was lost.
  const std::string mixed = R"({"unlocksData":)" + JsonText(unlocks) + R"(,"highscoresData":"{\"delve",)" +
                            R"("generalSaveDataData":)" + JsonText(general) + "}";
  StartWith(mixed);
  EXPECT_TRUE(player.isInit);
  EXPECT_TRUE(player.unlocks->unlockedHeroes.Contains(HeroName::Imp));
  EXPECT_EQ(player.generalSaveData->treasure, 8);
  EXPECT_EQ(CountKeptBeside(), 1);
  EXPECT_EQ(LastKeptBeside(), mixed);
  StartWith(mixed);  // the app ended before it saved: the same isn't kept twice
  EXPECT_EQ(CountKeptBeside(), 1);

  // Without its last nine characters the outer object is broken too. generalSaveDataData comes
  // last and is lost, so its treasure starts at 0, while unlocksData stands before it and is still
  // found. This is a different text, so it is kept as the second copy.
  StartWith(mixed.substr(0, mixed.size() - 9));  // only the last one is cut off
  EXPECT_TRUE(player.unlocks->unlockedHeroes.Contains(HeroName::Imp));
  EXPECT_EQ(player.generalSaveData->treasure, 0);
  EXPECT_EQ(CountKeptBeside(), 2);

  // Later on, what is in play is never given up for half a save.
  player.generalSaveData->treasure = 9;
  // At the start each good record is welcome; during play it is all or nothing. The same text that
  // was partly accepted above is now refused, and the 9 stays.
  EXPECT_FALSE(player.LoadSaveFileData(mixed));
  EXPECT_FALSE(player.LoadSaveFileData("no save at all"));
  EXPECT_EQ(player.generalSaveData->treasure, 9);
  // A text that holds a single sound record is accepted. It replaces that record, so 9 becomes 8,
  // and leaves the others alone: the hero from before is still there.
  EXPECT_TRUE(player.LoadSaveFileData(Inside("generalSaveDataData", general)));
  EXPECT_EQ(player.generalSaveData->treasure, 8);
  EXPECT_TRUE(player.unlocks->unlockedHeroes.Contains(HeroName::Imp));
}

TEST_F(SaveTest, GapsAreFilled) {
  // Everything here is valid JSON but lacks parts: null in place of a record or a list, null among
  // the entries, and a list that is empty though it should have a fixed set of values.
  const std::string gaps =
      R"({"pouchState":null,"discoveredCardAbilities":[null,{"cardName":"Leech"},null],"achievementSets":null,)"
      R"("customCardSets":[null],"heroProgressionData":[{"heroName":"Imp","goldProgressValues":[]}]})";
  const std::string general =
      R"({"tutorialData":{"tutorialChapterData":[{"index":0,"isCompleted":true,"isAvailable":true},null,)"
      R"({"index":2,"isCompleted":true,"isAvailable":true}]},"shopData":null,"activeSaveGames":[null,{}]})";
  StartWith(R"({"unlocksData":)" + JsonText(gaps) + R"(,"generalSaveDataData":)" + JsonText(general) + "}");
  ASSERT_TRUE(player.isInit);
  EXPECT_EQ(player.unlocks->pouchState->currentFill, 0);
  // Entries that are null are dropped, so Leech moves from the second place to the first.
  EXPECT_EQ(player.unlocks->discoveredCardAbilities[0]->cardName, CardAbility::CardName::Leech);
  // Lists with a fixed content are filled up from the defaults, whether they were null, held null
  // or were empty.
  EXPECT_EQ(player.unlocks->customCardSets.Count(), 19);
  EXPECT_EQ(player.unlocks->ProgressionOf(HeroName::Imp)->goldProgressValues.Last(), 500);
  EXPECT_TRUE(player.generalSaveData->shopData);
  // Neither null nor an empty object is a run that could be resumed, so both are dropped.
  EXPECT_TRUE(player.generalSaveData->activeSaveGames.IsEmpty());
  const auto& chapters = player.generalSaveData->tutorialData->tutorialChapterData;
  // Missing chapters are filled in at their own index. A chapter is available when the one before
  // it is completed: 1 follows the completed 0, and 3 follows the completed 2, but 4 stays shut
  // because 3 isn't done.
  ASSERT_EQ(chapters.Count(), 25);
  EXPECT_TRUE(chapters[1]->isAvailable);
  EXPECT_TRUE(chapters[2]->isCompleted);
  EXPECT_TRUE(chapters[3]->isAvailable);
  EXPECT_FALSE(chapters[4]->isAvailable);
  EXPECT_EQ(chapters[24]->index, 24);
}

// Puts something else in the place of one value of a JSON text.
std::string WithAnotherValue(const std::string& json, SeededRandom& random) {
  static const List<std::string> values{"null", "-1",     "2147483647", "\"nobody\"", "\"\"", "[]",
                                        "{}",   "[null]", "true",       "1e9",        "0"};
  // Looks for the first colon behind a random place, or for the first of all when none follows;
  // the text must contain at least one. A colon within a text, as in a time of day, is taken as
  // well, and the result may then no longer be valid JSON.
  size_t from = json.find(':', size_t(random.Next(int(json.size()))));
  if (from == std::string::npos) from = json.find(':');
  size_t to = ++from;
  int open = 0;
  bool isText = false;
  // Finds the end of the value: the first comma or closing bracket outside any bracket and any
  // text. In {"a":[1,2],"b":3} the scan starts at the [, passes the inner comma while open is 1,
  // comes back to 0 at the ] and stops at the comma before "b", so [1,2] is replaced as a whole.
  for (; to < json.size(); ++to) {
    const char c = json[to];
    if (isText) {
      // The character after a backslash is skipped, so an escaped quote doesn't end the text.
      if (c == '\\') ++to;
      isText = c != '"';
    } else if (c == '"') {
      isText = true;
    } else if (c == '[' || c == '{') {
      ++open;
    } else if (c == ']' || c == '}' || c == ',') {
      if (open == 0) break;
      if (c != ',') --open;
    }
  }
  return json.substr(0, from) + values[random.Next(values.Count())] + json.substr(to);
}

// Everything that menus and rules ask of the player's records.
void AskEverything(PersistentDataManager& player) {
  // The answers don't matter here, just that no call throws whatever the records hold. The later
  // calls also change the records by adding scores, games and marks, so a Save afterwards covers
  // what they leave behind.
  Unlocks& unlocks = *player.unlocks;
  const Held<GameMode> standard = New<GameMode>(GameMode::Mode::standard, GameMode::ModeVariant::normal);
  for (const HeroName hero : ValuesOf<HeroName>()) {
    player.CheckIfLegendaryHeroIsActive(hero);
    player.CheckIfCustomCardCanBeUnlocked(hero, CardClass::sword);
    player.CheckIfCustomHeroCardCanBeUnlocked(hero);
    player.highscores->GetAscensionHighscoreForHero(hero);
    player.GetModeDifficulty(GameMode::Mode::expert, hero);
    // A hero may have no progression, and then there is nothing to ask.
    if (const Held<HeroProgressionData> progression = unlocks.ProgressionOf(hero))
      progression->GetUnlockProgress();
  }
  for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>()) {
    player.IsGameModeUnlocked(mode);
    player.HasSaveGameForMode(New<GameMode>(mode, GameMode::ModeVariant::normal));
    player.CheckForNewHighscore(50, mode, 1);
    player.highscores->GetDelveHighscoreForMode(mode, HeroName::Froggo);
  }
  for (const SpellName spell : ValuesOf<SpellName>()) {
    unlocks.IsSpellCardFullyUnlocked(spell);
    player.GetCardCollectionPackDataFromCardName(spell);
  }
  for (const CardType type : ValuesOf<CardType>()) unlocks.GetCustomCardSetDataFromCardType(type);
  player.GetCollectionUnlockedPercentage();
  player.GetAmountOfUnlockableCollectionCards({});
  player.GetPossibleItemsToUnlockFromCollection();
  player.GetPossibleHeroesToUnlock();
  player.GetTavernBGIndex();
  player.GetTotalTimeSpent();
  unlocks.CanUnlockVariant();
  // A skin card is asked for just when there is one to unlock, as GetSkinCard relies on that.
  if (unlocks.CanUnlockSkin()) player.GetSkinCard();
  unlocks.CheckForBonusCardUnlock(SpellName::Leech);
  unlocks.CheckForBonusItemUnlock(ItemName::Flask);
  unlocks.CompleteAchievement(AchievementData::AchievementName::achievement2, true);
  unlocks.ConvertScoreToGoldInVevozoWithMaxLimit(10);
  player.AddScore(50, HeroName::Froggo, standard, 1);
  player.UpdateModeDifficulty(GameMode::Mode::standard, HeroName::Froggo, 2);
  player.ReportGameWon(50, HeroName::Froggo, standard, standard->variant, 1, 0);
  player.GameCompletedWithMode(standard);
  player.ReportGameStarted(standard, New<HeroData>());
  player.UnlockSpellCardVariant();
  player.AddMenuNotification(Badge::shop);
  player.RemoveMenuNotification(Badge::shop);
}

// The menus of modes and of heroes ask each count for its mode.
TEST_F(SaveTest, CountsOfNoModeAreLeftOut) {
  const Held<GameMode> standard = New<GameMode>(GameMode::Mode::standard, GameMode::ModeVariant::normal);
  // The report creates one entry in each of the two lists. Their mode is then removed and the
  // records are saved and read again, and reading must drop both entries.
  player.ReportGameStarted(standard, New<HeroData>());
  player.generalSaveData->gameModeTrackingData[0]->gameMode = nullptr;
  player.generalSaveData->heroGameTrackingData[0]->gameMode = nullptr;
  StartWith(player.Save());
  EXPECT_TRUE(player.generalSaveData->gameModeTrackingData.IsEmpty());
  EXPECT_TRUE(player.generalSaveData->heroGameTrackingData.IsEmpty());
}

// A game of such a challenge could neither begin nor end.
TEST_F(SaveTest, ChallengesThatLackAPartAreLeftOut) {
  using Type = ChallengeTypeData::ChallengeType;
  // One way of damaging each type: no bosses left, no sum required, or no progress to record. The
  // lambdas capture nothing, so they fit into plain function pointers.
  const std::pair<Type, void (*)(ChallengeData&)> damages[] = {
      {Type::BossRush, [](ChallengeData& challenge) { challenge.bossTypes.Clear(); }},
      {Type::GreedGauntlet, [](ChallengeData& challenge) { challenge.goldRequired.Clear(); }},
      {Type::BareBones, [](ChallengeData& challenge) { challenge.challengeProgressData.Clear(); }},
  };
  for (const auto& [type, damage] : damages) {
    const Held<ChallengeData> challenge = ChallengesManager::Instance->CreateNewChallenge(type, 3);
    // First comes a round without damage, to show that a whole challenge is kept and that its loss
    // below comes from the damage. StartWith has replaced the records, so the damage is done to
    // the challenge that was read and not to the one that was created.
    StartWith(player.Save());
    EXPECT_EQ(player.generalSaveData->challenges.Count(), 1) << NameOf(type);
    damage(*player.generalSaveData->challenges[0]);
    StartWith(player.Save());
    EXPECT_TRUE(player.generalSaveData->challenges.IsEmpty()) << NameOf(type);
  }
  // One that is won already still owes its chests.
  const Held<ChallengeData> won = ChallengesManager::Instance->CreateNewChallenge(Type::BossRush, 3);
  // This one lacks its bosses just like the first case above, but all five of its games are
  // completed. It must stay, or the player would lose the reward for it.
  won->bossTypes.Clear();
  won->challengeProgressData.Clear();
  for (int game = 0; game < 5; ++game) {
    won->challengeProgressData.Add(New<ChallengeProgressData>());
    won->challengeProgressData.Last()->isCompleted = true;
  }
  StartWith(player.Save());
  EXPECT_EQ(player.generalSaveData->challenges.Count(), 1);
}

// Every number at once at its limits: nothing overflows, and a run can be begun.
TEST_F(SaveTest, NumbersThatNoGameReachesAreBroughtBack) {
  OwnEverything();
  const std::string whole = player.Save();
  for (const char* const number : {":2147483647", ":-2147483648"}) {
    // The expression takes each number that follows a colon, also within the nested records, where
    // the quotes are escaped but the colon isn't. It hits the times in date texts too, so those
    // become unreadable as well. Numbers within lists are left as they are.
    StartWith(std::regex_replace(whole, std::regex(":-?[0-9.]+"), number));
    ASSERT_NO_THROW(AskEverything(player)) << number;
    // In these two modes the depth and the level that were reached come from the records, so a
    // limit there reaches right into the rules of the new run. The hero must still be able to
    // play.
    for (const GameMode::Mode mode : {GameMode::Mode::classicDelve, GameMode::Mode::ascension}) {
      Begin({.mode = mode});
      EXPECT_FALSE(IsOver()) << number << Errors();
    }
  }
}

// FROM and SEEDS (Wanted.h): which damages.
TEST_F(SaveTest, WhateverIsDamagedTheGameStartsAndKeepsWhatItCantRead) {
  OwnEverything();
  KeepARunInEveryMode(*this);
  const std::string whole = player.Save();
  const List<std::pair<std::string, Held<Record>>> records{{"generalSaveDataData", player.generalSaveData},
                                                           {"highscoresData", player.highscores},
                                                           {"unlocksData", player.unlocks},
                                                           {"gameStateData", player.gameState}};
  // The good texts are made once, before the first damage. Each seed therefore starts from the
  // same whole save and can be repeated by itself.
  const List<std::string> texts = records.Select([](const auto& record) { return ToJson(*record.second); });
  const int first = Wanted("FROM", 1), seeds = Wanted("SEEDS", 200);
  for (int seed = first; seed < first + seeds; ++seed) {
    SeededRandom random(seed);
    std::string damaged = whole;
    // The place lies between 1 and the last character. A cut at 0 would leave an empty text, which
    // StartWith takes as the wish to read what is on the disk.
    const size_t at = 1 + size_t(random.Next(int(whole.size()) - 1));
    // Of four seeds one cuts the text off, one changes a single byte and two replace a value
    // within one record, so that damage also gets past the parser and reaches the records.
    if (seed % 4 == 0) {
      damaged.resize(at);
    } else if (seed % 4 == 1) {
      damaged[at] = char(random.Next(256));
    } else {
      damaged = "{";
      for (int r = 0; r < records.Count(); ++r)
        damaged += (r ? ",\"" : "\"") + records[r].first +
                   "\":" + JsonText(r == seed / 4 % 4 ? WithAnotherValue(texts[r], random) : texts[r]);
      damaged += '}';
    }
    // Copies of earlier seeds are still there, so it is the difference that counts.
    const int before = CountKeptBeside();
    StartWith(damaged);
    ASSERT_TRUE(player.isInit) << seed;
    const Held<PersistentDataManager::PersistentData> read =
        FromJson<PersistentDataManager::PersistentData>(damaged);
    // A text that doesn't come out again as it went in may have lost something. The start may
    // judge the difference harmless and keep no copy, but if it does keep one, the copy must be
    // the damaged text to the letter.
    if (!read || ToJson(read) != damaged)
      ASSERT_TRUE(CountKeptBeside() == before || LastKeptBeside() == damaged) << seed;
    // If not even the outer object can be read, a copy is a must.
    if (!read) ASSERT_EQ(CountKeptBeside(), before + 1) << seed;
    ASSERT_NO_THROW(AskEverything(player)) << seed << ": " << Errors();
    // Whatever was read and then changed by all those calls has to give a save that can be read
    // again.
    ASSERT_TRUE(FromJson<PersistentDataManager::PersistentData>(player.Save())) << seed;
  }
}

// A player's phone ends the app whenever it likes: while it starts, in the middle of a move, while it writes.
// FROM and SEEDS (Wanted.h): which kills.
TEST_F(SaveTest, IsWholeWheneverTheAppIsKilled) {
  const int first = Wanted("FROM", 1), kills = Wanted("SEEDS", 60);
  const List<GameMode::Mode> modes = ValuesOf<GameMode::Mode>();
  // last is the highest number that is known to be on the disk. It is carried from one kill to the
  // next, so no later start may fall behind it, even when a child reports nothing.
  int last = 0, runsLeft = 0;
  for (int kill = first; kill < first + kills; ++kill) {
    Files::SetFolder(Files::Folder());  // no thread of ours is running when the child is split off
    int pipes[2];
    // The child reports its numbers through this pipe. What it has sent can still be read after it
    // was killed.
    ASSERT_EQ(pipe(pipes), 0);
    const pid_t child = fork();
    // The child never returns from this block: it plays until it is killed or, should the pipe
    // fail, leaves with _exit, which skips the cleanup that belongs to the test program.
    if (child == 0) {
      player.Init();
      RunStart::wanted.mode = modes[kill % modes.Count()];
      Resume();  // or begins, where no run was left
      RandomPlayer anybody(*this, kill);
      anybody.isChecking = false;
      for (int moves = 0;; ++moves) {
        // A run that is over or stuck is deleted and another one begun, so there is something to
        // save for as long as the child lives.
        if (IsOver() || !anybody.PlayMove()) {
          player.DeleteGameSaveForMode(player.gameState->gameMode);
          Resume();
        }
        // The treasure serves as a counter that grows with each save, so the parent can tell how
        // recent a file is.
        const int number = ++player.generalSaveData->treasure;
        player.Save();
        // The child waits for the disk after moves 0, 3, 6 and so on, and just those numbers are
        // reported. A number in the pipe is therefore one that has been written.
        if (moves % 3 > 0) continue;  // some are replaced before they are written
        Files::WaitForDisk();
        if (write(pipes[1], &number, sizeof number) < 0) _exit(1);
      }
    }
    // The parent must close its own writing end, or the loop that empties the pipe below would
    // wait for ever after the child's death.
    close(pipes[1]);
    // Every other child is given time for its first report. The rest are killed after a random
    // delay alone, which may fall into the start, before anything was saved.
    if (kill % 2 == 0) ASSERT_GT(read(pipes[0], &last, sizeof last), 0);  // let it play
    usleep(unsigned(SeededRandom(kill).Next(200'000)));
    ::kill(child, SIGKILL);
    // Once the child has been waited for, it can't write any more, and the files can be examined.
    waitpid(child, nullptr, 0);
    // Empties the pipe, so that last holds the final report.
    while (read(pipes[0], &last, sizeof last) > 0) {
    }
    close(pipes[0]);

    StartWith();
    ASSERT_TRUE(player.isInit);
    // The file may be newer than the report, since the child can save again before it dies, but
    // not older. No copy may have been put aside either: a kill must not leave a file that can't
    // be read.
    ASSERT_GE(player.generalSaveData->treasure, last);
    ASSERT_EQ(CountKeptBeside(), 0);
    const std::string text = player.GetSaveFileJson();
    // The text is empty when the child died before the first save. Otherwise it must come out
    // again exactly as it was read.
    if (!text.empty()) ASSERT_EQ(ToJson(FromJson<PersistentDataManager::PersistentData>(text)), text);
    last = player.generalSaveData->treasure;
    runsLeft = player.generalSaveData->activeSaveGames.Count();
  }
  // At least half of the children were waited for until they reported, and each report is higher
  // than what the child started with: 60 kills give at least 30.
  EXPECT_GE(last, kills / 2);  // however slow the machine is
  // The mode changes with each kill, so enough kills leave runs in several modes. With fewer there
  // may not be as many yet, and the check is skipped.
  if (kills >= 60) EXPECT_GT(runsLeft, 3);
}

// ---------------------------------------------------------------- a full phone

TEST_F(SaveTest, AFullPhoneIsToldOnceUntilThereIsRoom) {
  Scenes::Load("MainScene");
  Loop::Play(2);
  // Saves four times over 5.2 of play and counts how often a banner is seen. One banner can be
  // seen in more than one round, so the tests ask whether there was any, not how many.
  const auto countBanners = [&] {
    int count = 0;
    for (int i = 0; i < 4; ++i) {  // as long as a banner stays
      player.Save();
      Files::WaitForDisk();
      Loop::Play(1.3f);
      count += bool(FindByName("NotificationMenu"));
    }
    return count;
  };
  // A directory of this name stands where the new save would be written first, so the write fails
  // as it does on a full disk, while the old file remains.
  const std::string obstacle = Files::Folder() + file + ".new";
  // The second round shows that the notice is given again once a save has succeeded in between.
  for (int times = 0; times < 2; ++times) {
    EXPECT_EQ(countBanners(), 0);
    std::filesystem::create_directories(obstacle);  // no file can be written there
    EXPECT_GT(countBanners(), 0);
    // Lets the first banner disappear. Saves still fail after that, but the player has been told
    // and must not be told again.
    Loop::Play(2);
    EXPECT_EQ(countBanners(), 0);
    // This save fails as well. When there is room again no further save is asked for, so the app
    // has to write it when it is paused, and the new start must find the number on the disk.
    player.generalSaveData->treasure = 70 + times;
    player.Save();
    std::filesystem::remove(obstacle);
    Loop::Pause();  // nothing else has happened since
    Loop::Resume();
    StartWith();
    EXPECT_EQ(player.generalSaveData->treasure, 70 + times);
  }
}

// ---------------------------------------------------------------- the time played, and notices of the app

TEST_F(SaveTest, CountsEachSecondOfPlayOnce) {
  // This is the stored sum alone; GetTotalTimeSpent adds the time of the session that is still
  // running.
  const auto total = [&] { return player.generalSaveData->totalTimeSpendInGame; };
  const float before = player.GetTotalTimeSpent();
  Loop::Play(10, 1);
  EXPECT_EQ(player.GetTotalTimeSpent(), before + 10);
  // Pausing moves the running session into the stored sum, which is then 10 higher.
  Loop::Pause();
  const float paused = total();
  EXPECT_NEAR(paused, before + 10, 0.01f);
  // Time that passes during the pause doesn't count, and adding the session again mustn't count
  // the first 10 twice.
  Loop::Play(20, 1);
  player.AddSessionTime();  // as when the app is told to quit now
  EXPECT_EQ(total(), paused);
  Loop::Resume();
  Loop::Play(5, 1);
  // The second call finds nothing new to add: 5 are counted, not 10.
  player.AddSessionTime();
  player.AddSessionTime();
  EXPECT_NEAR(total(), paused + 5, 0.01f);

  // While the start is on there is nothing to save yet.
  player.isInit = false;
  player.generalSaveData = nullptr;
  Loop::Pause();
  Loop::Resume();
  EXPECT_EQ(player.generalSaveData, nullptr);
  // Reads the records again, so that the fixture isn't left without them.
  player.Init();
}

// ---------------------------------------------------------------- marks on the menus' buttons

TEST_F(SaveTest, AMarkForEachNewThing) {
  using CardPack = CardCollectionPackData::CardCollectionPackName;
  int told = 0;
  NotificationEvents::OnMenuNotificationUpdated.Join(&player, [&] { ++told; });
  // A reference to the list in the record, so it shows each change; it holds as long as no new
  // start replaces the record.
  const auto& marks = player.generalSaveData->menuNotificationData;
  player.generalSaveData->menuNotificationData.Clear();
  player.AddMenuNotification(Badge::shop);
  // There is one mark for the shop, whatever spell or pack comes with the call, and the first one
  // stays as it was. Marks for bonus spells are told apart by their pack and those for variants by
  // their spell, which makes four in all.
  player.AddMenuNotification(Badge::shop, SpellName::Leech, CardPack::cardPack3);
  EXPECT_EQ(marks.Count(), 1);
  EXPECT_EQ(marks[0]->spellName, SpellName::none);
  player.AddMenuNotification(Badge::bonusSpell, SpellName::none, CardPack::cardPack2);
  player.AddMenuNotification(Badge::bonusSpell, SpellName::none, CardPack::cardPack3);
  player.AddMenuNotification(Badge::variantSpell, SpellName::Leech);
  EXPECT_EQ(marks.Count(), 4);
  player.RemoveMenuNotification(Badge::bonusSpell, SpellName::none, CardPack::cardPack2);
  // No mark fits this spell, so nothing is removed and 3 remain.
  player.RemoveMenuNotification(Badge::variantSpell, SpellName::Deny);
  EXPECT_EQ(marks.Count(), 3);
  // Five calls to add and two to remove make 7: listeners are told each time, even when the list
  // hasn't changed.
  EXPECT_EQ(told, 7);
  // A type outside the known ones is refused when it is added, but removing it does no harm.
  EXPECT_THROW(player.AddMenuNotification(Badge(9)), std::out_of_range);
  player.RemoveMenuNotification(Badge(9));
  EXPECT_EQ(marks.Count(), 3);
  // The listener refers to a local variable of this test, so it has to leave before that variable
  // is gone.
  NotificationEvents::OnMenuNotificationUpdated.Leave(&player);
}

TEST_F(SaveTest, TheShopIsMarkedHalfADayAfterItsLastOffers) {
  // The clock stands at noon UTC on a phone that is three hours ahead. Offers from midnight UTC
  // are exactly twelve hours old and get the mark; 30 seconds later they are still too young. The
  // two texts with +03:00 name the same two moments. An empty or unreadable text counts as long
  // ago.
  DateTime::SetTestTime(DateTime::Of(2026, 12, 22, 12), 3);
  std::string& refreshed = player.generalSaveData->shopRefreshDateString;
  for (const auto& [text, isMarked] :
       std::initializer_list<std::pair<const char*, bool>>{{"", true},
                                                           {" ", true},
                                                           {"2026-12-22T00:00:00Z", true},
                                                           {"2026-12-22T00:00:30Z", false},
                                                           {"2026-12-22T03:00:30.0000000+03:00", false},
                                                           {"2026-12-22T03:00:00+03:00", true},
                                                           {"2026-12-21", true},
                                                           {"yesterday", true}}) {
    player.generalSaveData->menuNotificationData.Clear();
    refreshed = text;
    // Before the introduction has been shown there is no mark. This first check must also leave
    // the date alone, or the second one would find fresh offers and set no mark either.
    player.generalSaveData->hasShownTutorialIntroduction = false;
    Start(&player, player.CoCheckShopNotification());
    EXPECT_TRUE(player.generalSaveData->menuNotificationData.IsEmpty());
    player.generalSaveData->hasShownTutorialIntroduction = true;
    Start(&player, player.CoCheckShopNotification());
    // The flag is compared as a number: one mark when it is true, none when it is false.
    EXPECT_EQ(player.generalSaveData->menuNotificationData.Count(), isMarked) << text;
  }
  // The last text of the table was due, and the check has put the present time in its place,
  // written as UTC.
  EXPECT_EQ(refreshed, "2026-12-22T12:00:00Z");
  EXPECT_EQ(player.currentDate, DateTime::Now());
  EXPECT_FALSE(player.isDateTrusted);

  // The offers are now from noon. At 23 o'clock they are eleven hours old and nothing happens; at
  // 24 the twelve hours are full. The test doesn't start the check itself here, so coming back
  // from the pause must do it.
  for (const int hour : {23, 24}) {  // the phone has kept the app alive
    player.generalSaveData->menuNotificationData.Clear();
    Loop::Pause();
    DateTime::SetTestTime(DateTime::Of(2026, 12, 22).AddSeconds(hour * 3600), 3);
    Loop::Resume();
    EXPECT_EQ(player.generalSaveData->menuNotificationData.Count(), hour == 24) << hour;
  }
}

}  // namespace
