/*
 * Declares a component that holds an image and the name of the current shadow, which starts as
 * `none`, with separate coroutines named for walking, bobbing and delayed steps.
 */
#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"
#include "platform/Sprite.h"

class Image;

// Now and then somebody's shadow walks past behind the dealer.
class TavernShadowAnimation : public Component {
 public:
  ENUM(TavernShadowName, none, tavernShadow1, tavernShadow2, tavernShadow3, tavernShadow4)

  Ref<Image> tavernShadow;
  TavernShadowName currentTavernShadow = TavernShadowName::none;

  static Sprite LoadSpriteWithName(const std::string& name, const std::string& path);
  Co CoBob();
  Co DelayedSteps(float delay);
  FIELDS(TavernShadowAnimation)

 protected:
  void OnStarted() override;

 private:
  Co CoWalk();
};
