#include "live/AnalyticsManager.h"

DESCRIBE(AnalyticsManager)

void AnalyticsManager::ReportGameStart(GameMode::Mode, HeroData::HeroName, int) {}
