#pragma once
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"

// One of the day's three quests. Only the goal and the progress of its own type are used.
//
// A new type needs its name and its two numbers here and its row in QuestCounter.cpp; what it counts, as a
// number of RunStatistics.h that the saved run keeps (GameSaveData.h, table/run/GameSaveController.cpp);
// and its texts (<name>.name, dailyquest.<name>). RewardsTest.cpp names the quests of a day: from a new
// type on, they are others.
struct DailyQuestData : Record {
  FIELDS(DailyQuestData)
  ENUM(DailyQuestType, winGame, dealDamageAmount, collectGoldAmount, healHealthAmount, sellCardsAmount,
       blockDamageAmount, defeatMonstersAmount, castSpellsAmount, defeatBossesAmount, winGameAtDifficulty,
       increaseCardValues)

  FIELD(bool, questCompleted) = false;
  FIELD(bool, questRerolled) = false;
  FIELD(DailyQuestType, dailyQuestType) = DailyQuestType::winGame;
  FIELD(GameMode::Mode, gameMode) = GameMode::Mode::classic;  // of `winGame`
  FIELD(List<GameMode::Mode>, gameModes);                     // of the others
  FIELD(int, difficulty) = 0;
  FIELD(List<HeroData::HeroName>, heroNames);  // any of them; none for `winGame` in a classic mode
  FIELD(int, rewardAmount) = 0;
  FIELD(int, winAmountNeeded) = 0;
  FIELD(int, currentWinAmount) = 0;
  FIELD(int, damageAmountNeeded) = 0;
  FIELD(int, currentDamageAmount) = 0;
  FIELD(int, healthAmountNeeded) = 0;
  FIELD(int, currentHealthAmount) = 0;
  FIELD(int, cardsSoldAmountNeeded) = 0;
  FIELD(int, currentCardsSoldAmount) = 0;
  FIELD(int, goldCollectedAmountNeeded) = 0;
  FIELD(int, currentgoldCollectedAmount) = 0;
  FIELD(int, blockDamageAmountNeeded) = 0;
  FIELD(int, currentBlockDamageAmount) = 0;
  FIELD(int, defeatMonstersAmountNeeded) = 0;
  FIELD(int, currentDefeatMonstersAmount) = 0;
  FIELD(int, currentCastSpellAmount) = 0;
  FIELD(int, castSpellAmountNeeded) = 0;
  FIELD(int, defeatBossesAmountNeeded) = 0;
  FIELD(int, currentDefeatBossesAmount) = 0;
  FIELD(int, winGamesAtDifficultyNeeded) = 0;
  FIELD(int, currentWinGamesAtDifficulty) = 0;
  FIELD(int, requiredDifficulty) = 0;  // the lowest that counts
  FIELD(int, increaseCardValuesAmountNeeded) = 0;
  FIELD(int, currentIncreaseCardValuesAmount) = 0;
};

// A quest before and after a run, for a banner that shows its progress. Not saved; spare.
struct DailyQuestCompletionData : Kept {
  Held<DailyQuestData> newDailyQuestData, oldDailyQuestData;
  DailyQuestCompletionData(Held<DailyQuestData> oldDailyQuestData, Held<DailyQuestData> newDailyQuestData)
      : newDailyQuestData(std::move(newDailyQuestData)), oldDailyQuestData(std::move(oldDailyQuestData)) {}
};
