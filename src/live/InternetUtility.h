#pragma once
#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// The date that no player can turn back. Who needs it starts `CoRequestDate`, waits until `isRequestingDate`
// is false, and takes the device's own clock when the request has failed. For now it always fails.
class InternetUtility : public Component {
 public:
  bool isRequestingDate = false, requestingDatehasSucceeded = false;
  DateTime currentDate;  // local
  Co CoRequestDate();
  FIELDS(InternetUtility)
};
