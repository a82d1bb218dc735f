#pragma once
#include "app/Menu.h"

// Offers more room in Vevozo for an advertisement. For now it ends at once.
class BoostVevozoMenuController : public Menu {
 public:
  void Display();
  FIELDS(BoostVevozoMenuController)
};
