#pragma once
#include <memory>

#include "platform/base/Ref.h"
#include "platform/motion/Tween.h"

class Image;

// Images that turn to dust, or come out of it, by one amount that they share: one that begins later goes on
// from where the others are. Each needs a dissolving material of its own.
struct Dissolve {
  std::shared_ptr<float> amount;  // 1 all there, 0 gone
  float to;
  Ease ease;

  Dissolve(float from, float to, Ease ease) : amount(std::make_shared<float>(from)), to(to), ease(ease) {}
  void Run(const Ref<Image>& image, float seconds, float delay = 0) const;
};
