#pragma once
#include "board/HeroData.h"
#include "run/GameMode.h"

// The delve record of one mode and hero: the depth the next run plays, and the deepest that was won.
struct DeleveHighscore : Record {
  GameMode::Mode mode = GameMode::Mode::classic;
  HeroData::HeroName HeroName = HeroData::HeroName::Froggo;
  int current = 0;
  int best = 0;
  FIELDS(DeleveHighscore)
};

// The ascension record of one hero: its level, 1 to 10.
struct AscensionHighscore : Record {
  HeroData::HeroName HeroName = HeroData::HeroName::Froggo;
  int current = 1;
  bool completed = false;
  int gamesPlayed = 0;
  FIELDS(AscensionHighscore)
};

struct Highscores : Record {
  List<Held<DeleveHighscore>> delveHighscores;
  List<Held<AscensionHighscore>> ascensionHighscores;

  Held<DeleveHighscore> GetDelveHighscoreForMode(GameMode::Mode mode, HeroData::HeroName heroName) const;
  void CreateDelveHighscoreForMode(GameMode::Mode mode);
  void DecreaseDelveLevelForModeAndHero(GameMode::Mode mode, HeroData::HeroName heroName);
  Held<AscensionHighscore> GetAscensionHighscoreForHero(HeroData::HeroName heroName);
  FIELDS(Highscores)
};
