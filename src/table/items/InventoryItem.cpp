/*
 * Dresses an item's icon with its sprite and, for the Crossbow on the run's bar, a count of
 * revealed monsters.
 */
#include "table/items/InventoryItem.h"

#include "app/LoadManager.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "table/board/BoardController.h"
#include "table/run/GameController.h"

DESCRIBE(InventoryItem)

void InventoryItem::Setup(Held<InventoryItemData> data) {
  inventoryItemData = std::move(data);
  // Hidden first, since a reused icon may have shown a count for another item.
  if (CounterUI) CounterUI->SetActive(false);
  UpdateCounter();
  // The sprite is found by the item's enum name, so the atlas must use the same names.
  itemImage->SetSprite(gameAtlas.Find(NameOf(inventoryItemData->inventoryItemName)));
  itemImage->SetNativeSize();
  itemImage->SetAlpha(1);
}

void InventoryItem::UpdateCounter() {
  const bool isInRun = LoadManager::Instance && LoadManager::Instance->GetCurrentScene() == "GameScene";
  // The icon must already hang below ItemInventoryUI when this runs, or the counter stays as it
  // was.
  if (!isInRun || inventoryItemData->inventoryItemName != InventoryItemData::InventoryItemName::Crossbow ||
      !HasParentNamed(object, "ItemInventoryUI") || !GameController::Instance)
    return;
  CounterUI->SetActive(true);
  counterText->SetText(std::to_string(GameController::Instance->boardController->revealedMonsterCards));
}

bool InventoryItem::HasParentNamed(Ref<SceneObject> object, const std::string& parentName) {
  if (!object) return false;
  // Starts at the parent: the object's own name doesn't count.
  for (Ref<SceneObject> at = object->Parent(); at; at = at->Parent())
    if (at->name == parentName) return true;
  return false;
}
