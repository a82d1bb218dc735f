/*
 * Shows how near a hero is to the legendary picture, and unlocks it or switches it on and off.
 * Setup stores the hero and the progress record, then fills the coins, the card and the buttons
 * from them; Unlock changes the record, saves and runs Setup again. The toggles write to the same
 * record but don't save by themselves.
 */
#include "heroes/CustomHeroCardProgressUIController.h"

#include "collection/CollectionButtons.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/HeroViews.h"
#include "widgets/Completion.h"
#include "widgets/SineWaveRotation.h"

DESCRIBE(CustomHeroCardProgressUIController)

void CustomHeroCardProgressUIController::OnCreated() {
  unlockButton->onClick.Join(this, [this] { Unlock(); });
  activateButton->onClick.Join(this, [this] { ToggleActive(); });
}

void CustomHeroCardProgressUIController::Setup(Held<HeroData> hero, Held<HeroProgressionData> progression) {
  heroData = std::move(hero);
  heroProgressionData = std::move(progression);
  UpdateMasterCoins();
  DisplayCustomCard();
  UpdateButtons();
}

void CustomHeroCardProgressUIController::UpdateMasterCoins() {
  int earned = 0;
  // Coins and mastered modes are paired by index, so both lists must keep the same order. The bar
  // shows the share of coins earned: 3 of 4 gives 0.75.
  for (int i = 0; i < masterCoins.Count(); ++i) {
    const bool isEarned = Player().HasMasterCoin(PersistentDataManager::masteredModes[i], heroData->heroName);
    masterCoins[i]->SetActive(isEarned);
    earned += isEarned;
  }
  ShowPercent(progressBarText, progressBar, float(earned) / float(masterCoins.Count()));
}

void CustomHeroCardProgressUIController::DisplayCustomCard() {
  const bool isUnlocked = heroProgressionData->customHeroSkinUnlocked;
  cardPack->SetActive(!isUnlocked);
  card->object->SetActive(isUnlocked);
  if (!isUnlocked) return;
  ShowHero(card, heroData);
  // Done whether or not the picture is active; a picture that is switched off is told apart by the
  // overlay alone.
  card->cardUI->ForceLegendaryHero(heroData->heroName);
  // GetOrAdd keeps a repeated Setup from adding a second rotation to the card.
  card->object->GetOrAdd<SineWaveRotation>()->canRotate = true;
}

void CustomHeroCardProgressUIController::UpdateButtons() {
  const bool isUnlocked = heroProgressionData->customHeroSkinUnlocked;
  unlockButton->object->SetActive(!isUnlocked);
  activateButton->object->SetActive(isUnlocked);
  LetPress(unlockButton, Player().CheckIfCustomHeroCardCanBeUnlocked(heroData->heroName));
  // The switch and the overlay belong to an earned picture, so a locked panel stops here and
  // leaves the active flag untouched.
  if (!isUnlocked) return;
  lockIcon->SetSprite(Sprite::Load("Menu/checkMarkIcon"));
  ToggleCustomCardStateTo(heroProgressionData->customHeroSkinActive);
}

void CustomHeroCardProgressUIController::Unlock() {
  // An unlocked picture is active from the start. Both flags are set before the save, so that it
  // holds them together.
  heroProgressionData->customHeroSkinUnlocked = heroProgressionData->customHeroSkinActive = true;
  Player().Save();
  Setup(heroData, heroProgressionData);
}

void CustomHeroCardProgressUIController::ToggleActive() {
  ToggleCustomCardStateTo(!heroProgressionData->customHeroSkinActive);
}

void CustomHeroCardProgressUIController::ToggleCustomCardStateTo(bool isActive) {
  heroProgressionData->customHeroSkinActive = isActive;
  ShowSwitch(activateButtonText, isActive);
  card->cardUI->ToggleCardOverlay(!isActive, 0.5f);
}
