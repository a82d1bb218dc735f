#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/ChallengeData.h"

// The challenges. For now it only holds the one being played.
class ChallengesManager : public Manager<ChallengesManager> {
 public:
  Held<ChallengeData> currentChallengeData;
  FIELDS(ChallengesManager)
};
