#pragma once
#include <functional>

#include "board/CardActionStatus.h"
#include "board/InventoryItemData.h"
#include "board/StickerData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "warning/DeathWarningRecords.h"

class Card;

// Tells, before a move is made, whether it would kill the hero: it runs the move in check mode, replays its
// outcome on a copy of the hero's numbers and adds the attacks that the next turn brings. Advice to the
// player, not a rule of play: some outcomes can't be foreseen.
class DeathWarningController : public Component {
 public:
  bool spellCheckHasNoCertainOutcome = false;
  bool rageDamageAlreadyChecked = false;
  int currentRageDamage = 0;

  Co CoCheckForDeathWarning(std::function<void(bool)> callback, Ref<Card> draggedCard);
  CardActionStatus GetCardActionStatus(Ref<Card> draggedCard);
  List<MonsterInfo> GetAutoAttackingMonstersNextTurn(Ref<Card> draggedCard);
  bool CalculatePlayerHealthAfterActions(CardActionStatus cardActionStatus,
                                         List<MonsterInfo> autoAttackingMonsters, Ref<Card> draggedCard);
  int CalculateAutoAttackingMonsterDamage(int playerHealth, List<MonsterInfo>& autoAttackingMonsters,
                                          List<InventoryItemData::InventoryItemName>& alreadyUsedItems,
                                          const CardActionStatus& cardActionStatus, bool itemRefreshUsed,
                                          List<ShieldInfo>& shieldInfo);
  int GetRageStickerDamage(int damage, Ref<Card> targetCard);
  bool CheckIfStickerIsActive(StickerData::StickerName stickerNameToCheck) const;
  int CalculateShieldBlock() const;  // spare
  FIELDS(DeathWarningController)
};
