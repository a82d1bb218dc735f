#pragma once
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Hears of the children; the class below has the event that bears the same name.
class ChildChangeListener : public Component {
 protected:
  void OnChildrenChanged() override;
};

// Tells whoever wants to know that something was put on its object, taken away or moved among its brothers.
class ChildChangeNotifier : public ChildChangeListener {
 public:
  static inline Event<> OnChildrenChanged;  // what its listeners change is not told again
  FIELDS(ChildChangeNotifier)
};
