#include "app/achievements/AchievementMenuController.h"
#include "app/reveals/CardUnlockMenuController.h"
#include "app/reveals/HeroUnlockMenuController.h"
#include "app/reveals/ItemUnlockMenuController.h"
#include "board/GameDataManager.h"
#include "board/Names.h"
#include "debug/Sample.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "shop/ChestUnlockMenuController.h"
#include "shop/SpellVariantUnlockMenuController.h"

namespace {

PersistentDataManager& Player() { return *PersistentDataManager::Instance; }

// After so many taps.
template <class R>
void Tap(const Ref<R>& reveal, int taps) {
  for (int i = 0; i < taps; ++i) reveal->Open();
}

Co CoTapAgain(Ref<Reveal> reveal) {
  co_await Until([reveal] { return reveal->canEnd; });
  co_await Seconds(1);
  reveal->Open();
}

void ShowSpell(int taps) {
  const auto reveal = Create<CardUnlockMenuController>("PackUnlockMenu");
  reveal->Display(SpellName::Vision);
  Tap(reveal, taps);
}
const Sample spell("PackUnlockMenu", "MainScene", [] { ShowSpell(0); });
const Sample spell1("PackUnlockMenu.torn", "MainScene", [] { ShowSpell(2); });
const Sample spell2("PackUnlockMenu.apart", "MainScene", [] { ShowSpell(3); });
const Sample spell3("PackUnlockMenu.open", "MainScene", [] { ShowSpell(4); });

void ShowItem(int taps) {
  const auto reveal = Create<ItemUnlockMenuController>("ItemUnlockMenu");
  reveal->Display(GameDataManager::Instance->GetInventoryItemDataFromName(ItemName::Goblet));
  Tap(reveal, taps);
}
const Sample item("ItemUnlockMenu", "MainScene", [] { ShowItem(0); });
const Sample itemOpen("ItemUnlockMenu.open", "MainScene", [] { ShowItem(3); });

const Sample hero("HeroUnlockMenu", "MainScene", [] {
  Create<HeroUnlockMenuController>("HeroUnlockMenu")
      ->Display(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Dwarf));
});

void ShowChest(int taps, ChestManager::RewardType reward) {
  const auto chest = Create<ChestUnlockMenuController>("ChestUnlockMenu");
  Player().unlocks->skinsUnlocked = true;
  chest->shouldForceVariant = reward == ChestManager::RewardType::Variant;
  chest->Display(New<CardData>(CardClass::chest, 0, CardType::chest4), ChestManager::ChestSource::Purchase,
                 true);
  Tap(chest, taps);
}
const Sample chest("ChestUnlockMenu", "MainScene", [] { ShowChest(0, ChestManager::RewardType::Gold); });
const Sample chestOpen("ChestUnlockMenu.open", "MainScene",
                       [] { ShowChest(3, ChestManager::RewardType::Gold); });
const Sample chestVariant("ChestUnlockMenu.variant", "MainScene",
                          [] { ShowChest(3, ChestManager::RewardType::Variant); });
const Sample chestBoost("ChestUnlockMenu.boost", "MainScene", [] {
  ShowChest(0, ChestManager::RewardType::Gold);
  const auto chest = FindComponent<ChestUnlockMenuController>();
  Player().generalSaveData->treasure = 5;
  Start(chest, chest->CoOfferBoost());
});

// It was carried through a run: what is in it flies to the hero.
const Sample chestOfRun("ChestUnlockMenu.run", RunStart{}, [] {
  Game().isWin = true;
  const auto chest = Create<ChestUnlockMenuController>("ChestUnlockMenu");
  chest->Display(New<CardData>(CardClass::chest, 0, CardType::chest6), ChestManager::ChestSource::RunRandom,
                 false);
  Tap(chest, 3);
  Start(chest, CoTapAgain(chest));
});

const Sample variant("SpellVariantUnlockMenu", "MainScene", [] {
  const Held<SpellVariantOfferData> offer = New<SpellVariantOfferData>();
  offer->cardName = SpellName::Vision;
  offer->cardVariant = UnlockedSpellCardVariantData::CardVariant::holo;
  Create<SpellVariantUnlockMenuController>("SpellVariantUnlockMenu")->Display(offer);
});

// One set is on its way, one can be claimed, one is.
const Sample achievements("AchievementMenu", "MainScene", [] {
  const List<Held<AchievementSetData>>& sets = Player().unlocks->achievementSets;
  for (int i = 1; i < 9; ++i) sets[i / 3]->achievements[i % 3]->isCompleted = true;
  sets[1]->isCompleted = sets[2]->isCompleted = true;
  sets[2]->isUnlocked = sets[2]->isActive = true;
  Create<AchievementMenuController>("AchievementMenu")->Display();
});

}  // namespace
