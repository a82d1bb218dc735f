/*
 * Opens the menus that reveal a hero, a spell card or an item, and taps them through to the end.
 * The tests share a fixture that loads the main scene and plays the thumb: Show makes a reveal,
 * Tap presses its button, and waiting lets the animations run. One test taps at leisure, one as
 * fast as it can, and one opens a picture that grants nothing.
 */
#include <gtest/gtest.h>

#include "app/CardPack.h"
#include "mainmenu/MainController.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Pointer.h"
#include "reveals/CardUnlockMenuController.h"
#include "reveals/HeroUnlockMenuController.h"
#include "reveals/ItemBag.h"
#include "reveals/ItemUnlockMenuController.h"
#include "support/PlayerFixture.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"

namespace {

// What the player has got, and his thumb on it.
struct RevealTest : testing::Test, PlayerFixture {
  RevealTest() {
    player.generalSaveData->hasGivenPrivacyConsent = true;
    Scenes::Load("MainScene");
    Wait(2);
  }
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  template <class R, class... A>
  static Held<R> Show(const char* menu, A... shown) {
    // Handed back as Held, because the tests go on reading isDone when the reveal's object is
    // already gone.
    const Ref<R> reveal = Create<R>(menu);
    reveal->Display(shown...);
    return reveal;
  }
  Held<HeroUnlockMenuController> ShowDwarf() {
    return Show<HeroUnlockMenuController>("HeroUnlockMenu", data.GetHeroDataFromHeroName(HeroName::Dwarf));
  }
  Held<CardUnlockMenuController> ShowSpell() {
    return Show<CardUnlockMenuController>("PackUnlockMenu", SpellName::Vision);
  }
  Held<ItemUnlockMenuController> ShowItem() {
    return Show<ItemUnlockMenuController>("ItemUnlockMenu",
                                          data.GetInventoryItemDataFromName(ItemName::Goblet));
  }

  void Tap(const Held<Reveal>& reveal, int taps = 1) {
    // Stops at isDone, so asking for too many taps does not press the button of a finished reveal.
    for (int i = 0; i < taps && !reveal->isDone; ++i) Press(reveal->tapButton->object);
  }
};

TEST_F(RevealTest, APatientThumb) {
  const struct {
    std::function<Held<Reveal>()> show;
    int tapsToOpen, taps;
    std::string said;  // in the end
  } cases[] = {{[&] { return ShowDwarf(); }, 4, 9, TextUtility::GetItemDesc(ItemName::Pauldrons)},
               {[&] { return ShowSpell(); }, 4, 5,
                TextUtility::GetCardAbilityDescWithoutName(data.GetCardAbilityWithName(SpellName::Vision))},
               {[&] { return ShowItem(); }, 3, 4, TextUtility::GetItemDesc(ItemName::Goblet)}};
  for (const auto& [show, tapsToOpen, taps, said] : cases) {
    const Held<Reveal> reveal = show();
    SCOPED_TRACE(reveal->object->name);
    // The state is read before each tap: with 4 taps to open, isOpened is still false at tap 4 and
    // true at tap 5. The last tap ends the reveal.
    for (int tap = 1; tap <= taps; ++tap) {
      Wait(2);
      EXPECT_EQ(reveal->isOpened, tap > tapsToOpen) << tap;
      EXPECT_FALSE(reveal->isDone);
      if (tap == taps) EXPECT_EQ(reveal->unlockText->GetText(), said);
      // The back key must neither close the reveal nor act as a tap; otherwise the counts in the
      // table would no longer fit.
      Input::PressBack();
      Tap(reveal);
    }
    Wait(1.45f);  // all has faded
    const Ref<SceneObject> hit = Pointer::HitAt(Screen::Size() / 2);
    EXPECT_FALSE(reveal->object && hit && hit->IsBelow(*reveal->object)) << "the finger reaches what is seen";
    Wait(0.55f);
    EXPECT_TRUE(reveal->isDone && !reveal->object) << "its caller can still read that it is done";
  }
  EXPECT_TRUE(unlocks->unlockedSpellCards.Contains(SpellName::Vision));
  EXPECT_TRUE(unlocks->unlockedItems.Contains(ItemName::Goblet));
  EXPECT_FALSE(unlocks->unlockedHeroes.Contains(HeroName::Dwarf)) << "who shows a hero has granted him";
}

// Taps that come before a thing has grown, or while the last one still fades, neither count twice nor spoil
// it.
TEST_F(RevealTest, AnImpatientThumb) {
  const Held<HeroUnlockMenuController> hero = ShowDwarf();
  EXPECT_EQ(hero->unlockText->GetText(), Localization::Get("Dwarf.name"));
  EXPECT_EQ(hero->heroImage->GetSprite().Name(), "Dwarf");
  EXPECT_EQ(hero->itemPackUI->itemImage->GetSprite().Name(), "Pauldrons");
  bool isTorn = false;
  // The limit lets a reveal that never ends fail at the check after the loop instead of hanging.
  for (int frame = 0; frame < 1200 && !hero->isDone; ++frame) {
    Tap(hero);
    if (hero->isDone) break;
    const CardPack& pack = *hero->cardPackUI;
    const bool isWhole = pack.pack->object->IsSwitchedOn();
    EXPECT_FALSE(isTorn && isWhole) << "a torn pack is whole again";
    // Stays true once the pack has been seen switched off, so a pack that comes back in a later
    // round is noticed.
    isTorn |= !isWhole;
    // Once the reveal can be ended, whatever is on show must rest in the middle at its full size
    // of 1.5, however the early taps cut in.
    if (hero->canEnd && hero->tapButton->IsInteractable()) {
      const Ref<SceneObject> shown = hero->currentUnlockPhase == HeroUnlockMenuController::UnlockPhase::card
                                         ? pack.object
                                         : hero->itemPackUI->object;
      EXPECT_EQ(shown->LocalScale().x, 1.5f);
      EXPECT_NEAR(shown->AnchoredPosition().Length(), 0, 0.001f);
    }
  }
  EXPECT_TRUE(hero->isDone);

  const Held<ItemUnlockMenuController> item = ShowItem();
  Wait(0.3f);
  // Three taps are all that an item takes to open, here one right after the other.
  Tap(item, 3);
  Wait(2);
  EXPECT_EQ(item->itemPackUI->object->LocalScale().x, 1.5f);
  EXPECT_EQ(item->itemPackUI->keyLocked->LocalScale().x, 1);
  EXPECT_EQ(item->remainingTaps, 0);
}

TEST_F(RevealTest, AHerosOwnPictureIsOnlyShown) {
  const int owned = unlocks->unlockedSpellCards.Count();
  // Display gets a card class and a hero instead of a spell name, so nothing is added to the
  // unlocked cards and the text stays empty. Four taps open it and the fifth ends it, as with a
  // spell.
  const Held<CardUnlockMenuController> art = Show<CardUnlockMenuController>(
      "PackUnlockMenu", CardClass::shield, data.GetHeroDataFromHeroName(HeroName::Dwarf));
  EXPECT_EQ(art->object->Parent(), MainController::Instance->menuUIAnchor);
  EXPECT_EQ(art->spellCard->cardUI->cardImage->GetSprite().Name(), "DwarfShield");
  Wait(0.3f);
  Tap(art, 4);
  EXPECT_TRUE(art->isOpened);
  Wait(2);
  EXPECT_EQ(art->unlockText->GetText(), "");
  EXPECT_EQ(unlocks->unlockedSpellCards.Count(), owned);
  Tap(art);
  Wait(2);
  EXPECT_TRUE(art->isDone);
}

}  // namespace
