/*
 * Checks that each web request and each call to a phone's service ends, with a result or an error,
 * and in a later frame than the one in which it began. Several tests set a function as the server,
 * which answers in the loop's own time, so that 30 s pass at once. The last two use real sockets
 * of this machine and wait in real time. Asker is the component whose coroutine waits for a
 * request, and Echo answers from a thread of its own.
 */
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <thread>

#include "platform/device/Loop.h"
#include "platform/device/Services.h"
#include "platform/device/Web.h"
#include "platform/objects/Component.h"

using Result = WebRequest::Result;

namespace {

struct Asker : Component {
  // Set only after the wait, so null means that the request is still under way.
  Held<WebRequest> answered;
  int frames = 0;
  Co CoAsk(Held<WebRequest> request) {
    co_await request;
    answered = request;
  }
};

struct WebTest : testing::Test {
  WebTest() {
    Loop::StartWithoutScreen();
    asker = SceneObject::New("asker")->Add<Asker>();
  }
  ~WebTest() override {
    Loop::End();
    // The permission is a switch for the whole program, so it is taken back here or the next test
    // would run with it.
    WebRequest::LetTestAskThisMachine(false);
  }
  void WaitFor(const Held<WebRequest>& request) {  // in real time
    // Gives up after 2000 rounds, so a request that never ends fails its test instead of hanging
    // it.
    for (int i = 0; i < 2000 && !request->IsOver(); ++i) {
      Loop::Tick(0.001f);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  Ref<Asker> asker;
};

struct Listening {  // a port of this machine where nobody answers
  int handle = socket(AF_INET, SOCK_STREAM, 0);
  std::string address;
  explicit Listening(bool isOpen) {
    sockaddr_in at{};
    at.sin_family = AF_INET;
    at.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof at;
    // Port 0 lets the system choose a free one, and getsockname then tells which. Without listen
    // the port refuses connections; with it the system takes them, though nobody speaks.
    bind(handle, reinterpret_cast<sockaddr*>(&at), size);
    getsockname(handle, reinterpret_cast<sockaddr*>(&at), &size);
    if (isOpen) listen(handle, 1);
    address = "https://127.0.0.1:" + std::to_string(ntohs(at.sin_port)) + "/";
  }
  ~Listening() { close(handle); }
};

// Answers each request with its own text, one connection after the other.
struct Echo : Listening {
  // Atomic, because the thread writes them while the test and the destructor read them. They have
  // to stand before the thread: members are set up in this order, and the thread uses them at
  // once.
  std::atomic<int> connections = 0, client = -1;
  std::thread thread{[this] {
    while ((client = accept(handle, nullptr, nullptr)) >= 0) {
      ++connections;
      char bytes[4096];
      std::string asked;
      for (ssize_t size; (size = read(client, bytes, sizeof bytes)) > 0;) {
        asked.append(bytes, size_t(size));
        const size_t head = asked.find("\r\n\r\n"), length = asked.find("Content-Length: ");
        const size_t body = length == asked.npos ? 0 : std::stoul(asked.substr(length + 16));
        // A request may arrive in pieces. It is whole when the blank line after the head has come
        // and then as many bytes as Content-Length says, or none without that header.
        if (head == asked.npos || asked.size() < head + 4 + body) continue;
        asked = "HTTP/1.1 201 Created\r\nETag: \"7\"\r\nContent-Length: " + std::to_string(asked.size()) +
                "\r\n\r\n" + asked;
        send(client, asked.data(), asked.size(), MSG_NOSIGNAL);
        asked.clear();
      }
      close(client);
    }
  }};
  // Takes the s out of https, since this server speaks no TLS.
  Echo() : Listening(true) { address.erase(4, 1); }
  ~Echo() {
    // Shutting both sockets down wakes the thread from accept or read; without it join could wait
    // for ever.
    shutdown(handle, SHUT_RDWR);
    shutdown(client, SHUT_RDWR);
    thread.join();
  }
};

}  // namespace

TEST_F(WebTest, EndsInEveryCase) {
  // The last number of an answer is its delay in seconds, and status 0 stands for no connection.
  const struct {
    const char* name;
    WebRequest::Answer answer;
    float timeout;
    Result result;
    float seconds;  // until it ends
  } cases[] = {
      {"success", {200, "42", {{"Date", "today"}}, 0}, 30, Result::Success, 0},
      {"slow", {200, "42", {}, 3}, 30, Result::Success, 3},
      {"too large", {200, std::string(10'000'001, '['), {}, 0}, 30, Result::DataError, 0},
      {"error status", {404, "none", {}, 0}, 30, Result::ErrorStatus, 0},
      {"no connection", {0, "", {}, 0}, 30, Result::ConnectionError, 0},
      {"time-out", {200, "late", {}, 20}, 10, Result::ConnectionError, 10},
      {"never longer than 30 s", {200, "late", {}, 100}, 90, Result::ConnectionError, 30},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.name);
    WebRequest::SetTestServer([&](const WebRequest::Question&) { return one.answer; });
    const Held<WebRequest> request = WebRequest::Get("https://maker.test/", {}, one.timeout);
    asker->answered = nullptr;
    Start(asker, asker->CoAsk(request));
    EXPECT_FALSE(asker->answered) << "an answer comes in a later frame";
    // Stops 0.1 s before the expected end, where nothing may have come yet, and then goes 0.1 s
    // beyond it: a time-out of 10 s is looked for between 9.9 and 10.1 s.
    if (one.seconds > 0) Loop::Play(one.seconds - 0.1f);
    EXPECT_FALSE(asker->answered);
    Loop::Play(0.2f);
    ASSERT_TRUE(asker->answered);
    EXPECT_EQ(request->result, one.result);
    EXPECT_EQ(request->error.empty(), one.result == Result::Success);
    if (request->status != 0) EXPECT_EQ(request->body, one.answer.body);
  }
}

TEST_F(WebTest, SendsFormsAndReadsHeaders) {
  WebRequest::Question asked;
  WebRequest::SetTestServer([&](const WebRequest::Question& question) {
    asked = question;
    return WebRequest::Answer{200, "RESULT_OK", {{"Date", "Sun, 06 Nov 1994 08:49:37 GMT"}}, 0};
  });
  const Held<WebRequest> request =
      WebRequest::Post("https://maker.test/a", {{"name", "Zoë & co"}}, {{"User-Agent", "x"}});
  Loop::Play(0.1f);
  EXPECT_EQ(asked.method, "POST");
  EXPECT_EQ(asked.form[0].second, "Zoë & co");
  EXPECT_EQ(asked.headers[0].first, "User-Agent");
  // Header names are found in any case, and a missing header reads as empty text.
  EXPECT_EQ(request->Header("date"), "Sun, 06 Nov 1994 08:49:37 GMT");
  EXPECT_EQ(request->Header("etag"), "");
  // Each byte of the UTF-8 text is escaped by itself, so ë becomes %C3%AB; a space becomes %20 and
  // not a plus.
  EXPECT_EQ(WebRequest::Escape("Zoë & co~1"), "Zo%C3%AB%20%26%20co~1");
}

TEST_F(WebTest, OutlivesWhoAsked) {
  WebRequest::SetTestServer([](const WebRequest::Question&) { return WebRequest::Answer{200, "", {}, 1}; });
  const Held<WebRequest> request = WebRequest::Get("https://maker.test/");
  Start(asker, asker->CoAsk(request));
  // The waiting coroutine goes with its object, but the request, which the test holds, still runs
  // to its end.
  Destroy(asker->object);
  Loop::Play(2);
  EXPECT_EQ(request->result, Result::Success);

  bool wasCalled = false;
  const Ref<Asker> other = SceneObject::New("other")->Add<Asker>();
  // The callback is tied to a component and mustn't be called once that is destroyed.
  Services::cloud->Synchronise({other, [&](bool) { wasCalled = true; }});
  Destroy(other->object);
  Loop::Play(0.1f);
  EXPECT_FALSE(wasCalled);
}

// Without a phone's services every flow that asks them still ends, in a later frame.
TEST_F(WebTest, ServicesAnswerThatTheyAreUnavailable) {
  List<std::string> told;
  const auto tell = [&](const char* who) {
    return [&told, who](const std::string& error) { told.Add(who + (" " + error)); };
  };
  Services::ads->onNotice.Join(asker, [&](const AdsService::Told& notice) {
    if (notice.notice == AdsService::Notice::DisplayFailed) tell("show")(notice.error);
  });
  Services::store->onTransaction.Join(asker, [&](const StoreService::Transaction& transaction) {
    if (transaction.state == StoreService::State::Failed) tell("buy")(transaction.error);
  });
  Services::ads->Start("key", "", {asker, tell("ads")});
  Services::ads->Show(AdsService::Kind::Rewarded, "Shop_Refresh");
  Services::store->Buy("chestpack");
  Services::analytics->Start(tell("analytics"));
  Services::games->ReportScore("highscoreclassic", 1, {asker, tell("score")});
  // None of the calls may answer from within itself, as callers aren't ready for it yet.
  EXPECT_TRUE(told.IsEmpty());
  Loop::Tick(0.01f);
  EXPECT_EQ(told, (List<std::string>{"ads unavailable", "show unavailable", "buy unavailable",
                                     "analytics unavailable", "score unavailable"}));
}

// Without the test's server, and without leaving this machine.
TEST_F(WebTest, FailsCleanlyOnTheRealNetwork) {
  WebRequest::SetTestServer(nullptr);
  // One port refuses at once, the other takes the connection and stays silent until the 0.2 s are
  // over.
  const Listening closed(false), silent(true);
  const struct {
    std::string address;
    float timeout;
  } cases[] = {
      {closed.address, 5}, {silent.address, 0.2f}, {"http" + silent.address.substr(5), 5}, {"nonsense", 5}};
  for (const auto& one : cases) {
    const Held<WebRequest> request = WebRequest::Get(one.address, {}, one.timeout);
    WaitFor(request);
    EXPECT_EQ(request->result, Result::ConnectionError) << one.address;
    EXPECT_FALSE(request->error.empty());
  }
  // Both are still under way when the test ends, one held until then and one that nobody ever
  // held.
  const Held<WebRequest> underWay = WebRequest::Get(silent.address);  // the game quits meanwhile
  WebRequest::Get(silent.address);
  Loop::Tick(0.01f);
}

TEST_F(WebTest, AsksARealServer) {
  WebRequest::LetTestAskThisMachine(true);
  Echo server;
  const auto ask = [&](const Held<WebRequest>& request) {
    WaitFor(request);
    EXPECT_EQ(request->result, Result::Success) << request->error;
    EXPECT_EQ(request->status, 201);
    EXPECT_EQ(request->Header("etag"), "\"7\"");
    return request->body;
  };
  // A line break in a header's value would begin a new header, so it has to be taken out, which
  // leaves xy.
  const WebRequest::Fields form{{"name", "Zoë & co"}, {"score", "-3"}}, headers{{"X-Game", "x\r\ny"}};
  const std::string posted = ask(WebRequest::Post(server.address + "a?b=1", form, headers));
  EXPECT_TRUE(posted.starts_with("POST /a?b=1 HTTP/1.1\r\n")) << posted;
  EXPECT_TRUE(posted.ends_with("\r\n\r\nname=Zo%C3%AB%20%26%20co&score=-3")) << posted;
  EXPECT_NE(posted.find("\r\nX-Game: xy\r\n"), posted.npos) << posted;
  EXPECT_TRUE(ask(WebRequest::Get(server.address)).starts_with("GET / HTTP/1.1\r\n"));
  // Two requests in quick succession share a connection, but after two idle seconds a new one has
  // to be opened.
  EXPECT_EQ(server.connections, 1);
  std::this_thread::sleep_for(std::chrono::seconds(2));  // the phone may be in another network by now
  ask(WebRequest::Get(server.address));
  EXPECT_EQ(server.connections, 2);
}
