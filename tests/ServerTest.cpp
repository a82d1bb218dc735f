/*
 * Runs the game's online code against a test server and checks both the results and the time they
 * take on the game clock. The fixture starts a coroutine, skips through the loop until a flag or a
 * callback reports the end, and hands back the answer. Tests pick a Trouble for the server to act
 * out, or replace the server with a lambda where the exact body, status or delay matters. The
 * daily game tests share the fixture's user, whose id 7 decides which rows count as the player's
 * own.
 */
#include <gtest/gtest.h>

#include "online/InternetUtility.h"
#include "online/VersionChecker.h"
#include "platform/device/Loop.h"
#include "playerdata/DailyGameData.h"
#include "standins/ServerStandIn.h"
#include "support/PlayerFixture.h"
#include "table/daily/DailyGameManager.h"

// What the game asks our server and the public one, and what it makes of their answers, good and bad.
namespace {

using Trouble = ServerStandIn::Trouble;

// PlayerFixture is a base, so the player exists before the members bind to it.
// DailyGameManager::Instance must be set by then as well, since it is dereferenced here. Members
// are initialised in the order written, which puts the server before the component that asks it.
struct ServerTest : testing::Test, PlayerFixture {
  ServerStandIn server;
  GeneralSaveData& save = *player.generalSaveData;
  Ref<InternetUtility> internet = SceneObject::New("internet")->Add<InternetUtility>();
  DailyGameManager& daily = *DailyGameManager::Instance;
  const DateTime friday = DateTime::Of(2026, 1, 9, 20);

  ServerTest() {
    DateTime::SetTestTime(friday.AddSeconds(-3600), 1);
    save.userID = "7";
    save.userName = "Ann";
    for (int day = 0; day < 365; ++day) daily.dailyGameData.Add(New<DailyGameData>());
  }

  template <class Condition>
  float SecondsUntil(const Condition& condition) {  // at most 60
    // The condition is tested before the first skip, so one that already holds gives 0. One that
    // stays false ends the loop after 60 seconds, and the caller sees a wrong time or flag instead
    // of a test that hangs.
    const double start = Clock::Seconds();
    while (!condition() && Clock::Seconds() < start + 60) Loop::Skip();
    return float(Clock::Seconds() - start);
  }
  // What a question of the daily game is answered. It must be answered once.
  template <class Answer, class Ask>
  Answer AnswerOf(const Ask& ask) {
    // The ask function gets a callback and returns the coroutine to start. After the first answer
    // the loop plays on for 0.1 seconds, so that a second call would be counted too. If no answer
    // comes, the count stays 0, the expectation fails and the default value is returned: false, or
    // an empty Held.
    int answers = 0;
    Answer answer{};
    Start(&daily, ask([&](Answer its) { answer = std::move(its), ++answers; }));
    SecondsUntil([&] { return answers > 0; });
    Loop::Play(0.1f);
    EXPECT_EQ(answers, 1);
    return answer;
  }
  Held<DailyHighscoreData> RankingOf(const DateTime& day) {
    // The answer type appears only as the return type, so it can't be deduced and has to be named.
    return AnswerOf<Held<DailyHighscoreData>>(
        [&](auto answered) { return daily.CoGetDailyHighscoreDataWithDate(day, answered); });
  }
  bool Register(const DateTime& day) {
    return AnswerOf<bool>([&](auto answered) { return daily.CoRegisterDailyGame(day, answered); });
  }
  bool Complete(const DateTime& day, bool isWin, int64_t score) {
    const Held<HeroEquipmentData> equipment = New<HeroEquipmentData>();
    equipment->cardNames = {SpellName::Vision};
    return AnswerOf<bool>(
        [&](auto answered) { return daily.CoCompleteDailyGame(day, isWin, score, equipment, answered); });
  }
  bool Remove(const DateTime& day) {
    return AnswerOf<bool>([&](auto answered) { return daily.CoRemoveScoreForDate(day, answered); });
  }
  bool HasWon(const DateTime& day) {
    // This is true only for a won game. A day that is merely registered, or completed with isWin
    // false, still gives false.
    return AnswerOf<bool>(
        [&](auto answered) { return daily.CoCheckIfPlayerHasPlayedDailyGame(day, answered); });
  }
};

TEST_F(ServerTest, AConnectionIsThereOrNot) {
  // The seconds are the expected wait. Late and Silent both take about 5, so there only the result
  // tells an answer that just made it from one that was given up.
  const struct {
    Trouble trouble;
    bool isConnected;
    float seconds;
  } cases[] = {{Trouble::None, true, 0},
               {Trouble::Late, true, 5},
               {Trouble::ErrorStatus, false, 0},
               {Trouble::Silent, false, 5},
               {Trouble::NoConnection, false, 0}};
  for (const auto& [trouble, isConnected, seconds] : cases) {
    server.SetTrouble(trouble);
    // The caller raises the flag and the check lowers it when it is done. That it is still up
    // right after the call shows that the answer comes later.
    internet->checkingInternetConnection = true;
    internet->CheckInternetConnection();
    EXPECT_TRUE(internet->checkingInternetConnection);
    EXPECT_NEAR(SecondsUntil([&] { return !internet->checkingInternetConnection; }), seconds, 0.1f);
    EXPECT_EQ(internet->hasInternetConnection, isConnected) << int(trouble);
  }
  server.SetNetwork(false);
  // Forgets the questions of the cases above, so that a count of 0 proves that without a network
  // the check ends inside the call and asks nobody.
  server.asked.Clear();
  internet->checkingInternetConnection = true;
  internet->CheckInternetConnection();
  EXPECT_FALSE(internet->checkingInternetConnection);
  EXPECT_FALSE(internet->hasInternetConnection);
  EXPECT_EQ(server.asked.Count(), 0);
}

TEST_F(ServerTest, TheDateIsTheWorldsInThePhonesZone) {
  server.secondsAhead = 86400;  // the player has set his clock back
  const struct {
    Trouble trouble;
    bool isKnown;
    float seconds;
  } cases[] = {{Trouble::None, true, 0},   {Trouble::Late, true, 5},    {Trouble::Rubbish, false, 0},
               {Trouble::Empty, false, 0}, {Trouble::Silent, false, 5}, {Trouble::ErrorPage, false, 0}};
  for (const auto& [trouble, isKnown, seconds] : cases) {
    server.SetTrouble(trouble, "generate_204");
    // Without this, the date from an earlier case could pass for the answer to this one.
    internet->currentDate = {};
    Start(&daily, internet->CoRequestDate());
    EXPECT_TRUE(internet->isRequestingDate) << "callers look at once";
    EXPECT_NEAR(SecondsUntil([&] { return !internet->isRequestingDate; }), seconds, 0.1f);
    EXPECT_EQ(internet->requestingDatehasSucceeded, isKnown) << int(trouble);
    // The date is that of the moment of asking. With Late, 5 seconds pass before the answer is in,
    // so the phone's time plus one day is 5 seconds too far on, and they are taken off again.
    if (isKnown) EXPECT_EQ(internet->currentDate, DateTime::Now().AddDays(1).AddSeconds(-int64_t(seconds)));
  }
  EXPECT_TRUE(server.asked.Last().headers.IsEmpty());
}

TEST_F(ServerTest, WhoeverAsksForTheDateTogetherGetsTheLatestAnswer) {
  // Each answer takes 5 seconds. The first question is asked at 0 and the second at 2, so their
  // answers are due at 5 and 7. At 5.5 the first still runs, and 1.5 seconds remain until 7. Both
  // ask through the same utility; the leaving object only runs the second coroutine, and
  // destroying it must not leave the first one waiting.
  server.SetTrouble(Trouble::Late, "generate_204");
  const Ref<InternetUtility> leaving = SceneObject::New("leaving")->Add<InternetUtility>();
  const Routine first = Start(&daily, internet->CoRequestDate());
  Loop::Play(2);
  const Routine second = Start(leaving, internet->CoRequestDate());
  Loop::Play(3.5f);
  EXPECT_TRUE(IsRunning(first)) << "it waits for the second";
  Destroy(leaving->object);
  EXPECT_NEAR(SecondsUntil([&] { return !IsRunning(first); }), 1.5f, 0.1f);
  EXPECT_TRUE(internet->requestingDatehasSucceeded);
}

TEST_F(ServerTest, OnlyAnIdIsAnId) {
  for (const Trouble trouble : {Trouble::Empty, Trouble::ErrorStatus, Trouble::ErrorPage, Trouble::Rubbish,
                                Trouble::Refusal, Trouble::Silent, Trouble::NoConnection, Trouble::None}) {
    server.SetTrouble(trouble, "getID");
    internet->RequestUserID();
    EXPECT_TRUE(internet->requestingUserID);
    SecondsUntil([&] { return !internet->requestingUserID; });
    EXPECT_EQ(internet->requestingUserIDhasSucceeded, trouble == Trouble::None);
    // The blanks around the id must be cut off, and a failed request must leave the id empty as
    // well as the success flag down.
    EXPECT_EQ(internet->receivedUserID, trouble == Trouble::None ? "1001" : "");  // it comes with blanks
  }
  EXPECT_EQ(save.userID, "7") << "it is stored with a name";
}

TEST_F(ServerTest, AVersionIsANumber) {
  using Answer = VersionChecker::VersionResponseCallback;
  VersionChecker& checker = *daily.Get<VersionChecker>();
  const auto check = [&] {
    return AnswerOf<Answer>([&](auto answered) { return checker.CoCheckVersion(answered); });
  };
  // The answers fit a game of version 145. Versions are compared as numbers: as text, 99 would
  // come after 145 and ask for an update. Trailing words make the answer a failure, and so does
  // 99999999999, which is more than 32 bits hold.
  for (const auto& [newest, answer] :
       {std::pair("145", Answer::isUptoDate), std::pair("146", Answer::needsUpdate),
        std::pair("99", Answer::isUptoDate), std::pair("", Answer::requestFailed),
        std::pair("146 or so", Answer::requestFailed), std::pair("99999999999", Answer::requestFailed)}) {
    server.version = newest;
    EXPECT_EQ(check(), answer) << newest;
  }
  for (const Trouble trouble :
       {Trouble::Empty, Trouble::ErrorPage, Trouble::Rubbish, Trouble::NoConnection}) {
    server.SetTrouble(trouble);
    EXPECT_EQ(check(), Answer::requestFailed) << int(trouble);
  }
}

// ---------------------------------------------------------------- the daily game

TEST_F(ServerTest, AGameIsRegisteredPlayedAndRemoved) {
  EXPECT_FALSE(Complete(friday, true, 99)) << "nobody has registered";
  EXPECT_FALSE(HasWon(friday));
  EXPECT_TRUE(Register(friday));
  EXPECT_FALSE(HasWon(friday));
  // A lost game can be completed again. The win then replaces the loss, which is why the ranking
  // below has one row with 99 and not a second one with -3.
  EXPECT_TRUE(Complete(friday, false, -3));
  EXPECT_FALSE(HasWon(friday));
  EXPECT_TRUE(Complete(friday, true, 99));
  EXPECT_TRUE(HasWon(friday));
  EXPECT_FALSE(HasWon(friday.AddDays(1)));
  const Held<DailyHighscoreData> ranking = RankingOf(friday);
  ASSERT_EQ(ranking->dailyHighscoreData.Count(), 1);
  EXPECT_EQ(ranking->dailyHighscoreData[0]->username, "Ann");
  EXPECT_EQ(ranking->dailyHighscoreData[0]->score, 99);
  EXPECT_EQ(ranking->dailyHighscoreData[0]->heroEquipmentData->cardNames.Count(), 1);
  EXPECT_TRUE(AnswerOf<bool>([&](auto answered) {
    // A week runs from Monday to Sunday, so the win on Friday the 9th still counts on Sunday the
    // 11th.
    daily.currentDate = friday.AddDays(2);  // Sunday
    return daily.CoCheckIfPlayerHasPlayedDailyGameThisWeek(answered);
  }));
  EXPECT_TRUE(Remove(friday));
  EXPECT_FALSE(HasWon(friday));
  save.userID = "";
  // Plants a completed and won row, so that the answer can't be false just because the ranking is
  // empty.
  server.Ranking(friday).Add(New<DailyHighscore>());
  server.Ranking(friday)[0]->hasCompletedGame = server.Ranking(friday)[0]->isWin = true;
  EXPECT_FALSE(HasWon(friday)) << "no id, no game";
}

TEST_F(ServerTest, ABadAnswerIsNoSuccess) {
  // isDone is what registering, completing and removing must report, and isThere whether a ranking
  // comes back at all. They differ for Empty: it still gives a ranking object, but confirms none
  // of the three changes.
  const struct {
    Trouble trouble;
    bool isDone, isThere;
  } cases[] = {{Trouble::None, true, true},          {Trouble::Late, true, true},
               {Trouble::Empty, false, true},        {Trouble::ErrorStatus, false, false},
               {Trouble::ErrorPage, false, false},   {Trouble::Rubbish, false, false},
               {Trouble::Refusal, false, false},     {Trouble::Silent, false, false},
               {Trouble::NoConnection, false, false}};
  for (const auto& [trouble, isDone, isThere] : cases) {
    SCOPED_TRACE(int(trouble));
    server.SetTrouble(trouble);
    EXPECT_EQ(Register(friday), isDone);
    EXPECT_EQ(Complete(friday, true, 5), isDone);
    EXPECT_EQ(bool(RankingOf(friday)), isThere);
    EXPECT_EQ(Remove(friday), isDone);
  }
}

// Anybody can send a row.
TEST_F(ServerTest, OneBadRowSpoilsNoRanking) {
  // Four entries are sent. The null and the 7 are no objects and drop out, which leaves two rows,
  // both with the player's id.
  WebRequest::SetTestServer([](const WebRequest::Question&) {
    return WebRequest::Answer{.body = R"({"dailyHighscoreData":[null,7,{"userid":"7","isWin":false},
      {"userid":"7","username":"Ann","hasCompletedGame":true,"isWin":true,"score":9000000000,"heroEquipmentData":
       {"HeroName":"Nobody","cardNames":["Vision","Nonsense"],"itemNames":["Whetstone",null]}}]})"};
  });
  const Held<DailyHighscoreData> ranking = RankingOf(friday);
  ASSERT_EQ(ranking->dailyHighscoreData.Count(), 2);
  // This score doesn't fit into 32 bits, so it has to stay 64 bits wide from the JSON to the row.
  EXPECT_EQ(ranking->dailyHighscoreData[1]->score, 9000000000);
  // Names that are unknown or null drop out one by one, and the known ones beside them stay. The
  // unknown hero name doesn't cost the row its equipment either.
  EXPECT_EQ(ranking->dailyHighscoreData[1]->heroEquipmentData->cardNames, List{SpellName::Vision});
  EXPECT_EQ(ranking->dailyHighscoreData[1]->heroEquipmentData->itemNames, List{ItemName::Whetstone});
  EXPECT_FALSE(HasWon(friday)) << "the player's first row counts";
}

TEST_F(ServerTest, HalfALetterSpoilsNoRanking) {
  // Each broken piece becomes one U+FFFD and must not swallow what follows, be it the exclamation
  // mark or the closing quote. The first two names break off inside a UTF-8 sequence, the next two
  // hold surrogate escapes without a partner. In the fourth, only the last two escapes form a
  // pair, U+1F37A. In the fifth the backslash itself is escaped, so ud83c is plain text.
  for (const auto& [sent, read] : {std::pair("Ann\xc3", "Ann\ufffd"), std::pair("\xf0\x9f\x8d!", "\ufffd!"),
                                   std::pair(R"(Ann\ud83c)", "Ann\ufffd"),
                                   std::pair(R"(\uDF7A\ud83c\ud83c\udf7a)", "\ufffd\ufffd\U0001f37a"),
                                   std::pair(R"(\\ud83c\"\u00e9)", "\\ud83c\"\u00e9")}) {
    WebRequest::SetTestServer([sent](const WebRequest::Question&) {
      return WebRequest::Answer{.body = std::string(R"({"dailyHighscoreData":[{"username":")") + sent +
                                        R"("},{"username":"Ben"}]})"};
    });
    const Held<DailyHighscoreData> ranking = RankingOf(friday);
    ASSERT_TRUE(ranking) << sent;
    ASSERT_EQ(ranking->dailyHighscoreData.Count(), 2);
    EXPECT_EQ(ranking->dailyHighscoreData[0]->username, read);
    // The row after the broken name must come through too.
    EXPECT_EQ(ranking->dailyHighscoreData[1]->username, "Ben");
  }
}

TEST_F(ServerTest, AWeekComesAtOnceInAnyOrder) {
  const List<DateTime> week = DailyGameManager::GetPastDatesOfWeek(DateTime::Of(2026, 3, 8, 20), 1);
  ASSERT_EQ(week.Count(), 7);
  EXPECT_EQ(week[0], DateTime::Of(2026, 3, 2, 20));
  // Only days up to the given one are listed: week[2] is Wednesday the 4th, which leaves Monday to
  // Wednesday.
  EXPECT_EQ(DailyGameManager::GetPastDatesOfWeek(week[2], 1).Count(), 3);
  WebRequest::SetTestServer([](const WebRequest::Question& question) {
    const std::string& day = question.form[0].second;  // "2026-3-02": the later, the sooner
    // Status 0 makes this one day fail. It is left out of the result, and the rest of the week is
    // still delivered.
    if (day == "2026-3-04") return WebRequest::Answer{.status = 0};
    return WebRequest::Answer{.body = R"({"dailyHighscoreData":[{"userid":")" + day + "\"}]}",
                              .seconds = float('9' - day.back())};
  });
  const double start = Clock::Seconds();
  const auto rankings = AnswerOf<List<Held<DailyHighscoreData>>>(
      [&](auto answered) { return daily.CoGetScoresForWeek(week, answered); });
  // The delay is 9 minus the last digit of the day: 1 second for the 8th, up to 7 for the 2nd.
  // Asked together, the days take about 7 seconds; one after another they would take 23.
  EXPECT_LT(Clock::Seconds() - start, 8);
  std::string order;
  for (const Held<DailyHighscoreData>& ranking : rankings)
    order += ranking->dailyHighscoreData[0]->userid.back();
  // This is the order of arrival, from the 8th after 1 second to the 2nd after 7, without the
  // failed 4th.
  EXPECT_EQ(order, "876532");
}

}  // namespace
