#pragma once
#include <string>
#include <utility>

#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/GameState.h"
#include "playerdata/GeneralSaveData.h"
#include "playerdata/Highscores.h"
#include "playerdata/MenuNotificationData.h"
#include "playerdata/Unlocks.h"

class InternetUtility;

// Everything of the player that outlives a run, the set-up of the current run, and the one save file. Whoever
// changes any of it calls `Save` at once; the disk's work is done beside the game.
//
// The save and the start-up are in PersistentDataManager.cpp; each group below has a file of its own.
class PersistentDataManager : public Manager<PersistentDataManager> {
 public:
  FIELDS(PersistentDataManager)
  using CardName = CardAbility::CardName;
  using InventoryItemName = InventoryItemData::InventoryItemName;
  using HeroName = HeroData::HeroName;
  using Mode = GameMode::Mode;
  using CardVariant = UnlockedSpellCardVariantData::CardVariant;
  using CardPackName = CardCollectionPackData::CardCollectionPackName;
  using ItemPackName = ItemCollectionPackData::ItemCollectionPackName;

  // The save file: four records, each as its own JSON text.
  struct PersistentData : Record {
    FIELDS(PersistentData)
    FIELD(AsText<Highscores>, highscoresData);
    FIELD(std::string, achievementsData);  // never written
    FIELD(AsText<Unlocks>, unlocksData);
    FIELD(AsText<GeneralSaveData>, generalSaveDataData);
    FIELD(AsText<GameState>, gameStateData);
  };

  Held<PersistentData> persistentData = New<PersistentData>();
  Held<GeneralSaveData> generalSaveData;
  Held<GameState> gameState;
  Held<Unlocks> unlocks;
  Held<Highscores> highscores;
  bool isInit = false;
  FIELD(bool, loadManualSaveState) = false;  // spare: for developers
  std::string saveFileName = "BrindlemoorSave13";
  float totalTime = 0;         // played before the current period
  float sessionStartTime = 0;  // of the current period
  Routine timerCoroutine;
  bool isTimerRunning = false;  // a period is open
  FIELD(Ref<InternetUtility>, internetUtility);

  // ---- the start and the save
  void Init();
  Co CoInit();         // loads the save, makes the catalogues anew, grants what everybody owns
  std::string Save();  // the file's text; "" and nothing written before `Init` is done, or yet (OneSave.h)
  bool LoadSaveFileData(const std::string& saveJson);  // false, and nothing changed, when it isn't whole
  std::string GetSaveFileJson() const;
  void ResetProgress();  // deletes all settings and the save; what is in play stays until `CoInit`

  // ---- treasure
  void ChangeTreasure(int by);  // a price is less than nothing; nobody is left in debt. Doesn't save

  // ---- the time played
  void AddSessionTime();  // saves
  void StartTimerCoroutine();
  void StopTimerCoroutine();
  Co UpdateTimer();
  float GetTotalTimeSpent() const;  // spare: in whole seconds

  // ---- kept runs: one for each mode and variant, one for each day and each challenge (SavedRuns.cpp)
  void CreateSaveWithActiveGame(Held<GameState> gameStateToSave);
  void DeleteGameSaveForMode(Held<GameMode> gameMode);
  Held<ActiveSaveGame> GetSaveGameForMode(Held<GameMode> gameModeToCheck) const;
  bool HasSaveGameForMode(Held<GameMode> gameModeToCheck) const;
  bool HasSaveGameForDailyWithDate(Held<GameMode> gameModeToCheck) const;
  bool IsSaveGameCompatible(Held<GameMode> gameMode);  // deletes one that this version can't go on with

  // ---- the shop's fixed offers, the tutorial's chapters, the week (Catalogues.cpp)
  void SetupCurrencyPurchaseData();
  void SetupStarterOffers();
  void SetupBoosterPackOffers();
  void SetupFreeCurrencyOfferData();
  void SetupChestPackOffers();
  void SetupTutorialData();
  void SetupWeeklyData();

  // ---- what day it is (CurrentDate.cpp). Whoever needs it asks anew, and waits some seconds at most.
  Co CoRequestCurrentDate();
  DateTime currentDate;        // local; the phone's own where no server has told one
  bool isDateTrusted = false;  // a server has: only then is what is over deleted
  DateTime Today() const;      // now, without a question: as far ahead of the phone's clock as a server was

  // ---- marks on the menus' buttons, checks after the start (MenuNotifications.cpp)
  void AddMenuNotification(MenuNotificationData::MenuNotificationType menuNotificationType,
                           CardName spellName = CardName::none,
                           CardPackName cardCollectionPackName = CardPackName::cardPack1,
                           ItemPackName itemCollectionPackName = ItemPackName::itemPack1);
  void RemoveMenuNotification(MenuNotificationData::MenuNotificationType menuNotificationType,
                              CardName spellName = CardName::none,
                              CardPackName cardCollectionPackName = CardPackName::cardPack1,
                              ItemPackName itemCollectionPackName = ItemPackName::itemPack1);
  Co CoCheckShopNotification();
  Co CoCheckForVevozoCooldown();
  Co CoCheckAchievements();
  static bool TryParseSavedDate(const std::string& s, DateTime& dt);

  // ---- the collection (CollectionPacks.cpp)
  void SetupCollectionPacks();
  Held<CardCollectionPackData> GetCardCollectionPackDataFromCardName(CardName cardName) const;
  Held<ItemCollectionPackData> GetItemCollectionPackDataFromCardName(InventoryItemName itemName) const;
  bool CanUnlockCollectionCards() const;  // spare
  bool CanUnlockCollectionItems() const;  // spare
  int GetAmountOfUnlockableCollectionCards(const List<CardName>& cardNamesToExclude) const;
  int GetAmountOfUnlockableCollectionItems(const List<InventoryItemName>& itemsToExclude) const;
  List<CardName> GetPossibleCardsToUnlockFromCollection() const;
  List<InventoryItemName> GetPossibleItemsToUnlockFromCollection() const;
  bool CanUnlockHeroes() const;  // spare
  List<Held<HeroData>> GetPossibleHeroesToUnlock() const;
  float GetCollectionUnlockedPercentage() const;  // 0 to 1
  int GetCardSetAmount() const;
  int GetItemSetAmount() const;

  // ---- what a hero earns (HeroProgression.cpp)
  void SetupHeroProgressionData();
  bool ReportGameWon(int gold, HeroName heroName, Held<GameMode> gameMode, GameMode::ModeVariant modeVariant,
                     int difficulty, int delveDepth);  // whether it opened a difficulty
  bool CheckIfRequirementHasData(
      const List<Held<HeroProgressionCardUnlockRequirementData>>& shieldCardUnlockRequirementData,
      const Held<HeroProgressionCardUnlockRequirementData>& unlockRequirementData) const;
  void CheckHeroProgression();
  bool CheckIfCustomCardCanBeUnlocked(HeroName heroName, CardData::CardClass cardClass) const;
  static inline const List<Mode> masteredModes{Mode::standard, Mode::advanced, Mode::expert, Mode::ascension};
  bool HasMasterCoin(Mode mode, HeroName heroName) const;  // won at its highest difficulty, or completed
  bool CheckIfCustomHeroCardCanBeUnlocked(HeroName heroName) const;  // with all four coins
  bool CheckIfLegendaryHeroIsActive(HeroName heroName) const;

  // ---- modes and difficulties (ModeUnlocks.cpp)
  void SetupModeUnlockData();
  bool IsGameModeUnlocked(Mode mode) const;
  bool CheckIfDifficultyIsUnlockedForMode(Held<GameMode> gameModeToCheck, HeroName heroName,
                                          int difficultyToCheck) const;
  void UpdateModeDifficulty(Mode mode, HeroName heroName, int difficulty);
  int GetModeDifficulty(Mode mode, HeroName heroName) const;
  int GetTavernBGIndex() const;
  void ReportGameStarted(Held<GameMode> gameMode, Held<HeroData> heroData);
  bool GameStateContainsBetaContent(Held<GameState> gameStateToCheck) const;

  // ---- variants of spell cards (CardVariants.cpp)
  void SetupCardVariantData();
  void UnlockVariantForSpellCard(CardName cardNameToUnlockVariantFor, CardVariant cardVariantToUnlock);
  std::pair<CardName, CardVariant> UnlockSpellCardVariant();  // (none, gold) when nothing is left
  List<CardVariant> GetUnlockedVariantsForCard(CardName cardName) const;

  // ---- card art (CustomCardSets.cpp)
  void SetupCustomCardSetData();
  Held<CustomCardData> GetSkinCard();

  // ---- achievements (Achievements.cpp)
  void SetupAchievementSetData();
  void CheckForAllGameModesCompleted();
  void GameCompletedWithMode(Held<GameMode> gameStateGameMode);

  // ---- scores (Highscores.cpp)
  // A won run joins the list of scores; the new entry comes back even when ten others are better.
  Held<HighscoreData> AddScore(int64_t score, HeroName heroName, Held<GameMode> gameMode, int difficulty);
  bool CheckForNewHighscore(int64_t score, Mode gameMode, int difficulty) const;

 protected:
  void OnInstanceCreated() override { Init(); }
  void OnPaused() override;
  void OnResumed() override;
  void OnQuitting() override;

 private:
  void ReadSaveFile();
  void MakeCatalogues();
  void GrantStarterContent();
  bool TakeRecords(const std::string& saveJson, bool evenPartly);
  static int TakeOutDamagedRuns(List<Held<ActiveSaveGame>>& runs);  // how many
  void KeepBeside(const std::string& saveJson);
  bool WriteSaveFile(const std::string& text);
  void CaptureChests();
  DateTime dateAskedOn;      // by the phone's own clock
  int64_t secondsAhead = 0;  // of that clock: the server's
};
