/*
 * Shows an opened pack of items and hands out its bonus. The last name in the pack is the bonus;
 * the ones before it are the items to own. Display draws everything from the pack's bonusUnlocked
 * flag and the player's unlocks, so it serves both as first fill and as refresh. A press on the
 * button runs UnlockBonus, whose coroutine sets the flag, saves, plays the reveal and then calls
 * Display again.
 */
#include "collection/CollectionDetailMenuItemUIController.h"

#include "collection/CollectionButtons.h"
#include "collection/CollectionMenuController.h"
#include "collection/SpellViews.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "reveals/ItemUnlockMenuController.h"
#include "reveals/MenuNotificationController.h"
#include "table/cards/TextUtility.h"
#include "table/run/RunAccess.h"
#include "widgets/Completion.h"

DESCRIBE(CollectionDetailviewItemController)
DESCRIBE(CollectionDetailMenuItemUIController)

namespace {
using News = MenuNotificationData::MenuNotificationType;
bool IsOwned(ItemName item) { return PlayerUnlocks().unlockedItems.Contains(item); }
void ShowItem(const Ref<Image>& image, ItemName item) {
  image->SetSprite(Sprite::Load("Items/" + NameOf(item)));
  image->SetNativeSize();
}
}  // namespace

// Only an owned item has its picture loaded and its description looked up. For the rest the
// wrapping stays and the text is the bare name.
void CollectionDetailviewItemController::Setup(ItemName item, bool isOwned) {
  itemIcon->object->SetActive(isOwned);
  for (const Ref<SceneObject>& shown : {pack->object, where}) shown->SetActive(!isOwned);
  descText->SetText(
      WithTitle(isOwned ? TextUtility::GetItemDesc(item) : Localization::Get(NameOf(item) + ".name")));
  if (isOwned) ShowItem(itemIcon, item);
}

void CollectionDetailMenuItemUIController::OnCreated() {
  unlockButton->onClick.Join(this, [this] { UnlockBonus(); });
}

void CollectionDetailMenuItemUIController::Display(Held<ItemCollectionPackData> shown,
                                                   Ref<CollectionMenuController> collectionMenu) {
  itemCollectionPackData = std::move(shown);
  collectionMenuController = std::move(collectionMenu);
  headlineText->SetText(Localization::Get(NameOf(itemCollectionPackData->collectionPackName) + ".name"));
  const bool hasBonus = itemCollectionPackData->bonusUnlocked;
  bonusItem->object->SetActive(hasBonus);
  descUI->SetActive(hasBonus);
  ShowRibbon(headlineText, hasBonus);
  progressUI->SetActive(!hasBonus);
  bonusPack->object->SetActive(!hasBonus);
  unlockButton->object->SetActive(!hasBonus);
  if (hasBonus)
    ShowBonus();
  else
    ShowWayToBonus();

  // Display runs again after the bonus is unlocked, so the old rows must go first or the list
  // would hold them twice.
  DestroyChildren(scrollUI->content);
  const Sprite closed = Sprite::Load("Packs/" + NameOf(itemCollectionPackData->collectionPackName));
  bonusPack->SetSprite(closed);
  for (const ItemName item : itemCollectionPackData->collectionPackItemNames) {
    // The bonus has its place above the list and gets no row: five names make four rows.
    if (item == itemCollectionPackData->collectionPackItemNames.Last()) continue;
    const auto row = Create<CollectionDetailviewItemController>(itemRow, scrollUI->content);
    row->pack->SetSprite(closed);
    row->Setup(item, IsOwned(item));
  }
  menuNotification->ShowFor([pack = itemCollectionPackData](const MenuNotificationData& news) {
    return news.menuNotificationType == News::bonusItem &&
           news.itemCollectionPackName == pack->collectionPackName;
  });
}

// The bonus is left out of both numbers. With five names needed is 4; a player who owns three of
// those four sees 3 of 4, and the button can be pressed only at 4 of 4.
void CollectionDetailMenuItemUIController::ShowWayToBonus() {
  const List<ItemName>& items = itemCollectionPackData->collectionPackItemNames;
  const ItemName bonus = items.Last();
  const int needed = items.Count() - 1,
            owned = items.CountOf([&](ItemName item) { return item != bonus && IsOwned(item); });
  bonusText->SetText(Localization::Get("collectionmenu.completetounlockitems") + "<br>" +
                     WithTitle(Localization::Get(NameOf(bonus) + ".name")));
  ShowCompletion(bonusProgressText, bonusProgressBar, owned, needed);
  LetPress(unlockButton, owned == needed);
}

// Its text takes the room that the bar and the button had.
void CollectionDetailMenuItemUIController::ShowBonus() {
  const ItemName bonus = itemCollectionPackData->collectionPackItemNames.Last();
  RemoveNews();
  ShowItem(bonusItem, bonus);
  bonusText->SetText(WithTitle(TextUtility::GetItemDesc(bonus)));
  // These are fixed values and not offsets, so drawing the bonus a second time gives the same
  // layout. The width is kept as it is.
  bonusText->object->SetLocalPosition({144, 0});
  bonusText->object->SetSize({bonusText->object->Size().x, 320});
}

// ---------------------------------------------------------------- the bonus item

void CollectionDetailMenuItemUIController::RemoveNews() {
  // The type and the item pack's name are the two values that the filter in Display compares.
  Player().RemoveMenuNotification(News::bonusItem, SpellName::none,
                                  CardCollectionPackData::CardCollectionPackName::cardPack1,
                                  itemCollectionPackData->collectionPackName);
}

void CollectionDetailMenuItemUIController::UnlockBonus() {
  // The button goes dead before the coroutine starts, so a second tap cannot start a second unlock
  // while the first one waits. Display later hides it.
  unlockButton->SetInteractable(false);
  RemoveNews();
  Start(this, CoUnlockBonus());
}

Co CollectionDetailMenuItemUIController::CoUnlockBonus() {
  const ItemName bonus = itemCollectionPackData->collectionPackItemNames.Last();
  // The flag has to be set before Display is called below, since Display picks its view by it. The
  // save comes before the reveal, so the unlock does not depend on the reveal being watched to its
  // end.
  itemCollectionPackData->bonusUnlocked = true;
  PlayerUnlocks().UnlockItem(bonus, true);
  Player().Save();
  const Ref<ItemUnlockMenuController> reveal = Create<ItemUnlockMenuController>(itemUnlockMenu);
  reveal->Display(GameDataManager::Instance->GetInventoryItemDataFromName(bonus));
  // The test for a missing reveal ends the wait even if the menu goes away without ever having
  // reported isOpened.
  co_await Until([reveal] { return !reveal || reveal->isOpened; });
  Display(itemCollectionPackData, collectionMenuController);
  // The album may have gone during the wait, hence the test. Its row and its total both change
  // with the new item.
  if (collectionMenuController) collectionMenuController->UpdateOverviewItem(itemCollectionPackData);
  // The view is redrawn as soon as the reveal has opened, but the shine waits until the reveal is
  // gone, so that it is not spent behind it.
  co_await Until([reveal] { return !reveal; });
  LetShine(bonusItem->object, bonusItem->object->Parent());
}
