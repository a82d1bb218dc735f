/*
 * Fills one owned hero's entry in the list with the cards, the coins and the overall progress, and
 * opens the hero's detail menu when pressed. Setup joins the button's handler, so it should run
 * once for each item.
 */
#include "heroes/HeroOverviewItemController.h"

#include "app/Menu.h"
#include "heroes/HeroDetailMenuController.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "table/board/Card.h"
#include "table/cards/HeroViews.h"
#include "table/items/InventoryItem.h"
#include "widgets/Completion.h"

DESCRIBE(HeroOverviewItemController)
DESCRIBE(HeroOverviewItemLockedController)

void HeroOverviewItemController::Setup(Held<HeroData> hero) {
  heroData = std::move(hero);
  heroNameText->SetText(NameOfHero(heroData->heroName));
  ShowHero(heroCharCard, heroData);
  ShowHerosOwn(heroCard, InventoryItem, heroData);
  button->onClick.Join(this, [this] { ShowDetail(); });

  // Five slots, three wins each for the own sword and shield, three mastered modes, and the ascension.
  constexpr int allThereIs = 15;
  int progress = Player().unlocks->ProgressionOf(heroData->heroName)->GetUnlockProgress();
  int coin = 0;
  for (const GameMode::Mode mode : PersistentDataManager::masteredModes) {
    const bool isMastered = Player().HasMasterCoin(mode, heroData->heroName);
    masterCoins[coin++]->SetActive(isMastered);
    // Each mastered mode adds one to the unlock progress: 6 unlocks and 2 coins make 8 of 15, a
    // bar of about 0.53.
    progress += isMastered;
  }
  UpdateProgressBar(progress, allThereIs);
}

void HeroOverviewItemController::UpdateProgressBar(int progress, int total) {
  ShowPercent(progressText, progressBar, float(progress) / float(total));
}

void HeroOverviewItemController::ShowDetail() {
  // The progress record is looked up at the press, and the item must lie inside a Menu, which the
  // detail menu is created after.
  CreateAfter<HeroDetailMenuController>(object->GetInParents<Menu>(), HeroDetailMenuPrefab)
      ->Display(heroData, Player().unlocks->ProgressionOf(heroData->heroName));
}
