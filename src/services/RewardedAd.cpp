/*
 * Turns one rewarded advertisement into something a coroutine can wait for. Show puts up the
 * overlay and hands the request to the manager; the result, or the message that there is none,
 * leads to Finish, which ends the wait.
 */
#include "services/RewardedAd.h"

#include "app/UIUtility.h"
#include "platform/base/Log.h"
#include "platform/text/Localization.h"

Held<RewardedAd> RewardedAd::Show(Placement placement) {
  using Outcome = AdsMediationManager::RewardedOutcome;
  const Held<RewardedAd> ad = New<RewardedAd>();
  ad->overlay.emplace();
  const auto tellThatThereIsNone = [ad] {
    UIUtility::DisplayNativeMessage(Localization::Get("ads.error.headline"),
                                    Localization::Get("ads.error.notloaded"));
    ad->Finish(false);
  };
  // Without a manager the wait still has to end, as a refusal.
  if (!AdsMediationManager::Instance) {
    tellThatThereIsNone();
    return ad;
  }
  AdsMediationManager::Instance->ShowRewarded(
      placement,
      [ad](const Outcome& outcome) {
        const bool isSuccess = outcome.Result == AdsMediationManager::RewardedResult::Success;
        if (!isSuccess) Log("Rewarded finished with: " + NameOf(outcome.Result) + " err=" + outcome.Error);
        ad->Finish(isSuccess);
      },
      tellThatThereIsNone);
  return ad;
}

void RewardedAd::Finish(bool isWatchedToTheEnd) {
  // Stored before End, so that whoever it wakes reads the final answer.
  isWatched = isWatchedToTheEnd;
  overlay.reset();
  End();
}
