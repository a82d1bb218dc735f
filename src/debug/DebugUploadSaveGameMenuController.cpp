/*
 * Fills the text field with the id, then opens the menu.
 */
#include "debug/DebugUploadSaveGameMenuController.h"

#include "platform/touch/TextInput.h"

DESCRIBE(DebugUploadSaveGameMenuController)

void DebugUploadSaveGameMenuController::Display(const std::string& id) {
  InputField->SetValue(id);
  Open("DebugMainMenu");
}
