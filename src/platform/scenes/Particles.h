#pragma once
#include <string>

#include "platform/base/Clock.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Graphic.h"

struct ParticleEffect;  // an authored effect of content/effects.xml
struct ParticleSpray;

// A burst or a stream of small pictures, drawn in its object's place in the canvas. It starts by itself
// whenever it is switched on, and gives itself back to its pool when the last particle has gone.
//
// Nothing is kept of a single particle: where it is follows from its number and its age.
class Particles : public Graphic {
 public:
  FIELDS(Particles, Graphic)
  FIELD(std::string, effect);
  FIELD(bool, isGivenBack) = true;
  void Play();
  void Stop();  // no new ones; those in flight go on
  int Count() const;

 protected:
  void OnEnabled() override;
  void OnUpdate() override;
  void Draw(Renderer& renderer) override;

 private:
  template <class Visit>  // of each particle in flight: its spray, its own dice, its age and its whole life
  void ForEach(const Visit& visit) const;
  bool HasEnded() const;

  const ParticleEffect* plan = nullptr;
  Clock::Micros begin = 0, stop = INT64_MAX;
  uint32_t seed = 0;
  bool isFlying = false;
};
