/*
 * Hands a returning player up to four gifts in a fixed order, one for each look at most. The look
 * waits for the records, the main menu and the end of any chests, then compares the saved step and
 * moment with the table of steps and starts that step's gift. A gift announces itself, waits for
 * the hint to end, and only then moves the step on and gives. When the records are replaced, both
 * routines are stopped and the look starts again.
 */
#include "reveals/ReturnRewardManager.h"

#include "app/LoadManager.h"
#include "gamedata/ListExtensions.h"
#include "gamedata/Names.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "playerdata/SavedMoment.h"
#include "reveals/CardUnlockMenuController.h"
#include "reveals/ItemUnlockMenuController.h"

DESCRIBE(ReturnRewardManager)

namespace {

// In seconds, the unit in which the passed time is measured.
constexpr int64_t anHour = 3600;
// The saved returnStep is an index into the table below, so a row put in or moved changes what
// existing saves mean.
struct Step {
  int64_t wait;  // since the step before
  void (ReturnRewardManager::*grant)();
};
// Each wait runs from the moment the gift before was handed out. The last gift thus comes at least
// 6 + 12 + 24 = 42 hours after the first.
constexpr Step steps[] = {{0, &ReturnRewardManager::GrantFirstReturnReward},
                          {6 * anHour, &ReturnRewardManager::GrantSixHourReward},
                          {12 * anHour, &ReturnRewardManager::GrantTwelveHourReward},
                          {24 * anHour, &ReturnRewardManager::GrantTwentyForHourReward}};

}  // namespace

void ReturnRewardManager::OnStarted() {
  Begin();
  RecordEvents::OnReplaced.Join(this, [this] { Begin(); });
}

// A gift that was chosen for other records isn't handed out any more.
void ReturnRewardManager::Begin() {
  // A gift stopped during its announcement has not yet changed the step or the records.
  Stop(gift);
  Stop(look);
  look = Start(this, CoInit());
}

Co ReturnRewardManager::CoInit() {
  co_await Until([] { return Player().isInit; });
  co_await LoadManager::CoWaitForMainMenu();
  // Both are asked in one test, since the player may leave the menu while chests are being shown.
  co_await Until([] { return LoadManager::IsInMainMenu() && !ChestManager::IsShowingChests(); });
  HandleReturnRewardsOnLaunch();
}

// Marks the records so that the next start counts as a return. Records that aren't loaded yet are
// neither marked nor saved.
void ReturnRewardManager::OnQuitting() {
  if (!Player().isInit) return;
  Records().hasPlayedBefore = true;
  Player().Save();
}

void ReturnRewardManager::HandleReturnRewardsOnLaunch() {
  GeneralSaveData& save = Records();
  if (!save.hasShownTutorialIntroduction) return;
  // The first start only leaves the mark; the gifts begin with a later one.
  if (!save.hasPlayedBefore) {
    save.hasPlayedBefore = true;
    Player().Save();
    return;
  }
  // After the fourth gift returnStep is 4, which is past the table, and nothing more is given. A
  // negative value ends here too.
  if (save.returnStep < 0 || save.returnStep >= int(std::size(steps))) return;
  const Step& step = steps[save.returnStep];
  // With returnStep 1 and a moment 5 hours ago, 18000 is less than 21600 and nothing happens;
  // after 7 hours, 25200 is enough. A moment that can't be read counts as the year 1, so its wait
  // is long over.
  const int64_t passed = DateTime::UtcNow().seconds - ReadDateTime(save.lastReturnDateTimeString).seconds;
  // The saved moment lies ahead of the clock. The step stays and its wait starts again from now,
  // or the player would have to wait until the clock had caught up.
  if (passed < 0) return SaveStage(save.returnStep, DateTime::UtcNow());  // the clock was wrong once
  if (save.returnStep == 0 || passed >= step.wait) (this->*step.grant)();
}

DateTime ReturnRewardManager::ReadDateTime(const std::string& dateTimeString) {
  DateTime utc;  // the year 1, if it can't be read
  ReadSavedMoment(dateTimeString, utc);
  return utc;
}

// Changes the records only; the save is left to the caller.
void ReturnRewardManager::SetStage(int newStage, DateTime nowUtc) {
  GeneralSaveData& save = Records();
  save.returnStep = newStage;
  save.lastReturnDateTimeString = WriteSavedMoment(nowUtc);
}

void ReturnRewardManager::SaveStage(int newStage, DateTime nowUtc) {
  SetStage(newStage, nowUtc);
  Player().Save();
}

// The step is over when its gift is handed out: one save holds both.
void ReturnRewardManager::FinishStep() { SetStage(Records().returnStep + 1, DateTime::UtcNow()); }

// ---------------------------------------------------------------- which gift

void ReturnRewardManager::GrantFirstReturnReward() {
  // With up to ten purchased spells the gift is a card, from eleven on a chest.
  const bool ownsFew = Player().unlocks->GetAllPurchasedSpellCardNames().Count() <= 10;
  gift = Start(this, ownsFew ? CoGiveCardReward() : CoGiveChestReward(false));
}
void ReturnRewardManager::GrantSixHourReward() {
  // Five items still bring another item, six bring a chest.
  const bool ownsFew = Player().unlocks->GetAllPurchasedItems().Count() < 6;
  gift = Start(this, ownsFew ? CoGiveItemReward() : CoGiveChestReward(false));
}
// The only step that asks for a variant.
void ReturnRewardManager::GrantTwelveHourReward() { gift = Start(this, CoGiveChestReward(true)); }
void ReturnRewardManager::GrantTwentyForHourReward() { gift = Start(this, CoGiveChestReward(false)); }

// ---------------------------------------------------------------- handing it out

Co ReturnRewardManager::CoAnnounce() {
  // Set before the event is raised: a listener that clears it at once would otherwise be
  // overruled, and the wait below would not end.
  tutorialPopupActive = true;
  OnGiftReady.Raise();
  co_await Until([this] { return !tutorialPopupActive; });
  // Chests may have turned up while the hint was on screen.
  co_await Until([] { return !ChestManager::IsShowingChests(); });
}

Co ReturnRewardManager::CoGiveCardReward() {
  co_await CoAnnounce();
  const List<SpellName> spells = Player().GetPossibleCardsToUnlockFromCollection();
  const SpellName spell = ListExtensions::GetRandom(spells);
  // FinishStep doesn't save, and no save of its own follows here, so the step has to be set before
  // the unlocking.
  FinishStep();
  Player().unlocks->UnlockSpellCard(spell, true);
  const Held<CardUnlockMenuController> menu = Create<CardUnlockMenuController>(CardUnlockMenuPrefab);
  menu->Display(spell);
  co_await Until([menu] { return menu->isOpened || !menu; });
}

Co ReturnRewardManager::CoGiveItemReward() {
  co_await CoAnnounce();
  const List<ItemName> items = Player().GetPossibleItemsToUnlockFromCollection();
  const ItemName item = ListExtensions::GetRandom(items);
  FinishStep();
  Player().unlocks->UnlockItem(item, true);
  const Held<ItemUnlockMenuController> menu = Create<ItemUnlockMenuController>(ItemUnlockMenuPrefab);
  menu->Display(GameDataManager::Instance->GetInventoryItemDataFromName(item));
  co_await Until([menu] { return menu->isOpened || !menu; });
}

// Doesn't open the chest itself: it adds it to pendingChestUnlockData, from which PendingChests
// shows it when its turn comes.
Co ReturnRewardManager::CoGiveChestReward(bool shouldBeVariant) {
  co_await CoAnnounce();
  const CardType type = ListExtensions::GetRandom(ChestManager::ChestTypes());
  Records().pendingChestUnlockData.Add(New<PendingChestUnlockData>(New<CardData>(CardClass::chest, 0, type),
                                                                   ChestManager::ChestSource::RunRandom, true,
                                                                   shouldBeVariant, false, false, false));
  // Chest and step are both in the records before the save, so neither is stored without the
  // other.
  FinishStep();
  Player().Save();
  co_await Until([] { return !ChestManager::IsShowingChests(); });
}
