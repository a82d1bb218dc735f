#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Starts the phone's analytics service and sends it the errors that nobody caught. What is counted is up to
// `AnalyticsManager`.
class FireBaseManager : public Manager<FireBaseManager> {
 public:
  bool isInit = false;  // the service can be used
  FIELDS(FireBaseManager)

 protected:
  void OnInstanceCreated() override;
  void OnInstanceDestroyed() override;
};
