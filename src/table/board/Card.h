#pragma once
#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class CardUI;
class LaneController;
class PlayerCardSlot;
class StickerController;
struct CardSaveData;

// A card in play: dealt into a lane, lying in one of the hero's slots, the hero itself, or shown by a menu.
// It keeps its live numbers apart from the description it was made from, knows where it lies, and carries out
// the card's own part of the rules: sticker triggers, crates, removal. Its looks are `CardUI`'s.
class Card : public Component {
 public:
  FIELDS(Card)
  ENUM(CardSlotType, laneCard, playerSlotCard)

  FIELD(Ref<CardUI>, cardUI);
  int ID = 0;
  Ref<LaneController> currentLane;
  Ref<PlayerCardSlot> currentPlayerCardSlot;
  int value = 0;
  int health = 0;
  int maxHealth = 0;
  FIELD(Template, StickerPrefab);  // spare
  CardSlotType cardSlotType = CardSlotType::laneCard;
  Held<CardData> cardData;
  CardData::CardClass cardClass = CardData::CardClass::hero;
  CardData::CardType cardType = CardData::CardType::none;
  List<Ref<StickerController>> stickers;
  bool isHidden = false;
  bool isDraggable = false;
  bool isConsumed = false;
  int lanePositionIndex = 0;
  bool isAttackable = false;
  bool isDamaged = false;
  bool hasBeenUsed = false;
  bool hasMarkOfDeath = false;
  bool isDead = false;
  bool hasAnvil = false;
  int cardActionAmountCounter = 0;
  bool hasBeenRevealed = false;
  bool isFlyingOff = false;  // into the deck: it has no place in its lane any more, and isn't turned up

  void Setup(Held<CardData> cardData, bool isRestore);
  Held<CardData> GetCardData() const;
  int GetCardValue() const;
  void SetCardValue(int value);
  bool CardHasValue() const;
  bool CardIsSpellWithValue() const;
  bool IsItemCard() const;
  bool CardIsItem() const { return IsItemCard(); }  // spare
  bool isMonsterCard() const;
  bool isBoss() const;
  bool IsCovered() const;

  // A face-down card shows no stickers, and a covered one only with `ignoreCoveredCheck`.
  bool HasSticker(StickerData::StickerName nameToCheck, bool ignoreCoveredCheck = false) const;
  Held<StickerData> GetStickerDataFromStickerWithName(StickerData::StickerName stickerName) const;
  Held<StickerData> FirstSticker(StickerData::StickerName stickerName) const;  // absent when there is none
  void CreateStickers(bool shouldUpdateUI);
  void AddSticker(Held<StickerData> stickerData);
  void RefreshStickers(List<Held<StickerData>> stickerData);

  Co CoWhenTurned(bool isFront, bool isDrawnFromGaze);  // what follows when it has been seen
  Co CoActivateSticker();
  Co CoOpenCrate(int obstacleValue);
  // `forceDissolve`: it was defeated or destroyed, and counts as such; `forceRemove`: it is only taken away,
  // and fades; with neither a monster dissolves, others fade. `shouldInstantlyRemove`: none of that is seen.
  Co CoRemoveCard(bool forceDissolve, bool forceRemove, bool shouldInstantlyRemove);
  void RemoveCard();
  void LaneAndSlotClear();
  Co CoRemoveAnimation(bool forceDissolve, bool forceRemove);
  Co CoRemoveAllStickers();
  Co CoRemovePlayerCard();
  Co CoReturnToDeckAnimation(float speed, bool shouldUpdateDeckDisplay);

  Held<CardSaveData> GetCardSaveData() const;
  void Restore(Held<CardSaveData> cardSaveData);
  void OnCardActionPerformedHandler();
  List<Held<StickerData>> CountCardAction();  // the stickers that act now

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool isLeaving = false;  // two blows or effects may finish a card: it leaves once
  void GiveStickersBack();
  void LoseMarkOfDeath();
};

// Whoever has waited asks again: a card that leaves play is dead at once and gone a little later.
inline bool IsInPlay(const Ref<Card>& card) { return card && !card->isDead; }

// For lists of cards: `Spells().GetAllLaneCards().Where(CanBeStruck)`.
inline bool IsHidden(const Ref<Card>& card) { return card->isHidden; }
inline bool IsRevealed(const Ref<Card>& card) { return !card->isHidden; }
inline bool IsAttackable(const Ref<Card>& card) { return IsInPlay(card) && card->isAttackable; }
inline bool CanBeStruck(const Ref<Card>& card) { return IsAttackable(card) && !card->isHidden; }
