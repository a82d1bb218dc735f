/*
 * Registers samples that bring up the explanations a player gets on meeting something for the
 * first time. Each `Sample` joins a name, a place to begin and a function that does the rest.
 * Those in a run share one start, set a card on a lane or in the hand and then let the board look
 * for hints; those in the menus call the `TutorialManager` directly.
 */
#include "debug/Sample.h"
#include "platform/scenes/Pool.h"
#include "playerdata/GameDataManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "tutorial/TutorialManager.h"

// What a run or a menu explains when it comes up for the first time.

namespace {

Ref<Card> Make(Held<CardData> data) {
  const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
  card->Setup(std::move(data), false);
  card->cardUI->ToggleCardSide(false);
  return card;
}
Ref<Card> PutOnLane(Held<CardData> data) {
  const Ref<LaneController> lane = Board().lanes[2];
  const Ref<Card> card = Make(std::move(data));
  // The lane is emptied first, so the new card stands alone in it at index 0.
  lane->ClearCards();
  lane->InsertCardToLane(card, 0, true);
  return card;
}

// Stands above the samples because statics of one file are initialised in the order they are
// written, and their constructors read it. The fixed seed gives the same cards at each start.
const RunStart run{.mode = GameMode::Mode::standard, .seed = 3};

const Sample chest("Hint.chest", run, [] {
  PutOnLane(New<CardData>(CardClass::chest, 0, CardType::chest2));
  Board().CheckForHints();
});
const Sample crate("Hint.crate", run, [] {
  PutOnLane(New<CardData>(CardClass::obstacle, 4));
  Board().CheckForHints();
});
const Sample cursedGold("Hint.cursedGold", run, [] {
  const Held<CardData> gold = New<CardData>(CardClass::coin, 5, CardType::CursedGold);
  // The sticker is added before the card is made, so `Setup` already finds it in the data.
  gold->AddSticker(GameDataManager::Instance->GetStickerOfType(StickerName::DamageOnEquip));
  // The card was put on the lane by hand, so the event is raised by hand as well, with that very
  // card and before the board is asked for hints.
  TutorialManager::OnCursedGoldSpawned.Raise(PutOnLane(gold));
  Board().CheckForHints();
});
const Sample monsterInHand("Hint.monsterInHand", run, [] {
  const Ref<Card> monster = Make(New<CardData>(CardClass::monster, 6));
  Board().GetPlayerCardSlot(SlotType::rightHand)->RestoreCardToSlot(monster);
  TutorialManager::OnMonsterInHand.Raise(monster);
  Board().CheckForHints();
});
const Sample staleBoard("Hint.staleBoard", run, [] { TutorialManager::Instance->ShowStaleStateTutorial(); });

// In menus.
const Sample customCards("Hint.customCards", "MainScene",
                         [] { TutorialManager::Instance->DisplayCustomCardTutorial(); });
const Sample goldMissing("Hint.goldMissing", "MainScene",
                         [] { TutorialManager::Instance->DisplayGoldMissingTutorial(60); });
const Sample vevozoCap("Hint.vevozoCap", "MainScene",
                       [] { TutorialManager::Instance->DisplayVevozoCapTutorial(); });
const Sample returnReward("Hint.returnReward", "MainScene",
                          [] { TutorialManager::Instance->DisplayReturnRewardTutorial(); });
const Sample interstitials("Hint.interstitials", "MainScene",
                           [] { TutorialManager::Instance->DisplayInterstitialsTutorial(); });
const Sample chestOdds("Hint.chestOdds", "MainScene", [] { TutorialManager::Instance->DisplayChestOdds(); });

}  // namespace
