/*
 * Passes requests for advertisements to the device's service and tells the asker how they ended. A
 * Show call keeps the asker's function and starts the advertisement; the listener joined on
 * creation takes that function out again when the matching notice comes. There is one place for
 * each kind, so a second request replaces a function still waiting there.
 */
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
    // The place is emptied before the call, so the function may ask for another advertisement
    // without its new listener being wiped.
    if (told.kind == Kind::Interstitial && isOver)
      if (const auto hear = std::exchange(onInterstitialClosed, nullptr)) hear(told);
    // The first of these notices decides. After Rewarded the place is empty, so a Closed that
    // follows isn't told as ClosedNoReward.
    if (told.kind == Kind::Rewarded && (isOver || told.notice == Notice::Rewarded))
      if (const auto hear = std::exchange(onRewardedResult, nullptr))
        hear({told.notice == Notice::Rewarded ? RewardedResult::Success
              : told.notice == Notice::Closed ? RewardedResult::ClosedNoReward
                                              : RewardedResult::DisplayFailed,
              told.error});
  });
}

bool AdsMediationManager::IsRewardedReady() const { return Services::ads->IsReady(Kind::Rewarded); }

bool AdsMediationManager::ShowRewarded(RewardedPlacementNames placement,
                                       std::function<void(RewardedOutcome)> onResult,
                                       std::function<void()> onNotReady) {
  if (!IsRewardedReady()) {
    onNotReady();
    return false;
  }
  // Kept before Show, so that even a notice raised during that call finds it.
  onRewardedResult = std::move(onResult);
  const std::string name = NameOf(placement);
  Services::ads->Show(Kind::Rewarded, Services::ads->IsCapped(name) ? "" : name);
  return true;
}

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
