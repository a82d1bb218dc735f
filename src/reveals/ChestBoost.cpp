/*
 * Offers, before a chest is opened, to make it hold card art or a variant for a payment.
 * `OfferBoostNowAndThen` decides whether to ask, and `CoOfferBoost` blocks the chest's taps and
 * brings up the two buttons. Either answer ends in `CoHideBoostUI`, which gives the taps back; a
 * payment that is called off leaves the offer standing. The result is `chestIsBoosted`, which
 * `Promised` reads when the chest is opened.
 */
#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Particles.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/BallancingData.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "reveals/ChestUnlockMenuController.h"
#include "table/cards/TextUtility.h"
#include "table/screens/AdOrCoins.h"

// Before its first tap a chest may offer to hold card art or a variant, for an advertisement or some
// treasure.

static constexpr int fee = BallancingData::chestBoostFee;

void ChestUnlockMenuController::OfferBoostNowAndThen() {
  Unlocks& unlocks = *Player().unlocks;
  // A forced variant counts only while one is left to win, the same rule as in `Promised`.
  const bool holdsOneAnyway = chestIsBoosted || (shouldForceVariant && unlocks.CanUnlockVariant());
  if (holdsOneAnyway ||
      ChestManager::Instance->DetermineLootPhase() == ChestManager::LootPhase::Phase1_Onboarding)
    return;
  const bool isLucky = Chance::Range(1, 101) < BallancingData::chestBoostChance;
  const bool hasAd = AdsMediationManager::Instance && AdsMediationManager::Instance->IsRewardedReady();
  // An advertisement must be ready even though treasure would pay, too, and there must be art or a
  // variant left, or the promise would be empty.
  if (isLucky && hasAd && (unlocks.CanUnlockSkin() || unlocks.CanUnlockVariant()))
    Start(this, CoOfferBoost());
}

Co ChestUnlockMenuController::CoOfferBoost() {
  PlaySound(FMODAudioManager::FMODSoundEvent::OfferOpen);
  LetTap(false);
  ShowOdds(false);
  LetBoostAnswer(false);
  boostParticle->SetEnabled(true);
  boostConfirmButtonText->SetText(Localization::Get("button.confirm") + "<br>(" +
                                  TextUtility::GetAdsDisplayTextWithTreasure(1, fee) + ")");
  boostBlocker->SetActive(true);
  for (const Ref<SceneObject>& part : BoostParts()) {
    part->SetActive(true);
    part->SetLocalScale(0);
  }
  TweenFade(headlineBg, 0.5f, 0.2f);
  // Each part waits for the one before it, so the three take about 0.9 seconds, and the buttons
  // answer only after that.
  for (const Ref<SceneObject>& part : BoostParts())
    co_await TweenScale(part, part == boostHeadline->object ? 1 : 0.85f, 0.3f);
  LetBoostAnswer(true);
}

Co ChestUnlockMenuController::CoHideBoostUI() {
  LetBoostAnswer(false);
  TweenFade(headlineBg, 0, 0.2f);
  boostBlocker->SetActive(false);
  for (const Ref<SceneObject>& part : BoostParts()) co_await TweenScale(part, 0, 0.3f);
  for (const Ref<SceneObject>& part : BoostParts()) part->SetActive(false);
  ShowOdds(true);
  LetTap(true);
}

List<Ref<SceneObject>> ChestUnlockMenuController::BoostParts() const {
  return {boostHeadline->object, boostCancleButton->object, boostConfirmButton->object};
}

void ChestUnlockMenuController::LetBoostAnswer(bool answers) {
  for (const Ref<Button>& button : {boostCancleButton, boostConfirmButton}) button->SetInteractable(answers);
}

void ChestUnlockMenuController::CancleBoost() {
  boostParticle->Stop();
  Start(this, CoHideBoostUI());
}

void ChestUnlockMenuController::Boost() { Start(this, CoBoost()); }

// Neither button answers again until it is paid or called off. What was paid stays with the chest.
Co ChestUnlockMenuController::CoBoost() {
  LetBoostAnswer(false);
  const Held<AdOrCoins> payment =
      AdOrCoins::Ask(AdOrCoins::Coin::treasure, fee, RewardedAd::Placement::Chest_Boost);
  co_await payment;
  // Called off, the offer stays and can be answered again; refused, it closes as if it had been
  // cancelled. Nothing is taken in either case.
  if (payment->isCalledOff) co_return LetBoostAnswer(true);
  if (!payment->isAgreed) co_return CancleBoost();
  payment->Take();
  chestIsBoosted = true;
  if (waitingChest) waitingChest->shouldBeBoosted = true;  // also if it is shown again
  // Saved after both marks are set, so the save knows the waiting chest's promise.
  Player().Save();
  Start(this, CoHideBoostUI());
}
