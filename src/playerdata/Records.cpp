#include "playerdata/AchievementSetData.h"
#include "playerdata/ChallengeData.h"
#include "playerdata/ChestManager.h"
#include "playerdata/ChestSpawnData.h"
#include "playerdata/ConstructedDeck.h"
#include "playerdata/CustomCardSetData.h"
#include "playerdata/DailyGameData.h"
#include "playerdata/DailyQuestData.h"
#include "playerdata/DailyResultData.h"
#include "playerdata/DifficultyData.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/GameState.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/GeneralSaveData.h"
#include "playerdata/HeroProgressionData.h"
#include "playerdata/HighscoreSynchData.h"
#include "playerdata/MenuNotificationData.h"
#include "playerdata/ModeUnlockRequirementData.h"
#include "playerdata/PaymentData.h"
#include "playerdata/PendingChestUnlockData.h"

// The player's records that have nothing else to define.

DESCRIBE_RECORD(AchievementData)
DESCRIBE_RECORD(AchievementSetData)
DESCRIBE_RECORD(BoosterPackOfferData)
DESCRIBE_RECORD(CardCollectionPackData)
DESCRIBE_RECORD(CardSaveData)
DESCRIBE_RECORD(ChallengeData)
DESCRIBE_RECORD(ChallengeProgressData)
DESCRIBE_RECORD(ChestManager::ChestManagerState)
DESCRIBE_RECORD(ChestPackOfferData)
DESCRIBE_RECORD(ChestSpawnData)
DESCRIBE_RECORD(ConstructedDeck)
DESCRIBE_RECORD(CurrencyPurchaseData)
DESCRIBE_RECORD(CustomCardData)
DESCRIBE_RECORD(CustomCardSetData)
DESCRIBE_RECORD(DailyGameData)
DESCRIBE_RECORD(DailyQuestData)
DESCRIBE_RECORD(DailyResultData)
DESCRIBE_RECORD(DifficultyModeMasteredData)
DESCRIBE_RECORD(DifficultyModeUnlocks)
DESCRIBE_RECORD(FreeChestOfferData)
DESCRIBE_RECORD(FreeCurrencyOfferData)
DESCRIBE_RECORD(GameModeTrackingData)
DESCRIBE_RECORD(GameSaveData)
DESCRIBE_RECORD(GeneralSaveData)
DESCRIBE_RECORD(HeroGameTrackingData)
DESCRIBE_RECORD(HeroProgressionCardUnlockRequirementData)
DESCRIBE_RECORD(HeroProgressionData)
DESCRIBE_RECORD(HighscoreSynchData)
DESCRIBE_RECORD(ItemCollectionPackData)
DESCRIBE_RECORD(LaneData)
DESCRIBE_RECORD(MenuNotificationData)
DESCRIBE_RECORD(ModeDifficultyData)
DESCRIBE_RECORD(ModeUnlockRequirementData)
DESCRIBE_RECORD(PaymentData)
DESCRIBE_RECORD(PendingChestUnlockData)
DESCRIBE_RECORD(RewardChestPityManager::RewardChestGlobalState)
DESCRIBE_RECORD(RewardChestPityManager::RewardChestRunState)
DESCRIBE_RECORD(ShopData)
DESCRIBE_RECORD(ShopDiscountData)
DESCRIBE_RECORD(ShopItemData)
DESCRIBE_RECORD(ShopOfferData)
DESCRIBE_RECORD(SlotSaveData)
DESCRIBE_RECORD(SpellVariantOfferData)
DESCRIBE_RECORD(StarterOfferData)
DESCRIBE_RECORD(TutorialChapterData)
DESCRIBE_RECORD(TutorialData)
DESCRIBE_RECORD(UnlockedSpellCardVariantData)
DESCRIBE_RECORD(VevozoBoostCooldown)
DESCRIBE_RECORD(VevozoUpgradeData)
DESCRIBE_RECORD(WeeklyTrialData)
