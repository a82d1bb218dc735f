/*
 * Keeps the list of offers on screen, counts down to its end, and runs purchases and their reveals
 * one at a time. ShopOffers holds the offers; when they change, the rows are either built anew by
 * ShowOffers or kept and redrawn by RedrawRows. A purchase enters through Sell, and Unpack queues
 * what it has brought. The routines share isReady, sale, unpacking and changedAt, which decide
 * when a tap may buy and when the list may be replaced.
 */
#include "shop/ShopMenuController.h"

#include <cmath>

#include "app/FMODAudioManager.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Gains.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "playerdata/ShopOffers.h"
#include "reveals/CardUnlockMenuController.h"
#include "reveals/HeroUnlockMenuController.h"
#include "reveals/ItemUnlockMenuController.h"
#include "reveals/SpellVariantUnlockMenuController.h"
#include "services/RewardedAd.h"
#include "shop/ShopOfferRow.h"
#include "table/cards/TextUtility.h"

DESCRIBE(ShopMenuController)

using Offer = ShopOffers::Offer;
using Type = ShopOffers::Type;
using Icon = TextUtility::TextIcon;

// ---------------------------------------------------------------- the list

void ShopMenuController::RefreshShop(bool isAutomaticRefresh) {
  {
    const OneSave together;
    ShopOffers::Replace(isAutomaticRefresh, openedAt);
  }
  ToggleRefreshButton();
  ShowOffers();
  scrollUI->SetPosition(0);
  // A forced refresh doesn't touch the countdown: if one is running, it keeps its end.
  if (isAutomaticRefresh) StartCountdown();
}

void ShopMenuController::AutomaticRefresh() {
  // Held over the whole call, so the refilled number of refreshes and the new list belong
  // together. RefreshShop opens another one inside it.
  const OneSave together;
  Records().manualShopRefreshesLeft = ShopOffers::refreshesByAd;
  UpdateCurrencyUI();
  RefreshShop(true);
}

void ShopMenuController::ForceRefresh() {
  UpdateCurrencyUI();
  RefreshShop(false);
}

void ShopMenuController::RestoreShop() {
  Log("RESTORE SHOP");
  {
    const OneSave together;
    ShopOffers::Update();
    ShopOffers::RemoveUnfillablePacks();
  }
  ToggleRefreshButton();
  ShowOffers();
  StartCountdown();
}

// After each purchase: what can no longer be filled goes, and the prices of what stays may have changed.
void ShopMenuController::RedundandOfferCheck() {
  bool hasGone = false;
  {
    const OneSave together;
    ShopOffers::Update();
    hasGone = ShopOffers::RemoveUnfillablePacks();
  }
  // RedrawRows could drop rows too, but only ShowOffers creates rows and their pair anew.
  if (hasGone)
    ShowOffers();
  else
    RedrawRows();
}

void ShopMenuController::HandleOnSpellVariantUnlocked() {
  {
    const OneSave together;
    ShopOffers::Update();
  }
  RedrawRows();
}

// ---------------------------------------------------------------- its rows

void ShopMenuController::RemoveRows() {
  // RedrawRows destroys rows without taking them out of this list, so a reference may be empty by
  // now.
  for (const Ref<SceneObject>& item : shopListItems)
    if (item) Destroy(item);
  shopListItems.Clear();
  rows.Clear();
  pair = {};
}

void ShopMenuController::ShowOffers() {
  changedAt = Clock::Seconds();
  RemoveRows();
  // Each row is built in a guarded call of its own, so that one which fails doesn't cost the
  // player the others.
  for (const Offer& offer : ShopOffers::Current())
    if (ShopOffers::IsShown(offer))
      CallGuarded("the shop's row", NameOf(offer->shopOfferType), [&] { AddOffer(offer); });
}

// Each type of offer has a template of its name.
void ShopMenuController::AddOffer(const Offer& offer) {
  const bool isInPair =
      offer->shopOfferType == Type::CardOfferVertical || offer->shopOfferType == Type::ItemOfferVertical;
  // The first of the two vertical offers creates the holder and the other joins it, whichever
  // comes first. Only RemoveRows resets the pair, so without that step new rows would be put into
  // an old holder.
  if (isInPair && !pair) {
    pair = Create("ShopOfferPair", scrollUI->content);
    shopListItems.Add(pair);
  }
  const Ref<ShopOfferRow> row =
      Create<ShopOfferRow>(NameOf(offer->shopOfferType), isInPair ? pair : scrollUI->content);
  shopListItems.Add(row->object);
  rows.Add(row);
  row->Show(this, offer);
}

// Adds no rows: those whose offer has left the current list are destroyed, the others stay where
// they are and run Setup again for their prices and the sold overlay.
void ShopMenuController::RedrawRows() {
  // A row that goes may let another slip under the finger, so the pause in Sell begins here as
  // well.
  changedAt = Clock::Seconds();
  rows.RemoveAll([](const Ref<ShopOfferRow>& row) {
    const bool isOffered = ShopOffers::Current().Contains(row->offer);
    if (!isOffered) Destroy(row->object);
    return !isOffered;
  });
  for (const Ref<ShopOfferRow>& row : rows) row->Setup();
}

// ---------------------------------------------------------------- the next list

void ShopMenuController::ToggleRefreshButton() {
  const int left = Records().manualShopRefreshesLeft;
  refreshButtonText->SetText(Localization::Get("shopmenu.refreshbutton") + "<br>(" +
                             TextUtility::GetIconForText(Icon::ads) + std::to_string(left) + "/3)");
  // At zero the button only turns pale. A tap still arrives, and CoShopRefresh turns it down.
  refreshButtonText->SetAlpha(left > 0 ? 1 : 0.2f);
}

void ShopMenuController::StartCountdown() {
  // Without this, a second start would leave two routines writing the same text.
  Stop(timerUpdateRoutine);
  // Must come before the routine, which works out its end from the period.
  ShopOffers::MendPeriod(openedAt);
  timerUpdateRoutine = Start(this, CoUpdateRefreshTimer());
}

// It counts on from the date taken at the opening: the device's own clock may be set to anything. A list that
// ends meanwhile makes way for one without free offers; the next opening begins the new period.
Co ShopMenuController::CoUpdateRefreshTimer() {
  Log("Time String: " + Records().shopRefreshDateString);
  // The seconds left at the opening are added to the game's clock of that moment. If the clock
  // stood at 100 with 3600 seconds to go, the end is 3700, and at 3650 the text shows 00:00:50.
  // The opening date is local, so it is turned into UTC before the subtraction.
  const double end = secondsAtOpening + double(ShopOffers::NextPeriod().seconds - openedAt.ToUtc().seconds);
  for (;;) {
    // Rounded up, so that 0.4 seconds still show as one and zero appears only when the time is up.
    // A late wake-up would give a negative number, which becomes zero.
    const int64_t left = std::max<int64_t>(0, int64_t(std::ceil(end - Clock::Seconds())));
    char time[32];
    // 3725 seconds give 01:02:05: one whole hour, 62 minutes modulo 60, and 5 seconds over.
    std::snprintf(time, sizeof time, " %02d:%02d:%02d", int(left / 3600), int(left / 60 % 60),
                  int(left % 60));
    refreshText->SetText(Localization::Get("shopmenu.refresh") + time);
    if (left == 0) break;
    co_await Seconds(1);
  }
  Log("Refresh is due now!");
  // The countdown may end while the curtain moves, or during a sale or a reveal. The old list
  // stays until that is over.
  co_await Until([this] { return isReady && !IsSelling(); });
  ForceRefresh();
}

// The game's clock stands still while the phone sleeps.
void ShopMenuController::OnResumed() { Start(this, CoCountAnew()); }

Co ShopMenuController::CoCountAnew() {
  // Until then CoSetup makes its own request, which writes the same date and clock reading.
  co_await Until([this] { return isReady; });
  co_await CoRequestDate();
  // A countdown still running starts again from the new date; one that has finished isn't revived.
  if (IsRunning(timerUpdateRoutine)) StartCountdown();
}

// The advertisement counts as a sale, so no row sells while it runs, and it can't begin during a
// purchase.
void ShopMenuController::UseShopRefresh() { Sell(CoShopRefresh()); }

Co ShopMenuController::CoShopRefresh() {
  if (Records().manualShopRefreshesLeft <= 0) co_return;
  const Held<RewardedAd> ad = RewardedAd::Show(RewardedAd::Placement::Shop_Refresh);
  co_await ad;
  if (!ad->isWatched) co_return;
  // Opened only after the advertisement, so it isn't held during the wait. One that wasn't watched
  // to the end uses up no refresh.
  const OneSave together;
  // Counted before the refresh, which writes the number left on the button.
  --Records().manualShopRefreshesLeft;
  ForceRefresh();
}

// ---------------------------------------------------------------- selling

bool ShopMenuController::IsSelling() const { return IsRunning(sale) || IsRunning(unpacking); }

// Who tears open one pack after the other taps once too often, and a finger may be on its way as the list
// changes: that tap buys nothing.
void ShopMenuController::Sell(Co purchase) {
  constexpr double oneTapTooMany = 0.8;
  // If the list changed at second 10, a tap at 10.5 is ignored and one at 10.9 counts. The
  // starting value of -1 lets a tap through even at second 0.
  if (Clock::Seconds() < changedAt + oneTapTooMany) return;
  if (isReady && Answers() && !IsSelling()) sale = Start(this, std::move(purchase));
}

// Amounts and rows are brought up to date at once, while the reveals wait their turn. Goods that
// arrive during a reveal join the queue, and the routine already running takes them, so there is
// never a second one.
void ShopMenuController::Unpack(ShopGoods goods) {
  UpdateCurrencyUI();
  RedundandOfferCheck();
  toUnpack.Add(std::move(goods));
  if (!IsRunning(unpacking)) unpacking = Start(this, CoUnpack());
}

Co ShopMenuController::CoUnpack() {
  co_await Until([this] { return isReady; });  // the store may tell of old payments while the curtain moves
  while (!toUnpack.IsEmpty()) co_await CoUnpackOne(toUnpack.TakeFirst());
  // The tap that closes the last reveal may be followed by one more, so the pause counts from
  // here.
  changedAt = Clock::Seconds();
}

// One after the other, each when the one before has closed.
Co ShopMenuController::CoUnpackOne(ShopGoods goods) {
  // The goods are taken by value and live as long as this routine, so the loops stay valid across
  // the waits.
  for (const SpellName spell : goods.spells) {
    const Held<CardUnlockMenuController> reveal = Create<CardUnlockMenuController>("PackUnlockMenu");
    reveal->Display(spell);
    co_await Until([reveal] { return reveal->isDone; });
  }
  for (const ItemName item : goods.items) {
    const Held<ItemUnlockMenuController> reveal = Create<ItemUnlockMenuController>("ItemUnlockMenu");
    reveal->Display(GameDataManager::Instance->GetInventoryItemDataFromName(item));
    co_await Until([reveal] { return reveal->isDone; });
  }
  if (goods.hero) {
    const Held<HeroUnlockMenuController> reveal = Create<HeroUnlockMenuController>("HeroUnlockMenu");
    reveal->Display(goods.hero);
    co_await Until([reveal] { return reveal->isDone; });
  }
  if (goods.variant) {
    const Held<SpellVariantUnlockMenuController> reveal =
        Create<SpellVariantUnlockMenuController>("SpellVariantUnlockMenu");
    reveal->Display(goods.variant);
    co_await Until([reveal] { return reveal->isDone; });
  }
  // These two animations are started and not waited for, so the next goods may be unpacked while
  // they play.
  if (goods.hasTreasure) DisplayGemAnimation();
  if (goods.hasGold) DisplayCoinAnimation();
  if (!goods.hasChests) co_return;
  // Unpack counted money and offers before the chests were opened, so both are brought up to date
  // again once the last has closed.
  co_await Until([] { return !ChestManager::IsShowingChests(); });
  UpdateCurrencyUI();
  RedundandOfferCheck();
  if (goods.isAChestPack) TakeProgressStep();
}

// ---------------------------------------------------------------- gold and treasure

void ShopMenuController::UpdateCurrencyUI() {
  const Held<EconomyData::PouchState> pouch = Player().unlocks->pouchState;
  goldText->SetText(TextUtility::GetIconForText(Icon::currency) + std::to_string(pouch->currentFill) + "/" +
                    std::to_string(EconomyData::GetPouchMax(pouch)));
  currencyText->SetText(TextUtility::GetIconForText(Icon::treasure) + std::to_string(Records().treasure));
  // Rows not yet sold listen to this and write their button captions again.
  OnUpdateCurrency.Raise();
}

// What a bought chest gives is counted when it has closed.
void ShopMenuController::HandleOnUpdateCurrencyUI() {
  // CoUnpackOne makes up for a skipped update once the chests are gone.
  if (!IsUnpacking() || !ChestManager::IsShowingChests()) UpdateCurrencyUI();
}

void ShopMenuController::DisplayCoinAnimation() {
  PlaySound(FMODAudioManager::FMODSoundEvent::MenuCoinExplosion);
  Pool::Named("Main").Take("ChestCoins", FindByTag("UICanvas"))->SetPosition({});
}

void ShopMenuController::DisplayGemAnimation() {
  Pool::Named("Main").Take("ChestGems", FindByTag("UICanvas"))->SetPosition({});
}
