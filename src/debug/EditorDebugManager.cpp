/*
 * Puts cards, bosses, chests, stickers and items straight into a running game and sets off effects
 * on demand. What changes the lanes, the hand or the backpack goes through `Play`, which starts
 * `CoPlay` on the `GameController`: the change comes first, then the board fills and reveals, then
 * the player may act again. The deck commands just add to the list and refresh the display. One
 * surviving instance is registered in `Instance`, and the commands from `AddCardToBackPack` to
 * `ShowNotification` check for a run before they touch the board.
 */
#include "debug/EditorDebugManager.h"

#include "app/FMODAudioManager.h"
#include "platform/base/Log.h"
#include "platform/scenes/Pool.h"
#include "playerdata/ChestManager.h"
#include "playerdata/GameDataManager.h"
#include "reveals/NotificationManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"

DESCRIBE(EditorDebugManager)

namespace {

// `Setup` comes first because the lines after it adjust what it has filled in. Scale, side and the
// revealed mark are set on each card, so nothing depends on the state in which the pool hands it
// out.
Ref<Card> NewCard(const Held<CardData>& data) {
  const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
  card->Setup(data, false);
  card->object->SetLocalScale(1);
  card->cardUI->ToggleCardSide(false);
  card->hasBeenRevealed = true;
  return card;
}

Held<CardData> Spell(SpellName name) {
  return New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(name));
}

// The player's hand rests meanwhile, and the cards below turn up, as in a move.
Co CoPlay(Co change, Ref<Card> card) {
  // Play is blocked before the change takes its first step and given back by `AllowPlay` on the
  // last line. The two early returns skip that line, so a game that has been decided doesn't open
  // up again.
  Game().canPlay = false;
  co_await std::move(change);
  // Asked twice, since the change itself may decide the game and so may the cards that turn up
  // after it. In both cases nothing more is dealt or shown from here.
  if (Game().EndIfDecided()) co_return;
  co_await Board().CoFillAndReveal();
  if (Game().EndIfDecided()) co_return;
  // The card is looked at again only now, because the reveal in between may have taken it out of
  // play. `Deal` and `OpenChestInBackPack` hand over no card, so the reference is empty for them.
  if (IsInPlay(card)) card->isDraggable = true;
  Hud().UpdateUI();
  AllowPlay();
}
void Play(Co change, Ref<Card> card = {}) {
  // Both arguments are moved into by-value parameters of `CoPlay`. They then live in the coroutine
  // itself and outlast this call, which returns while the play is still going on.
  Start(GameController::Instance, CoPlay(std::move(change), std::move(card)));
}

void PutIntoBackpack(const Ref<Card>& card) {
  PlayerCardSlot& backpack = *Board().GetPlayerCardSlot(SlotType::backpack);
  // Whatever the backpack holds is cleared at once, before the coroutine starts, so the new card
  // finds the slot empty.
  backpack.ClearCard();
  Play(backpack.CoEquipCard(card, false), card);
}

void PutOnFirstLane(const Held<CardData>& data) {
  LaneController& lane = *Board().lanes[0];
  // Asked before `NewCard`, so a full lane costs no card from the pool.
  if (!lane.HasSpaceForCard()) return Log("[EditorDebug] The first lane is full.");
  const Ref<Card> card = NewCard(data);
  // The card is set down at the lane's first slot before the lane takes it over, so it doesn't set
  // out from wherever it was when the pool gave it.
  card->object->SetPosition(lane.cardSlots[0]->Position());
  Play(lane.CoAddCardToLane(card, false), card);
}

void Give(ItemName item) {
  Items().SpawnInventoryItem(GameDataManager::Instance->GetInventoryItemDataFromName(item));
}

}  // namespace

void EditorDebugManager::OnCreated() {
  // The first instance wins. A later one leaves `Instance` as it is and returns before it would be
  // kept across scene loads.
  if (Instance) {
    Log("[EditorDebugManager] Multiple instances detected. Destroying this one.");
    return Destroy(Ref<Component>(this));
  }
  Instance = this;
  object->SurviveSceneLoads();
}

void EditorDebugManager::OnDestroyed() {
  // A rejected second instance comes through here as well. Without the comparison its end would
  // wipe out the reference to the first one, which is still in use.
  if (Instance.Get() == this) Instance = nullptr;
}

bool EditorDebugManager::EnsureGameIsRunning() {
  if (GameController::Instance) return true;
  Log("[EditorDebug] GameController.Instance is null. Make sure your scene is set up correctly.");
  return false;
}

// ---------------------------------------------------------------- cards

void EditorDebugManager::AddCardToBackPack(SpellName spellName, CardVariant variant) {
  if (!EnsureGameIsRunning()) return;
  const Ref<Card> card = NewCard(Spell(spellName));
  card->cardUI->SetVariant(variant);
  PutIntoBackpack(card);
  Log(std::string("[EditorDebug] Added spell ") + NameOf(spellName) + " (" + NameOf(variant) +
      ") to backpack.");
}

void EditorDebugManager::AddCardToFirstColumn() {
  if (EnsureGameIsRunning()) PutOnFirstLane(Spell(SpellName::Revenge));
}

void EditorDebugManager::AddBossToFirstColumn(BossType bossType) {
  if (!EnsureGameIsRunning()) return;
  const Held<CardData> monster = New<CardData>(CardClass::monster, 10);
  monster->cardBossType = bossType;
  // The data made above only says which boss is wanted; what lands on the lane is what
  // `GetBossCardData` returns for it.
  PutOnFirstLane(Board().GetBossCardData(monster));
  // For a barkeeper the preset cue stands and no name is parsed. For another boss the cue is
  // looked up as its own name followed by `Cue`, and when there is no such music nothing is
  // played.
  MusicName cue = MusicName::barkeeperCue;
  if (IsBarkeeper(bossType) || ParseEnum(NameOf(bossType) + "Cue", cue)) PlayCue(cue);
}

void EditorDebugManager::AddStickerToLastCardInFirstLane() {
  if (!EnsureGameIsRunning()) return;
  if (const Ref<Card> card = Board().lanes[0]->TopCard()) {
    const Held<StickerData> sticker =
        GameDataManager::Instance->GetStickerOfType(StickerName::ShuffleBackHalfValue);
    // The same sticker goes to the card's data and to the card on the table, so the two agree.
    card->cardData->AddSticker(sticker);
    card->AddSticker(sticker);
  } else {
    Log("[EditorDebug] No cards in first lane to add a sticker to.");
  }
}

void EditorDebugManager::AddCardsToDeck() {
  if (!EnsureGameIsRunning()) return;
  for (int i = 0; i < 10; ++i) Board().deck.Add(New<CardData>(CardClass::potion, 1));
  Hud().UpdateUI();
}

void EditorDebugManager::Deal() {
  if (EnsureGameIsRunning()) Play(Board().CoDealLaneCards());
}

// ---------------------------------------------------------------- chests and items

void EditorDebugManager::AddChestToDeck() {
  if (!EnsureGameIsRunning()) return;
  Board().deck.Add(New<CardData>(CardClass::chest, 0, CardType::chest0));
  Hud().UpdateUI();
}

void EditorDebugManager::AddChestToBackpack() {
  if (!EnsureGameIsRunning()) return;
  const CardType type = ListExtensions::GetRandom(ChestManager::ChestTypes());
  PutIntoBackpack(NewCard(New<CardData>(CardClass::chest, 0, type)));
}

void EditorDebugManager::OpenChestInBackPack() {
  // `CoCheckForChest` reports a result to its callback; nobody waits for it here, so the callback
  // is empty.
  if (EnsureGameIsRunning()) Play(Board().CoCheckForChest([](bool) {}));
}

void EditorDebugManager::AddItem() {
  if (EnsureGameIsRunning()) Give(ItemName::Broom);
}

void EditorDebugManager::AddItems() {
  if (!EnsureGameIsRunning()) return;
  Give(ItemName::Mask);
  Give(ItemName::Lookinglass);
}

// ---------------------------------------------------------------- the run, and what is to be seen

void EditorDebugManager::EndGame() {
  // Started directly and not through `Play`, since after the end no cards should be filled in and
  // play shouldn't be given back.
  if (EnsureGameIsRunning()) Start(GameController::Instance, Game().CoGameOver(true));
}

void EditorDebugManager::CoinAnimation() {
  if (EnsureGameIsRunning()) Game().CreateCoinAnimation(5);
}

void EditorDebugManager::ShakeScreen() {
  if (EnsureGameIsRunning()) Game().ShakeScreen(3, 0.3f);
}

void EditorDebugManager::ShowNotification() {
  if (!EnsureGameIsRunning()) return;
  // Four requests arrive in one go, which shows how the notifications cope with several at a time.
  for (int i = 0; i < 4; ++i)
    NotificationManager::Instance->DisplayNotification(
        NotificationManager::NotificationType::newDifficutlyUnlocked);
}

void EditorDebugManager::DisplayFX(const std::string& fxString) { ShowFx(fxString, Board().heroCard); }
void EditorDebugManager::DisplayDealer(const std::string& name) { Hud().DebugDealerAnimation(name); }
void EditorDebugManager::PlayDealerAnimation(DealerAnimationType type) {
  Game().dealerAnimationController->PlayAnimation(type);
}
void EditorDebugManager::ChangeTavernBg(int type) { Hud().SetTavernBgType(type); }
