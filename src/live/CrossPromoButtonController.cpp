/*
 * Sets up the button once at its start: place, tap and whether it is seen at all. A tap goes
 * through Toggle, which makes a new panel.
 */
#include "live/CrossPromoButtonController.h"

#include "app/UIUtility.h"
#include "live/CrossPromoUIController.h"
#include "platform/drawing/Image.h"
#include "platform/touch/Button.h"
#include "playerdata/Teaching.h"

DESCRIBE(CrossPromoButtonController)

void CrossPromoButtonController::OnStarted() {
  constexpr float yOnTallScreen = -153;
  if (UIUtility::IsScreenTall())
    object->SetAnchoredPosition({object->AnchoredPosition().x, yOnTallScreen});
  Get<Button>()->onClick.Join(this, [this] { Toggle(true); });
  object->SetActive(IsTutorialDone());  // the panel would unlock the buttons that a tour has locked
}

void CrossPromoButtonController::Toggle(bool isVisible) {
  // There is nothing to hide for false, as the panel destroys itself when closed.
  if (!isVisible) return;
  crossPromoUIController = Create<CrossPromoUIController>(CrossPromoUIPrefab);
  crossPromoUIController->Display();
}
