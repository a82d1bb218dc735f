#pragma once
#include "platform/base/Event.h"
#include "playerdata/AchievementSetData.h"
#include "playerdata/DailyQuestData.h"
#include "playerdata/Gains.h"

// What the player's records have to tell. Banners, statistics, the phone's game service, the copy in the
// cloud, the store and the menus join what concerns them; the records know none of them.
struct RecordEvents {
  // They are there: at each start, and each time that others have taken their place. Managers that join it
  // must be made before the records are (content/templates/Managers.xml).
  static inline Event<> OnLoaded;
  // Others have taken the place of the player's, as those from the cloud do. Whoever has begun something by
  // the old ones begins anew, as at the start of the app.
  static inline Event<> OnReplaced;
  static inline Event<> OnProgress;  // he has come further: the copy in the cloud is behind

  static inline Event<> OnGoldChanged;     // Vevozo's gold, or how much he can carry
  static inline Event<> OnMoneyChanged;    // gold or treasure: what the player can pay with
  static inline Event<> OnVevozoReset;     // time has emptied Vevozo, or the main menu shows his gold
  static inline Event<int> OnGoldMissing;  // so much for what he wants

  static inline Event<Banner> OnGained;  // all that has no event of its own below
  static inline Event<> OnVariantDrawn;  // a spell card has got a new look by chance, as from a chest
  static inline Event<> OnMilestone;     // 20 spells and 20 items are collected
  static inline Event<AchievementData::AchievementName> OnAchievementCompleted;
  static inline Event<AchievementSetData::AchievementSetName> OnAchievementSetUnlocked;
  // A won run has counted towards a quest of the day: what that was before, and is now.
  static inline Event<Held<DailyQuestData>, Held<DailyQuestData>> OnQuestCounted;

  static inline Event<> OnKeptRunGone;  // the player can't go on with it any more
};
