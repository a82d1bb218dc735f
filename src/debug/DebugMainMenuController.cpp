/*
 * Offers a list of cheats, each bound to a method that changes the player's unlocks or records
 * directly, or starts a tool. Changes stay in memory until something saves them. Saving and
 * loading the main scene again is a cheat of its own, so several others can be chosen first. The
 * transfer of saves goes through the game server and two small menus created from templates.
 */
#include "debug/DebugMainMenuController.h"

#include "app/LoadManager.h"
#include "app/WaitOverlay.h"
#include "debug/DebugDownloadSaveGameMenuController.h"
#include "debug/DebugUploadSaveGameMenuController.h"
#include "debug/Reporter.h"
#include "mainmenu/MainController.h"
#include "online/GameServer.h"
#include "platform/base/Log.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"

DESCRIBE(DebugMainMenuController)

namespace {

void UpgradeVevozo(EconomyData::PouchLevel level) {
  Held<EconomyData::PouchState>& vevozo = Player().unlocks->pouchState;
  // The state is replaced as a whole, and the current fill is carried over so that changing the
  // level costs no gold. Listeners are told afterwards, when the new state is in place.
  vevozo = New<EconomyData::PouchState>(level, vevozo->currentFill);
  MainController::OnUpdateVevozo.Raise();
}

}  // namespace

void DebugMainMenuController::Display() {
  // A new cheat needs a method without arguments and a row here; the order of rows is the order in
  // which the choices are added.
  static const struct {
    const char* caption;
    void (DebugMainMenuController::*act)();
  } cheats[] = {
      {"All spells", &DebugMainMenuController::UnlockAllCards},
      {"All items", &DebugMainMenuController::UnlockAllItems},
      {"All heroes", &DebugMainMenuController::UnlockAllHeroes},
      {"999 gold", &DebugMainMenuController::AddCurrency},
      {"All hero tasks done", &DebugMainMenuController::CompleteAllHeroTasks},
      {"Tutorial done", &DebugMainMenuController::CompleteTutorial},
      {"Vevozo, level 2", &DebugMainMenuController::UpgradeVevozo1},
      {"Vevozo, level 3", &DebugMainMenuController::UpgradeVevozo2},
      {"Upload save", &DebugMainMenuController::UploadSaveGame},
      {"Download save", &DebugMainMenuController::DownloadSaveGame},
      {"No achievements", &DebugMainMenuController::ResetAchievements},
      {"Reset everything", &DebugMainMenuController::ResetProgress},
      {"Log", &DebugMainMenuController::ShowDebugConsole},
      {"Save and restart", &DebugMainMenuController::ApplyChanges},
  };
  List<Choice> choices;
  // The lambda copies the method pointer, as it is called after this loop has ended.
  for (const auto& [caption, act] : cheats) choices.Add({caption, [this, act] { (this->*act)(); }});
  Open(choices);
}

// ---------------------------------------------------------------- what the player owns

void DebugMainMenuController::UnlockAllCards() {
  for (const Held<CardAbility>& spell : GameDataManager::Instance->GetAllNonClassCardAbilities(true))
    Player().unlocks->UnlockSpellCard(spell->cardName, true);
}

void DebugMainMenuController::UnlockAllItems() {
  for (const Held<InventoryItemData>& item : GameDataManager::Instance->GetAllNonClassItems())
    Player().unlocks->UnlockItem(item->inventoryItemName, true);
}

void DebugMainMenuController::UnlockAllHeroes() {
  for (const Held<HeroData>& hero : GameDataManager::Instance->GetAllHeroes())
    Player().unlocks->UnlockHero(hero->heroName);
}

// The gold is added to what is already there, not set to 999.
void DebugMainMenuController::AddCurrency() { Player().unlocks->AddGoldToVevozo(999); }

// Reaches only heroes already unlocked, so unlock all heroes first to cover everyone.
void DebugMainMenuController::CompleteAllHeroTasks() {
  for (const HeroData::HeroName hero : Player().unlocks->unlockedHeroes) {
    const Held<HeroProgressionData> progress = Player().unlocks->ProgressionOf(hero);
    // A hero without progression data is left as he is.
    if (!progress) continue;
    progress->unlockedSlotIndexes = {0, 1, 2, 3, 4};
    progress->customSwordCardUnlocked = progress->customShieldCardUnlocked = true;
  }
}

void DebugMainMenuController::UpgradeVevozo1() { UpgradeVevozo(EconomyData::PouchLevel::Level2_Cheap); }
void DebugMainMenuController::UpgradeVevozo2() { UpgradeVevozo(EconomyData::PouchLevel::Level3_Expensive); }

// ---------------------------------------------------------------- where he stands

void DebugMainMenuController::ResetAchievements() {
  // Cleared first, so that the setup starts from an empty list and no old progress stays.
  Player().unlocks->achievementSets.Clear();
  Player().SetupAchievementSetData();
}

void DebugMainMenuController::ResetProgress() {
  Player().ResetProgress();
  // The coroutine is started on the player and not on this menu, so it belongs to the object it
  // sets up.
  Start(&Player(), Player().CoInit());
}

void DebugMainMenuController::CompleteTutorial() { Records().hasShownTutorialIntroduction = true; }

void DebugMainMenuController::ApplyChanges() {
  // Saved before the scene is loaded, so that the new main menu starts with the cheats already
  // kept.
  Player().Save();
  LoadManager::Instance->LoadScene("MainScene", 350);
}

// ---------------------------------------------------------------- tools

void DebugMainMenuController::ShowDebugConsole() {
  // Does nothing when no reporter exists.
  if (const Ref<Reporter> reporter = FindComponent<Reporter>()) reporter->Show();
}

void DebugMainMenuController::UploadSaveGame() { Start(this, CoUploadSaveGame()); }

Co DebugMainMenuController::CoUploadSaveGame() {
  // The save is turned into JSON when the request is made, so changes during the wait are not
  // sent.
  const Held<WebRequest> request =
      GameServer::Post("/Brindlemoor/uploadSaveGame.php", {{"json", Player().GetSaveFileJson()}});
  {
    const WaitOverlay overlay;
    co_await request;
  }
  Log("Save uploaded: " + GameServer::Describe(*request));
  // The id menu opens only if the answer held an id; otherwise the log line is all that tells of
  // the outcome.
  if (const std::string id = GameServer::ReadId(*request); !id.empty())
    Create<DebugUploadSaveGameMenuController>(UploadMenuPrefab)->Display(id);
}

void DebugMainMenuController::DownloadSaveGame() {
  Create<DebugDownloadSaveGameMenuController>(DownloadMenuPrefab)->Display();
}
