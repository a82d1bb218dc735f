#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"

// The sign in the tavern that begins a run.
class PlaySign : public Component {
 public:
  FIELDS(PlaySign)

 protected:
  void OnStarted() override;
};
