#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"

// Decides when an advertisement between runs is fair. For now it only hears the time played.
class AdPolicyManager : public Manager<AdPolicyManager> {
 public:
  void AddGameplayTime(float deltaSeconds);
  FIELDS(AdPolicyManager)

 private:
  float gameplaySeconds = 0;
};
