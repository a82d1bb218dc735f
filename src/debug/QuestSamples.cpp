#include "debug/Sample.h"
#include "live/DailyQuestMenuController.h"
#include "live/DailyQuestProgressItemController.h"
#include "platform/base/Json.h"
#include "playerdata/DailyQuestManager.h"
#include "playerdata/PersistentDataManager.h"

namespace {

// One that has begun, one that is done, one that waits.
void GiveQuests() {
  DailyQuestManager& manager = *DailyQuestManager::Instance;
  PersistentDataManager::Instance->unlocks->dailyQuestsUnlocked = true;
  Start(&manager, manager.CoUpdateDailyQuests(true));
}

const Sample quests("DailyQuestMenu", "MainScene", [] {
  GiveQuests();
  Create<DailyQuestMenuController>("DailyQuestMenu")->Display();
});
const Sample banner("DailyQuestProgressItem", "MainScene", [] {
  const Held<DailyQuestData> before = New<DailyQuestData>();
  before->dailyQuestType = DailyQuestData::DailyQuestType::sellCardsAmount;
  before->cardsSoldAmountNeeded = 25;
  before->currentCardsSoldAmount = 10;
  const Held<DailyQuestData> after = Clone(before);
  after->currentCardsSoldAmount = 21;
  Create<DailyQuestProgressItemController>("DailyQuestProgressItem")->Display(before, after);
});

}  // namespace
