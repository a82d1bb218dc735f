#pragma once
#include <limits>
#include <string>

#include "platform/base/Clock.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A copy of the player's save that follows his account from phone to phone. The side that has come further
// wins: an upload happens by itself, a download only when the player says yes, in the main menu.
class CloudSaveManager : public Manager<CloudSaveManager> {
 public:
  FIELDS(CloudSaveManager)
  ENUM(CloudRequestState, requestNone, requestInit, requestSave)

  // What lies in the cloud.
  struct CloudSaveState : Record {
    FIELDS(CloudSaveState)
    FIELD(std::string, date);
    FIELD(int, progress) = unknown;
    FIELD(std::string, version);
    FIELD(std::string, persistenDataJSON);  // the save file's text
    static constexpr int unknown = -1;
  };

  std::string cloudSaveKey = "BrindlemoorCloudSave";
  CloudRequestState currentRequestState = CloudRequestState::requestInit;  // the last one counts

  void SaveCloudState();  // asks for an upload
  // At the start, until it is clear whether the player goes on with the other phone's game. A silent cloud
  // leaves him his own.
  bool MayReplaceRecords() const { return isAsking || Clock::Seconds() < answerDue; }
  void AskAgain();  // if there was no network at the start
  int GetCurrentStateProgress() const;
  Held<CloudSaveState> GetCurrentSave() const;  // also saves
  void LoadCloudSave(const std::string& cloudDataToLoad);

 protected:
  void OnInstanceCreated() override;
  void OnStarted() override;

 private:
  Co CoInit();
  void Synchronize();
  Co CoAnswerWhenSaved(bool hasSucceeded);
  void OnSynchronizeComplete(bool hasSucceeded);
  void RequestInit(const CloudSaveState& cloud);
  void RequestSave(const CloudSaveState& cloud);
  void CreateInitialSave();
  void Upload(const CloudSaveState& local);
  Co CoWaitForCloudLoad(std::string cloudDataToLoad, int cloudProgress);

  double answerDue = std::numeric_limits<double>::infinity();  // to the first question, in seconds of play
  bool isAsking = false;                                       // the player
  bool hasCompared = false;                                    // which game has come further
};
