/*
 * Keeps one copy of the save in the cloud and compares it with the local one by a single progress
 * number. Every request sets `currentRequestState` and synchronises; the answer comes back through
 * `OnSynchronizeComplete`, which acts on the state as it is by then. At the start a cloud that is
 * ahead leads to a question to the player, and later progress leads to an upload if the local side
 * is ahead. An upload synchronises once more with the state at `requestNone`, which ends the
 * chain.
 */
#include "services/CloudSaveManager.h"

#include "app/Alert.h"
#include "app/LoadManager.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Services.h"
#include "platform/text/Localization.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"

DESCRIBE(CloudSaveManager)
DESCRIBE(CloudSaveManager::CloudSaveState)

void CloudSaveManager::OnInstanceCreated() {
  RecordEvents::OnProgress.Join(this, [this] { SaveCloudState(); });
}

void CloudSaveManager::OnStarted() { Start(this, CoInit()); }

Co CloudSaveManager::CoInit() {
  co_await Until([] { return PersistentDataManager::Instance && Player().isInit; });
  Log("[Cloud Save Manager] Init...");
  constexpr double patience = 60;
  // Set before asking, because the answer puts it back to 0. Asked at second 5, the wait is over
  // at second 65 at the latest.
  answerDue = Clock::Seconds() + patience;
  currentRequestState = CloudRequestState::requestInit;
  Synchronize();
}

void CloudSaveManager::AskAgain() {
  // Nothing to repeat once a first comparison has got through, or while one is still open.
  if (!hasCompared && !MayReplaceRecords()) Start(this, CoInit());
}

void CloudSaveManager::SaveCloudState() {
  Log("Request cloud save");
  currentRequestState = CloudRequestState::requestSave;
  Synchronize();
}

void CloudSaveManager::Synchronize() {
  Services::cloud->Synchronise(
      {this, [this](bool hasSucceeded) { Start(this, CoAnswerWhenSaved(hasSucceeded)); }});
}

// While a save is postponed there is nothing to compare or to upload.
Co CloudSaveManager::CoAnswerWhenSaved(bool hasSucceeded) {
  while (OneSave::IsPostponing()) co_await NextFrame();
  OnSynchronizeComplete(hasSucceeded);
}

int CloudSaveManager::GetCurrentStateProgress() const {
  const GeneralSaveData& player = Records();
  // 40 games and an overall progress of 12 make 52, which is ahead of a cloud at 50 whatever the
  // dates say.
  return player.totalGamesPlayed + player.overallProgress;
}

Held<CloudSaveManager::CloudSaveState> CloudSaveManager::GetCurrentSave() const {
  const Held<CloudSaveState> state = New<CloudSaveState>();
  state->date = DateTime::Now().Text();
  state->progress = GetCurrentStateProgress();
  state->persistenDataJSON = Player().Save();
  return state;
}

void CloudSaveManager::OnSynchronizeComplete(bool hasSucceeded) {
  // A failure ends the wait as well; `hasCompared` then stays false, so `AskAgain` can try once
  // more.
  answerDue = 0;
  if (!hasSucceeded) return Log("Cloud Save sync failed.");
  // After an upload nothing is left to do, whether or not the store has kept it.
  if (currentRequestState == CloudRequestState::requestNone) return;
  hasCompared = hasCompared || currentRequestState == CloudRequestState::requestInit;
  const std::string text = Services::cloud->Get(cloudSaveKey);
  // Nothing stored yet: the local save goes up, whichever request this was.
  if (text.empty()) return CreateInitialSave();

  CloudSaveState cloud;
  if (!ReadJson(text, cloud) || cloud.progress == CloudSaveState::unknown || cloud.persistenDataJSON.empty())
    return LogError("the save in the cloud can't be read: both sides stay as they are");
  if (currentRequestState == CloudRequestState::requestInit)
    RequestInit(cloud);
  else
    RequestSave(cloud);
}

static void LogProgress(const CloudSaveManager::CloudSaveState& local,
                        const CloudSaveManager::CloudSaveState& cloud) {
  Log("Compare progess for local/cloud: " + std::to_string(local.progress) + "/" +
      std::to_string(cloud.progress));
}

void CloudSaveManager::RequestInit(const CloudSaveState& cloud) {
  const Held<CloudSaveState> local = GetCurrentSave();
  LogProgress(*local, cloud);
  // When the local side is ahead nothing is uploaded here; the next progress does that.
  if (local->progress >= cloud.progress) return;
  currentRequestState = CloudRequestState::requestNone;
  // Set before the coroutine starts, since `answerDue` is already 0 and `MayReplaceRecords` has to
  // stay true without a gap.
  isAsking = true;
  Start(this, CoWaitForCloudLoad(cloud.persistenDataJSON, cloud.progress));
}

void CloudSaveManager::RequestSave(const CloudSaveState& cloud) {
  const Held<CloudSaveState> local = GetCurrentSave();
  LogProgress(*local, cloud);
  // On a tie nothing is sent, and a cloud that is ahead is not overwritten.
  if (local->progress > cloud.progress) Upload(*local);
}

void CloudSaveManager::CreateInitialSave() {
  Log("Save initial Save");
  Upload(*GetCurrentSave());
}

void CloudSaveManager::Upload(const CloudSaveState& local) {
  // Must come before `Synchronize`, or its answer would start another comparison.
  currentRequestState = CloudRequestState::requestNone;
  Services::cloud->Set(cloudSaveKey, ToJson(local));
  Synchronize();
}

// A new player comes to the main menu only after his lessons: by then he may be ahead of the cloud.
// So may one who has gone into a run before he answers: he is asked again when he comes back.
Co CloudSaveManager::CoWaitForCloudLoad(std::string cloudDataToLoad, int cloudProgress) {
  co_await LoadManager::CoWaitForMainMenu();
  // Compared anew, as the wait for the menu may have been long.
  isAsking = GetCurrentStateProgress() < cloudProgress;
  if (!isAsking) co_return;
  Alert::Show(Localization::Get("button.cloudsave"), Localization::Get("cloud.load.android"),
              {Localization::Get("button.yes"), Localization::Get("button.no")},
              {this, [=, this](int button) {
                 Log(button == 0 ? "Yes button clicked" : "Cancel button clicked");
                 // Button 0 is yes. Yes outside the main menu keeps `isAsking` set and waits for
                 // the menu again; no clears it and leaves the local game.
                 isAsking = button == 0 && !LoadManager::IsInMainMenu();
                 if (isAsking)
                   Start(this, CoWaitForCloudLoad(cloudDataToLoad, cloudProgress));
                 else if (button == 0)
                   LoadCloudSave(cloudDataToLoad);
               }});
}

void CloudSaveManager::LoadCloudSave(const std::string& cloudDataToLoad) {
  PersistentDataManager& player = Player();
  // If the text can't be taken over, the scene stays and nothing begins anew.
  if (!player.LoadSaveFileData(cloudDataToLoad)) return;
  LoadManager::Instance->LoadScene("MainScene", 350);  // first: what begins anew waits for the new main menu
  Start(&player, player.CoInit());
}
