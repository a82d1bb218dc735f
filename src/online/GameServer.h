#pragma once
#include <string>

#include "platform/device/Web.h"

// How our own web server's scripts are asked: `path` is "/id/getID.php" or the like, and all fields are
// texts. What the answer means is up to whoever asks.
class GameServer {
 public:
  static Held<WebRequest> Get(const std::string& path);
  static Held<WebRequest> Post(const std::string& path, WebRequest::Fields form);
  static WebRequest::Fields Headers();  // also of some requests to other servers

  static std::string ReadId(const WebRequest& request);  // "" when the answer isn't one

  // For the log: how it ended, but never what was said. Whoever knows a player's id can act for him.
  static std::string Describe(const WebRequest& request);
};
