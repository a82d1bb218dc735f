/*
 * Two plain records without methods, nested in a struct that only gives them a common scope: a
 * short one with two counters and a longer one for a single run. Each field but the text has a
 * written default, so a new record is complete before anything is set.
 */
#pragma once
#include <string>

#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"

// The records of an older rule for a run's chests. The save keeps them; nothing reads or writes them.
struct RewardChestPityManager {
  struct RewardChestGlobalState : Record {
    FIELDS(RewardChestGlobalState)
    FIELD(int, meterPoints) = 0;
    FIELD(int, runIndex) = 0;
  };

  struct RewardChestRunState : Record {
    // runId needs no default, since a std::string starts empty.
    FIELDS(RewardChestRunState)
    FIELD(std::string, runId);
    FIELD(GameMode::Mode, mode) = GameMode::Mode::classic;
    FIELD(GameMode::ModeVariant, variant) = GameMode::ModeVariant::normal;
    FIELD(HeroData::HeroName, heroName) = HeroData::HeroName::Froggo;
    FIELD(int, difficultyTier) = 0;
    FIELD(bool, hasBoss) = false;
    FIELD(int, totalDeckCardsThisRun) = 0;
    FIELD(int, dealtSoFar) = 0;
    FIELD(bool, eligibleReached) = false;
    FIELD(bool, awarded50) = false;
    FIELD(bool, awarded75) = false;
    FIELD(bool, awardedBoss) = false;
    FIELD(bool, awardedWin) = false;
    FIELD(bool, decisionMade) = false;
    FIELD(bool, shouldSpawnChestThisRun) = false;
    FIELD(int, insertAfterAdditionalDeals) = 0;
    FIELD(int, seed) = 0;
    FIELD(int, runIndexAtStart) = 0;
  };
};
