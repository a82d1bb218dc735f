/*
 * Shows how much gold the pouch holds now and how much after the next upgrade, and picks the
 * product that sells this step. The player's pouch level decides all of it. At the largest level
 * the row stays, but without a button, an arrow or a next size.
 */
#include "shop/VevozoPurchaseItemController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "table/cards/TextUtility.h"

DESCRIBE(VevozoPurchaseItemController)

using enum EconomyData::PouchLevel;

static std::string GoldText(int amount) {
  return TextUtility::GetIconForText(TextUtility::TextIcon::currency) + std::to_string(amount);
}

// Only the first level buys the first upgrade. The largest gets the second as well, but Setup
// hides the button there.
TavroIAPManager::PurchaseType VevozoPurchaseItemController::Sold() const {
  return Player().unlocks->pouchState->Level == Level1_F2P ? Product::vevozoupgrade1
                                                           : Product::vevozoupgrade2;
}

void VevozoPurchaseItemController::Setup() {
  const Held<EconomyData::PouchState> pouch = Player().unlocks->pouchState;
  const bool isLargest = pouch->Level == Level3_Expensive;
  headlineText->SetText(Localization::Get("shopmenu.vevozoheadline") + (isLargest ? ""
                                                                        : pouch->Level == Level1_F2P
                                                                            ? " (1/2)"
                                                                            : " (2/2)"));
  currentStorageText->SetText(GoldText(EconomyData::GetPouchMax(pouch)));
  ShopOfferRow::Setup();
  for (const Ref<SceneObject>& part : {buyButton->object, storageArrowIcon, nextStorageText->object})
    part->SetActive(!isLargest);
  // The levels follow one another, so one more than Level1_F2P is Level2_Cheap. The largest has no
  // successor and must not get here.
  if (!isLargest) return ShowNext(EconomyData::PouchLevel(int(pouch->Level) + 1));
  descText->SetText("");
  // With the arrow and the next size hidden, the current size and the icon get places of their
  // own.
  currentStorageText->object->SetLocalX(0);
  vevozoIcon->SetLocalX(-125);
}

void VevozoPurchaseItemController::ShowNext(EconomyData::PouchLevel next) {
  // A level alone says nothing of the player's boost, so it is added here: a maximum of 100 with a
  // boost of 20 reads 120 in both texts.
  const std::string room =
      GoldText(EconomyData::GetPouchMax(next) + Player().unlocks->pouchState->boostAmount);
  nextStorageText->SetText(room);
  descText->SetText(Replace(Localization::Get("shopmenu.vevozodesc"), "#", room));
}
