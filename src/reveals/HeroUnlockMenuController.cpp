/*
 * Leads the player by taps through three phases: the hero, the pack with his spell and the bag
 * with his item. Every tap arrives in `Open`, which picks the handler by `currentUnlockPhase`.
 * Pack and bag share `openTaps`, the taps left until opening, and `canEnd`, which turns the next
 * tap from opening into moving on. Taps are shut off while the hero shrinks and while a pack or
 * bag opens, and the step that follows lets them in again.
 */
#include "reveals/HeroUnlockMenuController.h"

#include "app/CardPack.h"
#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "gamedata/Names.h"
#include "platform/device/Device.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Particles.h"
#include "platform/text/Localization.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "reveals/ItemBag.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"

DESCRIBE(HeroUnlockMenuController)

void HeroUnlockMenuController::Display(Held<HeroData> shown) {
  heroData = std::move(shown);
  HangUp("HeroUnlockMenu", true);
  Darken(0.8f);
  // `CoOpenCardPack` reads the spell's description from this card, so it has to be set up before
  // the pack can open.
  spellCard->Setup(New<CardData>(CardClass::spell,
                                 GameDataManager::Instance->GetCardAbilityWithName(heroData->heroCardName)),
                   false);
  heroImage->SetSprite(CardUI::LoadSpriteWithName(NameOf(heroData->heroName), "Card/"));
  itemPackUI->Setup(heroData->heroItemName);
  DisplayHero();
}

void HeroUnlockMenuController::Open() {
  if (currentUnlockPhase == UnlockPhase::hero)
    RemoveHero();
  else if (currentUnlockPhase == UnlockPhase::card)
    TapCardPack();
  else
    TapItemPack();
}

// ---------------------------------------------------------------- himself

void HeroUnlockMenuController::DisplayHero() {
  GrowIn(heroPackUI);
  const std::string name = NameOf(heroData->heroName);
  Say(Localization::Get(name + ".name"));
  // The tune is looked up by spelling: each hero needs a `MusicName` that is his name followed by
  // "Cue".
  PlayCue(EnumExtensions::ToEnum<MusicName>(name + "Cue"));
  DisplayShine();
  Burst(PackOpenParticlePrefab, heroPackUI->Position());
  heroParticle->Play();
}

// One tap sends him away; the next ones are for his spell's pack.
void HeroUnlockMenuController::RemoveHero() {
  // The phase stays `hero` until the shrinking is done, so a second tap in that half second would
  // start all this again.
  LetTap(false);
  PlaySound(SoundName::CardMoves);
  Device::Vibrate(Device::Haptic::Light);
  heroParticle->Stop();
  FallSilent();
  TweenScale(heroPackUI, 0, 0.5f)->SetEase(Ease::InSine)->OnDone([this] { SetupCardPackUI(); });
}

// ---------------------------------------------------------------- his spell

void HeroUnlockMenuController::SetupCardPackUI() {
  currentUnlockPhase = UnlockPhase::card;
  LetTap(true);
  HideShine();
  GrowIn(cardPackUI->object);
  PlaySound(SoundName::CardMoves);
}

void HeroUnlockMenuController::TapCardPack() {
  if (canEnd) return RemoveCard();
  --openTaps;
  Bounce(cardPackUI->object, scale);
  if (openTaps <= 0) {
    LetTap(false);
    Start(this, CoOpenCardPack());
    return;
  }
  // Of three taps the first leaves 2 and tears the pack, the second leaves 1 and tears it apart,
  // and the third leaves 0 and has opened it above.
  if (openTaps == 2)
    cardPackUI->Tear();
  else
    cardPackUI->TearApart();
  PlaySound(SoundName::CardPackRip);
}

Co HeroUnlockMenuController::CoOpenCardPack() {
  TearOpen(cardPackUI);
  co_await Seconds(1);
  Say(TextUtility::GetCardAbilityDescWithoutName(spellCard->cardData->cardAbility));
  // Set before taps are let in, so that the next one goes to `RemoveCard` and doesn't count
  // `openTaps` below zero.
  canEnd = true;
  LetTap(true);
}

void HeroUnlockMenuController::RemoveCard() {
  Device::Vibrate(Device::Haptic::Light);
  TweenScale(cardPackUI->object, 0, 0.5f)->SetEase(Ease::InSine);
  FallSilent();
  // The phase changes at once, while the pack is still shrinking, so the next tap already counts
  // for the bag.
  SetupItemPackUI();
}

// ---------------------------------------------------------------- his item

void HeroUnlockMenuController::SetupItemPackUI() {
  currentUnlockPhase = UnlockPhase::item;
  // The pack has used up the taps and set `canEnd`. Without both resets the first tap on the bag
  // would leave the menu.
  openTaps = 3;
  canEnd = false;
  HideShine();
  GrowIn(itemPackUI->object);
  PlaySound(SoundName::CardMoves);
}

void HeroUnlockMenuController::TapItemPack() {
  if (canEnd) {
    LetTap(false);
    Start(this, CoLeave(itemPackUI->object, 1.6f));
    return;
  }
  if (--openTaps > 0) {
    Bounce(itemPackUI->keyLocked, Vector3::One(), Way::Sideways);
    PlaySound(SoundName::ItemTap);
  } else {
    LetTap(false);
    Start(this, CoOpenItemPack());
  }
  Bounce(itemPackUI->object, scale);
}

Co HeroUnlockMenuController::CoOpenItemPack() {
  // One time for each layer, from closed to open, 0.75 seconds in sum. It runs beside this
  // routine, whose own wait of one second starts right away.
  Start(itemPackUI, itemPackUI->CoOpen({0, 0.1f, 0.15f, 0.2f, 0.3f, 0}));
  Burst(PackDissolveParticlePrefab, itemPackUI->object->Position());
  DisplayShine();
  PlaySound(SoundName::NewUnlock);
  co_await Seconds(1);
  itemPackUI->Shine();
  Say(TextUtility::GetItemDesc(heroData->heroItemName));
  canEnd = true;
  LetTap(true);
}
