#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// The dusk behind a menu that drops in from above: it covers the whole screen wherever the menu is, grows
// darker as the menu comes, and keeps the finger off what lies beneath. It lies directly in the menu, below
// all else.
class Veil : public Component {
 public:
  FIELDS(Veil)
  FIELD(float, darkness) = 0.7f;

 protected:
  void OnStarted() override;
  void OnUpdate() override;

 private:
  void Follow();
  Ref<SceneObject> menu;
  Vector3 followed;  // where the menu was
  Ref<Image> image;
};
