/*
 * Asks a server for the newest version number and reports through the callback whether the game is
 * older, up to date, or couldn't find out.
 */
#include "online/VersionChecker.h"

#include "online/GameServer.h"
#include "online/OnlineSettings.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"

DESCRIBE(VersionChecker)

Co VersionChecker::CoCheckVersion(std::function<void(VersionResponseCallback)> callback) {
  using enum VersionResponseCallback;
  const Held<WebRequest> request = versionUrl.empty() ? GameServer::Get("/Brindlemoor/VersionChecker.php")
                                                      : WebRequest::Get(versionUrl, GameServer::Headers());
  co_await request;
  const int newest = request->result == WebRequest::Result::Success
                         ? ReadVersion(JsonValue::Parse(request->body)["version"].Text())
                         : -1;
  // Any negative number counts as a failure.
  if (newest < 0) {
    Log("Failed to fetch version: " + GameServer::Describe(*request));
    callback(requestFailed);
    co_return;
  }
  Log("Server version: " + std::to_string(newest));
  // With 42 on the server, game version 41 needs an update, while 42 and 43 are up to date.
  callback(GetGameVersion() < newest ? needsUpdate : isUptoDate);
}
