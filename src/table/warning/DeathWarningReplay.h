#pragma once
#include "gamedata/Names.h"
#include "table/board/BoardController.h"
#include "table/board/CardActionStatus.h"
#include "table/warning/AllDice.h"

// One planned move, played through on the table before it is made, without a wait and without a trace on the
// screen: the move itself, what follows it, and the next turn's attacks if it ends the turn. What is decided
// by a rule is asked of the rule; here stands only what happens after what. `BoardMemory` puts the table
// back. The moves stand in DeathWarningMoves.cpp, the spells in DeathWarningSpells.cpp; both are written in
// the phrases below.
//
// What nobody can know doesn't happen: a card that turns up does nothing, but it may be struck.
class DeathWarningReplay {
 public:
  DeathWarningReplay(CardActionStatus move, AllDice& dice);
  bool KillsHero();

  const CardActionStatus move;
  AllDice& dice;
  bool isUncertain = false;  // a spell does something that isn't played through

  // ---- the hero
  bool IsHeroDead() const;
  void HurtHero(int damage, const Ref<Card>& attacker = {});
  void HealHero(int amount, bool canOverheal = false);
  void WakeItems() const;

  // ---- blows and what comes of them
  void Strike(const Ref<Card>& card, int damage, const Ref<Card>& weapon = {});
  void StrikeAll(const List<Ref<Card>>& cards, int damage);
  void Leave(const Ref<Card>& card);  // for good, with all that happens when a card goes
  void ReturnToDeck(const Ref<Card>& card);

  // ---- numbers and places
  void ChangeValue(const Ref<Card>& card, int value) const;
  void RaiseValue(const Ref<Card>& card, int amount) const;
  void Become(const Ref<Card>& card, CardClass cardClass, int value) const;
  void Curse(const Ref<Card>& card);
  void PushToBack(const Ref<Card>& card);  // and the Bola
  void AddToLane(const Ref<Card>& card, const Ref<LaneController>& lane);
  bool SlipIntoAnyLane(const Ref<Card>& card);  // false when every lane is full
  void SlipUnder(const Ref<Card>& card, const Ref<LaneController>& lane);
  void TakeInto(const Ref<PlayerCardSlot>& slot, const Ref<Card>& monster);
  void GainGold(int amount);  // the barkeeper suffers
  void Equip(Ref<Card> card, Ref<PlayerCardSlot> slot, bool isMove);
  void Consume(const Ref<Card>& card);
  void UseAllAgain();  // what lies in the slots, after numbers have changed
  void TurnUp();
  void MeetMonster();  // one has turned up
  void LightUp(const Ref<LaneController>& lane, ItemName item);
  void Deal();
  void DealAgain(const List<Ref<Card>>& cards);  // the deck holds no others
  Ref<Card> Copy(const Ref<Card>& card);         // lies nowhere yet

 private:
  // ---- DeathWarningMoves.cpp
  void MoveToLane(const Ref<Card>& card, const Ref<LaneController>& lane);
  void ThrowCoin(const Ref<Card>& coin, const Ref<Card>& monster);
  void MoveToSlot(const Ref<Card>& card, const Ref<PlayerCardSlot>& slot);
  void AttackWith(const Ref<Card>& weapon, const Ref<Card>& target);
  void Sell(const Ref<Card>& card);
  void CastSpell();  // DeathWarningSpells.cpp
  void SpendCardAction();
  void UpdateBoard();
  void OnDraw();
  void Push(const Ref<LaneController>& lane, bool isCardComing);
  void StrikeAtEndOfDeck();

  // ---- DeathWarningReplay.cpp
  void AttackHero(const Ref<Card>& monster, bool isAutoAttack);
  void AttackShield(const Ref<Card>& shield, const Ref<Card>& monster, bool isAutoAttack);
  void AutoAttack(const Ref<Card>& monster);
  void MeetFate(const Ref<Card>& monster, BoardController::Fate fate);
  void HideInCloak(const Ref<Card>& monster, int damage);
  void Trap(const Ref<Card>& monster);
  void Rage(const Ref<Card>& card);
  void Rest(ItemName item) const;
  void MarkForDeath(const Ref<Card>& card) const;
  void WhenMoved(const Ref<Card>& card, const List<StickerName>& stickers);
  void MeetItemsInLane(const Ref<Card>& card, const Ref<LaneController>& lane);
  void TurnUp(const List<Ref<Card>>& hidden, bool isMonsterRare);
  void StrikeByBelt();
  bool Wound(const Ref<Card>& card, int& damage);
  void Answer(const Ref<Card>& card, int damage, const Ref<Card>& weapon = {});
  void LayHookedOnTop();
  static void TakeAway(const Ref<Card>& card);

  bool hasNewCards = false;  // from the deck: the board isn't cleared
  bool areBlowsTogether = false;
  Ref<Card> hooked;  // and lifted out of its lane
  List<Held<Component>> copies;
};
