#pragma once
#include <functional>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "table/board/CardActionStatus.h"

class Card;

// Tells, before a move is made, whether it would kill the hero: it asks the move in check mode what it would
// do and lets `DeathWarningReplay` play that through. Advice to the player, not a rule of play: what nobody
// can know gives no warning.
class DeathWarningController : public Component {
 public:
  bool spellCheckHasNoCertainOutcome = false;

  Co CoCheckForDeathWarning(std::function<void(bool)> callback, Ref<Card> draggedCard);
  CardActionStatus GetCardActionStatus(Ref<Card> draggedCard);
  bool CalculatePlayerHealthAfterActions(CardActionStatus cardActionStatus);
  bool IsUnavoidable() const;        // he has no other move: nobody needs to ask him
  int CalculateShieldBlock() const;  // spare
  FIELDS(DeathWarningController)
};
