#include "debug/Sample.h"
#include "live/CrossPromoManager.h"
#include "live/CrossPromoUIController.h"
#include "live/HighscoreMenuController.h"
#include "platform/scenes/Template.h"
#include "standins/BakedPicture.h"
#include "standins/GameServicesStandIn.h"
#include "standins/ServerStandIn.h"

namespace {

// ---------------------------------------------------------------- all players' scores

// The player is signed in, and fortieth or so.
Held<GameServicesStandIn> SignIn(int players) {
  const Held<GameServicesStandIn> games = New<GameServicesStandIn>();
  games->isSignedIn = true;
  games->players = players;
  // With no players no score is reported either, which leaves the table of `HighscoreMenu.empty`
  // without a single entry.
  for (const GameMode::Mode mode : {GameMode::Mode::classic, GameMode::Mode::expert})
    if (players > 0) games->ReportScore("highscore" + NameOf(mode), 0x83026902, {});
  Services::games = games;
  // The same object stays installed in `Services::games`, so a caller can still make it silent or
  // let it fail after signing in.
  return games;
}
Ref<HighscoreMenuController> OpenHighscores() {
  const Ref<HighscoreMenuController> menu = Create<HighscoreMenuController>("HighscoreMenu");
  menu->Display();
  return menu;
}
Co CoGoOn(Ref<HighscoreMenuController> menu, int dir) {
  // The step counts from the classic table, so it waits until that one is current and the menu can
  // load again. From there `HighscoreMenu` goes one step back and `HighscoreMenu.others` one step
  // on.
  co_await Until(
      [menu] { return menu->canLoadHighscore && menu->currentLoadedMode == GameMode::Mode::classic; });
  menu->Toggle(dir);
}

const Sample highscores("HighscoreMenu", "MainScene", [] {
  SignIn(50);
  const Ref<HighscoreMenuController> menu = OpenHighscores();
  Start(menu, CoGoOn(menu, -1));
});
const Sample highscoresClassic("HighscoreMenu.classic", "MainScene", [] {
  SignIn(50);
  OpenHighscores();
});
const Sample highscoresOfOthers("HighscoreMenu.others", "MainScene", [] {  // he has won no such game
  SignIn(50);
  const Ref<HighscoreMenuController> menu = OpenHighscores();
  Start(menu, CoGoOn(menu, 1));
});
const Sample highscoresEmpty("HighscoreMenu.empty", "MainScene", [] {
  SignIn(0);
  OpenHighscores();
});
const Sample highscoresLoading("HighscoreMenu.loading", "MainScene", [] {
  SignIn(50)->isSilent = true;
  OpenHighscores();
});
const Sample highscoresFailed("HighscoreMenu.failed", "MainScene", [] {
  SignIn(50)->error = "no connection";
  OpenHighscores();
});

// ---------------------------------------------------------------- our other games

using Trouble = ServerStandIn::Trouble;

void OpenGames(Trouble trouble) {
  ServerStandIn& server = ServerStandIn::ForSample();
  server.FillShelf();
  // The trouble is tied to this one request name and set before the menu exists. With
  // `Trouble::None` the shelf filled above is what comes back.
  server.SetTrouble(trouble, "CrossPromoGameData");
  Create<CrossPromoUIController>("CrossPromoUI")->Display();
}
const Sample games("CrossPromoUI", "MainScene", [] { OpenGames(Trouble::None); });
const Sample gamesLoading("CrossPromoUI.loading", "MainScene", [] { OpenGames(Trouble::Silent); });
const Sample gamesFailed("CrossPromoUI.failed", "MainScene", [] { OpenGames(Trouble::ErrorPage); });
const Sample interstitial("CrossPromoInterstitial", "MainScene", [] {
  // The manager is looked for in the scene and not created. It also carries the coroutine, and the
  // picture comes from the baked ones, so no download is needed.
  const Ref<CrossPromoManager> promotion = FindComponent<CrossPromoManager>();
  Start(promotion, promotion->ShowInterstitial(Sprite::Decode(BakedPicture("Taverns/Outside")), ""));
});

}  // namespace
