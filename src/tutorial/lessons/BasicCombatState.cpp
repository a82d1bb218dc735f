#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/tavern/ClothRollUIController.h"
#include "tutorial/Lessons.h"

// The player fights alone, on lanes of one card each. Neither he nor the monsters can end it badly.

void BasicCombatState::SetupState() {
  HideSellBox();
  HideVevozoAndItems();
  Game().clothRollUIController->SetRollAnimToOffset(3);
  CloseLanes();
}

Co BasicCombatState::CoStep() {
  if (step > 1) co_return PlayGame(3);
  co_await CoSpawnHeroCard(10);
  CloseLanes();
  co_await CoSetDeck(
      "sword 3, monster 4, monster 4, shield 4, sword 3, monster 4, potion 4, coin 4,"
      "monster 4, sword 3, monster 4, potion 4, shield 4, potion 4, monster 2, monster 1",
      true);
  co_await CoDeal();
  Say(Place::middleTop);
}

// A turn ends when three lanes are empty, however many card actions are left.
Co BasicCombatState::CoUpdateBoard() {
  BoardController& board = Board();
  const auto isMonster = [](const Ref<Card>& card) { return card->isMonsterCard(); };
  if (board.deck.IsEmpty() && !Spells().GetAllRevealedLaneCards().Any(isMonster)) co_return GoOn();
  const List<Ref<LaneController>> filled =
      board.lanes.Where([](const Ref<LaneController>& lane) { return !lane->currentLaneCards.IsEmpty(); });
  if (filled.Count() == 1) co_return StartNextTurn();
  co_await board.CoCheckForHiddenCard();
  const bool areSlotsFull = Spells().GetAllPlayerSlotCards().Count() == 3;
  const bool beginsWithMonster = filled.Any([&](const Ref<LaneController>& lane) {
    return !lane->currentLaneCards.IsEmpty() && isMonster(lane->currentLaneCards.First());
  });
  if (!areSlotsFull || filled.Count() != 2 || beginsWithMonster) co_return AllowNextMove();
  // Nothing can be taken any more: the lesson clears a way.
  co_await filled.First()->currentLaneCards.First()->CoRemoveCard(true, false, false);
  StartNextTurn();
}

std::optional<Co> BasicCombatState::OwnEnding(bool) { return CoGoOn(0); }
