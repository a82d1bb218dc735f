#include "app/WaitOverlay.h"
#include "debug/Sample.h"
#include "gamedata/DailyDate.h"
#include "platform/touch/TextInput.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "standins/ServerStandIn.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/PlayerCardSlot.h"
#include "table/cards/CardUI.h"
#include "table/daily/DailyHighscoreData.h"
#include "table/daily/WeeklyLeaderboardData.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CardDetailMenuController.h"
#include "table/screens/CardDraftMenuController.h"
#include "table/screens/DebugMenuController.h"
#include "table/screens/GazeMenuController.h"
#include "table/screens/ItemDraftMenuController.h"
#include "table/screens/ResultMenuItemController.h"
#include "table/screens/RoundResultMenuController.h"
#include "table/screens/SaveCurrencyMenuController.h"
#include "table/screens/UIController.h"
#include "tutorial/TutorialManager.h"

namespace {

using enum GameMode::Mode;

// He has played this game some times before.
void PlayBefore(int best) {
  // Eight scores, 11 apart, each hero twice: with a best of 140 they run down to 63. They are
  // entered for the mode and difficulty of the current run, so the run has to exist.
  const HeroName heroes[] = {HeroName::Imp, HeroName::Froggo, HeroName::Ranger, HeroName::Dwarf};
  for (int i = 0; i < 8; ++i)
    Player().AddScore(best - 11 * i, heroes[i % 4], CurrentGame().gameMode, CurrentGame().difficulty);
}

// Both delve samples pass true to the menu and differ only in their gold: 104 is above the 90
// required, 71 is below it.
void EndDelve(int gold) {
  const auto record =
      Player().highscores->GetDelveHighscoreForMode(CurrentMode(), CurrentGame().heroData->heroName);
  record->current = 6;
  record->best = 9;
  Game().delveGoldRequirement = 90;
  Game().gold = gold;
  Hud().DisplayDelveResultMenu(true);
}

// The won run has 143 gold and just beats the earlier best of 140; the lost one, with 27, is below
// all eight. Of the 143, 110 are put down as earned from score and chest, in a defeat none.
void EndRun(bool isWin, int gold) {
  PlayBefore(140);
  Game().gold = gold;
  Game().totalGoldEarnedFromScoreAndChest = isWin ? gold - 33 : 0;
  Hud().DisplayResultMenu(isWin);
}

// In a ranking in which not everything is as it should be.
void EndDaily(ServerStandIn::Trouble trouble) {
  ServerStandIn& server = ServerStandIn::ForSample();
  // Only requests to the daily ranking are troubled. This comes before the menu opens, so that its
  // first request already meets it.
  server.SetTrouble(trouble, "/Daily/");
  server.players = 190;
  DateTime day;
  // The entries must go into the ranking of the day this run was played for, so the day is read
  // from the run and not from the clock.
  ReadDailyDate(CurrentGame().dateTimeString, day);
  const Held<DailyHighscore> own = New<DailyHighscore>(), rich = New<DailyHighscore>();
  // The same id in the records and in the entry marks this row as the player's own.
  Records().userID = own->userid = "me";
  own->username = "Brin";
  // A name and a score to strain the layout: 9000000000 doesn't fit into 32 bits.
  rich->username = "A player of the greatest perseverance";
  rich->hasCompletedGame = rich->isWin = true;
  rich->score = 9000000000;
  server.Ranking(day).AddAll({own, rich});
  Game().gold = 161;
  Hud().DisplayResultMenu(true);
}
const RunStart daily{.mode = standard, .variant = GameMode::ModeVariant::daily};
// The same ending three times: the server answers, stays silent, or can't be reached.
const Sample resultDaily("ResultMenu.daily", daily, [] { EndDaily(ServerStandIn::Trouble::None); });
const Sample resultWaiting("ResultMenu.loading", daily, [] { EndDaily(ServerStandIn::Trouble::Silent); });
const Sample resultFailed("ResultMenu.failed", daily, [] { EndDaily(ServerStandIn::Trouble::NoConnection); });
const Sample resultMenu("ResultMenu", {.mode = expert, .difficulty = 3}, [] { EndRun(true, 143); });
const Sample resultLost("ResultMenu.lost", {.mode = standard}, [] { EndRun(false, 27); });
const Sample delveResult("DelveResultMenu", {.mode = standardDelve}, [] { EndDelve(104); });
const Sample delvePoor("DelveResultMenu.poor", {.mode = standardDelve}, [] { EndDelve(71); });
// Every kind of row, whoever lists it.
const Sample resultRow("ResultRow", "MainScene", [] {
  const Ref<SceneObject> list = Create("MenuWindow", FindByTag("UICanvas"));
  list->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  list->SetSize({1000, 1000});
  // Lowered by 110 before each row is placed: the five rows lie at 230, 120, 10, -100 and -210.
  float height = 340;
  const auto add = [&] {
    const Ref<ResultMenuItemController> row = Create<ResultMenuItemController>("ResultRow", list);
    row->object->SetLocalY(height -= 110);
    return row;
  };
  add()->Setup(1, 1234, "Otilia");
  // The hero is handed over as a number, hence the cast.
  add()->Setup(2, 214, "He who is always there", 10, int(HeroData::HeroName::Monk));
  add()->SetupStandardDelve(3, 17, int(HeroData::HeroName::Imp), "Brin");
  const Held<DailyHighscore> daily = New<DailyHighscore>();
  daily->username = "He who is always there";
  daily->score = 214;
  add()->Setup(4, daily);
  const Held<WeeklyLeaderboardData> week = New<WeeklyLeaderboardData>();
  week->playerName = "He who is always there";
  week->score = 1498;
  const Held<WeeklyLeaderboardPlayerData> won = New<WeeklyLeaderboardPlayerData>(),
                                          lost = New<WeeklyLeaderboardPlayerData>();
  // Two days of one week, a Monday won and the Wednesday lost, with no entry for the Tuesday
  // between them.
  won->weekDayTime = DateTime::Of(2026, 6, 1);
  won->WeeklyGameState = GameStateIconsController::WeeklyGameState::win;
  lost->weekDayTime = DateTime::Of(2026, 6, 3);
  lost->WeeklyGameState = GameStateIconsController::WeeklyGameState::lose;
  add()->Setup(5, week, {won, lost});
});

const Sample pauseMenu("PauseMenu", {.mode = advanced, .difficulty = 4}, [] { Hud().Pause(); });
const Sample pauseInDelve("PauseMenu.delve", {.mode = standardDelve}, [] {
  // The count is written before the menu opens, as Pause is told nothing about the delve.
  Player().highscores->NeededDelveHighscoreForMode(standardDelve)->current = 6;
  Hud().Pause();
});
const Sample pauseInLesson("PauseMenu.lesson", {.mode = classic}, [] {
  // The flag is up only while Pause runs, so whatever depends on it must be settled within that
  // call. Left up, it would make the run behind the menu count as a lesson.
  TutorialManager::Instance->isTutorial = true;
  Hud().Pause();
  TutorialManager::Instance->isTutorial = false;
});
const Sample pauseWaits("PauseMenu.waiting", {.mode = advanced, .difficulty = 4}, [] {  // for the server
  Hud().Pause();
  // The condition is never met, so the overlay doesn't go away by itself.
  Start(GameController::Instance, WaitOverlay::CoWaitWithCross([] { return false; }));
});
const Sample report("DebugMenu", {.mode = standard},
                    [] { Create<DebugMenuController>("DebugMenu")->Display(); });
// Fills in the report and leaves it unsent. The menu is returned for the sample that goes on to
// send it.
Ref<DebugMenuController> WriteReport() {
  const Ref<DebugMenuController> menu = Create<DebugMenuController>("DebugMenu");
  menu->Display();
  // Long enough to need several lines, with a line break of its own.
  menu->input->SetValue(
      "I sold a sword, and the frog king took the gold out of my hand. Then the potion in the second lane "
      "turned its back on me, and no card could be moved any more until I had closed the game.\nIt happened "
      "twice, both times with the Imp.");
  menu->emailInput->SetValue("somebody.with.a.long.name@a-long-place.example");
  return menu;
}
const Sample reportWritten("DebugMenu.written", {.mode = standard}, [] { WriteReport(); });
const Sample reportFailed("DebugMenu.failed", {.mode = standard}, [] {
  // The trouble must be in place before the log is sent, or the request would go through.
  ServerStandIn::ForSample().SetTrouble(ServerStandIn::Trouble::NoConnection, "BugReporter");
  WriteReport()->SendDebugLog();
});
const Sample tutorialMenu("TutorialMenu", {.mode = advanced}, [] { Hud().DisplayTutorialMenu(); });
const Sample inventoryMenu("InventoryMenu", {.mode = expert, .hero = HeroName::Imp}, [] {
  // A reference into the current game: the spells added here belong to the hero of this run.
  HeroData& hero = *CurrentGame().heroData;
  hero.currentSpellCards.AddAll(
      List{SpellName::Cleave, SpellName::Replenish, SpellName::Alchemy, SpellName::Gaze});
  for (const ItemName item : {ItemName::Crossbow, ItemName::Anvil})
    Items().SpawnInventoryItem(GameDataManager::Instance->GetInventoryItemDataFromName(item));
  // The index counts from the start of the hero's list, including spells he had before; if he had
  // none, 1 is Replenish.
  Board().discoveredSpells = {hero.currentSpellCards[1]};
  Hud().DisplayInventoryMenu();
});

const Sample spellDraft("CardDraftMenu", {.mode = expert, .hero = HeroName::Ranger},
                        [] { Create<CardDraftMenuController>(Hud().CardDraftMenuPrefab)->Display(); });
const Sample itemDraft("ItemDraftMenu", {.mode = expert, .hero = HeroName::Ranger},
                       [] { Create<ItemDraftMenuController>(Hud().ItemDraftMenuPrefab)->Display(); });
const Sample roundResult("RoundResultMenu", {.mode = expert}, [] {
  // Set before the menu is created, which is told nothing about the deck.
  Board().currentDeckIndex = 2;
  Create<RoundResultMenuController>(Hud().RoundResultMenuPrefab)->Display();
});
const Sample gaze("GazeMenu", {.mode = standard, .hero = HeroName::Monk}, [] {
  // Only the monsters of the deck are handed over, in whatever number the deck holds.
  Create<GazeMenuController>(Hud().GazeMenuPrefab)
      ->Display(Board().deck.Where(
          [](const Held<CardData>& card) { return card->cardClass == CardClass::monster; }));
});
const Sample saveCurrency("SaveCurrencyMenu", {.mode = standard}, [] {
  // The menu gets no chest, so one is laid into the backpack first.
  const Ref<Card> chest = Create<Card>("Card");
  chest->Setup(New<CardData>(CardClass::chest, 0, CardType::chest3), false);
  Board().GetPlayerCardSlot(SlotType::backpack)->RestoreCardToSlot(chest);
  Hud().DisplaySaveCurrencyMenu();
});
const Sample cardDetail("CardDetailMenu", {.mode = standard, .hero = HeroName::Dwarf}, [] {
  // The data comes from the hero's card on the table, so the board must have been dealt.
  Create<CardDetailMenuController>("CardDetailMenu")
      ->Display(Board().heroCard->GetCardData(), CardUI::CardVariant::normal, CardType::none, false);
});
const Sample cardDetailSpell("CardDetailMenu.spell", {.mode = standard}, [] {
  // This spell needn't be on the table: its card data is made from the ability alone, and shown in
  // gold.
  const auto spell = GameDataManager::Instance->GetCardAbilityWithName(SpellName::Alchemy);
  Create<CardDetailMenuController>("CardDetailMenu")
      ->Display(New<CardData>(CardClass::spell, spell), CardUI::CardVariant::gold, CardType::none, false);
});

}  // namespace
