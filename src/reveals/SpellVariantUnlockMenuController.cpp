/*
 * Presents a spell card in a new variant and lets a tap close it, though not during the first
 * second. Display sets everything up, CoCanEnd then admits the tap, and Open leaves.
 */
#include "reveals/SpellVariantUnlockMenuController.h"

#include "app/FMODAudioManager.h"
#include "gamedata/Names.h"
#include "platform/scenes/Particles.h"
#include "playerdata/GameDataManager.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"

DESCRIBE(SpellVariantUnlockMenuController)

void SpellVariantUnlockMenuController::Display(Held<SpellVariantOfferData> shown) {
  spellVariantOfferData = std::move(shown);
  const auto& [spell, variant] =
      std::pair(spellVariantOfferData->cardName, spellVariantOfferData->cardVariant);
  HangUp("HeroUnlockMenu", true);
  Darken(0.8f);
  // Taps stay off until CoCanEnd turns them on.
  LetTap(false);
  spellCard->Setup(New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(spell)),
                   false);
  // The card data made above names no variant, so the look is set on the card's UI after Setup.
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
  // Clears the flag as it reads it, so a second tap can't start the leaving twice.
  if (!std::exchange(canEnd, false)) return;
  LetTap(false);
  Start(this, CoLeave(spellCard->object, 1.6f));
}
