/*
 * Looks up how a type of daily quest is counted, from one constant table. The type's own number is
 * the index of its row, so a caller gets a reference without a search. Through the member pointers
 * in that row, the same code can read or raise the right field of a quest record without a switch
 * over the types.
 */
#include "playerdata/QuestCounter.h"

const QuestCounter& QuestCounter::Of(DailyQuestData::DailyQuestType type) {
  using Type = DailyQuestData::DailyQuestType;
  using D = DailyQuestData;
  using R = RunStatistics;
  // The three rows with nullptr have no counter in RunStatistics, so ofRun must be tested before
  // it is used.
  static const QuestCounter counters[] = {
      {Type::winGame, 3, &D::winAmountNeeded, &D::currentWinAmount, nullptr, "#winAmount"},
      {Type::dealDamageAmount, 150, &D::damageAmountNeeded, &D::currentDamageAmount, &R::damageDealt,
       "#damage"},
      {Type::collectGoldAmount, 350, &D::goldCollectedAmountNeeded, &D::currentgoldCollectedAmount, nullptr,
       "#gold"},
      {Type::healHealthAmount, 150, &D::healthAmountNeeded, &D::currentHealthAmount, &R::healthHealed,
       "#health"},
      {Type::sellCardsAmount, 25, &D::cardsSoldAmountNeeded, &D::currentCardsSoldAmount, &R::cardsSold,
       "#cards"},
      {Type::blockDamageAmount, 50, &D::blockDamageAmountNeeded, &D::currentBlockDamageAmount,
       &R::damageBlocked, "#blockDamage"},
      {Type::defeatMonstersAmount, 35, &D::defeatMonstersAmountNeeded, &D::currentDefeatMonstersAmount,
       &R::defeatedMonsters, "#monsterCards"},
      {Type::castSpellsAmount, 20, &D::castSpellAmountNeeded, &D::currentCastSpellAmount, &R::spellsCasted,
       "#spells"},
      {Type::defeatBossesAmount, 5, &D::defeatBossesAmountNeeded, &D::currentDefeatBossesAmount,
       &R::bossesDefeated, "#bosses"},
      {Type::winGameAtDifficulty, 3, &D::winGamesAtDifficultyNeeded, &D::currentWinGamesAtDifficulty, nullptr,
       "#winAmount"},
      {Type::increaseCardValues, 50, &D::increaseCardValuesAmountNeeded, &D::currentIncreaseCardValuesAmount,
       &R::cardValuesIncreased, "#amount"},
  };
  // Only the number of rows is checked. Two rows that change places still compile, and each type
  // would then get the other's goal and fields.
  static_assert(std::size(counters) == countOf<Type>, "each type has its row, in their order");
  return counters[int(type)];
}
