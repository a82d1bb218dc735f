/*
 * Shows the offer, waits for one answer and closes itself, adding the boost to the pouch if the
 * advertisement was watched. Setup hides the parts and starts CoOpen, which brings them in and
 * then allows an answer. Confirm leads through CoShowAd and Close goes directly, but both end in
 * CoEnd, which destroys the menu. canEnd and isAnswered together let a single answer through.
 */
#include "table/screens/BoostVevozoMenuController.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/BallancingData.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "services/RewardedAd.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"

DESCRIBE(BoostVevozoMenuController)

using Icon = TextUtility::TextIcon;

static constexpr int boost = BallancingData::vevozoBoostValue;

void BoostVevozoMenuController::Display() {
  HangUp("BoostVevozoMenu", false, tapButton);
  Setup();
}

void BoostVevozoMenuController::Setup() {
  isDone = false;
  for (const Ref<Image>& image : {overlay, veil, shine, unlockTextBg, vevozoTextBg}) image->SetAlpha(0);
  for (const Ref<SceneObject>& part : {confirmButton->object, AnchorCenter}) part->SetLocalScale(0);
  confirmButton->onClick.Join(this, [this] { Confirm(); });
  // Taps are let in by CoOpen about 0.2 seconds later, together with canEnd. The button is joined
  // already, but Confirm does nothing until then.
  tapButton->SetInteractable(false);
  confirmButtonText->SetText(Localization::Get("button.boost") + " " +
                             TextUtility::GetIconForText(Icon::ads) + "1");
  vevozoText->SetText("+" + TextUtility::GetIconForText(Icon::currency) + std::to_string(boost));
  Start(this, CoOpen());
}

Co BoostVevozoMenuController::CoOpen() {
  PlaySound(FMODAudioManager::FMODSoundEvent::OfferOpen);
  TweenFade(overlay, 0.7f, 1);
  TweenFade(veil, 1, 1);
  TweenFade(shine, 0.3f, 1);
  TweenFade(unlockTextBg, 0.8f, 0.3f)->SetEase(Ease::OutSine);
  TweenFade(vevozoTextBg, 0.5f, 0.3f)->SetEase(Ease::OutSine);
  co_await Seconds(0.1f);
  TweenScale(AnchorCenter, 1, 0.3f)->SetEase(Ease::OutBack);
  co_await Seconds(0.1f);
  TweenScale(confirmButton->object, 1, 0.3f)->SetEase(Ease::OutBack);
  CreateParticle(VevozoUI->Position());
  canEnd = true;
  tapButton->SetInteractable(true);
}

void BoostVevozoMenuController::CreateParticle(Vector3 position) {
  const Ref<SceneObject> particle = Pool::Named("Game").Take("UIChestOpenParticle", FindByTag("UICanvas"));
  particle->SetLocalScale(1.5f);
  particle->SetPosition(position);
  particle->SetAsLastSibling();
}

// ---------------------------------------------------------------- the answer

void BoostVevozoMenuController::Confirm() {
  // canEnd is tested first, so a tap that comes too early doesn't use up the one answer.
  if (canEnd && !std::exchange(isAnswered, true)) Start(this, CoShowAd());
}

void BoostVevozoMenuController::Close() {
  if (canEnd && !std::exchange(isAnswered, true)) Start(this, CoEnd(false));
}

Co BoostVevozoMenuController::CoShowAd() {
  const Held<RewardedAd> ad = RewardedAd::Show(RewardedAd::Placement::Chest_Boost);
  co_await ad;
  // An advertisement that doesn't count as watched closes the menu just as declining does.
  co_await CoEnd(ad->isWatched);
}

Co BoostVevozoMenuController::CoEnd(bool wasConfirm) {
  TweenFade(overlay, 0, 1)->OnStep([this](float part) {
    if (part > 0.8f) LetThrough();  // the rest isn't seen
  });
  for (const Ref<Image>& image : {veil, shine, unlockTextBg}) TweenFade(image, 0, 1);
  TweenFade(tapButtonText, 0, 1);
  for (const Ref<SceneObject>& part : {AnchorCenter, confirmButton->object})
    TweenScale(part, 0, 0.3f)->SetEase(Ease::InOutSine);
  // The reward adds no wait: closing takes about 1 second with it and 1.3 without.
  if (wasConfirm)
    Reward();
  else
    co_await Seconds(0.3f);
  // Gives the one-second fades above time to run out before the object is destroyed.
  co_await Seconds(1);
  isDone = true;
  Destroy(object);
}

void BoostVevozoMenuController::Reward() {
  PersistentDataManager& player = Player();
  // The boost is added and saved before the event is raised, so that listeners find the new
  // amount, and before the effects, which are cut short when there is no run.
  player.unlocks->pouchState->boostAmount += boost;
  player.Save();
  RecordEvents::OnGoldChanged.Raise();
  const Vector3 vevozo = VevozoUI->Position();
  for (int i = 0; i < 6; ++i) CreateParticle(vevozo);
  const Ref<GameController> run = GameController::Instance;
  if (!run) return;
  run->CreateUIParticle("UIParticleCoin", vevozo);
  run->ShakeScreen(12, 0.2f);
  // The table may be without a hero; then only the floating number is left out.
  if (const Ref<Card> hero = run->boardController->heroCard)
    run->CreateFloater(hero->object->Position(),
                       TextUtility::GetIconForText(Icon::currency) + std::to_string(boost),
                       TextUtility::HexToColor(TextUtility::GetColorByTag("#ColorGold")));
}
