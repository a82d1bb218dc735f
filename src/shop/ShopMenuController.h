#pragma once
#include "app/Menu.h"
#include "platform/base/DateTime.h"
#include "platform/base/Event.h"
#include "playerdata/RecordEvents.h"
#include "playerdata/ShopData.h"
#include "shop/ShopGoods.h"

class Button;
class MerchantTransitionController;
class ScrollView;
class ShopOfferRow;
class Text;

// The merchant's shop, behind her curtain: the player's gold and treasure, a row for each offer, and the time
// until there are others. `ShopOffers` knows what is offered, each row sells its own.
//
// One thing is sold at a time. As long as the player chooses how to pay, watches an advertisement, waits for
// the store or unpacks what he has bought, no other button sells, the rows stay, and the shop stays open.
//
// This file's other half is ShopCurtain.cpp: how the shop opens and closes.
class ShopMenuController : public Menu {
 public:
  FIELDS(ShopMenuController, Menu)
  static inline Event<> OnUpdateCurrency;  // captions follow: there are new amounts, or prices
  static inline Event<>& OnUpdateCurrencyUI = RecordEvents::OnMoneyChanged;
  static inline Event<>& OnSpellVariantUnlocked = RecordEvents::OnVariantDrawn;
  // The open one, which unpacks what is paid for with money, perhaps days ago.
  static inline Ref<ShopMenuController> unpacker;

  FIELD(Ref<Text>, goldText, currencyText, refreshText, refreshButtonText);
  FIELD(Ref<Button>, refreshButton);
  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<SceneObject>, topLeftFrontCurtain, topRightFrontCurtain, Zedora, artFront, artBack);
  FIELD(List<Ref<SceneObject>>, leftCurtains, rightCurtains);
  Ref<MerchantTransitionController> merchantTransitionController;
  bool canPlayIntro = false;
  List<Ref<SceneObject>> shopListItems;  // the rows, and what holds two of them
  Routine timerUpdateRoutine;

  void Display() override;
  void Close() override;

  // ---- the list
  void RefreshShop(bool isAutomaticRefresh);
  void AutomaticRefresh();  // a new period has begun
  void ForceRefresh();      // within one
  void UseShopRefresh();    // the player watches an advertisement for it
  void RestoreShop();       // as it was left
  void RedundandOfferCheck();
  void ToggleRefreshButton();

  // ---- what the rows ask for
  void Sell(Co purchase);        // nothing happens while something else is sold, or has just come there
  void Unpack(ShopGoods goods);  // also shows what has become of the offers
  bool IsSelling() const;        // or unpacking
  bool IsUnpacking() const { return IsRunning(unpacking); }
  void UpdateCurrencyUI();
  void DisplayCoinAnimation();
  void DisplayGemAnimation();

 protected:
  void OnResumed() override;

 private:
  void ShowOffers();
  void AddOffer(const Held<ShopItemData>& offer);
  void RemoveRows();
  void RedrawRows();
  void HandleOnUpdateCurrencyUI();
  void HandleOnSpellVariantUnlocked();
  void StartCountdown();
  Co CoUpdateRefreshTimer();
  Co CoCountAnew();
  Co CoShopRefresh();
  Co CoUnpack();
  Co CoUnpackOne(ShopGoods goods);

  Co CoSetup();
  Co CoRequestDate();
  void ChooseList();
  Co CoLeafThrough();
  Co CoDisplayCurtainIntro();
  Co CoClose();

  DateTime openedAt;            // the trusted date, local: also of coming back from a phone's sleep
  double secondsAtOpening = 0;  // of the game's clock, then
  bool isReady = false;         // the curtain has opened
  Ref<SceneObject> shield;      // keeps the finger off the tavern while the curtain moves
  Ref<SceneObject> pair;        // the card and the item side by side
  List<Ref<ShopOfferRow>> rows;
  List<ShopGoods> toUnpack;
  Routine sale, unpacking;
  double changedAt = -1;  // seconds of play, when other wares may have come under the finger
};
