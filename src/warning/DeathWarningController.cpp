#include "warning/DeathWarningController.h"

#include <stdexcept>

#include "board/BoardController.h"
#include "board/Card.h"
#include "board/LaneController.h"
#include "items/InventoryController.h"
#include "platform/base/Log.h"
#include "run/RunAccess.h"
#include "spells/CardAbilityController.h"
#include "spells/StickerController.h"
#include "tutorial/TutorialManager.h"
#include "warning/DeathWarningReplay.h"

// The check itself: what the move would do, who attacks next, and what that costs.

DESCRIBE(DeathWarningController)

namespace {

using Move = CardActionStatus::CardActionType;

// Whether the turn ends with the move, so that the next one's monsters attack.
bool EndsTurn(const CardActionStatus& move, const Ref<Card>& card) {
  static const List<SpellName> endingSpells{SpellName::Pray, SpellName::Focus, SpellName::Frenzy,
                                            SpellName::Shackle, SpellName::Poise};
  const bool isLastAction = Board().currentCardActions == 1;
  switch (move.cardActionType) {
    case Move::none:
    case Move::cardMovedFromSlotToSlot:
      return false;
    case Move::cardMoveFromLaneToLane:
    case Move::cardMovedFromLaneToSlot:
      return isLastAction && card->HasSticker(StickerName::WhenMovedLoseCardAction);
    case Move::spellUsed:
      return isLastAction || endingSpells.Contains(move.draggedCard->cardData->cardAbility->cardName);
    default:
      return isLastAction;
  }
}

}  // namespace

Co DeathWarningController::CoCheckForDeathWarning(std::function<void(bool)> callback, Ref<Card> draggedCard) {
  Log("Death Warning check after moving: " + draggedCard->object->name);
  const CardActionStatus move = GetCardActionStatus(draggedCard);
  if (move.cardActionType == Move::none) {
    callback(false);
    co_return;
  }
  List<MonsterInfo> attackers;
  if (EndsTurn(move, draggedCard)) attackers = GetAutoAttackingMonstersNextTurn(draggedCard);
  const bool mustWarn = CalculatePlayerHealthAfterActions(move, attackers, draggedCard);
  callback(mustWarn && !draggedCard->HasSticker(StickerName::mimic));
  co_await NextFrame();
}

CardActionStatus DeathWarningController::GetCardActionStatus(Ref<Card> card) {
  BoardController& board = Board();
  const Ref<LaneController> lane = board.currentLaneDragTarget;
  const Ref<PlayerCardSlot> slot = board.currentPlayerSlotDragTarget;
  const bool isOverShop = bool(board.shopDragTarget);
  const auto answer = std::make_shared<CardActionStatus>();  // the routine may outlive this call
  const auto hear = [answer](CardActionStatus status) { *answer = std::move(status); };

  switch (card->cardSlotType) {
    case Card::CardSlotType::playerSlotCard:
      if (slot)
        Start(this, board.CoMoveCardFromPlayerSlotToPlayerSlot(hear, card, slot, true));
      else if (lane)
        Start(this, board.CoMoveCardFromPlayerSlotToLane(hear, card, lane, true));
      else if (isOverShop)
        Start(this, board.CoMoveCardFromPlayerSlotToShop(hear, card, true));
      break;
    case Card::CardSlotType::laneCard:
      if (lane)
        Start(this, board.CoMoveCardFromLaneToLane(hear, card, lane, true));
      else if (slot)
        Start(this, board.CoMoveCardFromLaneToPlayerSlot(hear, card, slot, true));
      else if (isOverShop)
        Start(this, board.CoMoveCardFromLaneToShop(hear, card, true));
      break;
    default:
      throw std::out_of_range("a card lies in slot type " + std::to_string(int(card->cardSlotType)));
  }
  return *answer;
}

bool DeathWarningController::CalculatePlayerHealthAfterActions(CardActionStatus cardActionStatus,
                                                               List<MonsterInfo> autoAttackingMonsters,
                                                               Ref<Card> draggedCard) {
  spellCheckHasNoCertainOutcome = rageDamageAlreadyChecked = false;
  currentRageDamage = 0;
  return DeathWarningReplay(*this, std::move(cardActionStatus), std::move(autoAttackingMonsters),
                            std::move(draggedCard))
      .MustWarn();
}

// ---------------------------------------------------------------- the next turn

List<MonsterInfo> DeathWarningController::GetAutoAttackingMonstersNextTurn(Ref<Card> draggedCard) {
  List<MonsterInfo> attackers;
  if (Lesson().IsHeroSafe()) return attackers;
  for (const Ref<LaneController>& lane : Board().lanes) {
    const Ref<Card> top = lane->TopCard();
    if (!top || top == draggedCard || !top->isMonsterCard() || !lane->CheckIfCardWillBePushed(top)) continue;
    const auto dataOf = [](const Ref<StickerController>& sticker) { return sticker->stickerData; };
    attackers.Add({top->ID, top->GetCardData(), top->stickers.Select(dataOf), lane});
  }
  return attackers;
}

namespace {

// The strongest shield takes the attack of that card. Returns what comes through.
int Block(int attack, int attackerId, List<ShieldInfo>& shields, const List<MonsterInfo>& attackers,
          List<ItemName>& alreadyUsedItems) {
  const bool isPierced = Board().GetAllCardsWithStickers().Any([&](const Ref<Card>& card) {
    return card->ID == attackerId && card->HasSticker(StickerName::ShieldPierce);
  });
  if (isPierced) return attack;
  const auto isWeaker = [](const ShieldInfo& a, const ShieldInfo& b) { return a.Value < b.Value; };
  const ShieldInfo shield =
      *std::max_element(shields.begin(), shields.end(), isWeaker);  // of equals the left
  if (shield.Value >= attack && CanUseItem(ItemName::Pocketmirror) &&
      !alreadyUsedItems.Contains(ItemName::Pocketmirror) &&
      LowerAttack(attackers, Items().GetPocketMirrorTarget(), attack))
    alreadyUsedItems.Add(ItemName::Pocketmirror);
  WearShield(shields, shield.ID, shield.Value - attack);
  return std::max(0, attack - shield.Value);
}

}  // namespace

// Each attacker is weighed against the health that the move has left, not against what the ones before it
// leave.
int DeathWarningController::CalculateAutoAttackingMonsterDamage(
    int playerHealth, List<MonsterInfo>& autoAttackingMonsters, List<ItemName>& alreadyUsedItems,
    const CardActionStatus& cardActionStatus, bool itemRefreshUsed, List<ShieldInfo>& shieldInfo) {
  const auto isUsable = [&](ItemName item) {
    return HasItem(item) && (CanUseItem(item) || itemRefreshUsed) && !alreadyUsedItems.Contains(item);
  };
  const auto isMonster = [](const Ref<Card>& card) { return card->isMonsterCard(); };

  int total = 0;
  for (const MonsterInfo& monster : autoAttackingMonsters) {
    if (autoAttackingMonsters.Count() == 1 && HasItem(ItemName::Pike)) {
      const List<Ref<Card>> monsters = Spells().GetAllRevealedLaneCards().Where(isMonster);
      if (monsters.Count() == 1)
        monster.cardData->value = std::max(0, monster.cardData->value - ModifiedDamage(3, monsters.First()));
    }
    int attack = AttackOnHero(monster.cardData->value);
    if (attack <= 0) continue;
    Log("Card " + std::to_string(monster.id) + " will auto attack.");
    if (HasItem(ItemName::Blindingpowder)) attack = std::max(0, attack - 7);

    if (!shieldInfo.IsEmpty()) {
      attack = Block(attack, monster.id, shieldInfo, autoAttackingMonsters, alreadyUsedItems);
    } else if (isUsable(ItemName::Cloak) && attack >= playerHealth) {
      const int excess = attack - playerHealth;
      if (excess == 0) continue;
      alreadyUsedItems.Add(ItemName::Cloak);
      LowerAttack(autoAttackingMonsters, Items().GetCloakTargetCard(cardActionStatus.draggedCard), excess);
      continue;
    }
    if (HasItem(ItemName::Pauldrons)) attack = std::max(0, attack - Board().currentCardActions);
    if (attack >= 5 && isUsable(ItemName::Chest)) {
      alreadyUsedItems.Add(ItemName::Chest);
      attack -= 2;
    }
    if (isUsable(ItemName::Collar))
      LowerAttack(autoAttackingMonsters, Items().GetCollarTargetCard(cardActionStatus.draggedCard), attack);
    if (attack >= playerHealth && isUsable(ItemName::Fairy)) {
      alreadyUsedItems.Add(ItemName::Fairy);
      attack = 0;
    }
    total += attack;
  }
  Log("Total monster dmg: " + std::to_string(total));
  return total;
}

// ---------------------------------------------------------------- what the replay asks

int DeathWarningController::GetRageStickerDamage(int damage, Ref<Card> targetCard) {
  if (!targetCard->HasSticker(StickerName::rage) || targetCard->GetCardValue() - damage <= 0) return 0;
  const Held<StickerData> rage = targetCard->FirstSticker(StickerName::rage);
  const int strike = rageDamageAlreadyChecked ? currentRageDamage : rage->requiredAmount;
  currentRageDamage = strike + rage->valueChangeAmount;
  rageDamageAlreadyChecked = true;
  return strike;
}

bool DeathWarningController::CheckIfStickerIsActive(StickerName stickerNameToCheck) const {
  List<Ref<Card>> cards = Spells().GetAllLaneCards();
  cards.AddAll(Spells().GetAllPlayerSlotCards());
  return cards.Any([&](const Ref<Card>& card) { return card->HasSticker(stickerNameToCheck); });
}

int DeathWarningController::CalculateShieldBlock() const {
  int block = 0;
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand})
    if (const Ref<Card> held = Board().GetPlayerCardSlot(hand)->currentCard;
        held && held->cardClass == CardClass::shield)
      block += held->value;
  Log("Block: " + std::to_string(block));
  return block;
}
