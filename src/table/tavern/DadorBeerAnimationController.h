#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class MovieClip;

// The barkeeper serves a beer when the hero sits down and clears the table when a deck is over.
class DadorBeerAnimationController : public Component {
 public:
  FIELDS(DadorBeerAnimationController)
  ENUM(AnimationType, empty, idle, serve, clear)

  FIELD(Ref<MovieClip>, clip);
  AnimationType currentAnimationType = AnimationType::empty;
  bool isPlayingClip = false;

  void PlayAnimation(AnimationType animationType);
  Co CoPlayAnimation(AnimationType type);
  float TryPlayClip(AnimationType type);  // its length in seconds; 0 when there is none

 protected:
  void OnCreated() override;

 private:
  int FoamFrame() const;
  Co CoPlaySoundOfClearing();
};
