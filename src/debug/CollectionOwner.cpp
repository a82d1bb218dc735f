/*
 * Gives the player a made-up collection, from nothing at a share of 0 to everything at 1.
 * OwnShareOfCollection puts new unlocks in place, has Player lay out the empty packs, heroes and
 * sets, and then fills them through the helpers. The values between follow from the position in a
 * list, not from chance, so the same share gives the same collection and shows many stages at
 * once.
 */
#include "debug/CollectionOwner.h"

#include "gamedata/Names.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"

namespace {

using CardVariant = UnlockedSpellCardVariantData::CardVariant;
using News = MenuNotificationData::MenuNotificationType;

// How many of the five of a pack, over six packs from all to none.
int CountInPack(int pack, float share) {
  // A share of 0.5 gives 5, 4, 3, 2, 1, 0 over six packs and then starts again; 0.3 gives 3, 2, 1
  // and then none.
  return share >= 1 ? 5 : share <= 0 ? 0 : std::clamp(int(share * 10) - pack % 6, 0, 5);
}

// `content` points to the member in which a pack lists its names, so that spells and items share
// this code. A pack needs as many names as are taken from it.
template <class Pack, class Name>
void FillPacks(List<Held<Pack>>& packs, List<Name> Pack::*content, List<Name>& owned, float share) {
  for (int i = 0; i < packs.Count(); ++i) {
    const int count = CountInPack(i, share);
    // The bonus goes only with a complete pack.
    packs[i]->bonusUnlocked = count == 5;
    for (int k = 0; k < count; ++k) owned.Add(((*packs[i]).*content)[k]);
  }
}

void OwnVariants(float share) {
  Unlocks& owned = *Player().unlocks;
  Player().SetupCardVariantData();
  const List<CardVariant> all = ValuesOf<CardVariant>();
  for (int i = 0; i < owned.unlockedSpellCardVariantData.Count(); ++i) {
    UnlockedSpellCardVariantData& looks = *owned.unlockedSpellCardVariantData[i];
    // A partial share gives one to four looks in turn, so the normal one isn't left alone
    // everywhere.
    const int count = share >= 1 ? all.Count() : 1 + i % 4;
    looks.unlockedVariants = all.Slice(0, count);
    looks.currentActiveVariant = i % 2 ? looks.unlockedVariants.Last() : CardVariant::normal;
    // With everything owned, two spells of three run through all looks; every third keeps the
    // choice made above.
    if (share >= 1 && i % 3) looks.currentActiveVariant = all[i % all.Count()];
  }
}

template <class T>
List<T> Share(const List<T>& all, float share) {
  // Rounds down, so half of five is two. The cap matters for shares above 1, which EarnHeroArt
  // passes in.
  return all.Slice(0, std::min(all.Count(), int(float(all.Count()) * share)));
}

void EarnHeroArt(HeroProgressionData& hero, float share) {
  // Swords run ahead of shields: a share of 0.5 counts as 0.7 here, so the two show different
  // progress.
  hero.customCardUnlockProgressData = Share(hero.swordCardUnlockRequirementData, share * 1.4f);
  hero.customCardUnlockProgressData.AddAll(Share(hero.shieldCardUnlockRequirementData, share));
  hero.customSwordCardUnlocked = hero.customShieldCardUnlocked = hero.customHeroSkinUnlocked = share >= 1;
  hero.customSwordCardActive = hero.customHeroSkinActive = share >= 1;
  Player().highscores->GetAscensionHighscoreForHero(hero.heroName)->completed = share >= 1;
  for (const GameMode::Mode mode : Share(PersistentDataManager::masteredModes, share)) {
    const Held<DifficultyModeUnlocks> open = New<DifficultyModeUnlocks>();
    open->mode = mode;
    open->heroName = hero.heroName;
    open->difficulty = 10;
    Player().unlocks->unlockedModeDifficulties.Add(open);
    const Held<DifficultyModeMasteredData> mastered = New<DifficultyModeMasteredData>();
    mastered->mode = mode;
    mastered->heroName = hero.heroName;
    Player().unlocks->difficultyModeMastered.Add(mastered);
  }
}

}  // namespace

void OwnShareOfCollection(float share) {
  const GameDataManager& data = *GameDataManager::Instance;
  Player().unlocks = New<Unlocks>();
  // Taken after the new unlocks are in place; an earlier reference would still mean the old ones.
  Unlocks& owned = *Player().unlocks;
  Records().menuNotificationData.Clear();
  Player().SetupCollectionPacks();
  Player().SetupHeroProgressionData();
  Player().SetupModeUnlockData();
  Player().SetupAchievementSetData();
  Player().SetupCustomCardSetData();

  FillPacks(owned.cardCollectionPacks, &CardCollectionPackData::collectionPackCardNames,
            owned.unlockedSpellCards, share);
  FillPacks(owned.itemCollectionPacks, &ItemCollectionPackData::collectionPackItemNames, owned.unlockedItems,
            share);
  // Follows the packs, so that the owned spells are known when Player sets up their looks.
  OwnVariants(share);
  // News only for a collection in progress. It takes two packs of each kind and at least one owned
  // spell.
  if (share > 0 && share < 1) {
    Player().AddMenuNotification(News::bonusSpell, SpellName::none,
                                 owned.cardCollectionPacks[1]->collectionPackName);
    Player().AddMenuNotification(News::bonusItem, SpellName::none,
                                 owned.cardCollectionPacks[0]->collectionPackName,
                                 owned.itemCollectionPacks[1]->collectionPackName);
    Player().AddMenuNotification(News::variantSpell, owned.unlockedSpellCards.First());
  }
  owned.discoveredCardAbilities = Share(data.cardAbilityDataBase, share);
  owned.discoveredItems = Share(data.itemDataBase, share);
  for (const Held<StickerData>& sticker : Share(data.stickerDataBase, share)) owned.DiscoverSticker(sticker);
  owned.discoveredCardBossTypes = Share(ValuesOf<BossType>(), share);

  owned.skinsUnlocked = share > 0;
  for (int i = 0; i < owned.customCardSets.Count(); ++i) {
    CustomCardSetData& set = *owned.customCardSets[i];
    // A partial share gives 0, 1, 2 and 3 cards in turn, so every fourth set is complete. The sets
    // with an odd index, having 1 or 3 cards, are active.
    const int count = share >= 1 ? 3 : share <= 0 ? 0 : i % 4;
    for (int k = 0; k < count; ++k) set.customCardData[k]->isUnlocked = true;
    set.isCompleted = count == 3;
    set.isActive = count > 0 && i % 2 == 1;
  }
  for (const Held<HeroProgressionData>& hero : owned.heroProgressionData) EarnHeroArt(*hero, share);
}
