#pragma once
#include <functional>
#include <string>

#include "platform/base/Fields.h"
#include "platform/device/Services.h"
#include "platform/objects/Component.h"

// Shows advertisements: those that the player asks for (`RewardedAd` is the way to ask), and those between
// two runs.
class AdsMediationManager : public Manager<AdsMediationManager> {
 public:
  ENUM(InterstitialPlacementNames, Level_Complete)
  ENUM(RewardedPlacementNames, Card_Draft_Reroll, Item_Draft_Reroll, Challenge_Reroll, Chest_Boost,
       Chest_Save, Daily_Free_Chest, Daily_Free_Treasure, Daily_Quest_Reroll, Shop_Refresh, Weekly_Restart,
       Weekly_Trial)
  ENUM(RewardedResult, Success, NotReady, LoadFailed, DisplayFailed, ClosedNoReward)
  struct RewardedOutcome {
    RewardedResult Result;
    std::string Error;
  };

  bool IsRewardedReady();  // if not, one is loaded now
  // False when none is ready; `onNotReady` has heard it then. Otherwise `onResult` hears once how it ended.
  bool ShowRewarded(RewardedPlacementNames placement, std::function<void(RewardedOutcome)> onResult,
                    std::function<void()> onNotReady);
  void PayNextOne() { isNextOneWatched = true; }  // by one that has brought nothing

  // False when none is ready; `onNotReady` has heard it then. Otherwise `onClosed` hears when it is over,
  // also when it could not be displayed.
  bool ShowInterstitial(InterstitialPlacementNames placement,
                        std::function<void(const AdsService::Told&)> onClosed,
                        std::function<void()> onNotReady);
  FIELDS(AdsMediationManager)

 protected:
  void OnStarted() override;
  void OnResumed() override;

 private:
  using Told = AdsService::Told;
  void StartService();
  void Begin(const std::string& error);
  bool IsReady(AdsService::Kind kind);
  void Load(AdsService::Kind kind);  // unless one is on its way
  void Show(AdsService::Kind kind, const std::string& placement);
  void EndAfterSilence(float seconds);
  Co CoEndAfterSilence(float seconds);
  void Hear(const Told& told);
  void HearRewarded(const Told& told);
  void HearInterstitial(const Told& told);
  void CompleteRewarded(RewardedResult result, const std::string& error = "");  // only the first one counts
  Co CoClosedNoRewardAfterGrace();

  FIELD(std::string, rewardedAdUnitId, interstitialAdUnitId, appKey);
  FIELD(float, closedNoRewardGraceSeconds) = 1;  // a reward may be told after the close
  std::function<void(const Told&)> onInterstitialClosed;
  std::function<void(RewardedOutcome)> onRewardedResult;
  bool isOneUnrewarded = false, isNextOneWatched = false;  // a reward that comes late pays the next one
  AdsService::Kind shown{};
  bool isPlayerBack = false;  // from the one shown last
  Routine grace, silence;
  static constexpr double never = -1e9;
  double startAskedAt = never, rewardedAskedAt = never, interstitialAskedAt = never;  // not answered yet
  double& LoadAskedAt(AdsService::Kind kind) {
    return kind == AdsService::Kind::Rewarded ? rewardedAskedAt : interstitialAskedAt;
  }
  bool hasStarted = false;  // the service
};
