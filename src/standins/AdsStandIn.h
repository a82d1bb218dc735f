#pragma once
#include "platform/device/Services.h"

// Advertisements that are over in a second, for tests and `./play --standins`. A test says how the next one
// ends; `Notice::Closed` is one that the player left too soon.
struct AdsStandIn : AdsService {
  Notice nextEnd = Notice::Rewarded;
  bool isReady = true;
  float seconds = 1;  // below 0 it never says that it has ended, as some do

  void Start(const std::string& appKey, const std::string& userId, Reply<std::string> done) override;
  void Load(Kind kind) override;
  bool IsReady(Kind) override { return isReady; }
  void Show(Kind kind, const std::string& placement) override;
};
