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
  Ref<Image> itemIcon, pack;
  Ref<Text> descText;
  Ref<SceneObject> where;  // one that he lacks can be found
  void Setup(InventoryItemData::InventoryItemName item, bool isOwned);
  FIELDS(CollectionDetailviewItemController)
};

// An opened pack of items: four to own, and above them the bonus that they earn.
class CollectionDetailMenuItemUIController : public Component {
 public:
  Ref<Text> headlineText, bonusText, bonusProgressText;
  Ref<Image> bonusItem, bonusPack;
  Ref<SceneObject> bonusProgressBar, bonusProgressBarBg;  // the second is spare
  Ref<SceneObject> progressUI, descUI;  // before and after the bonus has come
  Ref<Button> unlockButton;
  Ref<MenuNotificationController> menuNotification;
  Ref<ScrollView> scrollUI;
  Held<ItemCollectionPackData> itemCollectionPackData;
  Ref<CollectionMenuController> collectionMenuController;
  Template itemRow{"CollectionDetailviewItem"}, itemUnlockMenu{"ItemUnlockMenu"};

  void Display(Held<ItemCollectionPackData> pack, Ref<CollectionMenuController> collectionMenu);
  void UnlockBonus();
  FIELDS(CollectionDetailMenuItemUIController)

 protected:
  void OnCreated() override;

 private:
  void RemoveNews();
  void ShowWayToBonus();
  void ShowBonus();
  Co CoUnlockBonus();
};
