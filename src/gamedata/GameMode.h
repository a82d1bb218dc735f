#pragma once
#include "platform/base/Fields.h"

// Which game is played: one of eleven modes, in a variant.
struct GameMode : Record {
  FIELDS(GameMode)
  ENUM(Mode, classic, classicDraft, classicConstructed, classicDelve, standard, standardDraft,
       standardConstructed, standardDelve, advanced, expert, ascension)
  ENUM(ModeVariant, normal, daily, challengeBossRush, challengeGreedGauntlet, challengeBareBones,
       challengeDeathsDeal, challengeCursedDraft, challengeShapeshifter)

  FIELD(Mode, mode) = Mode::classic;
  FIELD(ModeVariant, variant) = ModeVariant::normal;
  FIELD(int, challengeDay) = 0;  // of the year: that of its challenge; unknown to older saves

  GameMode() = default;
  GameMode(Mode mode, ModeVariant variant, int challengeDay = 0)
      : mode(mode), variant(variant), challengeDay(challengeDay) {}
};

inline bool IsClassic(GameMode::Mode mode) { return mode <= GameMode::Mode::classicDelve; }  // without a hero
inline bool IsDelve(GameMode::Mode mode) {
  return mode == GameMode::Mode::classicDelve || mode == GameMode::Mode::standardDelve;
}
inline bool HasSeveralDecks(GameMode::Mode mode) { return mode >= GameMode::Mode::advanced; }
// Bosses are among the cards still to come: in the number that the player sees, and for the moment in which
// a chest is due.
inline bool CountsBosses(GameMode::Mode mode) { return !IsClassic(mode) && !IsDelve(mode); }
inline bool HasDifficulties(GameMode::Mode mode) {
  return CountsBosses(mode) && mode != GameMode::Mode::ascension;
}
inline bool IsChallenge(GameMode::ModeVariant variant) {
  return variant != GameMode::ModeVariant::normal && variant != GameMode::ModeVariant::daily;
}
