#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "platform/base/Chance.h"
#include "platform/scenes/Template.h"
#include "playerdata/BallancingData.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "playerdata/Teaching.h"
#include "services/AdsMediationManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/LessonRules.h"
#include "table/items/InventoryController.h"
#include "table/run/DeckOfDay.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CardDraftMenuController.h"
#include "table/screens/ItemDraftMenuController.h"
#include "table/screens/RoundResultMenuController.h"
#include "table/screens/SaveCurrencyMenuController.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/tavern/DadorBeerAnimationController.h"
#include "table/tavern/DadorCollectAnimationController.h"
#include "table/tavern/DealerAnimationController.h"

namespace {

using enum GameMode::Mode;

// The deck is cleared, but it didn't bring what the delve or the gauntlet asks for.
bool IsTooPoor() {
  if (IsDelve(CurrentMode())) return Game().gold < Game().delveGoldRequirement;
  const Held<ChallengeData> challenge =
      IsChallenge(CurrentVariant()) ? ChallengesManager::Current() : Held<ChallengeData>();
  return challenge && challenge->IsGameLost();
}

}  // namespace

bool GameController::GameIsWon() const {
  const auto isEmpty = [](const Ref<LaneController>& lane) { return lane->currentLaneCards.IsEmpty(); };
  return !gameHasEnded && !heroIsDead && boardController->deck.IsEmpty() &&
         boardController->lanes.All(isEmpty);
}

// ---------------------------------------------------------------- a new turn

Co GameController::CoNextTurn() {
  BoardController& board = *boardController;
  canPlay = false;
  co_await board.CoDealLaneCards();
  co_await board.CoRemoveConsumedCards();
  board.CheckForMonsterInNextCardReveal();
  board.currentCardActions = board.maxCardActions;
  uiController->UpdateUI();
  const Held<TutorialData> lessons = Records().tutorialData;
  const bool isEarlyLesson = IsTutorial() && (!lessons->currentTutorialChapterData ||
                                              lessons->currentTutorialChapterData->index < 4);
  if (!isEarlyLesson) {
    ShowNewActions(board.maxCardActions);
    DisplayCardBounceAnimationForCoins(board.heroCard);
  }
  if (EndIfDecided()) co_return;
  co_await board.CoFillAndReveal();
  if (EndIfDecided()) co_return;
  ++turn;
  canPlay = canUseTap = board.canUpdateBoardStatus = true;
  gameSaveController->SaveGameState();
  board.CheckForHints();
}

bool GameController::EndIfDecided() {
  if (gameHasEnded) return true;
  if (!heroIsDead && !GameIsWon()) return false;
  Start(this, CoGameOver(!heroIsDead));
  return true;
}

// ---------------------------------------------------------------- the end of a deck

void GameController::CountDeck() {
  if (!std::exchange(isDeckCounted, true)) Player().GameCompletedWithMode(CurrentGame().gameMode);
}

// Into the records in the save that deletes the run, as soon as it is decided: phones end apps without
// asking, and nobody may lose a win by that, or be rid of a loss.
void GameController::BookResult(bool isRunWon) {
  if (showResult) return;
  const OneSave together;
  PersistentDataManager& player = Player();
  if (!IsTutorial()) player.DeleteGameSaveForMode(CurrentGame().gameMode);
  CountDeck();
  if (ChestManager::Instance) ChestManager::Instance->BookRunChest();
  if (isRunWon) {
    BookScore();
    CheckForGameWonAchievements();
  }
  showResult = uiController->BookResult(isRunWon);
}

void GameController::LetHeroDie() {
  heroIsDead = true;
  if (!IsTutorial()) BookResult(false);
}

Co GameController::CoGameOver(bool won) {
  if (gameHasEnded) {
    co_await NextFrame();
    co_return;
  }
  BoardController& board = *boardController;
  canPlay = false;
  gameHasEnded = true;
  const bool isLastDeck = board.currentDeckIndex >= LastDeckIndex();
  // A spell or a strike that is under way comes to its end: nothing of it may reach the next game.
  co_await Spells().cast;
  co_await Items().CoWaitForStrikes();
  isWin = won = won && !heroIsDead;
  if (won && !IsTutorial()) {
    const OneSave together;
    gameSaveController->KeepRun();  // with its table cleared: nobody makes the last move twice
    CountDeck();
  }
  dadorBeerAnimationController->PlayAnimation(DadorBeerAnimationController::AnimationType::clear);
  board.discoveredSpells.Clear();

  if (std::optional<Co> ending = Lesson().OwnEnding(won)) co_return co_await std::move(*ending);

  if (won) {
    co_await CoEmptyBackpack(isLastDeck);
    won = isWin;
  }
  if (!won) {
    BookResult(false);
    co_await CoOfferToSaveChest();
  }

  const bool isRunWon = won && isLastDeck;
  if (isRunWon) {
    using Mood = DealerAnimationController::DealerAnimationType;
    dealerAnimationController->PlayAnimation(IsTooPoor() ? Mood::won : Mood::lost);
    co_await CoTransferScoreToGold();
  }
  if (won || hasSavedChest) co_await board.CoCheckForChest([](bool) {});
  board.revealedMonsterCards = 0;
  if (isRunWon) {
    co_await Seconds(0.5f);
    co_await dadorCollectAnimationController->CoPlayAnimation(leftOverGold);
  }
  co_await Seconds(2);

  if (won && !isLastDeck) {
    co_await CoGoToNextDeck();
  } else {
    const std::function<void()> show = showResult;  // the menu, once there, drops the other one
    show();
  }
  co_await NextFrame();
}

// A monster that was carried to the end strikes, and may turn the win into a loss. Anything else is sold:
// then the result stands at once, the chest is the player's, and the coins fly afterwards.
Co GameController::CoEmptyBackpack(bool isLastDeck) {
  const Ref<Card> carried = boardController->GetPlayerCardSlot(SlotType::backpack)->currentCard;
  const Routine emptying = Start(this, boardController->CoSellBackpackCard([](bool) {}));
  if (carried && carried->isMonsterCard()) co_await emptying;
  if (heroIsDead) {
    isWin = false;
    co_return;
  }
  leftOverGold = gold;
  boardController->KeepChest();
  if (isLastDeck) {
    BookResult(true);
    if (!IsTutorial() && !IsTooPoor() && FMODAudioManager::Instance)
      FMODAudioManager::Instance->PlayResultMusic(MusicName::GameCompleted);
  }
  co_await emptying;
}

// A chest that the hero of a lost run carried can be saved, three times in four. It costs nothing, but is
// offered only where advertisements can be had.
Co GameController::CoOfferToSaveChest() {
  if (!boardController->CarriedChest() || Chance::Range(1, 101) > BallancingData::currencySaveChance)
    co_return;
  if (!AdsMediationManager::Instance || !AdsMediationManager::Instance->IsRewardedReady()) co_return;
  const Held<SaveCurrencyMenuController> menu = uiController->DisplaySaveCurrencyMenu();
  co_await Until([menu] { return menu->isDone; });
}

// ---------------------------------------------------------------- the next deck of a run

Co GameController::CoGoToNextDeck() {
  BoardController& board = *boardController;
  const bool isSixthDeck = CurrentMode() == ascension && board.currentDeckIndex == 4;
  ++board.currentDeckIndex;
  SeedDeckOfDay();
  if (!isSixthDeck) {
    PlayCue(MusicName::DeckCompleted);
    const Held<RoundResultMenuController> result =
        Create<RoundResultMenuController>(uiController->RoundResultMenuPrefab);
    result->Display();
    co_await Until([result] { return result->isDone; });
    if (CurrentMode() == ascension && AscensionLevel() >= 5 && board.currentDeckIndex >= 4)
      TakeGifts();
    else
      co_await CoDraft();
  }
  Start(this, CoRestart());
}

// High up, chance chooses for the player. Where nothing is left to give, the gift is left out.
void GameController::TakeGifts() {
  HeroData& hero = *CurrentGame().heroData;
  const auto spells = GameDataManager::Instance->GetAllUnlockedNonClassCardAbilities(false).Where(
      [&](const Held<CardAbility>& spell) { return !hero.currentSpellCards.Contains(spell->cardName); });
  if (!spells.IsEmpty())
    hero.currentSpellCards.Add(ListExtensions::GetRandomWithSeed(spells, generalSeededRandom)->cardName);
  const auto items = GameDataManager::Instance->GetAllUnlockedNonClassItems().Where(
      [&](const Held<InventoryItemData>& item) {
        return !hero.currentInventoryItems.Contains(item->inventoryItemName);
      });
  if (!items.IsEmpty())
    hero.currentInventoryItems.Add(
        ListExtensions::GetRandomWithSeed(items, generalSeededRandom)->inventoryItemName);
}

Co GameController::CoDraft() {
  const Held<HeroData> hero = CurrentGame().heroData;
  lastDraftedCard = SpellName::none;
  lastDraftedItem = ItemName::none;
  const Held<CardDraftMenuController> spells =
      Create<CardDraftMenuController>(uiController->CardDraftMenuPrefab);
  spells->Display();
  co_await Until([spells] { return spells->isDone; });
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(hero->heroName);
  const int slots = progress ? progress->unlockedSlotIndexes.Count() : 0;
  const bool hasItemDraft = IsDaily() || slots > hero->currentInventoryItems.Count();
  if (hasItemDraft) {
    const Held<ItemDraftMenuController> items =
        Create<ItemDraftMenuController>(uiController->ItemDraftMenuPrefab);
    items->Display();
    co_await Until([items] { return items->isDone; });
  }
  // A player who owns little may have been offered nothing.
  if (lastDraftedCard != SpellName::none) hero->currentSpellCards.Add(lastDraftedCard);
  if (lastDraftedItem != ItemName::none) hero->currentInventoryItems.Add(lastDraftedItem);
}

// ---------------------------------------------------------------- what a run earns

// The pouch holds it from now on, but the player sees it move when his table is clear.
void GameController::BookScore() {
  const Held<GeneralSaveData> counters = Player().generalSaveData;
  uiController->UpdateUI();
  dadorAnimationPlaying = true;
  const int moved = PlayerUnlocks().ConvertScoreToGoldInVevozoWithMaxLimit(gold);
  totalGoldEarnedFromScoreAndChest += moved;
  leftOverGold = gold - moved;
  if (leftOverGold > 0) ++counters->capHitsToday;
  ++counters->runsCompletedToday;
}

Co GameController::CoTransferScoreToGold() {
  const int transferred = gold - leftOverGold;
  if (transferred > 0)
    co_await CoDisplayGoldTransferAnimation(
        std::max(0, PlayerUnlocks().pouchState->currentFill - transferred));
  co_await NextFrame();
}

void GameController::CheckForGameWonAchievements() {
  const Ref<Card> hero = boardController->heroCard;
  const bool isClassic = CurrentMode() == classic;
  const auto hasSold = [&](CardClass cardClass) {
    return boardController->cardsSold.Any(
        [&](const Held<CardData>& card) { return card->cardClass == cardClass; });
  };
  const std::pair<Achievement, bool> proofs[] = {
      {Achievement::achievement5, !hasUsedSpellCard && isClassic},
      {Achievement::achievement7, hero->health == 1},
      {Achievement::achievement8, hasSold(CardClass::sword) && hasSold(CardClass::shield) &&
                                      hasSold(CardClass::potion) && hasSold(CardClass::coin)},
      {Achievement::achievement20, gold >= 100},
      {Achievement::achievement23, gold >= 200},
      {Achievement::achievement26, gold >= 300},
      {Achievement::achievement22, CurrentMode() == expert && CurrentGame().difficulty == 3},
      {Achievement::achievement29, hero->cardData->heroData->heroName != CurrentGame().heroData->heroName},
      {Achievement::achievement3, hero->health >= hero->maxHealth && isClassic},
  };
  for (const auto& [achievement, isProven] : proofs)
    if (isProven) Achieve(achievement);
}
