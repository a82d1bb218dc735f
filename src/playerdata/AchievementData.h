/*
 * Keeps one achievement's name and state; the sets pick their achievements by the number of the
 * name, so the order of the names matters.
 */
#pragma once
#include "platform/base/Fields.h"

// One achievement and whether the player has it.
struct AchievementData : Record {
  FIELDS(AchievementData)
  ENUM(AchievementName, achievement1, achievement2, achievement3, achievement4, achievement5, achievement6,
       achievement7, achievement8, achievement9, achievement10, achievement11, achievement12, achievement13,
       achievement14, achievement15, achievement16, achievement17, achievement18, achievement19,
       achievement20, achievement21, achievement22, achievement23, achievement24, achievement25,
       achievement26, achievement27, achievement28, achievement29, achievement30, achievement31,
       achievement32, achievement33, achievement34, achievement35, achievement36)

  FIELD(AchievementName, achievementName) = AchievementName::achievement1;
  // Set by `Unlocks::CompleteAchievement`, which passes over those that already have it.
  FIELD(bool, isCompleted) = false;

  // Has to be written out, since the constructor below would otherwise take it away, and `New` is
  // called without a name.
  AchievementData() = default;
  explicit AchievementData(AchievementName achievementName) : achievementName(achievementName) {}
};
