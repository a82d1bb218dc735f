#pragma once
#include "app/Menu.h"
#include "playerdata/CardCollectionPackData.h"
#include "playerdata/ItemCollectionPackData.h"

class CollectionDetailMenuCardUIController;
class CollectionDetailMenuItemUIController;
class CollectionMenuController;
class ScrollView;

// One pack of the album, opened: the window around one of two views, of spells or of items.
class CollectionDetailMenuController : public Menu {
 public:
  FIELDS(CollectionDetailMenuController, Menu)
  FIELD(Ref<CollectionDetailMenuCardUIController>, cardUI);
  FIELD(Ref<CollectionDetailMenuItemUIController>, itemUI);

  void Display(Held<CardCollectionPackData> pack, Ref<CollectionMenuController> collectionMenu);
  void Display(Held<ItemCollectionPackData> pack, Ref<CollectionMenuController> collectionMenu);
};
