#include "playerdata/AchievementData.h"
#include "playerdata/ChallengeData.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/ChestManager.h"
#include "playerdata/CustomCardSetData.h"
#include "playerdata/GeneralSaveData.h"
#include "playerdata/HeroProgressionData.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

// The fields of the player's records, in the order of the save file.

DESCRIBE(AchievementData, achievementName, isCompleted)
DESCRIBE(ChallengeProgressData, isCompleted, isFailed)
DESCRIBE(ChallengeData, dayOfYear, challengeType, challengeRewardClaimed, startFeePayed, HeroName,
         heroCardNames, heroItemNames, challengeProgressData, bossTypes, goldRequired, playerGold,
         removedCardNames, removedItemNames)
DESCRIBE(PendingChestUnlockData, chestCardData, chestSource, isShopAnimation, shouldBeVariant,
         shouldBeBoosted, shouldRewardAtLeast250Gold, awaitingNotification)
DESCRIBE(CustomCardData, cardClass, cardType, isUnlocked)
DESCRIBE(CustomCardSetData, customCardData, isCompleted, isActive)
DESCRIBE(GeneralSaveData, activeSaveGames, hasShownTutorialIntroduction, tutorialData, totalGamesPlayed,
         challenges, currentInteractionMode, pendingChestUnlockData, capHitsToday, runsCompletedToday)
DESCRIBE(HeroProgressionData, heroName, unlockedSlotIndexes, customSwordCardActive, customShieldCardActive,
         customHeroSkinActive)
DESCRIBE(UnlockedSpellCardVariantData, CardName, currentActiveVariant)
DESCRIBE(ChallengesManager, currentChallengeData)
