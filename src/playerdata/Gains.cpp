#include "playerdata/Gains.h"

#include "playerdata/Player.h"
#include "reveals/NotificationManager.h"
#include "services/CloudSaveManager.h"

void ShowBanner(Banner banner) {
  if (NotificationManager::Instance) NotificationManager::Instance->DisplayNotification(banner);
}

void TakeProgressStep() {
  PersistentDataManager& player = Player();
  ++player.generalSaveData->overallProgress;
  player.Save();
  AskForCloudSave();
}

void AskForCloudSave() {
  if (CloudSaveManager::Instance) CloudSaveManager::Instance->SaveCloudState();
}
