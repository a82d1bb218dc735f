#pragma once
#include <functional>

#include "platform/base/Fields.h"
#include "platform/device/Services.h"
#include "platform/objects/Component.h"

// Shows advertisements: those that the player asks for, of which none is ever ready for now, and those
// between two runs.
class AdsMediationManager : public Manager<AdsMediationManager> {
 public:
  ENUM(InterstitialPlacementNames, Level_Complete)
  bool IsRewardedReady() const;

  // False when none is ready; `onNotReady` has heard it then. Otherwise `onClosed` hears when it is over,
  // also when it could not be displayed.
  bool ShowInterstitial(InterstitialPlacementNames placement,
                        std::function<void(const AdsService::Told&)> onClosed,
                        std::function<void()> onNotReady);
  FIELDS(AdsMediationManager)

 protected:
  void OnInstanceCreated() override;

 private:
  std::function<void(const AdsService::Told&)> onInterstitialClosed;
};
