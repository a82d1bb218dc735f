#include "reveals/PendingChests.h"

#include "app/LoadManager.h"
#include "platform/base/Log.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "reveals/ChestUnlockMenuController.h"

DESCRIBE(PendingChests)

using Chest = Held<PendingChestUnlockData>;

static List<Chest>& Waiting() { return Records().pendingChestUnlockData; }

void PendingChests::OnStarted() {
  Begin();
  RecordEvents::OnReplaced.Join(this, [this] { Begin(); });
}

// A chest that is open belongs to the records that were there.
void PendingChests::Begin() {
  Stop(showing);
  if (const Ref<Reveal> open = std::exchange(ChestManager::Instance->chestUnlockMenu, nullptr))
    Destroy(open->object);
  showing = Start(this, CoChestUnlockCheck());
}

Co PendingChests::CoChestUnlockCheck() {
  co_await Until([] { return PersistentDataManager::Instance && Player().isInit; });
  // The banners that these chests were waiting for are gone with the last session.
  bool hasReleased = false;
  for (const Chest& chest : Waiting())
    if (chest && std::exchange(chest->awaitingNotification, false)) hasReleased = true;
  if (hasReleased) Player().Save();
  co_await NextFrame();
  for (;;) {
    const std::string scene = LoadManager::Instance ? LoadManager::Instance->GetCurrentScene() : "";
    const int index = Waiting().FindIndex(ChestManager::CanBeShown);
    if (scene.empty() || scene == "SplashScene" || index < 0) {
      co_await Seconds(1);
      continue;
    }
    const Chest chest = Waiting()[index];
    if (!chest || !chest->chestCardData) {
      LogError("a waiting chest has no card: it is removed");
      Waiting().RemoveAt(index);
      Player().Save();
      co_await NextFrame();
      continue;
    }
    co_await CoShowChest(chest, scene == "GameScene");
    ChestManager::Instance->chestUnlockMenu = nullptr;
    co_await (Waiting().Contains(chest) ? Seconds(1) : NextFrame());  // one that wasn't opened comes again
  }
}

Co PendingChests::CoShowChest(Held<PendingChestUnlockData> chest, bool isInRun) {
  const Ref<ChestUnlockMenuController> menu = Create<ChestUnlockMenuController>(ChestUnlockMenuPrefab);
  ChestManager::Instance->chestUnlockMenu = menu;
  menu->waitingChest = chest;
  menu->shouldForceVariant = chest->shouldBeVariant;
  menu->chestIsBoosted =
      chest->shouldBeBoosted && (Player().unlocks->CanUnlockSkin() || Player().unlocks->CanUnlockVariant());
  // A boost that finds nothing left to win is worth as much.
  menu->shouldRewardAtLeast250Gold = chest->shouldRewardAtLeast250Gold || chest->shouldBeBoosted;
  // The chest of a run that was left is opened like a bought one: there is no run that it could count for.
  menu->Display(chest->chestCardData, chest->chestSource, chest->isShopAnimation || !isInRun);
  co_await Until([menu] { return !menu || menu->isDone; });
}
