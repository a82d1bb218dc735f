#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/RecordEvents.h"

class MovieClip;

// Vevozo, the bag that keeps the player's gold, as a character: full, it sleeps. It looks anew whenever the
// main menu shows other gold, or the passing of time has emptied it (EconomyData).
class VevozoAnimationController : public Component {
 public:
  FIELDS(VevozoAnimationController)
  FIELD(Ref<MovieClip>, clip);
  static inline Event<>& OnVevozoReset = RecordEvents::OnVevozoReset;
  void HandleOnVevozoReset();

 protected:
  void OnStarted() override { HandleOnVevozoReset(); }
  void OnEnabled() override;
  void OnDisabled() override;
};
