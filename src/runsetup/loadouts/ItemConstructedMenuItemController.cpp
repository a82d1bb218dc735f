/*
 * Shows one slot of the item editor and passes taps on to it. The editor owns the selection: it
 * fills or empties the slot through Take, which redraws it, and a tap on a chosen item goes to the
 * editor's RemoveItem, which in turn calls Take with nothing. A locked slot is drawn once in Setup
 * and ignores taps.
 */
#include "runsetup/loadouts/ItemConstructedMenuItemController.h"

#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "runsetup/loadouts/ItemConstructedMenuController.h"
#include "widgets/Jolt.h"

DESCRIBE(ItemConstructedMenuItemController)

std::string NameOfItem(const InventoryItemData& item) {
  return Localization::Get(NameOf(item.inventoryItemName) + ".name");
}

void ItemConstructedMenuItemController::Setup(Ref<ItemConstructedMenuController> menu, bool locked) {
  constructedMenu = std::move(menu);
  isLocked = locked;
  Get<Button>()->onClick.Join(this, [this] { Select(); });
  // An open slot starts out empty here, and the editor fills it afterwards.
  if (!isLocked) return UpdateItem();
  itemName->SetText("");
  icon->SetSprite(menuAtlas.Find("lockIcon"));
  TweenFade(icon, 0.2f, 0.2f);
}

void ItemConstructedMenuItemController::Take(Held<InventoryItemData> item) {
  // The item is set first, since UpdateItem chooses the look by it; nullptr empties the slot.
  inventoryItemData = std::move(item);
  UpdateItem();
}

void ItemConstructedMenuItemController::UpdateItem() {
  if (inventoryItemData)
    ShowFilled(itemName, NameOfItem(*inventoryItemData), "itemRemoveIcon",
               GameDataManager::Instance->IsHeroItem(inventoryItemData));
  else
    ShowEmpty(itemName, "constructeditemmenu.add", "itemAddIcon");
}

void ItemConstructedMenuItemController::Bounce() { Jolt(object); }

void ItemConstructedMenuItemController::Select() {
  if (isLocked) return;
  if (!inventoryItemData) return UpdateItem();
  Bounce();
  // The hero's own item can't be taken out, so a tap on it only brings up its description.
  if (GameDataManager::Instance->IsHeroItem(inventoryItemData))
    constructedMenu->UpdateItemDesc(inventoryItemData);
  else
    constructedMenu->RemoveItem(inventoryItemData);
}
