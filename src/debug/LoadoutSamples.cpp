/*
 * Registers samples of the menus in which a player puts together spells and items before a run.
 * `SetUp` first writes mode, hero and two loadouts into the player's data; the menus open
 * afterwards and show what they find there.
 */
#include "debug/Sample.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "runsetup/RunSetUp.h"
#include "runsetup/loadouts/CardConstructedMenuController.h"
#include "runsetup/loadouts/ItemConstructedMenuController.h"
#include "runsetup/loadouts/Loadouts.h"

namespace {

using enum GameMode::Mode;
using HeroName = HeroData::HeroName;

// A hero with a loadout that is complete, and one that has only begun.
void SetUp(GameMode::Mode mode, HeroName heroName) {
  PersistentDataManager& player = Player();
  player.gameState = New<GameState>();
  player.gameState->gameMode = New<GameMode>(mode, GameMode::ModeVariant::normal);
  player.gameState->CreateHeroData(GameDataManager::Instance->GetHeroDataFromHeroName(heroName));
  if (heroName != HeroName::Knight) player.unlocks->ProgressionOf(heroName)->unlockedSlotIndexes = {0, 1, 2};
  // Mode and hero are set above, and the missing loadouts are made here, before `OfCurrentGame` is
  // used to fill them.
  Loadouts::CreateMissing(mode, heroName);
  const auto spells = GameDataManager::Instance->GetAllUnlockedNonClassCardAbilities(true);
  const auto items = GameDataManager::Instance->GetAllUnlockedNonClassItems();
  const int spellCount = mode == classicConstructed ? 5 : 4;
  // Taking each second spell leaves gaps in the choice: four spells are numbers 0, 2, 4 and 6,
  // five go on to 8. The list therefore has to hold at least nine spells for the classic mode.
  for (int i = 0; i < spellCount; ++i) Loadouts::OfCurrentGame(0)->cardNames.Add(spells[i * 2]->cardName);
  // Only the standard mode gets items here, numbers 0 and 3, so at least four have to be unlocked.
  if (mode == standardConstructed)
    for (int i = 0; i < 2; ++i) Loadouts::OfCurrentGame(0)->itemNames.Add(items[i * 3]->inventoryItemName);
  Loadouts::OfCurrentGame(1)->cardNames.Add(spells[1]->cardName);
}

const Sample loadouts("ConstructedLoadoutMenu", "MainScene", [] {
  SetUp(standardConstructed, HeroName::Froggo);
  RunSetUp::OpenLoadouts({}, standardConstructed, HeroName::Froggo);
});
const Sample loadoutsOfTheKnight("ConstructedLoadoutMenu.classic", "MainScene", [] {
  SetUp(classicConstructed, HeroName::Knight);
  RunSetUp::OpenLoadouts({}, classicConstructed, HeroName::Knight);
});
const Sample spells("CardConstructedMenu", "MainScene", [] {
  SetUp(standardConstructed, HeroName::Froggo);
  Create<CardConstructedMenuController>("CardConstructedMenu")->Display(0);
});
const Sample noSpells("CardConstructedMenu.empty", "MainScene", [] {
  SetUp(classicConstructed, HeroName::Knight);
  // `SetUp` fills loadouts 0 and 1, so number 2 is still empty.
  Create<CardConstructedMenuController>("CardConstructedMenu")->Display(2);
});
const Sample items("ItemConstructedMenu", "MainScene", [] {
  SetUp(standardConstructed, HeroName::Froggo);
  Create<ItemConstructedMenuController>("ItemConstructedMenu")->Display(0);
});

}  // namespace
