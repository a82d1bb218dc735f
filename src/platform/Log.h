#pragma once
#include <functional>
#include <string>

// Diagnostic lines. The game switches them off at start-up; errors are always kept for the bug report.
void Log(const std::string& line);
void LogError(const std::string& line);
void LogCurrentError(const char* where);  // for use inside a catch block

class LogOutput {
 public:
  static void SetEnabled(bool enabled);  // plain lines; errors are written all the same
  static bool IsEnabled();
  static int ErrorCount();  // since the start: tests look at it
  // Hears every line as it is written, also while the output is off.
  static void SetListener(std::function<void(const std::string& line, bool isError)> listener);
};
