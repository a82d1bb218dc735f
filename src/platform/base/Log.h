#pragma once
#include <functional>
#include <string>
#include <string_view>

// Diagnostic lines. The game switches them off at start-up, but never its errors.
void Log(const std::string& line);
void LogError(const std::string& line);
// For use inside a catch block. `whose`: the name of the object it happened to.
void LogCurrentError(const char* where, std::string_view whose = {});

// Runs something that the game has written: an error in it is logged and ends this call alone.
template <class Call>
void CallGuarded(const char* where, std::string_view whose, const Call& call) {
  try {
    call();
  } catch (...) {
    LogCurrentError(where, whose);
  }
}

class LogOutput {
 public:
  static void SetEnabled(bool enabled);  // plain lines; errors are written all the same
  static bool IsEnabled();
  static int ErrorCount();  // since the start: tests look at it
  // Hears every line as it is written, also while the output is off.
  static void SetListener(std::function<void(const std::string& line, bool isError)> listener);
  // Hears only the errors that nobody caught: for reports of crashes.
  static void SetUncaughtListener(std::function<void(const std::string& line)> listener);
};
