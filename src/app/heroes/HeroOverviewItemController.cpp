/*
 * Fills one hero's entry in the overview and opens his details on a tap. Setup has to run first,
 * since it stores the hero that HasMastered and ShowDetail read. Progress, coins and bar come from
 * the player's saved data and are worked out in Setup, so they show the state of that moment.
 */
#include "app/heroes/HeroOverviewItemController.h"

#include <cmath>

#include "app/Menu.h"
#include "app/heroes/HeroDetailMenuController.h"
#include "app/heroes/HeroViews.h"
#include "board/Card.h"
#include "items/InventoryItem.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/PersistentDataManager.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

DESCRIBE(HeroOverviewItemController, heroNameText, progressText, heroCharCard, heroCard, InventoryItem,
         progressBar, progressBarBg, button, masterCoins)
DESCRIBE(HeroOverviewItemLockedController, heroName)

namespace {
PersistentDataManager& Player() { return *PersistentDataManager::Instance; }

template <class T>
bool HasOf(const List<Held<T>>& records, GameMode::Mode mode, HeroData::HeroName hero) {
  return records.Any([&](const Held<T>& record) { return record->mode == mode && record->heroName == hero; });
}
}  // namespace

void HeroOverviewItemController::Setup(Held<HeroData> hero) {
  heroData = std::move(hero);
  heroNameText->SetText(NameOfHero(heroData->heroName));
  ShowHero(heroCharCard, heroData);
  ShowHerosOwn(heroCard, InventoryItem, heroData);
  button->onClick.Join(this, [this] { ShowDetail(); });

  // Five slots, three wins each for the own sword and shield, three mastered modes, and the ascension.
  constexpr int allThereIs = 15;
  // By the count above, slots and wins make up 11 of the 15 at most; the loop adds the other 4.
  int progress = Player().unlocks->ProgressionOf(heroData->heroName)->GetUnlockProgress();
  using enum GameMode::Mode;
  int coin = 0;
  // The order matters: masterCoins has to hold its four coins in the same one.
  for (const GameMode::Mode mode : {standard, advanced, expert, ascension}) {
    const bool isMastered = HasMastered(mode);
    masterCoins[coin++]->SetActive(isMastered);
    progress += isMastered;
  }
  UpdateProgressBar(progress, allThereIs);
}

bool HeroOverviewItemController::HasMastered(GameMode::Mode mode) const {
  const Unlocks& unlocks = *Player().unlocks;
  const HeroData::HeroName hero = heroData->heroName;
  // The ascension goes by its high score; the other modes need a record of being unlocked and one
  // of being mastered.
  if (mode == GameMode::Mode::ascension)
    return Player().highscores->GetAscensionHighscoreForHero(hero)->completed;
  return HasOf(unlocks.unlockedModeDifficulties, mode, hero) &&
         HasOf(unlocks.difficultyModeMastered, mode, hero);
}

void HeroOverviewItemController::UpdateProgressBar(int progress, int total) {
  constexpr float fullWidth = 396;
  // Progress of 6 out of 15 reads 40% and makes the bar 158.4 of 396 wide; the height stays.
  const float part = float(progress) / float(total);
  progressText->SetText(std::to_string(std::lround(100 * part)) + "%");
  progressBar->SetSize({part * fullWidth, progressBar->Size().y});
}

void HeroOverviewItemController::ShowDetail() {
  if (CurrentLesson<HeroProgressState>()) TutorialManager::Instance->ClearUI();
  // The scene needs an object named HeroMenu: the details are given it, and then it slides away.
  const Ref<Menu> menu = FindByName("HeroMenu")->Get<Menu>();
  Create<HeroDetailMenuController>(HeroDetailMenuPrefab)
      ->Display(heroData, Player().unlocks->ProgressionOf(heroData->heroName), menu->object);
  menu->SlideAway();
}
