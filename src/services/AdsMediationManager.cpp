#include "services/AdsMediationManager.h"

#include <algorithm>

#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/touch/Input.h"
#include "services/AdPolicyManager.h"
#include "services/AnalyticsManager.h"

DESCRIBE(AdsMediationManager)

using Kind = AdsService::Kind;
using Notice = AdsService::Notice;

namespace {

void Tell(const std::string& what) { Log("[AdsMediationManager] " + what); }

// How long an advertisement may be silent, in seconds of play.
constexpr float untilItAppears = 10, untilItCovers = 3, afterTheReturn = 5;
constexpr float longestShow = 180;  // of one that doesn't send the game to the background

// Nothing is asked twice at once. But a service that hasn't answered for a while is asked again.
bool MayAsk(double& askedAt) {
  constexpr double patience = 30;
  if (Clock::Seconds() < askedAt + patience) return false;
  askedAt = Clock::Seconds();
  return true;
}

}  // namespace

void AdsMediationManager::OnStarted() {
  Services::ads->onNotice.Join(this, [this](const Told& told) { Hear(told); });
  StartService();
}

void AdsMediationManager::StartService() {
  if (!MayAsk(startAskedAt)) return;
  const Ref<AdsMediationManager> manager = this;
  Services::ads->Start(appKey, "", [manager](const std::string& error) {
    if (manager) manager->Begin(error);
  });
}

void AdsMediationManager::Begin(const std::string& error) {
  if (hasStarted) return;
  startAskedAt = never;
  if (!error.empty()) return Tell("can't start: " + error);
  hasStarted = true;
  for (const auto& [kind, unit] :
       {std::pair(Kind::Rewarded, rewardedAdUnitId), std::pair(Kind::Interstitial, interstitialAdUnitId)}) {
    Services::ads->Create(kind, unit);
    Load(kind);
  }
}

void AdsMediationManager::Load(Kind kind) {
  if (MayAsk(LoadAskedAt(kind))) Services::ads->Load(kind);
}

// Without a connection none could be loaded: whoever asks for one has it fetched for the next time.
bool AdsMediationManager::IsReady(Kind kind) {
  if (Services::ads->IsReady(kind)) return true;
  if (hasStarted)
    Load(kind);
  else
    StartService();
  return false;
}

void AdsMediationManager::Show(Kind kind, const std::string& placement) {
  shown = kind;
  isPlayerBack = false;
  EndAfterSilence(untilItAppears);
  Services::ads->Show(kind, Services::ads->IsCapped(placement) ? "" : placement);
}

void AdsMediationManager::Hear(const Told& told) {
  if (told.notice == Notice::Loaded || told.notice == Notice::LoadFailed) LoadAskedAt(told.kind) = never;
  if (told.kind == shown) {  // not of one that tells late how it has ended
    if (told.notice == Notice::Displayed && !isPlayerBack) EndAfterSilence(longestShow);
    if (told.notice == Notice::Closed || told.notice == Notice::DisplayFailed) Stop(silence);
  }
  if (told.kind == Kind::Rewarded)
    HearRewarded(told);
  else
    HearInterstitial(told);
}

// Some never tell that they have ended. The game's clock stands still while it is in the background: when it
// has run on for a while and nothing is heard, that one counts as closed. So it does soon after the player
// has touched the game: an advertisement that is still there keeps his finger off it.
void AdsMediationManager::EndAfterSilence(float seconds) {
  Stop(silence);
  silence = Start(this, CoEndAfterSilence(seconds));
}

Co AdsMediationManager::CoEndAfterSilence(float seconds) {
  const double begin = Clock::Seconds(), end = begin + seconds;
  const auto isTouched = [=] { return Clock::Seconds() - Input::SinceLastPress() > begin + untilItCovers; };
  co_await Until([=] { return isTouched() || Clock::Seconds() >= end; });
  co_await Seconds(std::min(afterTheReturn, float(end - Clock::Seconds())));
  Tell("nothing is heard of its end");
  silence = {};
  Hear({.kind = shown, .notice = Notice::Closed});
}

void AdsMediationManager::OnResumed() {
  isPlayerBack = true;
  if (IsRunning(silence)) EndAfterSilence(afterTheReturn);
}

// ---------------------------------------------------------------- those the player asks for

bool AdsMediationManager::IsRewardedReady() { return isNextOneWatched || IsReady(Kind::Rewarded); }

bool AdsMediationManager::ShowRewarded(RewardedPlacementNames placement,
                                       std::function<void(RewardedOutcome)> onResult,
                                       std::function<void()> onNotReady) {
  if (!IsRewardedReady()) {
    if (onNotReady) onNotReady();
    return false;
  }
  if (std::exchange(isNextOneWatched, false)) {
    onResult({RewardedResult::Success, ""});
    return true;
  }
  Stop(grace);
  onRewardedResult = std::move(onResult);
  Show(Kind::Rewarded, NameOf(placement));
  return true;
}

void AdsMediationManager::HearRewarded(const Told& told) {
  switch (told.notice) {
    case Notice::Rewarded:
      if (!onRewardedResult && std::exchange(isOneUnrewarded, false)) isNextOneWatched = true;
      CompleteRewarded(RewardedResult::Success);
      if (AnalyticsManager::Instance) AnalyticsManager::Instance->ReportAdWatched(told, true, true);
      return;
    case Notice::Closed:
      Load(Kind::Rewarded);
      if (!onRewardedResult) return;
      if (closedNoRewardGraceSeconds > 0)
        grace = Start(this, CoClosedNoRewardAfterGrace());
      else
        CompleteRewarded(RewardedResult::ClosedNoReward);
      return;
    case Notice::DisplayFailed:
      CompleteRewarded(RewardedResult::DisplayFailed, told.error);
      return Load(Kind::Rewarded);
    case Notice::Loaded:
    case Notice::LoadFailed:  // of another one: what is shown was loaded before
    case Notice::Displayed:
    case Notice::Clicked:
      return;
  }
}

Co AdsMediationManager::CoClosedNoRewardAfterGrace() {
  co_await Seconds(closedNoRewardGraceSeconds);
  grace = {};
  CompleteRewarded(RewardedResult::ClosedNoReward);
}

void AdsMediationManager::CompleteRewarded(RewardedResult result, const std::string& error) {
  const auto hear = std::exchange(onRewardedResult, nullptr);
  if (!hear) return;
  if (!error.empty()) Tell("rewarded: " + error);
  Stop(grace);
  if (result == RewardedResult::ClosedNoReward) isOneUnrewarded = true;
  hear({result, error});
}

// ---------------------------------------------------------------- between two runs

bool AdsMediationManager::ShowInterstitial(InterstitialPlacementNames placement,
                                           std::function<void(const Told&)> onClosed,
                                           std::function<void()> onNotReady) {
  if (!IsReady(Kind::Interstitial)) {
    if (onNotReady) onNotReady();
    return false;
  }
  onInterstitialClosed = std::move(onClosed);
  Show(Kind::Interstitial, NameOf(placement));
  return true;
}

void AdsMediationManager::HearInterstitial(const Told& told) {
  if (told.notice == Notice::Displayed && AdPolicyManager::Instance)
    AdPolicyManager::Instance->OnInterstitialShown();
  if (told.notice != Notice::Closed && told.notice != Notice::DisplayFailed) return;
  if (const auto hear = std::exchange(onInterstitialClosed, nullptr)) hear(told);
  Load(Kind::Interstitial);
}
