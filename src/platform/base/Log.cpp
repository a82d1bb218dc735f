#include "platform/base/Log.h"

#include <cstdio>
#include <exception>

namespace {
bool isEnabled = true;
int errorCount = 0;
std::function<void(const std::string&, bool)> listener;
std::function<void(const std::string&)> uncaughtListener;

void Write(const std::string& line, bool isError) {
  if (isError || isEnabled) std::fprintf(stderr, "%s%s\n", isError ? "error: " : "", line.c_str());
  if (listener) listener(line, isError);
}
}  // namespace

void Log(const std::string& line) {
  if (isEnabled || listener) Write(line, false);
}

void LogError(const std::string& line) {
  ++errorCount;
  Write(line, true);
}

void LogCurrentError(const char* where, std::string_view whose) {
  std::string line = where;
  if (!whose.empty()) line.append(" of '").append(whose).append("'");
  try {
    throw;
  } catch (const std::exception& error) {
    line.append(": ").append(error.what());
  } catch (...) {
    line += ": an unknown error";
  }
  LogError(line);
  if (uncaughtListener) uncaughtListener(line);
}

void LogOutput::SetEnabled(bool enabled) { isEnabled = enabled; }
bool LogOutput::IsEnabled() { return isEnabled; }
int LogOutput::ErrorCount() { return errorCount; }
void LogOutput::SetListener(std::function<void(const std::string&, bool)> heard) {
  listener = std::move(heard);
}
void LogOutput::SetUncaughtListener(std::function<void(const std::string&)> heard) {
  uncaughtListener = std::move(heard);
}
