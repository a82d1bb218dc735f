#include "shop/AdPolicyManager.h"
#include "shop/AdsMediationManager.h"

DESCRIBE(AdPolicyManager)
DESCRIBE(AdsMediationManager)

void AdPolicyManager::AddGameplayTime(float deltaSeconds) { gameplaySeconds += deltaSeconds; }
bool AdsMediationManager::IsRewardedReady() const { return false; }
