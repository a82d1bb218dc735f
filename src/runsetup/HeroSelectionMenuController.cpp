/*
 * Lists the heroes a player can choose for a mode and prepares the run for the chosen one.
 * `Display` makes one slot per hero and hands each a reference to this menu, through which a click
 * comes back to `Play`. `Play` builds a fresh game state, then branches by mode to the table, the
 * loadouts, the ascension levels or the difficulty.
 */
#include "runsetup/HeroSelectionMenuController.h"

#include <algorithm>

#include "gamedata/SortRecords.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Layout.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "runsetup/AscensionMenuController.h"
#include "runsetup/DifficultyMenuController.h"
#include "runsetup/HeroSelectionMenuSlotController.h"
#include "runsetup/RunSetUp.h"
#include "table/cards/HeroViews.h"
#include "table/screens/ModeNames.h"

DESCRIBE(HeroSelectionMenuController)

void HeroSelectionMenuController::Display(Held<GameMode> mode) {
  gameMode = std::move(mode);
  headlineText->SetText(NameOfMode(gameMode->mode) + "<br>" +
                        Localization::Get("heroselectionmenu.headline"));
  // Unlocked names become hero data first, because the beta flag that filters them is stored
  // there.
  const auto heroes = Player()
                          .unlocks->unlockedHeroes
                          .Select([](HeroData::HeroName hero) {
                            return GameDataManager::Instance->GetHeroDataFromHeroName(hero);
                          })
                          .Where([](const Held<HeroData>& hero) { return !hero->isBeta; });
  for (const Held<HeroData>& hero : SortedByName(heroes, &HeroData::heroName)) {
    const Ref<HeroSelectionMenuSlotController> slot =
        Create<HeroSelectionMenuSlotController>(HeroSelectionMenuSlotPrefab, scrollUI->content);
    slot->HeroSelectionMenuController = this;
    slot->Setup(hero, gameMode);
  }
  FitHeight();
  Open("HeroSelectionMenu");
}

// A newcomer has one hero: his sheet is no longer than that.
void HeroSelectionMenuController::FitHeight() {
  // The content's height has to include the slots just added before it is measured.
  LayoutNow(scrollUI->content);
  // Negative when the list leaves space unused. Content of 300 in a view of 800 gives -500 and
  // shortens the sheet by 500; content of 1000 gives 200, which is capped to 0 and changes
  // nothing.
  const float hidden = scrollUI->content->Size().y - scrollUI->object->Size().y;
  object->SetSize(object->Size() + Vector2(0, std::min(0.0f, hidden)));
}

void HeroSelectionMenuController::Play(Held<HeroData> heroData) {
  PersistentDataManager& player = Player();
  const Held<GameState> game = New<GameState>();
  game->tavernIndex = player.GetTavernBGIndex();
  game->CreateHeroData(heroData);
  game->gameMode = gameMode;
  // Must happen before the switch: the ascension and difficulty menus take the hero from the
  // player's game state.
  player.gameState = game;
  switch (gameMode->mode) {
    case GameMode::Mode::standardDelve:
      return RunSetUp::LoadRun();
    case GameMode::Mode::standardConstructed:
      return RunSetUp::OpenLoadouts(this, gameMode->mode, heroData->heroName);
    case GameMode::Mode::ascension:
      return CreateAfter<AscensionMenuController>(this, AscensionMenuPrefab)->Display();
    default:
      CreateAfter<DifficultyMenuController>(this, DifficultyMenuPrefab)->Display(gameMode);
  }
}
