/*
 * Opens the detail window on the view that fits the kind of pack. The overload picked by the
 * pack's type hides the other view, fills its own and calls Open last, so that the content is in
 * place before the window opens.
 */
#include "collection/CollectionDetailMenuController.h"

#include "collection/CollectionDetailMenuCardUIController.h"
#include "collection/CollectionDetailMenuItemUIController.h"
#include "collection/CollectionMenuController.h"

DESCRIBE(CollectionDetailMenuController)

void CollectionDetailMenuController::Display(Held<CardCollectionPackData> pack,
                                             Ref<CollectionMenuController> collectionMenu) {
  itemUI->object->SetActive(false);
  cardUI->Display(std::move(pack), std::move(collectionMenu));
  Open("CollectionDetailMenu");
}

void CollectionDetailMenuController::Display(Held<ItemCollectionPackData> pack,
                                             Ref<CollectionMenuController> collectionMenu) {
  cardUI->object->SetActive(false);
  itemUI->Display(std::move(pack), std::move(collectionMenu));
  Open("CollectionDetailMenu");
}
