#include "debug/DebugUploadSaveGameMenuController.h"

#include "platform/touch/Button.h"
#include "platform/touch/TextInput.h"

DESCRIBE(DebugUploadSaveGameMenuController, InputField, closeButton)

void DebugUploadSaveGameMenuController::Display(const std::string& id) {
  closeButton->onClick.Join(this, [this] { Close(); });
  InputField->SetValue(id);
  Open("DebugMainMenu", closeButton);
}
