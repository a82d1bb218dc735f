#pragma once
#include "playerdata/AchievementData.h"

// Three achievements; whoever has them all may claim the set's reward: a dealer's look or a tavern.
struct AchievementSetData : Record {
  FIELDS(AchievementSetData)
  ENUM(AchievementSetName, AchievementSet1, AchievementSet2, AchievementSet3, AchievementSet4,
       AchievementSet5, AchievementSet6, AchievementSet7, AchievementSet8, AchievementSet9, AchievementSet10,
       AchievementSet11, AchievementSet12)
  ENUM(SetRewardType, Dealer, Tavern)
  ENUM(SetReward, HoerniClassic, DealerSkeleton, DealerAutomaton, DealerMogor, DealerSoulEater,
       DealerGoblinQueen, TavernThiefsHideout, TavernGnarledRoot, TavernCandleCavern, TavernFrozenInn,
       TavernTinkersDen, TavernNightingalesRest)

  FIELD(AchievementSetName, achievementSetName) = AchievementSetName::AchievementSet1;
  FIELD(SetRewardType, setRewardType) = SetRewardType::Dealer;
  FIELD(SetReward, setReward) = SetReward::HoerniClassic;
  FIELD(List<Held<AchievementData>>, achievements);
  FIELD(bool, isCompleted) = false;  // all three are
  FIELD(bool, isUnlocked) = false;   // the player has claimed the reward
  FIELD(bool, isActive) = false;     // and uses it
};
