/*
 * Reports requestFailed to the callback at once, without asking a server.
 */
#include "live/VersionChecker.h"

DESCRIBE(VersionChecker)

Co VersionChecker::CoCheckVersion(std::function<void(VersionResponseCallback)> callback) {
  callback(VersionResponseCallback::requestFailed);
  co_return;
}
