/*
 * Carries one card through its life: it takes on a CardData, wears pooled stickers, reacts to
 * being turned up, leaves play, and is copied to and from a save. Setup copies the data into the
 * card's own fields, and play changes those, while `cardData` keeps the value it was set up with,
 * the spell ability and the boss type. A card leaves through CoRemoveCard, with abilities, counts
 * and an animation, or through RemoveCard, at once; both clear its lane and slots before the
 * object returns to the pool. Restore belongs after Setup, which resets most of the flags it
 * writes.
 */
#include "table/board/Card.h"

#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "platform/base/Chance.h"
#include "platform/base/Json.h"
#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "platform/scenes/MovieClip.h"
#include "platform/scenes/Pool.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/GameState.h"
#include "playerdata/Unlocks.h"
#include "table/board/BoardController.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/cards/ToolTipButton.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/run/RunEvents.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/StickerAbilityController.h"
#include "table/spells/StickerController.h"
#include "table/tavern/DealerAnimationController.h"

DESCRIBE(Card)

namespace {

bool IsInScene(const char* scene) {
  return LoadManager::Instance && LoadManager::Instance->GetCurrentScene() == scene;
}
// Looked up anew at each call, so a sticker goes back to the pool it came from only while the
// current scene is the same.
Pool& StickerPool() { return Pool::Named(IsInScene("MainScene") ? "Main" : "Game"); }

// The conditions are independent, so one boss can earn several. CoRemoveCard calls this after the
// boss has left its lane, so the guards looked for here are those that outlived it.
void AchieveForDefeatedBoss(BossType boss) {
  if (boss == BossType::hoerni) Achieve(Achievement::achievement1);
  if (boss == BossType::drybones && CurrentGame().difficulty >= 3) Achieve(Achievement::achievement4);
  if (Board().currentDeckIndex == 4 && CurrentMode() == GameMode::Mode::advanced)
    Achieve(Achievement::achievement6);
  if (boss == BossType::ogor && Spells().GetAllRevealedLaneCards().Any([](const Ref<Card>& card) {
        return card->cardType == CardType::ogorguard1 || card->cardType == CardType::ogorguard2;
      }))
    Achieve(Achievement::achievement10);
}

}  // namespace

// Joined only while enabled, so a disabled card counts no actions.
void Card::OnEnabled() {
  BoardController::OnCardActionPerformed.Join(this, [this] { OnCardActionPerformedHandler(); });
}
void Card::OnDisabled() { BoardController::OnCardActionPerformed.Leave(this); }

// ---------------------------------------------------------------- what it is

void Card::Setup(Held<CardData> data, bool isRestore) {
  // CoReturnToDeckAnimation shrinks the object to 0 before pooling it, so a reused one must get
  // its size back.
  object->SetLocalScale(1);
  LoseMarkOfDeath();  // it becomes another card
  cardData = std::move(data);
  cardClass = cardData->cardClass;
  cardType = cardData->cardType;
  value = cardData->value;
  health = cardData->health;
  maxHealth = cardData->maxHealth;
  // A fresh card's maximum is its starting value, written into the data as well. A restored one
  // keeps the saved maximum: a card of 7 worn down to 4 comes back as 4 of 7, where a fresh setup
  // would make it 4 of 4. The hero always brings its own maximum.
  if (!isRestore && cardClass != CardClass::hero) maxHealth = cardData->maxHealth = value;

  // `isHidden` stays: whoever deals or restores the card turns it.
  isLeaving = isDamaged = hasBeenUsed = isDraggable = isConsumed = hasBeenRevealed = isDead = hasAnvil =
      false;
  cardActionAmountCounter = 0;
  isAttackable = cardClass == CardClass::monster || cardClass == CardClass::obstacle;
  if (cardClass == CardClass::spell && IsInScene("GameScene"))
    PlayerUnlocks().DiscoverCardAbility(cardData->cardAbility);

  // Made before SetupUI, so the list is already filled when the display is set up.
  CreateStickers(false);
  cardUI->SetupUI();
  if (GameController::Instance) ID = Board().GetNextCardID();
  object->name = "Card: " + NameOf(cardClass) + " (" + std::to_string(ID) + ")";
}

// Builds a new record from the live fields, because SetCardValue changes `value` and not
// `cardData->value`: a card set up at 5 and raised to 8 is copied as 8. A spell's ability is
// cloned, so that changing the amount on one side does not change the other.
Held<CardData> Card::GetCardData() const {
  const Held<CardData> data = New<CardData>();
  data->cardClass = cardClass;
  data->cardType = cardType;
  data->value = value;
  data->health = health;
  data->maxHealth = maxHealth;
  data->cardBossType = cardData->cardBossType;
  data->heroData = cardData->heroData;
  if (cardClass == CardClass::spell) data->cardAbility = Clone(cardData->cardAbility);
  for (const Ref<StickerController>& sticker : stickers) data->AddSticker(sticker->stickerData);
  return data;
}

// A spell whose amount has fallen to 0 counts as one without a value, so SetCardValue no longer
// changes it.
bool Card::CardIsSpellWithValue() const {
  return cardClass == CardClass::spell && cardData->cardAbility &&
         cardData->cardAbility->cardAbilityAmount > 0;
}
bool Card::CardHasValue() const {
  return cardClass != CardClass::chest && (cardClass != CardClass::spell || CardIsSpellWithValue());
}
bool Card::IsItemCard() const { return IsItemClass(cardClass); }
bool Card::isMonsterCard() const { return cardClass == CardClass::monster; }
bool Card::isBoss() const { return cardData->cardBossType != BossType::none; }

int Card::GetCardValue() const {
  return CardIsSpellWithValue() ? cardData->cardAbility->cardAbilityAmount : value;
}

// Negative input becomes 0. A spell keeps its number in the ability and returns early, so it adds
// nothing to the run's total of increases. For other cards only a rise counts: 5 to 8 adds 3,
// while 8 to 5 just stores the 5.
void Card::SetCardValue(int newValue) {
  newValue = std::max(0, newValue);
  if (CardIsSpellWithValue()) {
    cardData->cardAbility->cardAbilityAmount = newValue;
    return;
  }
  if (!CardHasValue()) return;  // a number would mean nothing on it
  const int gain = newValue - value;
  value = newValue;
  if (gain <= 0) return;
  Game().cardValuesIncreased += gain;
  if (isMonsterCard() && !isBoss() && value >= 15) Achieve(Achievement::achievement12);
  if (IsItemCard() && value >= 15) Achieve(Achievement::achievement25);
  if (IsItemCard() && value >= 25) Achieve(Achievement::achievement34);
}

// A card in no lane has nothing above it and counts as uncovered.
bool Card::IsCovered() const {
  const Ref<Card> top = currentLane ? currentLane->TopCard() : Ref<Card>();
  return top && top.Get() != this;
}

// ---------------------------------------------------------------- stickers

bool Card::HasSticker(StickerName nameToCheck, bool ignoreCoveredCheck) const {
  // Stickers work only face up and, unless the caller asks otherwise, only on the top card of a
  // lane. A hidden card answers false even with `ignoreCoveredCheck`.
  if (isHidden || stickers.IsEmpty() || (!ignoreCoveredCheck && IsCovered())) return false;
  return stickers.Any([&](const Ref<StickerController>& sticker) {
    return sticker->stickerData->stickerName == nameToCheck;
  });
}

// With several of the same name the last one wins. Without a match the caller gets new blank data
// instead of null, so a result does not prove that the sticker is there.
Held<StickerData> Card::GetStickerDataFromStickerWithName(StickerName stickerName) const {
  Held<StickerData> found;
  for (const Ref<StickerController>& sticker : stickers)
    if (sticker->stickerData->stickerName == stickerName) found = sticker->stickerData;
  return found ? found : New<StickerData>();
}

// Unlike the method above, this takes the first match and returns null when there is none.
Held<StickerData> Card::FirstSticker(StickerName stickerName) const {
  const auto isOfThatName = [&](const Ref<StickerController>& sticker) {
    return sticker->stickerData->stickerName == stickerName;
  };
  const Ref<StickerController> first = stickers.Find(isOfThatName);
  return first ? first->stickerData : Held<StickerData>();
}

// Empties only the worn list and leaves `cardData->stickerData` alone, so CreateStickers can build
// them again. A second call finds nothing to give back.
void Card::GiveStickersBack() {
  for (const Ref<StickerController>& sticker : stickers)
    if (sticker) StickerPool().GiveBack(sticker->object);
  stickers.Clear();
}

void Card::AddSticker(Held<StickerData> stickerData) {
  const Ref<StickerController> sticker = StickerPool().Take<StickerController>("Sticker");
  sticker->Setup(std::move(stickerData), this);
  sticker->object->SetLocalScale(1);
  stickers.Add(sticker);
  cardUI->UpdateStickerUI();
}

void Card::CreateStickers(bool shouldUpdateUI) {
  GiveStickersBack();
  for (const Held<StickerData>& data : cardData->stickerData) {
    const Ref<StickerController> sticker = StickerPool().Take<StickerController>("Sticker");
    sticker->Setup(data, this);
    sticker->object->SetLocalScale(1);
    stickers.Add(sticker);
    PlayerUnlocks().DiscoverSticker(data);
  }
  if (shouldUpdateUI) cardUI->UpdateStickerUI();
}

void Card::RefreshStickers(List<Held<StickerData>> stickerData) {
  cardData->stickerData = std::move(stickerData);
  CreateStickers(true);
}

Co Card::CoActivateSticker() {
  // Walks a copy, because an activation is waited for and the card's own list may change
  // meanwhile.
  for (const Ref<StickerController>& sticker : List(stickers))
    if (sticker && StickerAbilityController::IsJoining(sticker->stickerData->stickerName))
      co_await Stickers().CoActivateStickerOnCard(sticker->stickerData, this);
}

Co Card::CoRemoveAllStickers() {
  GiveStickersBack();
  // Left in the data, they would return with the next CreateStickers.
  cardData->stickerData.Clear();
  cardUI->UpdateUI();
  Bounce(this);
  co_await NextFrame();
}

// The counter belongs to the card and stands still while the card is covered. With a trigger
// amount of 3 it runs 1, 2, 3, then the sticker is due and the count starts again at 0.
List<Held<StickerData>> Card::CountCardAction() {
  List<Held<StickerData>> due;
  if (IsCovered()) return due;
  ++cardActionAmountCounter;
  for (const Ref<StickerController>& sticker : stickers) {
    const Held<StickerData>& data = sticker->stickerData;
    if (data->stickerName != StickerName::hoerni || cardActionAmountCounter != data->cardActionTriggerAmount)
      continue;
    cardActionAmountCounter = 0;
    due.Add(data);
  }
  return due;
}

// The due stickers are gathered first, then started without waiting, so their effects run
// alongside the rest of the action that raised the event.
void Card::OnCardActionPerformedHandler() {
  for (const Held<StickerData>& sticker : CountCardAction())
    Start(GameController::Instance->stickerAbilityController,
          Stickers().CoActivateStickerOnCard(sticker, this));
}

// ---------------------------------------------------------------- turning up

// What a card does when it has been seen. Count and Crossbow follow each other without a wait between:
// several cards turn at once, and the third monster fires it.
Co Card::CoWhenTurned(bool isFront, bool isDrawnFromGaze) {
  if (!GameController::Instance) co_return;
  if (isFront && isMonsterCard() && currentLane && !isDrawnFromGaze) {
    if (HasItem(ItemName::Apple)) Items().EatApple();
    ++Board().revealedMonsterCards;
    if (HasItem(ItemName::Crossbow)) co_await Items().CoCrossbow(this);
    // The shot may have taken this very card out of play; then it must not play its cue or act on
    // its reveal.
    if (!IsInPlay(this)) co_return;
  }
  if (cardClass == CardClass::spell && !isDrawnFromGaze) {
    const SpellName spell = cardData->cardAbility->cardName;
    if (!Board().discoveredSpells.Contains(spell)) Board().discoveredSpells.Add(spell);
  }
  // The cue and the reveal stickers come once per Setup, however often the card is turned.
  if (!isFront || hasBeenRevealed) co_return;
  hasBeenRevealed = true;
  // A card seen through gaze is already marked as revealed, so a later ordinary turn does not make
  // up for the cue or the stickers.
  if (isDrawnFromGaze) co_return;
  if (isMonsterCard() && isBoss()) {
    const BossType boss = cardData->cardBossType;
    // The cue is found by name, the boss's own plus "Cue", so a boss that is not a barkeeper needs
    // a MusicName spelled that way.
    PlayCue(IsBarkeeper(boss) ? MusicName::barkeeperCue
                              : EnumExtensions::ToEnum<MusicName>(NameOf(boss) + "Cue"));
  }
  co_await Stickers().CoActAt(StickerAbilityController::Moment::Reveal, this);
}

// ---------------------------------------------------------------- crates

Co Card::CoOpenCrate(int) {  // the coin's value does not depend on the crate's
  Game().CreateUIParticle("UIObstacleOpenParticle", object->Position());
  const int roll = Chance::Range(1, 101);
  const Held<CardData> coin = New<CardData>(CardClass::coin, Chance::Range(2, 8));
  // The type and the sticker have to be on the data before Setup, which copies the one and builds
  // the other.
  if (roll <= 25) {
    coin->cardType = CardType::CursedGold;
    coin->AddSticker(GameDataManager::Instance->GetStickerOfType(StickerName::DamageOnEquip));
  }
  // The crate itself becomes the coin, so it keeps its place in the lane. From here on `cardType`
  // is the coin's.
  Setup(coin, false);
  if (cardType == CardType::CursedGold && currentLane && !IsCovered())
    RunEvents::OnCursedGoldSpawned.Raise(this);
  if (++Game().crateCardsOpened > 2) Achieve(Achievement::achievement32);
  co_await NextFrame();
}

// Called by Setup and by both ways of removal; the flag ensures that the item is woken once for
// each mark.
void Card::LoseMarkOfDeath() {
  if (!hasMarkOfDeath) return;
  hasMarkOfDeath = false;
  WakeItem(ItemName::Deathmark);
}

// ---------------------------------------------------------------- leaving

Co Card::CoRemoveCard(bool forceDissolve, bool forceRemove, bool shouldInstantlyRemove) {
  // Stickers and items are waited for below, and a second removal may be asked for meanwhile; it
  // ends here. The flags are set before the first wait, so whatever runs during it already sees a
  // dead card.
  if (isLeaving) co_return;
  isLeaving = true;
  isDraggable = false;
  isDead = true;
  // Removal abilities run while the card still has its place and its stickers; both are taken away
  // further down.
  co_await Stickers().CoActAt(StickerAbilityController::Moment::Removal, this);
  if (!stickers.IsEmpty()) co_await Stickers().CoCardWithStickerRemoved(this);
  LoseMarkOfDeath();
  // Has to be asked before LaneAndSlotClear empties the backpack.
  if (forceDissolve && isBoss() &&
      Board().GetPlayerCardSlot(SlotType::backpack)->currentCard == Ref<Card>(this))
    Achieve(Achievement::achievement13);
  LaneAndSlotClear();
  if (CanUseItem(ItemName::Soulflame)) co_await Items().CoSoulFlame(this);
  // Only a forced dissolve counts as a defeat; a monster removed in another way adds nothing to
  // the totals.
  if (forceDissolve) {
    if (isMonsterCard()) ++Game().defeatedMonsters;
    if (isBoss()) {
      if (!Game().heroIsDead) PlayCue(MusicName::BossDefeated);
      ++Game().bossesDefeated;
      AchieveForDefeatedBoss(cardData->cardBossType);
    }
  }
  GiveStickersBack();
  if (const Ref<ToolTipButton> tooltip = Get<ToolTipButton>()) tooltip->CancelTooltip();
  // The animation runs on its own and pools the object when it ends, so the caller goes on after
  // one frame while the card is still burning.
  if (shouldInstantlyRemove)
    Pool::Named("Game").GiveBack(object);
  else
    Start(this, CoRemoveAnimation(forceDissolve, forceRemove));
  co_await NextFrame();
}

// A held card goes where it is held. One that strikes leaves first, and would dive under what it strikes.
// What breaks in a hand waits there till the monster above it has burnt, and lies below the next card.
Co Card::CoRemoveAnimation(bool forceDissolve, bool forceRemove) {
  const bool isBroken =
      currentPlayerCardSlot && value == 0 && (cardClass == CardClass::shield || isMonsterCard());
  object->GetOrAdd<CanvasGroup>()->isHitByPointer = false;  // its place takes the next card
  if (isBroken)
    co_await CoLetSee(0.6f);
  else if (object->Parent() != Game().dragAnchor)
    object->SetParent(Hud().cardRemoveAnchor);
  // `forceRemove` wins over `forceDissolve`. With neither set, as for consumed cards, monsters
  // dissolve and the others fade.
  if (forceRemove || (!forceDissolve && !isMonsterCard()))
    co_await cardUI->CoFadeOutCard(0.3f);
  else
    co_await cardUI->CoDissolveCard();
  if (cardClass != CardClass::hero) Pool::GiveBack(object);  // what is still on its way asks for the hero
}

// The immediate way out: no sticker abilities, no defeat counts and no animation.
void Card::RemoveCard() {
  isDraggable = false;
  isDead = true;
  LoseMarkOfDeath();
  LaneAndSlotClear();
  GiveStickersBack();
  Pool::Named("Game").GiveBack(object);
}

// A slot is emptied only if it still holds this card, so a successor already lying there stays.
// The hero's slot is not among these; CoRemovePlayerCard clears it.
void Card::LaneAndSlotClear() {
  for (const Ref<LaneController>& lane : Board().lanes) {
    if (!lane->currentLaneCards.Contains(this)) continue;
    lane->RemoveCardFromLane(this);
    lane->UpdateCardOrder();
  }
  for (const SlotType type : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
    if (const Ref<PlayerCardSlot> slot = Board().GetPlayerCardSlot(type);
        slot->currentCard == Ref<Card>(this))
      slot->currentCard = nullptr;
}

Co Card::CoRemovePlayerCard() {
  isLeaving = true;
  Board().GetPlayerCardSlot(SlotType::hero)->currentCard = nullptr;
  object->SetParent(Hud().cardRemoveAnchor);
  object->GetOrAdd<CanvasGroup>()->isHitByPointer = false;  // its place takes the next card
  object->SetAsLastSibling();
  isDraggable = false;
  isDead = true;
  co_await Seconds(0.4f);
  PlaySound(SoundName::PlayerDie);
  Game().dealerAnimationController->PlayAnimation(DealerAnimationController::DealerAnimationType::won);
  if (App::IsDrawing()) {
    const Ref<SceneObject> animation = Pool::Named("Game").Take("PlayerDeathAnim", object->Parent());
    animation->SetPosition(object->Position() + Vector3(0, 0.5f));
    animation->SetLocalScale(1.5f);
    animation->Get<MovieClip>()->GoToAndPlay(1);
  }
  // The hero's object is not pooled here; CoClearBoard gives it back through `heroCard`.
  co_await cardUI->CoDissolveCard();
}

// `speed` divides every duration, so zero or less is replaced by 1. At speed 2 the first wait
// takes 0.1 seconds and the flight 0.4.
Co Card::CoReturnToDeckAnimation(float speed, bool shouldUpdateDeckDisplay) {
  if (speed <= 0) speed = 1;
  // Keeps CoCheckForHiddenCard from turning the card up again while it is on its way out.
  isFlyingOff = true;
  co_await Seconds(0.2f / speed);
  StopTweens(object);
  object->SetParent(Game().dragAnchor);
  if (!isHidden) co_await cardUI->CoToggleCardSide(false, speed, 0.2f, false);

  const Ref<SceneObject> target = Game().deckCards.IsEmpty() ? Game().deckAnchor : Game().deckCards.Last();
  const Held<Tween> flight =
      TweenPosition(object, target->Position(), 0.8f / speed)->SetEase(Ease::InOutSine);
  TweenAngles(object, {-80, -50, float(Chance::Range(-3, 3))}, 0.5f / speed)->SetEase(Ease::InOutSine);
  // The delay of 0.3 and the 0.5 of shrinking end together with the flight's 0.8, so waiting for
  // the flight covers all three tweens.
  TweenScale(object, 0, 0.5f / speed)->SetEase(Ease::InOutSine)->SetDelay(0.3f / speed);
  co_await flight;
  if (shouldUpdateDeckDisplay) {
    Game().AddDeckCard();
    Hud().UpdateDeckText();
  }
  RemoveCard();
}

// ---------------------------------------------------------------- the saved run

Held<CardSaveData> Card::GetCardSaveData() const {
  const Held<CardSaveData> saved = New<CardSaveData>();
  saved->cardData = GetCardData();
  if (currentLane)
    saved->indexInLane = std::max(0, currentLane->currentLaneCards.IndexOf(const_cast<Card*>(this)));
  saved->isConsumed = isConsumed;
  saved->isDraggable = isDraggable;
  saved->lanePositionIndex = lanePositionIndex;
  saved->isAttackable = isAttackable;
  saved->isDamaged = isDamaged;
  saved->hasBeenUsed = hasBeenUsed;
  saved->hasMarkOfDeath = hasMarkOfDeath;
  saved->isDead = isDead;
  saved->hasAnvil = hasAnvil;
  saved->isHidden = isHidden;
  saved->cardActionAmountCounter = cardActionAmountCounter;
  saved->hasBeenRevealed = hasBeenRevealed;
  // The copied data holds the live value, so the starting one is saved beside it: a card raised
  // from 5 to 8 saves 8 there and 5 here.
  saved->firstValue = cardData->value;
  return saved;
}

void Card::Restore(Held<CardSaveData> saved) {
  isDraggable = saved->isDraggable;
  isConsumed = saved->isConsumed;
  isHidden = saved->isHidden;
  isAttackable = saved->isAttackable;
  isDamaged = saved->isDamaged;
  hasBeenUsed = saved->hasBeenUsed;
  hasMarkOfDeath = saved->hasMarkOfDeath;
  isDead = saved->isDead;
  hasAnvil = saved->hasAnvil;
  lanePositionIndex = saved->lanePositionIndex;
  cardActionAmountCounter = saved->cardActionAmountCounter;
  hasBeenRevealed = saved->hasBeenRevealed;
  // Puts the starting value back into `cardData`, which Setup has filled with the live one;
  // `value` itself stays. A saved 0 falls back to the maximum.
  cardData->value = saved->firstValue > 0 ? saved->firstValue : maxHealth;
  cardUI->ToggleConsumed(isConsumed);
  cardUI->ToggleDeathMark(hasMarkOfDeath);
  cardUI->ToggleCardSide(isHidden);
}
