#include "debug/LogMenu.h"

#include "platform/text/Text.h"
#include "platform/touch/Button.h"

DESCRIBE(LogMenu, log, closeButton)

void LogMenu::Display(const std::string& text) {
  closeButton->onClick.Join(this, [this] { Close(); });
  log->SetPlain(true);
  log->SetText(text);
  Open("LogMenu", closeButton);
}
