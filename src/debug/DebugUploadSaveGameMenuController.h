#pragma once
#include <string>

#include "app/Menu.h"

class TextInput;

// Shows the id under which our server keeps the save that was sent: to be typed on another device.
class DebugUploadSaveGameMenuController : public Menu {
 public:
  FIELDS(DebugUploadSaveGameMenuController, Menu)
  FIELD(Ref<TextInput>, InputField);

  void Display(const std::string& id);
};
