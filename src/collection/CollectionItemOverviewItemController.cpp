/*
 * Fills an album row for a pack of items. Setup takes what is owned from the player's unlocks,
 * passes the counts to ShowPack of the base class and gives each holder its item. It sets both the
 * locked and the owned parts every time, so the album can call it again on the same row once a
 * bonus has come.
 */
#include "collection/CollectionItemOverviewItemController.h"

#include "collection/CollectionMenuController.h"
#include "platform/drawing/Image.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/MenuNotificationData.h"
#include "playerdata/Unlocks.h"
#include "reveals/MenuNotificationController.h"
#include "table/items/InventoryItem.h"
#include "table/run/RunAccess.h"

DESCRIBE(CollectionItemOverviewItemHolder)
DESCRIBE(CollectionItemOverviewItemController)

void CollectionItemOverviewItemHolder::Setup(ItemName item, bool isOwned) {
  lockIcon->SetActive(!isOwned);
  print->object->SetActive(!isOwned);
  for (const Ref<SceneObject>& shown : {held, inventoryItem->object}) shown->SetActive(isOwned);
  // The shadow comes from the atlas of the inventoryItem, which is needed here even though its
  // object is hidden.
  if (!isOwned) return print->SetSprite(inventoryItem->gameAtlas.Find(NameOf(item)));
  inventoryItem->Setup(GameDataManager::Instance->GetInventoryItemDataFromName(item));
  inventoryItem->object->SetLocalScale(0.8f);
}

void CollectionItemOverviewItemController::Setup(Held<ItemCollectionPackData> pack) {
  itemCollectionPack = std::move(pack);
  const List<ItemName>& items = itemCollectionPack->collectionPackItemNames;
  const auto isOwned = [](ItemName item) { return PlayerUnlocks().unlockedItems.Contains(item); };
  ShowPack(NameOf(itemCollectionPack->collectionPackName), items.CountOf(isOwned), items.Count());
  // Holders are matched to items by position, so the row needs at least as many holders as the
  // pack has names.
  for (int i = 0; i < items.Count(); ++i) collectionItemHolders[i]->Setup(items[i], isOwned(items[i]));
  menuNotification->ShowFor([pack = itemCollectionPack](const MenuNotificationData& news) {
    return news.menuNotificationType == MenuNotificationData::MenuNotificationType::bonusItem &&
           news.itemCollectionPackName == pack->collectionPackName;
  });
}

void CollectionItemOverviewItemController::Select() {
  collectionMenuController->OpenDetailMenu(itemCollectionPack);
}
