#include "shop/VevozoPurchaseItemController.h"

#include "app/TextUtility.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"

DESCRIBE_MORE(VevozoPurchaseItemController, StoreOfferRow, descText, currentStorageText, nextStorageText,
              currentRefreshText, nextRefreshText, storageArrowIcon, refreshArrowIcon, vevozoIcon)

using Icon = TextUtility::TextIcon;
using enum EconomyData::PouchLevel;

namespace {

std::string GoldText(int amount) {
  return TextUtility::GetIconForText(Icon::currency) + std::to_string(amount);
}

std::string HoursText(EconomyData::PouchLevel level) {
  return TextUtility::GetIconForText(Icon::time) +
         Format("{0}<size=75%>{1}</size>", {std::to_string(int(EconomyData::GetPouchCooldownHours(level))),
                                            Localization::Get("time_unit_h")});
}

}  // namespace

TavroIAPManager::PurchaseType VevozoPurchaseItemController::Sold() const {
  return Player().unlocks->pouchState->Level == Level1_F2P ? Product::vevozoupgrade1
                                                           : Product::vevozoupgrade2;
}

void VevozoPurchaseItemController::Setup() {
  const Held<EconomyData::PouchState> pouch = Player().unlocks->pouchState;
  const bool isLargest = pouch->Level == Level3_Expensive;
  shownLevel = pouch->Level;
  headlineText->SetText(Localization::Get("shopmenu.vevozoheadline") + (isLargest ? ""
                                                                        : pouch->Level == Level1_F2P
                                                                            ? " (1/2)"
                                                                            : " (2/2)"));
  currentStorageText->SetText(GoldText(EconomyData::GetPouchMax(pouch)));
  currentRefreshText->SetText(HoursText(pouch->Level));
  ShopOfferRow::Setup();
  for (const Ref<SceneObject>& part : {buyButton->object, storageArrowIcon, refreshArrowIcon,
                                       nextStorageText->object, nextRefreshText->object})
    part->SetActive(!isLargest);
  if (!isLargest) return ShowNext(EconomyData::PouchLevel(int(pouch->Level) + 1));
  descText->SetText("");
  for (const Ref<Text>& text : {currentStorageText, currentRefreshText}) text->object->SetLocalX(0);
  vevozoIcon->SetLocalX(-125);
}

bool VevozoPurchaseItemController::IsUpToDate() const {
  return shownLevel == Player().unlocks->pouchState->Level;
}

void VevozoPurchaseItemController::ShowNext(EconomyData::PouchLevel next) {
  const int room = EconomyData::GetPouchMax(next);
  nextStorageText->SetText(GoldText(room));
  nextRefreshText->SetText(HoursText(next));
  const int goldPerDay = 24 / int(EconomyData::GetPouchCooldownHours(next)) * room;
  descText->SetText(Replace(Localization::Get("shopmenu.vevozodesc"), "#", GoldText(goldPerDay)));
}
