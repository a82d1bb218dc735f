#include "playerdata/PersistentDataManager.h"

#include "board/GameDataManager.h"
#include "board/Names.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/text/Localization.h"
#include "run/SavedRunCheck.h"

DESCRIBE(PersistentDataManager)
DESCRIBE_RECORD(PersistentDataManager::PersistentData)

// ---------------------------------------------------------------- the save file

void PersistentDataManager::Init() {
  isInit = false;
  Start(this, CoInit());
}

Co PersistentDataManager::CoInit() {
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
  MakeCatalogues();
  GrantStarterContent();
  isInit = true;
  co_return;
}

void PersistentDataManager::MakeCatalogues() {
  generalSaveData->shopOfferData = New<ShopOfferData>();  // those of the file are never used
  SetupCurrencyPurchaseData();
  SetupStarterOffers();
  SetupBoosterPackOffers();
  SetupFreeCurrencyOfferData();
  SetupChestPackOffers();
  SetupCollectionPacks();
  SetupHeroProgressionData();
  SetupModeUnlockData();
  SetupWeeklyData();
  SetupTutorialData();
  SetupAchievementSetData();
  SetupCustomCardSetData();
  SetupCardVariantData();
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

// What everybody owns from the first start on.
void PersistentDataManager::GrantStarterContent() {
  const Held<HeroData> froggo = GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Froggo);
  unlocks->UnlockHero(HeroName::Froggo);
  unlocks->UnlockItem(froggo->heroItemName, false);
  unlocks->UnlockSpellCard(froggo->heroCardName, false);
  for (const CardName spell :
       {CardName::Vision, CardName::Deny, CardName::Morph, CardName::Revenge, CardName::Support})
    unlocks->UnlockSpellCard(spell, false);
}

std::string PersistentDataManager::GetSaveFileJson() const {
  std::string text;
  Files::Read(saveFileName, text);
  return text;
}

void PersistentDataManager::ResetProgress() {
  Preferences::Game().DeleteAll();
  Files::Delete(saveFileName);
}

// ---------------------------------------------------------------- the time played

void PersistentDataManager::AddSessionTime() { Save(); }
void PersistentDataManager::StartTimerCoroutine() { isTimerRunning = true; }
void PersistentDataManager::StopTimerCoroutine() { isTimerRunning = false; }
Co PersistentDataManager::UpdateTimer() { co_return; }
float PersistentDataManager::GetTotalTimeSpent() const { return totalTime; }
