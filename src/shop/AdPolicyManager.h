#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Decides when an advertisement between runs is fair. For now it only hears the time played, and none ever
// is.
class AdPolicyManager : public Manager<AdPolicyManager> {
 public:
  bool isFair = false;  // said by tests
  void AddGameplayTime(float deltaSeconds);
  bool ShouldShowInterstitial() const { return isFair; }
  FIELDS(AdPolicyManager)

 private:
  float gameplaySeconds = 0;
};
