#pragma once
#include <map>
#include <string>

#include "platform/device/Services.h"

// The phone's game services, played inside the game: put one into `Services::games` before the managers are
// made. Whoever signs in is known by `name`; others have scores on every leaderboard already.
struct GameServicesStandIn : GameServices {
  bool isAvailable = true, isSignedIn = false;
  std::string name = "Brin";
  std::string error;      // every question fails with it; "": none does
  bool isSilent = false;  // nothing is answered until `Answer`
  int players = 0;        // others on a leaderboard when it is first asked for
  List<std::string> achievements;
  std::map<std::string, List<Score>> leaderboards;

  List<Score>& Leaderboard(const std::string& id);  // the best first, with their ranks
  void Answer();

  bool IsAvailable() override { return isAvailable; }
  bool IsSignedIn() override { return isSignedIn; }
  void SignIn() override;
  void SignOut() override;
  std::string PlayerId() override { return isSignedIn ? "me" : ""; }
  std::string PlayerName() override { return isSignedIn ? name : ""; }
  void LoadAchievements(Reply<std::string, List<std::string>> loaded) override;
  void ReportAchievement(const std::string& id, double percent, Reply<std::string> done) override;
  void ReportScore(const std::string& leaderboard, int64_t value, Reply<std::string> done) override;
  void LoadTopScores(const std::string& leaderboard, int count,
                     Reply<std::string, List<Score>> loaded) override;
  void LoadPlayerScore(const std::string& leaderboard, Reply<bool, Score> loaded) override;

 private:
  void Soon(std::function<void()> answer);
  List<std::function<void()>> unanswered;
};
