#pragma once
#include <string>

#include "platform/base/Fields.h"

// The level of Vevozo's bag as an older rule counted it.
struct VevozoUpgradeData : Record {
  FIELDS(VevozoUpgradeData)
  FIELD(int, currentUpgradeLevel) = 0;
  FIELD(int, maxUpgradeLevel) = 3;
};

struct VevozoBoostCooldown : Record {
  FIELDS(VevozoBoostCooldown)
  FIELD(std::string, cooldownTimeString);
};
