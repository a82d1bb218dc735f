#pragma once
#include <functional>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// The running game's version, and whether the server knows a newer one. For now it never answers.
class VersionChecker : public Component {
 public:
  ENUM(VersionResponseCallback, isUptoDate, needsUpdate, requestFailed)
  static int GetGameVersion() { return 145; }
  Co CoCheckVersion(std::function<void(VersionResponseCallback)> callback);  // called once
  FIELDS(VersionChecker)
};
