#pragma once
#include <string>

#include "platform/base/Fields.h"

// Where the game finds the world outside: the addresses of content/data/online.json, which are empty in the
// repository. What needs an absent one ends as it does without a network.
struct OnlineSettings : Record {
  FIELDS(OnlineSettings)
  FIELD(std::string, gameServer);  // "https://...", without a slash at the end: our own scripts lie there
  FIELD(std::string,
        publicServer);  // the same of any that always answers: is there a connection, which day is it
  FIELD(std::string, promotion);   // the file that says which other game is shown
  FIELD(std::string, newsletter);  // pages that the player can open
  FIELD(std::string, chat);

  static Held<OnlineSettings>& Get();  // stand-ins put their own there
};
