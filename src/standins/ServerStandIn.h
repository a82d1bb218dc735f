#pragma once
#include <map>
#include <string>

#include "online/OnlineSettings.h"
#include "platform/base/DateTime.h"
#include "platform/device/Web.h"
#include "table/daily/DailyHighscoreData.h"

// Our web server and the public one, played inside the game: for tests, samples and `./play --standins`. As
// long as one exists all web requests come to it. It has a state of its own, and answers badly when it is
// told to:
//
//   ServerStandIn server;
//   server.players = 50;  // others who have played each day's game
//   server.SetTrouble(Trouble::Late, "GetDailyLeaderboard");
class ServerStandIn {
 public:
  ServerStandIn();
  ~ServerStandIn();
  ServerStandIn(const ServerStandIn&) = delete;
  ServerStandIn& operator=(const ServerStandIn&) = delete;
  static ServerStandIn& ForSample();  // a new one, that stays until the next or the program's end

  // What becomes of an answer. Late ones take 5 s; a silent server lets everybody wait until the time is up.
  enum class Trouble { None, Late, Empty, ErrorStatus, ErrorPage, Rubbish, Refusal, Silent, NoConnection };
  void SetTrouble(Trouble trouble, const std::string& script = "");  // a part of its address; "": of all
  void SetNetwork(bool isThere);                                     // false: the phone itself has none

  std::string version = "145";
  int64_t secondsAhead = 0;  // of the device's clock
  int players = 0;
  std::string games;                         // the list of our other games, as JSON
  std::string promotion, promotionTag;       // what is shown of them, and the mark of this version
  std::map<std::string, std::string> files;  // pictures and the like, by their whole address
  void FillShelf();                          // three games with their icons, and a picture of one to show

  // ---- what it knows
  struct Day : Record {
    FIELDS(Day)
    FIELD(DateTime, date);
    FIELD(bool, hasCome) = false;  // the others have played
    FIELD(List<Held<DailyHighscore>>, rows);
  };
  struct State : Record {
    FIELDS(State)
    FIELD(int, lastId) = 0;
    FIELD(List<Held<Day>>, days);
  };
  Held<State> state = New<State>();
  List<Held<DailyHighscore>>& Ranking(const DateTime& day);  // winners first, by score
  std::map<std::string, std::string> saves, highscores;      // by their ids
  List<std::string> reports;
  List<WebRequest::Question> asked;  // since the beginning
  int CountAsked(const std::string& script) const;

 private:
  WebRequest::Answer Reply(const WebRequest::Question& question);
  std::map<std::string, Trouble> troubles;
  Held<OnlineSettings> settingsBefore;
};
