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
  Ref<TextInput> input, emailInput;
  Ref<Text> descText;  // what to write; then, that it didn't get through
  Ref<Button> sendButton;

  void Display() override;
  void SendDebugLog();
  Co CoSendLogCoroutine(List<std::string> logData);
  void Close() override;
  FIELDS(DebugMenuController)

 private:
  std::string Report() const;
  bool isSending = false;
};
