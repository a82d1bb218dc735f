#include "gamedata/Names.h"
#include "platform/base/Geometry.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PersistentDataManager.h"

// The collection: packs of five spells and packs of five items. The fifth is the bonus for owning the
// others, so it is never for sale. Spells and items follow the same rules. New ones come by fives: what no
// pack holds can't be won, and a test says so. Their pack needs its name in CardCollectionPackData.h
// (before cardPack11: from there on all are beta) or ItemCollectionPackData.h, in the order of the tables
// below; its text (<name>.name); and its picture in content/pictures/packs.xml: no test notices when that
// is missing.

namespace {

constexpr int packSize = 5;

List<SpellName> PackedSpells() {
  using enum SpellName;
  constexpr SpellName spells[]{
      Siphon,   Vision,   Leech,   Vigor,     Doom,        // cardPack1
      Morph,    Study,    Alchemy, Chaos,     Shapeshift,  // cardPack2
      Flee,     Deny,     Push,    Replenish, Peek,        // cardPack3
      Swap,     Buff,     Leak,    Equalize,  Strength,    // cardPack4
      Profit,   Steal,    Greed,   Favor,     Heist,       // cardPack5
      Impale,   Lash,     Support, Swipe,     Cleave,      // cardPack6
      Betrayal, Clear,    Weaken,  Bloodpact, Charm,       // cardPack7
      Discover, Splinter, Refresh, Sharpen,   Overflow,    // cardPack8
      Stab,     Spark,    Crush,   Revenge,   Sacrifice,   // cardPack9
      Fuse,     Supply,   Map,     Split,     Mirror,      // cardPack10
      Gaze,     Death,    Poison,  Devour,    Barrage,     // cardPack11
      Pray,     Focus,    Frenzy,  Shackle,   Poise,       // cardPack12
  };
  static_assert(std::size(spells) % packSize == 0, "a single new spell can't be won: a pack takes five");
  return List(std::vector(std::begin(spells), std::end(spells)));
}

List<ItemName> PackedItems() {
  using enum ItemName;
  constexpr ItemName items[]{
      Flask,
      Anvil,
      Elixir,
      Bottomlessbag,
      Bait,  // itemPack1
      Crossbow,
      Needle,
      Spikes,
      Scabbard,
      Tome,  // itemPack2
      Stringofears,
      Daggers,
      Broom,
      Ramen,
      Gloves,  // itemPack3
      Cursedcoin,
      Piggybank,
      Mask,
      Goblet,
      Contract,  // itemPack4
      Blacksmithhammer,
      Oil,
      Trap,
      Belt,
      Blueprint,  // itemPack5
      Smokebomb,
      Shoulderpads,
      Knuckles,
      Hook,
      Bola,  // itemPack6
      Eye,
      Torch,
      Soulflame,
      Lookinglass,
      Lens,  // itemPack7
      Blindingpowder,
      Pocketmirror,
      Collar,
      Chest,
      Fairy,  // itemPack8
      Outeramulet,
      Inneramulet,
      Voidstone,
      Curveddagger,
      Warhorn,  // itemPack9
      Apple,
      Voucher,
      Fang,
      Bandages,
      Mushroom,  // itemPack10
  };
  static_assert(std::size(items) % packSize == 0, "a single new item can't be won: a pack takes five");
  return List(std::vector(std::begin(items), std::end(items)));
}

List<SpellName>& ContentOf(CardCollectionPackData& pack) { return pack.collectionPackCardNames; }
List<ItemName>& ContentOf(ItemCollectionPackData& pack) { return pack.collectionPackItemNames; }

// Packs that the save holds stay as they are.
template <class Pack, class Name>
void AddMissingPacks(List<Held<Pack>>& packs, const List<Name>& table) {
  using PackName = decltype(Pack::collectionPackName);
  for (const PackName name : ValuesOf<PackName>()) {
    const List<Name> content = table.Slice(int(name) * packSize, packSize);
    Held<Pack> pack = packs.Find([&](const Held<Pack>& saved) { return saved->collectionPackName == name; });
    if (!pack) {
      pack = New<Pack>();
      pack->collectionPackName = name;
      packs.Add(pack);
    }
    if (ContentOf(*pack).Count() < packSize) ContentOf(*pack) = content;  // new, or damaged in the file
  }
}

template <class Pack, class Name>
Held<Pack> PackWith(const List<Held<Pack>>& packs, Name name) {
  return packs.Find([&](const Held<Pack>& pack) { return ContentOf(*pack).Contains(name); });
}

// What the player lacks, pack by pack, without the bonuses.
template <class Pack, class Name>
List<Name> Lacking(const List<Held<Pack>>& packs, const List<Name>& owned) {
  List<Name> lacking;
  for (const Held<Pack>& pack : packs)
    for (const Name name : ContentOf(*pack))
      if (!owned.Contains(name) && name != ContentOf(*pack).Last()) lacking.Add(name);
  return lacking;
}

template <class Pack, class Name>
bool LacksAny(const List<Held<Pack>>& packs, const List<Name>& owned) {
  return packs.Any([&](const Held<Pack>& pack) {
    return ContentOf(*pack).Any([&](Name name) { return !owned.Contains(name); });
  });
}

template <class Pack>
int CountOfFinished(const List<Held<Pack>>& packs) {
  return packs.CountOf([](const Held<Pack>& pack) { return !pack->isBeta; });
}

GameDataManager& Data() { return *GameDataManager::Instance; }

}  // namespace

void PersistentDataManager::SetupCollectionPacks() {
  AddMissingPacks(unlocks->cardCollectionPacks, PackedSpells());
  for (const Held<CardCollectionPackData>& pack : unlocks->cardCollectionPacks)
    pack->isBeta = pack->collectionPackName >= CardPackName::cardPack11;
  AddMissingPacks(unlocks->itemCollectionPacks, PackedItems());
  for (const Held<ItemCollectionPackData>& pack : unlocks->itemCollectionPacks) pack->isBeta = false;
}

Held<CardCollectionPackData> PersistentDataManager::GetCardCollectionPackDataFromCardName(
    CardName cardName) const {
  return PackWith(unlocks->cardCollectionPacks, cardName);
}
Held<ItemCollectionPackData> PersistentDataManager::GetItemCollectionPackDataFromCardName(
    InventoryItemName itemName) const {
  return PackWith(unlocks->itemCollectionPacks, itemName);
}

bool PersistentDataManager::CanUnlockCollectionCards() const {
  return LacksAny(unlocks->cardCollectionPacks, unlocks->unlockedSpellCards);
}
bool PersistentDataManager::CanUnlockCollectionItems() const {
  return LacksAny(unlocks->itemCollectionPacks, unlocks->unlockedItems);
}

// The counts include beta content, the lists of what may be offered don't.

int PersistentDataManager::GetAmountOfUnlockableCollectionCards(
    const List<CardName>& cardNamesToExclude) const {
  return Lacking(unlocks->cardCollectionPacks, unlocks->unlockedSpellCards).CountOf([&](CardName name) {
    return !cardNamesToExclude.Contains(name);
  });
}
int PersistentDataManager::GetAmountOfUnlockableCollectionItems(
    const List<InventoryItemName>& itemsToExclude) const {
  return Lacking(unlocks->itemCollectionPacks, unlocks->unlockedItems).CountOf([&](InventoryItemName name) {
    return !itemsToExclude.Contains(name);
  });
}

List<SpellName> PersistentDataManager::GetPossibleCardsToUnlockFromCollection() const {
  return Lacking(unlocks->cardCollectionPacks, unlocks->unlockedSpellCards).Where([](CardName name) {
    const Held<CardAbility> spell = Data().GetCardAbilityWithName(name);
    return !spell || !spell->isBeta;
  });
}
List<ItemName> PersistentDataManager::GetPossibleItemsToUnlockFromCollection() const {
  return Lacking(unlocks->itemCollectionPacks, unlocks->unlockedItems).Where([](InventoryItemName name) {
    const Held<InventoryItemData> item = Data().GetInventoryItemDataFromName(name);
    return !item || !item->isBeta;
  });
}

bool PersistentDataManager::CanUnlockHeroes() const { return !GetPossibleHeroesToUnlock().IsEmpty(); }

List<Held<HeroData>> PersistentDataManager::GetPossibleHeroesToUnlock() const {
  return Data().heroDataBase.Where([&](const Held<HeroData>& hero) {
    return hero->heroName != HeroName::Knight && !hero->isBeta &&
           !unlocks->unlockedHeroes.Contains(hero->heroName);
  });
}

float PersistentDataManager::GetCollectionUnlockedPercentage() const {
  const int owned =
      unlocks->GetAllPurchasedSpellCardNames().Count() + unlocks->GetAllPurchasedItems().Count();
  const int all = Data().GetAllNonClassCardAbilities(true).Count() + Data().GetAllNonClassItems().Count();
  return all <= 0 ? 0 : Clamp01(float(owned) / float(all));
}

int PersistentDataManager::GetCardSetAmount() const { return CountOfFinished(unlocks->cardCollectionPacks); }
int PersistentDataManager::GetItemSetAmount() const { return CountOfFinished(unlocks->itemCollectionPacks); }
