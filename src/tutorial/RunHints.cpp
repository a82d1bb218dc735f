/*
 * Explains things in a run while play rests. A script that is about a card looks for it first; if
 * it is gone, `GivePlayBack` ends the hint without marking it, so it can still come another time.
 * Otherwise an arrow points at the card, the text follows, and step 4 calls `End`, which marks the
 * hint as shown and then gives play back. The stale game has no card and sets no mark.
 */
#include "tutorial/RunHints.h"

#include "table/board/Card.h"
#include "table/cards/TooltipController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"

namespace {

Ref<Card> OnTop(CardClass cardClass) {
  return Spells().GetAllTopCards().Find([&](const Ref<Card>& card) { return card->cardClass == cardClass; });
}
Ref<Card> CursedGold() {
  // Unlike `OnTop`, this looks at all revealed cards in the lanes. The type is needed too, since
  // the class alone would also match an ordinary coin.
  return Spells().GetAllRevealedLaneCards().Find([](const Ref<Card>& card) {
    return card->cardClass == CardClass::coin && card->cardType == CardType::CursedGold;
  });
}
Ref<Card> CaughtMonster() {
  return Spells().GetAllPlayerSlotCards().Find([](const Ref<Card>& card) { return card->isMonsterCard(); });
}

}  // namespace

void RunHint::PointAt(const Ref<Card>& card) { TutorialState::PointAt(card->object, 0.8f); }

void RunHint::GivePlayBack() {
  // `Hint::` is needed here, because `RunHint::End` hides the one of the base. Play stays off if
  // the run has gone or its game has ended.
  Hint::End();
  if (GameController::Instance && !Game().gameHasEnded) Game().canPlay = true;
}

void RunHint::End(bool TutorialData::*shown) {
  NeverAgain(shown);
  GivePlayBack();
}

// ---------------------------------------------------------------- the hints

Co ChestState::CoStep() {
  const Ref<Card> chest = OnTop(CardClass::chest);
  switch (step) {
    case 1:
      if (!chest) co_return GivePlayBack();
      PointAt(chest);
      co_return co_await CoSay(Place::middleTop, 1.5f);
    case 2:
    case 3:
      co_return SayMore();
    case 4:
      End(&TutorialData::hasShownChestTutorial);
  }
}

Co CrateState::CoStep() {
  const Ref<Card> crate = OnTop(CardClass::obstacle);
  switch (step) {
    case 1:
      if (!crate) co_return GivePlayBack();
      PointAt(crate);
      co_return co_await CoSay(Place::middleTop, 1.5f);
    case 2:
    case 3:
      co_return SayMore();
    case 4:
      End(&TutorialData::hasShownCrateTutorial);
  }
}

void CursedGoldState::SetupState() {
  TooltipController::OnClosed.Join(this, [this](bool) {
    // A sheet closed during step 1 or 2 must not skip any text, so it counts in step 3 alone.
    if (IsOpen() && step == 3) GoOn();
  });
}

Co CursedGoldState::CoStep() {
  const Ref<Card> gold = CursedGold();
  switch (step) {
    case 1:
      if (!gold) co_return GivePlayBack();
      PointAt(gold);
      co_return Say(Place::middleTop);
    case 2:
      co_return SayMoreAtOnce();
    case 3:
      co_return AskMore();  // until a sheet was opened and closed
    case 4:
      End(&TutorialData::hasShownCursedGoldTutorial);
  }
}

Co MonsterInHandState::CoStep() {
  const Ref<Card> monster = CaughtMonster();
  switch (step) {
    case 1:
      if (!monster) co_return GivePlayBack();
      PointAt(monster);
      co_return Say(Place::middleTop);
    case 2:
    case 3:
      co_return SayMoreAtOnce();
    case 4:
      End(&TutorialData::hasShownMonsterInHandTutorial);
  }
}

Co StaleGameState::CoStep() {
  switch (step) {
    case 1:
      co_return co_await CoSay(Place::middle, 1);
    case 2:
      GivePlayBack();
  }
}
