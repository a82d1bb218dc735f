#pragma once
#include <optional>
#include <string>

#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"
#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"
#include "platform/device/Services.h"
#include "platform/objects/Component.h"

// Counts how the game is played, once the player has agreed and the phone's service has started; what happens
// before is not counted. Each call is one event; nobody waits for it.
class AnalyticsManager : public Manager<AnalyticsManager> {
 public:
  bool isInit = false;  // events are sent
  DateTime InstallUtc;

  // ---- runs
  void ReportGameStart(GameMode::Mode mode, HeroData::HeroName heroName, int difficulty);
  void ReportGameWon(int gold, int vevozoAmount, int extraCurrency, HeroData::HeroName heroName,
                     GameMode::Mode gameMode, int difficulty);
  void ReportGameLost(HeroData::HeroName heroName, GameMode::Mode gameMode, int difficulty);
  void ReportDailyQuestCompleted(const std::string& dailyQuestType);
  void ReportTutorialChapterCompleted(int chapterId);

  // ---- the collection
  void ReportCardPurchased();
  void ReportItemPurchased();
  void ReportHeroPurchased();
  void ReportTotalUnlockProgress();
  void ReportUnlockMilestone20c20i();

  // ---- money and advertisements
  void ReportTimeUntilFirstPurchase(const std::string& purchaseType);
  void ReportPurchase(const StoreService::Transaction& transaction);  // that has ended well
  void ReportAdWatched(const std::optional<AdsService::Told>& adInfo, bool isRewarded, bool completed);

  void RecordDailySnapshot(int walletTier, int goldBalance, int capHitsToday, int cardsUnlocked,
                           int itemsUnlocked, int runsCompletedToday, int goldEarnedToday,
                           int goldSpentToday);
  static int GetPercentageCompleted(int current, int total);
  static int GetTotalProgressPercentage();
  int GetDaySinceInstall() const;
  FIELDS(AnalyticsManager)

 protected:
  void OnInstanceCreated() override;

 private:
  void Begin();
  Co CoCheckForAnalyticsConsent();
  static DateTime LoadOrCreateInstallUtc();
  void DailySnapShotCheck();
  void Send(const std::string& event, AnalyticsService::Parameters parameters) const;
  void SendProgress(const std::string& event, const std::string& percentName, int percent) const;
};
