#pragma once
#include <string>

#include "app/Menu.h"

class Button;
class InternetUtility;
class Text;
class TextInput;

// Asks for the name that other players see, and tells whoever isn't called as he has typed what he is called.
// The first time the player also gets his number on our server, and without it no name is kept. Whoever opens
// it waits for `isDone`.
class UsernameMenuController : public Menu {
 public:
  FIELDS(UsernameMenuController, Menu)
  ENUM(UserNameMenuType, setup, change)

  FIELD(Ref<Text>, okButtonText, descText);
  FIELD(Ref<TextInput>, textInput);
  FIELD(Ref<InternetUtility>, internetUtility);
  FIELD(Ref<Button>, okButton);
  UserNameMenuType userNameMenuType = UserNameMenuType::setup;

  void Display(UserNameMenuType type);
  void Confirm();
  void Close() override;

 private:
  void Ask(UserNameMenuType type, std::string question);
  Co CoConfirm();
  static void StoreName(std::string name);
  std::string nameAtOpening;  // as the field shows it: there it has less room than in old saves
};
