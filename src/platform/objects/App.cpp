/*
 * `Fail` returns to its caller, as `Quit` merely raises a flag.
 */
#include "platform/objects/App.h"

#include "platform/base/Log.h"

Event<> App::onPaused, App::onResumed, App::onQuitting;

void App::Fail(const std::string& reason) {
  LogError(reason);
  exitStatus = 1;
  Quit();
}
