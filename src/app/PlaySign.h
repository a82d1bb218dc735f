#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// The sign in the tavern that begins a run.
class PlaySign : public Component {
 public:
  FIELDS(PlaySign)

 protected:
  void OnStarted() override;
};
