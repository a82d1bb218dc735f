#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class MovieClip;

// What doesn't fit into the player's bag after a won run is collected by a gnome: he comes up from below the
// screen, holds his sack open for the coins, and leaves. The gold is already settled when he comes.
class DadorCollectAnimationController : public Component {
 public:
  FIELDS(DadorCollectAnimationController)
  FIELD(Template, dadorClipPrefab){"Gnome"};
  Ref<MovieClip> dadorClip;
  FIELD(Ref<SceneObject>, anchor);  // the mouth of the sack

  Co CoPlayAnimation(int dadorStealAmount);
  Co CoCoinsMoveAnimation(List<Ref<SceneObject>> coins, Ref<MovieClip> bagClip);

 private:
  void ShowEmptyPurse() const;
  void Catch(Ref<SceneObject> coin, Ref<MovieClip> bagClip, int count);
  int caught = 0;  // coins: they overtake one another
};
