#pragma once
#include <charconv>
#include <functional>
#include <string>
#include <string_view>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// The running game's version, which is stamped into every saved run, and whether our server knows a newer
// one.
class VersionChecker : public Component {
 public:
  FIELDS(VersionChecker)
  ENUM(VersionResponseCallback, isUptoDate, needsUpdate, requestFailed)
  static constexpr std::string_view localVersion = "145";
  static int GetGameVersion() { return ReadVersion(localVersion); }

  FIELD(std::string, versionUrl);                                            // "": our own server's
  Co CoCheckVersion(std::function<void(VersionResponseCallback)> callback);  // called once

 private:
  static int ReadVersion(std::string_view text) {  // -1: it is none
    int version = -1;
    const char* const end = text.data() + text.size();
    const auto [at, error] = std::from_chars(text.data(), end, version);
    return error == std::errc() && at == end ? version : -1;
  }
};
