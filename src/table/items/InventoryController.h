#pragma once
#include <functional>

#include "gamedata/InventoryItemData.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"
#include "table/board/PlayerCardSlot.h"
#include "table/items/InventoryItem.h"
#include "table/items/WhetstoneTargetData.h"

class Card;
class Image;
class LaneController;

// The hero's item bar: which items there are, which rest, and what each does. The board's rules ask
// `HeroHasItem` or `HeroCanUseItem` and start an item's routine; the routine doesn't ask again. The effects
// stand in ItemEffects*.cpp by the items' names.
class InventoryController : public Component {
 public:
  FIELDS(InventoryController)
  using ItemName = InventoryItemData::InventoryItemName;

  FIELD(List<Ref<SceneObject>>, inventorySlots);
  FIELD(List<Ref<Image>>, inventorySlotIcons);
  List<Ref<InventoryItem>> inventoryItems;
  int glovesUsedCount = 0;
  FIELD(Atlas, gameAtlas);
  List<ItemName> itemsOnCooldown;

  // ---- InventoryController.cpp
  bool HeroHasItem(ItemName itemToCheck) const;     // whatever its cooldown
  bool HeroCanUseItem(ItemName itemToCheck) const;  // on the bar and not resting
  void ToggleItemState(bool isOnCooldown, ItemName itemToToggle);
  void ActivateAllItems();
  void WakeItemsAtDraw();
  static bool SleepsOnAtDraw(ItemName item);
  void RestoreItemStates();
  void ShakeItem(ItemName itemName);
  Ref<SceneObject> IconOf(ItemName itemName) const;  // where trails begin
  // The places of the bar that the hero may use. Daily games and challenges bring items for all of them.
  static List<int> OpenSlots();
  void CheckLockedSlots();
  Co CoSetupItemInventory();
  Co CoRestoreItemInventory(List<ItemName> inventoryItemNames);
  void SpawnInventoryItem(Held<InventoryItemData> inventoryItemData);
  void AddInventoryItemAtIndex(Held<InventoryItemData> inventoryItemData, int indexToAdd);
  void RemoveInventoryItemAtIndex(int indexToRemove);
  void ClearInventoryItems();
  List<Ref<Card>> GetAllDungeonCards() const;
  List<Ref<Card>> GetAttackableTopCardsInAdjacentLanes(Ref<LaneController> targetLane) const;

  // ---- targets that the death warning must foresee: drawn with the turn as the seed
  Ref<Card> GetCloakTargetCard(Ref<Card> monsterCard) const;
  Ref<Card> GetCollarTargetCard(Ref<Card> attackingCard) const;
  Ref<Card> GetRevealedAttackableCard() const;
  Ref<Card> GetCursedCoinTarget() const;
  Ref<Card> GetFlaskTargetCard() const;
  Ref<Card> GetPocketMirrorTarget() const;
  Ref<Card> GetStringOfEarsTarget() const;
  List<WhetstoneTargetData> GetWhetstoneTargetData(int swordValue, Ref<LaneController> targetLane) const;
  static int GetPocketMirrorDamage(int blocked);
  List<Ref<Card>> GetHookTargets(Ref<LaneController> targetCardLane) const;  // any of them

  static constexpr int monstersPerBolt = 3;  // that turn up, until the Crossbow shoots

  // ---- the effects
  Co CoAnvil(Ref<Card> swordCard);
  void EatApple();
  Co CoBait();
  Co CoBelt();
  Co CoBlacksmithhammer(Ref<PlayerCardSlot> backpack);
  Co CoBluePrint(Ref<Card> targetCard);
  Co CoBroom(Ref<Card> targetCard, std::function<void(bool)> CardWasBroomed);
  Co CoCloak(Ref<Card> monsterCard, int damage);
  Co CoCollar(Ref<Card> attackingCard, int damage);
  Co CoContract();
  Co CoCrossbow(Ref<Card> targetCard);
  Co CoCursedCoin();
  Co CoCursedRing(Ref<Card> targetCard, Ref<Card> coinCard);
  Co CoDaggers(Ref<Card> frontCard);
  Co CoElixir(int damage);
  Co CoEye();
  Co CoFang(int damage);
  Co CoFlask();
  Co CoGoblet();
  Co CoHook(Ref<LaneController> targetCardLane);
  Co CoHorn(Ref<Card> targetCard);  // spare
  Co CoKnuckles(Ref<Card> frontCard, Ref<LaneController> targetLane);
  Co CoLookinglass(Ref<LaneController> targetLane);
  Co CoMushroom(int overheal);
  Co CoOil();
  Co CoPiggybank(Ref<Card> draggedCard);
  Co CoPike(Ref<Card> card);
  Co CoPocketMirror(int damage);
  Co CoPrayerbeads();
  Co CoReveal(Ref<Card> card);  // spare
  Co CoScabbard(Ref<Card> attackingCard, int newValue);
  Co CoShoulderpads(Ref<Card> targetCard);
  Co CoSmokebomb(Ref<PlayerCardSlot> playerCardSlot);
  Co CoSoulFlame(Ref<Card> card);
  Co CoStringofears();
  Co CoTorch();
  Co CoTrap(Ref<Card> attackingCard);
  Co CoVoucher();
  Co CoWhetstone(Ref<LaneController> targetLane, Held<Card> swordCard);  // which is spent already

  // Strikes that nobody waits for: Flask, Elixir and Collar. A deck isn't over while one is on its way.
  List<Routine> strikesUnderway;
  void StartStrike(Co strike);
  Co CoWaitForStrikes();
};
