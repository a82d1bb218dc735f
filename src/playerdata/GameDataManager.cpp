/*
 * Fills the content tables and answers lookups and filtered lists from them. `Init` starts a
 * coroutine that empties the tables and builds them anew; `Rows` converts the texts and throws at
 * the first it can't read, which `Build` reports as a failure of the app. The lists pass
 * `FilterBeta`, then lose what belongs to a hero, then, where asked, what the player hasn't
 * unlocked. The spell lists and `HeroData::Reset` also depend on the mode of the player's current
 * game.
 */
#include "playerdata/GameDataManager.h"

#include <charconv>
#include <stdexcept>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/objects/App.h"
#include "platform/text/Localization.h"
#include "playerdata/Player.h"

DESCRIBE(GameDataManager)

namespace {

// The rows of one content file: each an object of texts, converted field by field. Whatever can't be read is
// an error that names the file, the row and the value.
class Rows {
 public:
  Rows(const std::string& file, std::string_view member)
      : file(file), rows(JsonValue::Parse(Assets::Read(file))[member]) {
    // Without this a misspelt member would look like an empty table.
    if (!rows) throw std::runtime_error(file + ": no list named '" + std::string(member) + "'");
  }
  int Count() const { return rows.Count(); }
  void Select(int index) { row = index; }

  template <class E>
  E Name(std::string_view key) const {
    return Parse<E>(key, Text(key));
  }
  template <class E>
  List<E> Names(std::string_view key) const {
    // One unknown name in the list fails the whole row.
    return Split(Text(key), ',').Select([&](const std::string& name) { return Parse<E>(key, name); });
  }
  // The whole text must be a number, apart from blanks around it and a leading plus: " +7 " gives
  // 7, while "7a", a blank text and a value too large for an int fail.
  int Number(std::string_view key) const {
    std::string text = Text(key);
    const size_t from = text.find_first_not_of(" \t"), to = text.find_last_not_of(" \t");
    text = from == text.npos ? "" : text.substr(from, to - from + 1);
    // `from_chars` doesn't accept a plus sign, so it is stepped over.
    const char* begin = text.data() + (text.starts_with('+') ? 1 : 0);
    int value = 0;
    const auto [end, error] = std::from_chars(begin, text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) Fail(key, text, "is no whole number");
    return value;
  }

 private:
  std::string Text(std::string_view key) const {
    const JsonValue value = rows[row][key];
    if (!value.IsText()) Fail(key, "", "is missing");
    return value.Text();
  }
  template <class E>
  E Parse(std::string_view key, const std::string& name) const {
    E value{};
    if (!ParseEnum(name, value)) Fail(key, name, "is unknown");
    return value;
  }
  [[noreturn]] void Fail(std::string_view key, const std::string& value, const char* what) const {
    // Rows are counted from 1 in the message: index 0 is reported as row 1.
    throw std::runtime_error(file + ", row " + std::to_string(row + 1) + ": " + std::string(key) + " '" +
                             value + "' " + what);
  }

  std::string file;
  JsonValue rows;
  int row = 0;
};

GameMode::Mode CurrentMode() { return Player().gameState->gameMode->mode; }

// Spells that make no sense in a mode are never offered in it.
List<CardAbility::CardName> ExcludedSpells(GameMode::Mode mode) {
  using enum CardAbility::CardName;
  // The first test that fits decides, so Doom is withheld only in a mode that has passed both
  // tests above it.
  if (IsClassic(mode)) return {Clear, Refresh};
  if (!HasSeveralDecks(mode)) return {Clear};
  if (mode == GameMode::Mode::ascension) return {Doom};
  return {};
}

}  // namespace

void GameDataManager::Init() {
  isInit = false;
  // Returns without a result to wait for; `isInit` tells when the tables are complete.
  Start(this, CoInit());
}

Co GameDataManager::CoInit() {
  isInit = false;
  // Emptied first, or a second run would add each record twice.
  heroDataBase.Clear();
  cardAbilityDataBase.Clear();
  itemDataBase.Clear();
  stickerDataBase.Clear();
  // All at once: the player's records, which are read next, ask for them.
  co_await CoTogether(this, CoCreateHeroDataBase(), CoCreateAbilityCardDataBase(), CoCreateItemDataBase(),
                      CoCreateStickerDataBase());
  // `Build` has swallowed the exception, so the flag is the only sign of failure here. `isInit`
  // stays false.
  if (isBroken) co_return;
  isInit = true;
  co_await NextFrame();
}

// Catches here, so that an error in one table doesn't leave its coroutine. The loop ends at the
// bad row, and the rows before it stay in the table.
void GameDataManager::Build(const std::function<void()>& table) {
  try {
    table();
  } catch (const std::exception& error) {
    isBroken = true;
    App::Fail(error.what());
  }
}

Co GameDataManager::CoCreateHeroDataBase() {
  Build([this] {
    Rows rows(heroDataJson, "HeroDataBaseDataRaw");
    for (int i = 0; i < rows.Count(); ++i) {
      rows.Select(i);
      const Held<HeroData> hero = New<HeroData>();
      hero->heroName = rows.Name<HeroData::HeroName>("heroName");
      hero->heroCardName = rows.Name<CardAbility::CardName>("cardName");
      hero->heroItemName = rows.Name<InventoryItemData::InventoryItemName>("itemName");
      heroDataBase.Add(hero);
    }
  });
  co_return;  // no wait: whoever is made after this manager finds the tables full
}

Co GameDataManager::CoCreateAbilityCardDataBase() {
  Build([this] {
    Rows rows(abilityDataJson, "CardDataBaseDataRaw");
    for (int i = 0; i < rows.Count(); ++i) {
      rows.Select(i);
      const auto cardName = rows.Name<CardAbility::CardName>("cardAbilityName");
      const Held<CardAbility> spell = New<CardAbility>(cardName, rows.Number("cardAbilityAmount"));
      // The order of the enum decides: Gaze and the values above it are beta. Moving a name across
      // Gaze changes its mark.
      spell->isBeta = cardName >= CardAbility::CardName::Gaze;
      cardAbilityDataBase.Add(spell);
    }
  });
  co_return;
}

Co GameDataManager::CoCreateItemDataBase() {
  // Items have no content file: a new enum value becomes an item by itself. Boots gets no record,
  // so looking it up by name finds nothing.
  for (const auto name : ValuesOf<InventoryItemData::InventoryItemName>())
    if (name != InventoryItemData::InventoryItemName::Boots) itemDataBase.Add(New<InventoryItemData>(name));
  co_return;
}

Co GameDataManager::CoCreateStickerDataBase() {
  Build([this] {
    Rows rows(stickerDataJson, "StickerDataBaseDataRaw");
    for (int i = 0; i < rows.Count(); ++i) {
      rows.Select(i);
      const Held<StickerData> sticker = New<StickerData>(rows.Name<StickerData::StickerName>("stickerName"));
      sticker->stickerType = rows.Name<StickerData::StickerType>("stickerType");
      sticker->stickerCardTypes = rows.Names<StickerData::StickerCardType>("stickerCardTypes");
      sticker->requiredAmount = rows.Number("requiredAmount");
      sticker->cardActionTriggerAmount = rows.Number("cardActionTriggerAmount");
      sticker->valueChangeAmount = rows.Number("valueChangeAmount");
      stickerDataBase.Add(sticker);
    }
  });
  co_return;
}

// No `Clone` here: what a caller changes in the hero is still there at the next lookup.
Held<HeroData> GameDataManager::GetHeroDataFromHeroName(HeroData::HeroName heroName) const {
  return heroDataBase.Find([&](const Held<HeroData>& hero) { return hero->heroName == heroName; });
}

Held<CardAbility> GameDataManager::GetCardAbilityWithName(CardAbility::CardName cardName) const {
  return Clone(
      cardAbilityDataBase.Find([&](const Held<CardAbility>& spell) { return spell->cardName == cardName; }));
}

Held<InventoryItemData> GameDataManager::GetInventoryItemDataFromName(
    InventoryItemData::InventoryItemName itemName) const {
  return Clone(itemDataBase.Find(
      [&](const Held<InventoryItemData>& item) { return item->inventoryItemName == itemName; }));
}

Held<StickerData> GameDataManager::GetStickerOfType(StickerData::StickerName stickerNameToReturn) const {
  return Clone(stickerDataBase.Find(
      [&](const Held<StickerData>& sticker) { return sticker->stickerName == stickerNameToReturn; }));
}

Held<StickerData> GameDataManager::GetStickerOfBoss(CardData::CardBossType boss) const {
  StickerData::StickerName sticker = StickerData::StickerName::barkeeper;
  // For a barkeeper the parse is skipped and the starting value stands. Other bosses are matched
  // by the spelling of their name in both enums, so renaming one side alone loses the sticker.
  if (IsBarkeeper(boss) || ParseEnum(NameOf(boss), sticker)) return GetStickerOfType(sticker);
  LogError("the boss " + NameOf(boss) + " has no sticker");
  return {};
}

// Knight is left out of the list only; a lookup by name still finds him if he has a row. Cloning
// comes last, so only the heroes kept are copied.
List<Held<HeroData>> GameDataManager::GetAllHeroes() const {
  return Clone(FilterBeta(heroDataBase).Where([](const Held<HeroData>& hero) {
    return hero->heroName != HeroData::HeroName::Knight;
  }));
}

List<Held<CardAbility>> GameDataManager::GetAllNonClassCardAbilities(bool ignoreExcludes) const {
  List<CardAbility::CardName> excluded;
  if (!ignoreExcludes) {
    // Reading the mode needs a current game. Without one the error is logged and `excluded` stays
    // empty, so no spell is withheld for its mode.
    try {
      excluded = ExcludedSpells(CurrentMode());
    } catch (const Gone&) {
      LogCurrentError("GetAllNonClassCardAbilities: no current game");
    }
  }
  return Clone(FilterBeta(cardAbilityDataBase).Where([&](const Held<CardAbility>& spell) {
    return !IsHeroCard(spell) && !excluded.Contains(spell->cardName);
  }));
}

List<Held<InventoryItemData>> GameDataManager::GetAllNonClassItems() const {
  return Clone(
      FilterBeta(itemDataBase).Where([&](const Held<InventoryItemData>& item) { return !IsHeroItem(item); }));
}

List<Held<CardAbility>> GameDataManager::GetAllUnlockedNonClassCardAbilities(bool ignoreExcludes) const {
  const auto& unlocked = Player().unlocks->unlockedSpellCards;
  // Starts from the filtered list, so a spell that is unlocked but excluded in this mode stays out
  // unless `ignoreExcludes` is set.
  return GetAllNonClassCardAbilities(ignoreExcludes).Where([&](const Held<CardAbility>& spell) {
    return unlocked.Contains(spell->cardName);
  });
}

List<Held<InventoryItemData>> GameDataManager::GetAllUnlockedNonClassItems() const {
  const auto& unlocked = Player().unlocks->unlockedItems;
  return GetAllNonClassItems().Where(
      [&](const Held<InventoryItemData>& item) { return unlocked.Contains(item->inventoryItemName); });
}

// Checks against the whole hero table, including heroes that `GetAllHeroes` leaves out, so their
// spells don't reach the general lists either.
bool GameDataManager::IsHeroCard(const Held<CardAbility>& cardAbilityToCheck) const {
  return !cardAbilityDataBase.IsEmpty() && heroDataBase.Any([&](const Held<HeroData>& hero) {
    return hero->heroCardName == cardAbilityToCheck->cardName;
  });
}

bool GameDataManager::IsHeroItem(const Held<InventoryItemData>& itemToCheck) const {
  return !itemDataBase.IsEmpty() && heroDataBase.Any([&](const Held<HeroData>& hero) {
    return hero->heroItemName == itemToCheck->inventoryItemName;
  });
}

// Sets the loadout a hero starts with, in three ways: constructed modes keep what is there,
// classic modes end with nothing, and the others get the hero's own spell and item.
void HeroData::Reset() {
  using enum GameMode::Mode;
  const GameMode::Mode mode = CurrentMode();
  // Has to come before the clearing, which would lose the loadout.
  if (mode == classicConstructed || mode == standardConstructed) return;  // they bring their own loadout
  currentSpellCards.Clear();
  currentInventoryItems.Clear();
  if (IsClassic(mode)) return;
  currentSpellCards.Add(heroCardName);
  currentInventoryItems.Add(heroItemName);
}
