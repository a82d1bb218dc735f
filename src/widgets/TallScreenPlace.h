#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Moves its object while the screen is tall. Phones are unfolded during the game: then it goes back.
class TallScreenPlace : public Component {
 public:
  FIELDS(TallScreenPlace)
  FIELD(Vector2, moved);  // by how much, on a tall screen

 protected:
  void OnStarted() override;

 private:
  void Fit();
  bool isMoved = false;
};
