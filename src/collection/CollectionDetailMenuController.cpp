#include "collection/CollectionDetailMenuController.h"

#include "collection/CollectionDetailMenuCardUIController.h"
#include "collection/CollectionDetailMenuItemUIController.h"
#include "collection/CollectionMenuController.h"
#include "platform/touch/Button.h"

DESCRIBE(CollectionDetailMenuController, cardUI, itemUI, closeButton)

void CollectionDetailMenuController::Display(Held<CardCollectionPackData> pack,
                                             Ref<CollectionMenuController> collectionMenu,
                                             Ref<SceneObject> last) {
  itemUI->object->SetActive(false);
  cardUI->Display(std::move(pack), std::move(collectionMenu));
  Display(std::move(last));
}

void CollectionDetailMenuController::Display(Held<ItemCollectionPackData> pack,
                                             Ref<CollectionMenuController> collectionMenu,
                                             Ref<SceneObject> last) {
  cardUI->object->SetActive(false);
  itemUI->Display(std::move(pack), std::move(collectionMenu));
  Display(std::move(last));
}

void CollectionDetailMenuController::Display(Ref<SceneObject> last) {
  lastOpenedMenu = std::move(last);
  closeButton->onClick.Join(this, [this] { Close(); });
  Open("CollectionDetailMenu", closeButton);
}
