#pragma once
#include <functional>
#include <string>

#include "gamedata/CardData.h"
#include "gamedata/GameMode.h"
#include "platform/base/Fields.h"

struct GameSaveData;

// The set-up of the current run, filled by the menu that launches it, with the last snapshot of the run.
struct GameState : Record {
  FIELDS(GameState)
  FIELD(Held<GameMode>, gameMode);
  FIELD(std::string, dateTimeString);  // of a daily run: its day, year first
  FIELD(Held<HeroData>, heroData);
  FIELD(int, difficulty) = 0;
  FIELD(CardData::CardBossType, bossType) = CardData::CardBossType::none;
  FIELD(Held<GameSaveData>, gameSaveData);
  FIELD(int, tavernIndex) = 0;
  std::function<void()> payEntry;  // with the run's first save: nobody pays for a run that he hasn't seen

  void CreateHeroData(Held<HeroData> heroData);
};

// A kept run: one for each mode and variant, of daily runs one for each day, and one for each challenge.
struct ActiveSaveGame : Record {
  FIELDS(ActiveSaveGame)
  FIELD(Held<GameMode>, activeSaveGameMode);
  FIELD(Held<GameState>, gameState);
};
