/*
 * Holds the steps common to the loadout editors. A derived editor calls Begin first, which sets
 * the deckIndex that saving and packing rely on, then reports through LetPlay whether the loadout
 * is complete, and calls SaveAndTell after changing it.
 */
#include "runsetup/loadouts/LoadoutEditor.h"

#include "app/ButtonBlocker.h"
#include "platform/motion/Tween.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "runsetup/loadouts/ConstructedLoadoutHeroItemController.h"
#include "runsetup/loadouts/Loadouts.h"
#include "table/screens/InventoryMenuController.h"

DESCRIBE(LoadoutEditor)

void LoadoutEditor::Begin(int index) {
  deckIndex = index;
  playButton->onClick.Join(this, [this] { Play(); });
  inventoryButton->onClick.Join(this, [this] { DisplayInventory(); });
}

void LoadoutEditor::LetPlay(bool isComplete) {
  const Ref<ButtonBlocker> blocker = playButton->Get<ButtonBlocker>();
  if (isComplete)
    blocker->EnableButton();
  else
    blocker->DisableButton();
  TweenFade(playButtonText, isComplete ? 1 : 0.2f, 0.2f)->SetEase(Ease::OutSine);
}

void LoadoutEditor::SaveAndTell() const {
  // Saved before it is announced; listeners get only the index and have to look the loadout up
  // themselves.
  Player().Save();
  ConstructedLoadoutHeroItemController::OnDeckUpdated.Raise(deckIndex);
}

HeroData& LoadoutEditor::CurrentHero() { return *Player().gameState->heroData; }

void LoadoutEditor::DisplayInventory() {
  // Packed first, so that the hero holds the present choice when the inventory opens, even if the
  // loadout isn't complete.
  Loadouts::Pack(deckIndex);
  Create<InventoryMenuController>(InventoryMenuPrefab)->Display(true);
}
