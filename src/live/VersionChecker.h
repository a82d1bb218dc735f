#pragma once

// The running game's version. Asking the server follows with the online services.
struct VersionChecker {
  static int GetGameVersion() { return 145; }
};
