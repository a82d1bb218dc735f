#pragma once
#include <string>

#include "gamedata/InventoryItemData.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;
class Text;

// The icon of one item, on the run's item bar and in menus.
class InventoryItem : public Component {
 public:
  FIELDS(InventoryItem)
  Held<InventoryItemData> inventoryItemData;
  FIELD(Ref<Image>, itemImage);
  FIELD(Atlas, gameAtlas);
  FIELD(Ref<SceneObject>, CounterUI);
  FIELD(Ref<Text>, counterText);

  void Setup(Held<InventoryItemData> inventoryItemData);
  void UpdateCounter();
  static bool HasParentNamed(Ref<SceneObject> object, const std::string& parentName);
};
