/*
 * Gives three pairs of modes one picture name per pair; any other mode goes by its own name.
 */
#include "runscreens/ModePictures.h"

std::string ModePictureName(GameMode::Mode mode) {
  using enum GameMode::Mode;
  switch (mode) {
    case classicDraft:
    case standardDraft:
      return "draft";
    case classicConstructed:
    case standardConstructed:
      return "constructed";
    case classicDelve:
    case standardDelve:
      return "delve";
    default:
      return NameOf(mode);
  }
}
