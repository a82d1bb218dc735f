/*
 * Starts the analytics service with collecting switched off and, once it runs, passes uncaught
 * errors on to it.
 */
#include "services/FireBaseManager.h"

#include "platform/base/Log.h"
#include "platform/device/Services.h"

DESCRIBE(FireBaseManager)

void FireBaseManager::OnInstanceCreated() {
  Services::analytics->SetCollecting(false);
  Services::analytics->Start({this, [this](const std::string& error) {
                                // `isInit` stays false then, and `AnalyticsManager`, which waits
                                // for it, never starts to count.
                                if (!error.empty()) return Log("analytics can't start: " + error);
                                LogOutput::SetUncaughtListener([](const std::string& line) {
                                  Services::analytics->ReportError(line, true);
                                });
                                isInit = true;
                                Log("analytics have started");
                              }});
}

void FireBaseManager::OnInstanceDestroyed() { LogOutput::SetUncaughtListener(nullptr); }
