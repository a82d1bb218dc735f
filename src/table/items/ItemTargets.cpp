#include <algorithm>

#include "gamedata/ListExtensions.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"

// Whom an item strikes, for those that the death warning must foresee: the same list and the same turn always
// give the same card.

namespace {

Ref<Card> PickByTurn(const List<Ref<Card>>& candidates) {
  if (candidates.IsEmpty()) return {};
  SeededRandom byTurn(Game().turn);
  return ListExtensions::GetRandomWithSeed(candidates, byTurn);
}

List<Ref<Card>> RevealedAttackable() { return Spells().GetAllRevealedLaneCards().Where(IsAttackable); }

// The held card is about to leave its lane, or has just left it.
List<Ref<Card>> OthersThanHeld() {
  const Ref<Card> held = Game().currentlyDraggedCard;
  return RevealedAttackable().Where([&](const Ref<Card>& card) { return card != held; });
}

bool IsOnTop(const Ref<Card>& card) { return card->currentLane && card->currentLane->TopCard() == card; }

}  // namespace

Ref<Card> InventoryController::GetCloakTargetCard(Ref<Card> monsterCard) const {
  return PickByTurn(RevealedAttackable().Where([&](const Ref<Card>& card) { return card != monsterCard; }));
}

Ref<Card> InventoryController::GetCollarTargetCard(Ref<Card> attackingCard) const {
  return PickByTurn(RevealedAttackable().Where(
      [&](const Ref<Card>& card) { return IsOnTop(card) && card != attackingCard; }));
}

// The Elixir's target.
Ref<Card> InventoryController::GetRevealedAttackableCard() const {
  return PickByTurn(
      RevealedAttackable().Where([](const Ref<Card>& card) { return card->GetCardValue() > 0; }));
}

Ref<Card> InventoryController::GetCursedCoinTarget() const {
  return PickByTurn(RevealedAttackable().Where([](const Ref<Card>& card) { return card->isMonsterCard(); }));
}

Ref<Card> InventoryController::GetFlaskTargetCard() const { return PickByTurn(OthersThanHeld()); }
Ref<Card> InventoryController::GetPocketMirrorTarget() const { return PickByTurn(OthersThanHeld()); }
Ref<Card> InventoryController::GetStringOfEarsTarget() const { return PickByTurn(RevealedAttackable()); }

// The blow goes on into the lanes beside, at half its strength.
List<WhetstoneTargetData> InventoryController::GetWhetstoneTargetData(int swordValue,
                                                                      Ref<LaneController> targetLane) const {
  return GetAttackableTopCardsInAdjacentLanes(targetLane).Select([&](const Ref<Card>& card) {
    return WhetstoneTargetData{card, std::max(1, (swordValue + 1) / 2)};
  });
}

// Half of a blow that a shield has stopped, and at least 1, goes on to somebody else.
int InventoryController::GetPocketMirrorDamage(int blocked) { return std::max(1, HalfOf(blocked)); }

// Hidden items of the other lanes.
List<Ref<Card>> InventoryController::GetHookTargets(Ref<LaneController> targetCardLane) const {
  return GetAllDungeonCards().Where([&](const Ref<Card>& card) {
    return card->currentLane != targetCardLane && card->isHidden && card->IsItemCard();
  });
}
