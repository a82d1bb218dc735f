/*
 * Lets the player open a locked bag with three taps, see the item and leave with a fourth. `Open`
 * takes every tap: it counts down until `CoOpen` starts, and once that has set `canEnd`, it
 * leaves.
 */
#include "reveals/ItemUnlockMenuController.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "reveals/ItemBag.h"
#include "table/cards/TextUtility.h"

DESCRIBE(ItemUnlockMenuController)

void ItemUnlockMenuController::Display(Held<InventoryItemData> data) {
  inventoryItemData = std::move(data);
  HangUp("ItemUnlockMenuController", false);
  Darken(0.8f);
  itemPackUI->Setup(inventoryItemData->inventoryItemName);
  GrowIn(itemPackUI->object);
}

void ItemUnlockMenuController::Open() {
  if (canEnd) {
    LetTap(false);
    Start(this, CoLeave(itemPackUI->object, 1.6f));
    return;
  }
  if (--remainingTaps > 0) {
    Bounce(itemPackUI->keyLocked, Vector3::One(), Way::Sideways);
    PlaySound(SoundName::ItemTap);
  } else {
    LetTap(false);
    Start(this, CoOpen());
  }
  Bounce(itemPackUI->object, scale, Way::Sideways);
}

Co ItemUnlockMenuController::CoOpen() {
  List<float> seconds;
  // Each layer stays a little longer than the one before: 0.05, 0.1, 0.15 seconds and so on. The
  // list is sized by the bag's own layers, as its `CoOpen` needs.
  for (int i = 0; i < itemPackUI->inventoryBagLayers.Count(); ++i) seconds.Add(0.05f + 0.05f * float(i));
  Start(itemPackUI, itemPackUI->CoOpen(seconds));
  DisplayShine();
  PlaySound(SoundName::NewUnlock);
  co_await Seconds(1);
  itemPackUI->Shine();
  isOpened = true;
  Say(TextUtility::GetItemDesc(inventoryItemData->inventoryItemName));
  // Comes before `canEnd` and `LetTap`, so no tap can close the menu before the item is unlocked.
  Player().unlocks->UnlockItem(inventoryItemData->inventoryItemName, true);
  canEnd = true;
  LetTap(true);
}
