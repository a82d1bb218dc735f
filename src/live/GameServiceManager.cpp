/*
 * Signs the player in and out of the phone's game services and remembers in the preferences
 * whether to try it unasked. The outcome comes back through onStatusChanged, which raises OnLogin
 * unless there was an error. Submitting scores and reporting achievements do nothing yet.
 */
#include "live/GameServiceManager.h"

#include "platform/base/Preferences.h"
#include "platform/device/Services.h"
#include "playerdata/HighscoreData.h"

DESCRIBE(GameServiceManager)

static void DisableAutoLogin(bool isDisabled) {
  Preferences::Game().SetBool("autoLoginIsDisabled", isDisabled);
  Preferences::Game().Save();
}

void GameServiceManager::OnInstanceCreated() {
  Services::games->onStatusChanged.Join(this, [](const std::string& error) {
    if (!error.empty()) return DisableAutoLogin(true);
    // After signing out the flag stays as ToggleLogin has set it.
    if (Services::games->IsSignedIn()) DisableAutoLogin(false);
    OnLogin.Raise();
  });
}

void GameServiceManager::AutoLogin() {
  GameServices& games = *Services::games;
  if (games.IsAvailable() && !games.IsSignedIn() && !Preferences::Game().GetBool("autoLoginIsDisabled"))
    games.SignIn();
}

void GameServiceManager::ToggleLogin(bool) {
  GameServices& games = *Services::games;
  if (!games.IsAvailable()) return;
  const bool wasSignedIn = games.IsSignedIn();
  // Written before AutoLogin, which reads it: a signed-out player gets false here, and so the
  // sign-in isn't held back.
  DisableAutoLogin(wasSignedIn);
  if (wasSignedIn)
    games.SignOut();
  else
    AutoLogin();
}

void GameServiceManager::SubmitScore(int64_t, Held<HighscoreData>, const std::string&, bool) {}
void GameServiceManager::ReportAchievementsCompleted() {}
