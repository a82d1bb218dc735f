#pragma once
#include <functional>

#include "platform/base/Enum.h"
#include "platform/base/List.h"
#include "platform/base/Ref.h"

class Card;
class LaneController;

// What came of a move or a cast. Every move hands one back through its callback; a refused one is the
// default.
struct CardActionStatus {
  ENUM(CardActionType, none, spellUsed, monsterAttacksShield, monsterAttacksPlayer, potionEquipped,
       coinEquipped, CardAttacksCard, playerHeals, cardSold, cardMoveFromLaneToLane, cardMovedFromLaneToSlot,
       cardMovedFromSlotToSlot)

  bool wasSuccessful = false;
  bool hasTriggeredCardAction = false;
  CardActionType cardActionType = CardActionType::none;
  Ref<Card> draggedCard;
  Ref<Card> targetCard;
  List<Ref<Card>> targetCards;
  int healAmount = 0;
  bool isAutoAttack = false;
  Ref<LaneController> targetLane;
  bool hasTriggeredCardVariantAction = false;
  bool hasTriggeredSpellAction = false;

  CardActionStatus() = default;
  CardActionStatus(bool wasSuccessful, bool hasTriggeredCardAction)
      : wasSuccessful(wasSuccessful), hasTriggeredCardAction(hasTriggeredCardAction) {}
};

using ReturnCardActionStatus = std::function<void(CardActionStatus)>;
