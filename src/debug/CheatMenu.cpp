/*
 * Turns choices into a list of buttons, each captioned and running its function on a tap. Open
 * fills the list before the menu opens; Offer alone swaps the buttons later.
 */
#include "debug/CheatMenu.h"

#include "platform/scenes/Content.h"
#include "platform/scenes/Template.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"

DESCRIBE(CheatMenu)

static const Content::Folder templates("debug");

void CheatMenu::Open(const List<Choice>& choices) {
  Offer(choices);
  Menu::Open("DebugMainMenu");
}

void CheatMenu::Offer(const List<Choice>& choices) {
  for (const Ref<SceneObject>& old : list->Children()) Destroy(old);
  for (const Choice& choice : choices) {
    const Ref<Button> button = Create<Button>("CheatRow", list);
    // Named after its caption, so that the row can be told apart in the scene.
    button->object->name = choice.caption;
    button->object->GetBelow<Text>()->SetText(choice.caption);
    button->onClick.Join(this, choice.choose);
  }
}
