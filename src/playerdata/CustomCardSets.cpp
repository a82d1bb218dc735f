/*
 * Builds the sets in the player's record, draws a locked picture from them and marks it as won.
 * Setup has to run first, since the draws and lookups work on the list that it fills. A draw takes
 * a set and then one of its pictures, and UnlockCustomCard updates the record, completes the set
 * if it was the last one and announces it.
 */
#include "gamedata/ListExtensions.h"
#include "gamedata/Names.h"
#include "playerdata/Gains.h"
#include "playerdata/Player.h"

// Other pictures for monsters, in sets of three: one for a monster of each tier. Chests give them one by one;
// set 0 holds the pictures that everybody has.

using SetName = CustomCardSetData::CustomCardSetName;

namespace {

// Set 4 is that of `tier1_5`, `tier2_5` and `tier3_5`.
List<Held<CustomCardData>> ArtOf(SetName name) {
  // The names are put together from the set's number, so a new set needs three card types named
  // this way.
  List<Held<CustomCardData>> art;
  for (const char* tier : {"tier1_", "tier2_", "tier3_"})
    art.Add(New<CustomCardData>(EnumExtensions::ToEnum<CardType>(tier + std::to_string(int(name) + 1)),
                                CardClass::monster));
  return art;
}

Held<CustomCardSetData> SetNamed(const Unlocks& unlocks, SetName name) {
  return unlocks.customCardSets.Find(
      [&](const Held<CustomCardSetData>& set) { return set->customCardSetName == name; });
}

bool IsLocked(const Held<CustomCardData>& art) { return !art->isUnlocked; }

// Draws and CanUnlockSkin share this test, so what is reported as winnable can also be drawn.
bool CanBeWon(const Held<CustomCardSetData>& set) {
  return set->customCardSetName != SetName::customCardSet0 && !set->isCompleted &&
         set->customCardData.Any(IsLocked);
}

}  // namespace

void PersistentDataManager::SetupCustomCardSetData() {
  for (const SetName name : ValuesOf<SetName>()) {
    const List<Held<CustomCardData>> art = ArtOf(name);
    if (const Held<CustomCardSetData> saved = SetNamed(*unlocks, name)) {
      // A saved set keeps its unlocked marks; only class and type are renewed, matched by
      // position. Changing the order of the tiers would therefore hand a mark to another picture.
      for (int i = 0; i < std::min(art.Count(), saved->customCardData.Count()); ++i) {
        saved->customCardData[i]->cardClass = art[i]->cardClass;
        saved->customCardData[i]->cardType = art[i]->cardType;
      }
      continue;
    }
    const Held<CustomCardSetData> set = New<CustomCardSetData>();
    set->customCardSetName = name;
    set->customCardData = art;
    unlocks->customCardSets.Add(set);
  }
  // Missing sets are added at the end, so a set 0 that was missing from a filled list has to be
  // moved to the front. Only this move saves here.
  if (const Held<CustomCardSetData> first = SetNamed(*unlocks, SetName::customCardSet0);
      first != unlocks->customCardSets.First()) {
    unlocks->customCardSets.Remove(first);
    unlocks->customCardSets.Insert(0, first);
    Save();
  }
  if (unlocks->customCardSets.Any(
          [](const Held<CustomCardSetData>& set) { return !set->customCardData.All(IsLocked); }))
    unlocks->skinsUnlocked = true;
}

Held<CustomCardData> PersistentDataManager::GetSkinCard() {
  // Call it only when CanUnlockSkin is true, as it needs a set to draw from. The set is drawn
  // before the picture: the last one of a nearly full set comes up more often than one of three in
  // an untouched set.
  const Held<CustomCardSetData> set = ListExtensions::GetRandom(unlocks->customCardSets.Where(CanBeWon));
  const Held<CustomCardData> art = ListExtensions::GetRandom(set->customCardData.Where(IsLocked));
  unlocks->UnlockCustomCard(set, art);
  return art;
}

bool Unlocks::CanUnlockSkin() const { return customCardSets.Any(CanBeWon); }

// It is the player's before anything is told of it: each mark on a menu saves.
void Unlocks::UnlockCustomCard(Held<CustomCardSetData> setToPickFrom, Held<CustomCardData> skinToUnlock) {
  PersistentDataManager& player = Player();
  // Set and picture are looked up again by name and type, so the change lands in this record even
  // if the arguments are copies.
  const Held<CustomCardSetData> set = SetNamed(*this, setToPickFrom->customCardSetName);
  if (const Held<CustomCardData> art = set->customCardData.Find(
          [&](const Held<CustomCardData>& one) { return one->cardType == skinToUnlock->cardType; }))
    art->isUnlocked = true;
  set->isCompleted = !set->customCardData.Any(IsLocked);
  ShowBanner(Banner::newCardArtUnlocked);
  if (set->isCompleted) ShowBanner(Banner::cardArtSetCompleted);
  player.AddMenuNotification(Badge::skinSpell);
}

Held<CustomCardSetData> Unlocks::GetCustomCardSetDataFromCustomCardData(
    const Held<CustomCardData>& customCardDataToCheck) const {
  return GetCustomCardSetDataFromCardType(customCardDataToCheck->cardType);
}

Held<CustomCardSetData> Unlocks::GetCustomCardSetDataFromCardType(CardData::CardType cardType) const {
  // If several sets hold the type, the last one wins; if none does, the result is null.
  Held<CustomCardSetData> last;
  for (const Held<CustomCardSetData>& set : customCardSets)
    if (set->customCardData.Any([&](const Held<CustomCardData>& art) { return art->cardType == cardType; }))
      last = set;
  return last;
}
