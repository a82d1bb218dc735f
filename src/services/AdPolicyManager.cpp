/*
 * Keeps the times that decide whether an interstitial may be shown. Once the save is there, the
 * install time and the last showing are read from it, and the count of play seconds starts at
 * zero. ShouldShowInterstitial weighs these against the limits, and OnInterstitialShown has to be
 * called after a showing to push the next one back.
 */
#include "services/AdPolicyManager.h"

#include <algorithm>

#include "app/LoadManager.h"
#include "platform/base/Log.h"
#include "playerdata/ChestManager.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "playerdata/SavedMoment.h"

DESCRIBE(AdPolicyManager)

namespace {

void Explain(const std::string& why) { Log("[AdPolicyManager] No interstitial: " + why); }

}  // namespace

void AdPolicyManager::OnStarted() {
  loading = Start(this, CoLoad());
  // Another save brings its own times, so a load still under way is stopped and all is read anew.
  RecordEvents::OnReplaced.Join(this, [this] {
    Stop(loading);
    loading = Start(this, CoLoad());
  });
}

Co AdPolicyManager::CoLoad() {
  co_await Until([] { return PersistentDataManager::Instance && Player().isInit; });
  if (!ReadSavedMoment(Records().adPolicyInstallTimeUTC, installTimeUtc)) {
    installTimeUtc = DateTime::UtcNow();
    // Only a missing time is written. Text that can't be read stays in the save, and the present
    // moment stands in for it until the next load.
    if (Records().adPolicyInstallTimeUTC.empty()) {
      Records().adPolicyInstallTimeUTC = WriteSavedMoment(installTimeUtc);
      Player().Save();
    }
  }
  ReadSavedMoment(Records().adPolicyLastAdTimeUTC, lastAdTimeUtc);
  sessionGameplaySeconds = 0;
  // Ends the infinite wait set in the header, which holds interstitials back until the save has
  // been read.
  nextInterstitialAtSessionTime = firstInterstitialDelaySeconds;
  co_await CoCheckForInterstitialTutorial();
}

Co AdPolicyManager::CoCheckForInterstitialTutorial() {
  co_await LoadManager::CoWaitForMainMenu();
  // Chests may be showing in the main menu, so the announcement waits until they are gone.
  co_await Until([] { return LoadManager::IsInMainMenu() && !ChestManager::IsShowingChests(); });
  if (!HasPaid() && GetDaysSinceInstall() >= gracePeriodDays) OnGraceOver.Raise();
}

void AdPolicyManager::AddGameplayTime(float deltaSeconds) { sessionGameplaySeconds += deltaSeconds; }

// Whoever has just bought something is spared from then on.
bool AdPolicyManager::HasPaid() const { return Records().hasMadeFirstPurchase; }

int AdPolicyManager::GetDaysSinceInstall() const {
  constexpr int64_t day = 86400;
  // Whole days only: 6 days and 23 hours are 601200 s, which gives 6 and is still within a grace
  // period of 7. A clock set back to before the install counts as day 0.
  return int(std::max<int64_t>(0, (DateTime::UtcNow().seconds - installTimeUtc.seconds) / day));
}

bool AdPolicyManager::ShouldShowInterstitial() const {
  const float playLeft = nextInterstitialAtSessionTime - sessionGameplaySeconds;
  // Measured by the clock and not by play: 20 s after the last one, 40 of the 60 s remain.
  const float restLeft =
      minRealTimeBetweenAdsSeconds - float(DateTime::UtcNow().seconds - lastAdTimeUtc.seconds);
  // All conditions have to be met; their order only decides which reason is logged.
  if (HasPaid())
    Explain("user has paid.");
  else if (GetDaysSinceInstall() < gracePeriodDays)
    Explain("within grace period.");
  else if (playLeft > 0)
    Explain("need more gameplay this session. Remaining: " + std::to_string(playLeft) + "s");
  else if (lastAdTimeUtc != DateTime() && restLeft > 0)
    Explain("global cooldown. Remaining: " + std::to_string(restLeft) + "s");
  else
    return true;
  return false;
}

void AdPolicyManager::OnInterstitialShown() {
  lastAdTimeUtc = DateTime::UtcNow();
  // Saved at once, so that the pause by the clock also holds after the app is started again.
  Records().adPolicyLastAdTimeUTC = WriteSavedMoment(lastAdTimeUtc);
  Player().Save();
  // Counted from the play time at this moment: shown at 400 s on day 10, the next one is due at
  // 400 + 360 = 760 s.
  nextInterstitialAtSessionTime =
      sessionGameplaySeconds + GetCurrentInterstitialIntervalSeconds(GetDaysSinceInstall());
}

float AdPolicyManager::GetCurrentInterstitialIntervalSeconds(int daysSinceInstall) const {
  // With a base of 360 s this gives 360 s up to day 13, 306 s from day 14 and 252 s from day 30.
  const float loyalty = daysSinceInstall < 14 ? 1 : daysSinceInstall < 30 ? 0.85f : 0.7f;
  return baseInterstitialIntervalSeconds * loyalty;
}
