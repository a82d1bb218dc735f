/*
 * Settles whether a price is paid with coins or by an advertisement, and keeps the answer until
 * the buyer gets his goods. Ask returns at once while CoAsk goes on by itself and fills in the
 * answer. Take then charges the coins, and the destructor credits an advertisement that was
 * watched but never used.
 */
#include "table/screens/AdOrCoins.h"

#include "platform/device/Services.h"
#include "playerdata/Player.h"

Held<AdOrCoins> AdOrCoins::Ask(Coin coin, int fee, RewardedAd::Placement placement) {
  const Held<AdOrCoins> payment = New<AdOrCoins>();
  payment->coin = coin;
  payment->fee = fee;
  Start(LastingOwner(), CoAsk(payment, placement));
  return payment;
}

Co AdOrCoins::CoAsk(Held<AdOrCoins> payment, RewardedAd::Placement placement) {
  const PersistentDataManager& player = Player();
  const int owned = payment->coin == Coin::treasure ? player.generalSaveData->treasure
                                                    : player.unlocks->pouchState->currentFill;
  Coin choice = Coin::ads;
  // With a fee of 300, owning 300 brings up the choice, while 299 leads straight to the
  // advertisement.
  if (owned >= payment->fee) {
    const auto chooser =
        CurrencySelectionMenuController::Ask({{Coin::ads, 1}, {payment->coin, payment->fee}});
    co_await Until([chooser] { return chooser->IsAnswered(); });
    choice = chooser->selectedType;
  }
  if (choice == Coin::ads) {
    const Held<RewardedAd> ad = RewardedAd::Show(placement);
    co_await ad;
    payment->isWatched = ad->isWatched;
  }
  payment->isAgreed = payment->isWatched || choice == payment->coin;
  payment->isCalledOff = choice == Coin::canceled;
  // Comes last, since whoever waits reads the flags once the wait is over.
  payment->End();
}

AdOrCoins::~AdOrCoins() {
  if (isWatched && !isTaken && AdsMediationManager::Instance) AdsMediationManager::Instance->PayNextOne();
}

void AdOrCoins::Take() {
  // Set even when no coins are due, as it keeps the destructor from crediting a used
  // advertisement.
  isTaken = true;
  if (isWatched || !isAgreed) return;
  PersistentDataManager& player = Player();
  if (coin == Coin::currency) return player.unlocks->RemoveGoldFromVevozo(fee);
  player.ChangeTreasure(-fee);
}
