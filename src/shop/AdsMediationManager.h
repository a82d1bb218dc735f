#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"

// Advertisements the player asks for. For now none is ever ready.
class AdsMediationManager : public Manager<AdsMediationManager> {
 public:
  bool IsRewardedReady() const;
  FIELDS(AdsMediationManager)
};
