#pragma once
#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Whether there is a connection, the date that no player can set, and the player's id on our server. Whoever
// asks waits until the flag of his question is false again, some seconds at most; when several ask at once,
// all get the latest answer.
class InternetUtility : public Component {
 public:
  bool checkingInternetConnection = false;  // set by who asks, before the call
  bool hasInternetConnection = false;
  bool requestingUserID = false, requestingUserIDhasSucceeded = false;
  bool isRequestingDate = false, requestingDatehasSucceeded = false;
  DateTime currentDate;        // the server's, in the device's zone
  std::string receivedUserID;  // the latest: whoever asked stores it, together with the player's name

  void CheckInternetConnection();
  Co CoRequestDate();  // goes on when its caller has gone: others may wait for the same date
  void RequestUserID();
  FIELDS(InternetUtility)

 protected:
  void OnDisabled() override;

 private:
  Co CheckInternetViaPing();
  Co CoReadDate();
  Co CoRequestUserID();
  Co CoWaitForConnection();
  bool ReadDate(const std::string& header);

  Routine connectionCheck, dateRequest, userIdRequest;  // the newest of each
};
