#include "playerdata/PersistentDataManager.h"

#include "board/GameDataManager.h"
#include "board/Names.h"
#include "live/VersionChecker.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/text/Localization.h"
#include "run/DailyDate.h"
#include "run/GameSaveData.h"
#include "run/SavedRunCheck.h"

DESCRIBE(PersistentDataManager)
DESCRIBE_RECORD(PersistentDataManager::PersistentData)

// ---------------------------------------------------------------- the save file

void PersistentDataManager::Init() {
  isInit = false;
  persistentData = New<PersistentData>();
  generalSaveData = New<GeneralSaveData>();
  highscores = New<Highscores>();
  unlocks = New<Unlocks>();
  gameState = New<GameState>();
  std::string text;
  if (Files::Exists(saveFileName)) {
    if (Files::Read(saveFileName, text))
      LoadSaveFileData(text);
    else
      LogError("the save file can't be read: the player begins anew");
  }
  GrantStarterContent();
  isInit = true;
}

void PersistentDataManager::LoadSaveFileData(const std::string& saveJson) {
  const Held<PersistentData> loaded = FromJson<PersistentData>(saveJson);
  if (!loaded) {
    Files::Write(saveFileName + ".unreadable", saveJson);  // the next save takes its place
    LogError("the save file is damaged: it was set aside");
    return;
  }
  persistentData = loaded;
  const auto take = [](const std::string& json, auto& record) {
    if (json.empty()) return;
    if (auto read = FromJson<std::remove_reference_t<decltype(*record)>>(json)) record = read;
  };
  take(loaded->generalSaveDataData, generalSaveData);
  take(loaded->highscoresData, highscores);
  take(loaded->unlocksData, unlocks);
  take(loaded->gameStateData, gameState);
  SetDamagedRunsAside();
  Save();
  Log("Save loaded, progress now: " + std::to_string(generalSaveData->totalGamesPlayed));
}

void PersistentDataManager::SetDamagedRunsAside() {
  List<Held<ActiveSaveGame>>& runs = generalSaveData->activeSaveGames;
  for (int i = runs.Count() - 1; i >= 0; --i) {
    const std::string problem = runs[i] ? ProblemOfSavedRun(*runs[i]) : "nothing is there";
    if (problem.empty()) continue;
    LogError("a saved run was set aside: " + problem);
    if (runs[i]) Files::Write("damaged-run-" + std::to_string(i), ToJson(runs[i]));
    runs.RemoveAt(i);
  }
}

std::string PersistentDataManager::Save() {
  if (!isInit) return "";
  persistentData->generalSaveDataData = ToJson(generalSaveData);
  persistentData->highscoresData = ToJson(highscores);
  persistentData->unlocksData = ToJson(unlocks);
  persistentData->gameStateData = ToJson(gameState);
  const std::string text = ToJson(persistentData);
  std::string path;
  if (Files::Write(saveFileName, text, &path)) Preferences::Game().SetString("saveFilePath", path);
  return text;
}

void PersistentDataManager::GrantStarterContent() {
  const auto grant = [](auto& owned, auto name) {
    if (!owned.Contains(name)) owned.Add(name);
  };
  grant(unlocks->unlockedHeroes, HeroName::Froggo);
  if (GameDataManager::Instance) {
    const Held<HeroData> froggo = GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Froggo);
    grant(unlocks->unlockedItems, froggo->heroItemName);
    grant(unlocks->unlockedSpellCards, froggo->heroCardName);
  }
  for (const SpellName spell :
       {SpellName::Vision, SpellName::Deny, SpellName::Morph, SpellName::Revenge, SpellName::Support})
    grant(unlocks->unlockedSpellCards, spell);
  for (const HeroName hero : ValuesOf<HeroName>()) {
    if (hero == HeroName::Knight || unlocks->ProgressionOf(hero)) continue;
    const Held<HeroProgressionData> progression = New<HeroProgressionData>();
    progression->heroName = hero;
    unlocks->heroProgressionData.Add(progression);
  }
}

// ---------------------------------------------------------------- kept runs

namespace {

bool IsSamePair(const ActiveSaveGame& run, const GameMode& mode) {
  return run.activeSaveGameMode->mode == mode.mode && run.activeSaveGameMode->variant == mode.variant;
}

// Daily runs are told apart by their day; the date of others isn't looked at.
bool IsRunOf(const ActiveSaveGame& run, const GameMode& mode, const std::string& date) {
  return IsSamePair(run, mode) && (mode.variant != GameMode::ModeVariant::daily ||
                                   IsSameDailyDate(run.gameState->dateTimeString, date));
}

}  // namespace

void PersistentDataManager::CreateSaveWithActiveGame(Held<GameState> gameStateToSave) {
  List<Held<ActiveSaveGame>>& runs = generalSaveData->activeSaveGames;
  const int old = runs.FindIndex([&](const Held<ActiveSaveGame>& run) {
    return IsRunOf(*run, *gameStateToSave->gameMode, gameStateToSave->dateTimeString);
  });
  if (old >= 0) runs.RemoveAt(old);
  const Held<ActiveSaveGame> kept = New<ActiveSaveGame>();
  kept->activeSaveGameMode = Clone(gameStateToSave->gameMode);
  kept->gameState = Clone(gameStateToSave);
  runs.Add(kept);
  Save();
}

void PersistentDataManager::DeleteGameSaveForMode(Held<GameMode> gameMode) {
  generalSaveData->activeSaveGames.RemoveAll(
      [&](const Held<ActiveSaveGame>& run) { return IsRunOf(*run, *gameMode, gameState->dateTimeString); });
  Save();
}

Held<ActiveSaveGame> PersistentDataManager::GetSaveGameForMode(Held<GameMode> gameModeToCheck) const {
  for (const Held<ActiveSaveGame>& run : generalSaveData->activeSaveGames)
    if (IsRunOf(*run, *gameModeToCheck, gameState->dateTimeString)) return run;
  return {};
}

bool PersistentDataManager::HasSaveGameForMode(Held<GameMode> gameModeToCheck) const {
  return generalSaveData->activeSaveGames.Any(
      [&](const Held<ActiveSaveGame>& run) { return IsSamePair(*run, *gameModeToCheck); });
}

bool PersistentDataManager::HasSaveGameForDailyWithDate(Held<GameMode> gameModeToCheck) const {
  return generalSaveData->activeSaveGames.Any([&](const Held<ActiveSaveGame>& run) {
    return IsSamePair(*run, *gameModeToCheck) &&
           IsSameDailyDate(run->gameState->dateTimeString, gameState->dateTimeString);
  });
}

bool PersistentDataManager::IsSaveGameCompatible(Held<GameMode> gameMode) {
  const Held<ActiveSaveGame> run = GetSaveGameForMode(gameMode);
  if (run && run->gameState->gameSaveData &&
      run->gameState->gameSaveData->version == VersionChecker::GetGameVersion())
    return true;
  DeleteGameSaveForMode(gameMode);
  return false;
}

// ---------------------------------------------------------------- counters

void PersistentDataManager::GameCompletedWithMode(Held<GameMode>) {
  ++generalSaveData->totalGamesPlayed;
  Save();
}

void PersistentDataManager::ReportGameStarted(Held<GameMode> gameMode, Held<HeroData> heroData) {
  Log(Format("a run begins: {0}, {1}",
             {std::string(NameOf(gameMode->mode)), std::string(NameOf(heroData->heroName))}));
}

bool PersistentDataManager::CheckIfLegendaryHeroIsActive(HeroName heroName) const {
  if (heroName == HeroName::Knight) return false;
  const Held<HeroProgressionData> progression = unlocks->ProgressionOf(heroName);
  return progression && progression->customHeroSkinActive;
}
