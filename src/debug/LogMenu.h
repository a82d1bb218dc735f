#pragma once
#include <string>

#include "app/Menu.h"

class Text;

// The log on the screen. `Reporter` opens it.
class LogMenu : public Menu {
 public:
  FIELDS(LogMenu, Menu)
  FIELD(Ref<Text>, log);

  void Display(const std::string& text);
};
