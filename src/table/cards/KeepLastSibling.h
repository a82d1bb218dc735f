#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Stays in front of all else on the run's canvas, whatever comes. The canvas needs a `ChildChangeNotifier`.
// Spare.
class KeepLastSibling : public Component {
 public:
  FIELDS(KeepLastSibling)

 protected:
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  void HandleChildrenChanged();
};
