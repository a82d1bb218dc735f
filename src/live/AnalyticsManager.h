/*
 * Declares calls for the events to be counted, from a game's start and end to quests and lessons,
 * with the facts passed in as plain values.
 */
#pragma once
#include "board/HeroData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "run/GameMode.h"

// Counts how the game is played. For now it tells nobody.
class AnalyticsManager : public Manager<AnalyticsManager> {
 public:
  void ReportGameStart(GameMode::Mode mode, HeroData::HeroName heroName, int difficulty);
  // The hero comes before the mode here, the reverse of ReportGameStart.
  void ReportGameWon(int gold, int vevozoAmount, int extraCurrency, HeroData::HeroName heroName,
                     GameMode::Mode gameMode, int difficulty);
  void ReportGameLost(HeroData::HeroName heroName, GameMode::Mode gameMode, int difficulty);
  void ReportDailyQuestCompleted(const std::string& dailyQuestType);
  void ReportUnlockMilestone20c20i();
  void ReportTutorialChapterCompleted(int chapterId);
  FIELDS(AnalyticsManager)
};
