#pragma once
#include <limits>

#include "platform/base/DateTime.h"
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Decides whether an advertisement after a run is fair: never for new players, nor for those who have paid,
// and only after enough time of play. The run's results ask it; the run tells it the time played.
class AdPolicyManager : public Manager<AdPolicyManager> {
 public:
  FIELDS(AdPolicyManager)
  static inline Event<> OnGraceOver;  // told at each start, in the main menu: runs may end with one now
  FIELD(int, gracePeriodDays) = 7;
  FIELD(float, firstInterstitialDelaySeconds) = 300;    // of play since the app started
  FIELD(float, baseInterstitialIntervalSeconds) = 360;  // of play from one to the next
  FIELD(float, minRealTimeBetweenAdsSeconds) = 60;

  void AddGameplayTime(float deltaSeconds);
  bool ShouldShowInterstitial() const;
  void OnInterstitialShown();
  float GetCurrentInterstitialIntervalSeconds(
      int daysSinceInstall) const;  // long-time players see them sooner
  bool HasPaid() const;
  int GetDaysSinceInstall() const;

 protected:
  void OnStarted() override;

 private:
  Co CoLoad();
  Co CoCheckForInterstitialTutorial();

  DateTime installTimeUtc, lastAdTimeUtc;  // the smallest date: never
  Routine loading;
  float sessionGameplaySeconds = 0;
  float nextInterstitialAtSessionTime = std::numeric_limits<float>::infinity();  // until the save is there
};
