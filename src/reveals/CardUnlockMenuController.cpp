/*
 * Lets the player tear a pack open with four taps and collect its card with a fifth. `Display`
 * fills the card and hangs up the screen, each tap runs `Open`, and the fourth starts `CoOpen`,
 * which sets `canEnd` so that the next one leaves. `spellCardName` tells the two uses apart:
 * `none` stands for a hero's picture, which gets no description and isn't unlocked here.
 */
#include "reveals/CardUnlockMenuController.h"

#include "app/CardPack.h"
#include "app/FMODAudioManager.h"
#include "gamedata/Names.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"

DESCRIBE(CardUnlockMenuController)

void CardUnlockMenuController::Display(CardAbility::CardName shown) {
  HangUp("PackUnlockMenu", true);
  spellCardName = shown;
  spellCard->Setup(
      New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(spellCardName)),
      false);
  Setup();
}

void CardUnlockMenuController::Display(CardData::CardClass customCardType, Held<HeroData> heroData) {
  HangUp("PackUnlockMenu", true);
  spellCard->Setup(New<CardData>(customCardType, 0), false);
  const Ref<Image> picture = spellCard->cardUI->cardImage;
  const std::string thing = customCardType == CardClass::sword ? "Sword" : "Shield";
  picture->SetSprite(CardUI::LoadSpriteWithName(NameOf(heroData->heroName) + thing, "Card/"));
  picture->SetNativeSize();
  spellCardName = SpellName::none;
  Setup();
}

void CardUnlockMenuController::Setup() {
  Darken(0.8f);
  GrowIn(packUI->object);
}

void CardUnlockMenuController::Open() {
  // From 4 the taps count down to 3 (a sound), 2 (`Tear`), 1 (`TearApart`) and 0 (`CoOpen`).
  --openTaps;
  // Taps stay off until `CoOpen` has finished; another one would start it again.
  if (canEnd || openTaps <= 0) LetTap(false);
  if (canEnd) {
    Start(this, CoLeave(spellCard->object, 1.1f));
    return;
  }
  Bounce(packUI->object, scale);
  if (openTaps <= 0) {
    Start(this, CoOpen());
  } else if (openTaps == 3) {
    PlaySound(SoundName::CardPackTap);
  } else {
    if (openTaps == 2)
      packUI->Tear();
    else
      packUI->TearApart();
    PlaySound(SoundName::CardPackRip);
  }
}

Co CardUnlockMenuController::CoOpen() {
  TearOpen(packUI);
  co_await Seconds(1);
  const bool isSpell = spellCardName != SpellName::none;
  if (isSpell) Say(TextUtility::GetCardAbilityDescWithoutName(spellCard->cardData->cardAbility));
  tapButtonText->SetText(Localization::Get("chestunlockmenu.taptocollect"));
  // Does nothing for a spell already owned, so then no banner comes either.
  if (isSpell) Player().unlocks->UnlockSpellCard(spellCardName, true);
  canEnd = true;
  LetTap(true);
}
