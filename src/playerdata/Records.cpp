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

DESCRIBE(AchievementData)
DESCRIBE(AchievementSetData)
DESCRIBE(BoosterPackOfferData)
DESCRIBE(CardCollectionPackData)
DESCRIBE(CardSaveData)
DESCRIBE(ChallengeData)
DESCRIBE(ChallengeProgressData)
DESCRIBE(ChestManager::ChestManagerState)
DESCRIBE(ChestPackOfferData)
DESCRIBE(ChestSpawnData)
DESCRIBE(ConstructedDeck)
DESCRIBE(CurrencyPurchaseData)
DESCRIBE(CustomCardData)
DESCRIBE(CustomCardSetData)
DESCRIBE(DailyGameData)
DESCRIBE(DailyQuestData)
DESCRIBE(DailyResultData)
DESCRIBE(DifficultyModeMasteredData)
DESCRIBE(DifficultyModeUnlocks)
DESCRIBE(FreeChestOfferData)
DESCRIBE(FreeCurrencyOfferData)
DESCRIBE(GameModeTrackingData)
DESCRIBE(GameSaveData)
DESCRIBE(GeneralSaveData)
DESCRIBE(HeroGameTrackingData)
DESCRIBE(HeroProgressionCardUnlockRequirementData)
DESCRIBE(HeroProgressionData)
DESCRIBE(HighscoreSynchData)
DESCRIBE(ItemCollectionPackData)
DESCRIBE(LaneData)
DESCRIBE(MenuNotificationData)
DESCRIBE(ModeDifficultyData)
DESCRIBE(ModeUnlockRequirementData)
DESCRIBE(PaymentData)
DESCRIBE(PendingChestUnlockData)
DESCRIBE(RewardChestPityManager::RewardChestGlobalState)
DESCRIBE(RewardChestPityManager::RewardChestRunState)
DESCRIBE(ShopData)
DESCRIBE(ShopDiscountData)
DESCRIBE(ShopItemData)
DESCRIBE(ShopOfferData)
DESCRIBE(SlotSaveData)
DESCRIBE(SpellVariantOfferData)
DESCRIBE(StarterOfferData)
DESCRIBE(TutorialChapterData)
DESCRIBE(TutorialData)
DESCRIBE(UnlockedSpellCardVariantData)
DESCRIBE(VevozoBoostCooldown)
DESCRIBE(VevozoUpgradeData)
DESCRIBE(WeeklyTrialData)
