#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// How a day of the weekly trial went, on its row: won, lost or not played.
class GameStateIconsController : public Component {
 public:
  FIELDS(GameStateIconsController)
  ENUM(WeeklyGameState, win, lose, notPlayed)

  FIELD(Ref<Image>, winImage, loseImage, notPlayedImage);
  void Setup(WeeklyGameState weeklyGameState);  // a state of another number throws
};
