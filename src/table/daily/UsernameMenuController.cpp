#include "table/daily/UsernameMenuController.h"

#include "online/InternetUtility.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/TextInput.h"
#include "playerdata/Player.h"

DESCRIBE(UsernameMenuController)

namespace {

// Our server and the phones of all players can show these.
std::string WithPlainLettersOnly(std::string name) {
  std::erase_if(name, [](char c) {
    return !((c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'));
  });
  return name;
}

}  // namespace

void UsernameMenuController::Display(UserNameMenuType type) {
  okButton->onClick.Join(this, [this] { Confirm(); });
  isDone = false;
  Ask(type, Localization::Get(type == UserNameMenuType::change ? "username.change" : "username.setup"));
  Open("UsernameMenu");
}

void UsernameMenuController::Ask(UserNameMenuType type, std::string question) {
  userNameMenuType = type;
  descText->SetText(std::move(question));
  if (type == UserNameMenuType::change) textInput->SetValue(Records().userName);
  nameAtOpening = textInput->Value();
  okButtonText->SetText(Localization::Get("button.ok"));
  okButton->SetInteractable(true);
}

void UsernameMenuController::Confirm() {
  okButton->SetInteractable(false);
  Start(this, CoConfirm());
}

// The menu can be closed while the server is asked: then neither his number nor his name is kept.
Co UsernameMenuController::CoConfirm() {
  const std::string name = textInput->Value();
  const std::string plainName = WithPlainLettersOnly(name);
  const bool isUnchanged = name == nameAtOpening && !Records().userName.empty();
  if (userNameMenuType == UserNameMenuType::setup) {
    okButtonText->SetText("...");
    internetUtility->RequestUserID();
    co_await Until([this] { return isDone || !internetUtility->requestingUserID; });
    if (isDone) co_return;
    if (!internetUtility->requestingUserIDhasSucceeded)
      co_return Ask(UserNameMenuType::setup, Localization::Get("daily.unknown"));  // he can try again
    Records().userID = internetUtility->receivedUserID;
  } else if (isUnchanged) {
    co_return Close();
  }
  StoreName(plainName);
  if (!plainName.empty() && plainName == name) co_return Close();
  // It isn't the name that he has typed: he shall know it, and can still choose another.
  Ask(UserNameMenuType::change, Replace(Localization::Get("username.given"), "#name", Records().userName));
  okButton->SetInteractable(false);  // a second tap on it was still meant for what he has typed
  co_await Seconds(1);
  okButton->SetInteractable(true);
}

void UsernameMenuController::StoreName(std::string name) {
  Records().userName = name.empty() ? "Player_" + Records().userID : name;
  Player().Save();
}

void UsernameMenuController::Close() {
  if (!BeginToClose()) return;
  isDone = true;
  SlideOut();
}
