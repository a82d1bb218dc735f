#pragma once
#include <string>

#include "platform/Fields.h"
#include "platform/Graphic.h"

struct ParticleEffect;  // an authored effect of content/effects.xml

// A burst or a stream of small pictures, drawn in its object's place in the canvas. Taken from a pool it
// starts by itself and gives itself back when the last particle has gone.
class Particles : public Graphic {
 public:
  std::string effect;
  bool isGivenBack = true;
  void Play();
  void Stop();  // no new ones; those in flight go on
  int Count() const;

  FIELDS(Particles)
  ~Particles() override;

 protected:
  void OnEnabled() override;
  void OnTaken() override;
  void OnUpdate() override;
  void Draw(Renderer& renderer) override;

 private:
  struct Flight;
  Flight* flight = nullptr;
};
