#pragma once
#include "platform/base/Enum.h"
#include "playerdata/MenuNotificationData.h"

// What the rules of the player's progress say when he has gained something. All of it is silent while the
// managers that tell it don't exist yet.

FREE_ENUM(Banner, cardAddedToCollection, itemAddedToCollection, heroUnlocked, dailyQuestUnlocked,
          cardReadyToUnlock, itemReadyToUnlock, chestEventUnlocked, newDifficutlyUnlocked, heroSlotUnlocked,
          heroCustomSwordUnlocked, heroCustomShieldUnlocked, dailyQuestCompleted, achievementSetCompleted,
          achievementCompleted, ascensionLevelCompleted, ascensionCompleted, newGameModeUnlocked,
          newCardArtUnlocked, cardArtSetCompleted, newCardVariantUnlocked, dailyQuestProgress,
          standardMastered, advancedMastered, expertMastered, gameNotSaved)
using Badge = MenuNotificationData::MenuNotificationType;

void ShowBanner(Banner banner);
void TakeProgressStep();  // the game has come one step further: saves, and asks for a copy in the cloud
void AskForCloudSave();
