/*
 * Names the game that is played by a mode and a variant, which together pick out its kept run.
 */
#pragma once
#include "platform/base/Fields.h"

// Which game is played: one of eleven modes, in a variant.
struct GameMode : Record {
  // RunStart knows a challenge by a variant name that begins with "challenge", so the names below
  // matter.
  RECORD(GameMode)
  ENUM(Mode, classic, classicDraft, classicConstructed, classicDelve, standard, standardDraft,
       standardConstructed, standardDelve, advanced, expert, ascension)
  ENUM(ModeVariant, normal, daily, challengeBossRush, challengeGreedGauntlet, challengeBareBones,
       challengeDeathsDeal, challengeCursedDraft, challengeShapeshifter)

  FIELD(Mode, mode) = Mode::classic;
  FIELD(ModeVariant, variant) = ModeVariant::normal;

  GameMode() = default;
  GameMode(Mode mode, ModeVariant variant) : mode(mode), variant(variant) {}
};
