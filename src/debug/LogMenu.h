#pragma once
#include <string>

#include "app/Menu.h"

class Button;
class Text;

// The log on the screen. `Reporter` opens it.
class LogMenu : public Menu {
 public:
  Ref<Text> log;
  Ref<Button> closeButton;

  void Display(const std::string& text);
  FIELDS(LogMenu)
};
