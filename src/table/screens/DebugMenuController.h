#pragma once
#include <string>

#include "app/Menu.h"

class Button;
class Text;
class TextInput;

// The player tells what went wrong in a run. His words go to our server with the run as it is saved; only
// when it has them does the form close. The pause menu opens it in its own place.
class DebugMenuController : public Menu {
 public:
  FIELDS(DebugMenuController, Menu)
  FIELD(Ref<TextInput>, input, emailInput);
  FIELD(Ref<Text>, descText);  // what to write; then, that it didn't get through
  FIELD(Ref<Button>, sendButton);

  void Display() override;
  void SendDebugLog();
  Co CoSendLogCoroutine(List<std::string> logData);
  void Close() override;

 private:
  std::string Report() const;
  bool isSending = false;
};
