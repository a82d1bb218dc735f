#pragma once
#include "platform/Component.h"

// Collects the layouts that something has changed and brings them up to date once a frame.
class Layouts {
 public:
  static void Changed(Component* layout);
  static void Forget(Component* layout);
  static void Update();
};
