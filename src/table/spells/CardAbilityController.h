#pragma once
#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "table/board/CardActionStatus.h"
#include "table/board/PlayerCardSlot.h"
#include "table/spells/SpellTargetInfo.h"

class Card;
class LaneController;

// The spells: where each can be cast, the two casts (onto a lane, onto a slot's card), one effect routine for
// each spell, and the views of the board that many rules read. Its source files: SpellQueries, SpellTargets,
// SpellCasting, and the effects by the spells' names (SpellEffects*). What all spells differ in stands in the
// book of spells (SpellBook.h).
class CardAbilityController : public Component {
 public:
  ENUM(SpellTargetType, Hero, EquippedCard, Lane, LaneOrEquippedCard)

  struct SacrificeDamageTarget {
    Ref<Card> targetCard;
    int damage = 0;
  };

  Routine cast;  // the last one; while it runs the deck isn't over

  // Numbers that stand on no card, and that the death warning must know, too.
  static constexpr int meditateAmount = 3, fleeBonus = 2, shapeshiftHealth = 13, variantAmount = 3;
  static constexpr int leastNewValue = 2, mostNewValue = 10;  // of an item that a spell makes

  // ---- SpellQueries.cpp: the board as spells see it. Lanes in board order, each from its back to its top
  List<Ref<LaneController>> GetAdjacentLanes(Ref<LaneController> targetLane) const;  // the next one first
  List<Ref<Card>> GetAllPlayerSlotCards() const;  // left hand, right hand, backpack; never the hero
  List<Ref<Card>> GetAttackableCardsInAdjacentLanes(const List<Ref<LaneController>>& adjacentLanes) const;
  List<Ref<Card>> GetRevealedMonsterCardsInAdjacentLanes(
      const List<Ref<LaneController>>& adjacentLanes) const;  // spare
  List<Ref<Card>> GetAllTopCards() const;
  List<Ref<Card>> GetAllCardsOfType(CardData::CardClass type, bool shouldBeRevealed) const;
  List<Ref<Card>> GetAllLaneCards() const;
  List<Ref<Card>> GetAllRevealedLaneCards() const;
  List<Ref<Card>> GetAllRevealedLaneAndSlotCards() const;
  bool CardIsNotABoss(Ref<Card> card) const;
  bool CardIsSpellWithValue(Ref<Card> card) const;       // spare
  int GetCardValue(Ref<Card> card) const;                // spare
  bool IsItemCard(Ref<Card> card) const;                 // spare
  bool IsItemCard(CardData::CardClass cardClass) const;  // spare
  bool CardHasValue(Ref<Card> targetCard) const;         // spare
  int GetSiphoneHealthAmount(Ref<Card> spellCard) const;
  int GetActionBonus() const;  // of Buff, Strength, Focus and Poise
  void DoubleActionPoints();
  void SpendActionPoints();
  List<Ref<Card>> GetShackleTargets(Ref<Card> spellCard) const;
  Ref<Card> GetPotion() const;
  List<HeroData::HeroName> GetPossibleHeroNames() const;
  Ref<Card> GetMeditateTargetCard() const;
  List<int> ShuffleWithConstraints(const List<int>& values) const;
  void HealHeroForAmount(int healAmount);
  static float GetSpeed(int i);

  // ---- SpellTargets.cpp: where a spell can be cast
  SpellTargetType GetSpellTargetType(Ref<Card> spellCard) const;
  bool CheckIfSpellCanBeUsedOnSlot(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot,
                                   CardActionStatus& cardActionStatus) const;
  bool CheckIfSpellCanBeUsedOnLane(Ref<Card> spellCard, Ref<LaneController> targetLane,
                                   CardActionStatus& cardActionStatus) const;
  bool CheckIfSpellCanActivateVariant(Ref<Card> spellCard) const;
  bool CanSpellBeUsedOnHero(Ref<Card> spellCard) const;
  SpellTargetInfo GetTargetCardsForSpell(Ref<Card> spellCard) const;

  // ---- SpellCasting.cpp: the road of one cast
  Co CoMoveSpellFromCardSlotToLane(ReturnCardActionStatus callback, Ref<Card> spellCard,
                                   Ref<LaneController> targetLane, bool isDeathWarningCheck);
  Co CoMoveSpellFromCardSlotToCardSlot(ReturnCardActionStatus callback, Ref<Card> spellCard,
                                       Ref<PlayerCardSlot> targetSlot, bool isDeathWarningCheck);
  static bool LeavesBeforeEffect(CardAbility::CardName spell);  // the spell card
  Co CoActivateSpell(Ref<Card> spellCard);
  Co CoCheckSpellCardVariant(Ref<Card> spellCard);
  Co CoRemoveSpellCard(Ref<Card> spellCard);
  Co CoCheckForActivations(Ref<Card> excludeCard);
  Co CoRemoveCard(Ref<Card> targetCard, bool forceDissolve, bool forceRemove);

  // ---- the effects
  Co CoSharpen(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot);
  Co CoBash(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot);
  Co CoBloodgold(Ref<LaneController> targetLane);
  Co CoAim(Ref<Card> spellCard);
  Co CoAmbush(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoHorn(Ref<Card> spellCard);
  Co CoPickpocket(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoMeditate(Ref<Card> spellCard);
  Co CoImpale(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoVision(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot);
  Co CoReplenish(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot);
  Co CoDeny(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoCleave(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoSiphon(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot);
  Co CoPush(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoMorph(Ref<Card> targetCard);
  Co CoFlee(Ref<Card> spellCard);
  Co CoSwap(Ref<LaneController> targetLane);
  Co CoLeech(Ref<LaneController> targetLane);
  Co CoAlchemy(Ref<Card> targetCard);
  Co CoBetrayal(Ref<LaneController> spellCardTargetLane);
  Co CoLash(Ref<Card> spellCard);
  Co CoDeadlyshot(Ref<Card> spellCard);
  Co CoRevenge(Ref<LaneController> targetLane);
  Co CoStudy(Ref<LaneController> targetLane);
  Co CoMirror(Ref<LaneController> spellTargetLane);
  Co CoHeist(Ref<Card> spellCard);
  Co CoSplit(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoSupport(Ref<Card> spellCard);
  Co CoPeek(Ref<Card> spellCard);
  Co CoChaos(Ref<Card> spellCard);
  Co CoLeak(Ref<Card> spellCard);
  Co CoStab(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoBuff(Ref<Card> spellCard, Ref<Card> targetCard);
  Co CoCrush(Ref<LaneController> targetLane);
  Co CoVigor(Ref<Card> spellCard);
  Co CoStrength(Ref<Card> spellCard);
  Co CoSwipe(Ref<Card> spellCard);
  Co CoBlades(Ref<Card> spellCard);
  Co CoSupply(Ref<Card> spellCard);
  Co CoPurge();
  Co CoWeaken(Ref<Card> spellCard, Ref<LaneController> SpellTargetLane);
  Co CoSteal(Ref<Card> spellCard);
  Co CoEqualize(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoProfit(Ref<Card> spellCard, Ref<LaneController> spellTargetLane);
  Co CoRefresh(Ref<Card> spellCard);
  Co CoMap(Ref<Card> spellCard);
  Co CoSacrifice(Ref<Card> spellCard);
  Co CoGreed(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoDiscover(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoSplinter(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoSpark(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoFuse(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoOverflow(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoBloodpact(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoCharm(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoDoom();
  Co CoFavor();
  Co CoShapeshift();
  Co CoGaze(Ref<Card> spellCard);
  Co CoDevour(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoPoison(Ref<Card> spellCard);
  Co CoBarrage(Ref<Card> spellCard);
  Co CoDeath(Ref<Card> spellCard, Ref<LaneController> targetLane);
  Co CoPray(Ref<Card> spellCard);
  Co CoFocus(Ref<Card> spellCard);
  Co CoFrenzy(Ref<Card> spellCard);
  Co CoShackle(Ref<Card> spellCard);
  Co CoPoise(Ref<Card> spellCard);

  FIELDS(CardAbilityController)
};
