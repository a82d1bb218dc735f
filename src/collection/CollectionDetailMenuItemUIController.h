#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/ItemCollectionPackData.h"

class Button;
class CollectionMenuController;
class Image;
class MenuNotificationController;
class ScrollView;
class Text;

// An item of an opened pack with what it does; one that the player lacks is still wrapped, with nothing but
// its name.
class CollectionDetailviewItemController : public Component {
 public:
  FIELDS(CollectionDetailviewItemController)
  FIELD(Ref<Image>, itemIcon, pack);
  FIELD(Ref<Text>, descText);
  FIELD(Ref<SceneObject>, where);  // one that he lacks can be found
  void Setup(InventoryItemData::InventoryItemName item, bool isOwned);
};

// An opened pack of items: four to own, and above them the bonus that they earn.
class CollectionDetailMenuItemUIController : public Component {
 public:
  FIELDS(CollectionDetailMenuItemUIController)
  FIELD(Ref<Text>, headlineText, bonusText, bonusProgressText);
  FIELD(Ref<Image>, bonusItem, bonusPack);
  FIELD(Ref<SceneObject>, bonusProgressBar, bonusProgressBarBg);  // the second is spare
  FIELD(Ref<SceneObject>, progressUI, descUI);  // before and after the bonus has come
  FIELD(Ref<Button>, unlockButton);
  FIELD(Ref<MenuNotificationController>, menuNotification);
  FIELD(Ref<ScrollView>, scrollUI);
  Held<ItemCollectionPackData> itemCollectionPackData;
  Ref<CollectionMenuController> collectionMenuController;
  Template itemRow{"CollectionDetailviewItem"}, itemUnlockMenu{"ItemUnlockMenu"};

  void Display(Held<ItemCollectionPackData> pack, Ref<CollectionMenuController> collectionMenu);
  void UnlockBonus();

 protected:
  void OnCreated() override;

 private:
  void RemoveNews();
  void ShowWayToBonus();
  void ShowBonus();
  Co CoUnlockBonus();
};
