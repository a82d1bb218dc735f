#include "collection/CustomCardMenuController.h"

#include "collection/CustomCardMenuItemController.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "playerdata/Player.h"

DESCRIBE(CustomCardMenuController, scrollUI, closeButton)

void CustomCardMenuController::Display() {
  closeButton->onClick.Join(this, [this] { Close(); });
  for (const Held<CustomCardSetData>& set : Player().unlocks->customCardSets)
    Create<CustomCardMenuItemController>(setRow, scrollUI->content)->Setup(set);
  Open("CustomCardMenu", closeButton);
}
