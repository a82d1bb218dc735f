#pragma once
#include <string>

// As long as it exists the whole program writes and reads numbers, letters and dates as they do in that
// country: "de_DE". No part of the game asks for it, but any library on a phone may.
class Country {
 public:
  explicit Country(const std::string& name);  // throws when the system doesn't know it
  ~Country();
  Country(const Country&) = delete;
  Country& operator=(const Country&) = delete;
};
