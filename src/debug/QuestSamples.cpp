/*
 * Builds daily quests in chosen states and shows them in the quest menu, or in the banner that
 * reports progress. Each Sample registers itself under its name when it is constructed, and its
 * function runs later, once its scene is ready. Quest makes a single quest from a type and a share
 * done; Show puts a list of them into the player's data and opens the menu on it.
 */
#include "debug/Sample.h"
#include "gamedata/DailyDate.h"
#include "live/DailyQuestMenuController.h"
#include "platform/base/Json.h"
#include "playerdata/BallancingData.h"
#include "playerdata/Player.h"
#include "playerdata/QuestCounter.h"
#include "reveals/DailyQuestProgressItemController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

namespace {

using Type = DailyQuestData::DailyQuestType;

// The counter of the type says which two fields hold the goal and the progress, so one function
// serves each type used here. The progress is cut to a whole number: 0.9 of a goal of 25 gives 22.
// Only a share of 1 or more marks the quest as completed.
Held<DailyQuestData> Quest(Type type, float shareDone) {
  const Held<DailyQuestData> quest = New<DailyQuestData>();
  const QuestCounter& counter = QuestCounter::Of(type);
  quest->dailyQuestType = type;
  (*quest).*counter.needed = counter.goal;
  (*quest).*counter.current = int(shareDone * float(counter.goal));
  quest->questCompleted = shareDone >= 1;
  quest->requiredDifficulty = 4;
  quest->rewardAmount = BallancingData::freeCurrencyDailyQuestValue;
  quest->gameMode = GameMode::Mode::standardDraft;
  quest->gameModes = {GameMode::Mode::standard, GameMode::Mode::standardConstructed};
  quest->heroNames = {HeroName::Froggo, HeroName::Asassin};
  return quest;
}

// Display takes no quests, so they have to lie in the player's data, unlocked and dated today,
// before the menu is created.
void Show(const List<Held<DailyQuestData>>& quests) {
  PersistentDataManager& player = Player();
  player.unlocks->dailyQuestsUnlocked = true;
  player.generalSaveData->dailyQuests = quests;
  player.generalSaveData->currentDailyQuestDateString = WriteDailyDate(DateTime::Now());
  Create<DailyQuestMenuController>("DailyQuestMenu")->Display();
}

// One that has begun, one that is done, one that was exchanged.
const Sample quests("DailyQuestMenu", "MainScene", [] {
  const Held<DailyQuestData> exchanged = Quest(Type::winGameAtDifficulty, 0);
  exchanged->questRerolled = true;
  Show({Quest(Type::dealDamageAmount, 0.4f), Quest(Type::sellCardsAmount, 1), exchanged});
});
const Sample questsOfRun("DailyQuestMenu.run", RunStart{.mode = GameMode::Mode::standard}, [] {
  GameController& run = Game();
  run.damageDealt = 38;
  run.gold = 61;
  Show({Quest(Type::dealDamageAmount, 0.4f), Quest(Type::collectGoldAmount, 0.9f), Quest(Type::winGame, 0)});
});
const Sample banner("DailyQuestProgressItem", "MainScene", [] {
  const Held<DailyQuestData> before = New<DailyQuestData>();
  before->dailyQuestType = DailyQuestData::DailyQuestType::sellCardsAmount;
  before->cardsSoldAmountNeeded = 25;
  before->currentCardsSoldAmount = 10;
  // A copy, not a second handle: otherwise raising the count to 21 would also change the 10 that
  // the banner starts from.
  const Held<DailyQuestData> after = Clone(before);
  after->currentCardsSoldAmount = 21;
  Create<DailyQuestProgressItemController>("DailyQuestProgressItem")->Display(before, after);
});

}  // namespace
