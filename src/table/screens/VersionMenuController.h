#pragma once
#include <string>

#include "app/Menu.h"

class Button;

// Tells that the game must be updated before it can go online, and leads to the store.
class VersionMenuController : public Menu {
 public:
  FIELDS(VersionMenuController, Menu)
  FIELD(std::string, storeAddress);  // of the game's page
  FIELD(Ref<Button>, storeButton);

  void Display() override;
  void GoToStore();
  void Close() override;  // a run that waited may go on
};
