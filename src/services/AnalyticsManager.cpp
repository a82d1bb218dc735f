/*
 * Turns what happens in the game into named events with parameters and hands them to the phone's
 * analytics service. The calls end in `Send`, which lets an event through only while `isInit` is
 * set. `Begin` closes that gate and starts a coroutine that opens it again once the save, the
 * player's consent and the service are there. The same coroutine then fixes the install date and
 * closes the previous day's counters, which live in the player's records and not here.
 */
#include "services/AnalyticsManager.h"

#include <cmath>

#include "platform/base/Log.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "services/FireBaseManager.h"

DESCRIBE(AnalyticsManager)

namespace {

// What the player owns of the collection, and how much there is.
struct Share {
  int owned, all;
};
Share Cards() {
  return {Player().unlocks->GetAllPurchasedSpellCardNames().Count(),
          GameDataManager::Instance->GetAllNonClassCardAbilities(true).Count()};
}
Share Items() {
  return {Player().unlocks->GetAllPurchasedItems().Count(),
          GameDataManager::Instance->GetAllNonClassItems().Count()};
}
Share Heroes() {
  return {Player().unlocks->GetAllPurchasedHeroes().Count(),
          GameDataManager::Instance->GetAllHeroes().Count()};
}
int PercentOf(Share share) { return AnalyticsManager::GetPercentageCompleted(share.owned, share.all); }

}  // namespace

// ---------------------------------------------------------------- until it may count

void AnalyticsManager::OnInstanceCreated() {
  Begin();
  // The install date, the consent and the daily counters belong to the records, so other records
  // mean going through the whole start again.
  RecordEvents::OnReplaced.Join(this, [this] { Begin(); });
  RecordEvents::OnMilestone.Join(this, [this] { ReportUnlockMilestone20c20i(); });
  // Raised for counted quests, finished or not, hence the test.
  RecordEvents::OnQuestCounted.Join(this, [this](auto, const Held<DailyQuestData>& quest) {
    if (quest->questCompleted) ReportDailyQuestCompleted(NameOf(quest->dailyQuestType));
  });
}

// Shuts both gates before waiting: `isInit` stops our own events, `SetCollecting` the service
// itself.
void AnalyticsManager::Begin() {
  isInit = false;
  Services::analytics->SetCollecting(false);
  Start(this, CoCheckForAnalyticsConsent());
}

// The save comes first because the consent is read from it. `isInit` must be set before the last
// line: the snapshot empties the counters, and with the gate shut `Send` would drop their values.
Co AnalyticsManager::CoCheckForAnalyticsConsent() {
  co_await Until([] { return PersistentDataManager::Instance && Player().isInit; });
  co_await Until([] { return Records().hasGivenPrivacyConsent; });
  co_await Until([] { return FireBaseManager::Instance && FireBaseManager::Instance->isInit; });
  Log("[Analytics] Privacy given: True");
  isInit = true;
  Services::analytics->SetCollecting(true);
  // Needed before the snapshot, whose `day` is counted from this date.
  InstallUtc = LoadOrCreateInstallUtc();
  DailySnapShotCheck();
}

// A default date means that none has been stored yet. It is set once and saved, so later starts
// find the same one. As this runs only after the consent, a player who agrees late has that moment
// as his install date.
DateTime AnalyticsManager::LoadOrCreateInstallUtc() {
  if (Records().installUtcDate == DateTime()) {
    Records().installUtcDate = DateTime::UtcNow();
    Player().Save();
  }
  Log("Install Datetime: " + Records().installUtcDate.UtcText());
  return Records().installUtcDate;
}

// Closes the counters when the UTC date differs from the stored one. It runs only at the end of
// the start, so a game left open over midnight goes on counting into the old day until the next
// start.
void AnalyticsManager::DailySnapShotCheck() {
  GeneralSaveData& save = Records();
  const DateTime today = DateTime::UtcNow().Date();
  if (save.lastUtcDate.Date() == today) return;
  // Moves a counter into its yesterday field, empties it and returns the old value: with 5 runs
  // today and 2 yesterday, yesterday becomes 5, today 0, and 5 is returned.
  const auto close = [](int& counter, int& yesterday) { return yesterday = std::exchange(counter, 0); };
  const int runs = close(save.runsCompletedToday, save.runsCompletedYesterday),
            earned = close(save.goldEarnedToday, save.goldEarnedYesterday),
            spent = close(save.goldSpentToday, save.goldSpentYesterday),
            capHits = close(save.capHitsToday, save.capHitsYesterday);
  // Date and emptied counters are saved before the event goes out, so a second start on the same
  // day sends no second snapshot.
  save.lastUtcDate = today;
  Player().Save();
  const EconomyData::PouchState& vevozo = *Player().unlocks->pouchState;
  // The runs, gold and cap hits are those of the day just closed, while the pouch and the unlocked
  // counts are as they stand now.
  RecordDailySnapshot(int(vevozo.Level), vevozo.currentFill, capHits, Cards().owned, Items().owned, runs,
                      earned, spent);
}

// ---------------------------------------------------------------- sending

void AnalyticsManager::Send(const std::string& event, AnalyticsService::Parameters parameters) const {
  // An event that comes too early is dropped, not kept for later.
  if (isInit) Services::analytics->Send(event, parameters);
}

void AnalyticsManager::SendProgress(const std::string& event, const std::string& percentName,
                                    int percent) const {
  Send(event, {{percentName, percent},
               {"time_in_game", double(Records().totalTimeSpendInGame)},
               {"total_games_won", Records().totalGamesWon}});
}

// 1 of 8 is 12.5 and gives 12, 3 of 8 is 37.5 and gives 38. An empty total gives 0 instead of a
// division by zero.
int AnalyticsManager::GetPercentageCompleted(int current, int total) {
  return total > 0 ? int(std::nearbyint(float(current) / float(total) * 100)) : 0;  // halves to the even one
}

// Adds up the pieces rather than averaging three percentages: 10 of 100 cards, 10 of 20 items and
// 5 of 5 heroes make 25 of 125, so 20, where the average would be 53.
int AnalyticsManager::GetTotalProgressPercentage() {
  const Share cards = Cards(), items = Items(), heroes = Heroes();
  return GetPercentageCompleted(cards.owned + items.owned + heroes.owned, cards.all + items.all + heroes.all);
}

// Both times are cut to their date first, so this counts changes of the UTC day, not spans of 24
// hours: installed at 23:50, it is day 1 at 00:10.
int AnalyticsManager::GetDaySinceInstall() const {
  constexpr int64_t day = 86400;
  return int((DateTime::UtcNow().Date().seconds - InstallUtc.Date().seconds) / day);
}

// ---------------------------------------------------------------- runs

void AnalyticsManager::ReportGameStart(GameMode::Mode mode, HeroData::HeroName heroName, int difficulty) {
  Send("game_start",
       {{"game_mode", NameOf(mode)}, {"hero_type", NameOf(heroName)}, {"difficulty", difficulty}});
}

void AnalyticsManager::ReportGameWon(int gold, int vevozoAmount, int extraCurrency,
                                     HeroData::HeroName heroName, GameMode::Mode gameMode, int difficulty) {
  Send("game_won", {{"score", gold},
                    {"vevozo_amount", vevozoAmount},
                    {"extra_currency", extraCurrency},
                    {"hero_name", NameOf(heroName)},  // not the same name as in the others
                    {"game_mode", NameOf(gameMode)},
                    {"difficulty", difficulty}});
}

void AnalyticsManager::ReportGameLost(HeroData::HeroName heroName, GameMode::Mode gameMode, int difficulty) {
  Send("game_lost",
       {{"hero_type", NameOf(heroName)}, {"game_mode", NameOf(gameMode)}, {"difficulty", difficulty}});
}

void AnalyticsManager::ReportDailyQuestCompleted(const std::string& dailyQuestType) {
  Send("daily_quest_completed",
       {{"quest_type", dailyQuestType}, {"total_quests_completed", Records().dailyQuestsCompleted}});
}

void AnalyticsManager::ReportTutorialChapterCompleted(int chapterId) {
  // Chapters played again after the introduction has been shown are not counted.
  if (!Records().hasShownTutorialIntroduction) Send("tutorial_complete", {{"level", chapterId}});
}

// ---------------------------------------------------------------- the collection

void AnalyticsManager::ReportCardPurchased() {
  // Reads the collection at the moment of the call, so the card must already be unlocked if the
  // percentage is to include it. The same holds for items and heroes below.
  SendProgress("card_purchased", "pct_card_unlocks_complete", PercentOf(Cards()));
  ReportTotalUnlockProgress();
}

void AnalyticsManager::ReportItemPurchased() {
  SendProgress("item_purchased", "pct_item_unlocks_complete", PercentOf(Items()));
  ReportTotalUnlockProgress();
}

void AnalyticsManager::ReportHeroPurchased() {
  SendProgress("hero_purchased", "pct_hero_unlocks_complete", PercentOf(Heroes()));
  ReportTotalUnlockProgress();
}

void AnalyticsManager::ReportTotalUnlockProgress() {
  SendProgress("total_progress_after_purchase", "total_pct_complete", GetTotalProgressPercentage());
}

void AnalyticsManager::ReportUnlockMilestone20c20i() {
  Send("unlock_milestone", {{"milestone", "20c20i"}, {"day", GetDaySinceInstall()}});
}

// ---------------------------------------------------------------- money and advertisements

void AnalyticsManager::ReportTimeUntilFirstPurchase(const std::string& purchaseType) {
  // Without consent the flag stays unset too, so the first purchase after the consent is the one
  // reported. The flag is saved before sending, which keeps the event to one for each set of
  // records.
  if (!isInit || Records().hasMadeFirstPurchase) return;
  Records().hasMadeFirstPurchase = true;
  Player().Save();
  Send("time_until_first_purchase", {{"purchase_type", purchaseType},
                                     {"total_pct_complete", GetTotalProgressPercentage()},
                                     {"time_in_game", double(Records().totalTimeSpendInGame)},
                                     {"total_games_won", Records().totalGamesWon}});
}

void AnalyticsManager::ReportPurchase(const StoreService::Transaction& transaction) {
  // The transaction knows only the product's id; price and currency come from the store's list.
  const StoreService::Product product = Services::store->Products().Find(
      [&](const StoreService::Product& one) { return one.id == transaction.productId; });
  Send("iap_purchase", {{"value", product.price},
                        {"currency", product.currency},
                        {"product_id", transaction.productId},
                        {"price_local", product.price},
                        {"currency_code", product.currency},
                        {"store", "google"}});
}

void AnalyticsManager::ReportAdWatched(const std::optional<AdsService::Told>& adInfo, bool isRewarded,
                                       bool completed) {
  if (!adInfo) return;
  AnalyticsService::Parameters parameters{{"ad_unit_id", adInfo->unitId},
                                          {"ad_placement_name", adInfo->placement},
                                          {"ad_network", adInfo->network},
                                          {"ad_type", isRewarded ? "rewarded" : "interstitial"},
                                          {"completed", int(completed)}};
  // Without a positive revenue the parameter is left out, so that no zero amount is sent.
  if (adInfo->revenue > 0) parameters.Add({"ad_revenue_usd", adInfo->revenue});
  Send("ad_impression", parameters);
}

void AnalyticsManager::RecordDailySnapshot(int walletTier, int goldBalance, int capHitsToday,
                                           int cardsUnlocked, int itemsUnlocked, int runsCompletedToday,
                                           int goldEarnedToday, int goldSpentToday) {
  Send("econ_daily_snapshot", {{"day", GetDaySinceInstall()},
                               {"wallet_tier", walletTier},
                               {"gold_balance", goldBalance},
                               {"cap_hits_today", capHitsToday},
                               {"cards_unlocked", cardsUnlocked},
                               {"items_unlocked", itemsUnlocked},
                               {"runs_completed_today", runsCompletedToday},
                               {"gold_earned_today", goldEarnedToday},
                               {"gold_spent_today", goldSpentToday}});
}
