#pragma once
#include <string>

#include "platform/base/List.h"

// The log of what the player's finger does with the cards. The last lines are kept: whoever looks into a
// fault asks for them here.
class DebugWrapper {
 public:
  static void Log(const std::string& message);
  static void AddToLog(const std::string& message);  // kept only, not written
  static List<std::string> GetLastLogs();            // the oldest first

 private:
  static List<std::string> logMessages;
};
