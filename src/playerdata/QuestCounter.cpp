#include "playerdata/QuestCounter.h"

#include "table/run/GameController.h"

const QuestCounter& QuestCounter::Of(DailyQuestData::DailyQuestType type) {
  using Type = DailyQuestData::DailyQuestType;
  using D = DailyQuestData;
  using G = GameController;
  static const QuestCounter counters[] = {
      {Type::winGame, 3, &D::winAmountNeeded, &D::currentWinAmount, nullptr, "#winAmount"},
      {Type::dealDamageAmount, 150, &D::damageAmountNeeded, &D::currentDamageAmount, &G::damageDealt,
       "#damage"},
      {Type::collectGoldAmount, 350, &D::goldCollectedAmountNeeded, &D::currentgoldCollectedAmount, nullptr,
       "#gold"},
      {Type::healHealthAmount, 150, &D::healthAmountNeeded, &D::currentHealthAmount, &G::healthHealed,
       "#health"},
      {Type::sellCardsAmount, 25, &D::cardsSoldAmountNeeded, &D::currentCardsSoldAmount, &G::cardsSold,
       "#cards"},
      {Type::blockDamageAmount, 50, &D::blockDamageAmountNeeded, &D::currentBlockDamageAmount,
       &G::damageBlocked, "#blockDamage"},
      {Type::defeatMonstersAmount, 35, &D::defeatMonstersAmountNeeded, &D::currentDefeatMonstersAmount,
       &G::defeatedMonsters, "#monsterCards"},
      {Type::castSpellsAmount, 20, &D::castSpellAmountNeeded, &D::currentCastSpellAmount, &G::spellsCasted,
       "#spells"},
      {Type::defeatBossesAmount, 5, &D::defeatBossesAmountNeeded, &D::currentDefeatBossesAmount,
       &G::bossesDefeated, "#bosses"},
      {Type::winGameAtDifficulty, 3, &D::winGamesAtDifficultyNeeded, &D::currentWinGamesAtDifficulty, nullptr,
       "#winAmount"},
      {Type::increaseCardValues, 50, &D::increaseCardValuesAmountNeeded, &D::currentIncreaseCardValuesAmount,
       &G::cardValuesIncreased, "#amount"},
  };
  static_assert(std::size(counters) == countOf<Type>, "each type has its row, in their order");
  return counters[int(type)];
}
