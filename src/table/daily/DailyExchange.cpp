/*
 * Posts the daily game's requests to the server and hands each answer to a callback, as a bool or
 * as a ranking. Registering, completing and removing go through CoTell, which looks for RESULT_OK
 * in the answer. Rankings go through ReadRanking, which mends the text before it is parsed. The
 * questions about a week or about the player are built on the request for one day.
 */
#include <charconv>
#include <cstdio>

#include "online/GameServer.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Utf8.h"
#include "playerdata/DailyGameData.h"
#include "playerdata/Player.h"
#include "playerdata/WeeklyRewardData.h"
#include "table/daily/DailyGameManager.h"

// What the daily game asks of our server and tells it.

DESCRIBE(DailyHighscore)
DESCRIBE(DailyHighscoreData)

namespace {

std::string NameForOthers() {
  return Records().userName.empty() ? "Player_" + Records().userID : Records().userName;
}

// 9 January 2026 is "2026-1-09" there.
std::string ServerDate(const DateTime& date) {
  char text[32];
  std::snprintf(text, sizeof text, "%04d-%d-%02d", date.Year(), date.Month(), date.Day());
  return text;
}

// Whatever the status: the text alone says whether the server has done it.
Co CoTell(std::string script, WebRequest::Fields form, std::string problem,
          std::function<void(bool)> callback) {
  const Held<WebRequest> request = GameServer::Post("/Brindlemoor/Daily/" + script, std::move(form));
  co_await request;
  const bool isDone = request->result != WebRequest::Result::ConnectionError &&
                      request->body.find("RESULT_OK") != std::string::npos;
  if (!isDone) Log(problem + GameServer::Describe(*request));
  callback(isDone);
}

}  // namespace

// ---------------------------------------------------------------- the player's game

Co DailyGameManager::CoRegisterDailyGame(DateTime dayToPlay, std::function<void(bool)> callback) {
  // Without a schedule there is no mode to send, but the callback still comes, so the caller isn't
  // left without an answer.
  const Held<DailyGameData> game = GameOf(dayToPlay);
  if (!game) {
    Log("there is no daily game to register for");
    callback(false);
    co_return;
  }
  co_await CoTell("RegisterDailyGame.php",
                  {{"date", ServerDate(dayToPlay)},
                   {"userid", Records().userID},
                   {"username", NameForOthers()},
                   {"mode", NameOf(game->Mode)},
                   {"heroEquipmentData", ToJson(HeroEquipmentData())},
                   {"action", "register"}},
                  "Error while receiving: ", callback);
}

// Only an answer with RESULT_OK calls back with true, and CoEndDailyGame removes the kept result
// on nothing less.
Co DailyGameManager::CoCompleteDailyGame(DateTime dateToPlay, bool isWin, int64_t score,
                                         Held<HeroEquipmentData> heroEquipmentData,
                                         std::function<void(bool)> callback) {
  co_await CoTell("CompleteDailyGame.php",
                  {{"date", ServerDate(dateToPlay)},
                   {"userid", Records().userID},
                   {"isWin", isWin ? "True" : "False"},
                   {"score", std::to_string(score)},
                   {"heroEquipmentData", ToJson(heroEquipmentData)},
                   {"action", "complete"}},
                  "Could not complete daily game: ", callback);
}

// False doesn't tell a failed request from a refused one, so CoClear looks into the ranking
// afterwards.
Co DailyGameManager::CoRemoveScoreForDate(DateTime dateToPlay, std::function<void(bool)> callback) {
  co_await CoTell("RemoveDailyGame.php",
                  {{"date", ServerDate(dateToPlay)}, {"userid", Records().userID}, {"action", "remove"}},
                  "Error while receiving: ", callback);
}

// ---------------------------------------------------------------- the rankings

namespace {

constexpr size_t escapeLength = 6;  // "\ud83c" and "\udf7a" are two halves of one letter

int HalfOfLetter(std::string_view json) {  // 1 or 2; 0 when the text doesn't begin with one
  unsigned code = 0;
  if (json.size() >= escapeLength && json.starts_with("\\u"))
    std::from_chars(json.data() + 2, json.data() + escapeLength, code, 16);
  // The upper six of the sixteen bits tell the halves apart: d83c gives 36 in hex, a first half,
  // and df7a gives 37, a second one. Digits that can't be read leave the code too small for
  // either.
  return code >> 10 == 0xd800 >> 10 ? 1 : code >> 10 == 0xdc00 >> 10 ? 2 : 0;
}

// Anybody can send a name with half a letter in it, and the parser refuses the whole answer for that.
std::string MendLetters(std::string_view json) {
  std::string mended;
  // Cuts up to that many bytes off the front; at the end of the text it takes what is left.
  const auto take = [&json](size_t count) {
    const std::string_view taken = json.substr(0, count);
    json.remove_prefix(taken.size());
    return taken;
  };
  while (!json.empty()) {
    const int half = HalfOfLetter(json);
    // A first half is six bytes long, so the substr can't start past the end. Only a first half
    // directly followed by a second one is kept.
    if (half == 1 && HalfOfLetter(json.substr(escapeLength)) == 2) {
      mended += take(2 * escapeLength);
    } else if (half) {
      // Drops just the lone half and looks again right behind it: of two first halves and a second
      // one, the first becomes the replacement letter and the other two stay a pair.
      take(escapeLength);
      mended += "\\ufffd";
    } else if (json[0] == '\\') {
      mended += take(2);  // after a backslash that stands for itself no letter begins
    } else {
      AddLetter(mended, TakeLetter(json));
    }
  }
  return mended;
}

// Null means that the ranking could not be had, an empty ranking that the server knows of no rows.
// An error status with a body is still parsed, and an empty body counts as an empty ranking only
// on success.
Held<DailyHighscoreData> ReadRanking(const WebRequest& request) {
  using enum WebRequest::Result;
  if (request.result == ConnectionError || (request.result != Success && request.body.empty())) {
    Log("Error while receiving: " + request.error);
    return nullptr;
  }
  Log("Data: " + GameServer::Describe(request));
  if (request.body.empty()) return New<DailyHighscoreData>();
  const Held<DailyHighscoreData> ranking = FromJson<DailyHighscoreData>(MendLetters(request.body));
  if (!ranking) {
    Log("Could not parse Daily Highscore Data.");
    return nullptr;
  }
  // The callers read rows without a check, so null rows must go here.
  ranking->dailyHighscoreData.RemoveAll([](const Held<DailyHighscore>& player) { return !player; });
  if (ranking->dailyHighscoreData.IsEmpty()) Log("No data recorded.");
  return ranking;
}

}  // namespace

bool IsPlayer(const Held<DailyHighscore>& row) {
  return row->userid == Records().userID && !row->userid.empty();
}

Co DailyGameManager::CoGetDailyHighscoreDataWithDate(DateTime date,
                                                     std::function<void(Held<DailyHighscoreData>)> callback) {
  const Held<WebRequest> request = GameServer::Post("/Brindlemoor/Daily/GetDailyLeaderboard.php",
                                                    {{"date", ServerDate(date)}, {"action", "get"}});
  co_await request;
  callback(ReadRanking(*request));
}

Co DailyGameManager::CoGetScoresForWeek(List<DateTime> daysOfWeek,
                                        std::function<void(List<Held<DailyHighscoreData>>)> ReturnData) {
  // Each day is asked in a routine of its own. The shared list stays alive for a late answer, even
  // when this coroutine has ended before it.
  const auto rankings = std::make_shared<List<Held<DailyHighscoreData>>>();
  co_await CoWaitForAll(daysOfWeek.Select([&](const DateTime& day) {
    return Start(this, CoGetDailyHighscoreDataWithDate(day, [rankings](Held<DailyHighscoreData> ranking) {
                   if (ranking) rankings->Add(ranking);
                 }));
  }));
  ReturnData(*rankings);
}

Co DailyGameManager::CoCheckIfPlayerHasPlayedDailyGame(DateTime dateToCheck,
                                                       std::function<void(bool)> callback) {
  Held<DailyHighscoreData> ranking;
  co_await CoGetDailyHighscoreDataWithDate(
      dateToCheck, [&ranking](Held<DailyHighscoreData> answer) { ranking = std::move(answer); });
  // A lost game, an unfinished one and a ranking that could not be had all give false, so a caller
  // can't take false as proof that the day is unplayed.
  const Held<DailyHighscore> own = ranking ? ranking->dailyHighscoreData.Find(IsPlayer) : nullptr;
  callback(own && own->hasCompletedGame && own->isWin);
}

// Asks the days one after another. A row of the player's is enough here, whether won or not, and a
// day whose ranking is absent counts as not played.
Co DailyGameManager::CoCheckIfPlayerHasPlayedDailyGameThisWeek(std::function<void(bool)> callback) {
  bool hasPlayed = false;
  for (const DateTime& day : GetPastDatesOfWeek(currentDate, WeeklyRewardData::firstWeekday))
    co_await CoGetDailyHighscoreDataWithDate(day, [&hasPlayed](Held<DailyHighscoreData> ranking) {
      hasPlayed |= ranking && ranking->dailyHighscoreData.Any(IsPlayer);
    });
  callback(hasPlayed);
}

List<DateTime> DailyGameManager::GetPastDatesOfWeek(DateTime currentDate, int startOfWeek) {
  List<DateTime> days;
  // Adding 7 keeps the remainder from going below zero. With a week from Monday (1), a Wednesday
  // (3) gives 2, so Monday to Wednesday; a Sunday (0) gives 6, so all seven days; a Monday gives
  // itself alone.
  for (int back = (currentDate.DayOfWeek() - startOfWeek + 7) % 7; back >= 0; --back)
    days.Add(currentDate.AddDays(-back));
  return days;
}
