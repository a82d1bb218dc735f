#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/GeneralSaveData.h"
#include "playerdata/Highscores.h"
#include "playerdata/Unlocks.h"
#include "run/GameState.h"

// Everything of the player that outlives a run, the set-up of the current run, and the one save file. Whoever
// changes any of it calls `Save` at once; the disk's work is done beside the game.
class PersistentDataManager : public Manager<PersistentDataManager> {
 public:
  // The save file: four records, each as its own JSON text.
  struct PersistentData : Record {
    RECORD(PersistentData)
    FIELD(std::string, highscoresData);
    FIELD(std::string, achievementsData);
    FIELD(std::string, unlocksData);
    FIELD(std::string, generalSaveDataData);
    FIELD(std::string, gameStateData);
  };

  Held<PersistentData> persistentData = New<PersistentData>();
  Held<GeneralSaveData> generalSaveData;
  Held<GameState> gameState;
  Held<Unlocks> unlocks;
  Held<Highscores> highscores;
  bool isInit = false;
  std::string saveFileName = "BrindlemoorSave13";

  void Init();
  std::string Save();  // the file's text; "" and nothing written before `Init` is done
  void LoadSaveFileData(const std::string& saveJson);

  // ---- kept runs: one for each mode and variant, daily runs one for each day
  void CreateSaveWithActiveGame(Held<GameState> gameStateToSave);
  void DeleteGameSaveForMode(Held<GameMode> gameMode);
  Held<ActiveSaveGame> GetSaveGameForMode(Held<GameMode> gameModeToCheck) const;
  bool HasSaveGameForMode(Held<GameMode> gameModeToCheck) const;
  bool HasSaveGameForDailyWithDate(Held<GameMode> gameModeToCheck) const;
  bool IsSaveGameCompatible(Held<GameMode> gameMode);  // deletes one that this version can't go on with

  void GameCompletedWithMode(Held<GameMode> gameStateGameMode);
  void ReportGameStarted(Held<GameMode> gameMode, Held<HeroData> heroData);
  // A won run joins the list of scores; the new entry comes back even when ten others are better.
  Held<HighscoreData> AddScore(int64_t score, HeroData::HeroName heroName, Held<GameMode> gameMode,
                               int difficulty);
  bool CheckForNewHighscore(int64_t score, GameMode::Mode gameMode, int difficulty) const;
  bool CheckIfLegendaryHeroIsActive(HeroData::HeroName heroName) const;
  FIELDS(PersistentDataManager)

 protected:
  void OnInstanceCreated() override { Init(); }

 private:
  void SetDamagedRunsAside();
  void GrantStarterContent();
};
