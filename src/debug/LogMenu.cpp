/*
 * Shows a text in a menu, set to plain beforehand.
 */
#include "debug/LogMenu.h"

#include "platform/text/Text.h"

DESCRIBE(LogMenu)

void LogMenu::Display(const std::string& text) {
  log->SetPlain(true);
  log->SetText(text);
  Open("LogMenu");
}
