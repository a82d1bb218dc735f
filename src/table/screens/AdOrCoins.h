#pragma once
#include "platform/base/Pending.h"
#include "services/RewardedAd.h"
#include "table/screens/CurrencySelectionMenuController.h"

// A price that an advertisement pays as well. Who has the coins is asked which it shall be; who hasn't
// watches. The coins are taken only by `Take`, in the frame in which the player gets what he pays for. If it
// never comes to that, as when midnight has passed meanwhile, what he has watched pays the next time.
//
//   const Held<AdOrCoins> payment = AdOrCoins::Ask(Coin::currency, 300, Placement::Weekly_Restart);
//   co_await payment;
//   if (payment->isAgreed) ...
class AdOrCoins : public Pending {
 public:
  using Coin = CurrencySelectionData::CurrencySelectionType;  // `currency` is gold

  bool isAgreed = false;  // watched, or the coins are there to be taken
  bool isWatched = false;
  bool isCalledOff = false;  // he was asked, and has chosen neither
  void Take();               // doesn't save
  ~AdOrCoins() override;
  static Held<AdOrCoins> Ask(Coin coin, int fee, RewardedAd::Placement placement);

 private:
  static Co CoAsk(Held<AdOrCoins> payment, RewardedAd::Placement placement);
  Coin coin = Coin::currency;
  int fee = 0;
  bool isTaken = false;
};
