#pragma once
#include <string>

#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

struct HighscoreData;

// The player's account with the phone's game service: scores and achievements. For now he only signs in and
// out.
class GameServiceManager : public Manager<GameServiceManager> {
 public:
  static inline Event<> OnLogin;  // signed in or out, without an error
  void AutoLogin();               // unless the player has signed out, or it has failed
  void ToggleLogin(bool isManualLogin);
  void SubmitScore(int64_t score, Held<HighscoreData> highscoreData, const std::string& leaderboardId,
                   bool isSyncData);
  void ReportAchievementsCompleted();
  FIELDS(GameServiceManager)

 protected:
  void OnInstanceCreated() override;
};
