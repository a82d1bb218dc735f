/*
 * Carries HTTP requests with libcurl on a thread of its own and gives their answers back to the
 * main thread. `WebRequests::Send` checks the address and starts a routine, which fills a
 * `Transfer`, hands it to the `Carrier` and waits until `isOver` is set. The carrier's loop
 * prepares the transfer, runs it and ends it. A transfer's plain fields have no lock: they belong
 * to the main thread until it is sent, to the network's thread until `isOver`, and to the main
 * thread again after that. While a test server is set, its answer takes the place of thread and
 * network.
 */
#include "platform/device/Web.h"

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <string_view>
#include <thread>
#include <vector>

#include "platform/base/PlainText.h"
#include "platform/device/Services.h"
#include "platform/objects/Component.h"

namespace {

constexpr float longestTimeout = 30;
// In bytes, counted after unpacking, since libcurl hands over a body already decoded.
constexpr size_t largestBody = 10'000'000;

std::function<WebRequest::Answer(const WebRequest::Question&)> testServer;
bool isTestNetworkThere = true;
// Atomic because the main thread sets it while `Prepare` reads it on the network's thread.
std::atomic<bool> isLocalTest = false;

const char* Scheme() { return isLocalTest ? "http" : "https"; }

// ---------------------------------------------------------------- beside the game

// One transfer as the network's thread sees it. The main thread fills it, and reads it once it is over.
struct Transfer {
  std::string method, address, form;
  WebRequest::Fields headers;
  float timeout = longestTimeout;

  CURLcode code = CURLE_OK;
  long status = 0;
  std::string body, error;
  WebRequest::Fields answerHeaders;
  // `isOver` is set by the network's thread and `isUnwanted` by the main thread; these two are the
  // only fields that both may touch while the transfer runs.
  std::atomic<bool> isOver = false, isUnwanted = false;

  CURL* handle = nullptr;
  curl_slist* headerList = nullptr;

  Transfer() = default;
  // libcurl keeps pointers to the transfer itself, its form and its header list, so it must stay
  // at one place.
  Transfer(const Transfer&) = delete;
  ~Transfer() {
    // Both are null if the transfer was never begun, which libcurl accepts. The list goes last,
    // since the handle refers to it.
    curl_easy_cleanup(handle);
    curl_slist_free_all(headerList);
  }
};

// Adds the whole part or nothing: with 9,999,000 bytes there, 1,000 more still fit and 1,001 are
// refused.
bool Append(std::string& body, std::string_view part) {
  if (body.size() + part.size() > largestBody) return false;
  body += part;
  return true;
}

// Returning another number than `size` makes libcurl stop with CURLE_WRITE_ERROR, which `CoAsk`
// reports as a DataError.
size_t TakeBody(char* data, size_t, size_t size, void* owner) {
  return Append(static_cast<Transfer*>(owner)->body, {data, size}) ? size : 0;
}

// Carries all requests on one thread, which sleeps while there are none. When the phone changes its network,
// from home to the street, its connections die and nobody says so: none is used for long, nor by two at once.
class Carrier {
 public:
  static inline bool isThere = false;  // not yet, and not any more when the process ends
  Carrier() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    curl_multi_setopt(multi, CURLMOPT_PIPELINING, CURLPIPE_NOTHING);
    // Started after `multi` is ready, because `Work` uses it at once.
    thread = std::thread([this] { Work(); });
    isThere = true;
  }
  ~Carrier() {  // whatever is under way is dropped
    isThere = false;
    // Set before the wake-up, or the thread could look at the flag too early and sleep on. It is
    // joined before the clean-up, since `Work` still takes its handles out of `multi` on the way
    // out.
    isStopping = true;
    curl_multi_wakeup(multi);
    thread.join();
    curl_multi_cleanup(multi);
    curl_global_cleanup();
  }
  void Send(std::shared_ptr<Transfer> transfer) {
    {
      const std::lock_guard lock(mutex);
      sent.push_back(std::move(transfer));
    }
    // A wake-up that comes while the thread isn't sleeping makes its next poll return at once, so
    // a transfer added just after the swap in `Work` doesn't lie there.
    curl_multi_wakeup(multi);
  }
  void Wake() { curl_multi_wakeup(multi); }

 private:
  static void Prepare(Transfer& transfer);
  void Work();
  void End(Transfer& transfer, CURLcode code);

  CURLM* multi;
  std::mutex mutex;
  std::vector<std::shared_ptr<Transfer>> sent;      // not yet begun
  std::vector<std::shared_ptr<Transfer>> underWay;  // the thread's own
  std::atomic<bool> isStopping = false;
  std::thread thread;
};

// Built with the first request, and destroyed when the process ends.
Carrier& Get() {
  static Carrier carrier;
  return carrier;
}

// Runs on the network's thread. libcurl copies the address, but neither the form nor the header
// list: both must stay unchanged until the transfer has ended. The timeout is at least 1 ms,
// because 0 would mean no limit: 0.0005 s gives 0, and so 1.
void Carrier::Prepare(Transfer& transfer) {
  CURL* const handle = transfer.handle = curl_easy_init();
  // `curl_easy_setopt` takes variable arguments and converts nothing, so each value must have the
  // exact type of its option: hence 1L and not 1.
  const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
  set(CURLOPT_URL, transfer.address.c_str());
  set(CURLOPT_PROTOCOLS_STR, Scheme());
  set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 5L);
  set(CURLOPT_NOPROXY, "*");  // nobody in between is told
  set(CURLOPT_SSL_VERIFYPEER, 1L);
  set(CURLOPT_SSL_VERIFYHOST, 2L);
  set(CURLOPT_TIMEOUT_MS, std::max(1L, long(transfer.timeout * 1000)));
  set(CURLOPT_MAXLIFETIME_CONN, isLocalTest ? 1L : 4L);  // whole seconds: up to one more
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // the game's end doesn't wait for a name to be looked up
  set(CURLOPT_ACCEPT_ENCODING, "");
  set(CURLOPT_WRITEFUNCTION, &TakeBody);
  set(CURLOPT_WRITEDATA, &transfer);
  // Without this libcurl would wait for a body that the answer to HEAD doesn't have.
  if (transfer.method == "HEAD") set(CURLOPT_NOBODY, 1L);
  if (transfer.method == "POST") {
    set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer.form.size()));
    set(CURLOPT_POSTFIELDS, transfer.form.c_str());
  }
  for (const auto& [name, value] : transfer.headers) {
    std::string line = name + ": " + value;
    std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });  // one header stays one
    transfer.headerList = curl_slist_append(transfer.headerList, line.c_str());
  }
  set(CURLOPT_HTTPHEADER, transfer.headerList);
}

// Called on the network's thread, once for a transfer, also for one that is given up.
void Carrier::End(Transfer& transfer, CURLcode code) {
  curl_multi_remove_handle(multi, transfer.handle);
  curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &transfer.status);
  constexpr int last = -1;  // the answer behind a redirect counts alone
  for (curl_header* one = nullptr; (one = curl_easy_nextheader(transfer.handle, CURLH_HEADER, last, one));)
    transfer.answerHeaders.Add({one->name, one->value});
  transfer.code = code;
  if (code != CURLE_OK) transfer.error = curl_easy_strerror(code);
  // Must come last: from here on the main thread may move the fields away.
  transfer.isOver = true;
}

void Carrier::Work() {
  while (!isStopping) {
    std::vector<std::shared_ptr<Transfer>> fresh;
    {
      // Held for the swap alone, so that `Send` never makes the game wait for the network.
      const std::lock_guard lock(mutex);
      fresh.swap(sent);
    }
    for (std::shared_ptr<Transfer>& transfer : fresh) {
      Prepare(*transfer);
      curl_multi_add_handle(multi, transfer->handle);
      underWay.push_back(std::move(transfer));
    }
    int running = 0, left = 0;
    curl_multi_perform(multi, &running);
    while (const CURLMsg* const message = curl_multi_info_read(multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      // Copied now, because the message is no longer valid once `End` has removed the handle.
      const CURLcode code = message->data.result;
      // It is found each time: a handle enters `multi` and `underWay` together, and leaves
      // `underWay` only after this loop.
      const auto ended = std::find_if(underWay.begin(), underWay.end(), [&](const auto& transfer) {
        return transfer->handle == message->easy_handle;
      });
      End(**ended, code);
    }
    // One that has just ended above is skipped, or it would be ended twice.
    for (const std::shared_ptr<Transfer>& transfer : underWay)
      if (transfer->isUnwanted && !transfer->isOver) End(*transfer, CURLE_ABORTED_BY_CALLBACK);
    std::erase_if(underWay, [](const auto& transfer) { return transfer->isOver.load(); });
    // Traffic or a wake-up ends the sleep earlier. An hour is enough with nothing under way, since
    // new work comes with a wake-up.
    curl_multi_poll(multi, nullptr, 0, underWay.empty() ? 3600 * 1000 : 1000, nullptr);
  }
  // Takes the handles out before the destructor cleans up `multi`. What is still in `sent` has no
  // handle yet.
  for (const std::shared_ptr<Transfer>& transfer : underWay) End(*transfer, CURLE_ABORTED_BY_CALLBACK);
  underWay.clear();
  sent.clear();
}

// Held by the routine that waits for the answer: when the game ends before it, the transfer ends too.
struct Awaited {
  std::shared_ptr<Transfer> transfer = std::make_shared<Transfer>();
  ~Awaited() {
    // The flag comes before the wake-up, so that the woken thread sees it. `isThere` is asked
    // first because `Get` would otherwise build a carrier or return one already destroyed.
    transfer->isUnwanted = true;
    if (Carrier::isThere && !transfer->isOver) Get().Wake();
  }
};

}  // namespace

// ---------------------------------------------------------------- in the game

class WebRequests {
 public:
  // A timeout of 5 stays 5; 45, 0 and negative ones become 30. A wrong address isn't reported by
  // the return value: the request comes back as usual and fails afterwards.
  static Held<WebRequest> Send(WebRequest::Question question, float timeout) {
    const Held<WebRequest> request = New<WebRequest>();
    timeout = timeout > 0 ? std::min(timeout, longestTimeout) : longestTimeout;
    if (!question.address.starts_with(Scheme() + std::string("://")))  // an absent setting, mostly
      CallNextFrame([request] { Failed(*request, WebRequest::Result::ConnectionError, "no https address"); });
    else if (testServer)
      Start(LastingOwner(), CoAskTestServer(request, std::move(question), timeout));
    else
      Start(LastingOwner(), CoAsk(request, std::move(question), timeout));
    return request;
  }

 private:
  // The parameters are taken by value because the routine outlives the call that started it.
  static Co CoAsk(Held<WebRequest> request, WebRequest::Question question, float timeout) {
    Awaited awaited;
    Transfer& transfer = *awaited.transfer;
    transfer.method = std::move(question.method);
    transfer.address = std::move(question.address);
    transfer.headers = std::move(question.headers);
    transfer.timeout = timeout;
    // The pairs ("a", "1 2") and ("b", "&") become a=1%202&b=%26.
    for (const auto& [name, value] : question.form)
      transfer.form +=
          (transfer.form.empty() ? "" : "&") + WebRequest::Escape(name) + "=" + WebRequest::Escape(value);
    Get().Send(awaited.transfer);
    co_await Until([transfer = awaited.transfer] { return transfer->isOver.load(); });

    // Moved also after a failure, so the body may then hold the part that had come. `status` stays
    // 0 in that case.
    request->body = std::move(transfer.body);
    request->answerHeaders = std::move(transfer.answerHeaders);
    // These mean that an answer came but its body can't be used: too large, badly packed or cut
    // short. All other codes, a time-out too, count as ConnectionError.
    const bool isBroken = transfer.code == CURLE_WRITE_ERROR || transfer.code == CURLE_BAD_CONTENT_ENCODING ||
                          transfer.code == CURLE_PARTIAL_FILE;
    if (transfer.code == CURLE_OK)
      Answered(*request, int(transfer.status));
    else
      Failed(*request, isBroken ? WebRequest::Result::DataError : WebRequest::Result::ConnectionError,
             transfer.error);
  }

  // Behaves like the network: an answer due after 40 s with a timeout of 30 fails after 30 s, and
  // a body meets the same size limit.
  static Co CoAskTestServer(Held<WebRequest> request, WebRequest::Question question, float timeout) {
    const WebRequest::Answer answer = testServer(question);
    co_await Seconds(std::min(answer.seconds, timeout));
    if (answer.status == 0 || answer.seconds > timeout) {
      Failed(*request, WebRequest::Result::ConnectionError, answer.status ? "time-out" : "no connection");
      co_return;
    }
    if (question.method != "HEAD" && !Append(request->body, answer.body)) {
      Failed(*request, WebRequest::Result::DataError, "too large");
      co_return;
    }
    request->answerHeaders = answer.headers;
    Answered(*request, answer.status);
  }

  // A 304 is a Success, a 404 an ErrorStatus. `End` comes last, so that the result is there when
  // the request counts as ended.
  static void Answered(WebRequest& request, int status) {
    request.status = status;
    const bool isFine = status < 400;
    request.result = isFine ? WebRequest::Result::Success : WebRequest::Result::ErrorStatus;
    if (!isFine) request.error = "the server answered " + std::to_string(status);
    request.End();
  }
  static void Failed(WebRequest& request, WebRequest::Result result, const std::string& error) {
    request.result = result;
    request.error = error;
    request.End();
  }
};

Held<WebRequest> WebRequest::Get(std::string address, Fields headers, float timeout) {
  return WebRequests::Send({"GET", std::move(address), {}, std::move(headers)}, timeout);
}
Held<WebRequest> WebRequest::Head(std::string address, Fields headers, float timeout) {
  return WebRequests::Send({"HEAD", std::move(address), {}, std::move(headers)}, timeout);
}
Held<WebRequest> WebRequest::Post(std::string address, Fields form, Fields headers, float timeout) {
  return WebRequests::Send({"POST", std::move(address), std::move(form), std::move(headers)}, timeout);
}

// "a b/c" becomes a%20b%2Fc. The text is libcurl's own memory, so `curl_free` must release it; a
// failure gives an empty text.
std::string WebRequest::Escape(const std::string& text) {
  char* const made = curl_easy_escape(nullptr, text.c_str(), int(text.size()));
  const std::string escaped = made ? made : "";
  curl_free(made);
  return escaped;
}

std::string WebRequest::Header(std::string_view name) const {
  return answerHeaders.Find([&](const auto& header) { return IsSameText(header.first, name); }).second;
}

// Looks for one running interface with an address that isn't the loopback. That tells nothing
// about whether a server can be reached.
bool WebRequest::IsNetworkThere() {
  if (testServer) return isTestNetworkThere;
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return true;  // unknown: the request will show
  bool isThere = false;
  for (const ifaddrs* one = all; one; one = one->ifa_next)
    isThere |= one->ifa_addr && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
  freeifaddrs(all);
  return isThere;
}

void WebRequest::SetTestServer(std::function<Answer(const Question&)> server, bool isNetworkThere) {
  testServer = std::move(server);
  isTestNetworkThere = isNetworkThere;
}

void WebRequest::LetTestAskThisMachine(bool isAsked) {
  // `Send` prefers a test server, so it has to go before requests reach the network. While
  // `isLocalTest` is set, only http addresses are accepted.
  testServer = nullptr;
  isLocalTest = isAsked;
}
