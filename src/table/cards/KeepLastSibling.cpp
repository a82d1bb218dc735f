/*
 * Listens to the shared children event and moves its object to the end whenever that is a direct
 * child of the run's canvas.
 */
#include "table/cards/KeepLastSibling.h"

#include "platform/drawing/Canvas.h"
#include "table/run/GameController.h"
#include "widgets/ChildChangeNotifier.h"

DESCRIBE(KeepLastSibling)

void KeepLastSibling::OnStarted() {
  ChildChangeNotifier::OnChildrenChanged.Join(this, [this] { HandleChildrenChanged(); });
}

// Otherwise the event would still call a component that is gone.
void KeepLastSibling::OnDestroyed() { ChildChangeNotifier::OnChildrenChanged.Leave(this); }

void KeepLastSibling::HandleChildrenChanged() {
  const Ref<GameController> run = GameController::Instance;
  if (object->IsActive() && run && run->CanvasUI && object->Parent() == run->CanvasUI->object)
    object->SetAsLastSibling();
}
