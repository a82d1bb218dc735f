#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"
#include "playerdata/GeneralSaveData.h"
#include "playerdata/Highscores.h"
#include "playerdata/Unlocks.h"
#include "run/GameState.h"

// Everything of the player that outlives a run, and the set-up of the current one. For now it lives in
// memory; the save file follows.
class PersistentDataManager : public Manager<PersistentDataManager> {
 public:
  Held<GeneralSaveData> generalSaveData;
  Held<GameState> gameState;
  Held<Unlocks> unlocks;
  Held<Highscores> highscores;
  bool isInit = false;

  void Init();
  void Save();
  void CreateSaveWithActiveGame(Held<GameState> gameStateToSave);
  void DeleteGameSaveForMode(Held<GameMode> gameMode);
  Held<ActiveSaveGame> GetSaveGameForMode(Held<GameMode> gameModeToCheck) const;
  bool HasSaveGameForMode(Held<GameMode> gameModeToCheck) const;
  bool HasSaveGameForDailyWithDate(Held<GameMode> gameModeToCheck) const;
  void GameCompletedWithMode(Held<GameMode> gameStateGameMode);
  void ReportGameStarted(Held<GameMode> gameMode, Held<HeroData> heroData);
  bool CheckIfLegendaryHeroIsActive(HeroData::HeroName heroName) const;
  FIELDS(PersistentDataManager)
};
