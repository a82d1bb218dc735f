/*
 * Copies the state of a deck in play into a GameSaveData and later rebuilds the table from it.
 * KeepRun writes and CoLoadGameState reads; both pass through VisitNumbers, so each pair named
 * there is kept and restored alike, while cards, lanes, slots and items are handled beside it. Two
 * smaller methods change the run that is already kept and leave the saving to their caller.
 * Loading has a fixed order: numbers, lanes, hero, carried cards, items, and last the check for an
 * empty board.
 */
#include "table/run/GameSaveController.h"

#include "online/VersionChecker.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/scenes/Pool.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "playerdata/Teaching.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/tavern/ClothRollUIController.h"
#include "table/tavern/DadorBeerAnimationController.h"

DESCRIBE(GameSaveController)

namespace {

// The hero's own slot is not among them: KeepRun stores the hero as playerCardData, and loading
// puts that card into SlotType::hero by itself.
constexpr SlotType savedSlots[] = {SlotType::leftHand, SlotType::rightHand, SlotType::backpack};

// The numbers that are saved and restored under the same meaning, each named once.
template <class Visit>
void VisitNumbers(GameController& game, BoardController& board, GameSaveData& saved, Visit visit) {
  // The saved side comes first and the live side second in each pair. The visitor alone decides
  // which way the value goes, so a number added here is both saved and restored.
  visit(saved.gold, game.gold);
  visit(saved.goldEarned, game.totalGoldEarnedFromScoreAndChest);
  visit(saved.delveGoldRequirement, game.delveGoldRequirement);
  visit(saved.healthHealed, game.healthHealed);
  visit(saved.damageDealt, game.damageDealt);
  visit(saved.damageBlocked, game.damageBlocked);
  visit(saved.defeatedMonsters, game.defeatedMonsters);
  visit(saved.spellsCasted, game.spellsCasted);
  visit(saved.bossesDefeated, game.bossesDefeated);
  visit(saved.cardValuesIncreased, game.cardValuesIncreased);
  // Two live fields are called cardsSold. The game's goes to cardsSoldQuest, the board's to
  // saved.cardsSold further down, so the pairs must not be swapped.
  visit(saved.cardsSoldQuest, game.cardsSold);
  visit(saved.hasUsedSpellCard, game.hasUsedSpellCard);
  visit(saved.spellCardsUsed, game.spellCardsUsed);
  visit(saved.crateCardsOpened, game.crateCardsOpened);

  visit(saved.maxCardActions, board.maxCardActions);
  visit(saved.currentCardActions, board.currentCardActions);
  visit(saved.cardsDealt, board.cardsDealt);
  visit(saved.spellFrequency, board.spellFrequency);
  visit(saved.spawnBossAfterDealtCards, board.spawnBossFrequency);
  visit(saved.bossSpawnCounter, board.bossSpawnCounter);
  visit(saved.bossSpawned, board.bossSpawned);
  visit(saved.chestSpawnCounter, board.chestSpawnCounter);
  visit(saved.chestSpawned, board.chestSpawned);
  visit(saved.crateSpawnCounter, board.crateSpawnCounter);
  visit(saved.crateSpawnTrigger, board.crateSpawnTrigger);
  visit(saved.coinDrawChanceCounter, board.coinDrawChanceCounter);
  visit(saved.currentDeckIndex, board.currentDeckIndex);
  visit(saved.discoveredSpells, board.discoveredSpells);
  visit(saved.revealedMonsterCards, board.revealedMonsterCards);
  visit(saved.cardsSold, board.cardsSold);
  visit(saved.totalDeckSize, board.totalDeckSize);
  visit(saved.deck, board.deck);
  visit(saved.spellDeck, board.spellDeck);
  visit(saved.obstacleDeck, board.obstacleDeck);
  visit(saved.chestDeck, board.chestDeck);
  visit(saved.bossDeck, board.bossDeck);
}

// Setup builds the card from its data, then Restore lays the saved state over it. The order
// matters, as the saved state has to have the last word.
Ref<Card> RestoredCard(const Held<CardSaveData>& saved) {
  const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
  card->Setup(saved->cardData, true);
  card->Restore(saved);
  return card;
}

// Gives the kept run of the current mode, or an empty handle if there is none. It is the kept
// object itself, so what a caller changes in it goes out with the next save.
Held<GameSaveData> KeptRun() {
  const Held<ActiveSaveGame> run = Player().GetSaveGameForMode(CurrentGame().gameMode);
  return run ? run->gameState->gameSaveData : Held<GameSaveData>();
}

}  // namespace

// Called at the end of each new turn. CoGameOver goes to KeepRun directly, because gameHasEnded is
// already set by then and this test would refuse.
void GameSaveController::SaveGameState() {
  if (!Game().heroIsDead && !Game().gameHasEnded && !IsTutorial()) KeepRun();
}

void GameSaveController::KeepRun() {
  GameController& game = Game();
  BoardController& board = Board();
  // A fresh snapshot is filled first and takes the old one's place only at the end of the method.
  const Held<GameSaveData> saved = New<GameSaveData>();
  saved->version = VersionChecker::GetGameVersion();
  // The generator's state is kept, not just a seed, so draws after loading go on where they
  // stopped.
  saved->seededRandom = game.generalSeededRandom.SaveState();
  saved->dealerAnimationName = Hud().dealerAnimationName;
  VisitNumbers(game, board, *saved, [](auto& kept, const auto& live) { kept = live; });

  for (int i = 0; i < board.lanes.Count(); ++i) {
    const Held<LaneData> lane = New<LaneData>();
    lane->laneIndex = i;
    lane->laneBlockOffset = board.lanes[i]->blockedSlotsOffset;
    // The cards that stay keep their own indexInLane, so the saved indexes may have gaps, which
    // loading has to close.
    for (const Ref<Card>& card : board.lanes[i]->currentLaneCards)
      if (!card->isDead) lane->cardSaveDataList.Add(card->GetCardSaveData());
    saved->laneData.Add(lane);
  }
  saved->playerCardData = board.heroCard->GetCardData();
  saved->currentHeroName = board.heroCard->cardData->heroData->heroName;
  // An entry is written for an empty slot too, with hasCard false and no card data.
  for (const SlotType type : savedSlots) {
    const Held<SlotSaveData> slot = New<SlotSaveData>();
    const Ref<Card> card = board.GetPlayerCardSlot(type)->currentCard;
    slot->slotType = type;
    slot->hasCard = bool(card);
    if (card) slot->cardSaveData = card->GetCardSaveData();
    saved->slotData.Add(slot);
  }
  saved->itemsOnCooldown = Items().itemsOnCooldown;
  saved->glovesUsedCount = Items().glovesUsedCount;
  // Names are enough here, as CoRestoreItemInventory rebuilds the items from them.
  saved->equippedItemNames = Items().inventoryItems.Select(
      [](const Ref<InventoryItem>& item) { return item->inventoryItemData->inventoryItemName; });

  PersistentDataManager& player = Player();
  // Lives until the method returns, so that the chest's booking and the run's snapshot belong to
  // one save.
  const OneSave together;
  if (ChestManager::Instance) ChestManager::Instance->BookRunChest();
  // The snapshot must hang in the game state before the next line, which saves that state.
  player.gameState->gameSaveData = saved;
  player.CreateSaveWithActiveGame(player.gameState);
}

// Clears only the slot's hasCard flag. The card data stays, but loading skips a slot without the
// flag, so the chest can't come back.
void GameSaveController::TakeChestOutOfSave() {
  const Held<GameSaveData> run = KeptRun();
  if (!run) return;
  for (const Held<SlotSaveData>& slot : run->slotData)
    if (slot->hasCard && slot->cardSaveData->cardData->cardClass == CardClass::chest) slot->hasCard = false;
}

void GameSaveController::KeepEarnings() {
  if (const Held<GameSaveData> run = KeptRun()) run->goldEarned = Game().totalGoldEarnedFromScoreAndChest;
}

// The current mode must have a kept run, so callers have to make sure of that first.
Co GameSaveController::CoLoadGameState() {
  GameController& game = Game();
  BoardController& board = Board();
  PersistentDataManager& player = Player();
  // A copy: the kept run stays as it was until the next save replaces it.
  player.gameState = Clone(player.GetSaveGameForMode(player.gameState->gameMode)->gameState);
  const Held<GameSaveData> saved = player.gameState->gameSaveData;
  game.generalSeededRandom.LoadState(saved->seededRandom);
  // The same pairs as in KeepRun, this time from the snapshot into the live game.
  VisitNumbers(game, board, *saved, [](const auto& kept, auto& live) { live = kept; });

  for (const Held<LaneData>& lane : saved->laneData) {
    // A lane that this board doesn't have is skipped together with its cards.
    if (lane->laneIndex < 0 || lane->laneIndex >= board.lanes.Count()) continue;
    LaneController& target = *board.lanes[lane->laneIndex];
    target.blockedSlotsOffset = lane->laneBlockOffset;
    // The clamp closes the gaps. With saved indexes 0 and 2 in an empty lane, the first card goes
    // to 0, and the second is held to 1, because the lane has one card by then.
    for (const Held<CardSaveData>& card : lane->cardSaveDataList)  // dead cards were left out, but counted
      target.InsertCardToLane(RestoredCard(card),
                              Clamp(card->indexInLane, 0, target.currentLaneCards.Count()), true);
  }
  // Waits until all lanes are filled, since a card inserted later can cover an earlier one.
  for (const Ref<Card>& card : Spells().GetAllLaneCards()) card->cardUI->UpdateUI();  // some are covered now
  board.UpdateLaneBlockOffsets();
  game.clothRollUIController->SetRollAnimToOffset(board.lowestCommonBlockOffsetForLanesWithCards);

  board.heroCard = Pool::Named("Game").Take<Card>("Card");
  board.heroCard->Setup(saved->playerCardData, false);
  board.heroCard->cardUI->ToggleCardSide(false);
  board.GetPlayerCardSlot(SlotType::hero)->RestoreCardToSlot(board.heroCard);
  // The picture follows the hero saved from the table, who may differ from the run's hero, as the
  // test for achievement29 shows.
  const Ref<Image> picture = board.heroCard->cardUI->cardImage;
  picture->SetSprite(CardUI::LoadSpriteWithName(NameOf(saved->currentHeroName), "Card/"));
  // The native size is that of the sprite, so the sprite has to be set first.
  picture->SetNativeSize();

  for (const SlotType type : savedSlots) {
    const auto isOfType = [&](const Held<SlotSaveData>& slot) { return slot->slotType == type; };
    // Found by type and not by position, so the order of the saved slots doesn't matter and a
    // missing entry leaves the slot empty.
    const Held<SlotSaveData> slot = saved->slotData.Find(isOfType);
    // One saved in mid-removal is gone: put back dead, it would block its hand.
    if (!slot || !slot->hasCard || !slot->cardSaveData || slot->cardSaveData->isDead) continue;
    board.GetPlayerCardSlot(type)->RestoreCardToSlot(RestoredCard(slot->cardSaveData));
  }

  co_await Items().CoRestoreItemInventory(saved->equippedItemNames);
  // Started but not awaited: the deck's cards are made while the loading goes on.
  Start(GameController::Instance, game.CoCreateDeckCards(false, -1));
  // The items exist by now, and the list has to be in place before RestoreItemStates, which is
  // handed nothing.
  Items().itemsOnCooldown = saved->itemsOnCooldown;
  Items().RestoreItemStates();
  Items().glovesUsedCount = saved->glovesUsedCount;  // waking the Gloves set it to 0
  game.dadorBeerAnimationController->PlayAnimation(DadorBeerAnimationController::AnimationType::idle);
  // A run kept after a won deck has an empty deck and empty lanes. GameIsWon is then true, and the
  // check is left out.
  if (!game.GameIsWon()) co_await board.CoCheckForEmptyBoard();
}
