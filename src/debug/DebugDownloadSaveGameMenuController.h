#pragma once
#include "app/Menu.h"

class Button;
class TextInput;

// Asks for the id of a save that another device has sent, and makes it the player's own.
class DebugDownloadSaveGameMenuController : public Menu {
 public:
  FIELDS(DebugDownloadSaveGameMenuController, Menu)
  FIELD(Ref<TextInput>, InputField);
  FIELD(Ref<Button>, confirmButton);

  void Display() override;
  void Restore();
  Co CoDownloadSave();
};
