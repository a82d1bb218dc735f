/*
 * Reads the online addresses once, at the first call, and shares them.
 */
#include "online/OnlineSettings.h"

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"

DESCRIBE(OnlineSettings)

Held<OnlineSettings>& OnlineSettings::Get() {
  static Held<OnlineSettings> settings = [] {
    const Held<OnlineSettings> read = New<OnlineSettings>();
    if (!ReadJson(Assets::Read("data/online.json"), *read)) LogError("data/online.json can't be read");
    return read;
  }();
  // Returned by reference, so a caller can replace the record for everyone.
  return settings;
}
