#pragma once
#include "gamedata/CardData.h"
#include "gamedata/IBetaContent.h"
#include "platform/objects/Component.h"

// The game's content tables: heroes, spells, items and stickers. Built once at start-up from the authored
// rows; afterwards menus, the board and the shop ask it by name. It hands out copies that the caller owns,
// except for heroes: `GetHeroDataFromHeroName` gives the table's own record.
class GameDataManager : public Manager<GameDataManager> {
 public:
  FIELDS(GameDataManager)
  bool isInit = false;
  FIELD(std::string, heroDataJson, abilityDataJson, stickerDataJson);  // content files with the rows
  List<Held<HeroData>> heroDataBase;
  List<Held<CardAbility>> cardAbilityDataBase;
  List<Held<InventoryItemData>> itemDataBase;
  List<Held<StickerData>> stickerDataBase;

  void Init();
  Co CoInit();
  Co CoCreateHeroDataBase();
  Co CoCreateAbilityCardDataBase();
  Co CoCreateItemDataBase();
  Co CoCreateStickerDataBase();

  Held<HeroData> GetHeroDataFromHeroName(HeroData::HeroName heroName) const;
  Held<CardAbility> GetCardAbilityWithName(CardAbility::CardName cardName) const;
  Held<InventoryItemData> GetInventoryItemDataFromName(InventoryItemData::InventoryItemName itemName) const;
  Held<StickerData> GetStickerOfType(StickerData::StickerName stickerNameToReturn) const;
  // Named like the boss; the barkeeper's shapes share one. Absent, with a line in the log, when it has none.
  Held<StickerData> GetStickerOfBoss(CardData::CardBossType boss) const;

  List<Held<HeroData>> GetAllHeroes() const;
  List<Held<CardAbility>> GetAllNonClassCardAbilities(bool ignoreExcludes) const;
  List<Held<InventoryItemData>> GetAllNonClassItems() const;
  List<Held<CardAbility>> GetAllUnlockedNonClassCardAbilities(bool ignoreExcludes) const;
  List<Held<InventoryItemData>> GetAllUnlockedNonClassItems() const;
  bool IsHeroCard(const Held<CardAbility>& cardAbilityToCheck) const;
  bool IsHeroItem(const Held<InventoryItemData>& itemToCheck) const;

 protected:
  void OnInstanceCreated() override { Init(); }

 private:
  void Build(const std::function<void()>& table);  // a row that can't be read stops the game with one line
  bool isBroken = false;
};
