#include "playerdata/Gains.h"

#include "app/NotificationManager.h"
#include "playerdata/CloudSaveManager.h"
#include "playerdata/PersistentDataManager.h"

void ShowBanner(Banner banner) {
  if (NotificationManager::Instance) NotificationManager::Instance->DisplayNotification(banner);
}

void TakeProgressStep() {
  PersistentDataManager& player = *PersistentDataManager::Instance;
  ++player.generalSaveData->overallProgress;
  player.Save();
  AskForCloudSave();
}

void AskForCloudSave() {
  if (CloudSaveManager::Instance) CloudSaveManager::Instance->SaveCloudState();
}
