#pragma once
#include "board/CardActionStatus.h"
#include "board/Names.h"
#include "warning/DeathWarningRecords.h"

class DeathWarningController;

// One planned move, played through on copies: the hero's health, the attacks of the next turn, the cards that
// block. `DeathWarningController` makes one for each check and asks it once. The moves stand in
// DeathWarningReplay.cpp, the spells in DeathWarningSpells.cpp; both are written in the phrases below.
class DeathWarningReplay {
 public:
  DeathWarningReplay(DeathWarningController& controller, CardActionStatus move, List<MonsterInfo> attackers,
                     Ref<Card> draggedCard);
  bool MustWarn();

  DeathWarningController& controller;
  const CardActionStatus move;
  const Ref<Card> draggedCard;
  int playerHealth = 0, maxHealth = 0;
  List<MonsterInfo> autoAttackingMonsters;
  List<ShieldInfo> shieldInfo;
  List<ItemName> alreadyUsedItems;  // the next turn can't use them again
  bool itemRefreshUsed = false;
  bool stickerKilledHero = false;  // then nothing heals him any more
  bool negativeVariantCast = false;
  bool spellSparesHero = false;  // his death gives no warning
  bool spellForcesWarning = false;

  // ---- the hero
  bool IsHealingBlocked() const;
  void Lose(int damage);
  void Heal(int amount, bool canStrikeBack = true);  // what is too much strikes a card, with the Elixir
  void StrikeWithExcess(int excess, bool canStrikeBack);

  // ---- the cards. A struck rage monster that survives strikes back.
  void SufferRage(int damage, const Ref<Card>& struck);
  bool Lower(const Ref<Card>& card, int amount) const {
    return LowerAttack(autoAttackingMonsters, card, amount);
  }
  void Strike(const Ref<Card>& card, int damage);
  bool WillAttack(const Ref<Card>& card) const;
  void SetAttack(const Ref<Card>& card, int value) const;
  void CallOff(const Ref<Card>& card);  // it won't attack

 private:
  struct Blow;  // what hits the hero: his items answer differently
  static const Blow ofMonster, throughShield, ofSticker;
  void Spend(ItemName item) { alreadyUsedItems.Add(item); }
  int Soften(int damage, const Blow& blow);
  void Suffer(int damage);

  void MoveWithSticker();
  void CastSpell();  // DeathWarningSpells.cpp
  void AttackHero();
  void AttackShield();
  void DrinkPotion();
  void CollectCoin();
  void AttackCard();
  void WeakenAttacker(const MonsterInfo& monster);
  void SellCard();
  void EquipWithSticker();
  void PlayNextTurn();
};

// What a monster's attack costs the hero: twice its value from ascension 7 on, while he is overhealed.
int AttackOnHero(int value);
int ModifiedDamage(int damage, const Ref<Card>& target);
