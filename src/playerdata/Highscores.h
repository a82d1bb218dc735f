#pragma once
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"
#include "playerdata/HighscoreData.h"

// The delve record of one mode and hero: the depth the next run plays, and the deepest that was won.
struct DeleveHighscore : Record {
  FIELDS(DeleveHighscore)
  FIELD(GameMode::Mode, mode) = GameMode::Mode::classic;
  FIELD(HeroData::HeroName, HeroName) = HeroData::HeroName::Froggo;
  FIELD(int, current) = 0;
  FIELD(int, best) = 0;
};

// The ascension record of one hero: its level, 1 to 10.
struct AscensionHighscore : Record {
  FIELDS(AscensionHighscore)
  FIELD(HeroData::HeroName, HeroName) = HeroData::HeroName::Froggo;
  FIELD(int, current) = 1;
  FIELD(bool, completed) = false;
  FIELD(int, gamesPlayed) = 0;
};

// The player's best results: ten scores for each mode and difficulty, and how deep or high each hero has
// come.
struct Highscores : Record {
  FIELDS(Highscores)
  FIELD(List<Held<DeleveHighscore>>, delveHighscores);
  FIELD(List<Held<AscensionHighscore>>, ascensionHighscores);
  FIELD(List<Held<HighscoreData>>, highscoreList);  // mode by mode, the best score of a difficulty first

  Held<DeleveHighscore> GetDelveHighscoreForMode(GameMode::Mode mode, HeroData::HeroName heroName) const;
  int DelveDepth(GameMode::Mode mode, HeroData::HeroName heroName) const;  // 0 in all other modes
  void CreateDelveHighscoreForMode(GameMode::Mode mode);
  // Of the run's hero; a new one where there is none.
  Held<DeleveHighscore> NeededDelveHighscoreForMode(GameMode::Mode mode);
  void IncreaseDelveLevelForMode(GameMode::Mode mode);  // of the current run's hero
  void DecreaseDelveLevelForMode(GameMode::Mode mode);
  void DecreaseDelveLevelForModeAndHero(GameMode::Mode mode, HeroData::HeroName heroName);
  void CreateAscensionHighscoreForHero(HeroData::HeroName heroName);
  Held<AscensionHighscore> GetAscensionHighscoreForHero(HeroData::HeroName heroName);
  void IncreaseAscensionHighscoreForHero(HeroData::HeroName heroName);
  void KeepTheBest();  // sorts the list of scores and drops what is no longer among the best
};
