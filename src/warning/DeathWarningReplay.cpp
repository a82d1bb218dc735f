/*
 * Plays the outcome of a checked move on copied numbers: the hero's health, the monsters that
 * attack next and the shields in the hands. MustWarn leads through it in a fixed order: the
 * sticker for moving, the move itself, the sticker for equipping, then the attacks of the next
 * turn. The small methods for healing, striking and softening are shared by the moves and pass
 * damage on to each other. Items that act once are marked as spent, so that later steps don't
 * count on them again.
 */
#include "warning/DeathWarningReplay.h"

#include <map>

#include "board/BoardController.h"
#include "board/Card.h"
#include "board/LaneController.h"
#include "items/InventoryController.h"
#include "platform/base/Log.h"
#include "platform/text/Localization.h"
#include "run/RunAccess.h"
#include "warning/DeathWarningController.h"

using Move = CardActionStatus::CardActionType;

// ---------------------------------------------------------------- copied numbers

bool LowerAttack(const List<MonsterInfo>& attackers, const Ref<Card>& card, int amount) {
  // The list is const, but the numbers behind cardData can still change. They stop at zero, so 5
  // lowered by 7 gives 0, and the monster stays in the list.
  bool isAmongThem = false;
  for (const MonsterInfo& monster : attackers) {
    if (!card || monster.id != card->ID) continue;
    monster.cardData->value = std::max(0, monster.cardData->value - amount);
    isAmongThem = true;
  }
  return isAmongThem;
}

void WearShield(List<ShieldInfo>& shields, int id, int newValue) {
  for (ShieldInfo& shield : shields)
    if (shield.ID == id) shield.Value = newValue;
  // Clears out every shield at zero or below, not just the one with this id.
  shields.RemoveAll([](const ShieldInfo& shield) { return shield.Value <= 0; });
}

// Doubles when the hero has more health than the maximum, from level 7 of ascension on: at 12 of
// 10 an attack of 4 counts as 8. The health comes from the hero's card, not from the replayed
// number.
int AttackOnHero(int value) {
  const Ref<Card> hero = Board().heroCard;
  const bool isDoubled =
      CurrentMode() == GameMode::Mode::ascension && AscensionLevel() >= 7 && hero->health > hero->maxHealth;
  return isDoubled ? 2 * value : value;
}

int ModifiedDamage(int damage, const Ref<Card>& target) {
  return Board().GetDamageAfterModificationsAgainstTargetCard(damage, target, true);
}

// ---------------------------------------------------------------- phrases

bool DeathWarningReplay::IsHealingBlocked() const {
  return controller.CheckIfStickerIsActive(StickerName::HealBlock);
}

void DeathWarningReplay::Lose(int damage) { playerHealth = std::max(0, playerHealth - damage); }

// The excess is worked out before anything changes: at 8 of 10, a potion of 5 leaves 3 over.
// Striking with it can cost health through rage, and the healing is then added to what is left, up
// to the maximum.
void DeathWarningReplay::Heal(int amount, bool canStrikeBack) {
  if (IsHealingBlocked()) return;
  StrikeWithExcess(playerHealth + amount - maxHealth, canStrikeBack);
  playerHealth = std::min(playerHealth + amount, maxHealth);
}

void DeathWarningReplay::StrikeWithExcess(int excess, bool canStrikeBack) {
  if (excess < 1 || !HasItem(ItemName::Elixir)) return;
  const Ref<Card> target = Items().GetRevealedAttackableCard();
  if (canStrikeBack) SufferRage(excess, target);
  Lower(target, excess);
}

// Goes straight to Lose, so neither Soften nor the Fairy has a say in it. Without a struck card
// nothing happens.
void DeathWarningReplay::SufferRage(int damage, const Ref<Card>& struck) {
  if (struck) Lose(controller.GetRageStickerDamage(damage, struck));
}

void DeathWarningReplay::Strike(const Ref<Card>& card, int damage) {
  SufferRage(damage, card);
  Lower(card, damage);
}

bool DeathWarningReplay::WillAttack(const Ref<Card>& card) const {
  return card &&
         autoAttackingMonsters.Any([&](const MonsterInfo& monster) { return monster.id == card->ID; });
}

void DeathWarningReplay::SetAttack(const Ref<Card>& card, int value) const {
  for (const MonsterInfo& monster : autoAttackingMonsters)
    if (monster.id == card->ID) monster.cardData->value = value;
}

// Without a card nothing matches and the list stays as it is.
void DeathWarningReplay::CallOff(const Ref<Card>& card) {
  autoAttackingMonsters.RemoveAll([&](const MonsterInfo& monster) { return card && monster.id == card->ID; });
}

// ---------------------------------------------------------------- damage to the hero

struct DeathWarningReplay::Blow {
  int chestActsFrom;       // the least damage that the Chest softens
  bool collarCanMeetRage;  // a rage monster that the Collar hits strikes back
};
constexpr DeathWarningReplay::Blow DeathWarningReplay::ofMonster{5, true};
constexpr DeathWarningReplay::Blow DeathWarningReplay::throughShield{0, true};
constexpr DeathWarningReplay::Blow DeathWarningReplay::ofSticker{0, false};

// The order matters: the Chest looks at what the Pauldrons have left. A monster's 6 with two card
// actions becomes 4, which is below 5, so the Chest is kept; from a sticker the same 4 would
// become 2. The Collar doesn't lower the damage to the hero but passes the same amount to its
// target, and is spent only if Lower reports a hit.
int DeathWarningReplay::Soften(int damage, const Blow& blow) {
  if (HasItem(ItemName::Pauldrons)) damage = std::max(0, damage - Board().currentCardActions);
  if (CanUseItem(ItemName::Chest) && damage >= blow.chestActsFrom) {
    Spend(ItemName::Chest);
    damage = std::max(0, damage - 2);
  }
  if (CanUseItem(ItemName::Collar)) {
    const Ref<Card> target = Items().GetCollarTargetCard(move.draggedCard);
    if (blow.collarCanMeetRage) SufferRage(damage, target);
    if (Lower(target, damage)) Spend(ItemName::Collar);
  }
  return damage;
}

// The Fairy takes the whole of a deadly blow: at health 5, damage of 5 or more spends it and
// leaves 5. A weaker blow doesn't use it up.
void DeathWarningReplay::Suffer(int damage) {
  if (CanUseItem(ItemName::Fairy) && damage >= playerHealth)
    Spend(ItemName::Fairy);
  else
    Lose(damage);
}

// ---------------------------------------------------------------- the move

DeathWarningReplay::DeathWarningReplay(DeathWarningController& controller, CardActionStatus move,
                                       List<MonsterInfo> attackers, Ref<Card> draggedCard)
    : controller(controller),
      move(std::move(move)),
      draggedCard(std::move(draggedCard)),
      playerHealth(Board().heroCard->health),
      maxHealth(Board().heroCard->maxHealth),
      autoAttackingMonsters(std::move(attackers)) {
  Log(Format("Player -> health: {0}/{1}", {std::to_string(playerHealth), std::to_string(maxHealth)}));
  // The parameter of the same name has been moved from, so the member has to be named with this.
  Log("Card Action Status: " + NameOf(this->move.cardActionType));
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand}) {
    const Ref<Card> held = Board().GetPlayerCardSlot(hand)->currentCard;
    // A monster held in a hand blocks like a shield, so both kinds are noted, with the value they
    // have before the move.
    if (!held || (held->cardClass != CardClass::shield && !held->isMonsterCard())) continue;
    shieldInfo.Add({held->value, held->ID});
    Log(Format("Adding shield info for {0} with value {1}", {NameOf(hand), std::to_string(held->value)}));
  }
}

bool DeathWarningReplay::MustWarn() {
  static const std::map<Move, void (DeathWarningReplay::*)()> moves{
      {Move::spellUsed, &DeathWarningReplay::CastSpell},
      {Move::monsterAttacksPlayer, &DeathWarningReplay::AttackHero},
      {Move::monsterAttacksShield, &DeathWarningReplay::AttackShield},
      {Move::potionEquipped, &DeathWarningReplay::DrinkPotion},
      {Move::coinEquipped, &DeathWarningReplay::CollectCoin},
      {Move::CardAttacksCard, &DeathWarningReplay::AttackCard},
      {Move::cardSold, &DeathWarningReplay::SellCard}};
  // Comes before the move, because DrinkPotion and CollectCoin must not heal a hero whom this
  // sticker has killed. The sticker for equipping comes after it: with health 2 of 10, a potion of
  // 5 heals to 7 first and then costs 5. A kind of move that isn't in the table gets just the
  // stickers and the next turn.
  MoveWithSticker();
  if (const auto found = moves.find(move.cardActionType); found != moves.end()) (this->*found->second)();
  EquipWithSticker();
  PlayNextTurn();

  // A surviving hero still gets a warning if a spell demands it, and a dead one gets none if a
  // spell spares the hero.
  if (playerHealth >= 1) return spellForcesWarning;
  if (negativeVariantCast) controller.spellCheckHasNoCertainOutcome = true;  // new cards may turn it
  return !spellSparesHero;
}

void DeathWarningReplay::MoveWithSticker() {
  static const List<Move> counted{Move::potionEquipped, Move::coinEquipped, Move::cardMoveFromLaneToLane,
                                  Move::cardMovedFromLaneToSlot, Move::cardMovedFromSlotToSlot};
  const Ref<Card>& card = move.draggedCard;
  if (!card->HasSticker(StickerName::WhenMovedDealDamageToHero)) return;
  Log("Moved card has Sticker, status: " + NameOf(move.cardActionType));
  if (!counted.Contains(move.cardActionType)) return;
  const int damage =
      card->GetStickerDataFromStickerWithName(StickerName::WhenMovedDealDamageToHero)->valueChangeAmount;
  Suffer(Soften(damage, ofSticker));
  // Remembered apart from the health, so that healing in the same move can't bring the hero back.
  stickerKilledHero = playerHealth < 1;
}

void DeathWarningReplay::EquipWithSticker() {
  static const List<Move> counted{Move::potionEquipped, Move::coinEquipped, Move::cardMovedFromLaneToSlot};
  const Ref<Card>& card = move.draggedCard;
  if (counted.Contains(move.cardActionType) && card->HasSticker(StickerName::DamageOnEquip))
    Suffer(Soften(card->value, ofSticker));
}

void DeathWarningReplay::AttackHero() {
  const Ref<Card>& monster = move.draggedCard;
  const int attack = AttackOnHero(monster->value);
  // The Cloak turns a deadly attack away: 9 against health 6 costs no health and sends the excess
  // of 3 to the target. An exact 6 leaves nothing to send, so the Cloak isn't spent. Without a
  // target it is spent all the same. Rage on the target can still hurt the hero.
  if (CanUseItem(ItemName::Cloak) && attack >= playerHealth) {
    const int excess = attack - playerHealth;
    if (excess == 0) return;
    Spend(ItemName::Cloak);
    if (const Ref<Card> target = Items().GetCloakTargetCard(monster)) Strike(target, excess);
    return;
  }
  Suffer(Soften(attack, ofMonster));
}

void DeathWarningReplay::AttackShield() {
  const Ref<Card>&monster = move.draggedCard, &shield = move.targetCard;
  Log(Format("Dragged card: {0} Shield: {1}",
             {std::to_string(monster->value), std::to_string(shield->value)}));
  const int attack = AttackOnHero(monster->value), block = shield->value;
  const bool isPierced = monster->HasSticker(StickerName::ShieldPierce);
  // An attack of 7 on a shield of 5 breaks it and lets 2 through. A monster that pierces breaks it
  // as well, but the full 7 gets through. The worn value has to be stored before PlayNextTurn,
  // which blocks with what is left.
  WearShield(shieldInfo, shield->ID, isPierced ? 0 : std::max(0, block - attack));
  const int damage = Soften(isPierced ? attack : std::max(0, attack - block), throughShield);
  // The mirror needs a shield that holds: a block of 5 against 3 throws 3 back. It is spent only
  // if its target is among the next attackers. The hero's own damage is applied after it.
  if (CanUseItem(ItemName::Pocketmirror) && block >= attack) {
    const Ref<Card> target = Items().GetPocketMirrorTarget();
    if (WillAttack(target)) {
      Strike(target, attack);
      Spend(ItemName::Pocketmirror);
    }
  }
  Suffer(damage);
}

void DeathWarningReplay::DrinkPotion() {
  if (stickerKilledHero || IsHealingBlocked()) return;
  Heal(move.draggedCard->value);
  if (HasItem(ItemName::Flask)) Lower(Items().GetFlaskTargetCard(), 3);
}

// Doesn't use Heal, which would cut health above the maximum down to it: 12 of 10 stays 12 here
// and the whole 3 is excess. At 8 of 10 the health becomes 10 and 1 is left over.
void DeathWarningReplay::CollectCoin() {
  if (!HasItem(ItemName::Goblet) || stickerKilledHero || IsHealingBlocked()) return;
  const int before = playerHealth;
  if (before < maxHealth) playerHealth = std::min(before + 3, maxHealth);
  StrikeWithExcess(before >= maxHealth ? 3 : before + 3 - maxHealth, true);
}

void DeathWarningReplay::AttackCard() {
  const Ref<Card>&weapon = move.draggedCard, &target = move.targetCard;
  const bool isSword = weapon->cardClass == CardClass::sword;
  const bool isSpiked = weapon->isMonsterCard() || weapon->cardClass == CardClass::shield;
  List<WhetstoneTargetData> neighbours;
  if ((isSword && HasItem(ItemName::Whetstone)) || (isSpiked && HasItem(ItemName::Spikes)))
    neighbours = Items().GetWhetstoneTargetData(weapon, target);

  // Loops over a copy, because WeakenAttacker adds to the real list and removes from it.
  for (const MonsterInfo& monster : List(autoAttackingMonsters))
    if (monster.id == target->ID) WeakenAttacker(monster);
  // Applies even if the target isn't among the next attackers, since rage answers the hit itself.
  SufferRage(weapon->GetCardValue(), target);
  for (const WhetstoneTargetData& neighbour : neighbours)
    Strike(neighbour.targetCard, ModifiedDamage(neighbour.damage, neighbour.targetCard));
}

void DeathWarningReplay::WeakenAttacker(const MonsterInfo& monster) {
  const Ref<Card>& target = move.targetCard;
  if (target->hasMarkOfDeath) {
    monster.cardData->value = 0;
    return;
  }
  const int damage = ModifiedDamage(move.draggedCard->value, target);
  monster.cardData->value = std::max(0, monster.cardData->value - damage);
  // What follows needs a target that has survived. An attacker of 6 hit for 5 keeps 1, and the
  // Fang then heals 2, half of the damage rounded down.
  if (monster.cardData->value < 1) return;
  if (CanUseItem(ItemName::Fang)) Heal(damage / 2, false);

  const Ref<LaneController>& lane = monster.currentLane;
  if (!CanUseItem(ItemName::Shoulderpads) || lane->currentLaneCards.Count() < 2) return;
  // The card before the target in the lane's list takes over its attack: with the target at index
  // 2, the card at index 1. The target must not be at index 0, where there is no card before it.
  const Ref<Card> below = lane->currentLaneCards[lane->currentLaneCards.IndexOf(target) - 1];
  autoAttackingMonsters.Add({below->ID, below->GetCardData(), {}, lane});
  CallOff(target);
}

void DeathWarningReplay::SellCard() {
  const Ref<Card>& card = move.draggedCard;
  // A sold spell has no effect of its own to warn of, so the result is no warning even if the next
  // turn is deadly.
  spellSparesHero = card->cardClass == CardClass::spell;
  if (!card->IsItemCard()) return;
  if (CanUseItem(ItemName::Voucher)) Heal(3, false);
  if (CanUseItem(ItemName::Cursedcoin)) Lower(Items().GetCursedCoinTarget(), 3);
}

// Has to come last, as it works with the attackers, shields and spent items that the steps before
// have left. The damage it gets goes straight to Lose, without Soften or Suffer.
void DeathWarningReplay::PlayNextTurn() {
  const int damage = controller.CalculateAutoAttackingMonsterDamage(
      playerHealth, autoAttackingMonsters, alreadyUsedItems, move, itemRefreshUsed, shieldInfo);
  Log(Format("Result -> Monster damage: {0} Player health: {1}",
             {std::to_string(damage), std::to_string(playerHealth)}));
  Lose(damage);
  Log("Card actions: " + std::to_string(Board().currentCardActions));
  Log("PLayer health: " + std::to_string(playerHealth));
}
