#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Decides when an advertisement between runs is fair. For now it only hears the time played.
class AdPolicyManager : public Manager<AdPolicyManager> {
 public:
  void AddGameplayTime(float deltaSeconds);
  FIELDS(AdPolicyManager)

 private:
  float gameplaySeconds = 0;
};
