#include "playerdata/AchievementData.h"
#include "playerdata/ChallengeData.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/ChestManager.h"
#include "playerdata/CustomCardSetData.h"
#include "playerdata/GeneralSaveData.h"
#include "playerdata/HeroProgressionData.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

// The fields of the player's records, in the order of the save file.

DESCRIBE_RECORD(AchievementData)
DESCRIBE_RECORD(ChallengeProgressData)
DESCRIBE_RECORD(ChallengeData)
DESCRIBE_RECORD(PendingChestUnlockData)
DESCRIBE_RECORD(CustomCardData)
DESCRIBE_RECORD(CustomCardSetData)
DESCRIBE_RECORD(GeneralSaveData)
DESCRIBE_RECORD(HeroProgressionData)
DESCRIBE_RECORD(UnlockedSpellCardVariantData)
DESCRIBE(ChallengesManager, currentChallengeData)
