#pragma once
#include "collection/CollectionOverviewItemController.h"
#include "playerdata/ItemCollectionPackData.h"

class Image;
class InventoryItem;

// A place for one item: the thing itself, or its shadow and a lock.
class CollectionItemOverviewItemHolder : public Component {
 public:
  Ref<SceneObject> lockIcon, held;
  Ref<Image> print;
  Ref<InventoryItem> inventoryItem;
  void Setup(InventoryItemData::InventoryItemName item, bool isOwned);
  FIELDS(CollectionItemOverviewItemHolder)
};

// A pack of five items in the album.
class CollectionItemOverviewItemController : public CollectionOverviewItemController {
 public:
  Held<ItemCollectionPackData> itemCollectionPack;
  List<Ref<CollectionItemOverviewItemHolder>> collectionItemHolders;

  void Setup(Held<ItemCollectionPackData> pack);
  void Select() override;
  FIELDS(CollectionItemOverviewItemController)
};
