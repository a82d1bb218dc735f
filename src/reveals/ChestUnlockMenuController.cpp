/*
 * Shows a chest, lets the player tap it open, grants what is in it and sends the loot away.
 * `Display` sets the source and hangs up the screen; `Open` counts the taps down and starts
 * `CoOpen`, where `TakeOut` fixes `rewardType` and `Grant` books it before `ShowLoot` shows the
 * card. `CoOpen` then sets `canEnd`, and the next tap runs `CoEnd`. `Promised` is the common
 * source for the odds shown and for the reward given, so the two agree.
 */
#include "reveals/ChestUnlockMenuController.h"

#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "gamedata/ListExtensions.h"
#include "gamedata/Names.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Particles.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Gains.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/screens/RunMenu.h"
#include "table/screens/UIController.h"
#include "widgets/SineWaveRotation.h"

DESCRIBE(ChestUnlockMenuController)

void ChestUnlockMenuController::OnCreated() {
  Reveal::OnCreated();
  dropChancesButton->onClick.Join(this, [this] { DisplayOdds(); });
  boostConfirmButton->onClick.Join(this, [this] { Boost(); });
  boostCancleButton->onClick.Join(this, [this] { CancleBoost(); });
}

void ChestUnlockMenuController::Display(Held<CardData> chestCardData, ChestManager::ChestSource source,
                                        bool isShrinkingAway) {
  // These are set before the way out below, because `TakeOut` draws by the source and `Grant` asks
  // whether the chest belongs to a run.
  chestSource = source;
  isShopAnimation = isShrinkingAway;
  isChestFromRegularGame = !isShopAnimation;
  if (!RunMenu::HasPlayer()) {  // nobody is there to tap it
    TakeOut();
    TakeProgressStep();
    isDone = true;
    return Destroy(object);
  }
  // Outside the game scene the particles and the loot card are taken from the pool "Main" instead.
  if (!LoadManager::Instance || LoadManager::Instance->GetCurrentScene() != "GameScene") pool = "Main";
  HangUp("ChestUnlockMenu", true, boostCancleButton);
  Darken(0.6f);
  chestCard->Setup(New<CardData>(CardClass::chest, 0, chestCardData->cardType), false);
  GrowIn(chestCard->object);
  dropChancesButton->object->SetLocalScale(0);
  ShowOdds(true);
  variantText->object->SetLocalScale(0);
  PlaySound(SoundName::CardSelect);
  // Comes last, as an offer switches the taps off again and hides the odds that were just brought
  // up.
  OfferBoostNowAndThen();
}

void ChestUnlockMenuController::ShowOdds(bool isShown) {
  // The tween of an earlier call may still run, as when an offer follows `Display` at once; two of
  // them would pull the scale both ways.
  StopTweens(dropChancesButton->object);
  TweenScale(dropChancesButton->object, isShown ? 0.75f : 0, isShown ? 0.5f : 0.3f);
}

// Whoever has paid for a chest, or for what it promises, is told its own.
void ChestUnlockMenuController::DisplayOdds() {
  const bool hasOwn = chestSource == ChestManager::ChestSource::Purchase || !Promised().IsEmpty();
  OnOddsWanted.Raise(hasOwn ? this : nullptr);
}

ChestManager::ChestTooltipOdds ChestUnlockMenuController::Odds() const {
  const List<RewardType> promised = Promised();
  if (promised.IsEmpty())
    return ChestManager::Instance->GetChestTooltipOdds(chestSource,
                                                       ChestManager::TooltipOddsMode::EffectiveRightNow);
  const auto share = [&](RewardType type) {
    // One promised type shows 100, two show 50 each, and a type that isn't promised shows 0.
    return promised.Contains(type) ? 100 / float(promised.Count()) : 0;
  };
  return {.variant = share(RewardType::Variant), .skin = share(RewardType::Skin)};
}

// ---------------------------------------------------------------- taps

void ChestUnlockMenuController::Open() {
  // Asked before the count goes down: at 1 this tap is the last one. Taps then stay off until
  // `CoOpen` has ended, since another one would start it again and draw a second reward. A tap
  // that collects switches them off for good, so `CoEnd` runs once.
  if (canEnd || openTaps <= 1) LetTap(false);
  if (canEnd) {
    Start(this, CoEnd());
    return;
  }
  --openTaps;
  Jolt(chestCard->object, scale);
  if (!isShopAnimation && GameController::Instance) GameController::Instance->ShakeScreen(5, 0.2f);
  CreateParticle(chestCard->object->Position());
  Device::Vibrate(Device::Haptic::Medium);
  if (openTaps > 0)
    PlaySound(SoundName::ChestTap);
  else
    Start(this, CoOpen());
}

void ChestUnlockMenuController::CreateParticle(Vector3 position) {
  const Ref<SceneObject> particle = Pool::Named(pool).Take("UIChestOpenParticle", object);
  particle->SetLocalScale(1.5f);
  particle->SetPosition(position);
}

// ---------------------------------------------------------------- what is in it

// A chest that promises more than is left to win gives what is drawn.
List<ChestManager::RewardType> ChestUnlockMenuController::Promised() const {
  // Worked out anew with each call from what is still left to win, so it must be asked before
  // `Grant` changes that. An empty list means that the draw counts. A forced variant goes first: a
  // chest that is also boosted then promises the variant alone.
  Unlocks& unlocks = *Player().unlocks;
  if (shouldForceVariant && unlocks.CanUnlockVariant()) return {RewardType::Variant};
  List<RewardType> better;
  if (chestIsBoosted && unlocks.CanUnlockSkin()) better.Add(RewardType::Skin);
  if (chestIsBoosted && unlocks.CanUnlockVariant()) better.Add(RewardType::Variant);
  return better;
}

ChestUnlockMenuController::Loot ChestUnlockMenuController::TakeOut() {
  // A promise replaces only the type of the draw. The drawn amounts then go unused, because
  // promised types are variants and card art, and `Grant` reads amounts only for gold and
  // treasure.
  ChestManager::ChestOpenResult drawn = ChestManager::Instance->OpenChest(chestSource);
  if (const List<RewardType> promised = Promised(); !promised.IsEmpty())
    drawn.rewardType = ListExtensions::GetRandom(promised);
  rewardType = drawn.rewardType;
  // The chest leaves the waiting list before `Grant`, which saves gold and treasure itself. The
  // other way round, that save would hold both the reward and a chest still to be opened.
  Records().pendingChestUnlockData.Remove(waitingChest);
  Log("Final reward type: " + NameOf(rewardType));
  return Grant(drawn);
}

ChestUnlockMenuController::Loot ChestUnlockMenuController::Grant(const ChestManager::ChestOpenResult& drawn) {
  if (rewardType == RewardType::Gold) {
    // With the minimum, a draw of 180 becomes 250, while 400 stays 400.
    const int gold = shouldRewardAtLeast250Gold ? std::max(drawn.gold, 250) : drawn.gold;
    // Empty for a chest from the shop, even while a run is going on: its gold goes to the pouch
    // but not into the run's earnings.
    const Ref<GameController> run = isChestFromRegularGame ? GameController::Instance : Ref<GameController>();
    if (run) {
      run->totalGoldEarnedFromScoreAndChest += gold;
      run->gameSaveController->KeepEarnings();
    }
    Player().unlocks->AddGoldToVevozo(gold);
    if (run) run->uiController->UpdateUI();
    return {New<CardData>(CardClass::currency, gold)};
  }
  if (rewardType == RewardType::Treasure) {
    Player().ChangeTreasure(drawn.treasure);
    // Unlike `AddGoldToVevozo`, the change of treasure is followed by a save of its own here.
    Player().Save();
    return {New<CardData>(CardClass::treasure, drawn.treasure)};
  }
  if (rewardType == RewardType::Variant) {
    const auto [spell, variant] = Player().UnlockSpellCardVariant();
    return {New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(spell)),
            variant, TextUtility::GetNewVariantText(spell, variant)};
  }
  // Whatever type is left is handled as card art. `std::exchange` returns the old flag, so the
  // event is raised only for the first piece, and only after the art has been picked.
  const bool isFirst = !std::exchange(Player().unlocks->skinsUnlocked, true);
  const Held<CustomCardData> art = Player().GetSkinCard();
  if (isFirst) OnFirstCardArt.Raise();
  // The set is read below without a check, so each piece of art that can be won has to belong to
  // one.
  const Held<CustomCardSetData> set = Player().unlocks->GetCustomCardSetDataFromCustomCardData(art);
  return {New<CardData>(art->cardClass, 0, art->cardType),
          {},
          Replace(Localization::Get("chestunlockmenu.skin"), "#setname",
                  Localization::Get(NameOf(set->customCardSetName) + ".name"))};
}

void ChestUnlockMenuController::ShowLoot(const Loot& loot) {
  lootCard = Pool::Named(pool).Take<Card>("Card", AnchorCenter);
  lootCard->Setup(loot.card, false);
  if (loot.variant != CardUI::CardVariant::normal) lootCard->cardUI->SetVariant(loot.variant);
  const Ref<SceneObject> card = lootCard->object;
  // The card comes from a pool and may still have this component from an earlier use.
  card->GetOrAdd<SineWaveRotation>()->canRotate = true;
  card->SetAsFirstSibling();
  card->SetPosition(chestCard->object->Position());
  card->SetLocalScale(0);
  TweenScale(card, scale, 0.2f);
  TweenLocalY(card, float(Chance::Range(30, 50)), 0.4f)->SetEase(Ease::OutBounce);
}

Co ChestUnlockMenuController::CoOpen() {
  PlaySound(SoundName::ChestOpen);
  PlaySound(SoundName::TreasureOpened);
  DisplayShine();
  ShowOdds(false);  // from now on they would be those of the next chest
  chestCard->cardUI->DissolveFace();
  co_await Seconds(0.8f);
  // Must come before the rest: it sets `rewardType`, which the bursts ask, and `ShowLoot` sets
  // `lootCard`, which both this method and `CoEnd` use.
  const Loot loot = TakeOut();
  ShowLoot(loot);
  if (rewardType == RewardType::Gold) {
    PlaySound(SoundName::PlayerGainsGold);
    Burst(UiParticleCoinPrefab, AnchorCenter->Position());
  }
  if (rewardType == RewardType::Treasure) Burst(UiParticleGemPrefab, AnchorCenter->Position());
  co_await Seconds(0.2f);

  tapButtonText->SetText(Localization::Get("chestunlockmenu.taptocollect"));
  CreateParticle(lootCard->object->Position());
  // Only variants and card art bring a text; for gold and treasure the background stays hidden.
  if (!loot.text.empty()) {
    variantText->SetText(loot.text);
    TweenScale(variantText->object, 1, 0.3f);
    TweenFade(unlockTextBg, 0.8f, 0.3f);
  }
  TakeProgressStep();
  // Without it the next tap would count as another try to open the chest instead of collecting the
  // loot.
  canEnd = true;
  LetTap(true);
}

// ---------------------------------------------------------------- it is collected

Co ChestUnlockMenuController::CoEnd() {
  for (const Ref<Image>& image : {overlay, shine}) TweenFade(image, 0, 0.3f);
  TweenFade(veil, 0, 0.65f);
  for (const Ref<SceneObject>& part : {tapButtonText->object, variantText->object, unlockTextBg->object})
    part->SetActive(false);
  boostParticle->Stop();

  const Ref<SceneObject> card = lootCard->object;
  PlaySound(SoundName::CardEnterDeck);
  TweenLocalY(card, card->LocalPosition().y + float(Chance::Range(10, 50)), 0.3f);
  TweenLocalAngles(card, {0, 0, float(Chance::Range(-3, 4))}, 0.3f);
  co_await Seconds(0.65f);
  // This chest left the list in `TakeOut`, so an empty list means that no other one waits.
  // Otherwise the call is left out.
  if (Records().pendingChestUnlockData.IsEmpty()) LetThrough();
  chestCard->object->SetActive(false);  // it has dissolved, but would still catch the finger

  const Ref<GameController> run = GameController::Instance;
  // The run is checked before anything is read from it, and the hero's card may be gone, too. If
  // one of these is missing, the loot shrinks where it is.
  const bool isWonByRun = !isShopAnimation && run && run->isWin && run->boardController->heroCard;
  const float seconds = Chance::Range(0.5f, 0.7f);
  if (isWonByRun)
    FlyToHero(seconds);
  else
    TweenScale(card, 0, seconds);
  PlaySound(SoundName::CardMoves);
  // The tenth of a second more lets the flight end, with its callback, before this screen is
  // destroyed.
  co_await Seconds(seconds + 0.1f);
  isDone = true;
  Destroy(object);
}

void ChestUnlockMenuController::FlyToHero(float seconds) {
  const Ref<SceneObject> card = lootCard->object;
  const Ref<Card> hero = GameController::Instance->boardController->heroCard;
  // Under the hero's parent the card no longer hangs on this screen; the callback below returns it
  // to the pool.
  card->SetParent(hero->object->Parent());
  // With 0.6 seconds the shrinking begins at 0.3, halfway through the flight, so the card is seen
  // at full size first.
  TweenScale(card, 0, seconds)->SetEase(Ease::InSine)->SetDelay(seconds / 2);
  TweenPosition(card, hero->object->Position(), seconds)->SetEase(Ease::InSine)->OnDone([card, hero] {
    // Given back before the checks, so the card returns to its pool even if the run or the hero
    // has gone during the flight. The run is looked up anew for the same reason, and `this` isn't
    // captured.
    Pool::GiveBack(card);
    const Ref<GameController> run = GameController::Instance;
    if (!run || !hero) return;
    run->DisplayCardBounceAnimation(hero, 1);
    run->CreateUIParticle("UIParticleTreasureSpark", hero->object->Position());
    PlaySound(SoundName::PlayerGainsGold);
    hero->cardUI->goldText->SetText(TextUtility::GetGoldAndPouchText(run->leftOverGold));
  });
}
