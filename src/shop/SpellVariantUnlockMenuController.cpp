/*
 * Presents a newly unlocked spell variant: the card grows in with text, sound and particles while
 * taps are off. A second later the timer started at the end of the display sets the flag and lets
 * taps through, and the next opening tap sends the card away.
 */
#include "shop/SpellVariantUnlockMenuController.h"

#include "app/FMODAudioManager.h"
#include "app/TextUtility.h"
#include "board/Card.h"
#include "board/GameDataManager.h"
#include "board/Names.h"
#include "cards/CardUI.h"
#include "platform/scenes/Particles.h"

DESCRIBE_MORE(SpellVariantUnlockMenuController, Reveal, spellCard, AnchorCenter, heroParticle)

void SpellVariantUnlockMenuController::Display(Held<SpellVariantOfferData> shown) {
  spellVariantOfferData = std::move(shown);
  const auto& [spell, variant] =
      std::pair(spellVariantOfferData->cardName, spellVariantOfferData->cardVariant);
  HangUp("HeroUnlockMenu", true);
  Darken(0.8f);
  LetTap(false);
  spellCard->Setup(New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(spell)),
                   false);
  spellCard->cardUI->SetVariant(variant);
  GrowIn(spellCard->object);
  Say(TextUtility::GetNewVariantText(spell, variant));
  PlaySound(FMODAudioManager::FMODSoundEvent::NewUnlock);
  DisplayShine();
  Burst(PackOpenParticlePrefab, AnchorCenter->Position());
  heroParticle->Play();
  Start(this, CoCanEnd());
}

Co SpellVariantUnlockMenuController::CoCanEnd() {
  co_await Seconds(1);
  canEnd = true;
  LetTap(true);
}

void SpellVariantUnlockMenuController::Open() {
  // Reading the flag also clears it, so a second tap during the departure returns here and can't
  // start it twice.
  if (!std::exchange(canEnd, false)) return;
  LetTap(false);
  Start(this, CoLeave(spellCard->object, 1.6f));
}
