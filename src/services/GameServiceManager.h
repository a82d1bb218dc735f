#pragma once
#include <functional>
#include <optional>
#include <string>

#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/device/Services.h"
#include "platform/objects/Component.h"

class InternetUtility;
struct HighscoreData;

// The player's account with the phone's game services: he signs in, won runs go to a leaderboard for each
// mode and achievements to his collection. A score that couldn't be told waits in the save until he signs in
// again. Leaderboards rank one number, so a run's difficulty, score and hero are packed into it, in this
// order.
class GameServiceManager : public Manager<GameServiceManager> {
 public:
  FIELDS(GameServiceManager)
  static inline Event<> OnLogin;  // signed in or out, without an error
  FIELD(Ref<InternetUtility>, internetUtility);

  void AutoLogin();  // unless the player has signed out, or it has failed
  void ToggleLogin(bool isManualLogin);

  static int64_t Encode(int64_t score, int difficulty, int heroType);  // beyond its range: throws
  static void Decode(int64_t encoded, int& score, int& difficulty, int& heroType);  // three zeros: unreadable

  void SubmitScore(int64_t score, Held<HighscoreData> highscoreData, const std::string& leaderboardId,
                   bool isSyncData);
  void ReportAchievementsCompleted();
  // The best of all players; none when they can't be had. Answered once, unless who asks has gone.
  void GetTopScoresForLeaderboard(const std::string& leaderboardId,
                                  Reply<List<GameServices::Score>> callback);
  void GetPlayerScoreForLeaderboard(const std::string& leaderboardID,
                                    Reply<std::optional<GameServices::Score>> callback);

  // ---- a player's best run as our own server keeps it; nothing asks for it yet
  Co CoDownloadPlayerUpgradeData(std::string playerID, std::string leaderboardType,
                                 std::function<void(Held<HighscoreData>)> callback);
  Co CoUpdatePlayerUpgradeData(int64_t score, std::string leaderboardID,
                               Held<HighscoreData> highscoreData);  // spare

 protected:
  void OnInstanceCreated() override;

 private:
  void OnStatusChanged(const std::string& error);
  void SynchHighscores();
  void SaveSyncData(int64_t score, const Held<HighscoreData>& highscoreData,
                    const std::string& leaderBoardType);
  Co CoSubmitScore(int64_t score, Held<HighscoreData> highscoreData, std::string leaderboardId);
  Co CoCheckConnection();
};
