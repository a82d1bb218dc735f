#include "playerdata/PersistentDataManager.h"

#include <algorithm>
#include <cmath>

#include "online/InternetUtility.h"
#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "playerdata/ChallengeData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/OneSave.h"
#include "playerdata/PaymentData.h"
#include "playerdata/RecordEvents.h"
#include "playerdata/SavedRunCheck.h"

DESCRIBE(PersistentDataManager)
DESCRIBE(PersistentDataManager::PersistentData)

// ---------------------------------------------------------------- the start

void PersistentDataManager::Init() {
  isInit = false;
  Start(this, CoInit());
}

Co PersistentDataManager::CoInit() {
  const bool hadRecords = bool(generalSaveData);
  persistentData = New<PersistentData>();
  generalSaveData = New<GeneralSaveData>();
  highscores = New<Highscores>();
  unlocks = New<Unlocks>();
  gameState = New<GameState>();
  ReadSaveFile();
  // Whatever goes wrong now, the game must get on.
  CallGuarded("the player's start", {}, [&] { MakeCatalogues(); });
  CallGuarded("the player's start", {}, [&] { GrantStarterContent(); });

  totalTime = generalSaveData->totalTimeSpendInGame;
  sessionStartTime = float(Clock::Seconds());
  StartTimerCoroutine();
  isInit = true;
  if (hadRecords) RecordEvents::OnReplaced.Raise();
  RecordEvents::OnLoaded.Raise();
  Start(this, CoCheckAchievements());
  Start(this, CoCheckShopNotification());
  Start(this, CoCheckForVevozoCooldown());
  co_await NextFrame();
}

void PersistentDataManager::ReadSaveFile() {
  std::string text;
  if (Files::Exists(saveFileName)) {
    if (Files::Read(saveFileName, text))
      TakeRecords(text, true);
    else
      LogError("the save file can't be read: the player begins anew");
    return;
  }
  text = Preferences::Game().GetString("persistenData");  // where an older version kept it
  if (text.empty()) return;
  if (!WriteSaveFile(text)) LogError("the older save can't be written into a file yet");
  TakeRecords(text, true);
}

// In this order: some tables ask for those before them.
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

// ---------------------------------------------------------------- the save file

bool PersistentDataManager::LoadSaveFileData(const std::string& saveJson) {
  const List<HeroName> ordered = generalSaveData->orderedHeroes;
  const List<Held<PaymentData>> paid = generalSaveData->payments;
  if (!TakeRecords(saveJson, false)) return false;
  // What he has ordered may yet be paid, whatever game he goes on with; what he has paid for comes with him.
  List<HeroName>& orders = generalSaveData->orderedHeroes;
  orders.RemoveAll([&](HeroName hero) { return ordered.Contains(hero); });
  orders.AddAll(ordered);
  for (const Held<PaymentData>& payment : paid)
    if (!generalSaveData->payments.Any([&](const auto& one) { return one->id == payment->id; }))
      generalSaveData->payments.Add(payment);
  Save();
  return true;
}

// Menus and lists ask each count for its mode. And with a part missing, a challenge's game could neither
// begin nor end: the player gets another challenge. One that is won has no more games, but may owe chests.
static void LeaveOutUnusable(GeneralSaveData& save) {
  const auto hasNoMode = [](const auto& count) { return !count->gameMode; };
  save.gameModeTrackingData.RemoveAll(hasNoMode);
  save.heroGameTrackingData.RemoveAll(hasNoMode);

  using enum ChallengeTypeData::ChallengeType;
  constexpr int games = ChallengeData::games;
  save.challenges.RemoveAll([](const Held<ChallengeData>& challenge) {
    if (challenge->IsWon()) return false;
    return challenge->challengeProgressData.IsEmpty() ||
           (challenge->challengeType == BossRush && challenge->bossTypes.Count() < games) ||
           (challenge->challengeType == GreedGauntlet && challenge->goldRequired.Count() < games);
  });
}

// A run is built by these: by a damaged one it would never be ready.
static void MendScores(Highscores& highscores) {
  constexpr int deepest = 1000, highest = 10;
  for (const Held<DeleveHighscore>& record : highscores.delveHighscores) {
    record->current = Clamp(record->current, 0, deepest);
    record->best = Clamp(record->best, 0, deepest);
  }
  for (const Held<AscensionHighscore>& record : highscores.ascensionHighscores)
    record->current = Clamp(record->current, 1, highest);
  highscores.highscoreList.RemoveAll([](const Held<HighscoreData>& score) { return !score->gameMode; });
}

// A hero's page shows what each of his slots costs.
static void MendSlots(Unlocks& unlocks) {
  const List<int> needed = HeroProgressionData().goldProgressValues;
  for (const Held<HeroProgressionData>& hero : unlocks.heroProgressionData)
    if (hero->goldProgressValues.Count() < needed.Count()) hero->goldProgressValues = needed;
}

// Takes over what the text holds. With `evenPartly`, records that can't be read stay as they are and the
// others are taken; otherwise it is all or nothing. Whatever got lost on the way can still be found beside
// the save.
bool PersistentDataManager::TakeRecords(const std::string& saveJson, bool evenPartly) {
  const Held<PersistentData> read = New<PersistentData>();
  int lost = 0;
  const bool isWhole = ReadJson(saveJson, *read, &lost);
  if (!isWhole && !evenPartly) {
    LogError("this save can't be loaded: the present one stays");
    return false;
  }
  if (read->generalSaveDataData) lost += TakeOutDamagedRuns(read->generalSaveDataData->activeSaveGames);
  Mend(*read);
  if (read->generalSaveDataData) LeaveOutUnusable(*read->generalSaveDataData);
  if (read->highscoresData) MendScores(*read->highscoresData);
  if (read->unlocksData) MendSlots(*read->unlocksData);
  if (!isWhole || lost > 0) KeepBeside(saveJson);

  const auto take = [](const auto& record, auto& present) {
    if (record) present = record;
  };
  take(read->generalSaveDataData, generalSaveData);
  take(read->highscoresData, highscores);
  take(read->unlocksData, unlocks);
  take(read->gameStateData, gameState);
  Log("Save loaded, progress now: " + std::to_string(generalSaveData->totalGamesPlayed));
  return true;
}

int PersistentDataManager::TakeOutDamagedRuns(List<Held<ActiveSaveGame>>& runs) {
  return runs.RemoveAll([](const Held<ActiveSaveGame>& run) {
    const std::string problem = run ? ProblemOfSavedRun(*run) : "nothing is there";
    if (!problem.empty()) LogError("a saved run can't go on: " + problem);
    return !problem.empty();
  });
}

// The next save takes the file's place, so a text that wasn't read completely gets a file of its own.
void PersistentDataManager::KeepBeside(const std::string& saveJson) {
  const auto name = [&](int number) { return saveFileName + ".unreadable" + std::to_string(number); };
  int number = 1;
  while (Files::Exists(name(number))) ++number;
  std::string last;
  if (number > 1 && Files::Read(name(number - 1), last) && last == saveJson)
    return;  // it never came to a save
  Files::Write(name(number), saveJson);
  LogError("not all of the save could be read: it is kept as " + name(number));
}

std::string PersistentDataManager::Save() {
  if (!isInit || OneSave::IsPostponing()) return "";
  persistentData->generalSaveDataData = generalSaveData;
  persistentData->highscoresData = highscores;
  persistentData->unlocksData = unlocks;
  persistentData->gameStateData = gameState;
  const std::string text = ToJson(persistentData);
  WriteSaveFile(text);
  Log("[PersistentDataManager] ************************************ SAVED "
      "************************************");
  return text;
}

bool PersistentDataManager::WriteSaveFile(const std::string& text) {
  std::string path;
  if (!Files::Write(saveFileName, text, &path)) return false;
  Preferences::Game().SetString("saveFilePath", path);
  Preferences::Game().Save();
  return true;
}

std::string PersistentDataManager::GetSaveFileJson() const {
  std::string text;
  Files::Read(saveFileName, text);
  return text;
}

void PersistentDataManager::ResetProgress() {
  Preferences::Game().DeleteAll();
  Preferences::Game().Save();
  Files::Delete(saveFileName);
}

void PersistentDataManager::ChangeTreasure(int by) {
  generalSaveData->treasure = std::max(0, generalSaveData->treasure + by);
  RecordEvents::OnMoneyChanged.Raise();
}

// ---------------------------------------------------------------- the time played

// Only an open period counts, and each second of it once: an app that is paused may still be told to quit.
void PersistentDataManager::AddSessionTime() {
  if (isTimerRunning) {
    const float now = float(Clock::Seconds());
    totalTime += now - sessionStartTime;
    sessionStartTime = now;
  }
  generalSaveData->totalTimeSpendInGame = totalTime;
  Save();
}

void PersistentDataManager::StartTimerCoroutine() {
  if (isTimerRunning) return;
  timerCoroutine = Start(this, UpdateTimer());
  isTimerRunning = true;
}

void PersistentDataManager::StopTimerCoroutine() {
  if (!isTimerRunning || !timerCoroutine) return;
  Stop(timerCoroutine);
  timerCoroutine = nullptr;
  isTimerRunning = false;
}

Co PersistentDataManager::UpdateTimer() {
  Log("Start Timer");
  while (true) co_await Seconds(1);
}

float PersistentDataManager::GetTotalTimeSpent() const {
  return std::nearbyint(totalTime + (isTimerRunning ? float(Clock::Seconds()) - sessionStartTime : 0));
}

// ---------------------------------------------------------------- notices of the app

// Until the start is over there are no records, or only half of them.
void PersistentDataManager::OnPaused() {
  if (!isInit) return;
  AddSessionTime();
  StopTimerCoroutine();
}

void PersistentDataManager::OnResumed() {
  if (!isInit) return;
  sessionStartTime = float(Clock::Seconds());
  StartTimerCoroutine();
  Log("App resumed");
  Start(this, CoCheckForVevozoCooldown());
  Start(this, CoCheckShopNotification());
  CaptureChests();
}

void PersistentDataManager::OnQuitting() {
  if (!isInit) return;
  CaptureChests();
  AddSessionTime();
}

void PersistentDataManager::CaptureChests() {
  const Ref<ChestManager> chests = ChestManager::Instance;
  if (chests && chests->hasRestoredState) generalSaveData->chestManagerState = chests->CaptureState();
}
