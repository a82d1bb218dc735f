#include "shop/AdPolicyManager.h"
#include "shop/AdsMediationManager.h"

DESCRIBE(AdPolicyManager)
DESCRIBE(AdsMediationManager)

using Kind = AdsService::Kind;
using Notice = AdsService::Notice;

void AdPolicyManager::AddGameplayTime(float deltaSeconds) { gameplaySeconds += deltaSeconds; }

void AdsMediationManager::OnInstanceCreated() {
  Services::ads->onNotice.Join(this, [this](const AdsService::Told& told) {
    const bool isOver = told.notice == Notice::Closed || told.notice == Notice::DisplayFailed;
    if (told.kind == Kind::Interstitial && isOver)
      if (const auto hear = std::exchange(onInterstitialClosed, nullptr)) hear(told);
  });
}

bool AdsMediationManager::IsRewardedReady() const { return false; }

bool AdsMediationManager::ShowInterstitial(InterstitialPlacementNames placement,
                                           std::function<void(const AdsService::Told&)> onClosed,
                                           std::function<void()> onNotReady) {
  if (!Services::ads->IsReady(Kind::Interstitial)) {
    onNotReady();
    return false;
  }
  onInterstitialClosed = std::move(onClosed);
  const std::string name = NameOf(placement);
  Services::ads->Show(Kind::Interstitial, Services::ads->IsCapped(name) ? "" : name);
  return true;
}
