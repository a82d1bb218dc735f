/*
 * Shows the ways to play as a list of open and closed entries in two levels, and sends a choice on
 * to the right next step. Display, DisplaySubModes and Back each hand a list of modes to Setup,
 * which starts a routine that creates the entries; the latter two clear the old entries first. The
 * flag subModeDisplayActive tells the levels apart, both for the way back and for what Play does
 * with classic and standard. Play then chooses between the sub modes, the run that was left, a
 * classic run and the hero menu.
 */
#include "runsetup/ModeSelectionMenuController.h"

#include <algorithm>

#include "platform/motion/Tween.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "runsetup/HeroSelectionMenuController.h"
#include "runsetup/ModeMenuItemController.h"
#include "runsetup/ModeMenuLockedItemController.h"
#include "runsetup/RunSetUp.h"
#include "runsetup/SaveGameMenuController.h"

DESCRIBE(ModeSelectionMenuController)

namespace {

using enum GameMode::Mode;
using Modes = List<Held<GameMode>>;

Modes Normal(const List<GameMode::Mode>& modes) {
  return modes.Select(
      [](GameMode::Mode mode) { return Held(New<GameMode>(mode, GameMode::ModeVariant::normal)); });
}
Modes TopModes() { return Normal({classic, standard, advanced, expert, ascension}); }

}  // namespace

void ModeSelectionMenuController::Display() {
  backButton->onClick.Join(this, [this] { Back(); });
  Setup(TopModes(), false, false);
  Open("ModeSelectionMenu");
}

// ---------------------------------------------------------------- the list

void ModeSelectionMenuController::DisplaySubModes(Held<GameMode> gameMode) {
  // Classic and standard stand in their own second list too. With the flag set, choosing them
  // there starts a run; without it, Play would open the same list again.
  subModeDisplayActive = true;
  ClearItems();
  Setup(gameMode->mode == classic ? Normal({classic, classicConstructed, classicDraft, classicDelve})
                                  : Normal({standard, standardConstructed, standardDraft, standardDelve}),
        true, true);
}

void ModeSelectionMenuController::Back() {
  subModeDisplayActive = false;
  ClearItems();
  Setup(TopModes(), false, true);
}

// Goes through the button that CoSetup left visible: back on the second level, close on the first.
void ModeSelectionMenuController::OnBack() { (subModeDisplayActive ? backButton : closeButton)->Click(); }

void ModeSelectionMenuController::ClearItems() {
  // The routine may still be waiting between two entries. If it ran on, it would add entries of
  // the old list to the new one.
  Stop(building);
  for (const Ref<SceneObject>& item : modeMenuItems) {
    item->SetActive(false);  // it goes at the end of the frame; the new ones take its place at once
    Destroy(item);
  }
  modeMenuItems.Clear();
}

void ModeSelectionMenuController::Setup(List<Held<GameMode>> gameModes, bool isSubMenu, bool shouldAnimate) {
  // Kept so that ClearItems can stop it halfway.
  building = Start(this, CoSetup(std::move(gameModes), isSubMenu, shouldAnimate));
}

// The list is taken by value because the routine outlives the call that started it; a reference
// could be dangling after the first wait.
Co ModeSelectionMenuController::CoSetup(List<Held<GameMode>> gameModes, bool isSubMenu, bool shouldAnimate) {
  closeButton->object->SetActive(!isSubMenu);
  backButton->object->SetActive(isSubMenu);
  scrollUI->SetPosition(0);
  for (const Held<GameMode>& gameMode : gameModes) {
    const bool isOpen = Player().IsGameModeUnlocked(gameMode->mode);
    const Ref<SceneObject> item = isOpen ? CreateItem(gameMode, isSubMenu) : CreateLockedItem(gameMode);
    modeMenuItems.Add(item);
    // Without animation the entries follow each other with no wait. With it, one starts every 0.1
    // seconds and takes 0.2 to grow, so neighbours overlap: the fifth starts 0.4 seconds after the
    // first.
    if (!shouldAnimate) continue;
    item->SetLocalScale(0.7f);
    TweenScale(item, 1, 0.2f)->SetEase(Ease::OutBack);
    co_await Seconds(0.1f);
  }
}

Ref<SceneObject> ModeSelectionMenuController::CreateItem(const Held<GameMode>& gameMode, bool isSubMenu) {
  const Ref<ModeMenuItemController> item =
      Create<ModeMenuItemController>(ModeMenuItemPrefab, scrollUI->content);
  item->modeSelectionMenuController = this;
  item->Setup(gameMode, isSubMenu);
  return item->object;
}

// Shows what the mode asks for of what the player has: spells, items, or both; one hero is all that else is
// asked.
Ref<SceneObject> ModeSelectionMenuController::CreateLockedItem(const Held<GameMode>& gameMode) {
  const Ref<ModeMenuLockedItemController> item =
      Create<ModeMenuLockedItemController>(ModeMenuLockedItemPrefab, scrollUI->content);
  // Used unchecked below, so each closed mode needs an entry here as well.
  const Held<ModeUnlockRequirementData> needed = Player().unlocks->modeUnlockRequirementData.Find(
      [&](const Held<ModeUnlockRequirementData>& each) { return each->mode == gameMode->mode; });
  const int cardsNeeded = needed->cardsNeeded, itemsNeeded = needed->itemsNeeded;
  const int cards = GameDataManager::Instance->GetAllUnlockedNonClassCardAbilities(true).Count(),
            items = GameDataManager::Instance->GetAllUnlockedNonClassItems().Count();
  // With two requirements the counts are capped, so that plenty of one can't make up for the
  // other. If 10 spells and 5 items are needed and the player has 20 and 0, the uncapped sum would
  // be 20*5 = 100 of 100, or 100%; capped it is 50%.
  if (cardsNeeded > 0 && itemsNeeded > 0)
    item->Setup(gameMode, std::min(cards, cardsNeeded), cardsNeeded, std::min(items, itemsNeeded),
                itemsNeeded);
  else if (cardsNeeded > 0)
    item->Setup(gameMode, cards, cardsNeeded);
  else if (itemsNeeded > 0)
    item->Setup(gameMode, items, itemsNeeded);
  else
    item->Setup(gameMode, Player().unlocks->unlockedHeroes.Count(), 1);
  return item->object;
}

// ---------------------------------------------------------------- a choice

void ModeSelectionMenuController::Play(Held<GameMode> gameMode) {
  // Comes before the search for a saved run, since on the first level these two stand for a group
  // of modes.
  if (!subModeDisplayActive && (gameMode->mode == classic || gameMode->mode == standard))
    return DisplaySubModes(gameMode);
  // A saved run that isn't compatible is passed over here, and the choice goes on as if for a new
  // run.
  if (Player().HasSaveGameForMode(gameMode) && Player().IsSaveGameCompatible(gameMode))
    return DisplaySaveGameMenu(gameMode);
  if (IsClassic(gameMode->mode)) return RunSetUp::BeginClassic(gameMode, this);
  CreateAfter<HeroSelectionMenuController>(this, HeroSelectionMenuPrefab)->Display(gameMode);
}

void ModeSelectionMenuController::DisplaySaveGameMenu(Held<GameMode> gameMode) {
  // False means this isn't the quick way back, so giving up there deletes the run.
  CreateAfter<SaveGameMenuController>(this, SaveGameMenuPrefab)->Display(gameMode, false);
}
