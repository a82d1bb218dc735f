#include "app/FMODAudioManager.h"
#include "app/UIUtility.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Renderer.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Template.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "playerdata/ShopOffers.h"
#include "shop/ShopMenuController.h"
#include "shop/TavroIAPManager.h"
#include "table/tavern/MerchantTransitionController.h"
#include "table/tavern/RoomReach.h"

// How the shop opens and closes: the tavern's curtain is drawn, behind it the shop is put in place or taken
// away, and the curtain opens again.

using MusicEvent = FMODAudioManager::FMODMusicEvent;

namespace {

constexpr float longestWaitForDate = 4;  // seconds behind the closed curtain

void ChangeMusic(MusicEvent from, MusicEvent to) {
  if (!FMODAudioManager::Instance) return;
  FMODAudioManager::Instance->StopMusicEvent(from);
  FMODAudioManager::Instance->PlayMusicEvent(to);
}

// The shop covers the whole tavern, which isn't drawn meanwhile. Behind the closed curtain the pictures of
// the one make room for those of the other: nobody waits for that while he scrolls.
void ShowTavern(bool isShown) {
  if (!UIUtility::menuAnchor) return;
  for (const Ref<SceneObject>& part : FindByTag("UICanvas")->Children()) {
    if (part == UIUtility::menuAnchor) break;
    part->GetOrAdd<CanvasGroup>()->SetAlpha(isShown ? 1 : 0);
  }
  Renderer::Get().ForgetPictures();
}

}  // namespace

// ---------------------------------------------------------------- opening

void ShopMenuController::Display() {
  refreshButton->onClick.Join(this, [this] { UseShopRefresh(); });
  OnUpdateCurrencyUI.Join(this, [this] { HandleOnUpdateCurrencyUI(); });
  OnSpellVariantUnlocked.Join(this, [this] { HandleOnSpellVariantUnlocked(); });
  unpacker = this;
  // Without a network it couldn't be asked at the start.
  if (const auto till = TavroIAPManager::Instance; till && till->products.IsEmpty()) till->InitIAPManager();
  OpenInPlace("ShopMenu");
  object->SetLocalScale(0);  // not switched off: its routines run
  shield = Create("ShopShield", object->Parent());
  Start(this, CoSetup());
  ChangeMusic(MusicEvent::TitleTheme, MusicEvent::TraderMusic);
}

Co ShopMenuController::CoSetup() {
  merchantTransitionController = FindByTag("merchantTransition")->Get<MerchantTransitionController>();
  co_await merchantTransitionController->CoMoveIn();
  object->SetLocalScale(1);
  artBack->Get<RoomReach>()->Fit();  // there was nothing to measure before
  ShowTavern(false);
  Start(this, CoDisplayCurtainIntro());
  Player().RemoveMenuNotification(MenuNotificationData::MenuNotificationType::shop);
  UpdateCurrencyUI();
  co_await CoRequestDate();
  CallGuarded("the shop's offers", {}, [this] { ChooseList(); });  // whatever happens, the curtain opens
  co_await CoLeafThrough();
  canPlayIntro = true;
  co_await merchantTransitionController->CoMoveOut();
  isReady = true;
  Destroy(shield);
  OnOpened.Raise(this);
}

Co ShopMenuController::CoRequestDate() {
  const Routine question = Start(&Player(), Player().CoRequestCurrentDate());
  const double end = Clock::Seconds() + longestWaitForDate;
  co_await Until([question, end] { return !IsRunning(question) || Clock::Seconds() >= end; });
  openedAt = IsRunning(question) ? DateTime::Now() : Player().currentDate;
  secondsAtOpening = Clock::Seconds();
}

void ShopMenuController::ChooseList() {
  if (Records().shopRefreshDateString.empty()) return RefreshShop(true);  // the first visit
  if (!ShopOffers::IsNewPeriod(openedAt)) return RestoreShop();
  Log("12 hours have passed since last refresh.");
  AutomaticRefresh();
}

// Each ware is drawn once while nobody sees it: its pictures and letters are ready when the player scrolls.
Co ShopMenuController::CoLeafThrough() {
  constexpr int steps = 6;  // less than a screen each, with all kinds of offers
  for (int i = 0; i <= steps; ++i) {
    co_await NextFrame();
    scrollUI->SetPosition(float(i) / steps);
  }
  co_await NextFrame();
  scrollUI->SetPosition(0);
}

// The shop's own curtains part, and the merchant comes up behind her table.
Co ShopMenuController::CoDisplayCurtainIntro() {
  const bool isPhone = UIUtility::GetDeviceType() == UIUtility::DeviceType::Phone;
  struct Move {
    Ref<SceneObject> piece;
    Vector2 from, to;
    float seconds;
    Ease ease;
  };
  List<Move> moves;
  const auto comeFrom = [&](const Ref<SceneObject>& piece, Vector2 by, float restingX, float seconds,
                            Ease ease) {
    const Vector2 place = piece->AnchoredPosition();
    moves.Add({piece,
               {by.x != 0 ? by.x : place.x, place.y + by.y},
               {by.x != 0 ? restingX : place.x, place.y},
               seconds,
               ease});
  };
  const float aside = isPhone ? 200 : 75;
  comeFrom(topLeftFrontCurtain, {aside, 0}, 0, 2, Ease::OutSine);
  comeFrom(topRightFrontCurtain, {-aside, 0}, 0, 2, Ease::OutSine);
  for (const auto& [curtains, side] : {std::pair(leftCurtains, 1.0f), std::pair(rightCurtains, -1.0f)})
    for (const Ref<SceneObject>& piece : curtains) {
      const bool isShadow = piece->name.find("Shadow") != std::string::npos &&
                            piece->name.find("Back1Shadow") == std::string::npos;
      const float further = isShadow ? 25 : 0;
      comeFrom(piece, {side * (aside + further), 0}, side * further, 1.5f, Ease::InOutSine);
    }
  comeFrom(Zedora, {0, -100}, 0, 1.5f, Ease::InOutSine);
  comeFrom(artFront, {0, -50}, 0, 1.2f, Ease::InOutSine);
  comeFrom(artBack, {0, -25}, 0, 2, Ease::InOutSine);

  for (const Move& move : moves) move.piece->SetAnchoredPosition(move.from);
  co_await NextFrame();
  co_await Until([this] { return canPlayIntro; });
  for (const Move& move : moves) TweenAnchoredPosition(move.piece, move.to, move.seconds)->SetEase(move.ease);
}

// ---------------------------------------------------------------- closing

void ShopMenuController::Close() {
  if (!isReady || IsSelling() || !BeginToClose()) return;
  unpacker = {};  // there is no time to unpack: banners tell of what comes now
  ChangeMusic(MusicEvent::TraderMusic, MusicEvent::TitleTheme);
  Stop(timerUpdateRoutine);
  Start(this, CoClose());
}

Co ShopMenuController::CoClose() {
  co_await merchantTransitionController->CoMoveIn();
  object->SetLocalScale(0);
  ShowTavern(true);
  shield = Create("ShopShield", object->Parent());
  co_await Seconds(1);
  co_await merchantTransitionController->CoMoveOut();
  Destroy(shield);
  co_await Seconds(1);
  isDone = true;
  Destroy(object);
}
