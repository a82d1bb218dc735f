/*
 * Builds requests to the game server and reads what comes back. Get and Post return without
 * waiting: the caller awaits the request and only then hands it to ReadId or Describe. The path is
 * put straight behind the address, so it must begin with a slash.
 */
#include "online/GameServer.h"

#include <algorithm>

#include "online/OnlineSettings.h"

Held<WebRequest> GameServer::Get(const std::string& path) {
  return WebRequest::Get(OnlineSettings::Get()->gameServer + path, Headers());
}

Held<WebRequest> GameServer::Post(const std::string& path, WebRequest::Fields form) {
  return WebRequest::Post(OnlineSettings::Get()->gameServer + path, std::move(form), Headers());
}

WebRequest::Fields GameServer::Headers() {
  return {{"User-Agent", "Mozilla/5.0 (Windows NT 10.0; Win64; x64; rv:69.0) Gecko/20100101 Firefox/69.0"}};
}

// An error page or a refusal would go into every request from then on.
std::string GameServer::ReadId(const WebRequest& request) {
  constexpr size_t longest = 128;
  std::string id = request.body;
  // Blanks and line ends go first, so "abc12\r\n" is read as "abc12". The tests below then see the
  // bare text: "<html>" fails on its first character.
  std::erase_if(id, [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); });
  const bool isId = request.result == WebRequest::Result::Success && id.size() <= longest &&
                    id.find("RESULT_FAIL") == std::string::npos &&
                    std::all_of(id.begin(), id.end(), [](char c) { return c > ' ' && c < 127 && c != '<'; });
  return isId ? id : "";
}

std::string GameServer::Describe(const WebRequest& request) {
  return request.error.empty() ? "status " + std::to_string(request.status) + ", " +
                                     std::to_string(request.body.size()) + " bytes"
                               : request.error;
}
