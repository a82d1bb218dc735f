#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"
#include "playerdata/ChallengeData.h"

// The challenges. For now it only holds the one being played.
class ChallengesManager : public Manager<ChallengesManager> {
 public:
  Held<ChallengeData> currentChallengeData;
  FIELDS(ChallengesManager)
};
