/*
 * Teaching counts as over without lessons or after the introduction.
 */
#include "playerdata/Teaching.h"

#include "playerdata/Player.h"

bool IsTutorialDone() { return !Teaching::hasLessons || Records().hasShownTutorialIntroduction; }
