#pragma once
#include "gamedata/InventoryItemData.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;

// The leather wrap around a new item, of a reveal: its lock springs, the cord slips off, the key swings on
// its rope, and flap by flap it unfolds.
class ItemBag : public Component {
 public:
  FIELDS(ItemBag)
  FIELD(Ref<Image>, itemImage, itemImageShadow);
  FIELD(Ref<Image>, shineIcon);  // behind the item alone: a dark one stands out on the lining
  FIELD(Atlas, gameAtlas){"Items"};
  FIELD(List<Ref<SceneObject>>, inventoryBagLayers);  // from closed to open, one is seen at a time
  FIELD(Ref<SceneObject>, ropeAnimation);             // the cord around it
  FIELD(Ref<SceneObject>, keyLocked, keyLockedFull);  // the key, and the lock that it sits in
  FIELD(Ref<SceneObject>, rope, ropeAnchor);  // the key's rope, and where it belongs once the wrap is open

  void Setup(InventoryItemData::InventoryItemName item);
  Co CoOpen(List<float> seconds);  // that each layer stays
  void Shine();
};
