/*
 * Fetches a save from the server by the typed id and hands the answer to the cloud save manager,
 * with a wait overlay up meanwhile.
 */
#include "debug/DebugDownloadSaveGameMenuController.h"

#include "app/WaitOverlay.h"
#include "online/GameServer.h"
#include "platform/base/Log.h"
#include "platform/touch/Button.h"
#include "platform/touch/TextInput.h"
#include "services/CloudSaveManager.h"

DESCRIBE(DebugDownloadSaveGameMenuController)

void DebugDownloadSaveGameMenuController::Display() {
  confirmButton->onClick.Join(this, [this] { Restore(); });
  Open("DebugMainMenu");
}

void DebugDownloadSaveGameMenuController::Restore() {
  // An empty field sends nothing.
  if (!InputField->Value().empty()) Start(this, CoDownloadSave());
}

Co DebugDownloadSaveGameMenuController::CoDownloadSave() {
  const Held<WebRequest> request =
      GameServer::Post("/Brindlemoor/downloadSaveGame.php", {{"id", InputField->Value()}});
  {
    // The block ends the overlay as soon as the answer is there, before the save is loaded.
    const WaitOverlay overlay;
    co_await request;
  }
  Log("Save downloaded: " + GameServer::Describe(*request));
  // A request can succeed and still carry a refusal in its body, so both are checked.
  if (request->result == WebRequest::Result::Success &&
      request->body.find("RESULT_FAIL") == std::string::npos)
    CloudSaveManager::Instance->LoadCloudSave(request->body);
}
