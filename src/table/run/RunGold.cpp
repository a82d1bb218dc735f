/*
 * Adds gold to the run and shows it, and at the end counts it over into the pouch display.
 * CoCoinCollectAnimation books the amount first, then lets the barkeeper cards react, and only
 * then sends the spawned coins to the hero through CoCoinsMoveAnimation, so the coins are mere
 * show. CoDisplayGoldTransferAnimation reads gold and leftOverGold and changes neither.
 */
#include <algorithm>

#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "platform/text/Text.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/CoinAnimation.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"

// How a run gains gold, and where it goes in the end.

Vector2 GameController::GetControlPoint(Vector2 start, Vector2 end, float height) {
  return (start + end) / 2 + Vector2{0, height};
}

// The weights add up to 1. At t = 0.5 they are 0.25, 0.5 and 0.25, so b pulls the curve but
// needn't lie on it.
Vector2 GameController::QuadraticBezier(Vector2 a, Vector2 b, Vector2 c, float t) {
  return a * ((1 - t) * (1 - t)) + b * (2 * (1 - t) * t) + c * (t * t);
}

List<Vector3> GameController::GenerateBoundedCurvePath(Vector2 start, Vector2 end, float range) {
  const float x = Chance::Range(-range, range), y = Chance::Range(-range, range);
  return {Vector3(start), Vector3((start + end) / 2 + Vector2{x, y}), Vector3(end)};
}

Co GameController::CoCoinCollectAnimation(Ref<Card> cardToScore, int coinAmount,
                                          bool shouldWaitForAnimation) {
  if (boardController->AnyActiveSticker(StickerName::GoldGainBlock)) {
    Log("Active sticker GoldGainBlock");
    co_return;
  }
  // Booked before the first wait, so the total is right even while the coins are still in the air.
  gold += coinAmount;
  DisplayCardBounceAnimation(cardToScore, 1);
  ShowFloater(cardToScore, Floater::FloaterIconType::gold, coinAmount, "#ColorGold");
  CreateUIParticle("UIParticleTreasureCollect", PlaceOf(cardToScore));
  ShakeScreen(3, 0.2f);
  Device::Vibrate(Device::Haptic::Heavy);
  PlaySound(SoundName::PlayerGainsGold);
  uiController->UpdateUI();
  List<Ref<SceneObject>> coins;
  // At most 50 coins are spawned, whatever the amount. When nothing is drawn the list stays empty
  // and the flight below is skipped.
  if (App::IsDrawing())
    coins = boardController->SpawnCoinsAtPosition(PlaceOf(cardToScore), std::min(coinAmount, 50));

  const List<Ref<Card>> barkeepers = boardController->GetAllCardsWithActiveStickers().Where(
      [](const Ref<Card>& card) { return card->HasSticker(StickerName::barkeeper); });
  for (const Ref<Card>& barkeeper : barkeepers) {
    // The list was taken before the waits, so a card may have left play since, also through the
    // removal of an earlier barkeeper.
    if (!IsInPlay(barkeeper)) continue;
    // A gain of 7 takes a barkeeper of 5 to 0, not to -2, and exactly 0 is what removes it below.
    barkeeper->SetCardValue(std::max(0, barkeeper->GetCardValue() - coinAmount));
    barkeeper->cardUI->UpdateUI();
    DisplayCardBounceAnimation(barkeeper, 1);
    co_await Seconds(0.2f);
    if (!IsInPlay(barkeeper) || barkeeper->GetCardValue() != 0) continue;
    co_await barkeeper->CoRemoveCard(true, false, false);
    co_await boardController->CoCheckForHiddenCard();
  }

  if (!coins.IsEmpty()) {
    // The flight is a routine of its own: without shouldWaitForAnimation it goes on after this one
    // has ended.
    const Routine flight = Start(this, CoCoinsMoveAnimation(coins));
    if (shouldWaitForAnimation) co_await flight;
  }
  co_await NextFrame();
}

Co GameController::CoCoinsMoveAnimation(List<Ref<SceneObject>> coins) {
  co_await Seconds(2);
  ExtensionMethods::Shuffle(coins);
  for (const Ref<SceneObject>& coin : coins) {
    const Ref<Card> hero = boardController->heroCard;
    if (!coin || !hero) continue;
    const float duration = Chance::Range(0.5f, 0.7f);
    const Ref<SceneObject> canvas = CanvasUI->object;
    const auto placeOnCanvas = [&](const Ref<SceneObject>& object) {
      return canvas->WorldToLocal(object->Position()).XY();
    };
    // The path is laid out in the canvas's own units, so that the spread of 75 doesn't depend on
    // the canvas's scale in the world, and is then turned back into world points.
    List<Vector3> path = GenerateBoundedCurvePath(placeOnCanvas(coin), placeOnCanvas(hero->object), 75);
    for (Vector3& point : path) point = canvas->LocalToWorld(point);

    coin->SetParent(playerUIAnchor);
    TweenScale(coin, 0, duration)->SetDelay(duration / 2);
    TweenPath(coin, path, duration)->SetEase(Ease::InQuad)->OnDone([this, hero, coin] {
      PlaySound(SoundName::CoinJump);
      if (hero) DisplayCardBounceAnimationForCoins(hero);
      coin->Get<CoinAnimation>()->Remove();
    });
    // With 50 coins the last sets off about 2.5 seconds after the first. Landings aren't waited
    // for, so the end of this routine means only that the last coin has left.
    co_await Seconds(0.05f);
  }
  uiController->UpdateUI();
}

// ---------------------------------------------------------------- into the pouch

Co GameController::CoDisplayGoldTransferAnimation(int lastFillAmount) {
  if (!App::IsDrawing()) co_return;
  const int startGold = gold, endGold = leftOverGold;
  // What leaves the gold enters the pouch: 30 gold with 10 left over takes a fill of 100 to 120.
  const int startFill = lastFillAmount, endFill = lastFillAmount + startGold - endGold;
  const Ref<Card> hero = boardController->heroCard;
  const Ref<Text> label = hero->cardUI->goldText;
  StopTweens(label);
  const auto write = [label](int goldNow, int fillNow) {
    label->SetText(TextUtility::GetGoldAndPouchText(goldNow, fillNow));
  };
  write(startGold, startFill);
  ShakeScreen(0.3f, 0.4f);
  DisplayCardBounceAnimationForCoins(hero);
  CreateUIParticle("UIParticleTreasureSpark", PlaceOf(hero));
  PlaySound(SoundName::PlayerGainsGold);

  // Shared, because the reader and the writer are separate lambdas with copies of their own, and
  // both must see the same number.
  const auto part = std::make_shared<float>(0.0f);
  co_await TweenNumber(
      label, [part] { return *part; },
      [=](float now) {
        *part = now;
        write(RoundHalfEven(Lerp(float(startGold), float(endGold), Clamp01(now))),
              RoundHalfEven(Lerp(float(startFill), float(endFill), Clamp01(now))));
      },
      1, 1)
      ->SetEase(Ease::InOutSine);
  write(endGold, endFill);
  co_await NextFrame();
}
