#pragma once
#include <optional>
#include <string>

#include "platform/base/Fields.h"
#include "platform/device/Services.h"
#include "platform/objects/Component.h"

class WaitOverlay;

// Purchases with money: the one way to the phone's store. Whoever sells something calls `Buy` and watches
// `currentPurchaseState`. What was paid for is given here, when the store says so, whatever has become of the
// row that sold it (StoreGoods.h): also days later, when a parent has agreed.
class TavroIAPManager : public Manager<TavroIAPManager> {
 public:
  FIELDS(TavroIAPManager)
  ENUM(PurchaseType, smallpack, bigpack, massivepack, boosterpack, starterpack, chestpack, vevozoupgrade1,
       vevozoupgrade2, vevozoupgrade3, hero)  // the names are the store's
  ENUM(PurchaseState, purchaseRequested, purchaseInProgress, purchaseCompleted, purchaseFailed)

  PurchaseState currentPurchaseState = PurchaseState::purchaseRequested;  // of the last purchase
  List<StoreService::Product> products;                                   // none until the store has answered
  bool isInit = false;
  FIELD(float, longestWaitSeconds) = 300;  // for a store that says nothing

  ~TavroIAPManager() override;
  void InitIAPManager();  // once the player's records are there, and again until the store has answered
  void Buy(PurchaseType purchaseType);
  std::string GetLocalizedPriceForPurchaseType(PurchaseType purchaseType) const;  // "" when it isn't sold
  void ToggleInterfaceLock(bool isLock);

 protected:
  void OnInstanceCreated() override;

 private:
  void OnInitializeStoreComplete(const std::string& error, const List<std::string>& invalidProducts);
  void OnTransactionStateChange(const StoreService::Transaction& transaction);
  Co CoTakeLater(StoreService::Transaction transaction);
  void UnlockPurchase(PurchaseType purchaseType, const StoreService::Transaction& transaction);
  Co CoBuy(std::string id);
  Co CoFinishOlderOnes();
  Co CoWaitForAnswers();
  Co CoFinish(std::string id);
  void EndWaiting(PurchaseType purchaseType, PurchaseState state);  // when it is this one that is waited for
  void Fail(PurchaseType purchaseType, bool isPlayerTold);

  std::optional<PurchaseType> waitedFor;
  List<StoreService::Transaction> early;  // told before the store was ready
  List<Routine> finishing;                // payments in the store: each runs until that has answered
  std::unique_ptr<WaitOverlay> overlay;
  Routine purchase;
};
