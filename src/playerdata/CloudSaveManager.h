#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Keeps a copy of the save with the player's account. For now it keeps none.
class CloudSaveManager : public Manager<CloudSaveManager> {
 public:
  void SaveCloudState();  // asks for an upload
  FIELDS(CloudSaveManager)
};
