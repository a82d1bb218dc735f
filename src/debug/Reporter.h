#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Remembers the last lines of the log, also those that the game keeps to itself, and shows them on the
// screen, the newest first: a phone has no terminal.
class Reporter : public Component {
 public:
  void Show();
  FIELDS(Reporter)

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  List<std::string> lines;
};
