#include "debug/DebugUploadSaveGameMenuController.h"

#include "platform/touch/TextInput.h"

DESCRIBE_MORE(DebugUploadSaveGameMenuController, Menu, InputField)

void DebugUploadSaveGameMenuController::Display(const std::string& id) {
  InputField->SetValue(id);
  Open("DebugMainMenu");
}
