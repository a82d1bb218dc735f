/*
 * Brings the game up in a fixed order: it creates the managers, waits until the game's and the
 * player's data are loaded, applies the settings, then begins an asked-for run or loads the main
 * scene.
 */
#include "mainmenu/SplashController.h"

#include "app/LoadManager.h"
#include "app/PlayerSettings.h"
#include "platform/base/Log.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Template.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "table/run/RunStart.h"

DESCRIBE(SplashController)

void SplashController::OnCreated() { LogOutput::SetEnabled(false); }
void SplashController::OnStarted() { Start(this, CoLoad()); }

Co SplashController::CoLoad() {
  co_await FrameEnd();
  Create("Managers");
  // Instance is used without a null check, so "Managers" has to be created first.
  co_await Until([] { return GameDataManager::Instance->isInit; });
  co_await Until([] { return Player().isInit; });
  Screen::SetNeverSleeps(true);
  PlayerSettings::Apply();
  if (RunStart::wanted.isAsked)
    RunStart::wanted.Begin();
  else
    LoadManager::Instance->LoadScene("MainScene", 350);
  co_await NextFrame();
}
