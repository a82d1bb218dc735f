/*
 * Accepts reports of games, daily quests, milestones and tutorial chapters and does nothing with
 * them: every body is empty, so a call has no effect.
 */
#include "live/AnalyticsManager.h"

DESCRIBE(AnalyticsManager)

void AnalyticsManager::ReportGameStart(GameMode::Mode, HeroData::HeroName, int) {}
void AnalyticsManager::ReportGameWon(int, int, int, HeroData::HeroName, GameMode::Mode, int) {}
void AnalyticsManager::ReportGameLost(HeroData::HeroName, GameMode::Mode, int) {}
void AnalyticsManager::ReportDailyQuestCompleted(const std::string&) {}
void AnalyticsManager::ReportUnlockMilestone20c20i() {}
void AnalyticsManager::ReportTutorialChapterCompleted(int) {}
