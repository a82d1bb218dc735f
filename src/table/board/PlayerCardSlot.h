#pragma once
#include "gamedata/TablePlaces.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

class Card;
class Image;

// One of the hero's four slots. It knows its card and is a drop target; `CoEquipCard` puts a card in with all
// its consequences. Whether a card may go in is for the board's moves to decide.
class PlayerCardSlot : public Component,
                       public PointerEnterHandler,
                       public PointerExitHandler,
                       public PointerClickHandler {
 public:
  FIELDS(PlayerCardSlot)
  using PlayerCardSlotType = SlotType;

  Ref<Card> currentCard;
  FIELD(Ref<SceneObject>, cardSlot);
  FIELD(Ref<SceneObject>, dragArea);
  FIELD(Ref<Image>, slotIcon);
  FIELD(PlayerCardSlotType, playerCardSlotType) = PlayerCardSlotType::leftHand;

  bool IsHand() const {
    return playerCardSlotType == PlayerCardSlotType::leftHand ||
           playerCardSlotType == PlayerCardSlotType::rightHand;
  }
  void RestoreCardToSlot(Ref<Card> cardToRestore);
  Co CoAddCardToSlot(Ref<Card> cardToAdd);
  Co CoEquipCard(Ref<Card> draggedCard, bool shouldPerformCardAction);
  void ClearCard();
  void ToggleDragArea(bool isActive);

  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;

 private:
  Co CoDrinkPotion(Ref<Card> potion);
  Co CoCollectCoin(Ref<Card> coin);
  Co CoCurse(Ref<Card> card);
};
