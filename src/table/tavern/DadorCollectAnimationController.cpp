/*
 * Shows a gnome carrying off the hero's gold. CoPlayAnimation raises him, spawns coins at the
 * hero's card and hands them to CoCoinsMoveAnimation, which sends them one after the other along
 * curves to `anchor`. Each landing calls Catch, which counts it in `caught`, fills the sack and
 * shakes the gnome. The purse is only repainted here, no gold is booked.
 */
#include "table/tavern/DadorCollectAnimationController.h"

#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "platform/scenes/MovieClip.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/Unlocks.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/CoinAnimation.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

DESCRIBE(DadorCollectAnimationController)

namespace {
constexpr Vector3 hidden{-389, -414}, seen{-389, 196};
constexpr float size = 1.5f;
}

Co DadorCollectAnimationController::CoPlayAnimation(int amount) {
  if (amount < 1 || !App::IsDrawing()) co_return;
  Game().dadorAnimationPlaying = true;
  dadorClip = Create<MovieClip>(dadorClipPrefab, object);
  const Ref<SceneObject> gnome = dadorClip->object;
  gnome->SetAsFirstSibling();  // the coins fly in front of him
  gnome->SetLocalScale(size);
  gnome->SetLocalPosition(hidden);
  dadorClip->GoToAndStop("start");
  const Ref<MovieClip> bag = dadorClip->ChildClip("dadorCollect")->ChildClip("bag");
  bag->GoToAndStop("empty");
  PlaySound(SoundName::CoinSack);
  // Not waited for: he rises while the coins appear, and is up before the second below is over.
  TweenLocalPosition(gnome, seen, 0.7f)->SetEase(Ease::OutBack);

  const Ref<Card> hero = Board().heroCard;
  // Only the coins are limited: 300 gold show as 25 coins, while the floater still tells 300.
  const List<Ref<SceneObject>> coins = Board().SpawnCoinsAtPosition(PlaceOf(hero), std::min(amount, 25));
  Game().CreateFloater(PlaceOf(hero),
                       "-" + Floater::GetFloaterIcon(Floater::FloaterIconType::gold) + std::to_string(amount),
                       TextUtility::HexToColor(TextUtility::GetColorByTag("#ColorGold")));
  ShowEmptyPurse();
  co_await Seconds(1);

  PlaySound(SoundName::DadorSmug);
  dadorClip->GoToAndStop("collect");
  co_await Seconds(1);
  // Comes back when the last coin has been sent, not caught. A flight takes at most 0.7 seconds,
  // so the second after it lets Catch finish while the gnome is still there.
  co_await CoCoinsMoveAnimation(coins, bag);
  co_await Seconds(1);
  TweenLocalPosition(gnome, hidden, 0.5f)->SetEase(Ease::InBack)->OnDone([gnome] { Destroy(gnome); });
  co_await NextFrame();
}

void DadorCollectAnimationController::ShowEmptyPurse() const {
  Board().heroCard->cardUI->goldText->SetText(TextUtility::GetGoldAndPouchText(0));
}

// ---------------------------------------------------------------- the coins

Co DadorCollectAnimationController::CoCoinsMoveAnimation(List<Ref<SceneObject>> coins,
                                                         Ref<MovieClip> bagClip) {
  ExtensionMethods::Shuffle(coins);
  // The callbacks hold this reference, since the last coins are still in the air when the
  // coroutine ends.
  const Ref<DadorCollectAnimationController> self = this;
  const Ref<SceneObject> canvas = Game().CanvasUI->object;
  caught = 0;
  for (const Ref<SceneObject>& coin : coins) {
    if (!coin) continue;
    const float duration = Chance::Range(0.5f, 0.7f);
    // The curve is reckoned in the canvas's own units, then each point is turned back into a world
    // position for the tween.
    List<Vector3> path = GameController::GenerateBoundedCurvePath(
        canvas->WorldToLocal(coin->Position()).XY(), canvas->WorldToLocal(anchor->Position()).XY(), 75);
    for (Vector3& point : path) point = canvas->LocalToWorld(point);
    coin->SetParent(object);
    // With a flight of 0.6 seconds the shrinking begins at 0.3 and would end at 0.9, so the coin
    // lands before it has vanished.
    TweenScale(coin, 0, duration)->SetDelay(duration / 2);
    TweenPath(coin, path, duration)->SetEase(Ease::InQuad)->OnDone([=, count = coins.Count()] {
      self->Catch(coin, bagClip, count);
    });
    co_await Seconds(0.05f);
  }
}

void DadorCollectAnimationController::Catch(Ref<SceneObject> coin, Ref<MovieClip> bagClip, int count) {
  PlaySound(SoundName::CoinJump);
  // Of 25 coins the first shows the empty sack, the 13th (52 percent) the half one and the 24th
  // (96 percent) the full one. Between these steps the sack stays as it is.
  const float percent = float(++caught) / float(count) * 100;
  if (caught == 1)
    bagClip->GoToAndStop("empty");
  else if (percent >= 50)
    bagClip->GoToAndStop(percent >= 95 ? "full" : "half");
  const Ref<SceneObject> gnome = dadorClip->object;
  StopTweens(gnome);
  gnome->SetLocalScale(size);  // the next coin comes while he still shakes
  TweenShakeScale(gnome, 0.1f, {0.1f, 10, 90, true})->SetEase(Ease::OutBounce)->OnDone([gnome] {
    gnome->SetLocalScale(size);
  });
  // Kept while the coin is still there, as the spark is put in its place after it has been
  // removed.
  const Vector3 place = coin->Position();
  coin->Get<CoinAnimation>()->Remove();
  const Ref<SceneObject> spark = Pool::Named("Game").Take("UIParticleTreasureSpark", object);
  if (!spark) return;
  spark->SetLocalScale(1);
  spark->SetPosition(place);
}
