/*
 * Passes messages to the general log and keeps the latest 300 in memory.
 */
#include "table/run/DebugWrapper.h"

#include "platform/base/Log.h"

List<std::string> DebugWrapper::logMessages;

void DebugWrapper::Log(const std::string& message) {
  ::Log(message);
  AddToLog(message);
}

void DebugWrapper::AddToLog(const std::string& message) {
  constexpr int most = 300;
  // With 300 kept, the oldest leaves before the next comes in.
  if (logMessages.Count() >= most) logMessages.RemoveAt(0);
  logMessages.Add(message);
}

List<std::string> DebugWrapper::GetLastLogs() { return logMessages; }
