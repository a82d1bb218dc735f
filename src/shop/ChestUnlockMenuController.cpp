/*
 * Opens a chest in a single call and books what it holds. Display draws the loot, lets
 * ChooseReward replace its type, takes the chest off, grants the reward and then marks the menu as
 * done. The three public flags steer this, so they must be set before Display is called.
 */
#include "shop/ChestUnlockMenuController.h"

#include "board/ListExtensions.h"
#include "playerdata/Gains.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "runscreens/UIController.h"
#include "shop/ShopMenuController.h"

DESCRIBE(ChestUnlockMenuController)

using Reward = ChestManager::RewardType;

namespace {
PersistentDataManager& Player() { return *PersistentDataManager::Instance; }
}  // namespace

void ChestUnlockMenuController::Display(Held<CardData>, ChestManager::ChestSource chestSource,
                                        bool isShopAnimation) {
  ChestManager::ChestOpenResult loot = ChestManager::Instance->OpenChest(chestSource);
  // Only the type is replaced; the amounts stay as drawn.
  loot.rewardType = ChooseReward(loot.rewardType);
  ChestManager::Instance->TakeOffOpenedChest();
  Grant(loot, !isShopAnimation);
  TakeProgressStep();
  isDone = true;
  Destroy(object);
}

// A chest that promises more than is left to win gives what was drawn.
Reward ChestUnlockMenuController::ChooseReward(Reward drawn) const {
  Unlocks& unlocks = *Player().unlocks;
  // Forcing a variant goes before the boost, and needs no boosted chest.
  if (shouldForceVariant && unlocks.CanUnlockVariant()) return Reward::Variant;
  List<Reward> better;
  if (chestIsBoosted && unlocks.CanUnlockSkin()) better.Add(Reward::Skin);
  if (chestIsBoosted && unlocks.CanUnlockVariant()) better.Add(Reward::Variant);
  // With both a skin and a variant left to win, chance picks one of them. With one left it is that
  // one, whatever was drawn.
  return better.IsEmpty() ? drawn : ListExtensions::GetRandom(better);
}

void ChestUnlockMenuController::Grant(const ChestManager::ChestOpenResult& loot, bool isOfRun) {
  if (loot.rewardType == Reward::Gold) {
    // The floor lifts a draw of 100 to 250 and leaves one of 400 alone.
    const int gold = shouldRewardAtLeast250Gold ? std::max(loot.gold, 250) : loot.gold;
    Player().unlocks->AddGoldToVevozo(gold);
    // The purse has its gold already. The run's total grows only outside the shop animation and
    // while a run's controller exists.
    if (isOfRun && GameController::Instance) {
      GameController::Instance->totalGoldEarnedFromScoreAndChest += gold;
      GameController::Instance->uiController->UpdateUI();
    }
  } else if (loot.rewardType == Reward::Treasure) {
    Player().generalSaveData->treasure += loot.treasure;
    Player().Save();
    // Raised after the change, so that listeners read the new amount.
    ShopMenuController::OnUpdateCurrencyUI.Raise();
  } else if (loot.rewardType == Reward::Variant) {
    Player().UnlockSpellCardVariant();
  } else {
    // Every type not named above ends here, so a new kind of reward needs its own branch.
    Player().unlocks->skinsUnlocked = true;
    Player().GetSkinCard();
  }
}
