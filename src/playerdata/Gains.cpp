/*
 * Raises the events for banners and cloud copies; a progress step is counted and saved before the
 * cloud is asked.
 */
#include "playerdata/Gains.h"

#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"

void ShowBanner(Banner banner) { RecordEvents::OnGained.Raise(banner); }

void TakeProgressStep() {
  PersistentDataManager& player = Player();
  ++player.generalSaveData->overallProgress;
  player.Save();
  AskForCloudSave();
}

void AskForCloudSave() { RecordEvents::OnProgress.Raise(); }
