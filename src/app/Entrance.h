#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Brings its object in from somewhere else when the scene starts: a sign that drops, a face that rises from
// behind the table.
class Entrance : public Component {
 public:
  Vector3 from;  // beside its place, in canvas units
  float after = 0, seconds = 0.6f;
  FIELDS(Entrance)

 protected:
  void OnStarted() override;
};
