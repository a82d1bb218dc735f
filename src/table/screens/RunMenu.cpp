/*
 * Tells whether anybody is there to choose, and ends a menu unseen.
 */
#include "table/screens/RunMenu.h"

#include "platform/objects/App.h"

bool RunMenu::HasPlayer() { return App::IsDrawing() || isTestThePlayer; }

void RunMenu::Settle() {
  isDone = true;
  Destroy(object);
}
