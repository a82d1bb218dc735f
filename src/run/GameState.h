#pragma once
#include <string>

#include "board/CardData.h"
#include "platform/base/Fields.h"
#include "run/GameMode.h"

struct GameSaveData;

// The set-up of the current run, filled by the menu that launches it, with the last snapshot of the run.
struct GameState : Record {
  Held<GameMode> gameMode;
  std::string dateTimeString;  // of a daily run: its day, year first
  Held<HeroData> heroData;
  int difficulty = 0;
  CardData::CardBossType bossType = CardData::CardBossType::none;
  Held<GameSaveData> gameSaveData;
  int tavernIndex = 0;

  void CreateHeroData(Held<HeroData> heroData);
  FIELDS(GameState)
};

// A kept run: one for each mode and variant, daily runs one for each mode and day.
struct ActiveSaveGame : Record {
  Held<GameMode> activeSaveGameMode;
  Held<GameState> gameState;
  FIELDS(ActiveSaveGame)
};
