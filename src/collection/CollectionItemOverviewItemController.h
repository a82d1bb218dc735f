#pragma once
#include "collection/CollectionOverviewItemController.h"
#include "playerdata/ItemCollectionPackData.h"

class Image;
class InventoryItem;

// A place for one item: the thing itself, or its shadow and a lock.
class CollectionItemOverviewItemHolder : public Component {
 public:
  FIELDS(CollectionItemOverviewItemHolder)
  FIELD(Ref<SceneObject>, lockIcon, held);
  FIELD(Ref<Image>, print);
  FIELD(Ref<InventoryItem>, inventoryItem);
  void Setup(InventoryItemData::InventoryItemName item, bool isOwned);
};

// A pack of five items in the album.
class CollectionItemOverviewItemController : public CollectionOverviewItemController {
 public:
  FIELDS(CollectionItemOverviewItemController, CollectionOverviewItemController)
  Held<ItemCollectionPackData> itemCollectionPack;
  FIELD(List<Ref<CollectionItemOverviewItemHolder>>, collectionItemHolders);

  void Setup(Held<ItemCollectionPackData> pack);
  void Select() override;
};
