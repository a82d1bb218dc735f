#pragma once
#include "standins/AdsStandIn.h"
#include "standins/GameServicesStandIn.h"
#include "standins/ServerStandIn.h"
#include "standins/StoreStandIn.h"

// What `./play --standins` switches on: the world outside, played inside the game, so that everything which
// needs it can be tried. The server remembers its players' games from one start to the next.
class StandIns {
 public:
  StandIns();
  ~StandIns();
  StandIns(const StandIns&) = delete;
  StandIns& operator=(const StandIns&) = delete;

  ServerStandIn server;
  Held<GameServicesStandIn> games = New<GameServicesStandIn>();
  Held<StoreStandIn> store = New<StoreStandIn>();
  Held<AdsStandIn> ads = New<AdsStandIn>();
};
