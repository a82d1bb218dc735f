/*
 * Sets the player back to empty records and gives tests short ways to add to them and to ask about
 * them. BeginAnew replaces the save's objects first and then makes the catalogues in them.
 */
#include "support/PlayerFixture.h"

void PlayerFixture::BeginAnew() {
  player.unlocks = New<Unlocks>();
  player.highscores = New<Highscores>();
  player.generalSaveData = New<GeneralSaveData>();
  // The plain pointer has to follow the new object; until then it means the one just replaced.
  unlocks = player.unlocks.Get();
  MakeCatalogues();
  // Asked only to empty the queue, so that a test doesn't see banners from before.
  Banners();
}

void PlayerFixture::MakeCatalogues() {
  player.SetupCollectionPacks();
  player.SetupHeroProgressionData();
  player.SetupModeUnlockData();
  player.SetupAchievementSetData();
  player.SetupCustomCardSetData();
  player.SetupCardVariantData();
}

// A count of 2 takes the first two spells; one beyond the table's length takes all.
void PlayerFixture::OwnSpells(int count) {
  for (const Held<CardAbility>& spell : data.GetAllNonClassCardAbilities(true))
    if (--count >= 0) unlocks->unlockedSpellCards.Add(spell->cardName);
}

void PlayerFixture::OwnItems(int count) {
  for (const Held<InventoryItemData>& item : data.GetAllNonClassItems())
    if (--count >= 0) unlocks->unlockedItems.Add(item->inventoryItemName);
}

bool PlayerFixture::Has(AchievementName name) const {
  return unlocks->achievementSets.Any([&](const Held<AchievementSetData>& set) {
    return set->achievements.Any([&](const Held<AchievementData>& achievement) {
      return achievement->achievementName == name && achievement->isCompleted;
    });
  });
}

List<Banner> PlayerFixture::Banners() {
  return std::exchange(NotificationManager::Instance->notificationQueue, {})
      .Select([](const NotificationManager::Notification& notification) { return notification.type; });
}
