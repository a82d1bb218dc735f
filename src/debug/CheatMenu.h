#pragma once
#include <functional>
#include <string>

#include "app/Menu.h"

// The base of developers' menus: a list of buttons, made from what each does. Their templates use
// "CheatMenuBody" of content/debug.
class CheatMenu : public Menu {
 public:
  FIELDS(CheatMenu, Menu)
  struct Choice {
    std::string caption;
    std::function<void()> choose;
  };
  FIELD(Ref<SceneObject>, list);

 protected:
  void Open(const List<Choice>& choices);
  void Offer(const List<Choice>& choices);  // these, in place of the present ones
};
