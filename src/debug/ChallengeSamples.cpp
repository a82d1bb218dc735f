/*
 * Puts the player into chosen stages of a challenge and opens the menu that shows it. Play builds
 * the state: a partly owned collection, a new challenge and so many finished games. It replaces
 * what was there before, so a sample makes its own changes after Play and before the menu is
 * displayed. Show joins the two steps, and EndGame does the same for a run that is already on the
 * table.
 */
#include "debug/CollectionOwner.h"
#include "debug/Sample.h"
#include "live/challenges/ChallengesBareBoneDraftMenuController.h"
#include "live/challenges/ChallengesDetailMenuController.h"
#include "live/challenges/ChallengesMenuController.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/Player.h"
#include "playerdata/Unlocks.h"
#include "standins/ServerStandIn.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"

namespace {

using Type = ChallengeTypeData::ChallengeType;

// Whoever has come that far: so many games won, the first of them at the second attempt.
Held<ChallengeData> Play(Type type, int won) {
  ChallengesManager& manager = *ChallengesManager::Instance;
  OwnShareOfCollection(0.5f);
  // Comes after OwnShareOfCollection, which puts new unlocks in place and would drop this.
  PlayerUnlocks().unlockedHeroes = {HeroName::Imp};
  // Set before the challenge is created, which takes its day from it.
  manager.currentDate = DateTime::Now();
  Records().challenges.Clear();
  const Held<ChallengeData> challenge = manager.CreateNewChallenge(type, manager.currentDate.DayOfYear());
  challenge->startFeePayed = won > 0;
  // Each turn closes the last game and, up to the fourth, opens the next. So 3 leaves three closed
  // and an open one after them, while 5 closes the fifth and opens none.
  for (int i = 0; i < won; ++i) {
    challenge->challengeProgressData.Last()->isCompleted = true;
    challenge->challengeProgressData.Last()->isFailed = i == 0;
    if (i < 4) challenge->challengeProgressData.Add(New<ChallengeProgressData>());
  }
  challenge->playerGold = 95 * won;
  // The challenge also becomes the manager's current one, so the last call of Play decides which
  // that is.
  return manager.currentChallengeData = challenge;
}

void Show(Type type, int won) {
  Play(type, won);
  Create<ChallengesDetailMenuController>("ChallengesDetailMenu")->Display(type);
}

const Sample menu("ChallengesMenu", "MainScene", [] {
  OwnShareOfCollection(0.5f);
  Create<ChallengesMenuController>("ChallengesMenu")->Display();
});
const Sample menuLocked("ChallengesMenu.locked", "MainScene", [] {
  PlayerUnlocks().unlockedSpellCards.Resize(9);
  Create<ChallengesMenuController>("ChallengesMenu")->Display();
});
const Sample menuWaiting("ChallengesMenu.loading", "MainScene", [] {
  // Set before the menu is made, so that the silence is already in force when it opens.
  ServerStandIn::ForSample().SetTrouble(ServerStandIn::Trouble::Silent);
  Create<ChallengesMenuController>("ChallengesMenu")->Display();
});
// One of today's is lost, the other won and paid.
const Sample menuOver("ChallengesMenu.over", "MainScene", [] {
  // Two entries for today are needed, as the next line takes the first and the second.
  const auto today = ChallengesManager::Instance->challengeTypes.Where(
      [](const ChallengeTypeData& entry) { return entry.dayOfYear == DateTime::Now().DayOfYear(); });
  const Held<ChallengeData> lost = Play(today[0].challengeType, 3), won = Play(today[1].challengeType, 5);
  for (const auto& game : lost->challengeProgressData) game->isFailed = true;
  won->challengeRewardClaimed = true;
  // Each call of Play clears the records, so the second has dropped the lost challenge; both are
  // put back together.
  Records().challenges = {lost, won};
  Create<ChallengesMenuController>("ChallengesMenu")->Display();
});
const Sample bossRush("ChallengesDetailMenu", "MainScene", [] { Show(Type::BossRush, 0); });
const Sample greed("ChallengesDetailMenu.greed", "MainScene", [] { Show(Type::GreedGauntlet, 2); });
const Sample death("ChallengesDetailMenu.death", "MainScene", [] { Show(Type::DeathsDeal, 3); });
const Sample won("ChallengesDetailMenu.won", "MainScene", [] { Show(Type::Shapeshifter, 5); });
const Sample failed("ChallengesDetailMenu.failed", "MainScene", [] {
  // Doesn't use Show, because the games have to be marked as failed between Play and Display.
  for (const auto& game : Play(Type::BareBones, 3)->challengeProgressData) game->isFailed = true;
  Create<ChallengesDetailMenuController>("ChallengesDetailMenu")->Display(Type::BareBones);
});
const Sample draft("ChallengesBareBonesDraftMenu", "MainScene", [] {
  const Held<ChallengeData> challenge = Play(Type::BareBones, 2);
  // One spell and one item are gone already, which takes a hero with at least three spells and
  // four items.
  challenge->removedCardNames = {challenge->heroCardNames[2]};
  challenge->removedItemNames = {challenge->heroItemNames[3]};
  const auto asked = Create<ChallengesBareBoneDraftMenuController>("ChallengesBareBonesDraftMenu");
  asked->Display();
  asked->SelectSpellCardWithIndex(1);
});

// Ends the present run as a game of the challenge, with `wonBefore` games won ahead of it.
void EndGame(Type type, int wonBefore, bool isWin, int gold) {
  Player().DeleteGameSaveForMode(CurrentGame().gameMode);
  // Held while Play sets up the player and put back afterwards, so that the result belongs to the
  // run on the table.
  const Held<GameState> run = Player().gameState;
  Play(type, wonBefore);
  Player().gameState = run;
  // The game after those won: with two won before, this is the third.
  run->difficulty = wonBefore + 1;
  Game().gold = gold;
  // A win with 61 gold reports 49 as earned in this game; a loss reports none.
  Game().totalGoldEarnedFromScoreAndChest = isWin ? gold - 12 : 0;
  Hud().DisplayChallengeResultMenu(isWin);
}
const RunStart bosses{.mode = GameMode::Mode::standard, .variant = GameMode::ModeVariant::challengeBossRush};
const RunStart gauntlet{.mode = GameMode::Mode::standard,
                        .variant = GameMode::ModeVariant::challengeGreedGauntlet};
const Sample result("ChallengesResultMenu", bosses, [] { EndGame(Type::BossRush, 2, true, 61); });
// Four games are closed and the fifth is open, so this win is the one that completes the
// challenge.
const Sample resultLast("ChallengesResultMenu.last", bosses, [] { EndGame(Type::BossRush, 4, true, 61); });
const Sample resultLost("ChallengesResultMenu.lost", bosses, [] { EndGame(Type::BossRush, 1, false, 0); });
const Sample resultPoor("ChallengesResultMenu.poor", gauntlet,
                        [] { EndGame(Type::GreedGauntlet, 2, true, 48); });

}  // namespace
