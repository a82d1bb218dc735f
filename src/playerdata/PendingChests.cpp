#include "app/LoadManager.h"
#include "platform/base/Log.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "reveals/ChestUnlockMenuController.h"

// Chests are opened one after the other, wherever the player is when it is their turn.

using Chest = Held<PendingChestUnlockData>;

namespace {

List<Chest>& Waiting() { return Records().pendingChestUnlockData; }
bool CanBeShown(const Chest& chest) { return !chest || !chest->awaitingNotification; }

}  // namespace

List<CardData::CardType> ChestManager::ChestTypes() { return ValuesOf<CardData::CardType>().Where(IsChest); }

bool ChestManager::IsShowingChests() {
  return Waiting().Any(CanBeShown) || (Instance && Instance->chestUnlockMenu);
}

void ChestManager::TakeOffOpenedChest() {
  Waiting().Remove(shownChest);
  shownChest = nullptr;
}

void ChestManager::BoostShownChest() {
  if (shownChest) shownChest->shouldBeBoosted = true;
}

Co ChestManager::CoChestUnlockCheck() {
  co_await NextFrame();
  for (;;) {
    const std::string scene = LoadManager::Instance ? LoadManager::Instance->GetCurrentScene() : "";
    const int index = Waiting().FindIndex(CanBeShown);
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
    chestUnlockMenu = nullptr;
    co_await (shownChest ? Seconds(1) : NextFrame());  // one that wasn't opened comes again
  }
}

Co ChestManager::CoShowChest(Held<PendingChestUnlockData> chest, bool isInRun) {
  shownChest = chest;
  const Ref<ChestUnlockMenuController> menu = Create<ChestUnlockMenuController>(ChestUnlockMenuPrefab);
  chestUnlockMenu = menu;
  menu->shouldForceVariant = chest->shouldBeVariant;
  menu->chestIsBoosted =
      chest->shouldBeBoosted && (Player().unlocks->CanUnlockSkin() || Player().unlocks->CanUnlockVariant());
  // A boost that finds nothing left to win is worth as much.
  menu->shouldRewardAtLeast250Gold = chest->shouldRewardAtLeast250Gold || chest->shouldBeBoosted;
  // The chest of a run that was left is opened like a bought one: there is no run that it could count for.
  menu->Display(chest->chestCardData, chest->chestSource, chest->isShopAnimation || !isInRun);
  co_await Until([menu] { return !menu || menu->isDone; });
}
