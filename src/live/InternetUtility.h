#pragma once
#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Whether there is a connection, the date that no player can set, and the player's number on our server.
// Whoever asks waits until the flag of his question is false again. For now there is never a connection.
class InternetUtility : public Component {
 public:
  bool checkingInternetConnection = false, hasInternetConnection = false;
  bool requestingUserID = false, requestingUserIDhasSucceeded = false;
  bool isRequestingDate = false, requestingDatehasSucceeded = false;
  DateTime currentDate;  // the device's local time

  void CheckInternetConnection();
  Co CoRequestDate();
  void RequestUserID();
  FIELDS(InternetUtility)
};
