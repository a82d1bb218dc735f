/*
 * Works out how hard a blow is, lets it land, and settles what becomes of the monster that struck.
 * The attack coroutines compute damage and fate first, then go through CoCardTakesDamage, where
 * the hero loses health or a struck card loses value; a block's own loss of value is handled in
 * CoMonsterAttacksShield. A fate has to be chosen before the blow and carried out after it,
 * because the blow can spend items and lower the hero's health, both of which the choice reads.
 * The damage modifiers take a check flag, so that the same arithmetic can be asked for without
 * spending or marking anything. Healing and the consuming of cards are here too.
 */
#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/device/Device.h"
#include "platform/motion/Tween.h"
#include "playerdata/GameState.h"
#include "playerdata/Unlocks.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/StickerAbilityController.h"

// The road of a blow. A monster's blow on the hero: its value, less on an auto attack with Blindingpowder; a
// block takes its value and the spill goes on; without a block, the Cloak; twice as hard high up; Pauldrons,
// Chest and Fairy; then the hero's health. Any other blow: the damage or the attacker's value; the item
// bonuses; stickers and guards; then the card's value.
//
// What happens here, the death warning plays through beforehand, in the same order:
// table/warning/DeathWarningReplay.cpp.

namespace {

using IconType = Floater::FloaterIconType;

// A ghoul can't be hurt while the hero is too healthy.
bool IsGhoulImmune(const Ref<Card>& card) {
  // The comparison is strict: with a required amount of 5, a hero at 6 health can't hurt the
  // ghoul, and at 5 he can.
  return card->HasSticker(StickerName::ghoul) &&
         Board().heroCard->health >
             card->GetStickerDataFromStickerWithName(StickerName::ghoul)->requiredAmount;
}

// With Spikes, shields and held monsters strike like swords.
bool IsWeapon(const Ref<Card>& card) {
  // The attacker may be null, since a blow need not come from a card; then it is no weapon.
  return card &&
         (card->cardClass == CardClass::sword ||
          ((card->isMonsterCard() || card->cardClass == CardClass::shield) && HasItem(ItemName::Spikes)));
}

// Whoever strikes may have waited: the target may have left play, or be the coin out of the crate that it
// was.
bool CanBeHit(const Ref<Card>& card) {
  return IsInPlay(card) && (card->isAttackable || card->cardClass == CardClass::hero);
}

void ClawAt(Ref<Card> hit) { ShowFx("CLAW_FX", std::move(hit)); }

bool HasOwnShieldArt() {
  // The Knight has no art of his own here even if the flag is set, and a hero without a
  // progression entry falls back to the standard as well.
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(CurrentGame().heroData->heroName);
  return progress && progress->heroName != HeroName::Knight && progress->customShieldCardActive;
}
bool HasOwnSwordArt() {
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(CurrentGame().heroData->heroName);
  return progress && progress->heroName != HeroName::Knight && progress->customSwordCardActive;
}
SoundName HeroSound(const char* what) {
  // The sound is looked up by its spelled-out name, the hero's name followed by "Block" or
  // "Attack". Renaming a hero or a sound breaks this without an error from the compiler.
  return EnumExtensions::ToEnum<SoundName>(NameOf(CurrentGame().heroData->heroName) + what);
}

void PlayStrike(const Ref<Card>& attacker, bool shouldPlayStandardAttackSound) {
  // The flag silences just the standard sound at the end. A hero's own block or attack sound plays
  // whatever the flag says.
  if (attacker && attacker->cardClass == CardClass::shield && HasOwnShieldArt())
    PlaySound(HeroSound("Block"));
  else if (attacker && attacker->cardClass == CardClass::sword && HasOwnSwordArt())
    PlaySound(HeroSound("Attack"));
  else if (shouldPlayStandardAttackSound)
    PlaySound(SoundName::AttackSword);
}

void ShowPowder(const Ref<Card>& monster, bool isAutoAttack) {
  if (isAutoAttack && HasItem(ItemName::Blindingpowder)) ShowFx("BLINDINGPOWDER_FX", monster);
}

}  // namespace

// ---------------------------------------------------------------- how hard a blow is

int BoardController::AttackOf(Ref<Card> monster, bool isAutoAttack) const {
  // With the powder a monster of 10 strikes for 3 and one of 5 for 0. Its value stays as it is;
  // only the blow is weaker.
  return isAutoAttack && HasItem(ItemName::Blindingpowder) ? std::max(0, monster->value - 7) : monster->value;
}

// High up, who has more health than he can hold is hurt twice as much.
int BoardController::SoftenBlowOnHero(int damage, bool isUsingCloak, List<ItemName>& helpers) const {
  // The order counts, because each step works on the result of the one before. A blow of 4,
  // doubled to 8, is 6 after Pauldrons with 2 actions left and 4 after Chest; undoubled, it would
  // be 2 after Pauldrons and too small for Chest.
  const bool isDoubled = CurrentMode() == GameMode::Mode::ascension && AscensionLevel() >= 7 &&
                         heroCard->health > heroCard->maxHealth;
  if (isDoubled) damage *= 2;
  // Pauldrons is listed as a helper even when it takes nothing off, as with no actions left, so it
  // shakes all the same.
  if (HasItem(ItemName::Pauldrons)) {
    helpers.Add(ItemName::Pauldrons);
    damage = std::max(0, damage - currentCardActions);
  }
  if (CanUseItem(ItemName::Chest) && damage >= 5) {
    helpers.Add(ItemName::Chest);
    damage -= 2;
  }
  // This comes last so that the Fairy is spent only on a blow that would still kill: 3 health
  // against 3 damage. While the Cloak is being considered she stays out, or her 0 would hide the
  // deadly blow from it.
  if (CanUseItem(ItemName::Fairy) && !isUsingCloak && heroCard->health - damage <= 0) {
    helpers.Add(ItemName::Fairy);
    return 0;
  }
  return damage;
}

// The helpers are gathered first and touched only when it isn't a check. Ask in earnest just once
// for a blow, since each such call rests the Chest and the Fairy if they helped.
int BoardController::GetDamageAfterModificationsAgainstHeroCard(int damage, bool isCheck, bool isUsingCloak) {
  List<ItemName> helpers;
  damage = SoftenBlowOnHero(damage, isUsingCloak, helpers);
  if (isCheck) return damage;
  for (const ItemName item : helpers) {
    if (item == ItemName::Pauldrons)
      Items().ShakeItem(item);  // it never tires
    else
      RestItem(item);
    TrailFromItem(item, heroCard);
  }
  return damage;
}

// Bonuses come first, then the stickers and guards that reduce or cancel the blow, then the mark
// of death. Guards must follow the bonuses, or a bonus would get through a blow that was already
// cancelled.
int BoardController::GetDamageAfterModificationsAgainstTargetCard(int damage, Ref<Card> target,
                                                                  bool isCheck) {
  const Ref<LaneController> lane = target->currentLane;
  const int laneIndex = lanes.IndexOf(lane);
  const bool isInLane = lane && laneIndex >= 0;
  // Outside a lane the depth of -1 would give Arrowhead its full 3 in the table below. That does
  // no harm, because its condition demands a lane.
  const int depth = isInLane ? lane->GetCardPositionIndexInLaneWithOffset(target) : -1;
  const auto stands = [&](const Ref<LaneController>& next) {
    // A dragged card is still in its lane's list, so a lane that holds nothing else counts as
    // empty.
    const List<Ref<Card>>& cards = next->currentLaneCards;
    return !cards.IsEmpty() && !(cards.Count() == 1 && cards.First() == Game().currentlyDraggedCard);
  };
  const auto revealedMonsters = [] {
    return Spells().GetAllRevealedLaneCards().CountOf(
        [](const Ref<Card>& card) { return card->isMonsterCard(); });
  };

  // The amount is fixed when the table is built, but the condition is run only for an item the
  // hero has. The lambdas refer to locals of this call and must not outlive it.
  struct Bonus {
    ItemName item;
    std::function<bool()> applies;
    int amount;
  };
  // Arrowhead adds 3 at depth 0, 2 at depth 1, 1 at depth 2 and nothing deeper. The lane numbers
  // take four lanes for granted: 0 and 3 are the outer ones, 1 and 2 the inner ones.
  const Bonus bonuses[] = {
      {ItemName::Arrowhead, [&] { return isInLane; }, Clamp(3 - depth, 0, 3)},
      {ItemName::Outeramulet, [&] { return isInLane && (laneIndex == 0 || laneIndex == 3); }, 2},
      {ItemName::Inneramulet, [&] { return isInLane && (laneIndex == 1 || laneIndex == 2); }, 2},
      {ItemName::Voidstone, [&] { return isInLane && !Spells().GetAdjacentLanes(lane).All(stands); }, 2},
      {ItemName::Needle, [&] { return target->value >= 5; }, 2},
      {ItemName::Bandages, [&] { return heroCard->health <= 3; }, 2},
      {ItemName::Ramen, [&] { return heroCard->health >= heroCard->maxHealth; }, 2},
      {ItemName::Curveddagger, [&] { return target->IsCovered(); }, 2},
      {ItemName::Warhorn, [&] { return revealedMonsters() >= 3; }, 2},
  };
  // No condition looks at the running damage, so the bonuses simply add up. A target of value 5 at
  // depth 0 of lane 0 takes 3 + 2 + 2 more from Arrowhead, Outeramulet and Needle.
  for (const Bonus& bonus : bonuses) {
    if (!HasItem(bonus.item) || !bonus.applies()) continue;
    damage += bonus.amount;
    if (!isCheck) Items().ShakeItem(bonus.item);
  }
  if (target->HasSticker(StickerName::DamageReduced))
    damage = std::max(
        0, damage - target->GetStickerDataFromStickerWithName(StickerName::DamageReduced)->valueChangeAmount);
  if (target->HasSticker(StickerName::barkeeper) || IsGhoulImmune(target)) damage = 0;
  // This leaves before the mark of death, so a guarded boss is neither marked nor finished by it.
  // A blow reduced to 0 leaves on the next line with the same result.
  if (target->isBoss() && BossIsGuarded()) return 0;
  if (damage < 1 || !HasItem(ItemName::Deathmark)) return damage;

  // A marked target takes at least its whole value: a blow of 3 on a marked 12 becomes 12. In
  // earnest the mark is used up and the item wakes, ready to mark another card.
  if (target->hasMarkOfDeath) {
    damage = std::max(damage, target->value);
    if (!isCheck) {
      target->hasMarkOfDeath = false;
      target->isDead = true;  // its blow is still to come
      WakeItem(ItemName::Deathmark);
    }
  } else if (CanUseItem(ItemName::Deathmark) && !isCheck) {
    // The first blow only sets the mark and keeps its own damage. The next one that does at least
    // 1 finishes the target.
    target->hasMarkOfDeath = true;
    TrailFromItem(ItemName::Deathmark, target);
    RestItem(ItemName::Deathmark);
  }
  return damage;
}

bool BoardController::BossIsGuarded() const { return AnyActiveSticker(StickerName::ogorguard); }

// ---------------------------------------------------------------- a blow lands

Co BoardController::CoHeroTakesDamage(Ref<Card> attacker, Ref<Card> hero, int damage,
                                      std::function<void(Ref<Card>)> onHitEffect) {
  damage = GetDamageAfterModificationsAgainstHeroCard(damage, false, false);
  // The Collar answers with the damage left after all the softening, and it is started before the
  // health drops. It isn't waited for, so it strikes back even when this blow kills the hero.
  if (CanUseItem(ItemName::Collar) && damage >= 1) Items().StartStrike(Items().CoCollar(attacker, damage));
  // A blow softened to 0 shows and sounds like nothing, but the steps below still run.
  if (damage > 0) {
    if (onHitEffect)
      onHitEffect(hero);
    else
      Game().CreateUIParticle("UIAttackParticle", PlaceOf(hero));
    ShowFloater(hero, IconType::damage, damage);
    SpawnToothAtPosition(PlaceOf(hero), std::min(damage, 5));
    PlaySound(SoundName::PlayerHit);
  }
  hero->health = std::max(0, hero->health - damage);
  hero->cardUI->UpdateUI();
  if (hero->health > 0) co_return;
  Game().LetHeroDie();
  hero->isDead = true;
  if (attacker) attacker->object->SetParent(Hud().cardRemoveAnchor);  // below him, or nobody sees him die
  co_await hero->CoRemovePlayerCard();
}

// A hero takes the short way through CoHeroTakesDamage. Any other target gets its modifiers, loses
// value, lets the items and stickers answer one after another, and is removed only if its value is
// still 0 after that.
Co BoardController::CoCardTakesDamage(Ref<Card> attacker, Ref<Card> target, int damage,
                                      bool,  // the blow is the same
                                      std::function<void(Ref<Card>)> onHitEffect,
                                      bool shouldPlayStandardAttackSound) {
  if (!CanBeHit(target)) co_return;
  // A damage of -1 means "as strong as the attacker", so it needs an attacker. With any other
  // amount the attacker may be null.
  if (damage == -1)
    damage = attacker->cardClass == CardClass::spell ? attacker->cardData->cardAbility->cardAbilityAmount
                                                     : attacker->value;
  ShakeCard(target);
  Game().ShakeScreen(7, 0.2f);
  Device::Vibrate(Device::Haptic::Medium);
  if (target->cardClass == CardClass::hero) {
    co_await CoHeroTakesDamage(attacker, target, damage, onHitEffect);
    co_return;
  }

  // A shield that is struck takes the blow as it is: no item bonus, no reduction by sticker and no
  // mark.
  if (target->cardClass != CardClass::shield)
    damage = GetDamageAfterModificationsAgainstTargetCard(damage, target, false);
  // For a shield, which skipped the call above, this is where the guards are asked. For other
  // targets it agrees with what that call has already done.
  if (target->HasSticker(StickerName::barkeeper) || IsGhoulImmune(target) ||
      (target->isBoss() && BossIsGuarded()))
    damage = 0;
  // The caller's effect replaces both the strike sound and the particle, not just one of them.
  if (onHitEffect) {
    onHitEffect(target);
  } else {
    PlayStrike(attacker, shouldPlayStandardAttackSound);
    Game().CreateUIParticle("UIAttackParticle", PlaceOf(target));
  }
  ShowFloater(target, IconType::damage, damage);
  // The damage dealt counts here, not the value lost: a blow of 10 on a monster of 2 is enough.
  if (damage > 9 && target->isMonsterCard()) Achieve(Achievement::achievement2);

  // These are taken before the first wait. The items below can remove the attacker, move the
  // target or change its value, and Scabbard, Whetstone, Contract and the crate need to know how
  // things stood before.
  const int before = target->value;
  const bool isDoomed = target->isDead;  // by the mark of death: this very blow
  const bool isWeapon = IsWeapon(attacker);
  const Held<Card> weapon(attacker);  // a spent one is on its way out
  const int strength = attacker ? attacker->value : 0;
  const Ref<LaneController> lane = target->currentLane;
  // The excess is counted too: a blow of 8 on a card of 3 adds 8, while the value stops at 0.
  Game().damageDealt += damage;
  target->value = std::max(0, before - damage);
  target->cardUI->UpdateUI();
  if (damage > 0 && target->isMonsterCard()) {
    PlaySound(SoundName::MonsterHit);
    // A monster hit several times in one action is listed once.
    if (!monstersDamagedThisActionAmount.Contains(target)) monstersDamagedThisActionAmount.Add(target);
  }

  // Each of these steps is waited for and may change or remove the target, which is why the later
  // ones test it again instead of relying on an earlier answer.
  if (target->value >= 1 && CanUseItem(ItemName::Shoulderpads)) co_await Items().CoShoulderpads(target);
  if (isWeapon && HasItem(ItemName::Whetstone)) co_await Items().CoWhetstone(lane, weapon);
  // A weapon of 7 that met a 4 comes back with 3; equal values don't bring it back.
  // CoCardAttacksOtherCard uses the same comparison to decide whether to leave the weapon in play,
  // so change the two together.
  if (IsInPlay(attacker) && isWeapon && CanUseItem(ItemName::Scabbard) && before < strength)
    co_await Items().CoScabbard(attacker, strength - before);
  if (target && target->currentLane && target->isMonsterCard() && CanUseItem(ItemName::Hook))
    co_await Items().CoHook(target->currentLane);
  if (target && target->value > 0 && target->HasSticker(StickerName::rage))
    co_await Stickers().CoRage(target->FirstSticker(StickerName::rage), target);
  // The Contract wants an exact hit: 6 on a 6, not 7. A mark of death that raised the blow to the
  // target's value makes it exact as well.
  if (CanUseItem(ItemName::Contract) && before == damage) co_await Items().CoContract();

  // An item's own blow may have finished the card meanwhile.
  if (!target || (target->isDead && !isDoomed) || target->value != 0) co_return;
  if (target->isMonsterCard()) ++monstersDefeatedThisActionAmount;
  // This is set before the waits that follow, so that another blow begun while the card was alive
  // finds it dead at the test above and doesn't remove it again.
  target->isDead = true;
  if (isWeapon && CanUseItem(ItemName::Fang)) co_await Items().CoFang(damage);
  // The crate is given its earlier value, because its current one is 0 by now.
  if (target->cardClass == CardClass::obstacle)
    co_await target->CoOpenCrate(before);
  else if (target->isMonsterCard() && target->HasSticker(StickerName::ShuffleBackHalfValue))
    co_await Stickers().CoShuffleBackHalfValue(target);
  else
    co_await target->CoRemoveCard(true, false, false);
}

// ---------------------------------------------------------------- who strikes whom

Ref<Card> BoardController::GetBlockingCard() const {
  // On a tie the left hand blocks, since it is looked at first and the right one must be strictly
  // stronger. Null means that nothing blocks and the hero is struck himself.
  Ref<Card> strongest;
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand}) {
    const Ref<Card> held = GetPlayerCardSlot(hand)->currentCard;
    if (held && (held->isMonsterCard() || held->cardClass == CardClass::shield) &&
        (!strongest || held->value > strongest->value))
      strongest = held;
  }
  return strongest;
}

// What becomes of a monster that has struck the hero: most fall.
BoardController::Fate BoardController::FateAfterHit(Ref<Card> monster, bool isAutoAttack) const {
  const bool isGuarded = monster->isBoss() && BossIsGuarded(), isGhoul = IsGhoulImmune(monster);
  const bool survivesHero = monster->HasSticker(StickerName::CanNotBeDefeatedByHero) && !isAutoAttack;
  const bool isTrapped = !monster->isBoss() && CanUseItem(ItemName::Trap);
  const bool isBarkeeper = monster->HasSticker(StickerName::barkeeper);
  const bool isHalved = monster->HasSticker(StickerName::ShuffleBackHalfValue);
  // The Trap doesn't work on bosses, and CanNotBeDefeatedByHero doesn't count in an auto attack. A
  // monster without any of these reasons falls here; below they are only ranked.
  if (!isGuarded && !isGhoul && !survivesHero && !isTrapped && !isBarkeeper && !isHalved) return Fate::Falls;
  const Fate back = isAutoAttack ? Fate::GoesIntoDeck : Fate::MovesBack;
  // Only the first lane is asked how many slots are blocked, so the lanes are taken to shrink
  // together.
  const bool isOneRowLeft = lanes.First()->blockedSlotsOffset == LaneController::capacity - 1;
  // The order below is a ranking when several reasons meet: a barkeeper with a Trap ready is
  // trapped, not sent back. What reaches Stays at the end is a guarded boss other than the ogor
  // that isn't halved either.
  if (monster->cardData->cardBossType == BossType::ogor) return back;
  if (isTrapped) return Fate::IsTrapped;
  if (survivesHero) return Fate::MovesBack;
  if (isBarkeeper) return back;
  if (monster->HasSticker(StickerName::ghoul)) return isOneRowLeft ? Fate::MovesBack : back;
  return isHalved ? Fate::IsHalved : Fate::Stays;
}

BoardController::Fate BoardController::FateAfterBlock(Ref<Card> monster, bool isAutoAttack,
                                                      bool isStopped) const {
  const bool isGuarded = monster->isBoss() && BossIsGuarded();
  const bool isBarkeeper = monster->HasSticker(StickerName::barkeeper);
  const bool isHalved = monster->HasSticker(StickerName::ShuffleBackHalfValue);
  if (!isGuarded && !IsGhoulImmune(monster) && !isBarkeeper && !isHalved) return Fate::Falls;
  // A guarded boss flees only if the block took the whole blow; if some of it spilled over, he
  // stays. In an auto attack fleeing goes before halving, in the player's own move after it.
  const bool flees = isBarkeeper || monster->HasSticker(StickerName::ghoul) || (isGuarded && isStopped);
  if (flees && isAutoAttack) return Fate::GoesIntoDeck;
  if (isHalved) return Fate::IsHalved;
  return flees ? Fate::MovesBack : Fate::Stays;
}

Co BoardController::CoMeetFate(Ref<Card> monster, Fate fate) {
  // The monster may be gone already, for instance if an item struck back during its blow.
  // Fate::Stays has no branch because nothing is to be done.
  if (!IsInPlay(monster)) co_return;
  if (fate == Fate::Falls) co_await monster->CoRemoveCard(true, false, false);
  if (fate == Fate::MovesBack || fate == Fate::GoesIntoDeck)
    co_await CoMoveBackMonster(monster, fate == Fate::GoesIntoDeck);
  if (fate == Fate::IsTrapped) co_await Items().CoTrap(monster);
  if (fate == Fate::IsHalved) co_await Stickers().CoShuffleBackHalfValue(monster);
}

Co BoardController::CoCardAttacksOtherCard(Ref<Card> attacker, Ref<Card> target) {
  // This has to be asked before the blow, which lowers the target's value.
  const bool comesBack =
      IsWeapon(attacker) && CanUseItem(ItemName::Scabbard) && attacker->value > target->value;
  Routine removal;
  // The weapon leaves while its blow is landing. Both have to end before the action is counted.
  if (!comesBack) removal = Start(this, attacker->CoRemoveCard(false, false, false));
  co_await CoCardTakesDamage(attacker, target, -1, false, {}, true);
  co_await removal;  // a held slime takes its time to split, and keeps the hand
  co_await CoPerfomCardAction();
}

Co BoardController::CoMonsterAttacksHero(Ref<Card> hero, Ref<Card> monster, bool isAutoAttack) {
  StopTweens(monster->object);
  monster->object->SetLocalScale(1);
  ShakeCard(monster);
  PlaySound(SoundName::MonsterAttack);
  ShowPowder(monster, isAutoAttack);
  const int damage = AttackOf(monster, isAutoAttack);
  if (CanUseItem(ItemName::Cloak)) {
    // Asked as a check, so no item is spent on a blow that the Cloak may take. It steps in when
    // the blow equals or exceeds the hero's health, and then the usual damage and fate below are
    // skipped.
    const int afterItems = GetDamageAfterModificationsAgainstHeroCard(damage, true, true);
    if (afterItems >= hero->health) co_return co_await Items().CoCloak(monster, afterItems);
  }
  // A ghoul shows why this comes first: with 5 required and the hero at 6, a blow of 3 would leave
  // him at 3 and end its immunity. A monster of value 0 falls without further questions.
  const Fate fate = monster->value == 0 ? Fate::Falls : FateAfterHit(monster, isAutoAttack);
  if (damage > 0) co_await CoCardTakesDamage(monster, hero, damage, isAutoAttack, ClawAt, true);
  // Once the hero is dead, no monster is sent back to a lane or the deck.
  co_await CoMeetFate(monster, Game().heroIsDead ? Fate::Falls : fate);
}

Co BoardController::CoMonsterAttacksShield(Ref<Card> shield, Ref<Card> monster, bool isAutoAttack) {
  // Piercing goes round real shields only. A held monster still blocks, and a pierced shield loses
  // nothing.
  if (monster->HasSticker(StickerName::ShieldPierce) && shield->cardClass == CardClass::shield) {
    co_await CoMonsterAttacksHero(heroCard, monster, isAutoAttack);
    co_return;
  }
  ShowPowder(monster, isAutoAttack);
  const int damage = AttackOf(monster, isAutoAttack);
  // A blow of 9 against a block of 4 spills 5 and counts 4 as blocked. The spill goes through the
  // hero's own modifiers, so his items work on the 5, not on the 9.
  const int spill = std::max(0, damage - shield->value);
  Game().damageBlocked += damage - spill;
  ShakeCard(monster);
  const Fate fate = FateAfterBlock(monster, isAutoAttack, spill == 0);
  if (spill > 0) {
    PlaySound(SoundName::MonsterAttack);
    co_await CoCardTakesDamage(monster, heroCard, spill, isAutoAttack, ClawAt, true);
  }

  PlaySound(HasOwnShieldArt() ? HeroSound("Block") : SoundName::ShieldHit);
  ShowFloater(shield, IconType::damage, damage - spill);
  Game().ShakeScreen(7, 0.2f);
  // Asked before the value drops. A shield of 5 against a blow of 5 is a full block, though it is
  // spent by it.
  const bool isFullBlock = shield->value >= damage;
  shield->value = std::max(0, shield->value - damage);
  shield->cardUI->UpdateUI();
  Bounce(shield);
  ShowFx("BLOCK_FX", shield);
  Device::Vibrate(Device::Haptic::Medium);
  PlaySound(SoundName::MonsterHit);

  co_await CoMeetFate(monster, fate);
  if (isFullBlock && CanUseItem(ItemName::Pocketmirror)) co_await Items().CoPocketMirror(damage);
  // A held monster that carries the mark of death falls after blocking even if it has value left.
  if (shield->value == 0 || (shield->isMonsterCard() && shield->hasMarkOfDeath))
    co_await shield->CoRemoveCard(true, false, false);
}

Co BoardController::CoMonsterAutoAttack(Ref<Card> monster) {
  const Ref<Card> defender = GetBlockingCard();
  // The monster goes to whoever will take the blow. No card action is counted on this road, unlike
  // the player's own attacks.
  co_await CoMoveCardToTargetPosition(monster, PlaceOf(defender ? defender : heroCard));
  if (defender)
    co_await CoMonsterAttacksShield(defender, monster, true);
  else
    co_await CoMonsterAttacksHero(heroCard, monster, true);
  co_await NextFrame();
}

// Gives every empty lane or, without one, a single shortest lane; on a tie it is the first. With
// 3, 2, 2 and 4 cards it is the second lane.
List<Ref<LaneController>> BoardController::LanesToMoveBackTo() const {
  const List<Ref<LaneController>> empty =
      lanes.Where([](const Ref<LaneController>& lane) { return lane->currentLaneCards.IsEmpty(); });
  if (!empty.IsEmpty()) return empty;
  Ref<LaneController> shortest;
  for (const Ref<LaneController>& lane : lanes)
    if (!shortest || lane->currentLaneCards.Count() < shortest->currentLaneCards.Count()) shortest = lane;
  return {shortest};
}

Co BoardController::CoMoveBackMonster(Ref<Card> monster, bool shouldReshuffle) {
  // The lane is picked while the monster is still in its own, so a lane that holds only this
  // monster doesn't count as empty.
  Ref<LaneController> destination = ListExtensions::GetRandom(LanesToMoveBackTo());
  const Ref<LaneController> ownLane = monster->currentLane;
  if (ownLane) ownLane->RemoveCardFromLane(monster);
  if (const Ref<PlayerCardSlot> slot = monster->currentPlayerCardSlot) slot->currentCard = nullptr;
  if (!destination->HasSpaceForCard()) {  // back where it came from
    if (ownLane)
      destination = ownLane;
    else
      shouldReshuffle = true;
  }
  if (shouldReshuffle) {
    // The deck takes the card's data; the card on the table only plays its way back.
    InsertIntoDeck(monster->GetCardData());
    co_await monster->CoReturnToDeckAnimation(1, true);
    co_return;
  }
  co_await destination->CoAddCardToLane(monster, false);
  if (IsInPlay(monster)) monster->cardUI->ToggleDrag(false);
}

Co BoardController::CoConsumeCard(Ref<Card> card, bool shouldPerformAction) {
  if (CanUseItem(ItemName::Broom) && card->currentPlayerCardSlot) co_await Items().CoBroom(card, [](bool) {});
  if (IsInPlay(card)) {  // the Broom sweeps it away
    card->isConsumed = true;
    card->cardUI->ToggleConsumed(true);
    // Only a monster is removed here. Other cards stay where they are, marked as consumed.
    if (card->isMonsterCard()) co_await card->CoRemoveCard(true, false, false);
  }
  // The action is started but not waited for, and it counts even if the Broom took the card.
  if (shouldPerformAction) Start(this, CoPerfomCardAction());
}

// `overheal` is what the hero has no room for.
int BoardController::HealthAfterHealing(int amount, bool canOverheal, int& overheal) const {
  overheal = 0;
  const int before = heroCard->health, most = heroCard->cardData->maxHealth, healed = before + amount;
  if (AnyActiveSticker(StickerName::HealBlock)) return before;
  // With both maximums at 10, healing 5 at 8 health gives 13 if he may overheal and 10 if not,
  // with 3 over either way. At 12 all 5 are over, and without overhealing he stays at 12.
  overheal = before < most ? std::max(0, healed - most) : amount;
  if (canOverheal) return healed;
  return before <= heroCard->maxHealth ? std::min(healed, most) : before;
}

int BoardController::HealHeroWithOverhealReturn(int amount, bool canOverheal) {
  // A blocked healing leaves before any sound or shake, and before the items that feed on
  // overhealing.
  if (AnyActiveSticker(StickerName::HealBlock)) return 0;
  Game().ShakeScreen(3, 0.2f);
  PlaySound(SoundName::PlayerHealed);
  int overheal = 0;
  const int before = heroCard->health;
  heroCard->health = HealthAfterHealing(amount, canOverheal, overheal);
  Game().healthHealed += std::max(0, heroCard->health - before);  // what was restored
  heroCard->cardUI->UpdateUI();
  if (overheal > 0) {
    // This isn't a coroutine, so both items are started and run on after it returns.
    if (HasItem(ItemName::Elixir)) Items().StartStrike(Items().CoElixir(overheal));
    if (CanUseItem(ItemName::Mushroom))
      Start(GameController::Instance->inventoryController, Items().CoMushroom(overheal));
  }
  if (heroCard->health >= 20) Achieve(Achievement::achievement16);
  return overheal;
}
