/*
 * Sends the player's description of a problem to the server, together with his saved run. Display
 * wires the button, SendDebugLog starts the sending unless one is under way, and Report puts the
 * text together. Success closes the form; a failure leaves it open with a message.
 */
#include "table/screens/DebugMenuController.h"

#include "app/WaitOverlay.h"
#include "online/GameServer.h"
#include "online/VersionChecker.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/TextInput.h"
#include "playerdata/Player.h"
#include "table/run/DebugWrapper.h"
#include "table/run/GameController.h"
#include "widgets/Jolt.h"

DESCRIBE(DebugMenuController)

void DebugMenuController::Display() {
  sendButton->onClick.Join(this, [this] { SendDebugLog(); });
  Open("PauseMenu");
}

void DebugMenuController::SendDebugLog() {
  // Without this check a second press would post the same report again while the first is still on
  // its way.
  if (!isSending) Start(this, CoSendLogCoroutine(DebugWrapper::GetLastLogs()));
}

// The log's lines stay on the phone: the saved run tells more, and the report has no place for them.
Co DebugMenuController::CoSendLogCoroutine(List<std::string>) {
  // With no description nothing is sent, even if an e-mail address was typed in; the form just
  // closes.
  if (input->Value().empty()) {
    Close();
    co_return;
  }
  isSending = true;
  const Held<WebRequest> request =
      GameServer::Post("/BugReporter.php", {{"action", "report"}, {"log", Report()}});
  co_await WaitOverlay::CoWaitWithCross([request] { return request->IsOver(); });
  // Cleared whatever the result was, or else a failed report could never be sent again.
  isSending = false;
  Log("Response: " + GameServer::Describe(*request));
  if (request->result == WebRequest::Result::Success) {
    Close();
    co_return;
  }
  // His words stay where they are: he can try again.
  descText->SetText(Localization::Get("debugmenu.notsent"));
  Jolt(descText->object, 0.3f);
}

std::string DebugMenuController::Report() const {
  const PersistentDataManager& player = Player();
  const std::string line = "\n\n ******* \n\n";
  const std::string email = emailInput->Value().empty() ? "No email provided..." : emailInput->Value();
  std::string report = "Version: " + std::to_string(VersionChecker::GetGameVersion()) + " Beta: False" +
                       line + "\n\n " + input->Value() + " \n\n" + line + email + line +
                       "Player settings: \n\n" +
                       "Interaction Mode: " + NameOf(player.generalSaveData->currentInteractionMode) + line;
  // If there is no mode, or no saved run for it, the report simply ends after the player's
  // settings.
  if (const Held<GameMode> mode = player.gameState->gameMode)
    if (const Held<ActiveSaveGame> run = player.GetSaveGameForMode(mode)) report += ToJson(run);
  return report;
}

void DebugMenuController::Close() {
  if (!BeginToClose()) return;
  // The form can close with no game controller around, so the instance is tested before play is
  // given back.
  if (GameController::Instance) GameController::Instance->canPlay = true;
  SlideOut();
}
