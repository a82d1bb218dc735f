/*
 * Asks whether the chest of a lost run is secured or let go. Setup shrinks the parts to nothing
 * and joins the buttons, then CoOpen brings them in one after another. Both answers meet in End,
 * which lets one through to CoEnd; there the answer is written into the game and the menu settles.
 * Without a player it confirms by itself.
 */
#include "table/screens/SaveCurrencyMenuController.h"

#include "app/FMODAudioManager.h"
#include "app/UIUtility.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/PlayerCardSlot.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

DESCRIBE(SaveCurrencyMenuController)

void SaveCurrencyMenuController::Display() {
  UIUtility::HangUp(object, "SaveCurrencyMenu");
  Setup();
}

void SaveCurrencyMenuController::Setup() {
  isDone = false;
  // The tweens of the opening grow these parts from 0, so they have to be shrunk before CoOpen
  // starts.
  for (const Ref<SceneObject>& part :
       {shine->object, chestCard->object, descText->object, confirmButton->object, tapButton->object})
    part->SetLocalScale(0);
  overlay->SetAlpha(0);
  confirmButtonText->SetText(Localization::Get("button.secure"));
  confirmButton->onClick.Join(this, [this] { Confirm(); });
  tapButton->onClick.Join(this, [this] { Close(); });
  // Letting the chest go is possible only at the end of CoOpen, after 0.2 + 0.7 + 0.3 seconds.
  // Securing it isn't held back like that.
  tapButton->SetInteractable(false);
  if (HasPlayer())
    Start(this, CoOpen());
  else
    Confirm();
}

// ---------------------------------------------------------------- the offer

Co SaveCurrencyMenuController::CoOpen() {
  PlaySound(SoundName::OfferOpen);
  DisplayShine();
  SetupChestCard();
  AnimateChestCard();
  DisplayDescText();
  co_await Seconds(0.2f);
  CreateParticle(chestCard->object->Position());
  co_await Seconds(0.7f);  // to read it: a tap that was meant for the hero below lets nothing go
  co_await TweenScale(tapButton->object, 1, 0.3f)->SetEase(Ease::OutBack);
  tapButton->SetInteractable(true);
}

void SaveCurrencyMenuController::DisplayShine() {
  TweenFade(overlay, 0.7f, 0.5f)->SetEase(Ease::OutSine);
  TweenScale(shine->object, 4, 1)->SetEase(Ease::OutSine);
  TweenLocalAngles(shine->object, {0, 0, 45}, 1)->SetEase(Ease::OutSine);
}

void SaveCurrencyMenuController::SetupChestCard() {
  Log("Spawn");
  chestCard->object->SetParent(AnchorCenter);
  chestCard->object->SetLocalScale(0);
  // The card on show is a new one with the type of the carried chest; the board's own isn't moved.
  // There must be a carried chest, as its type is read without asking.
  chestCard->Setup(New<CardData>(CardClass::chest, 0, Board().CarriedChest()->cardType), false);
}

void SaveCurrencyMenuController::AnimateChestCard() {
  TweenScale(chestCard->object, scale, 0.6f)->SetEase(Ease::OutBack);
}

void SaveCurrencyMenuController::DisplayDescText() {
  descText->SetText(Localization::Get("savecurrencymenu.desc"));
  TweenScale(descText->object, 1, 0.3f)->SetEase(Ease::OutBack);
  TweenFade(unlockTextBg, 0.8f, 0.3f)->SetEase(Ease::OutSine);
  TweenScale(confirmButton->object, 1, 0.3f)->SetEase(Ease::OutBack);
}

void SaveCurrencyMenuController::CreateParticle(Vector3 position) {
  const Ref<SceneObject> light = Pool::Named("Game").Take("UIChestOpenParticle", FindByTag("UICanvas"));
  // The pool may have none to give; the offer then opens without the light.
  if (!light) return;
  light->SetLocalScale(1.5f);
  light->SetPosition(position);
  // Last among its siblings, so it is drawn over the menu.
  light->SetAsLastSibling();
}

// ---------------------------------------------------------------- the answer

void SaveCurrencyMenuController::Confirm() { End(true); }
void SaveCurrencyMenuController::Close() { End(false); }

void SaveCurrencyMenuController::End(bool wasConfirm) {
  // The exchange gives back the old value: false for the first answer, which goes on, and true for
  // each later one.
  if (std::exchange(isEnding, true)) return;  // the first answer counts
  Start(this, CoEnd(wasConfirm));
}

Co SaveCurrencyMenuController::CoEnd(bool wasConfirm) {
  // The overlay fades more slowly when the chest is let go, as its card takes time to dissolve.
  TweenFade(overlay, 0, wasConfirm ? 0.3f : 1);
  tapTextRect->SetActive(false);
  TweenFade(shine, 0, 0.3f);
  for (const Ref<SceneObject>& part : {descText->object, unlockTextBg->object, confirmButton->object})
    part->SetActive(false);
  if (wasConfirm) {
    // Both are set in one step with no wait between them, so whoever sees isDone also finds the
    // chest saved. When it is let go, hasSavedChest isn't touched and isDone comes only with
    // Settle, after the card has dissolved.
    Game().hasSavedChest = isDone = true;  // the run goes on while this fades
    TweenScale(chestCard->object, 0, 0.3f)->SetEase(Ease::InBack);
    co_await CoLetSee(0.3f);
  } else {
    Start(chestCard, chestCard->cardUI->CoDissolveCard());
    Game().ShakeScreen(2, 1.3f);
    co_await Seconds(1.5f);
  }
  Settle();
  co_await NextFrame();
}
