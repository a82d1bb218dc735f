/*
 * Answers three questions over the network: is there a connection, what day is it, and which id
 * does the player get. Each runs as a routine that writes its result first and lowers its flag
 * last, because those who wait go on as soon as the flag is false. A new question stops the older
 * routine of its kind, and asking for an id checks the connection first.
 */
#include "online/InternetUtility.h"

#include <algorithm>

#include "online/GameServer.h"
#include "online/OnlineSettings.h"
#include "platform/base/Log.h"

DESCRIBE(InternetUtility)

namespace {

constexpr float patience = 5;  // much of the game waits for these answers, and can do without

}  // namespace

// Nobody waits for ever for an answer that can't come any more.
void InternetUtility::OnDisabled() {
  checkingInternetConnection = requestingUserID = isRequestingDate = false;
}

// ---------------------------------------------------------------- the connection

void InternetUtility::CheckInternetConnection() {
  hasInternetConnection = false;
  // A check left running could lower the flag with its own answer while the newer one is still
  // under way.
  Stop(connectionCheck);
  connectionCheck = Start(this, CheckInternetViaPing());
}

Co InternetUtility::CheckInternetViaPing() {
  // Without a network no request is sent, and the false set by CheckInternetConnection stands as
  // the answer.
  if (WebRequest::IsNetworkThere()) {
    const Held<WebRequest> request =
        WebRequest::Get(OnlineSettings::Get()->publicServer + "/", GameServer::Headers(), patience);
    co_await request;
    hasInternetConnection = request->result == WebRequest::Result::Success;
  }
  checkingInternetConnection = false;
}

Co InternetUtility::CoWaitForConnection() {
  // CheckInternetConnection doesn't raise this flag itself; were it still down, the wait below
  // would end before the answer came.
  checkingInternetConnection = true;
  CheckInternetConnection();
  co_await Until([this] { return !checkingInternetConnection; });
  if (!hasInternetConnection) Log("Internet error");
}

// ---------------------------------------------------------------- the date

Co InternetUtility::CoRequestDate() {
  Stop(dateRequest);
  dateRequest = Start(this, CoReadDate());
  co_await Until([this] { return !isRequestingDate; });
}

Co InternetUtility::CoReadDate() {
  Log("REQUEST DATE...");
  isRequestingDate = true;
  // Cleared at the start, so a missing network or a failed request counts as no success without
  // further steps.
  requestingDatehasSucceeded = false;
  if (WebRequest::IsNetworkThere()) {
    const Held<WebRequest> request =
        WebRequest::Head(OnlineSettings::Get()->publicServer + "/generate_204", {}, patience);
    co_await request;
    if (request->result == WebRequest::Result::Success)
      requestingDatehasSucceeded = ReadDate(request->Header("Date"));
    else
      Log("HTTP date request failed: " + request->error);
  }
  isRequestingDate = false;
}

bool InternetUtility::ReadDate(const std::string& header) {
  const size_t first = header.find_first_not_of(" \t");
  if (first == std::string::npos) {
    Log("No Date header present.");
    return false;
  }
  DateTime utc;
  // Cuts blanks off both ends: for "  abc " first is 2 and the last letter is at 4, so 4 + 1 - 2 =
  // 3 characters are kept.
  if (!DateTime::ParseHttp(header.substr(first, header.find_last_not_of(" \t") + 1 - first), utc)) {
    Log("Failed to parse Date header: '" + header + "'");
    return false;
  }
  // Reached only after a successful parse, so a failed request leaves the earlier date in place.
  currentDate = utc.ToLocal();
  Log("HTTP UTC: " + utc.UtcText() + " Local: " + currentDate.Text());
  return true;
}

// ---------------------------------------------------------------- the player's id

void InternetUtility::RequestUserID() {
  requestingUserID = true;
  requestingUserIDhasSucceeded = false;
  Stop(userIdRequest);
  userIdRequest = Start(this, CoRequestUserID());
}

Co InternetUtility::CoRequestUserID() {
  co_await CoWaitForConnection();
  if (hasInternetConnection) {
    const Held<WebRequest> request = GameServer::Get("/id/getID.php");
    co_await request;
    receivedUserID = GameServer::ReadId(*request);
    // ReadId gives an empty text for anything that isn't an id, so this one test covers failed
    // requests and unusable answers alike.
    requestingUserIDhasSucceeded = !receivedUserID.empty();
    if (!requestingUserIDhasSucceeded) Log("User ID request error: " + GameServer::Describe(*request));
  }
  requestingUserID = false;
}
