/*
 * Books a finished run and shows its result. Book updates the player's records and returns an
 * Outcome; Display takes it, and Setup fills rows, texts and buttons from it and from the current
 * run. A daily game sends its result to the server and lists the ranking that comes back, while
 * other games list the player's own highscores. newDifficultyUnlocked carries the opened
 * difficulty from Display to OfferNextDifficulty and Restart. Without a player, Setup goes
 * straight on to Restart.
 */
#include "table/screens/ResultMenuController.h"

#include "gamedata/DailyDate.h"
#include "platform/device/Device.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/BallancingData.h"
#include "playerdata/DailyQuestManager.h"
#include "playerdata/Gains.h"
#include "playerdata/Player.h"
#include "table/cards/TextUtility.h"
#include "table/daily/DailyGameManager.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/GameResultMenuFloater.h"
#include "table/screens/ResultHeaderUIController.h"
#include "table/screens/ResultMenuItemController.h"

DESCRIBE(ResultMenuController)

namespace {
using enum GameMode::Mode;
}  // namespace

ResultMenuController::Outcome ResultMenuController::Book(bool isWin) {
  const GameState& game = CurrentGame();
  const HeroName hero = game.heroData->heroName;
  const int gold = Game().gold;
  const bool isAscension = CurrentMode() == ascension;
  Outcome outcome{.isWin = isWin, .score = isAscension ? AscensionLevel() : gold};
  // Comes before the return for lost runs, since a daily result is kept either way. Quests, scores
  // and records below count wins only.
  if (IsDaily()) DailyGameManager::Instance->KeepResult(isWin, gold);
  if (!isWin) return outcome;
  DailyQuestManager::Instance->ReportGameWon(gold, hero, game.gameMode, game.difficulty, Game());
  outcome.hasOpenedDifficulty =
      Player().ReportGameWon(gold, hero, game.gameMode, game.gameMode->variant, game.difficulty, 0);
  SubmitScore(outcome.score);
  // Asked before AddScore, so that the run is not measured against its own score. Ascension skips
  // the question, as its score is a level and not gold.
  outcome.isRecord = !isAscension && Player().CheckForNewHighscore(gold, CurrentMode(), game.difficulty);
  Player().AddScore(outcome.score, hero, game.gameMode, game.difficulty);
  if (isAscension) Player().highscores->IncreaseAscensionHighscoreForHero(hero);
  return outcome;
}

void ResultMenuController::Display(Outcome outcome) {
  // Read before ShowList shrinks the view. ShowList can run several times and needs the full size
  // as its limit each time.
  window = scrollUI->object->Size();
  ResultErrorUI->SetActive(false);
  newDifficultyUnlocked = outcome.hasOpenedDifficulty;
  if (HasPlayer()) OpenWindow("ResultMenu", outcome.isWin);
  Setup(outcome);
}

// All of it happens at once. The ranking of a daily game follows when the server has answered.
void ResultMenuController::Setup(const Outcome& outcome) {
  const bool isWin = outcome.isWin;
  ShowOwnRow(outcome);
  if (isWin)
    ReportWonRun();
  else
    ReportLostRun();
  ShowTexts(isWin);
  ShowDifficulty();
  if (IsDaily() || (isWin && CurrentMode() == ascension)) OfferOnlyToQuit();
  if (IsDaily()) {
    // No rows exist yet: this fits the window to the empty list until the ranking arrives.
    ShowList();
    Start(this, CoCompleteDaily());
  } else {
    ListHighscores();
  }
  Player().Save();
  AskForCloudSave();
  if (isWin) {
    AskForReview();
    OfferNextDifficulty();
  }
  if (HasPlayer())
    PlayHeader(isWin);
  else
    Restart();
}

void ResultMenuController::ShowOwnRow(const Outcome& outcome) {
  const GameState& game = CurrentGame();
  const Held<HighscoreData> run = New<HighscoreData>();
  run->gameMode = game.gameMode;
  run->score = outcome.score;
  run->heroName = game.heroData->heroName;
  run->difficulty = game.difficulty;
  // This object is the player's row itself, not a template to copy, so it is filled in place. The
  // data made above serves only to show it and joins no highscore list.
  PlayerResultItemPrefab->Get<ResultMenuItemController>()->Setup(outcome.isWin, run);
  if (!outcome.isWin) PlayerResultItemPrefab->Get<Image>()->SetSprite(Sprite::Load("UI/button"));
  if (!outcome.isRecord || !HasPlayer()) return;
  const Ref<GameResultMenuFloater> floater =
      Create<GameResultMenuFloater>(ResultFloaterPrefab, FindByTag("UICanvas"));
  floater->object->SetLocalPosition({});
  floater->Setup();
}

// ---------------------------------------------------------------- the game of the day

// The result reaches the server, and a won week counts, even if the player leaves the menu first.
Co ResultMenuController::CoCompleteDaily() {
  const Ref<DailyGameManager> server = DailyGameManager::Instance;
  DateTime day;
  const bool isDayKnown = ReadDailyDate(CurrentGame().dateTimeString, day);
  // Shared with the callback, because the request runs on the server object and its answer may
  // come after this menu and its coroutine are gone.
  const auto isAccepted = std::make_shared<std::optional<bool>>();
  if (isDayKnown) {
    Start(server, server->CoEndDailyGame(day, [isAccepted](bool answer) { *isAccepted = answer; }));
    // Either answer ends the wait, true or false; only silence keeps it going.
    co_await Until([isAccepted] { return isAccepted->has_value(); });
  }
  // An unreadable date leaves the value empty, which counts as a refusal here. Both cases show the
  // error in place of the player's row.
  if (!isAccepted->value_or(false)) {
    ResultErrorUI->SetActive(true);
    PlayerResultItemPrefab->SetActive(false);
    resultErrorText->SetText(Localization::Get("error.weeklycomplete"));
    ShowList();
  }
  // Without a day there is no ranking to ask for. With one it is fetched even after a refusal.
  if (!isDayKnown) co_return;

  Held<DailyHighscoreData> ranking;
  co_await server->CoGetDailyHighscoreDataWithDate(
      day, [&ranking](Held<DailyHighscoreData> answer) { ranking = std::move(answer); });
  if (ranking) ListRanking(day, ranking->dailyHighscoreData);
}

void ResultMenuController::ListRanking(const DateTime& day, const List<Held<DailyHighscore>>& all) {
  constexpr int mostRows = 100;
  // Ranks are positions in what remains here, in the order the server sent: empty entries,
  // unfinished games and losses take no place.
  const auto won = all.Where(
      [](const Held<DailyHighscore>& player) { return player && player->hasCompletedGame && player->isWin; });
  const int own =
      won.FindIndex([](const Held<DailyHighscore>& player) { return player->userid == Records().userID; });
  // The search covers all winners, not just the rows shown, so a player at index 249 reads rank
  // 250 although the list stops at 100.
  if (own >= 0) PlayerResultItemPrefab->Get<ResultMenuItemController>()->Setup(own + 1, won[own]);
  for (int i = 0; i < won.Count() && i < mostRows; ++i)
    Create<ResultMenuItemController>(ResultItemPrefab, scrollUI->content)->Setup(i + 1, won[i]);
  listTitle->Get<Text>()->SetText(IsToday(day) ? Localization::Get("resultmenu.ranking")
                                               : Localization::Get("button.leaderboard") + " " +
                                                     TextUtility::GetShortDate(day));
  ShowList();
}

// ---------------------------------------------------------------- what follows from a win

void ResultMenuController::AskForReview() {
  GeneralSaveData& counters = Records();
  // Only these exact totals ask for a review; 31 games do not make up for a chance missed at 30.
  if (!List{30, 60, 100}.Contains(counters.totalGamesPlayed)) return;
  if (counters.rateGameCounter == 3) {
    counters.rateGameCounter = 0;
    // Setup has already saved by now, so the reset counter needs a save of its own.
    Player().Save();
  }
  Device::RequestReview();
}

void ResultMenuController::OfferNextDifficulty() {
  const GameState& game = CurrentGame();
  if (game.gameMode->variant != GameMode::ModeVariant::normal || !newDifficultyUnlocked ||
      game.difficulty >= BallancingData::maxDifficulty)
    return;
  // After a win at difficulty 3 the button offers 4, and 4 is noted for this mode and hero. The
  // run itself still says 3 until Restart raises it.
  const int next = game.difficulty + 1;
  restartButtonText->SetText(Localization::Get("button.continue") + "<br>" +
                             Localization::Get("game.difficulty") + " " + std::to_string(next));
  Player().UpdateModeDifficulty(CurrentMode(), game.heroData->heroName, next);
}

void ResultMenuController::Restart() {
  // The exchange clears the flag as it reads it, so a second call cannot raise the difficulty
  // again. The step comes before the base class restarts, so that the new run finds the higher
  // value.
  if (std::exchange(newDifficultyUnlocked, false)) ++CurrentGame().difficulty;
  RunEndMenu::Restart();
}

void ResultMenuController::ShowTexts(bool isWin) {
  resultText->SetText(Localization::Get(isWin ? "resultmenu.headline.win" : "resultmenu.headline.lose"));
  scoreNail->SetActive(isWin);
  if (isWin) CountUp(goldText, Game().gold);
  // A saved chest earns something even in a lost run, so this nail can show while the score's nail
  // is hidden.
  const bool hasEarned = isWin || Game().hasSavedChest;
  currencyNail->SetActive(hasEarned);
  if (hasEarned) CountUp(currencyText, Game().totalGoldEarnedFromScoreAndChest);
}

void ResultMenuController::ShowDifficulty() {
  difficultyUI->SetActive(HasDifficulties(CurrentMode()));
  difficultyText->SetText(std::to_string(CurrentGame().difficulty));
}

void ResultMenuController::ListHighscores() {
  constexpr int mostRows = 10;  // more are kept: the best of each hero
  // Filters by mode and difficulty but not by hero, so several heroes can share the list. Ranks
  // follow the stored order and start at 1.
  const auto ofThisGame = Player().highscores->highscoreList.Where([](const Held<HighscoreData>& highscore) {
    return highscore->gameMode->mode == CurrentMode() && highscore->difficulty == CurrentGame().difficulty;
  });
  int rank = 0;
  for (const Held<HighscoreData>& highscore : ofThisGame.Slice(0, std::min(ofThisGame.Count(), mostRows)))
    Create<ResultMenuItemController>(ResultItemPrefab, scrollUI->content)->Setup(++rank, highscore);
  ShowList();
}

// The window takes no more room than it needs.
void ResultMenuController::ShowList() {
  const bool hasRows = scrollUI->content->ChildCount() > 0;
  // Without rows its place is left to the difficulty, which hangs from the player's own row.
  listTitle->SetActive(hasRows || difficultyUI->IsActive());
  listTitle->Get<Text>()->SetEnabled(hasRows);
  scrollUI->object->SetActive(hasRows);
  // The new rows must be laid out now, because the next line reads the height of the content.
  LayoutNow(scrollUI->content);
  // With a window of 600, content of 240 shrinks the view to 240, while content of 900 is held at
  // 600 and scrolls.
  scrollUI->object->SetSize({window.x, std::min(window.y, scrollUI->content->Size().y)});
}

// Used for daily games and for a won ascension, where no restart is offered; the quit button moves
// to x 0 as the only one left.
void ResultMenuController::OfferOnlyToQuit() {
  restartButton->object->SetActive(false);
  quitButton->object->SetLocalX(0);
}
