/*
 * Opens the menus that reveal a card, item, hero, chest or card variant, and the achievement menu,
 * each in a fixed state. The Show functions create a menu and fill it; the samples below them
 * choose the variation. For a tapped one, CoTap is started on the menu and opens it step by step,
 * so the picture depends on how long one waits.
 */
#include "debug/Sample.h"
#include "gamedata/Names.h"
#include "mainmenu/achievements/AchievementMenuController.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "reveals/CardUnlockMenuController.h"
#include "reveals/ChestUnlockMenuController.h"
#include "reveals/HeroUnlockMenuController.h"
#include "reveals/ItemUnlockMenuController.h"
#include "reveals/SpellVariantUnlockMenuController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

// Each reveal as it appears, and ".tapped": by a thumb that comes down every second and a half. `--after`
// picks the moment to look at.

namespace {

// Calls Open itself and sends no touch, so it has to ask first whether the button would take one;
// a tap that comes too early is dropped and tried again 1.5 seconds later. The loop has no end of
// its own.
Co CoTap(Ref<Reveal> reveal) {
  for (;;) {
    co_await Seconds(1.5f);
    if (reveal->tapButton->IsInteractable()) reveal->Open();
  }
}

void ShowSpell(bool isTapped) {
  const auto reveal = Create<CardUnlockMenuController>("PackUnlockMenu");
  reveal->Display(SpellName::Vision);
  if (isTapped) Start(reveal, CoTap(reveal));
}
const Sample spell("PackUnlockMenu", "MainScene", [] { ShowSpell(false); });
const Sample spellTapped("PackUnlockMenu.tapped", "MainScene", [] { ShowSpell(true); });

void ShowItem(bool isTapped) {
  const auto reveal = Create<ItemUnlockMenuController>("ItemUnlockMenu");
  // The menu wants the item's data and not its name, hence the lookup. It is there by now, as a
  // sample isn't shown before the game data is loaded.
  reveal->Display(GameDataManager::Instance->GetInventoryItemDataFromName(ItemName::Goblet));
  if (isTapped) Start(reveal, CoTap(reveal));
}
const Sample item("ItemUnlockMenu", "MainScene", [] { ShowItem(false); });
const Sample itemTapped("ItemUnlockMenu.tapped", "MainScene", [] { ShowItem(true); });

void ShowHero(bool isTapped) {
  const auto reveal = Create<HeroUnlockMenuController>("HeroUnlockMenu");
  reveal->Display(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Dwarf));
  if (isTapped) Start(reveal, CoTap(reveal));
}
const Sample hero("HeroUnlockMenu", "MainScene", [] { ShowHero(false); });
const Sample heroTapped("HeroUnlockMenu.tapped", "MainScene", [] { ShowHero(true); });

// The chest is returned so that a sample can go on with it: tap it, offer the boost or show the
// odds.
Ref<ChestUnlockMenuController> ShowChest(bool hasVariant, bool isOfRun = false) {
  const auto chest = Create<ChestUnlockMenuController>("ChestUnlockMenu");
  // Has to be set before Display if it is to count for what Display does.
  chest->shouldForceVariant = hasVariant;
  chest->Display(New<CardData>(CardClass::chest, 0, CardType::chest4), ChestManager::ChestSource::RunRandom,
                 !isOfRun);
  return chest;
}
const Sample chest("ChestUnlockMenu", "MainScene", [] { ShowChest(false); });
const Sample chestTapped("ChestUnlockMenu.tapped", "MainScene", [] {
  const auto chest = ShowChest(false);
  Start(chest, CoTap(chest));
});
const Sample chestVariant("ChestUnlockMenu.variant", "MainScene", [] {
  const auto chest = ShowChest(true);
  Start(chest, CoTap(chest));
});
const Sample chestBoost("ChestUnlockMenu.boost", "MainScene", [] {
  // The treasure is there before the chest is made and the boost offered. This one runs the offer
  // directly and is never tapped.
  Records().treasure = 5;
  const auto chest = ShowChest(false);
  Start(chest, chest->CoOfferBoost());
});
const Sample chestOdds("ChestUnlockMenu.odds", "MainScene", [] {  // of a bought one
  const auto chest = ShowChest(false);
  // ShowChest has displayed it as one found in a run; the source is changed afterwards, in time
  // for the odds.
  chest->chestSource = ChestManager::ChestSource::Purchase;
  chest->DisplayOdds();
});
// It was carried through a run: what is in it flies to the hero.
const Sample chestOfRun("ChestUnlockMenu.run", RunStart{}, [] {
  // The run counts as won before the chest appears over it.
  Game().isWin = true;
  const auto chest = ShowChest(false, true);
  Start(chest, CoTap(chest));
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
  // Starts at 1 to leave out the first achievement of the first set: 1 and 2 fall in set 0, 3 to 5
  // fill set 1, 6 to 8 fill set 2. There must be three sets of at least three.
  for (int i = 1; i < 9; ++i) sets[i / 3]->achievements[i % 3]->isCompleted = true;
  // The flags of a set are separate from those of its achievements, so both are set by hand. Set 1
  // stays completed but not unlocked, which is the one to claim.
  sets[1]->isCompleted = sets[2]->isCompleted = true;
  sets[2]->isUnlocked = sets[2]->isActive = true;
  Create<AchievementMenuController>("AchievementMenu")->Display();
});

}  // namespace
