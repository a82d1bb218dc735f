/*
 * Turns modes and variants into names for the player and into parts of picture names.
 */
#include "table/screens/ModeNames.h"

#include "platform/text/Localization.h"

std::string NameOfMode(GameMode::Mode mode) { return Localization::Get(NameOf(mode) + ".name"); }

std::string NameOfGame(const GameMode& game) {
  return IsChallenge(game.variant) ? Localization::Get(ChallengeName(game.variant) + ".name")
                                   : NameOfMode(game.mode);
}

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

std::string ChallengeName(GameMode::ModeVariant variant) {
  // Cuts nine characters, so challengeBossRush becomes "BossRush". Call it for challenges only:
  // substr throws when the name is shorter than that.
  return NameOf(variant).substr(std::string_view("challenge").size());
}

std::string GamePictureName(const GameMode& game) {
  using enum GameMode::ModeVariant;
  const std::string ofMode = ModePictureName(game.mode);
  // A picture name unlike the mode's own means a shared picture, and that one wins over the
  // variant: a daily standardDraft gives "draft", not "weekly".
  if (ofMode != NameOf(game.mode) || game.variant == normal || game.variant == challengeCursedDraft)
    return ofMode;
  return game.variant == daily ? "weekly" : ChallengeName(game.variant);
}
