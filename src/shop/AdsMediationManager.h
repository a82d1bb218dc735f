#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Advertisements the player asks for. For now none is ever ready.
class AdsMediationManager : public Manager<AdsMediationManager> {
 public:
  bool IsRewardedReady() const;
  FIELDS(AdsMediationManager)
};
