/*
 * Shows the privacy notice, opens the policy's address on request, and records the player's
 * consent.
 */
#include "mainmenu/settings/PrivacyConsentMenuController.h"

#include "platform/device/Device.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"

DESCRIBE(PrivacyConsentMenuController)

void PrivacyConsentMenuController::Display() {
  policyButton->onClick.Join(this, [this] { OpenPrivacyLink(); });
  agreeButton->onClick.Join(this, [this] { Confirm(); });
  Open("PrivacyConsentMenu");
}

void PrivacyConsentMenuController::OpenPrivacyLink() { Device::OpenAddress(privacyUrl); }

void PrivacyConsentMenuController::Confirm() {
  // Consent is written to the record before Save, so that it is stored by the time the menu
  // closes.
  Records().hasGivenPrivacyConsent = true;
  Player().Save();
  Close();
}
