#pragma once
#include <string>

#include "app/Menu.h"

class Button;
class Text;

// What we keep of how the game is played, and where more is written. The player agrees; until then the main
// menu opens it again, and nothing is kept.
class PrivacyConsentMenuController : public Menu {
 public:
  FIELDS(PrivacyConsentMenuController)
  FIELD(std::string, privacyUrl);
  FIELD(Ref<Text>, descText);
  FIELD(Ref<Button>, policyButton, agreeButton);

  void Display() override;
  void OpenPrivacyLink();
  void Confirm();
};
