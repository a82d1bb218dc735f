#pragma once

// What a run has counted since it began, for the quests of the day. The saved run keeps it.
struct RunStatistics {
  int healthHealed = 0, damageDealt = 0, damageBlocked = 0, defeatedMonsters = 0, spellsCasted = 0,
      cardValuesIncreased = 0, cardsSold = 0, bossesDefeated = 0;
};
