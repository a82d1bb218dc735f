#pragma once
#include <optional>
#include <string>

#include "platform/base/DateTime.h"
#include "playerdata/ChestManager.h"
#include "playerdata/InteractionMode.h"
#include "playerdata/RewardChestPityManager.h"
#include "playerdata/ShopData.h"
#include "playerdata/ShopDiscountData.h"
#include "playerdata/TutorialData.h"
#include "playerdata/VevozoUpgradeData.h"
#include "playerdata/WeeklyTrialData.h"

struct ActiveSaveGame;
struct ChallengeData;
struct ConstructedDeck;
struct DailyGameData;
struct DailyQuestData;
struct DailyResultData;
struct GameModeTrackingData;
struct HeroGameTrackingData;
struct HighscoreSynchData;
struct MenuNotificationData;
struct ModeDifficultyData;
struct PaymentData;
struct PendingChestUnlockData;

// The player's main record: counters, kept runs, quests, offers and choices. Whoever changes it calls
// `PersistentDataManager::Save`. Some fields only older versions used: they stay as the file has them.
struct GeneralSaveData : Record {
  FIELDS(GeneralSaveData)
  FIELD(List<Held<ActiveSaveGame>>, activeSaveGames);
  FIELD(bool, hasShownTutorialIntroduction) = false;  // the whole tutorial is done
  FIELD(Held<TutorialData>, tutorialData) = New<TutorialData>();
  FIELD(bool, hasStartedFirstGame) = false;
  FIELD(bool, hasStartedFirstWeekly) = false;
  FIELD(bool, hasCompletedFirstGame) = false;
  FIELD(int, winStreakAmount) = 0;
  FIELD(int, totalGamesPlayed) = 0;
  FIELD(int, totalGamesWon) = 0;
  FIELD(int, overallProgress) = 0;
  FIELD(float, totalTimeSpendInGame) = 0;  // in seconds
  FIELD(int, rateGameCounter) = 0;
  FIELD(List<Held<HighscoreSynchData>>, highscoreSynchData);
  FIELD(std::string, userID);
  FIELD(std::string, userName);
  FIELD(std::string, currentDate);  // of the daily game started last
  FIELD(int, currentChallengeID) = 0;
  FIELD(bool, isDailyReplay) = false;
  FIELD(int, userELO) = 1500;
  FIELD(int, userBestELO) = 1500;
  FIELD(List<int>, openChallengeIDs);
  FIELD(std::string, gameState);
  FIELD(Held<GameMode>, currentGameMode);
  FIELD(List<Held<DailyGameData>>, dailyGameData);
  FIELD(List<Held<ModeDifficultyData>>, modeDifficultyData);
  FIELD(Held<ShopOfferData>, shopOfferData) = New<ShopOfferData>();
  FIELD(Held<ShopData>, shopData) = New<ShopData>();
  FIELD(int, manualShopRefreshesLeft) = 3;
  FIELD(std::string, shopRefreshDateString);
  FIELD(Held<::ShopDiscountData>, ShopDiscountData) = New<::ShopDiscountData>();
  FIELD(int, gold) = 0;  // not the player's, which lies in `Unlocks::pouchState`
  FIELD(int, treasure) = 0;
  FIELD(bool, hasMadeFirstPurchase) = false;
  FIELD(bool, hasPurchasedStarterOffer) = false;
  FIELD(bool, hasPurchasedBoosterOffer) = false;
  FIELD(List<Held<GameModeTrackingData>>, gameModeTrackingData);
  FIELD(List<Held<HeroGameTrackingData>>, heroGameTrackingData);
  FIELD(bool, hasSetCurrentWeekly) = false;
  FIELD(int, currentWeekly) = 0;
  FIELD(bool, hasClaimedWeeklyReward) = false;
  FIELD(Held<WeeklyTrialData>, weeklyTrialData) = New<WeeklyTrialData>();
  FIELD(std::string, currentDailyQuestDateString);
  FIELD(std::optional<List<Held<DailyQuestData>>>, dailyQuests);  // absent until the first were made
  FIELD(int, dailyQuestsCompleted) = 0;
  FIELD(bool, hasGivenPrivacyConsent) = false;
  FIELD(Held<VevozoBoostCooldown>, vevozoBoostCooldown) = New<VevozoBoostCooldown>();
  FIELD(List<Held<MenuNotificationData>>, menuNotificationData);
  FIELD(List<Held<ChallengeData>>, challenges);
  FIELD(List<Held<ConstructedDeck>>, constructedDecks);
  FIELD(bool, hasPlayedBefore) = false;
  FIELD(int, returnStep) = 0;
  FIELD(std::string, lastReturnDateTimeString);
  FIELD(std::string, adPolicyInstallTimeUTC);
  FIELD(std::string, adPolicyLastAdTimeUTC);
  FIELD(InteractionMode, currentInteractionMode) = InteractionMode::drag;
  FIELD(int, chestSpawnMeter) = 0;
  FIELD(int, chestSpawnRunIndex) = 0;
  FIELD(List<Held<RewardChestPityManager::RewardChestRunState>>, rewardChestRunStates);
  FIELD(Held<RewardChestPityManager::RewardChestGlobalState>,
        rewardChestGlobalState) = New<RewardChestPityManager::RewardChestGlobalState>();
  FIELD(Held<ChestManager::ChestManagerState>, chestManagerState) = New<ChestManager::ChestManagerState>();
  FIELD(List<Held<PendingChestUnlockData>>, pendingChestUnlockData);
  FIELD(int, capHitsToday) = 0;
  FIELD(int, capHitsYesterday) = 0;
  FIELD(DateTime, lastUtcDate);
  FIELD(DateTime, installUtcDate);
  FIELD(int, runsCompletedYesterday) = 0;
  FIELD(int, runsCompletedToday) = 0;
  FIELD(int, goldEarnedToday) = 0;
  FIELD(int, goldEarnedYesterday) = 0;
  FIELD(int, goldSpentToday) = 0;
  FIELD(int, goldSpentYesterday) = 0;
  // Whose goods are in here, though the store may still tell of them.
  FIELD(List<std::string>, unfinishedPayments);
  FIELD(List<std::string>, finishedPayments);      // should the store tell of them again
  FIELD(List<Held<PaymentData>>, payments);        // also those whose goods aren't in here yet
  FIELD(List<HeroData::HeroName>, orderedHeroes);  // the store hasn't said yet whether they are paid
  FIELD(List<std::string>, paidDailyGames);        // days whose game is paid and not over
  FIELD(List<Held<DailyResultData>>, untoldDailyResults);
};
