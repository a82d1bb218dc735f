#include "standins/StandIns.h"

#include "platform/base/Files.h"
#include "platform/base/Json.h"

namespace {

constexpr const char* file = "StandIns";

}  // namespace

StandIns::StandIns() {
  server.players = 130;  // more than a ranking shows
  server.FillShelf();
  games->players = 50;
  Services::games = games;
  Services::store = store;
  Services::ads = ads;
  std::string kept;
  if (Files::Exists(file) && Files::Read(file, kept)) ReadJson(kept, *server.state);
}

StandIns::~StandIns() {
  Files::Write(file, ToJson(*server.state));
  // Without this wait the program could end before the state is on disk.
  Files::WaitForDisk();
}
