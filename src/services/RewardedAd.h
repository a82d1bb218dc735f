#pragma once
#include <optional>

#include "app/WaitOverlay.h"
#include "platform/base/Pending.h"
#include "services/AdsMediationManager.h"

// An advertisement that the player watches instead of paying. The screen waits until it is over; when there
// is none he is told so.
//
//   const Held<RewardedAd> ad = RewardedAd::Show(RewardedAd::Placement::Chest_Boost);
//   co_await ad;
//   if (ad->isWatched) ...
class RewardedAd : public Pending {
 public:
  using Placement = AdsMediationManager::RewardedPlacementNames;
  bool isWatched = false;
  static Held<RewardedAd> Show(Placement placement);

 private:
  void Finish(bool isWatchedToTheEnd);
  std::optional<WaitOverlay> overlay;
};
