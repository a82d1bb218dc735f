/*
 * Sets out a component that, once started, keeps shadows walking by routines for the walk, the
 * bobbing and the steps.
 */
#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;

// Now and then somebody's shadow walks past behind the dealer.
class TavernShadowAnimation : public Component {
 public:
  FIELDS(TavernShadowAnimation)
  ENUM(TavernShadowName, none, tavernShadow1, tavernShadow2, tavernShadow3, tavernShadow4)

  FIELD(Ref<Image>, tavernShadow);
  TavernShadowName currentTavernShadow = TavernShadowName::none;

  // Joins both as they are, so the path must bring its own slash.
  static Sprite LoadSpriteWithName(const std::string& name, const std::string& path);
  Co CoBob();
  Co DelayedSteps(float delay);

 protected:
  void OnStarted() override;

 private:
  Co CoWalk();
};
