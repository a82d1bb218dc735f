#pragma once
#include "gamedata/CardData.h"
#include "gamedata/TablePlaces.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Card;
class Text;

// One of the four lanes. Its cards run from the entry end (index 0), where dealt cards come in, to the top
// card (the last), the only one the player can take. It holds at most 4 cards less its closed slots.
class LaneController : public Component {
 public:
  FIELDS(LaneController)
  static constexpr int capacity = laneCapacity;

  List<Ref<Card>> currentLaneCards;
  FIELD(List<Ref<SceneObject>>, cardSlots);
  FIELD(Ref<SceneObject>, laneDragArea);
  List<Held<CardData>> deck;
  FIELD(Ref<Text>, laneDeckText);
  int blockedSlotsOffset = 0;
  int lowestCommonBlockedSlotsOffset = 0;

  void Setup();
  void InsertCardToLane(Ref<Card> cardToInsert, int index, bool shouldUpdateCardOrder);
  void RemoveCardFromLane(Ref<Card> draggedCard);
  void UpdateCardOrder();
  void ClearCards();
  void ToggleDraggableCards(bool isActive);
  int GetCardPositionIndexInLaneWithOffset(Ref<Card> cardToCheck) const;
  int GetCardPositionIndexInLaneWithOffsetAndOtherCardCheck(Ref<Card> cardToCheck) const;  // spare
  bool HasSpaceForCard() const;
  bool CheckIfCardWillBePushed(Ref<Card> cardToCheckForMove) const;
  bool MustReturnSurvivor(bool isCardComing) const;  // of its attack, into the deck
  void UpdateUI();
  Co CoAddCardToLane(Ref<Card> cardToAdd, bool wasGlovesMove);
  Co CoDealCardToLane(Ref<Card> nextLaneCard, bool ignoreCardActivation);

  // The last card, or none in an empty lane.
  Ref<Card> TopCard() const;

 private:
  Ref<SceneObject> SlotFor(Ref<Card> card) const;
  Co CoItemsAfterEntry(Ref<Card> card);
  Co CoReturnSurvivor(Ref<Card> nextLaneCard);
};
