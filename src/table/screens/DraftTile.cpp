/*
 * Animates one offer in a draft. ShowOffer starts a coroutine that first shrinks away the offer on
 * display, if there is one, then asks SetUpPicture for the new one and lets it grow.
 */
#include "table/screens/DraftTile.h"

#include "platform/motion/Tween.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"

DESCRIBE(DraftTile)

void DraftTile::OnCreated() {
  for (const Ref<Text>& text : {nameText, descText}) text->SetAlpha(0);
  Button->onClick.Join(this, [this] { Select(); });
}

void DraftTile::ShowOffer() {
  object->SetActive(true);
  // If the old reveal is stopped while its offer shrinks, draftIsVisible is still true, so the
  // next one begins with the removal again.
  Stop(showing);
  showing = Start(this, CoDisplayDraft());
}

void DraftTile::ShowNothing() { object->SetActive(false); }

Co DraftTile::CoDisplayDraft() {
  if (draftIsVisible) co_await CoRemoveDraft();
  const Looks looks = SetUpPicture();
  picture = looks.picture;
  picture->SetLocalScale(0);
  TweenScale(picture, looks.scale, 0.3f)->SetEase(Ease::OutBack);
  PlaySound(looks.sound);
  nameText->SetText(looks.name);
  descText->SetText(looks.description);
  for (const Ref<Text>& text : {nameText, descText}) TweenFade(text, 1, 0.3f);
  draftIsVisible = true;
}

Co DraftTile::CoRemoveDraft() {
  StopTweens(picture);
  TweenScale(picture, 0, 0.3f)->SetEase(Ease::InBack);
  for (const Ref<Text>& text : {nameText, descText}) {
    StopTweens(text);
    TweenFade(text, 0, 0.3f);
  }
  PlaySound(FMODAudioManager::FMODSoundEvent::CardMoves);
  // Waits a little longer than the 0.3 second tweens, so the picture has vanished before
  // SetUpPicture replaces it.
  co_await Seconds(0.4f);
  draftIsVisible = false;
}
