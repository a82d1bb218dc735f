#include "shop/TavroIAPManager.h"

#include <cstdio>

#include "app/UIUtility.h"
#include "app/WaitOverlay.h"
#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/text/Localization.h"
#include "playerdata/OneSave.h"
#include "playerdata/PaymentData.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "services/AnalyticsManager.h"
#include "services/CloudSaveManager.h"
#include "shop/ShopMenuController.h"
#include "shop/StoreGoods.h"

DESCRIBE(TavroIAPManager)

using Transaction = StoreService::Transaction;

TavroIAPManager::~TavroIAPManager() = default;

void TavroIAPManager::OnInstanceCreated() {
  Services::store->onTransaction.Join(
      this, [this](const Transaction& transaction) { OnTransactionStateChange(transaction); });
  RecordEvents::OnLoaded.Join(this, [this] { InitIAPManager(); });
}

void TavroIAPManager::InitIAPManager() {
  Log("Starting IAP");
  if (!Services::store->IsAvailable()) return;
  // Whose game it will be is asked before anything is paid into it.
  if (CloudSaveManager::Instance) CloudSaveManager::Instance->AskAgain();
  const Ref<TavroIAPManager> manager = this;
  Services::store->Start(ValuesOf<PurchaseType>().Select([](PurchaseType type) { return NameOf(type); }),
                         [manager](const std::string& error, const List<std::string>& invalidProducts) {
                           if (manager) manager->OnInitializeStoreComplete(error, invalidProducts);
                         });
}

static bool IsGiven(const std::string& payment) {
  return Records().unfinishedPayments.Contains(payment) || Records().finishedPayments.Contains(payment);
}

void TavroIAPManager::OnInitializeStoreComplete(const std::string& error,
                                                const List<std::string>& invalidProducts) {
  for (const std::string& id : invalidProducts) Log("the store doesn't know " + id);
  if (!error.empty()) {
    Log("Store initialization failed with error. Error: " + error);
    return;
  }
  isInit = true;
  products = Services::store->Products();
  Log("the store has " + std::to_string(products.Count()) + " products");
  ShopMenuController::OnUpdateCurrency.Raise();
  List<Transaction> waiting = std::exchange(early, {});
  for (const Held<PaymentData>& payment : Records().payments)  // of the game that he had before this one
    if (!IsGiven(payment->id))
      waiting.Add({payment->productId, StoreService::State::Purchased, "", payment->id});
  for (const Transaction& transaction : waiting) OnTransactionStateChange(transaction);
}

// ---------------------------------------------------------------- a purchase

void TavroIAPManager::Buy(PurchaseType purchaseType) {
  if (currentPurchaseState == PurchaseState::purchaseInProgress) return;
  Log("Buy: " + NameOf(purchaseType));
  currentPurchaseState = PurchaseState::purchaseInProgress;
  waitedFor = purchaseType;
  KeepOrder(purchaseType);
  ToggleInterfaceLock(true);
  const std::string id = NameOf(purchaseType);
  if (!products.Any([&](const StoreService::Product& product) { return product.id == id; })) {
    if (products.IsEmpty()) InitIAPManager();  // there may be a network by now: the next tap buys
    return Fail(purchaseType, true);
  }
  purchase = Start(this, CoBuy(id));
}

Co TavroIAPManager::CoBuy(std::string id) {
  co_await CoFinishOlderOnes();
  Services::store->Buy(id);
  co_await Seconds(longestWaitSeconds);
  Log("the store hasn't answered: what comes later is given all the same");
  if (waitedFor) EndWaiting(*waitedFor, PurchaseState::purchaseFailed);
}

// The store sells nothing again as long as the last payment for it isn't finished there. What is on its way
// is waited for; what has failed, or was never answered, is tried again.
Co TavroIAPManager::CoFinishOlderOnes() {
  co_await CoWaitForAnswers();
  for (const Routine& silent : std::exchange(finishing, {})) Stop(silent);
  for (const std::string& payment : List(Records().unfinishedPayments))
    finishing.Add(Start(this, CoFinish(payment)));
  co_await CoWaitForAnswers();
}

Co TavroIAPManager::CoWaitForAnswers() {
  constexpr double longestWait = 2;
  const double end = Clock::Seconds() + longestWait;
  co_await Until([this, end] { return !finishing.Any(IsRunning) || Clock::Seconds() >= end; });
}

// What is paid for is saved at once, and into the game that the player goes on with: or it isn't taken yet.
static bool CanBeTaken(const Transaction& transaction) {
  const Ref<CloudSaveManager> cloud = CloudSaveManager::Instance;
  const bool mayBeReplaced = cloud && cloud->MayReplaceRecords();
  return !OneSave::IsPostponing() && !(transaction.state == StoreService::State::Purchased && mayBeReplaced);
}

void TavroIAPManager::OnTransactionStateChange(const Transaction& transaction) {
  if (!isInit) return early.Add(transaction);
  if (!CanBeTaken(transaction)) {
    Start(this, CoTakeLater(transaction));
    return;
  }
  int type = 0;
  if (!NamesOf<PurchaseType>().Find(transaction.productId, type)) {
    LogError("the store tells of an unknown product: " + transaction.productId);
    return;
  }
  const PurchaseType purchaseType = PurchaseType(type);
  switch (transaction.state) {
    case StoreService::State::Purchased:
      Log("Buy product with id:" + transaction.productId + " finished successfully.");
      return UnlockPurchase(purchaseType, transaction);
    case StoreService::State::Failed:
    case StoreService::State::Cancelled:
      Log("Buy product with id:" + transaction.productId + " failed with error. Error: " + transaction.error);
      return Fail(purchaseType, transaction.state == StoreService::State::Failed);
    case StoreService::State::Deferred:
      return EndWaiting(purchaseType, PurchaseState::purchaseFailed);
    case StoreService::State::Purchasing:
      return;
  }
}

Co TavroIAPManager::CoTakeLater(Transaction transaction) {
  while (!CanBeTaken(transaction)) co_await NextFrame();
  OnTransactionStateChange(transaction);
}

static void KeepPayment(const Transaction& transaction, const ShopGoods& goods) {
  const Held<PaymentData> payment = New<PaymentData>();
  payment->id = transaction.id;
  payment->productId = transaction.productId;
  if (goods.hero) payment->hero = goods.hero->heroName;
  Records().payments.Add(payment);
  if (AnalyticsManager::Instance) AnalyticsManager::Instance->ReportPurchase(transaction);
}

// The store tells of a payment until it is finished there, and now and then once more. The save knows those
// whose goods it holds already.
void TavroIAPManager::UnlockPurchase(PurchaseType purchaseType,
                                     const StoreService::Transaction& transaction) {
  List<std::string>& unfinished = Records().unfinishedPayments;
  if (Records().finishedPayments.Remove(transaction.id)) unfinished.Add(transaction.id);
  if (unfinished.Contains(transaction.id)) {
    Fail(purchaseType, true);  // whoever waits has bought nothing new
  } else {
    const OneSave together;
    // One that has followed the player from another game is in the list, and was reported then.
    const Held<PaymentData> known =
        Records().payments.Find([&](const auto& one) { return one->id == transaction.id; });
    if (known && purchaseType == PurchaseType::hero) OrderAgain(known->hero);
    const std::optional<ShopGoods> goods = GrantStoreGoods(purchaseType);
    if (!goods) return Fail(purchaseType, true);
    unfinished.Add(transaction.id);
    if (!known) KeepPayment(transaction, *goods);
    Records().hasMadeFirstPurchase = true;
    EndWaiting(purchaseType, PurchaseState::purchaseCompleted);
  }
  finishing.Add(Start(this, CoFinish(transaction.id)));
}

static void MarkFinished(const std::string& id) {
  if (!Records().unfinishedPayments.Remove(id)) return;
  Records().finishedPayments.Add(id);
  Player().Save();
}

// Never before the goods are on the disk: otherwise the phone's end could take them, and nobody would know.
Co TavroIAPManager::CoFinish(std::string id) {
  co_await Until([] { return Files::IsOnDisk(Player().saveFileName); });
  if (!Records().unfinishedPayments.Contains(id)) co_return;  // another save was loaded: it gets them anew
  const auto isAnswered = std::make_shared<bool>(false);
  Services::store->Finish(id, {this, [id, isAnswered](const std::string& error) {
                                 *isAnswered = true;
                                 if (!error.empty()) return Log("the store can't finish it yet: " + error);
                                 MarkFinished(id);
                               }});
  co_await Until([isAnswered] { return *isAnswered; });
}

void TavroIAPManager::Fail(PurchaseType purchaseType, bool isPlayerTold) {
  if (waitedFor != purchaseType) return;
  ForgetOrder(purchaseType);
  EndWaiting(purchaseType, PurchaseState::purchaseFailed);
  if (isPlayerTold)
    UIUtility::DisplayNativeMessage(Localization::Get("unlock.error.title"),
                                    Localization::Get("unlock.error.message"));
}

void TavroIAPManager::EndWaiting(PurchaseType purchaseType, PurchaseState state) {
  if (waitedFor != purchaseType) return;
  waitedFor.reset();
  currentPurchaseState = state;
  Stop(purchase);
  ToggleInterfaceLock(false);
}

void TavroIAPManager::ToggleInterfaceLock(bool isLock) {
  overlay = isLock ? std::make_unique<WaitOverlay>() : nullptr;
  UIUtility::ToggleButtons(!isLock, "button");
}

// ---------------------------------------------------------------- what is shown

std::string TavroIAPManager::GetLocalizedPriceForPurchaseType(PurchaseType purchaseType) const {
  const std::string id = NameOf(purchaseType);
  const int index = products.FindIndex([&](const StoreService::Product& one) { return one.id == id; });
  if (index < 0) return "";
  const StoreService::Product& product = products[index];
  const std::string& text = product.priceText;
  const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  std::string price;
  for (size_t i = 0; i < text.size();
       ++i) {  // points and commas count only within the number: not in "Rs. 99"
    const bool isWithin = i > 0 && i + 1 < text.size() && isDigit(text[i - 1]) && isDigit(text[i + 1]);
    if (isDigit(text[i]) || ((text[i] == '.' || text[i] == ',') && isWithin)) price += text[i];
  }
  if (price.empty()) {  // the digits are those of a script that our letters lack
    if (product.price <= 0) return text;
    char number[32];
    std::snprintf(number, sizeof number, "%.2f", product.price);
    price = number;
  }
  return price + " " + product.currency;
}
