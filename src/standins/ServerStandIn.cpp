/*
 * Answers the game's web requests from memory. The constructor puts test addresses into
 * OnlineSettings and hooks Reply into WebRequest; the destructor undoes both. Reply notes the
 * question and picks the trouble that applies; if that lets it through, Ask tries the table of
 * scripts, then the promotion, then the files. The scripts read and change the server's own
 * fields, among them the daily rows in `state`, which Ranking creates, fills and sorts whenever
 * they are asked for.
 */
#include "standins/ServerStandIn.h"

#include <algorithm>
#include <cstdio>
#include <optional>

#include "gamedata/ListExtensions.h"
#include "platform/base/Json.h"
#include "playerdata/DailyGameData.h"
#include "playerdata/GameDataManager.h"
#include "standins/BakedPicture.h"
#include "standins/OtherPlayers.h"
#include "table/daily/DailyGameManager.h"

DESCRIBE(ServerStandIn::Day)
DESCRIBE(ServerStandIn::State)

namespace {

constexpr const char *gameServer = "https://game.test", *publicServer = "https://public.test",
                     *promotionServer = "https://promotion.test/shown.json";

// A field that is missing reads as "", the same as one sent empty.
std::string Field(const WebRequest::Fields& fields, const std::string& name) {
  return fields.Find([&](const auto& field) { return field.first == name; }).second;
}

// Ranks by result first: 0 for unfinished, 1 for finished, 2 for won, and by score only within the
// same result. A win with 20 points beats a loss with 150. Equal rows are not better than each
// other, which sorting relies on.
bool IsBetter(const Held<DailyHighscore>& a, const Held<DailyHighscore>& b) {
  const auto worth = [](const DailyHighscore& row) {
    return std::pair(int(row.isWin) + int(row.hasCompletedGame), row.score);
  };
  return worth(*a) > worth(*b);
}

// "Sun, 06 Nov 1994 08:49:37 GMT"
std::string HttpText(const DateTime& utc) {
  static const char days[] = "SunMonTueWedThuFriSat", months[] = "JanFebMarAprMayJunJulAugSepOctNovDec";
  char text[64];
  // The names lie three letters apart, so Tuesday, day 2, starts at 6, and %.3s stops after its
  // three letters. Months count from 1, hence the minus. Built by hand, the names stay English in
  // any locale, as HTTP dates require.
  std::snprintf(text, sizeof text, "%.3s, %02d %.3s %04d %02d:%02d:%02d GMT", days + 3 * utc.DayOfWeek(),
                utc.Day(), months + 3 * (utc.Month() - 1), utc.Year(), utc.Hour(), utc.Minute(),
                utc.Second());
  return text;
}

}  // namespace

ServerStandIn::ServerStandIn() : settingsBefore(OnlineSettings::Get()) {
  // A new object, so that the settings kept in settingsBefore stay as they were and can be put
  // back.
  const Held<OnlineSettings> own = New<OnlineSettings>();
  own->gameServer = gameServer;
  own->publicServer = publicServer;
  own->promotion = promotionServer;
  own->newsletter = "https://game.test/newsletter";
  own->chat = "https://game.test/chat";
  OnlineSettings::Get() = own;
  SetNetwork(true);
}

ServerStandIn::~ServerStandIn() {
  // The hook holds a bare pointer to this server, so it must go before the server does.
  WebRequest::SetTestServer(nullptr);
  OnlineSettings::Get() = settingsBefore;
}

ServerStandIn& ServerStandIn::ForSample() {
  OnlineSettings::Get();  // first, so that they outlive it
  static std::optional<ServerStandIn> server;
  // The earlier server goes first and puts the settings back, so the new one saves the game's own
  // settings and not those of its forerunner. References from an earlier call are no longer valid
  // after this.
  server.reset();
  return server.emplace();
}

void ServerStandIn::SetNetwork(bool isThere) {
  WebRequest::SetTestServer([this](const WebRequest::Question& question) { return Reply(question); },
                            isThere);
  SetTrouble(isThere ? Trouble::None : Trouble::NoConnection);
}

void ServerStandIn::SetTrouble(Trouble trouble, const std::string& script) {
  // An empty script stands for all of them and wipes what was set for single ones. Set the general
  // trouble first and the exceptions after it.
  if (script.empty()) troubles.clear();
  troubles[script] = trouble;
}

// Counts by part of the address, so a short name may match several scripts, and "" counts every
// question.
int ServerStandIn::CountAsked(const std::string& script) const {
  return asked.CountOf(
      [&](const WebRequest::Question& one) { return one.address.find(script) != std::string::npos; });
}

void ServerStandIn::FillShelf() {
  const std::string pictures = "https://pictures.test/";
  const struct {
    const char *name, *text, *icon;
  } all[] = {
      {"Barrel Roll", "Steer a barrel of beer down the stairs. Don't spill.", "Dealer/Beer"},
      {"Mogor's Ledger", "He owes everybody. You collect.", "Menu/chestIcon"},
      {"The Long Night Shift", "A tavern to keep, forty guests to calm, and one cat who knows too much.",
       "Menu/collectionIcon"}};
  // `games` first gathers the bare entries and is wrapped in its outer object after the loop.
  // Without clearing, a second call would add to the wrapped text.
  games.clear();
  for (const auto& [name, text, icon] : all) {
    const std::string picture = pictures + icon + ".png";
    // The key must be the very address that the entry gives as gameIconURL, since Ask looks files
    // up by their full address.
    files[picture] = BakedPicture(icon);
    games += (games.empty() ? "" : ",") + ("{\"gameName\":" + JsonText(name)) +
             ",\"gameDesc\":" + JsonText(text) + ",\"gameIconURL\":" + JsonText(picture) +
             ",\"storeURLAndroid\":\"market://details\"}";
  }
  games = "{\"crossPromoGameData\":[" + games + "]}";
  files[pictures + "shown.png"] = BakedPicture("Taverns/Outside");
  promotion =
      R"({"enabled":true,"version":1,"targets":{"android":{"imageUrl":"https://pictures.test/shown.png",
    "clickUrl":""}}})";
  // The quotes belong to the tag, as in an HTTP ETag. Ask compares it whole with If-None-Match.
  promotionTag = "\"1\"";
}

// ---------------------------------------------------------------- what its scripts do

namespace {

using Answer = WebRequest::Answer;
using Form = WebRequest::Fields;
using Server = ServerStandIn;

Answer Say(const std::string& text) { return {.body = text}; }
Answer Done(bool isDone) { return Say(isDone ? "RESULT_OK" : "RESULT_FAIL"); }
// An unknown id is answered with RESULT_FAIL as ordinary text, not with an error status.
Answer Find(const std::map<std::string, std::string>& kept, const std::string& id) {
  const auto found = kept.find(id);
  return found == kept.end() ? Done(false) : Say(found->second);
}

// Counts up before use: with lastId at 4 the answer is " 1005\n". The space and the line break are
// part of it, so whoever reads it has to trim.
Answer GiveId(Server& server, const Form&) {
  return Say(" " + std::to_string(1000 + ++server.state->lastId) + "\n");
}

// 9 January 2026 is "2026-1-09", and nothing else is.
DateTime DayOf(const Form& form) {
  int year = 1, month = 1, day = 1;
  char text[16];
  std::sscanf(Field(form, "date").c_str(), "%4d-%2d-%2d", &year, &month, &day);
  // Writes the numbers back in the one accepted form and compares: "2026-01-09" becomes
  // "2026-1-09", differs, and gives a default DateTime. Dates refused this way all share that one
  // day in Ranking.
  std::snprintf(text, sizeof text, "%d-%d-%02d", year % 10000, month % 100, day % 100);
  return text == Field(form, "date") ? DateTime::Of(year, month, day) : DateTime();
}

// A player has one row for each day. Whoever has won stays a winner, with his best score.
Held<DailyHighscore> RowOf(Server& server, const Form& form) {
  // Null if the player has no row. Asking also creates the day, through Ranking.
  return server.Ranking(DayOf(form)).Find([&](const Held<DailyHighscore>& row) {
    return row->userid == Field(form, "userid");
  });
}

Answer Register(Server& server, const Form& form) {
  Held<DailyHighscore> row = RowOf(server, form);
  // The new row is assigned within the call, so the lines below fill the same object that the
  // ranking holds. Whoever registers again keeps his row and result and only has the name renewed.
  if (!row) server.Ranking(DayOf(form)).Add(row = New<DailyHighscore>());
  row->userid = Field(form, "userid");
  row->username = Field(form, "username");
  return Done(!row->userid.empty());
}

Answer Complete(Server& server, const Form& form) {
  // `now` only carries the reported result into IsBetter and is never added to the ranking.
  const Held<DailyHighscore> row = RowOf(server, form), now = New<DailyHighscore>();
  if (!row) return Done(false);
  now->hasCompletedGame = true;
  now->isWin = Field(form, "isWin") == "True";
  // The leading 0 makes an empty or missing score 0 instead of an exception; "35" becomes "035",
  // which is still read as decimal 35.
  now->score = std::stoll("0" + Field(form, "score"));
  // The result is replaced as a whole or not at all. After a win with 90, neither a loss with 200
  // nor a win with 80 changes the row, though both are answered with RESULT_OK.
  if (IsBetter(now, row)) {
    row->hasCompletedGame = true;
    row->isWin = now->isWin;
    row->score = now->score;
    row->heroEquipmentData = FromJson<HeroEquipmentData>(Field(form, "heroEquipmentData"));
  }
  return Done(true);
}

Answer Remove(Server& server, const Form& form) {
  const Held<DailyHighscore> row = RowOf(server, form);
  return Done(row && server.Ranking(DayOf(form)).Remove(row));
}

Answer GiveRanking(Server& server, const Form& form) {
  DailyHighscoreData ranking;
  ranking.dailyHighscoreData = server.Ranking(DayOf(form));
  // A day without rows is answered with empty text, not with JSON around an empty list.
  return ranking.dailyHighscoreData.IsEmpty() ? Say("") : Say(ToJson(ranking));
}

// Reading and updating share this key. The space keeps the parts apart: player 1 with type 12 is
// not player 11 with type 2.
std::string HighscoreId(const Form& form) {
  return Field(form, "playerid") + " " + Field(form, "leaderboardType");
}

// Both of the public server's answers; a HEAD has no text.
Answer GiveDate(Server& server, const Form&) {
  // Shifted by the same secondsAhead as in Ranking, so the time told here agrees with the days
  // that have come there.
  return {.body = "hello",
          .headers = {{"Date", HttpText(DateTime::UtcNow().AddSeconds(server.secondsAhead))}}};
}

// Ask matches a row by its method and its whole address, server and path together.
const struct {
  const char *method, *server, *path;
  Answer (*answer)(Server& server, const Form& form);
} scripts[] = {
    {"GET", gameServer, "/id/getID.php", GiveId},
    {"GET", gameServer, "/Brindlemoor/VersionChecker.php",
     [](Server& server, const Form&) { return Say("{\"version\":" + JsonText(server.version) + "}"); }},
    {"POST", gameServer, "/Brindlemoor/Daily/RegisterDailyGame.php", Register},
    {"POST", gameServer, "/Brindlemoor/Daily/CompleteDailyGame.php", Complete},
    {"POST", gameServer, "/Brindlemoor/Daily/RemoveDailyGame.php", Remove},
    {"POST", gameServer, "/Brindlemoor/Daily/GetDailyLeaderboard.php", GiveRanking},
    {"POST", gameServer, "/Brindlemoor/Highscore/GetHighscoreDataForPlayer.php",
     [](Server& server, const Form& form) { return Find(server.highscores, HighscoreId(form)); }},
    {"POST", gameServer, "/Brindlemoor/Highscore/UpdateHighscoreDataForPlayer.php",
     [](Server& server, const Form& form) {
       server.highscores[HighscoreId(form)] = Field(form, "highscoreData");
       return Done(true);
     }},
    {"GET", gameServer, "/CrossPromo/CrossPromoGameDataJson.txt",
     [](Server& server, const Form&) { return Say(server.games); }},
    {"POST", gameServer, "/BugReporter.php",
     [](Server& server, const Form& form) {
       server.reports.Add(Field(form, "log"));
       return Done(true);
     }},
    {"POST", gameServer, "/Brindlemoor/uploadSaveGame.php",
     [](Server& server, const Form& form) {
       // Numbered by how many are kept: save1, save2 and so on. A script that removed saves would
       // break this, as a number could then come up twice.
       const std::string id = "save" + std::to_string(server.saves.size() + 1);
       server.saves[id] = Field(form, "json");
       return Say(id);
     }},
    {"POST", gameServer, "/Brindlemoor/downloadSaveGame.php",
     [](Server& server, const Form& form) { return Find(server.saves, Field(form, "id")); }},
    {"GET", publicServer, "/", GiveDate},
    {"HEAD", publicServer, "/generate_204", GiveDate}};

Answer Ask(Server& server, const WebRequest::Question& question) {
  // An address with anything added at its end, such as a query, matches no script and goes on to
  // the files, where an unknown address ends as 404.
  for (const auto& [method, its, path, answer] : scripts)
    if (question.method == method && question.address == std::string(its) + path)
      return answer(server, question.form);
  if (question.address == promotionServer && !server.promotion.empty()) {
    // Whoever sends back the tag he was given gets 304 and no text. With an empty tag the
    // promotion is sent in full each time.
    if (!server.promotionTag.empty() && Field(question.headers, "If-None-Match") == server.promotionTag)
      return {.status = 304};
    return {.body = server.promotion, .headers = {{"ETag", server.promotionTag}}};
  }
  const auto file = server.files.find(question.address);
  if (file == server.files.end()) return {.status = 404};
  return Say(file->second);
}

}  // namespace

// ---------------------------------------------------------------- what becomes of an answer

WebRequest::Answer ServerStandIn::Reply(const WebRequest::Question& question) {
  // Noted before any trouble applies, so CountAsked also counts questions that fail.
  asked.Add(question);
  Trouble trouble = Trouble::None;
  for (const auto& [script, its] : troubles)  // "" comes first: what is said of one script counts more
    if (question.address.find(script) != std::string::npos) trouble = its;
  constexpr float late = 5, never = 1e6f;
  const std::string page = "<html><body><h1>Sorry</h1>It's not you, it's us.</body></html>";
  const Answer noConnection{.status = 0};
  switch (trouble) {
    case Trouble::None:
      return Ask(*this, question);
    case Trouble::Late: {
      // The script runs at once and only its answer is late, so what it stores is there before the
      // game hears of it.
      Answer answer = Ask(*this, question);
      answer.seconds = late;
      return answer;
    }
    // From here on no script runs: a game registered during such a trouble leaves no row.
    case Trouble::Empty:
      return Say("");
    case Trouble::ErrorStatus:
      return {.status = 500};
    case Trouble::ErrorPage:
      return {.status = 404, .body = page};
    case Trouble::Rubbish:
      return {.body = page, .headers = {{"Date", "yesterday"}}};
    case Trouble::Refusal:
      return Done(false);
    case Trouble::Silent:
      return {.seconds = never};
    case Trouble::NoConnection:
      break;
  }
  return noConnection;
}

// ---------------------------------------------------------------- the rankings

namespace {

Held<HeroEquipmentData> Equip(const DateTime& day, SeededRandom& random) {
  const Held<HeroEquipmentData> equipment = New<HeroEquipmentData>();
  // Without game data there is nothing to choose from. The equipment stays empty and takes no
  // draws, so the rows that follow differ from those made with data.
  if (!GameDataManager::Instance) return equipment;
  const Held<DailyGameData> game =
      DailyGameManager::Instance ? DailyGameManager::Instance->GameOf(day) : nullptr;
  // Froggo stands in when there is no daily manager or it has no game for that day.
  equipment->HeroName = game ? game->HeroName : HeroData::HeroName::Froggo;
  if (const Held<HeroData> hero = GameDataManager::Instance->GetHeroDataFromHeroName(equipment->HeroName)) {
    equipment->cardNames.Add(hero->heroCardName);
    equipment->itemNames.Add(hero->heroItemName);
  }
  const auto spells = GameDataManager::Instance->GetAllNonClassCardAbilities(true);
  const auto items = GameDataManager::Instance->GetAllNonClassItems();
  // With the hero's own card and item this makes up to five of each. The generator is shared with
  // OtherPlayers, so another number of draws here changes the later rows too.
  for (int i = 0; i < 4; ++i) {
    equipment->cardNames.Add(ListExtensions::GetRandomWithSeed(spells, random)->cardName);
    equipment->itemNames.Add(ListExtensions::GetRandomWithSeed(items, random)->inventoryItemName);
  }
  return equipment;
}

// The same whenever somebody looks: most have ended their game, and two of three of those have won it.
List<Held<DailyHighscore>> OtherPlayers(const DateTime& day, int count) {
  // The seed is the number of days since 1970, so 2 January 1970 gives 1. A smaller count gives
  // the first rows of a larger one.
  SeededRandom random(int(day.ToUnix() / 86400));
  List<Held<DailyHighscore>> rows;
  for (int i = 0; i < count; ++i) {
    const Held<DailyHighscore> row = New<DailyHighscore>();
    row->userid = "player" + std::to_string(i);
    row->username = NameOfOther(i);
    // Nine in ten finish. Those who don't take no draws for win and score, so a change to one of
    // these lines shifts what comes after it.
    row->hasCompletedGame = random.Next(10) > 0;
    row->isWin = row->hasCompletedGame && random.Next(3) > 0;
    row->score = row->hasCompletedGame ? random.Next(20, 160) : 0;
    row->heroEquipmentData = Equip(day, random);
    rows.Add(row);
  }
  return rows;
}

}  // namespace

List<Held<DailyHighscore>>& ServerStandIn::Ranking(const DateTime& date) {
  // Compared without the time of day, so any moment of a day finds the same entry.
  Held<Day> day = state->days.Find([&](const Held<Day>& one) { return one->date == date.Date(); });
  if (!day) {
    state->days.Add(day = New<Day>());
    day->date = date.Date();
  }
  // Clocks at UTC+14 are the first to reach a new day. With secondsAhead at 0, tomorrow's others
  // therefore appear from 10:00 UTC today.
  constexpr int64_t furthestEast = 14 * 3600;
  if (!day->hasCome && day->date <= DateTime::UtcNow().AddSeconds(secondsAhead + furthestEast)) {
    // Lets the others in only once. A day asked for too early stays without them and gets them at
    // the first call after it has come, next to rows already registered.
    day->hasCome = true;
    day->rows.AddAll(OtherPlayers(day->date, players));
  }
  // Sorted at each call, since the scripts change rows in place and add new ones at the end. The
  // reference leads into `state`, so callers change the kept list itself.
  day->rows.Sort(IsBetter);
  return day->rows;
}
