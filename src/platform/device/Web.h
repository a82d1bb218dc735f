#pragma once
#include <functional>
#include <string>
#include <utility>

#include "platform/base/List.h"
#include "platform/base/Pending.h"

// One request to a server, over HTTPS only. A routine waits for it; it ends on the main thread, after 30 s at
// the latest, also when nobody waits any more:
//
//   Held<WebRequest> request = WebRequest::Get(address);
//   co_await request;
//   if (request->result == WebRequest::Result::Success) ...
class WebRequest : public Pending {
 public:
  enum class Result { InProgress, Success, ConnectionError, ErrorStatus, DataError };
  using Fields = List<std::pair<std::string, std::string>>;

  static Held<WebRequest> Get(std::string address, Fields headers = {}, float timeout = 30);
  static Held<WebRequest> Head(std::string address, Fields headers = {}, float timeout = 30);
  static Held<WebRequest> Post(std::string address, Fields form, Fields headers = {}, float timeout = 30);
  static std::string Escape(const std::string& text);  // for a part of an address
  static bool IsNetworkThere();                        // false: no request can succeed now

  Result result = Result::InProgress;
  int status = 0;
  std::string body;
  std::string error;                                // why it is no success, for the log
  std::string Header(std::string_view name) const;  // of the answer; any case; "" when absent

  // What a test's server is asked and answers.
  struct Question {
    std::string method, address;
    Fields form, headers;
  };
  struct Answer {
    int status = 200;
    std::string body = {};
    Fields headers = {};
    float seconds = 0;  // 0: within one frame
  };
  // Status 0: no connection. Without a server the real ones are asked again.
  static void SetTestServer(std::function<Answer(const Question&)> server, bool isNetworkThere = true);
  // Over the real network, at http://127.0.0.1: a server that the test runs itself. Connections are given up
  // after two seconds.
  static void LetTestAskThisMachine(bool isAsked);

 private:
  friend class WebRequests;
  Fields answerHeaders;
};
