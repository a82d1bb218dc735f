#pragma once
#include "playerdata/DailyQuestData.h"
#include "playerdata/RunStatistics.h"

// How each type of quest counts: its goal, where the record keeps it, what a won run adds, and the word of its
// description that stands for the goal.
struct QuestCounter {
  DailyQuestData::DailyQuestType type;
  int goal;
  int DailyQuestData::*needed;
  int DailyQuestData::*current;
  int RunStatistics::*ofRun;  // none: the run itself, or its gold
  const char* placeholder;

  static const QuestCounter& Of(DailyQuestData::DailyQuestType type);
};
