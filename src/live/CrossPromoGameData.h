#pragma once
#include <string>

#include "platform/base/Fields.h"

// Another game of ours, as our server lists it.
struct CrossPromoGameData : Record {
  FIELDS(CrossPromoGameData)
  FIELD(std::string, gameName);
  FIELD(std::string, gameDesc);
  FIELD(std::string, gameIconURL);
  FIELD(std::string, storeURLiOS);
  FIELD(std::string, storeURLAndroid);
};

struct CrossPromoGameInfo : Record {
  FIELDS(CrossPromoGameInfo)
  FIELD(List<Held<CrossPromoGameData>>, crossPromoGameData);
};
