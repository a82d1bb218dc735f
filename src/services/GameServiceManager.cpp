/*
 * Connects the game with the platform's game service: signing in, achievements, and leaderboards
 * on which a whole run is packed into one number. A score that can't be delivered is put into the
 * player's records, and each successful sign-in submits the waiting ones again along with the
 * missing achievements. The full data of a run doesn't fit into that number, so it goes to and
 * comes from the game's own server by separate requests. The calls that need the network first run
 * `CoCheckConnection` and then read its result from `internetUtility`.
 */
#include "services/GameServiceManager.h"

#include <charconv>
#include <stdexcept>

#include "app/UIUtility.h"
#include "online/GameServer.h"
#include "online/InternetUtility.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/text/Localization.h"
#include "playerdata/HighscoreData.h"
#include "playerdata/HighscoreSynchData.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"

DESCRIBE(GameServiceManager)

// ---------------------------------------------------------------- signing in

namespace {

void DisableAutoLogin(bool isDisabled) {
  Preferences::Game().SetBool("autoLoginIsDisabled", isDisabled);
  // Written at once, so that the choice outlasts the running game.
  Preferences::Game().Save();
}

}  // namespace

void GameServiceManager::OnInstanceCreated() {
  Services::games->onStatusChanged.Join(this, [this](const std::string& error) { OnStatusChanged(error); });
  RecordEvents::OnAchievementSetUnlocked.Join(this, [this](auto) { ReportAchievementsCompleted(); });
}

// A failed login switches the automatic one off, so the player isn't met by the same error at each
// start; `ToggleLogin` switches it on again. `OnLogin` is raised after signing out too, but not
// after an error, so listeners have to look at the status themselves.
void GameServiceManager::OnStatusChanged(const std::string& error) {
  if (!error.empty()) {
    Log("Failed login with error : " + error);
    DisableAutoLogin(true);
    UIUtility::DisplayNativeMessage(Localization::Get("error.authFailed"), error);
    return;
  }
  if (Services::games->IsSignedIn()) {
    Log("sync highscore");
    DisableAutoLogin(false);
    SynchHighscores();
    ReportAchievementsCompleted();
  }
  Log("update login status");
  OnLogin.Raise();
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
  // Has to come before `AutoLogin`, which does nothing while the flag is set. Signing out sets the
  // flag, so the next start doesn't sign the player in against his will.
  DisableAutoLogin(wasSignedIn);
  if (wasSignedIn)
    games.SignOut();
  else
    AutoLogin();
}

// Asks first what the service already knows and reports only unlocked sets that are missing there.
// Sets unlocked while signed out are therefore made up for at the next sign-in.
void GameServiceManager::ReportAchievementsCompleted() {
  if (!Services::games->IsSignedIn()) return;
  Services::games->LoadAchievements(
      {this, [](const std::string& error, const List<std::string>& known) {
         if (!error.empty()) return Log("Request to load achievements failed with error. Error: " + error);
         for (const Held<AchievementSetData>& set : Player().unlocks->achievementSets) {
           const std::string& id = NameOf(set->achievementSetName);
           if (!set->isUnlocked || known.Contains(id)) continue;
           Services::games->ReportAchievement(
               id, 100, {[](const std::string& problem) {
                 Log(problem.empty() ? "Request to submit progress finished successfully."
                                     : "Request to submit progress failed with error. Error: " + problem);
               }});
         }
       }});
}

// ---------------------------------------------------------------- a run as one number
// From the highest bit: 1 for this layout, 7 bits difficulty, 17 score, 7 hero.

int64_t GameServiceManager::Encode(int64_t score, int difficulty, int heroType) {
  // Difficulty lies above the score, so a leaderboard sorts by difficulty first, then by score,
  // and the hero only decides between equals. Score 12345, difficulty 3 and hero 5 give 2147483648
  // + 50331648 + 1580160 + 5 = 2199395461.
  const auto check = [](bool isFine, const char* problem) {
    if (!isFine) throw std::out_of_range(problem);
  };
  // A value too big for its bits would run into its neighbour: a score of 131072, shifted by 7, is
  // exactly one step of difficulty. Such input throws `std::out_of_range`.
  check(score >= 0 && score <= 99'999, "Score must be between 0 and 99 999.");
  check(difficulty >= 0 && difficulty <= 99, "Difficulty must be between 0 and 99.");
  check(heroType >= 0 && heroType <= 99, "HeroType must be between 0 and 99.");
  return int64_t(1) << 31 | int64_t(difficulty) << 24 | score << 7 | heroType;
}

void GameServiceManager::Decode(int64_t encoded, int& score, int& difficulty, int& heroType) {
  // 2199395461 shifted by 24 is 131; the mask takes away the layout bit and leaves 3.
  difficulty = int(encoded >> 24 & 127);
  score = int(encoded >> 7 & 0x1FFFF);
  heroType = int(encoded & 127);
  // A number without the layout bit, such as a plain score of 5000, or with a field above its
  // limit gives three zeros.
  const bool isReadable = encoded >> 31 & 1 && difficulty <= 99 && score <= 99'999 && heroType <= 99;
  if (!isReadable) score = difficulty = heroType = 0;
}

// ---------------------------------------------------------------- scores

void GameServiceManager::SubmitScore(int64_t score, Held<HighscoreData> highscoreData,
                                     const std::string& leaderboardId, bool) {
  Start(this, CoSubmitScore(score, std::move(highscoreData), leaderboardId));
}

Co GameServiceManager::CoCheckConnection() {
  // Raised before the call, because the wait below ends as soon as it is false.
  internetUtility->checkingInternetConnection = true;
  internetUtility->CheckInternetConnection();
  co_await Until([this] { return !internetUtility->checkingInternetConnection; });
}

Co GameServiceManager::CoSubmitScore(int64_t score, Held<HighscoreData> highscoreData,
                                     std::string leaderboardId) {
  // Only the leaderboard gets the packed number. A score that has to wait is stored unpacked and
  // is packed again when it is sent.
  const int64_t packed = Encode(score, highscoreData->difficulty, int(highscoreData->heroName));
  co_await CoCheckConnection();
  if (!internetUtility->hasInternetConnection || !Services::games->IsSignedIn()) {
    SaveSyncData(score, highscoreData, leaderboardId);
    co_return;
  }
  // The lambda holds its own copies, since the answer may come after this coroutine has ended.
  Services::games->ReportScore(leaderboardId, packed, {this, [=, this](const std::string& error) {
                                                         if (error.empty()) return Log("Score reported.");
                                                         SaveSyncData(score, highscoreData, leaderboardId);
                                                       }});
}

namespace {

bool ReadScore(const std::string& text, int64_t& score) {
  const char* const end = text.data() + text.size();
  const auto [at, error] = std::from_chars(text.data(), end, score);
  // The whole text must be a number: an empty one fails, and so does "12x", although its beginning
  // can be read.
  return error == std::errc() && at == end;
}

// A reference into the records: changes reach the disk only with the next `Save`.
List<Held<HighscoreSynchData>>& WaitingScores() { return Records().highscoreSynchData; }

// What a waiting score would be worth on its leaderboard; -1 when it can never go there.
int64_t Worth(const HighscoreSynchData& waiting) {
  // The packed number makes difficulty count before score here as well. A valid run is at least 2
  // to the power of 31, so it beats any that gives -1.
  int64_t score = 0;
  const Held<HighscoreData> run = FromJson<HighscoreData>(waiting.highscoreData);
  if (!run || !ReadScore(waiting.score, score)) return -1;
  try {
    return GameServiceManager::Encode(score, run->difficulty, int(run->heroName));
  } catch (const std::out_of_range&) {
    return -1;
  }
}

}  // namespace

// One for each leaderboard: the better one waits.
void GameServiceManager::SaveSyncData(int64_t score, const Held<HighscoreData>& highscoreData,
                                      const std::string& leaderBoardType) {
  const Held<HighscoreSynchData> latest = New<HighscoreSynchData>();
  latest->leaderBoardType = leaderBoardType;
  latest->score = std::to_string(score);
  latest->highscoreData = ToJson(highscoreData);
  const auto isSame = [&](const Held<HighscoreSynchData>& waiting) {
    return waiting->leaderBoardType == leaderBoardType;
  };
  const Held<HighscoreSynchData> waiting = WaitingScores().Find(isSame);
  // On a tie the old entry stays. That is also what happens when a waiting score is submitted
  // again and fails again: the list doesn't change and nothing is written.
  if (waiting && Worth(*waiting) >= Worth(*latest)) return;
  WaitingScores().RemoveAll(isSame);
  WaitingScores().Add(latest);
  Player().Save();
}

// They go on waiting even so: the next sign-in tells them again.
void GameServiceManager::SynchHighscores() {
  // A list of its own, because the loop may remove entries from the one in the records.
  List<Held<HighscoreSynchData>> all = WaitingScores();
  all.Reverse();
  for (const Held<HighscoreSynchData>& waiting : all) {
    int64_t score = 0;
    const Held<HighscoreData> run = FromJson<HighscoreData>(waiting->highscoreData);
    if (run && ReadScore(waiting->score, score)) {
      SubmitScore(score, run, waiting->leaderBoardType, true);
      continue;
    }
    Log("[SynchHighscores] Removing invalid entry. score='" + waiting->score + "' json='" +
        waiting->highscoreData + "'");
    // An entry whose run or score can't be read could never be submitted.
    WaitingScores().Remove(waiting);
  }
}

// ---------------------------------------------------------------- leaderboards

void GameServiceManager::GetTopScoresForLeaderboard(const std::string& leaderboardId,
                                                    Reply<List<GameServices::Score>> callback) {
  constexpr int shown = 30;
  Services::games->LoadTopScores(
      leaderboardId, shown, {[callback](const std::string& error, const List<GameServices::Score>& scores) {
        Log(error.empty() ? "Scores loaded : " + std::to_string(scores.Count()) : error);
        // The caller hears an empty list after an error, so it can't tell that from a leaderboard
        // without scores.
        callback(error.empty() ? scores : List<GameServices::Score>());
      }});
}

void GameServiceManager::GetPlayerScoreForLeaderboard(const std::string& leaderboardID,
                                                      Reply<std::optional<GameServices::Score>> callback) {
  Services::games->LoadPlayerScore(leaderboardID,
                                   {[callback](bool isThere, const GameServices::Score& score) {
                                     if (!isThere) Log("No local player score available!");
                                     // No score is an empty optional, not a score of 0.
                                     callback(isThere ? std::optional(score) : std::nullopt);
                                   }});
}

// `callback` is called on each of these paths, with null when there is no internet, the request
// fails or its body can't be read. The parameters are taken by value because they must outlive the
// waits.
Co GameServiceManager::CoDownloadPlayerUpgradeData(std::string playerID, std::string leaderboardType,
                                                   std::function<void(Held<HighscoreData>)> callback) {
  co_await CoCheckConnection();
  Held<HighscoreData> record;
  if (!internetUtility->hasInternetConnection) {
    Log("no internet");
  } else {
    const Held<WebRequest> request =
        GameServer::Post("/Brindlemoor/Highscore/GetHighscoreDataForPlayer.php",
                         {{"action", "get"}, {"playerid", playerID}, {"leaderboardType", leaderboardType}});
    co_await request;
    if (request->result == WebRequest::Result::Success) record = FromJson<HighscoreData>(request->body);
    if (!record) Log("Could not load highscore data: " + GameServer::Describe(*request));
  }
  callback(record);
}

Co GameServiceManager::CoUpdatePlayerUpgradeData(int64_t score, std::string leaderboardID,
                                                 Held<HighscoreData> highscoreData) {
  // Unlike a score, this upload isn't kept for later: without internet or after a failed request
  // it is only logged.
  co_await CoCheckConnection();
  if (!internetUtility->hasInternetConnection) {
    Log("no internet");
    co_return;
  }
  const Held<WebRequest> request = GameServer::Post("/Brindlemoor/Highscore/UpdateHighscoreDataForPlayer.php",
                                                    {{"action", "update"},
                                                     {"playerid", Services::games->PlayerId()},
                                                     {"leaderboardType", leaderboardID},
                                                     {"highscoreData", ToJson(highscoreData)},
                                                     {"totalScore", std::to_string(score)}});
  co_await request;
  Log(request->result == WebRequest::Result::Success ? "Highscore Updloaded" : request->error);
}
